/*
 * Shows one item's level, numbers and bar, and moves the bar from where it stood before the run to
 * where the run has brought it. Initialise has to come first: it fills the texts, picks the look
 * and sets the two flags by which AnimateXPSlider decides whether to announce a gain and whether
 * to move the bar. The values come from virtual getters that are asked again at each use, even on
 * every frame of the filling, so they have to hold still until the routine ends.
 */
#include "screens/menu/results/XPResultsUINode.h"

#include "core/text/StringUtils.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/controls/Images.h"
#include "engine/controls/Slider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "presentation/sound/Audio.h"
#include "text/LocaliseTextExtensions.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>

namespace
{

constexpr float SecondsBetweenTicks = 0.05f;

} // namespace

// XPAnimationComplete is registered by name next to the fields because the animation of the gain
// calls it; under another name the call would not arrive and the bar would go on waiting.
void XPResultsUINode::Describe(engine::TypeBuilder<XPResultsUINode>& type)
{
    type.Field("m_nameUI", &XPResultsUINode::m_nameUI)
        .Field("m_iconUI", &XPResultsUINode::m_iconUI)
        .Field("m_levelUI", &XPResultsUINode::m_levelUI)
        .Field("m_maxLevelText", &XPResultsUINode::m_maxLevelText)
        .Field("m_xpGainedUI", &XPResultsUINode::m_xpGainedUI)
        .Field("m_xpCurrentUI", &XPResultsUINode::m_xpCurrentUI)
        .Field("m_xpTargetUI", &XPResultsUINode::m_xpTargetUI)
        .Field("m_xpSlider", &XPResultsUINode::m_xpSlider)
        .Field("m_xpEffectsSlider", &XPResultsUINode::m_xpEffectsSlider)
        .Field("m_uiState", &XPResultsUINode::m_uiState)
        .Field("m_readyToUpgrade", &XPResultsUINode::m_readyToUpgrade)
        .Field("m_xpSliderMaxObj", &XPResultsUINode::m_xpSliderMaxObj)
        .Field("m_XPGainedObj", &XPResultsUINode::m_XPGainedObj)
        .Field("m_xpAnimation", &XPResultsUINode::m_xpAnimation)
        .Field("m_animationCurve", &XPResultsUINode::m_animationCurve)
        .Field("m_xpToBarAnimationDelay", &XPResultsUINode::m_xpToBarAnimationDelay)
        .Method("XPAnimationComplete", &XPResultsUINode::XPAnimationComplete);
}

// Goes by the state after the run, so a bar that will end full uses the effects slider from the
// start and does not change sliders on the way.
engine::Slider& XPResultsUINode::XPSlider() const
{
    return ReadyToUpgrade() ? *m_xpEffectsSlider : *m_xpSlider;
}

void XPResultsUINode::Initialise()
{
    // Both stay false on each early return below, which makes AnimateXPSlider end at once for an
    // unused, lent, maxed or already full item.
    m_animateSlider = m_animateXP = false;
    GetObject()->SetActive(Used());
    if (!Used())
        return;
    m_XPGainedObj->SetActive(false);
    ShowNumbers();
    ShowBar(0.0f);
    ShowLook();
    if (Trial() || Maxed())
        return;

    m_xpSlider->GetObject()->SetActive(!ReadyToUpgrade());
    m_xpEffectsSlider->GetObject()->SetActive(ReadyToUpgrade());
    // With the target reached before the run, or no target at all, there is nothing to fill: the
    // end state and the gain appear at once, without their animations.
    if (ReadyToUpgradeBeforeGains() || XPTarget() <= 0)
    {
        UpdateReadyToUpgradeObjects();
        m_XPGainedObj->SetActive(XPGained() > 0);
        return;
    }
    m_animateSlider = true;
    m_animateXP = XPGained() > 0;
}

// The current number already includes the gain; only the bar runs up to it.
void XPResultsUINode::ShowNumbers() const
{
    m_nameUI->SetText(ItemName());
    m_iconUI->SetSprite(Image());
    LocaliseTextExtensions::SetParameters(m_levelUI, {Level()});
    m_xpGainedUI->SetText(StringUtils::Format("+{0:N0}", XPGained()));
    m_xpCurrentUI->SetText(StringUtils::Format("{0:N0}", XPCurrent()));
    m_xpTargetUI->SetText(XPTarget() > 0 ? StringUtils::Format("/{0:N0}", XPTarget()) : "");
}

void XPResultsUINode::ShowLook() const
{
    if (Trial())
        m_uiState->ApplyRulesWithTag("Trial");
    else if (Maxed())
    {
        m_maxLevelText->SetParameter(std::to_string(Level())); // before its look shows it
        m_uiState->ApplyRulesWithTag("Max");
    }
    else if (ReadyToUpgrade())
    {
        m_uiState->ApplyRulesWithTag("Upgrade");
        m_readyToUpgrade->SetActive(false); // until the bar is full
    }
    else
        m_uiState->ApplyRulesWithTag("Normal");
}

// With 80 before the run and a target of 100, a gain of 10 gives 0.9 and one of 30 is capped at 1.
// Without a target the bar is full, which also avoids the division by zero.
void XPResultsUINode::ShowBar(float gain) const
{
    const auto target = static_cast<float>(XPTarget());
    XPSlider().SetValue(target > 0.0f ? std::min((static_cast<float>(XPBeforeGains()) + gain) / target, 1.0f) : 1.0f);
}

// Example for the gain: 80 before the run, 50 gained and a target of 100 make 130, which is 30 too
// many. Only 20 are animated, so the bar goes from 0.8 to 1 over the whole duration.
engine::Routine XPResultsUINode::AnimateXPSlider(float duration)
{
    if (m_animateXP)
    {
        m_XPGainedObj->SetActive(true);
        m_xpAnimation->Play();
    }
    if (!m_animateSlider || XPGained() == 0)
        co_return;
    if (m_animateXP)
    {
        co_await engine::Until([this] { return m_xpAnimationComplete; });
        co_await engine::Seconds(m_xpToBarAnimationDelay);
    }

    // What goes beyond the target is left out, so that the bar takes its whole time to get full.
    const auto gain = static_cast<float>(XPGained() - std::max(XPCurrent() - XPTarget(), 0));
    const engine::RoutineHandle ticking =
        StartRoutine(Audio::LoopAudio(std::string(Audio::ResultsScreenKillCount), duration, SecondsBetweenTicks));
    for (float time = 0.0f; time < duration; time += engine::Time::Delta())
    {
        const float share = time / duration;
        ShowBar(gain * (m_animationCurve.HasKeys() ? m_animationCurve.Evaluate(share) : share));
        co_await engine::NextFrame();
    }
    // The loop stops before it has drawn a share of 1, and draws nothing for a duration of 0, so
    // the end value is set here.
    ShowBar(gain);
    StopRoutine(ticking);
    UpdateReadyToUpgradeObjects();
}

void XPResultsUINode::UpdateReadyToUpgradeObjects() const
{
    m_xpSliderMaxObj->SetActive(ReadyToUpgrade());
    m_readyToUpgrade->SetActive(ReadyToUpgrade());
}

void XPResultsUINode::XPAnimationComplete()
{
    Audio::PlaySoundEvent(Audio::EventStageResultsKillTallySlam);
    m_xpAnimationComplete = true;
}
