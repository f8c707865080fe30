/*
 * Checks how progress reported to the loading bar context reaches a bar's slider. The fixture
 * assembles a small bar by hand; the tests then report progress to the context, let frames pass
 * with Step and read the slider. Activating the bar's object is what makes it known to the
 * context.
 */
#include "support/Fields.h"
#include "support/GameFixture.h"

#include "engine/controls/RectTransform.h"
#include "engine/controls/Slider.h"
#include "engine/time/Time.h"
#include "game/WorldManager.h"
#include "text/Localisation.h"
#include "text/LocaliseText.h"
#include "ui/loading/LoadingBarContext.h"
#include "ui/loading/LoadingBarInstance.h"

using namespace engine;

namespace
{

class LoadingBar : public GameTest
{
protected:
    LoadingBar()
    {
        SceneObject* object = SceneObject::Create("Bar");
        // It stays off until its fields are set, so that the bar finds its slider and text when
        // activation registers it.
        object->SetActive(false);
        m_parts = SceneObject::Create("Parts", object);
        m_slider = m_parts->AddComponent<Slider>();
        m_text = SceneObject::Create("Text", object)->AddComponent<LocaliseText>();
        m_view = object->AddComponent<LoadingBarInstance>();
        SetField(*m_view, "m_slider", Ref<Slider>(m_slider));
        SetField(*m_view, "m_text", Ref<LocaliseText>(m_text));
        SetField(*m_view, "m_sliderObjects", std::vector<Ref<SceneObject>>{Ref<SceneObject>(m_parts)});
        object->SetActive(true);
        Bar().ShowLoadingBar(true);
    }
    LoadingBarContext& Bar() { return *m_game->LoadingBarContext; }

    SceneObject* m_parts = nullptr;
    Slider* m_slider = nullptr;
    LocaliseText* m_text = nullptr;
    LoadingBarInstance* m_view = nullptr;
};

TEST_F(LoadingBar, LeavesTheRestOfItsWayToWhatLoadsNext)
{
    Bar().SetProgress(0.5f, "");
    Bar().SetAvailableRange(0.5f, true);
    EXPECT_FLOAT_EQ(m_slider->Value(), 0.5f) << "the bar stays where it is";
    // Only half of the remaining 0.5 is available, so a target of 1.0 ends at 0.5 + 0.5 * 0.5 =
    // 0.75.
    Bar().TweenToProgress(1.0f, 0.1f, "");
    Step(10);
    EXPECT_FLOAT_EQ(m_slider->Value(), 0.75f);

    Bar().SetAvailableRange(1.0f, false);
    Bar().SetProgress(0.3f, "");
    Step();
    EXPECT_FLOAT_EQ(m_slider->Value(), 0.3f);
    Bar().SetProgress(-2.0f, "");
    EXPECT_FLOAT_EQ(m_slider->Value(), 0.0f);
    Bar().SetProgress(7.0f, "");
    EXPECT_FLOAT_EQ(m_slider->Value(), 1.0f);

    Bar().SetAvailableRange(1.0f, true); // nothing is left
    Bar().TweenToProgress(1.0f, 0.0f, "");
    Step(2);
    EXPECT_FLOAT_EQ(m_slider->Value(), 1.0f);
}

TEST_F(LoadingBar, GlidesOnFromWhereItStandsAlsoWhileTheGameRests)
{
    Time::SetScale(0.0f);
    Bar().SetProgress(0.0f, "");
    Bar().TweenToProgress(1.0f, 0.2f, "");
    Step(5);
    EXPECT_NEAR(m_slider->Value(), 0.5f, 1e-4f);
    // Five frames of 0.02 s are half of each 0.2 s tween. This one starts from the 0.5 reached so
    // far, so its middle is 0.6.
    Bar().TweenToProgress(0.7f, 0.2f, "");
    Step(5);
    EXPECT_NEAR(m_slider->Value(), 0.6f, 1e-4f);
    Time::SetScale(1.0f);
}

TEST_F(LoadingBar, IsHiddenUntilSomethingLoads)
{
    EXPECT_FALSE(m_parts->ActiveSelf());
    Bar().SetProgress(0.1f, "LOADING_UI");
    EXPECT_TRUE(m_parts->ActiveSelf());
    EXPECT_TRUE(m_text->GetObject()->ActiveSelf());
    Bar().ShowLoadingBar(false);
    Bar().SetProgress(0.2f, "LOADING_UI");
    // This only permits the bar again; it stays hidden until new progress arrives.
    Bar().ShowLoadingBar(true);
    EXPECT_FALSE(m_parts->ActiveSelf());
    EXPECT_FALSE(m_text->GetObject()->ActiveSelf());
    EXPECT_FLOAT_EQ(m_slider->Value(), 0.1f) << "a hidden bar hears nothing";
}

TEST_F(LoadingBar, IsKnownOnceAsLongAsItsSceneIs)
{
    // The bar registered itself on activation, so this is a duplicate, and a single removal must
    // still be enough.
    Bar().RegisterLoadingBar(*m_view);
    Bar().UnregisterLoadingBar(*m_view);
    EXPECT_EQ(Bar().FirstNonNullInstance(), nullptr);
    m_view->GetObject()->SetActive(false);
    m_view->GetObject()->SetActive(true);
    EXPECT_EQ(Bar().FirstNonNullInstance(), m_view);
    DestroyNow(m_view->GetObject());
    EXPECT_EQ(Bar().FirstNonNullInstance(), nullptr);
    // Without a bar, progress must be accepted and go nowhere.
    Bar().SetProgress(1.0f, "");
}

} // namespace
