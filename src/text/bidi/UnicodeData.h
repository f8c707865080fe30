#pragma once

#include "text/bidi/BidiContext.h"

/// What the game has to know of characters to put them in order, join them and break lines between them.
class UnicodeData
{
public:
    static constexpr char16_t ZWJ = 0x200D;
    static constexpr char16_t ZWNJ = 0x200C;
    static constexpr char16_t LamAlefIsolated = 0xFEFB;
    static constexpr char16_t NonChar = 0xFFFF; // drawn as nothing: its letter has become a part of another

    /// The four shapes of an Arabic letter. One that never joins the next has two.
    struct ArabicLetterVariant
    {
        char16_t Isolated = 0;
        char16_t Initial = 0;
        char16_t Medial = 0;
        char16_t Final = 0;

        bool JoinsForward() const { return Medial != Final; }
    };
    struct BracketData
    {
        char16_t MatchingBracket;
        bool Opening;
    };

    static BidiType GetBidiType(char16_t ch);
    /// Of an Arabic character as it is written. Nothing joins some, such as the question mark and the hamza.
    static bool CanJoin(char16_t ch);
    /// False for what is no Arabic letter.
    static bool GetVariants(char16_t ch, ArabicLetterVariant& variants);
    static bool TryGetBracketData(char16_t ch, BracketData& data);
    /// What is drawn for it where the text runs from right to left: "(" and "«" then open to the left.
    static char16_t Mirrored(char16_t ch);

    /// Whether words of its script have blanks between them. Between others, a line may break anywhere …
    static constexpr bool IsWordSpacingCharacter(char16_t c)
    {
        return !((c >= 0x2E80 && c <= 0xABFF) || (c >= 0xF900 && c <= 0xFAFF));
    }
    /// … but not before one of these.
    static constexpr bool IsCJKPunctuation(char16_t c) { return c >= 0x3001 && c <= 0x303F; }
    /// Whether a line may end between two characters without a blank: beside an ideograph, but neither behind an
    /// opening bracket nor before a closing one, a full stop, a small kana and the like.
    static bool MayBreakBetween(char16_t before, char16_t after);
};
