#include "text/CustomStylesList.h"
#include "text/TextFixture.h"
#include "text/effects/SmartTextFadeController.h"
#include "text/effects/SmartTextScaleFadeFX.h"

#include "core/config/ConfigManager.h"
#include "engine/data/Json.h"
#include "engine/data/ObjectJson.h"
#include "engine/time/Time.h"

#include <gtest/gtest.h>

namespace
{

class FadeTest : public TextTest
{
protected:
    FadeTest()
    {
        SmartText& text = MakeText("twenty letters long.", {400, 100});
        m_fade = text.GetObject()->AddComponent<SmartTextFadeFX>();
        m_controller = text.GetObject()->AddComponent<SmartTextFadeController>();
        Step(1);
    }
    ~FadeTest() override { engine::Time::SetScale(1); }

    void Step(int frames)
    {
        for (int i = 0; i < frames; ++i)
            m_engine.Step(0.25f);
    }
    /// Finds the effect by itself, as templates would give it.
    void Set(std::string_view json)
    {
        engine::OverwriteFromJson(json, *m_controller);
        m_controller->SetEffect(m_fade);
    }

    SmartTextFadeFX* m_fade = nullptr;
    SmartTextFadeController* m_controller = nullptr;
};

TEST_F(FadeTest, TakesItsTime)
{
    Set("{}");
    EXPECT_EQ(m_fade->FullyVisibleOffset(), 0.5f); // (4 + 20) / (4 + 4 + 40)
    m_controller->ShowFade();                      // five letters a second
    Step(9);
    EXPECT_NEAR(m_fade->FadeOffset(), 0.25f, 0.03f);
    engine::Time::SetScale(0);
    const float offset = m_fade->FadeOffset();
    Step(9);
    EXPECT_EQ(m_fade->FadeOffset(), offset);
    engine::Time::SetScale(1);
    Step(9);
    EXPECT_EQ(m_fade->FadeOffset(), 0.5f);

    Set(R"({"m_hideTimingMode": "CompleteInSeconds", "m_hideTiming": 1})");
    m_controller->HideFade();
    Step(3);
    EXPECT_GT(m_fade->FadeOffset(), 0.5f);
    Step(3);
    EXPECT_EQ(m_fade->FadeOffset(), 0.0f);

    m_controller->StopFade(true);
    EXPECT_EQ(m_fade->FadeOffset(), 0.5f);
    Set(R"({"m_showTiming": 0})");
    m_controller->ShowFade();
    m_controller->StopFade(false);
    Step(2);
    EXPECT_EQ(m_fade->FadeOffset(), 0.0f);
    m_controller->ShowFade();
    Step(2);
    EXPECT_EQ(m_fade->FadeOffset(), 0.5f);
}

TEST_F(TextTest, StylesHaveNames)
{
    CustomStylesList styles;
    engine::OverwriteFromJson(R"({"m_customStyles": [
        {"m_key": "Loud", "m_fontStyle": "Bold", "m_fontScale": 2, "m_colour": "#ff0000"},
        {"m_key": "Loud", "m_fontScale": 3}, {"m_key": "Lost", "m_colour": "Nowhere"}]})",
                              styles);
    Brenzo::Core::ConfigManager::Instance().SetConfig(styles);
    EXPECT_EQ(styles.GetStyle("Loud").fontScale, 2.0f);
    EXPECT_EQ(styles.GetStyle("Lost").colour, engine::Colour(1, 0, 1));
    EXPECT_EQ(styles.GetStyle("Unknown").colour, engine::Colour::White());

    SmartText& text = MakeText("a<cs=Loud>a</cs><s=1e30>a</s><s=-1>a</s>", {400, 100});
    text.SetAlpha(0.5f);
    m_engine.Step(0.02f);
    const auto corners = m_canvas->Picture().Corners();
    ASSERT_EQ(corners.size(), 16u);
    const auto heightOf = [&](size_t letter) {
        return corners[letter * 4 + 1].position.y - corners[letter * 4].position.y;
    };
    EXPECT_GT(heightOf(1), 1.7f * heightOf(0));
    EXPECT_EQ(heightOf(2), heightOf(0)) << "sizes that make no sense are left out";
    EXPECT_EQ(corners[4].colour, engine::Colour(1, 0, 0, 0.5f).Packed());
    Brenzo::Core::ConfigManager::Instance().Clear();
}

} // namespace
