/*
 * Fills m_percentToShot from 0 to 1 over the delay and lets the weapon fire only at 1; the shot
 * sets it back to 0. OnUpdate asks ReadyToAttack only while the charge is 0, so a charge once
 * begun no longer depends on the trigger.
 */
#include "weapons/firing/DelayShotComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/firing/FiringData.h"

#include <algorithm>

void DelayShotComponent::Describe(engine::TypeBuilder<DelayShotComponent>& type)
{
    type.Field("m_delayAnimationName", &DelayShotComponent::m_delayAnimationName);
}

float DelayShotComponent::Delay() const
{
    return DataAs<DelayShotData>().m_delayDuration;
}

bool DelayShotComponent::ReadyToAttack() const
{
    // This component's own CanTriggerWeapon says no at a charge of 0, so its answer must not count
    // here, or no charge could begin.
    return m_weapon->AttackInputDown() && !m_weapon->Reloading() && m_weapon->AmmoCount() > 0 &&
           m_weapon->CooldownTimer() <= 0.0f && m_weapon->CanTriggerWeapon(false, false, this);
}

void DelayShotComponent::OnUpdate()
{
    if (!m_weapon)
        return;
    if (m_percentToShot == 0.0f)
    {
        if (!ReadyToAttack())
            return;
        if (!m_delayAnimationName.empty())
            GameContext::Instance()->PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_DELAYED_ATTACK, true);
    }
    // A delay of 0 fills the charge in one step instead of dividing by zero. With a delay of 0.5
    // and a frame of 0.1 seconds the step is 0.2.
    const float step = Delay() == 0.0f ? 1.0f : engine::Time::Delta() / Delay();
    m_percentToShot = std::clamp(m_percentToShot + step, 0.0f, 1.0f);
}

void DelayShotComponent::WeaponCooldown(float& seconds)
{
    // A delay of 0.3 cuts a wait of 1 second to 0.7 and a wait of 0.2 to 0. The outer min keeps a
    // negative delay from making the wait longer.
    seconds = std::min(seconds, std::max(0.0f, seconds - Delay()));
}

void DelayShotComponent::OnEquip()
{
    if (!m_delayAnimationName.empty())
        GameContext::Instance()->PlayerAnimation->SetAnimationClipLength(m_delayAnimationName, PARAM_DELAY_TIME,
                                                                         Delay());
}
