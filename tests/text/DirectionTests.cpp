#include "base/Text.h"
#include "text/bidi/BidiEmbedding.h"
#include "text/bidi/BidiLineReordering.h"
#include "text/bidi/UnicodeData.h"

#include <gtest/gtest.h>

#include <numeric>

namespace
{

constexpr char16_t s_firstHebrew = 0x05D0;

/// What stands on the screen from left to right. Capitals stand for Hebrew letters.
std::string Display(const std::string& text, BidiMode mode)
{
    std::u16string units = base::ToUtf16(text);
    for (char16_t& unit : units)
        if (unit >= u'A' && unit <= u'Z')
            unit = static_cast<char16_t>(unit - u'A' + s_firstHebrew);
    BidiContext context;
    BidiEmbedding::ProcessRTL(units, mode, mode != BidiMode::Off, context);

    std::vector<int32_t> positions(units.size()), order;
    std::iota(positions.begin(), positions.end(), 0);
    BidiLineReordering::ResolveDisplayOrder(context, positions, context.GetParagraphLevel(0), order);
    std::u16string shown;
    for (const int32_t position : order)
        shown += context.Text[static_cast<size_t>(position)];
    for (char16_t& unit : shown)
        if (unit >= s_firstHebrew && unit < s_firstHebrew + 26)
            unit = static_cast<char16_t>(unit - s_firstHebrew + u'A');
    return base::ToUtf8(shown);
}

TEST(Direction, PutsTextsInTheOrderOfTheScreen)
{
    using enum BidiMode;
    const struct
    {
        BidiMode mode;
        const char* text;
        const char* shown;
    } cases[] = {
        {Off, "ABC def", "ABC def"},
        {RightToLeft, "ABC", "CBA"},
        {RightToLeft, "ABC def GHI", "IHG def CBA"},
        {RightToLeft, "AB 12 34 CD", "DC 12 34 BA"},
        {RightToLeft, "A 1,250 B", "B 1,250 A"},
        {RightToLeft, "A 50% B", "B 50% A"},
        {RightToLeft, "A $5 B", "B $5 A"},
        {RightToLeft, "a(b[c)d]", "[a(b[c)d"},
        {RightToLeft, "a(bC)", "(Cb)a"},
        {RightToLeft, "A (B) C", "C (B) A"},
        {RightToLeft, "(abc) AB", "BA (abc)"},
        {RightToLeft, "abc (def) AB", "BA abc (def)"},
        {RightToLeft, "AB  ", "  BA"},
        {RightToLeft, "AB!", "!BA"},
        {RightToLeft, "AB one, two: 3 - four CD", "DC one, two: 3 - four BA"},
        {RightToLeft, "AB \u200E/home/anna/a b.png", "\u200E/home/anna/a b.png BA"},
        {RightToLeft, "AB 3 - 5 CD", "DC 5 - 3 BA"},
        {RightToLeft, "«AB» < C", "C > «BA»"},
        {RightToLeft, "AB «one» two «three» CD", "DC «one» two «three» BA"},
        {LeftToRight, "say ABC now", "say CBA now"},
        {LeftToRight, "say AB, CD now", "say DC ,BA now"},
        {LeftToRight, "AB  ", "BA  "},
        {LeftToRight, "AB 12", "BA 12"},
        {DetectFromText, "one two", "one two"},
        {DetectFromText, "say ABC", "CBA say"},
    };
    for (const auto& test : cases)
        EXPECT_EQ(Display(test.text, test.mode), test.shown) << test.text << " " << base::EnumToText(test.mode);
}

// Whatever looked through the whole text for each of its signs would take hours here.
TEST(Direction, IsFoundForEndlessRowsOfSigns)
{
    const auto row = [](char16_t sign) { return std::u16string(1'000'000, sign); };
    const std::pair<std::u16string, BidiType> cases[] = {
        {row(u'%') + row(u'%') + u"1", BidiType::EN},
        {row(u'(') + row(u']') + u")", BidiType::R},
        {u"a" + row(u'(') + u"a" + row(u')'), BidiType::L},
    };
    for (const auto& [text, type] : cases)
    {
        BidiContext context;
        BidiEmbedding::ProcessRTL(text, BidiMode::RightToLeft, true, context);
        EXPECT_EQ(context.BidiTypes[1], type);
    }
}

TEST(Direction, IsThatOfEachParagraph)
{
    const std::u16string text = u"one\n\u05D0\u05D1\ntwo";
    BidiContext context;
    BidiEmbedding::ProcessRTL(text, BidiMode::DetectFromText, true, context);
    ASSERT_EQ(context.Paragraphs.size(), 3u);
    for (const auto& [index, level] : {std::pair(0, 0), {3, 0}, {4, 1}, {6, 1}, {7, 0}, {9, 0}, {10, 0}, {-1, 0}})
        EXPECT_EQ(context.GetParagraphLevel(index), level) << index;
}

TEST(ArabicLetters, MakeTheDigitsBehindThemArabicWhetherTheyJoinOrNot)
{
    for (const char16_t letter : {u'ب', u'ء', u'؟'})
    {
        BidiContext context;
        BidiEmbedding::ProcessRTL(std::u16string{letter, u'1'}, BidiMode::RightToLeft, true, context);
        EXPECT_EQ(context.BidiTypes[1], BidiType::AN) << int(letter);
    }
}

TEST(ArabicLetters, JoinTheirNeighbours)
{
    const std::pair<const char16_t*, const char16_t*> cases[] = {
        {u"ب", u"\uFE8F"},
        {u"بب", u"\uFE91\uFE90"},
        {u"ببب", u"\uFE91\uFE92\uFE90"},
        {u"بَب", u"\uFE91\u064E\uFE90"}, // across a mark
        {u"دب", u"\uFEA9\uFE8F"},       // a dal joins nothing behind it
        {u"بدب", u"\uFE91\uFEAA\uFE8F"},
        {u"ب ب", u"\uFE8F \uFE8F"},
        {u"لا", u"\uFEFB\uFFFF"}, // two letters in one
        {u"بلا", u"\uFE91\uFEFC\uFFFF"},
        {u"لَا", u"\uFEFB\u064E\uFFFF"},
        {u"لأ", u"\uFEFB\u0654"},
        {u"ب\u200D", u"\uFE91\u200D"},
        {u"شيء", u"\uFEB7\uFEF2\uFE80"}, // nothing joins a hamza
        {u"دم؟", u"\uFEA9\uFEE1؟"},      // nor a question mark
        {u"ب؟ب", u"\uFE8F؟\uFE8F"},
        {u"بئب", u"\uFE91\uFE8C\uFE90"}, // letters that carry a hamza join like others
        {u"بأ", u"\uFE91\uFE84"},
    };
    for (const auto& [written, joined] : cases)
    {
        BidiContext context;
        BidiEmbedding::ProcessRTL(written, BidiMode::RightToLeft, true, context);
        EXPECT_EQ(context.Text, joined) << base::ToUtf8(written);
    }
}

TEST(Scripts, DifferInWhereLinesMayBreak)
{
    for (const char16_t unit : {u'a', u'я', u'ب', u'ก', u'한'})
        EXPECT_TRUE(UnicodeData::IsWordSpacingCharacter(unit));
    for (const char16_t unit : {u'漢', u'か', u'。'})
        EXPECT_FALSE(UnicodeData::IsWordSpacingCharacter(unit));
    EXPECT_TRUE(UnicodeData::IsCJKPunctuation(u'。'));
}

} // namespace
