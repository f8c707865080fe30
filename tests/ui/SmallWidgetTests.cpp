/*
 * Tests small widgets one at a time, on objects made for the test. Control puts a component on a
 * new object; where needed, the test fills the private fields by reflection and then drives the
 * widget with frames, pointer calls or events. Widgets that read their fields on being enabled are
 * switched on after the setup. Two tests also change the device, the clock or the broadcast, which
 * are shared by the whole program.
 */
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/controls/TextLabel.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "platform/ScreenBroadcast.h"
#include "screens/menu/prompts/BroadcastOverlay.h"
#include "support/Fields.h"
#include "support/StartedGame.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"
#include "ui/layout/LocalisationModification.h"
#include "ui/widgets/ProgressBar.h"
#include "ui/widgets/ScrollDots.h"
#include "ui/widgets/animation/UIAnimatorDisabler.h"
#include "ui/widgets/buttons/HoldableButton.h"
#include "ui/widgets/gestures/RapidClickActivator.h"
#include "ui/widgets/gestures/UIDragDropHandler.h"
#include "ui/widgets/texts/WeeklyTimer.h"

#include "engine/objects/Objects.h"

#include <gmock/gmock.h>

using engine::Ref;
using engine::SceneObject;

namespace
{

class SmallWidgets : public StartedGameTest
{
protected:
    SmallWidgets() { StartMenus(); }
    ~SmallWidgets() override { EXPECT_THAT(m_errors, testing::IsEmpty()); }

