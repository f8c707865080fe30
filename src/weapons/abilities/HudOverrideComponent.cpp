/*
 * Switches an overlay on the player's camera on and off, with its opacity following curves over
 * time. TriggerEffect() starts the fade in or out, and PlayAboutToEndFeedback() runs a further
 * curve while the overlay is enabled. ShotDown() ends whatever is running and hides the overlay.
 * The overlay is looked up in OnStart(), and without one these calls show nothing.
 */
#include "weapons/abilities/HudOverrideComponent.h"

#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/sight/PlayerCamera.h"
#include "ui/hud/HudOverrideEnabler.h"

void HudOverrideComponent::Describe(engine::TypeBuilder<HudOverrideComponent>& type)
{
    type.Field("m_startEnable", &HudOverrideComponent::m_startEnable)
        .Field("m_isAnimated", &HudOverrideComponent::m_isAnimated)
        .Field("m_introAnimation", &HudOverrideComponent::m_introAnimation)
        .Field("m_outroAnimation", &HudOverrideComponent::m_outroAnimation)
        .Field("m_aboutToEndAnim", &HudOverrideComponent::m_aboutToEndAnim);
}

void HudOverrideComponent::OnStart()
{
    if (const auto& eyes = GameContext::Instance()->PlayerCamera)
        m_hudOverlay = eyes->Camera()->GetComponent<HudOverrideEnabler>();
    if (m_hudOverlay)
        m_hudOverlay->Enable(m_startEnable);
}

/// A fade that is begun while the weapon is put away would never end.
void HudOverrideComponent::OnDisable()
{
    // Disabling the component alone, with its object still active, leaves the picture as it is.
    if (!GetObject()->ActiveInHierarchy())
        ShotDown();
}

void HudOverrideComponent::TriggerEffect(bool enable)
{
    // A fade still running would go on setting the opacity against the new one.
    StopAllRoutines();
    if (!m_hudOverlay || !GetObject()->ActiveInHierarchy())
        return;
    // An animated fade out needs the overlay enabled while it runs, so it is switched on even for
    // enable == false; PlayAnimation() switches it off at the end.
    m_hudOverlay->Enable(enable || m_isAnimated);
    if (m_isAnimated)
        StartRoutine(PlayAnimation(enable));
}

engine::Routine HudOverrideComponent::PlayAnimation(bool enable)
{
    const engine::Curve& opacity = enable ? m_introAnimation : m_outroAnimation;
    co_await Follow(opacity, opacity.Duration());
    if (!enable)
        m_hudOverlay->Enable(false);
}

void HudOverrideComponent::PlayAboutToEndFeedback(float animationLength)
{
    if (m_hudOverlay && m_hudOverlay->IsEnabled())
        StartRoutine(Follow(m_aboutToEndAnim, animationLength));
}

engine::Routine HudOverrideComponent::Follow(engine::Curve opacity, float seconds)
{
    // Time is added before the curve is read, so the last reading may lie past the end: for 1
    // second at 0.4 a frame it reads 0.4, 0.8 and 1.2. A length of zero leaves the opacity
    // untouched.
    for (float elapsed = 0.0f; elapsed < seconds;)
    {
        elapsed += engine::Time::Delta();
        m_hudOverlay->SetOpacity(opacity.Evaluate(elapsed));
        co_await engine::NextFrame();
    }
}

void HudOverrideComponent::ShotDown()
{
    StopAllRoutines();
    if (!m_hudOverlay)
        return;
    m_hudOverlay->SetOpacity(0.0f);
    m_hudOverlay->Enable(false);
}
