#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// The directions that characters have by nature (Unicode Standard Annex 9).
enum class BidiType : uint8_t
{
    Unknown,
    L,   // left to right
    R,   // right to left: Hebrew
    AL,  // right to left: Arabic letters
    EN,  // digits
    ES,  // plus and minus
    ET,  // what stands beside a number: "%", "€"
    AN,  // Arabic digits
    CS,  // what stands in a number: "."
    NSM, // marks on the letter before
    BN,
    B, // ends a paragraph
    S,
    WS,
    ON, // everything else that goes with its neighbours
    LRE,
    LRO,
    RLE,
    RLO,
    PDF,
    LRI,
    RLI,
    FSI,
    PDI,
};

constexpr bool IsStrong(BidiType type)
{
    return type >= BidiType::L && type <= BidiType::AL;
}
constexpr bool IsNeutral(BidiType type)
{
    return type >= BidiType::B && type <= BidiType::ON;
}
constexpr bool IsIsolateFormatting(BidiType type)
{
    return type >= BidiType::LRI;
}
/// Invisible characters that take no part in the order.
constexpr bool IsRemoved(BidiType type)
{
    return type == BidiType::BN || (type >= BidiType::LRE && type <= BidiType::PDF);
}

/// A text on its way to the screen: what is drawn for each UTF-16 code unit, and in which direction. Kept and filled
/// again, since texts change all the time.
struct BidiContext
{
    struct Paragraph
    {
        int32_t Start;
        int32_t End; // behind its last unit
        int8_t ParagraphLevel;
    };

    std::u16string Text; // letters may have been joined, and brackets turned round
    std::vector<BidiType> OriginalTypes;
    std::vector<BidiType> BidiTypes;     // as resolved from the neighbours
    std::vector<int8_t> EmbeddingLevels; // odd: from right to left; -1: takes no part
    std::vector<Paragraph> Paragraphs;
    bool IsBidi = false; // else all of it runs from left to right, and only `Text` is filled

    int8_t GetParagraphLevel(int32_t charIndex) const;
};