    // RectTransform is added first, so that it is already there when T is added.
    template <typename T>
    static T* Control()
    {
        SceneObject* object = SceneObject::Create("Widget");
        object->AddComponent<engine::RectTransform>();
        return object->AddComponent<T>();
    }
};

TEST_F(SmallWidgets, AButtonTellsATapFromAHold)
{
    auto* button = Control<HoldableButton>();
    std::string heard;
    button->OnTapped().AddListener(button, [&heard](const auto&) { heard += "tap "; });
    button->OnHeld().AddListener(button, [&heard](const auto&) { heard += "held "; });
    // With 20 ms frames, 100 ms make a tap, which is told on release. 300 ms are too long for a
    // tap and too short for a hold. At 520 ms the hold is told while the button is still down, and
    // the release adds nothing.
    const std::tuple<int, std::string, std::string> presses[] = {{5, "", "tap "}, {15, "", ""}, {26, "held ", "held "}};
    for (const auto& [frames, whileDown, afterwards] : presses)
    {
        SCOPED_TRACE(frames);
        heard.clear();
        button->PointerDown({});
        Step(frames);
        EXPECT_EQ(heard, whileDown);
        button->PointerUp({});
        EXPECT_EQ(heard, afterwards);
    }
}

TEST_F(SmallWidgets, FiveQuickClicksAfterTheFirstAreNoticed)
{
    auto* activator = Control<RapidClickActivator>();
    int noticed = 0;
    // The cast must name the field's exact type, as static_cast does not check it.
    static_cast<engine::BindingList*>(
        RapidClickActivator::StaticType().FindField("m_triggerMulticlickEvent")->In(activator))
        ->AddListener(activator, [&noticed](const auto&) { ++noticed; });
    const auto click = [&](int times, int framesBetween) {
        for (int i = 0; i < times; ++i)
        {
            Step(framesBetween);
            activator->OnButtonClick();
        }
    };
    // The wait comes before each click. Clicks 30 frames apart start the count anew, so the last
    // slow one counts as the first. Four quick ones after it are one short; the fifth raises the
    // event.
    click(1, 60);
    click(5, 30); // too slow
    click(4, 10);
    EXPECT_EQ(noticed, 0);
    click(1, 10);
    EXPECT_EQ(noticed, 1);
}

TEST_F(SmallWidgets, BarsNeverOverflowButTheirNumbersMay)
{
    auto* image = Control<engine::SpriteImage>();
    auto* label = Control<SmartText>();
    ProgressBar bar;
    *static_cast<Ref<engine::SpriteImage>*>(ProgressBar::StaticType().FindField("m_barImage")->In(&bar)) = image;
    *static_cast<Ref<SmartText>*>(ProgressBar::StaticType().FindField("m_text")->In(&bar)) = label;
    // Without the clamp, 12 of 10 fills the bar but still reads "12/10"; with it the current value
    // is held between 0 and the target. A target of 0 counts as full, so no division by zero shows
    // up in the fill. 2.5 of 10 fills 0.25, and the text leaves out the fraction.
    const struct
    {
        float current, target;
        bool clamp;
        float fill;
        const char* text;
    } cases[] = {{12, 10, false, 1, "12/10"},
                 {12, 10, true, 1, "10/10"},
                 {-3, 10, true, 0, "0/10"},
                 {0, 0, false, 1, "0/0"},
                 {2.5f, 10, true, 0.25f, "2/10"}};
    for (const auto& test : cases)
    {
        bar.SetProgress(test.current, test.target, test.clamp);
        EXPECT_EQ(image->FillAmount(), test.fill) << test.text;
        EXPECT_EQ(label->GetText(), test.text);
    }
}

TEST_F(SmallWidgets, DotsAreMadeOnce)
{
    SceneObject& row = *engine::Instantiate(*engine::Resources::Load<SceneObject>("Widgets/Dots"));
    auto& dots = *row.GetComponent<ScrollDots>();
    dots.Init(4);
    // The second Init adds no dots, so the strings below have four characters and not six.
    dots.Init(6);
    // Indexes count from 0: 1 lights the second dot, while 4 lies past the last and lights none.
    for (const auto& [index, expected] : {std::pair{1, "-o--"}, {4, "----"}})
    {
        dots.SetDot(index);
        std::string shown;
        for (const SceneObject* dot : row.Children())
            shown += dot->FindChild("On")->ActiveSelf() ? 'o' : '-';
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(SmallWidgets, OnlyTheFirstChangeForALanguageIsMade)
{
    std::string made;
    auto* layout = Control<LocalisationModification>();
    std::vector<LocalisationModification::LanguageDefintion> entries(3);
    for (size_t index = 0; index < entries.size(); ++index)
    {
        entries[index].ID = index == 0 ? "german" : "english";
        entries[index].Modifications.AddListener(layout, [&made, index](auto&) { made += std::to_string(index); });
    }
    SetField(*layout, "m_languageModifications", entries);
    // The component was added before it had entries, so it is switched off and on to look again.
    // "english" matches entries 1 and 2, and just the first of them runs.
    layout->SetEnabled(false);
    layout->SetEnabled(true);
    EXPECT_EQ(made, "1");
}

TEST_F(SmallWidgets, TheWeekIsCountedOnlyOnlineAndEndsOnce)
{
    auto* timer = Control<WeeklyTimer>();
    auto* countdown = Control<engine::TextLabel>();
    auto* title = Control<SmartText>()->GetObject()->AddComponent<LocaliseText>();
    SetField(*timer, "m_timerText", Ref<engine::Graphic>(countdown));
    SetField(*timer, "m_TitleText", Ref(title));
    SetField(*timer, "m_suffix", Ref(SceneObject::Create("Suffix")));
    int ends = 0;
    timer->OnTimerExpired.Add(timer, [&] { ++ends; });
    engine::Device::SetInternet(engine::Reachability::None);
    // Offline, the countdown shows its bare mark and no end is reported.
    Step(60);
    EXPECT_EQ(title->Key(), "GENERAL_GO_ONLINE");
    EXPECT_EQ(countdown->GetText(), "†");
    EXPECT_EQ(ends, 0);

    engine::Device::SetInternet(engine::Reachability::Local);
    TimeService& clock = TimeService::Current();
    clock.ServerTimeReliability = TimeService::Reliability::TimeReliable;
    engine::Time::SetUtcNow(base::DateTime(2023, 11, 5, 23, 59, 57)); // a Sunday
    // 250 frames are 5 seconds, which end two seconds into Monday. The week that began then has 6
    // days and 23 hours left, hence the 6 and the 23 in the text.
    Step(250);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(title->Key(), "STORE_SALVAGE_TIMER");
    EXPECT_THAT(countdown->GetText(), testing::ContainsRegex("^†6.*23"));
    // Put back so that later tests don't inherit these settings.
    engine::Device::SetInternet({});
    clock.ServerTimeReliability = TimeService::Reliability::NoTime;
}

TEST_F(SmallWidgets, PanelsOfALiveBroadcastStayUntilItEnds)
{
    auto* preview = Control<UIDragDropHandler>();
    SceneObject* options = SceneObject::Create("Options");
    // A Ref and not a pointer, as the last check asks it whether the object still exists.
    Ref<SceneObject> panels = SceneObject::Create("Panels");
    // The objects start switched off, so the overlay has its fields by the time panels becomes
    // active.
    for (SceneObject* object : {preview->GetObject(), options, panels.get()})
        object->SetActive(false);
    auto* overlay = panels->AddComponent<BroadcastOverlay>();
    SetField(*overlay, "m_previewDragger", Ref(preview));
    SetField(*overlay, "m_broadcastOptions", Ref(options));
    SetField(*overlay, "m_overlayTransform",
             Ref(Control<engine::SpriteImage>()->GetComponent<engine::RectTransform>()));
    panels->SetActive(true);

    auto& broadcast = *Brenzo::Social::ScreenBroadcast::Instance();
    broadcast.StartBroadcast();
    EXPECT_TRUE(options->ActiveSelf());
    EXPECT_FALSE(preview->GetObject()->ActiveSelf()) << "a new player's camera is off";
    overlay->ToggleCamera();
    broadcast.StartBroadcast();
    EXPECT_TRUE(preview->GetObject()->ActiveSelf());
    broadcast.OnStopBroadcast();
    Step();
    EXPECT_FALSE(panels);
}

TEST_F(SmallWidgets, AnimatorsAreJudgedOnceTheyRest)
{
    auto* animator = Control<engine::Animator>();
    animator->GetObject()->AddComponent<UIAnimatorDisabler>();
    // The order counts, as each expected state is the opposite of the one before: the animator
    // starts enabled, is switched off at x 500 and comes back at 0.
    for (const auto& [x, inSight] : {std::pair{500.0f, false}, {0.0f, true}})
    {
        animator->Transform().SetPosition({x, 0, 5});
        // A move postpones the decision. One step therefore leaves the old state, and the second,
        // with the object at rest, settles it.
        Step();
        EXPECT_NE(animator->Enabled(), inSight) << "it has just moved";
        Step();
        EXPECT_EQ(animator->Enabled(), inSight);
    }
}

} // namespace
