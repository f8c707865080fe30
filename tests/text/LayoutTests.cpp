#include "base/Text.h"
#include "text/TextFixture.h"
#include "text/layout/SmartTextGenerator.h"

#include <gmock/gmock.h>

#include <cmath>

using engine::TextAnchor;
using engine::Vector2;
using engine::test::Lines;
using testing::ElementsAre;

namespace
{

class Layout : public TextTest
{
protected:
    Layout()
    {
        m_settings.font = m_font;
        m_settings.fontSize = 20;
        m_settings.richText = true;
        m_settings.generationExtents = {1000, 1000};
        m_settings.pivot = {0, 1}; // the upper left
    }

    float WidthOf(std::string_view text) { return SmartTextGenerator().GetPreferredWidth(text, m_settings, nullptr); }
    float HeightOf(std::string_view text) { return SmartTextGenerator().GetPreferredHeight(text, m_settings, nullptr); }
    /// The letters of each line as they are drawn, from left to right, without blanks.
    Lines DrawnLines(std::string_view text)
    {
        m_generator.Populate(text, m_settings, nullptr);
        Lines lines;
        float baseLine = 1.0f;
        for (size_t i = 0; i < m_generator.Verts().size(); i += 4)
        {
            const engine::CanvasVertex& corner = m_generator.Verts()[i];
            const auto [letter, height] = LetterAt(corner);
            if (corner.position.y - height != baseLine)
                lines.emplace_back();
            baseLine = corner.position.y - height;
            lines.back() += letter;
        }
        return lines;
    }
    /// By its picture in the atlas; and how far above the line it begins.
    std::pair<std::string, float> LetterAt(const engine::CanvasVertex& corner) const
    {
        for (char16_t unit = u'!'; unit < u'｠'; ++unit)
            if (const engine::Font::Glyph* glyph = m_font->Find(unit, m_settings.fontSize);
                glyph && glyph->texture.x == corner.texture.x && glyph->texture.y == corner.texture.y)
                return {base::ToUtf8(std::u16string(1, unit)), glyph->box.y};
        return {"?", 0.0f};
    }

