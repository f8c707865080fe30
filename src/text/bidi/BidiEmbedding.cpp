#include "text/bidi/BidiEmbedding.h"

#include "text/bidi/ArabicReformatting.h"
#include "text/bidi/UnicodeData.h"

#include <algorithm>
#include <optional>
#include <span>
#include <unordered_map>

// The names in brackets are those of the algorithm's rules. Texts may come from the web, so no rule looks at a unit
// more than a few times, whatever stands around it.

namespace
{

using enum BidiType;

/// A paragraph whose types are being settled.
struct Sequence
{
    std::span<BidiType> types;
    std::span<char16_t> text;
    int8_t level;

    /// What counts as standing before its first and behind its last unit.
    BidiType Direction() const { return level % 2 == 0 ? L : R; }
    size_t Size() const { return types.size(); }
    BidiType Before(size_t i) const { return i == 0 ? Direction() : types[i - 1]; }
    BidiType After(size_t i) const { return i + 1 == types.size() ? Direction() : types[i + 1]; }
};

struct OpeningBracket
{
    size_t position;
    std::optional<size_t> close{};  // its match
    bool holdsStrong = false;       // between the two
    bool holdsOwnDirection = false; // that of the paragraph
};

/// Marks go with their letter, and digits behind Arabic letters are Arabic (W1 to W3).
void ResolveMarksAndArabicDigits(const Sequence& sequence)
{
    BidiType lastStrong = Unknown;
    for (size_t i = 0; i < sequence.Size(); ++i)
    {
        BidiType& type = sequence.types[i];
        if (type == NSM)
            type = IsIsolateFormatting(sequence.Before(i)) ? ON : sequence.Before(i);
        else if (type == EN && lastStrong == AL)
            type = AN;
        if (IsStrong(type))
            lastStrong = type;
    }
    std::ranges::replace(sequence.types, AL, R);
}

/// Signs in and beside numbers become a part of them or neutral (W4 to W6).
void ResolveNumberSigns(const Sequence& sequence)
{
    const auto isNumber = [](BidiType type) { return type == EN || type == AN; };
    BidiType lastNumber = Unknown;
    size_t nextNumber = 0;
    for (size_t i = 0; i < sequence.Size(); ++i)
    {
        BidiType& type = sequence.types[i];
        const bool isBetweenEqual = i > 0 && i + 1 < sequence.Size() && sequence.Before(i) == sequence.After(i);
        if (type == CS)
            type = isBetweenEqual && isNumber(sequence.Before(i)) ? sequence.Before(i) : ON;
        else if (type == ES)
            type = isBetweenEqual && sequence.Before(i) == EN ? EN : ON;
        else if (type == ET)
        {
            while (nextNumber < sequence.Size() && (nextNumber < i || !isNumber(sequence.types[nextNumber])))
                ++nextNumber;
            const bool isBeforeDigits = nextNumber < sequence.Size() && sequence.types[nextNumber] == EN;
            type = lastNumber == EN || isBeforeDigits ? EN : ON;
        }
        if (isNumber(type))
            lastNumber = type;
    }
}

/// Digits in text that runs from left to right are a part of it (W7).
void ResolveLatinDigits(const Sequence& sequence)
{
    BidiType lastStrong = sequence.Direction();
    for (BidiType& type : sequence.types)
    {
        if (type == EN && lastStrong == L)
            type = L;
        if (IsStrong(type))
            lastStrong = type;
    }
}

/// The opening brackets that wait for their match.
class OpenBrackets
{
public:
    void Clear()
    {
        m_stack.clear();
        for (auto& [unit, count] : m_counts)
            count = 0;
    }
    void Push(char16_t unit, size_t number)
    {
        m_stack.emplace_back(unit, number);
        ++m_counts[unit];
    }
    /// The number of the innermost of this kind. Those inside it are given up.
    std::optional<size_t> Close(char16_t unit)
    {
        while (m_counts[unit] > 0)
        {
            const auto [innermost, number] = m_stack.back();
            m_stack.pop_back();
            --m_counts[innermost];
            if (innermost == unit)
                return number;
        }
        return std::nullopt;
    }

private:
    std::vector<std::pair<char16_t, size_t>> m_stack;
    std::unordered_map<char16_t, size_t> m_counts; // of each kind on the stack
};

/// All opening brackets in their order, and what closes them (BD16).
const std::vector<OpeningBracket>& FindBracketPairs(const Sequence& sequence)
{
    static OpenBrackets open;
    static std::vector<OpeningBracket> brackets;
    open.Clear();
    brackets.clear();
    size_t lastStrong = 0, lastOwnDirection = 0;
    for (size_t i = 0; i < sequence.Size(); ++i)
    {
        if (IsStrong(sequence.types[i]))
            lastStrong = i;
        if (sequence.types[i] == sequence.Direction())
            lastOwnDirection = i;
        UnicodeData::BracketData data;
        if (sequence.types[i] != ON || !UnicodeData::TryGetBracketData(sequence.text[i], data))
            continue;
        if (data.Opening)
        {
            open.Push(sequence.text[i], brackets.size());
            brackets.push_back({i});
        }
        else if (const std::optional<size_t> match = open.Close(data.MatchingBracket))
        {
            const size_t start = brackets[*match].position;
            brackets[*match] = {start, i, lastStrong > start, lastOwnDirection > start};
        }
    }
    return brackets;
}

/// Brackets run as what they enclose does; none when they enclose nothing that has a direction (N0).
BidiType TypeOfBrackets(const Sequence& sequence, const OpeningBracket& opening)
{
    if (opening.holdsOwnDirection)
        return sequence.Direction();
    if (!opening.holdsStrong)
        return ON;
    // All inside runs the other way: so do the brackets when what stands before them does too. They are strong from
    // now on, so no later pair looks past them.
    for (size_t i = opening.position; i-- > 0;)
        if (IsStrong(sequence.types[i]))
            return sequence.types[i];
    return sequence.Direction();
}

/// Signs and blanks in a row go with the words around them when these agree, else with the paragraph (N1, N2). Numbers
/// stay together across a single one.
void ResolveNeutralTypes(const Sequence& sequence)
{
    for (size_t end = 0, start = 0; start < sequence.Size(); start = end + 1)
    {
        for (end = start; end < sequence.Size() && IsNeutral(sequence.types[end]);)
            ++end;
        if (end == start)
            continue;
        const BidiType before = sequence.Before(start);
        const bool joinsNumbers = end - start == 1 && (before == EN || before == AN);
        const bool agree = before == sequence.After(end - 1) && (IsStrong(before) || joinsNumbers);
        std::ranges::fill(sequence.types.subspan(start, end - start), agree ? before : sequence.Direction());
    }
}

/// Whatever runs against its paragraph lies on a higher level (I1, I2).
int8_t LevelOf(BidiType type, int8_t level)
{
    if (type == EN || type == AN)
        return static_cast<int8_t>(level + (level % 2 == 0 ? 2 : 1));
    return static_cast<int8_t>(level + (type == (level % 2 == 0 ? R : L) ? 1 : 0));
}

void ResolveParagraph(BidiContext& context, const BidiContext::Paragraph& paragraph)
{
    const auto start = static_cast<size_t>(paragraph.Start);
    const auto size = static_cast<size_t>(paragraph.End - paragraph.Start);
    const Sequence sequence{std::span(context.BidiTypes).subspan(start, size),
                            std::span(context.Text).subspan(start, size), paragraph.ParagraphLevel};
    ResolveMarksAndArabicDigits(sequence);
    ResolveNumberSigns(sequence);
    ResolveLatinDigits(sequence);

    for (const OpeningBracket& bracket : FindBracketPairs(sequence))
        if (bracket.close)
            sequence.types[bracket.position] = sequence.types[*bracket.close] = TypeOfBrackets(sequence, bracket);
    ResolveNeutralTypes(sequence);

    for (size_t i = 0; i < size; ++i)
    {
        const bool isRemoved = i > 0 && IsRemoved(context.OriginalTypes[start + i]);
        int8_t& level = context.EmbeddingLevels[start + i];
        level = isRemoved ? int8_t(-1) : LevelOf(sequence.types[i], sequence.level);
        if (level % 2 == 1)
            sequence.text[i] = UnicodeData::Mirrored(sequence.text[i]);
    }
}

int8_t ParagraphLevelOf(std::span<const BidiType> types, BidiMode mode)
{
    // One word is enough: a text with Arabic in it is written for those who read Arabic.
    const bool hasRightToLeft = std::ranges::any_of(types, [](BidiType type) { return type == R || type == AL; });
    return mode == BidiMode::RightToLeft || (mode == BidiMode::DetectFromText && hasRightToLeft) ? 1 : 0;
}

} // namespace

