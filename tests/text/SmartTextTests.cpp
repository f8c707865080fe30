/*
 * Checks the text control by what it draws and measures: a test puts a text on the fixture's
 * canvas, changes a setting and reads the canvas picture, the preferred size or the generation
 * settings. The two helpers step the engine before they look at the picture, so that a change has
 * had a frame to reach it. Fonts by key and the reading direction come from state shared by the
 * whole process, which has to be put back after a test. Inline pictures come from a group of sets
 * that can grow and shrink while the text is showing.
 */
#include "core/config/ConfigManager.h"
#include "text/GlobalFontList.h"
#include "text/InlineImageSet.h"
#include "text/TextFixture.h"

#include "engine/data/Json.h"
#include "engine/data/ObjectJson.h"

#include <gtest/gtest.h>

using engine::Vector2;

namespace
{

// Hands over only the sprite's address, so the caller has to keep the sprite alive for as long as
// a set may show it.
InlineImageInfo MakeImage(std::string key, engine::Sprite& sprite)
{
    InlineImageInfo image;
    image.Key = std::move(key);
    image.Image = &sprite;
    return image;
}

class SmartTextTest : public TextTest
{
protected:
    /// One for each letter that shows, and for each picture.
    size_t QuadsOnScreen()
    {
        m_engine.Step(0.02f);
        // A quad has four corners. Spaces add none, so "One two" comes to 6.
        return m_canvas->Picture().Corners().size() / 4;
    }
    /// Of the first letter on the screen, in pixels.
    float HeightOnScreen()
    {
        m_engine.Step(0.02f);
        const auto corners = m_canvas->Picture().Corners();
        // Corners are in canvas units, and the first two differ in height, so their distance times
        // the scale factor gives pixels.
        return (corners[1].position.y - corners[0].position.y) * m_canvas->ScaleFactor();
    }
};

TEST_F(SmartTextTest, ShowsWhatWasSetLast)
{
    SmartText& text = MakeText("One two");
    EXPECT_EQ(QuadsOnScreen(), 6u);
    const uint64_t version = m_canvas->Picture().Version();
    // The same text and the size MakeText gave already: setting equal values must leave the
    // picture's version alone.
    text.SetText("One two");
    text.SetFontSize(20);
    QuadsOnScreen();
    EXPECT_EQ(m_canvas->Picture().Version(), version) << "nothing changed, yet it was drawn anew";
    text.SetText("<b>One</b>");
    EXPECT_EQ(QuadsOnScreen(), 3u);
    // The tags now show as letters: 3 for the opening one, 3 for the word and 4 for the closing
    // one make 10.
    text.SetSupportRichText(false);
    EXPECT_EQ(QuadsOnScreen(), 10u);
    text.SetText("");
    EXPECT_EQ(QuadsOnScreen(), 0u);
}

TEST_F(SmartTextTest, IsSharpAtEveryScale)
{
    SmartText& text = MakeText("H\nH", {100, 60});
    const float height = HeightOnScreen();
    const float preferred = text.GetLayoutSize(engine::Axis::Vertical).preferred;
    EXPECT_NEAR(preferred, 2 * m_font->LineHeight(20), 0.01f);
    // At scale 2 an area of 50 by 30 units is generated as 100 by 60 pixels. The letter gets twice
    // the pixels, give or take one for rounding, while the layout size stays in canvas units and
    // must not change.
    m_canvas->SetScaleFactor(2);
    EXPECT_EQ(text.GetGenerationSettings({50, 30}).generationExtents, Vector2(100, 60));
    EXPECT_NEAR(HeightOnScreen(), 2 * height, 1.01f);
    EXPECT_NEAR(text.GetLayoutSize(engine::Axis::Vertical).preferred, preferred, 0.01f);
}

TEST_F(SmartTextTest, StandsOnOneLineWithLargerText)
{
    engine::SceneObject* line = engine::SceneObject::Create("Line", m_canvas->GetObject());
    line->AddComponent<engine::RectTransform>()->SetSizeDelta({400, 200});
    line->AddComponent<engine::LineLayout>()->SetAlignment(engine::TextAnchor::LowerLeft);
    for (const int size : {88, 48})
    {
        SmartText& text = MakeText("1");
        text.SetFontSize(size);
        text.GetObject()->SetParent(line);
    }
    ASSERT_EQ(QuadsOnScreen(), 2u);
    const auto corners = m_canvas->Picture().Corners();
    // Corner 4 is the first of the second quad, so this compares the same corner of both digits.
    EXPECT_NEAR(corners[0].position.y, corners[4].position.y, 1.0f);
}

TEST_F(SmartTextTest, TakesTheFontOfItsKey)
{
    GlobalFontList fonts;
    engine::Font other;
    other.SetName("Other");
    engine::OverwriteFromJson(R"({"m_defaultFonts": [{"m_key": "Main"}],
        "m_overrideFontSets": [{"m_name": "arabic", "m_overrideFonts": [{"m_key": "Main"}]}, {"m_name": "thai"}]})",
                              fonts);
    // The JSON brings only the key, and the list hands its fonts out as const. The list itself is
    // not const, so writing through the cast is allowed.
    const_cast<GlobalFontList::GlobalFont&>(fonts.DefaultFonts().front()).m_font = &other;
    Brenzo::Core::ConfigManager::Instance().SetConfig(fonts);

    SmartText& text = MakeText("x");
    EXPECT_EQ(text.ActiveFont(), m_font) << "one set by code has no key yet";
    text.SetGlobalFont("Main");
    EXPECT_EQ(text.ActiveFont(), &other);
    EXPECT_FALSE(fonts.SetActiveOverride("missing"));
    EXPECT_TRUE(fonts.SetActiveOverride("thai"));
    EXPECT_EQ(text.ActiveFont(), &other) << "which that set does not replace";
    // There are only the sets 0 and 1, so an index of 5 is ignored and "thai" stays active.
    fonts.SetActiveOverride(5);
    EXPECT_EQ(fonts.ActiveOverrideIndex(), 1);
    // A key that no font has falls back to the font set by code.
    text.SetGlobalFont("Missing");
    EXPECT_EQ(text.ActiveFont(), m_font);
    // The manager is shared by the process, while the list ends with this test.
    Brenzo::Core::ConfigManager::Instance().Clear();
}