    SmartTextGenerationSettings m_settings;
    SmartTextGenerator m_generator;
};

TEST_F(Layout, BreaksLinesAtBlanksAndElseInWords)
{
    const float hello = WidthOf("Hello") + 1;
    m_settings.generationExtents.x = hello;
    EXPECT_THAT(DrawnLines("Hello world"), ElementsAre("Hello", "worl", "d"));
    EXPECT_THAT(DrawnLines("Hell<b></b>o<zwsp/>w\nx"), ElementsAre("Hello", "w", "x"));
    EXPECT_THAT(DrawnLines("Hello\tw"), ElementsAre("Hello", "w"));
    m_settings.generationExtents.x = WidthOf("Hello w") + 1;
    EXPECT_THAT(DrawnLines("Hello<nbsp/>world a"), ElementsAre("Hellow", "orlda"));
    m_settings.generationExtents.x = 1; // less than any letter
    EXPECT_THAT(DrawnLines("ab c"), ElementsAre("a", "b", "c"));
}

TEST_F(Layout, BreaksLinesBetweenIdeographs)
{
    m_font = engine::Resources::Load<engine::Font>("Fonts/Chinese");
    m_settings.font = m_font;
    struct Case
    {
        std::string_view text, longestLine;
        std::vector<std::string> lines;
    };
    for (const auto& [text, longestLine, lines] : std::vector<Case>{
             {"彼らは来た。", "彼らは来た", {"彼らは来", "た。"}},
             {"「はい」と言う", "「はい", {"「は", "い」と", "言う"}},
             {"ああ「いい", "ああ「", {"ああ", "「いい"}},
             {"まちょう", "まち", {"ま", "ちょ", "う"}},
             {"まっち", "ま", {"ま", "っ", "ち"}}, // there is no better place
             {"你好，我来", "你好", {"你", "好，", "我来"}},
             {"共213人", "共21", {"共", "213", "人"}},
             {"aaaa。", "aaaa", {"aaaa", "。"}},
         })
    {
        m_settings.generationExtents.x = WidthOf(longestLine) + 1;
        EXPECT_EQ(DrawnLines(text), lines);
    }

    // Also where the size may change: only a word of letters would ask for a smaller one.
    m_settings.resizeTextForBestFit = true;
    m_settings.resizeTextMinSize = 10;
    m_settings.resizeTextMaxSize = m_settings.fontSize;
    m_settings.generationExtents.x = WidthOf("你好吗") + 1;
    EXPECT_THAT(DrawnLines("我很好，你好吗"), ElementsAre("我很", "好，你", "好吗"));
}

TEST_F(Layout, CutsLinesThatAreTooLong)
{
    m_settings.generationExtents.x = WidthOf("Hello w") + 1;
    m_settings.horizontalOverflow = HorizontalWrapMode::Clip;
    EXPECT_THAT(DrawnLines("Hello world\nnext"), ElementsAre("Hellow", "next"));
    m_settings.horizontalOverflow = HorizontalWrapMode::Ellipsis;
    EXPECT_THAT(DrawnLines("Hello world\nnext"), ElementsAre("Hello…", "next"));
    EXPECT_THAT(DrawnLines("Hello"), ElementsAre("Hello"));
    m_settings.horizontalOverflow = HorizontalWrapMode::Overflow;
    EXPECT_THAT(DrawnLines("Hello world\nnext"), ElementsAre("Helloworld", "next"));
}

TEST_F(Layout, FollowsTagsInWhatItCutsOff)
{
    m_settings.generationExtents.x = WidthOf("Hello w") + 1;
    m_settings.horizontalOverflow = HorizontalWrapMode::Clip;
    const auto lastTwoColours = [this](std::string_view text) {
        m_generator.Populate(text, m_settings, nullptr);
        const auto& corners = m_generator.Verts();
        return std::pair(corners.at(corners.size() - 5).colour, corners.back().colour);
    };
    const uint32_t plain = m_settings.color.Packed(), red = engine::Colour(1, 0, 0).Packed();
    EXPECT_EQ(lastTwoColours("Hello world <c=#f00>x\ny</c> z"), std::pair(red, plain));
    EXPECT_EQ(lastTwoColours("<c=#f00>Hello world</c>\ny z"), std::pair(plain, plain));
}

TEST_F(Layout, KnowsTheSizeOfTexts)
{
    const float line = m_font->LineHeight(20);
    m_settings.lineSpacing = 1.5f;
    for (const auto& [text, height] : {std::pair("", line),
                                       {"a", line},
                                       {"a\n", line * 2.5f},
                                       {"a\n\nb", line * 4},
                                       {"<s=2>a</s>\nb", line * 3.5f},
                                       {"<s=2>a<s=0.5>b</s></s>", line * 2}})
        EXPECT_NEAR(HeightOf(text), height, 0.01f) << text;
    const float width = WidthOf("abc");
    m_settings.characterSpacing = 0.1f;
    EXPECT_NEAR(WidthOf("abc"), width + 6, 0.01f);
    EXPECT_EQ(WidthOf(""), 0.0f);
    m_settings.font = nullptr;
    EXPECT_EQ(HeightOf("abc"), 0.0f);
}

TEST_F(Layout, FindsTheLargestSizeThatFits)
{
    m_settings.resizeTextForBestFit = true;
    m_settings.resizeTextMinSize = 10;
    m_settings.resizeTextMaxSize = 40;
    const auto sizeOf = [&](std::string_view text, Vector2 box) {
        m_settings.generationExtents = box;
        m_generator.Populate(text, m_settings, nullptr);
        return static_cast<int>(std::lround((m_generator.Verts()[1].position.y - m_generator.Verts()[0].position.y)));
    };
    const auto heightOfH = [&](int size) {
        m_font->Request(u"H", size);
        return static_cast<int>(m_font->Find(u'H', size)->box.height);
    };
    EXPECT_EQ(sizeOf("H", {1000, 1000}), heightOfH(40));
    EXPECT_EQ(sizeOf("H", {1000, m_font->LineHeight(30) + 0.5f}), heightOfH(30));
    m_settings.verticalOverflow = VerticalWrapMode::Overflow;
    EXPECT_EQ(sizeOf("H", {1000, 1}), heightOfH(10));
    // A word is never broken for a larger size.
    EXPECT_LT(sizeOf("Hhhhhhhhhh", {100, 1000}), heightOfH(30));
    m_settings.horizontalOverflow = HorizontalWrapMode::Overflow;
    EXPECT_EQ(sizeOf("H", {1000, 1000}), heightOfH(40));
}

TEST_F(Layout, LeavesNoShortLastLine)
{
    const std::string text = "one two three four five six";
    m_settings.generationExtents.x = WidthOf("one two three four five") + 1;
    EXPECT_EQ(DrawnLines(text).back(), "six");
    m_settings.unruntWordFit = true;
    m_settings.unruntRatio = 0.2f;
    EXPECT_EQ(DrawnLines(text).back(), "fivesix");
}

TEST_F(Layout, DropsLinesBelowTheBox)
{
    m_settings.generationExtents.y = m_font->LineHeight(20) * 2.5f;
    EXPECT_THAT(DrawnLines("a\nb\nc"), ElementsAre("a", "b"));
    m_settings.verticalOverflow = VerticalWrapMode::Overflow;
    EXPECT_THAT(DrawnLines("a\nb\nc"), ElementsAre("a", "b", "c"));
}

TEST_F(Layout, AlignsLinesInTheirBox)
{
    m_settings.generationExtents = {300, 200};
    m_generator.Populate("HH", m_settings, nullptr);
    const Vector2 upperLeft(m_generator.Verts()[0].position.x, m_generator.Verts()[0].position.y);
    const float width = WidthOf("HH"), height = HeightOf("HH");
    for (int anchor = 0; anchor < 9; ++anchor)
    {
        m_settings.textAnchor = static_cast<TextAnchor>(anchor);
        m_generator.Populate("HH", m_settings, nullptr);
        const float column = static_cast<float>(anchor % 3) / 2, row = static_cast<float>(anchor / 3) / 2;
        EXPECT_NEAR(m_generator.Verts()[0].position.x, upperLeft.x + std::floor((300 - width) * column), 0.01f);
        EXPECT_NEAR(m_generator.Verts()[0].position.y, upperLeft.y - std::floor((200 - height) * row), 0.01f);
    }
    m_settings.textAnchor = TextAnchor::UpperLeft;
    m_settings.alignByGeometry = true;
    m_generator.Populate("HH", m_settings, nullptr);
    EXPECT_EQ(m_generator.Verts()[0].position.x, 0.0f); // the ink begins at the edge
}

TEST_F(Layout, NumbersLettersInTheOrderOfReading)
{
    m_settings.bidiMode = BidiMode::RightToLeft;
    m_generator.Populate("אבג\nאב", m_settings, nullptr);
    std::vector<float> numbers;
    for (size_t i = 0; i < m_generator.Verts().size(); i += 4)
        numbers.push_back(m_generator.Verts()[i].extra.x);
    EXPECT_THAT(numbers, ElementsAre(2, 1, 0, 4, 3));
    EXPECT_EQ(m_generator.CharacterCount(), 5);
}

TEST_F(Layout, OrdersLettersAsIfThereWereNoTags)
{
    m_settings.bidiMode = BidiMode::RightToLeft;
    const auto lettersOf = [this](std::string_view text) {
        m_generator.Populate(text, m_settings, nullptr);
        std::vector<std::pair<Vector2, Vector2>> letters; // where they stand, and in the atlas
        for (const engine::CanvasVertex& corner : m_generator.Verts())
            letters.emplace_back(Vector2(corner.position.x, corner.position.y), corner.texture);
        return letters;
    };
    for (const auto& [tagged, plain] : {std::pair("<c=Red>Anna</c> <b></b>אב", "Anna אב"),
                                        {"אב 3<c=Red>/5</c>", "אב 3/5"},
                                        {"אב 3/<c=Red>5</c>", "אב 3/5"},
                                        {"سل<c=Red>ام</c>", "سلام"},
                                        {"אב <lt/> Anna <gt/> Ben", "אב < Anna > Ben"}})
        EXPECT_EQ(lettersOf(tagged), lettersOf(plain)) << tagged;
}

TEST_F(Layout, PlacesPicturesBetweenLetters)
{
    engine::Sprite sprite{engine::Image(40, 20)}; // 20 by 10 units
    InlineImageInfo coin{.Key = "coin", .Image = &sprite, .Pivot = {0, 0.5f}, .InheritColour = true};
    InlineImageSet images({coin});
    EXPECT_EQ(images.Item(0).GetSpriteWidth(20), 44.0f);

    m_settings.color = engine::Colour(1, 0, 0);
    m_generator.Populate("a<img=coin/>b<img=none/>", m_settings, &images);
    ASSERT_EQ(m_generator.Images().size(), 1u);
    const SmartTextGenerator::ImageRect& image = m_generator.Images().front();
    EXPECT_EQ(Vector2(image.place.width, image.place.height), Vector2(40, 20));
    EXPECT_EQ(image.charIndex, 1);
    EXPECT_EQ(image.imageColour, m_settings.color.Packed());
    EXPECT_NEAR(m_generator.Verts()[4].position.x - m_generator.Verts()[0].position.x, WidthOf("a") + 44, 2.0f);
    EXPECT_EQ(m_generator.CharacterCount(), 3);
}

TEST_F(Layout, SurvivesAFullAtlas)
{
    // Each size of each letter takes room, until all make place for the next.
    const int rebuilds = m_font->Rebuilds();
    for (int size = 100; m_font->Rebuilds() < rebuilds + 4 && size < 400; ++size)
    {
        m_settings.fontSize = size;
        m_settings.generationExtents = {100000, 1000};
        m_generator.Populate("abcdefghijkl<b>mnopqrstuvwxyz</b>ABCDEFGH", m_settings, nullptr);
        EXPECT_EQ(m_generator.Verts().size(), 34u * 4) << size;
    }
    EXPECT_GE(m_font->Rebuilds(), rebuilds + 4);
}

} // namespace