void BidiEmbedding::ProcessRTL(std::u16string_view text, BidiMode bidiMode, bool arabicReformatting,
                               BidiContext& context)
{
    context.Text = text;
    context.Paragraphs.clear();
    context.IsBidi = bidiMode != BidiMode::Off;
    if (!context.IsBidi)
        return;
    context.OriginalTypes.resize(text.size());
    std::ranges::transform(text, context.OriginalTypes.begin(), UnicodeData::GetBidiType);
    context.BidiTypes = context.OriginalTypes;
    context.EmbeddingLevels.resize(text.size());

    const auto length = static_cast<int32_t>(text.size());
    for (int32_t start = 0, end = 1; end <= length; ++end)
    {
        if (end < length && context.OriginalTypes[static_cast<size_t>(end) - 1] != B)
            continue;
        if (arabicReformatting)
            ArabicReformatting::Process(context, start, end);
        const auto types =
            std::span(context.BidiTypes).subspan(static_cast<size_t>(start), static_cast<size_t>(end - start));
        context.Paragraphs.push_back({start, end, ParagraphLevelOf(types, bidiMode)});
        ResolveParagraph(context, context.Paragraphs.back());
        start = end;
    }
}

int8_t BidiContext::GetParagraphLevel(int32_t charIndex) const
{
    const auto found = std::ranges::upper_bound(Paragraphs, charIndex, {}, &Paragraph::End);
    return found != Paragraphs.end() && charIndex >= found->Start ? found->ParagraphLevel : int8_t(0);
}
