/*
 * Tests how rules turn a chosen tag into a look. A rule set pairs a tag with bindings; applying
 * tags takes back what the former look changed, with a few exceptions, and runs the bindings of
 * the sets that match. The fixture builds one element with parts for the rules to act on, and Look
 * sums up their state as a short string that the tests compare. Further tests let the game mode,
 * an animator or conditions make the choice.
 */
#include "support/Fields.h"
#include "support/GameFixture.h"

#include "content/conditions/MultipleConditions.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/controls/Sprite.h"
#include "profile/ProfileKeys.h"
#include "text/LocaliseText.h"
#include "ui/widgets/states/UIStateRuleTargets.h"
#include "ui/widgets/states/UIStateRulesConditional.h"
#include "ui/widgets/states/UIStateRulesVariants.h"
#include "ui/widgets/states/UIStateTriggerBehaviour.h"
#include "weapons/models/EnableNodeBasedOnMode.h"

using namespace engine;

namespace
{

/// An element with a lock that is hidden at first, a caption, a picture and a part that can move.
class StateRules : public GameTest
{
protected:
    using RuleSets = std::vector<UIStateRules::RuleSet>;

    StateRules()
    {
        // Off until a test turns it on, so that components added before then have their rule sets
        // when they become active.
        m_element->SetActive(false);
        m_lock->SetActive(false);
        m_text->SetKey("PLAY");
        m_image->SetSprite(&m_first);
        SetField(*m_mover, "m_rectTransform", Ref<RectTransform>(m_mover->GetObject()->AddComponent<RectTransform>()));
    }

    static UIStateRules::RuleSet Rules(std::string tag, std::vector<Binding> rules)
    {
        UIStateRules::RuleSet set{std::move(tag), {}};
        set.Rules.SetStored(std::move(rules));
        return set;
    }
    // Both sets write the text, so applying them together shows which one ran last. Only Locked
    // moves the part and only New changes the picture.
    RuleSets Usual()
    {
        return {
            Rules("Locked", {{m_lock, "SetActive", true}, {m_text, "SetKey", "LOCKED"}, {m_mover, "SetPositionX", 50}}),
            Rules("New", {{m_image, "set_sprite", &m_second}, {m_text, "SetKey", "NEW"}})};
    }
    template <typename Component>
    Component* Add(const RuleSets& rules)
    {
        auto* component = m_element->AddComponent<Component>();
        SetField(*component, "m_ruleSets", rules);
        return component;
    }
    /// "lock NEW 2": the lock if it shows, what is written, and which picture it is.
    std::string Look() const
    {
        return std::string(m_lock->ActiveSelf() ? "lock " : "") + m_text->Key() +
               (m_image->GetSprite() == &m_second ? " 2" : "");
    }

