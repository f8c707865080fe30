/*
 * Raises the arms' shake level while the weapon fires. WeaponAction switches it on, OnUpdate moves
 * the share forward and maps it through the curve to a level, and a release sets the share back to
 * 0.
 */
#include "weapons/feel/ScreenShakeComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"

void ScreenShakeComponent::Describe(engine::TypeBuilder<ScreenShakeComponent>& type)
{
    type.Field("m_minShake", &ScreenShakeComponent::m_minShake)
        .Field("m_maxShake", &ScreenShakeComponent::m_maxShake)
        .Field("m_transitionTime", &ScreenShakeComponent::m_transitionTime)
        .Field("m_curve", &ScreenShakeComponent::m_curve);
}

void ScreenShakeComponent::OnUpdate()
{
    if (!m_weaponActive)
        return;
    // With a transition of 2 seconds, half a second of firing gives 0.25; after 2 seconds it stays
    // at 1.
    m_currentShakePercent = engine::Clamp01(m_currentShakePercent + engine::Time::Delta() / m_transitionTime);
    GameContext::Instance()->PlayerAnimation->SetParameter(
        PlayerAnimation::PARAM_SHAKE_LEVEL,
        engine::Lerp(m_minShake, m_maxShake, m_curve.Evaluate(m_currentShakePercent)));
}

void ScreenShakeComponent::ActionReleased()
{
    m_weaponActive = false;
    m_currentShakePercent = 0.0f;
}

void ScreenShakeComponent::OnPutAwayWeapon()
{
    // The same resting level that the bomblet shake puts back on unequip.
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SHAKE_LEVEL, 1.0f);
}

void ScreenShakeComponent::OnUnequip()
{
    ActionReleased(); // it will not hear of the release
    OnPutAwayWeapon();
}
