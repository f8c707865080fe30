/*
 * Tests widgets that write text or switch parts as time passes, tags are applied or popups open.
 * The fixture ties a counting TextLerp to a SmartText and notes each finish in a shared story.
 * TakeStory hands over the lines and empties the story, so a check sees what happened since the
 * last one. The timer test uses the same story, while the layout and animator tests look at the
 * objects themselves.
 */
#include "support/Fields.h"
#include "support/GameFixture.h"

#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/TextLabel.h"
#include "engine/time/Time.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "text/SmartText.h"
#include "ui/UIManager.h"
#include "ui/widgets/animation/UIPerformanceDisabler.h"
#include "ui/widgets/states/UINodeEnableRules.h"
#include "ui/widgets/texts/TextLerp.h"
#include "ui/widgets/texts/TimerTextUpdater.h"

using namespace engine;
using engine::test::Lines;
using engine::test::TakeStory;

namespace
{

class TextWidgets : public GameTest
{
protected:
    TextWidgets()
    {
        m_count->OnLerpFinishedEvent.Add(m_count, [] { test::Story().push_back("done"); });
        SetField(*m_count, "m_text", Ref<SmartText>(m_text));
    }

    SmartText* m_text = AddPart<SmartText>("Text");
    TextLerp* m_count = AddPart<TextLerp>("Count");
};

TEST_F(TextWidgets, NumbersCountToTheirEndInEitherDirection)
{
    // The first case must go by its 0.2 seconds, as 12345 at 1000 a second would take over twelve.
    // With -1 the speed decides: 95 takes 0.095 seconds, and the sign of the speed doesn't matter
    // when counting down. 5 to 5 ends early in spite of its 2 seconds.
    const struct
    {
        int from, to;
        float duration, speed;
    } cases[] = {{0, 12345, 0.2f, 1000}, {0, 95, -1, 1000}, {95, 0, -1, 1000}, {95, 0, -1, -1000}, {5, 5, 2, 1000}};
    for (const auto& test : cases)
    {
        m_count->SetLerpDuration(test.duration);
        SetField(*m_count, "m_incrementPerSecond", test.speed);
        m_count->StartLerp(test.from, test.to);
        // Equal ends have no halfway state to look at.
        if (test.from != test.to)
        {
            Step();
            EXPECT_EQ(TakeStory(), Lines{});
            EXPECT_NE(m_text->GetText(), StringUtils::FormatThousandSeperator(test.to));
        }
        Step(12);
        EXPECT_EQ(m_text->GetText(), StringUtils::FormatThousandSeperator(test.to));
        EXPECT_EQ(TakeStory(), Lines{"done"}) << test.from << " to " << test.to;
    }
}

TEST_F(TextWidgets, AListenerShowsTheNumberAndStartsTheNextCount)
{
    int shown = 0;
    m_count->SetTextOverride.Add(m_count, [&](int value) { shown = value; });
    // The next count starts from within the finish event, so the lerp must not clear its running
    // state after raising it. The test for 5 prevents a loop, as the second count ends at 7.
    m_count->OnLerpFinishedEvent.Add(m_count, [&] {
        if (shown == 5)
            m_count->StartLerp(5, 7);
    });
    m_count->StartLerp(5, 5);
    Step(2);
    EXPECT_EQ(shown, 7);
    EXPECT_EQ(m_text->GetText(), "");
}

TEST_F(TextWidgets, TimersTellOnceThatTheyAreOver)
{
    auto* label = AddPart<TextLabel>("Time");
    auto* timer = AddPart<TimerTextUpdater>("Timer");
    SetField(*timer, "m_text", Ref<Graphic>(label));
    timer->OnTimerExpired.Add(timer, [] { test::Story().push_back("over"); });
    Step();
    EXPECT_EQ(label->GetText(), "-");
    timer->SetExpiry(Time::UtcNow() - base::TimeSpan::FromSeconds(10));
    Step(2);
    EXPECT_EQ(TakeStory(), Lines{}) << "it was over before";
    timer->SetExpiry(Time::UtcNow() + base::TimeSpan::FromSeconds(10));
    Step();
    EXPECT_NE(label->GetText(), "-");
    Time::SetUtcNow(Time::UtcNow() + base::TimeSpan::FromSeconds(20));
    // Three steps and not one, so that a second report would show up.
    Step(3);
    EXPECT_EQ(TakeStory(), Lines{"over"});
}

TEST_F(TextWidgets, OneLayoutServesSeveralVariants)
{
    const auto make = [](const char* name) { return Ref<SceneObject>(SceneObject::Create(name)); };
    const Ref<SceneObject> a = make("a"), b = make("b"), notA = make("notA");
    auto* rules = AddPart<UINodeEnableRules>("Rules");
    // A shows a and hides notA; B shows b. When another set is chosen, what A would show goes off
    // and what it would hide comes back on. With no tags the three nodes stay on.
    SetField(*rules, "m_ruleSets",
             std::vector<UINodeEnableRules::NodeEnableRuleSet>{{"A", {a}, {notA}}, {"B", {b}, {}}});
    rules->ApplyRulesWithTag({});
    EXPECT_TRUE(a->ActiveSelf() && b->ActiveSelf() && notA->ActiveSelf());
    rules->ApplyRulesWithTag({"A"});
    EXPECT_TRUE(a->ActiveSelf() && !b->ActiveSelf() && !notA->ActiveSelf());
    rules->ApplyRulesWithTag({"B"});
    EXPECT_TRUE(!a->ActiveSelf() && b->ActiveSelf() && notA->ActiveSelf());
}

TEST_F(TextWidgets, AnimatorsRestUnderCertainPopupsOnWeakDevices)
{
    // Must be in place before a saver is switched on, as the saver then compares the device with
    // its limit.
    m_game->DeviceQualityManager = AddPart<DeviceQualityManager>("Quality");
    m_game->DeviceQualityManager->DeviceQuality().ApplyQualitySetting(QualitySetting::Max);
    auto* ui = AddPart<UIManager>("UI");
    auto* animator = AddPart<Animator>("Art");
    const auto make = [&](QualitySetting most) {
        SceneObject* object = SceneObject::Create("Saver");
        // The object is off while its fields are set, since on activation the saver settles
        // whether it stays enabled.
        object->SetActive(false);
        auto* saver = object->AddComponent<UIPerformanceDisabler>();
        SetField(*saver, "m_animators", std::vector{Ref<Animator>(animator)});
        SetField(*saver, "m_popupsToDisableAnimatorsOn", std::vector<std::string>{"Settings"});
        SetField(*saver, "m_maximumQualitySetting", most);
        object->SetActive(true);
        return saver;
    };
    EXPECT_FALSE(make(QualitySetting::High)->Enabled()) << "this device is better than that";
    // The first saver has disabled itself, because Max lies above High, so this popup leaves the
    // animator running.
    ui->OnPopupEnterEvent.Raise("Settings");
    EXPECT_TRUE(animator->Enabled());

    EXPECT_TRUE(make(QualitySetting::Max)->Enabled());
    ui->OnPopupEnterEvent.Raise("Settings");
    EXPECT_FALSE(animator->Enabled());
    ui->OnPopupEnterEvent.Raise("Other");
    EXPECT_TRUE(animator->Enabled());
    ui->OnPopupEnterEvent.Raise("Settings");
    // Regaining focus wakes the animator too, though no other popup was entered.
    ui->OnFocusRegainedEvent.Raise("Hub");
    EXPECT_TRUE(animator->Enabled());
}

} // namespace
