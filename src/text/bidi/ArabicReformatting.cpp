/*
 * Rewrites Arabic letters in a stretch of context.Text to the forms they take beside their
 * neighbours. One pass merges lam and alef, the next picks a shape for each letter by looking both
 * ways. Units are replaced in place and none is removed, so indices into BidiTypes and the other
 * lists still fit. Both passes rely on the types AL and NSM, so they have to run before the bidi
 * rules resolve these away.
 */
#include "text/bidi/ArabicReformatting.h"

#include "text/bidi/UnicodeData.h"

namespace
{

constexpr char16_t Lam = 0x0644;
constexpr char16_t Alef = 0x0627;
constexpr char16_t AlefMadda = 0x0622;
constexpr char16_t AlefHamzaAbove = 0x0623;
constexpr char16_t AlefHamzaBelow = 0x0625;
constexpr char16_t MaddaAbove = 0x0653;
constexpr char16_t HamzaAbove = 0x0654;
constexpr char16_t HamzaBelow = 0x0655;

/// What is left of the alef behind a lam: its sign, or nothing; 0 for another letter.
char16_t RestOfAlef(char16_t unit)
{
    switch (unit)
    {
    case AlefMadda:
        return MaddaAbove;
    case AlefHamzaAbove:
        return HamzaAbove;
    case AlefHamzaBelow:
        return HamzaBelow;
    case Alef:
        // Not 0, which the caller takes to mean that no alef follows.
        return UnicodeData::NonChar;
    default:
        return 0;
    }
}

void LamAlefLigatures(BidiContext& context, int32_t start, int32_t end)
{
    std::u16string& text = context.Text;
    for (auto i = static_cast<size_t>(start); i + 1 < static_cast<size_t>(end); ++i)
    {
        if (text[i] != Lam)
            continue;
        // Two units stay two: lam and 0x0623 become the ligature and the sign 0x0654.
        if (const char16_t rest = RestOfAlef(text[i + 1]))
            text[i + 1] = rest;
        else if (context.BidiTypes[i + 1] == BidiType::NSM && i + 2 < static_cast<size_t>(end) && text[i + 2] == Alef)
            text[i + 2] = UnicodeData::NonChar; // the lam's mark stays between them
        else
            continue;
        text[i] = UnicodeData::LamAlefIsolated;
    }
}

/// A unit beside a letter; none at the end of the paragraph.
struct Neighbour
{
    char16_t unit = 0;
    bool isArabic = false;

    bool IsJoiner() const { return unit == UnicodeData::ZWJ; }
};

/// Looks past marks, which sit on letters, and past letters that have become a part of another.
Neighbour FindNeighbour(const BidiContext& context, int32_t start, int32_t end, int32_t from, int32_t step)
{
    // Only marks and NonChar are passed over, so a zero-width joiner is found and can ask for a
    // joined shape.
    for (int32_t i = from + step; i >= start && i < end; i += step)
    {
        const auto place = static_cast<size_t>(i);
        const BidiType type = context.BidiTypes[place];
        if (type != BidiType::NSM && context.Text[place] != UnicodeData::NonChar)
            return {context.Text[place], type == BidiType::AL};
    }
    return {};
}

// Chooses by what stands on both sides. In a word of three letters that join both ways, the first
// has no Arabic letter before it and becomes initial, the second medial and the third final.
char16_t ShapeOf(const UnicodeData::ArabicLetterVariant& letter, const Neighbour& previous, const Neighbour& next,
                 bool previousJoinsForward)
{
    const bool nextJoins = next.isArabic && UnicodeData::CanJoin(next.unit);
    if (!previous.isArabic)
    {
        if (!nextJoins && !next.IsJoiner())
            return letter.Isolated;
        return previous.IsJoiner() ? letter.Medial : letter.Initial;
    }
    if (nextJoins)
        return previousJoinsForward ? letter.Medial : letter.Initial;
    if (!previousJoinsForward)
        return letter.Isolated;
    // A joiner behind the letter keeps its connection open, so it takes the medial form although
    // no letter follows.
    return next.IsJoiner() ? letter.Medial : letter.Final;
}

void InitialMedialFinal(BidiContext& context, int32_t start, int32_t end)
{
    bool previousJoinsForward = false;
    for (int32_t i = start; i < end; ++i)
    {
        const auto place = static_cast<size_t>(i);
        // Blanks and marks leave previousJoinsForward as it was. Behind a blank the old value has
        // no effect, since ShapeOf uses it only when the neighbour before is Arabic.
        if (context.BidiTypes[place] != BidiType::AL)
            continue;
        UnicodeData::ArabicLetterVariant letter;
        if (!UnicodeData::GetVariants(context.Text[place], letter))
        {
            // A unit without shapes of its own passes the connection on only if it can join
            // itself.
            previousJoinsForward = previousJoinsForward && UnicodeData::CanJoin(context.Text[place]);
            continue;
        }
        // Going forward matters: the letter behind is still unshaped when CanJoin is asked about
        // it, while the one before is known as Arabic by its type, which reshaping does not touch.
        context.Text[place] = ShapeOf(letter, FindNeighbour(context, start, end, i, -1),
                                      FindNeighbour(context, start, end, i, 1), previousJoinsForward);
        previousJoinsForward = letter.JoinsForward();
    }
}

} // namespace

void ArabicReformatting::Process(BidiContext& context, int32_t start, int32_t end)
{
    // Ligatures come first, so that the shapes are chosen for the merged letter and not for a lam
    // and an alef apart.
    LamAlefLigatures(context, start, end);
    InitialMedialFinal(context, start, end);
}