TEST_F(SmartTextTest, FollowsTheLanguageOnlyWhenAsked)
{
    SmartText& text = MakeText("x");
    text.SetBidiSetting(SmartText::BidiSetting::UseGlobalFlag);
    EXPECT_EQ(text.GetGenerationSettings({}).bidiMode, BidiMode::Off);
    // The flag is read anew whenever settings are made, so the text needs no further call. The
    // fixture's destructor turns it off again.
    s_globalBidiMode = BidiMode::RightToLeft;
    EXPECT_EQ(text.GetGenerationSettings({}).bidiMode, BidiMode::RightToLeft);
    text.SetBidiSetting(SmartText::BidiSetting::Off);
    EXPECT_EQ(text.GetGenerationSettings({}).bidiMode, BidiMode::Off);
}

TEST_F(SmartTextTest, ShowsPicturesOfSetsThatChange)
{
    engine::Sprite coin{engine::Image(20, 20)}, star{engine::Image(20, 20)};
    InlineImageSet coins({MakeImage("coin", coin)});
    InlineImageSet events({MakeImage("", star), MakeImage("coin", star), MakeImage("star", star)});
    InlineImageSetGroup group;
    group.AddRealtimeInlineImageSet(coins);

    SmartText& text = MakeText("a<img=coin/><img=star/>");
    text.SetImageSet(&group);
    // The letter and the coin; a key that no set knows draws nothing.
    EXPECT_EQ(QuadsOnScreen(), 2u);
    EXPECT_EQ(m_canvas->Picture().Runs().back().paint.texture.get(), &coin);
    group.AddRealtimeInlineImageSet(events);
    EXPECT_EQ(QuadsOnScreen(), 3u);
    EXPECT_EQ(m_canvas->Picture().Runs().back().paint.texture.get(), &star);
    EXPECT_EQ(group.GetByKey("coin")->Image.get(), &star) << "the later set wins";
    // The coin in both sets counts once and the picture without a key not at all, which leaves
    // "coin" and "star".
    EXPECT_EQ(group.Count(), 2);
    EXPECT_EQ(coins.GetByKey("coin")->Index, 0);
    group.RemoveRealtimeInlineImageSet(events);
    EXPECT_EQ(QuadsOnScreen(), 2u);
}

TEST_F(SmartTextTest, TakesPicturesFromTheLatestSetThatIsLeft)
{
    engine::Sprite usual{engine::Image(20, 20)}, latest{engine::Image(20, 20)};
    InlineImageSet first({MakeImage("coin", usual)}), second({MakeImage("coin", usual)});
    InlineImageSet third({MakeImage("coin", latest)});
    InlineImageSetGroup group;
    // The second set has a coin as well, so taking out the first must neither bring back the usual
    // picture nor disturb the third set's claim to the key.
    for (InlineImageSet* set : {&first, &second, &third})
        group.AddRealtimeInlineImageSet(*set);
    group.RemoveRealtimeInlineImageSet(first);
    EXPECT_EQ(group.GetByKey("coin")->Image.get(), &latest);
}

} // namespace
