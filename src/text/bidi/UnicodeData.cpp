/*
 * Answers questions about single UTF-16 characters from ICU's property tables: bidi type,
 * brackets, mirror images, the shapes of Arabic letters and where a line may break. Most answers
 * are plain look-ups without state. The Arabic shapes are the exception: ICU leads from a shape to
 * its letter, so the first call of GetVariants walks the blocks of shapes, turns the relation
 * round and keeps the table for later calls.
 */
#include "text/bidi/UnicodeData.h"

#include <unicode/normalizer2.h>
#include <unicode/uchar.h>

#include <unordered_map>

namespace
{

using Variants = std::unordered_map<char16_t, UnicodeData::ArabicLetterVariant>;

BidiType TypeOf(UCharDirection direction)
{
    using enum BidiType;
    // clang-format off
    switch (direction)
    {
    case U_RIGHT_TO_LEFT: return R;
    case U_RIGHT_TO_LEFT_ARABIC: return AL;
    case U_EUROPEAN_NUMBER: return EN;
    case U_EUROPEAN_NUMBER_SEPARATOR: return ES;
    case U_EUROPEAN_NUMBER_TERMINATOR: return ET;
    case U_ARABIC_NUMBER: return AN;
    case U_COMMON_NUMBER_SEPARATOR: return CS;
    case U_DIR_NON_SPACING_MARK: return NSM;
    case U_BOUNDARY_NEUTRAL: return BN;
    case U_BLOCK_SEPARATOR: return B;
    case U_SEGMENT_SEPARATOR: return S;
    case U_WHITE_SPACE_NEUTRAL: return WS;
    case U_OTHER_NEUTRAL: return ON;
    case U_LEFT_TO_RIGHT_EMBEDDING: return LRE;
    case U_LEFT_TO_RIGHT_OVERRIDE: return LRO;
    case U_RIGHT_TO_LEFT_EMBEDDING: return RLE;
    case U_RIGHT_TO_LEFT_OVERRIDE: return RLO;
    case U_POP_DIRECTIONAL_FORMAT: return PDF;
    case U_LEFT_TO_RIGHT_ISOLATE: return LRI;
    case U_RIGHT_TO_LEFT_ISOLATE: return RLI;
    case U_FIRST_STRONG_ISOLATE: return FSI;
    case U_POP_DIRECTIONAL_ISOLATE: return PDI;
    // Left-to-right has no case of its own and ends here, as would a direction that ICU adds
    // later.
    default: return L;
    }
    // clang-format on
}

/// Unicode still has a character for each shape of each Arabic letter, and says which letter it came from.
void AddShapes(Variants& variants, char16_t first, char16_t last)
{
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* decomposer = icu::Normalizer2::getNFKDInstance(error);
    // A failed getNFKDInstance ends the loop before decomposer is used, and the table then gets no
    // shapes from this range.
    for (char16_t shape = first; U_SUCCESS(error) && shape <= last; ++shape)
    {
        // One step takes U+FE83 to U+0623, alef with hamza above; full decomposition would go on
        // to U+0627 and U+0654. Ligatures yield two or more letters and are passed over, as are
        // characters without a decomposition.
        icu::UnicodeString letter;
        // One step only: a letter with a hamza would fall apart further.
        if (!decomposer->getRawDecomposition(shape, letter) || letter.length() != 1)
            continue;
        // Creates the entry when the first shape of a letter turns up. Later shapes fill in the
        // rest, even from another range: U+0649 has its initial and medial shapes in the first
        // block and the other two in the second.
        UnicodeData::ArabicLetterVariant& variant = variants[letter.charAt(0)];
        switch (u_getIntPropertyValue(shape, UCHAR_DECOMPOSITION_TYPE))
        {
        case U_DT_ISOLATED:
            variant.Isolated = shape;
            break;
        case U_DT_INITIAL:
            variant.Initial = shape;
            break;
        case U_DT_MEDIAL:
            variant.Medial = shape;
            break;
        case U_DT_FINAL:
            variant.Final = shape;
            break;
        default:
            break;
        }
    }
}

Variants MakeVariants()
{
    constexpr char16_t lamAlefFinal = 0xFEFC;
    Variants variants;
    AddShapes(variants, 0xFB50, 0xFBFF); // of Persian, Urdu and others
    // Stops before U+FEF5, where the ligatures of lam and alef begin.
    AddShapes(variants, 0xFE80, 0xFEF4);
    // The ligature is entered as a letter of its own, since AddShapes drops what decomposes into
    // two. It joins the letter before it but not the next, hence no initial or medial shape.
    variants[UnicodeData::LamAlefIsolated] = {UnicodeData::LamAlefIsolated, 0, 0, lamAlefFinal};
    for (auto& [letter, variant] : variants)
    {
        // The order of these steps counts, because later ones copy what earlier ones filled in.
        // Alef has just U+FE8D isolated and U+FE8E final, so its initial shape becomes U+FE8D and
        // its medial U+FE8E. Medial and final are then equal, which is how JoinsForward knows that
        // it does not join the next letter.
        if (variant.Isolated == 0)
            variant.Isolated = letter;
        if (variant.Final == 0)
            variant.Final = variant.Isolated;
        if (variant.Initial == 0)
            variant.Initial = variant.Isolated;
        if (variant.Medial == 0)
            variant.Medial = variant.Final;
    }
    return variants;
}

/// Signs too, where each takes the room of one.
bool IsIdeograph(char16_t ch)
{
    // Fullwidth letters and signs lie outside the ranges of IsWordSpacingCharacter, so their width
    // has to tell. Hangul syllables are wide but not fullwidth, and so count as word spacing.
    return !UnicodeData::IsWordSpacingCharacter(ch) ||
           u_getIntPropertyValue(ch, UCHAR_EAST_ASIAN_WIDTH) == U_EA_FULLWIDTH;
}

bool BelongsToNext(char16_t ch)
{
    switch (u_getIntPropertyValue(ch, UCHAR_LINE_BREAK))
    {
    case U_LB_OPEN_PUNCTUATION:
    case U_LB_PREFIX_NUMERIC:
    case U_LB_GLUE:
        return true;
    default:
        // Quotation marks such as « share one line break class whichever way they face; the
        // general category tells the opening ones from the closing ones.
        return u_charType(ch) == U_INITIAL_PUNCTUATION;
    }
}

bool BelongsToPrevious(char16_t ch)
{
    switch (u_getIntPropertyValue(ch, UCHAR_LINE_BREAK))
    {
    case U_LB_CLOSE_PUNCTUATION:
    case U_LB_CLOSE_PARENTHESIS:
    case U_LB_EXCLAMATION:
    case U_LB_INFIX_NUMERIC:
    case U_LB_BREAK_SYMBOLS:
    case U_LB_POSTFIX_NUMERIC:
    case U_LB_INSEPARABLE:
    case U_LB_NONSTARTER:
    case U_LB_CONDITIONAL_JAPANESE_STARTER:
    case U_LB_COMBINING_MARK:
    // Glue is in both lists, so a no-break space holds on to both its neighbours.
    case U_LB_GLUE:
        return true;
    default:
        return u_charType(ch) == U_FINAL_PUNCTUATION;
    }
}

} // namespace

