#include "text/bidi/BidiEmbedding.h"

#include "text/bidi/ArabicReformatting.h"
#include "text/bidi/UnicodeData.h"

#include <algorithm>
#include <span>

// The names in brackets are those of the algorithm's rules.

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

struct BracketPair
{
    size_t open;
    size_t close;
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
            const auto rest = sequence.types.subspan(i);
            const auto next = std::ranges::find_if(rest, isNumber);
            type = lastNumber == EN || (next != rest.end() && *next == EN) ? EN : ON;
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

/// Which brackets belong together, by their opening ones (BD16). All brackets go into `brackets`.
std::vector<BracketPair>& FindBracketPairs(const Sequence& sequence, std::vector<size_t>& brackets)
{
    static std::vector<size_t> open;
    static std::vector<BracketPair> pairs;
    open.clear();
    pairs.clear();
    for (size_t i = 0; i < sequence.Size(); ++i)
    {
        UnicodeData::BracketData bracket;
        if (sequence.types[i] != ON || !UnicodeData::TryGetBracketData(sequence.text[i], bracket))
            continue;
        brackets.push_back(i);
        if (bracket.Opening)
        {
            open.push_back(i);
            continue;
        }
        const auto match = std::find_if(open.rbegin(), open.rend(),
                                        [&](size_t other) { return sequence.text[other] == bracket.MatchingBracket; });
        if (match == open.rend())
            continue;
        pairs.push_back({*match, i});
        open.erase(match.base() - 1, open.end());
    }
    std::ranges::sort(pairs, {}, &BracketPair::open);
    return pairs;
}

/// Brackets run as what they enclose does; none when they enclose nothing that has a direction (N0).
BidiType TypeOfBrackets(const Sequence& sequence, const BracketPair& pair)
{
    const auto inside = sequence.types.subspan(pair.open + 1, pair.close - pair.open - 1);
    if (std::ranges::find(inside, sequence.Direction()) != inside.end())
        return sequence.Direction();
    if (std::ranges::none_of(inside, IsStrong))
        return ON;
    // All inside runs the other way: so do the brackets when what stands before them does too.
    for (size_t i = pair.open; i-- > 0;)
        if (IsStrong(sequence.types[i]))
            return sequence.types[i];
    return sequence.Direction();
}

/// The rest goes with its neighbours when these agree, else with the paragraph (N1, N2).
void ResolveNeutralTypes(const Sequence& sequence)
{
    for (size_t i = 0; i < sequence.Size(); ++i)
        if (IsNeutral(sequence.types[i]))
        {
            const BidiType before = sequence.Before(i);
            const bool agree = before == sequence.After(i) && (IsStrong(before) || before == EN || before == AN);
            sequence.types[i] = agree ? before : sequence.Direction();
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

    static std::vector<size_t> brackets;
    brackets.clear();
    for (const BracketPair& pair : FindBracketPairs(sequence, brackets))
        sequence.types[pair.open] = sequence.types[pair.close] = TypeOfBrackets(sequence, pair);
    ResolveNeutralTypes(sequence);

    for (size_t i = 0; i < size; ++i)
    {
        const bool isRemoved = i > 0 && IsRemoved(context.OriginalTypes[start + i]);
        context.EmbeddingLevels[start + i] = isRemoved ? int8_t(-1) : LevelOf(sequence.types[i], sequence.level);
    }
    for (const size_t bracket : brackets)
        if (UnicodeData::BracketData data; context.EmbeddingLevels[start + bracket] % 2 == 1 &&
                                           UnicodeData::TryGetBracketData(sequence.text[bracket], data))
            sequence.text[bracket] = data.MatchingBracket;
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
    for (const Paragraph& paragraph : Paragraphs)
        if (charIndex >= paragraph.Start && charIndex < paragraph.End)
            return paragraph.ParagraphLevel;
    return 0;
}