    Sprite m_first, m_second;
    // The members below name this one as parent in their initialisers, so it must stay declared
    // above them.
    SceneObject* m_element = SceneObject::Create("Element");
    SceneObject* m_lock = SceneObject::Create("Lock", m_element);
    LocaliseText* m_text = SceneObject::Create("Text", m_element)->AddComponent<LocaliseText>();
    SpriteImage* m_image = SceneObject::Create("Image", m_element)->AddComponent<SpriteImage>();
    UIStateRulesNodeHelper* m_mover = SceneObject::Create("Part", m_element)->AddComponent<UIStateRulesNodeHelper>();
};

TEST_F(StateRules, TakeBackWhatTheLastLookChanged)
{
    auto* rules = Add<UIStateRules>(Usual());
    m_element->SetActive(true);
    rules->ApplyRulesWithTag("Locked");
    EXPECT_EQ(Look(), "lock LOCKED");
    rules->ApplyRulesWithTag("New");
    EXPECT_EQ(Look(), "NEW 2");
    EXPECT_EQ(m_mover->GetComponent<RectTransform>()->AnchoredPosition().x, 50) << "what was moved stays there";
    rules->ApplyRulesWithTag("Unknown");
    EXPECT_EQ(Look(), "PLAY");
    // Both sets match. Locked runs before New, as they are stored, so New writes the text last
    // although the call names it first.
    rules->ApplyRulesWithTag({std::string("New"), std::string("Locked")});
    EXPECT_EQ(Look(), "lock NEW 2") << "in the order of the rule sets";
    Step();
    EXPECT_EQ(Look(), "lock NEW 2") << "the start changes no look that was chosen before";
}

TEST_F(StateRules, ShowWhatContentSaysWhenNoLookWasChosen)
{
    BindingList authored;
    authored.SetStored({{m_text, "SetKey", "SOON"}});
    auto* rules = Add<UIStateRules>(Usual());
    SetField(*rules, "m_defaultState", authored);
    m_element->SetActive(true);
    // The first step runs the component's start. No tag was applied by then, so the authored
    // bindings set SOON in place of PLAY.
    Step();
    EXPECT_EQ(Look(), "SOON");
    rules->ApplyRulesWithTag("Locked");
    rules->ApplyRulesWithTag("");
    EXPECT_EQ(Look(), "SOON");
}

TEST_F(StateRules, GoOnPastARuleWithoutItsTarget)
{
    // The first binding asks a picture for a method it lacks and the second has no target. Each
    // logs one error, hence the two below, and the third still shows the lock.
    auto* rules = Add<UIStateRules>(
        {Rules("Any", {{m_image, "SetKey", "WRONG"}, {nullptr, "SetActive", true}, {m_lock, "SetActive", true}})});
    m_element->SetActive(true);
    rules->ApplyRulesWithTag("Any");
    EXPECT_EQ(Look(), "lock PLAY");
    EXPECT_EQ(m_errors.size(), 2u);
    rules->ApplyRulesWithTag("");
    EXPECT_EQ(Look(), "PLAY");
}

TEST_F(StateRules, FollowTheModeThatIsPlayed)
{
    PlayerProfile& profile = MakeProfile();
    Add<UIStateRulesGameMode>({Rules("Daily", {{m_lock, "SetActive", true}})});
    m_element->SetActive(true);
    EXPECT_EQ(Look(), "PLAY");
    m_element->SetActive(false);
    // Changed while the element is off: the mode is looked up on activation, and its name serves
    // as the tag.
    profile.SetValue(ProfileKeys::CurrentMode, static_cast<int>(GameMode::Daily));
    m_element->SetActive(true);
    EXPECT_EQ(Look(), "lock PLAY");

    m_element->SetActive(false);
    // This component acts on the same lock. With just its node set it hides the lock in Daily
    // mode, and the check expects that to win over the rule that shows it.
    SetField(*m_element->AddComponent<EnableNodeBasedOnMode>(), "m_node", Ref<SceneObject>(m_lock));
    m_element->SetActive(true);
    EXPECT_EQ(Look(), "PLAY");
}

TEST_F(StateRules, CanLeaveTheLastPicture)
{
    auto* rules = Add<UIStateRulesEventDelegate>(Usual());
    m_element->SetActive(true);
    rules->ApplyRulesWithTag("New");
    rules->ApplyRulesWithTag("Locked");
    // Locked sets no picture, and this variant does not bring back the first one, so that of New
    // stays. Plain UIStateRules would give "lock LOCKED".
    EXPECT_EQ(Look(), "lock LOCKED 2");
}

TEST_F(StateRules, FollowAnAnimator)
{
    auto* rules = Add<UIStateRules>(Usual());
    m_element->SetActive(true);
    Animator& animator = *m_element->AddComponent<Animator>();
    // The animator callbacks are called by hand. A tag is set for entering but none for leaving,
    // so the exit keeps the look instead of resetting it.
    UIStateTriggerBehaviour state;
    SetField(state, "m_stateRules", Ref<UIStateRules>(rules));
    SetField(state, "m_onEnterTrigger", std::string("Locked"));
    state.OnStateEnter(animator, {});
    EXPECT_EQ(Look(), "lock LOCKED");
    state.OnStateExit(animator, {});
    EXPECT_EQ(Look(), "lock LOCKED") << "it names no look for that";
}

TEST_F(StateRules, FollowConditions)
{
    auto* rules = m_element->AddComponent<UIStateRulesConditional>();
    // Neither set has conditions. Under the default compare that counts as met, so the lock shows.
    // Under Or at least one condition has to hold, so NEVER is not written.
    UIStateRulesConditional::RuleSet always, never;
    always.Rules.SetStored({{m_lock, "SetActive", true}});
    never.Conditions.m_compare = MultipleConditions::Compare::Or;
    never.Rules.SetStored({{m_text, "SetKey", "NEVER"}});
    SetField(*rules, "m_ruleSets", std::vector{always, never});
    m_element->SetActive(true);
    EXPECT_EQ(Look(), "lock PLAY");
}

} // namespace
