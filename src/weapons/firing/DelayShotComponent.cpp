#include "weapons/firing/DelayShotComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAnimation.h"
#include "player/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/firing/FiringData.h"

#include <algorithm>

void DelayShotComponent::Describe(engine::TypeBuilder<DelayShotComponent>& type)
{
    type.Field("m_delayAnimationName", &DelayShotComponent::m_delayAnimationName);
}

float DelayShotComponent::Delay() const
{
    return static_cast<const DelayShotData&>(*m_data).m_delayDuration;
}

bool DelayShotComponent::ReadyToAttack() const
{
    const PlayerInput* input = m_weapon->PlayerAttack->PlayerInput();
    return input && input->Attacking && !m_weapon->Reloading() && m_weapon->AmmoCount() > 0 &&
           m_weapon->CooldownTimer() <= 0.0f && m_weapon->CanTriggerWeapon(false, false, this);
}

void DelayShotComponent::OnUpdate()
{
    if (!m_weapon || !m_data)
        return;
    if (m_percentToShot == 0.0f)
    {
        if (!ReadyToAttack())
            return;
        if (!m_delayAnimationName.empty())
            GameContext::Instance()->PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_DELAYED_ATTACK, true);
    }
    m_percentToShot = std::clamp(m_percentToShot + engine::Time::Delta() / Delay(), 0.0f, 1.0f);
}

void DelayShotComponent::WeaponCooldown(float& seconds)
{
    seconds = std::min(seconds, std::max(0.0f, seconds - Delay()));
}

void DelayShotComponent::OnEquip()
{
    if (!m_delayAnimationName.empty())
        GameContext::Instance()->PlayerAnimation->SetAnimationClipLength(m_delayAnimationName, PARAM_DELAY_TIME,
                                                                         Delay());
}