BidiType UnicodeData::GetBidiType(char16_t ch)
{
    return TypeOf(u_charDirection(ch));
}

bool UnicodeData::MayBreakBetween(char16_t before, char16_t after)
{
    // One ideograph on either side is enough: a Latin letter may be parted from a Chinese one, two
    // Latin letters may not. An opening bracket may begin a line but not end it.
    return (IsIdeograph(before) || IsIdeograph(after)) && !BelongsToNext(before) && !BelongsToPrevious(after);
}

bool UnicodeData::CanJoin(char16_t ch)
{
    // The ligature is a presentation form, which Unicode lists as non-joining, so it has to be
    // named here.
    return ch == LamAlefIsolated || u_getIntPropertyValue(ch, UCHAR_JOINING_TYPE) != U_JT_NON_JOINING;
}

bool UnicodeData::GetVariants(char16_t ch, ArabicLetterVariant& variants)
{
    static const Variants all = MakeVariants();
    const auto found = all.find(ch);
    if (found == all.end())
        return false;
    // Where there is no entry, the caller's variants stay as they were.
    variants = found->second;
    return true;
}

bool UnicodeData::TryGetBracketData(char16_t ch, BracketData& data)
{
    const int32_t kind = u_getIntPropertyValue(ch, UCHAR_BIDI_PAIRED_BRACKET_TYPE);
    if (kind == U_BPT_NONE)
        return false;
    data = {static_cast<char16_t>(u_getBidiPairedBracket(ch)), kind == U_BPT_OPEN};
    return true;
}

char16_t UnicodeData::Mirrored(char16_t ch)
{
    // ICU gives back the character itself if it has no mirror image.
    return static_cast<char16_t>(u_charMirror(ch));
}
