/*
 * Raises the speed while the trigger is held and no reload runs, and lowers it otherwise; the
 * weapon can fire only at 1.
 */
#include "weapons/firing/WindUpComponent.h"

#include "engine/time/Time.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/firing/FiringData.h"

#include <algorithm>

const WindUpData& WindUpComponent::CurrentData() const
{
    return DataAs<WindUpData>();
}

void WindUpComponent::IncrementWindUpState(float value)
{
    // The clamp makes the speed land on exactly 1, which CanTriggerWeapon compares with.
    m_currentWindUpState = std::clamp(m_currentWindUpState + value, 0.0f, 1.0f);
}

void WindUpComponent::OnUpdate()
{
    if (!m_weapon)
        return;
    m_incrementing = m_weapon->AttackInputDown() && !m_weapon->Reloading();
    const float seconds = m_incrementing ? CurrentData().m_windUpTime : CurrentData().m_windDownTime;
    // With 2 seconds and a frame of 0.1 the step is 0.05; a time of 0 takes one step.
    const float step = seconds == 0.0f ? 1.0f : engine::Time::Delta() / seconds;
    IncrementWindUpState(m_incrementing ? step : -step);
}

void WindUpComponent::Stop()
{
    m_currentWindUpState = 0.0f;
    m_incrementing = false;
}
