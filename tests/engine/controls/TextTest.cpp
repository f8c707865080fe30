/*
 * Checks how labels break lines, place the pen and fill the canvas picture with letters. The
 * fixture packs a font installed on the system into a bundle in memory and loads it from there, so
 * text passes through the same Font assets as elsewhere in these tests. Labels hang on one canvas.
 * Line and pen checks ask the label directly, while checks of the picture need a Step first, which
 * draws the canvas.
 */
#include "engine/Probe.h"

#include "engine/assets/AssetBundle.h"
#include "engine/assets/ZipBundle.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/TextLabel.h"
#include "engine/device/Screen.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace engine::test
{

class TextTest : public EngineTest
{
protected:
    TextTest()
    {
        Screen::SetDevice({1000, 500, {0, 0, 1000, 500}, 96});
        m_font = Load("Roboto", "truetype/roboto/unhinted/RobotoCondensed-Regular.ttf");
        m_canvas = SceneObject::Create("Canvas")->AddComponent<Canvas>();
    }
    // Reads the typeface from the system's font folder, so the tests depend on those fonts being
    // installed.
    static Font* Load(const std::string& name, const std::string& typeface)
    {
        std::ifstream file("/usr/share/fonts/" + typeface, std::ios::binary);
        const std::string font = Font::Pack({{std::istreambuf_iterator<char>(file), {}}}, {});
        // Only a view of the packed font, which must outlive it; the bundle is given a copy of the
        // bytes.
        const auto bytes = std::as_bytes(std::span(font));
        BundleWriter bundle(name, {});
        bundle.Add(name + ".font", {bytes.begin(), bytes.end()});
        return AssetBundle::LoadFromMemory(bundle.Finish())->Load<Font>(name);
    }
    TextLabel* Make(std::string text, float width, int size = 20)
    {
        SceneObject* object = SceneObject::Create("label", m_canvas->GetObject());
        object->AddComponent<RectTransform>()->SetSizeDelta({width, 100});
        auto* label = object->AddComponent<TextLabel>();
        label->SetFont(m_font);
        label->SetFontSize(size);
        label->SetText(std::move(text));
        return label;
    }
    // Derives the number of lines from the preferred height: at size 20 a line is 23 high, so 46
    // means two. It holds just for labels of Make's default size.
    static long Lines(const TextLabel& label)
    {
        constexpr float LineHeight = 20 * 1.15f;
        return std::lround(label.GetLayoutSize(Axis::Vertical).preferred / LineHeight);
    }
    // The 94 characters from '!' to '~' contain no blank, so each one draws a quad of four corners
    // and the tests can count them.
    static std::string Printable()
    {
        std::string text;
        for (char character = '!'; character <= '~'; ++character)
            text += character;
        return text;
    }

    Font* m_font = nullptr;
    Canvas* m_canvas = nullptr;
};

TEST_F(TextTest, LinesBreakAtBlanksWhereTheyMust)
{
    EXPECT_EQ(Lines(*Make("one two three four", 90)), 2);
    EXPECT_EQ(Lines(*Make("one two three four", 900)), 1);
    EXPECT_EQ(Lines(*Make("unbreakable", 10)), 1);
    // Every line break opens a new line, even an empty one at the end: "a", nothing, "b", nothing.
    EXPECT_EQ(Lines(*Make("a\n\nb\n", 90)), 4);
    EXPECT_EQ(Lines(*Make("", 90)), 1);
}

// PenAt(i) is the place before character i, so seven characters have eight places, and blanks at
// either end must move the pen too.
TEST_F(TextTest, PenMovesOverEveryBlank)
{
    const TextLabel* label = Make("  a b  ", 90);
    for (size_t i = 1; i <= 7; ++i)
        EXPECT_GT(label->PenAt(i).x, label->PenAt(i - 1).x) << i;
    const TextLabel* broken = Make("one two three four", 90);
    // Character 7 is the blank after "two" and 8 is the "t" of "three". Y grows upwards, so the
    // second line has the smaller one.
    EXPECT_LT(broken->PenAt(8).y, broken->PenAt(7).y) << "the second line begins after its blank";
    EXPECT_EQ(broken->PenAt(8).x, broken->PenAt(0).x);
}

TEST_F(TextTest, NamesFromEastAsiaAreDrawnByAFontThatIsReadForThem)
{
    Font* standIn = Load("Noto", "opentype/noto/NotoSansCJK-Regular.ttc");
    Font::SetStandIns({standIn});
    m_font->Request(u"Jürgen Иван \n\u200b\U0001f9df", 20);
    EXPECT_FALSE(standIn->HasBulk());
    m_font->Request(u"花子 张伟 철수", 20);
    for (const char32_t letter : U"花子张伟철수")
        if (letter)
            EXPECT_TRUE(m_font->Find(letter, 20)) << static_cast<int>(letter);
}

// Twelve labels in sizes from 20 to 86 ask for ever more glyphs while the canvas is being laid
// out. No quad may get lost, and texture coordinates must stay fractions of the atlas. ASSERT
// stops at the first bad corner instead of reporting thousands.
TEST_F(TextTest, AtlasMayBeRebuiltInTheMiddleOfALayout)
{
    int labels = 0;
    for (int size = 20; size < 90; size += 6, ++labels)
        Make(Printable(), 10'000, size);
    Step();
    EXPECT_EQ(m_canvas->Picture().Corners().size(), static_cast<size_t>(labels) * Printable().size() * 4);
    for (const CanvasVertex& corner : m_canvas->Picture().Corners())
        ASSERT_LE(corner.texture.x, 1.0f);
}

// 200 lines of 94 letters make 75,200 corners, more than a 16-bit index can reach. The highest
// index must therefore be that of the last corner; a wrapped one would stay below 65,536.
TEST_F(TextTest, LongTextsShowToTheirEnd)
{
    std::string log;
    for (int line = 0; line < 200; ++line)
        log += Printable() + '\n';
    Make(log, 10'000);
    Step();
    const CanvasPicture& picture = m_canvas->Picture();
    EXPECT_EQ(picture.Corners().size(), 200 * Printable().size() * 4);
    EXPECT_EQ(std::ranges::max(picture.Indices()), picture.Corners().size() - 1);
}

TEST_F(TextTest, TextTooLargeForTheAtlasShowsWhatFits)
{
    Make(Printable(), 10'000, 400);
    Step();
    EXPECT_FALSE(m_canvas->Picture().Empty());
}

} // namespace engine::test
