/*
 * Moves the heat between 0 and 1 in each late update, up or down as m_state says. Firing sets
 * HEATING and release sets COOLING. At 1 m_overheated locks the weapon, and Cool unlocks it when
 * the heat is down to m_heatReset.
 */
#include "weapons/firing/OverheatingComponent.h"

#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/firing/FiringData.h"

#include <algorithm>

void OverheatingComponent::Describe(engine::TypeBuilder<OverheatingComponent>& type)
{
    type.Field("m_heatReset", &OverheatingComponent::m_heatReset);
}

void OverheatingComponent::OnLateUpdate()
{
    const auto& data = DataAs<OverheatingData>();
    if (m_state == HeatingState::HEATING)
        Heat(data.m_heatWarmup * engine::Time::Delta());
    else if (m_state == HeatingState::COOLING)
        Cool(data.m_heatCooldownRate * engine::Time::Delta());
}

void OverheatingComponent::Heat(float amount)
{
    m_currentHeat = std::clamp(m_currentHeat + amount, 0.0f, 1.0f);
    if (m_currentHeat < 1.0f)
        return;
    m_overheated = true;
    engine::Send(*GetObject(), "TriggerAudio", std::string("Overheat")); // nothing else says why it stops
    // Cooling has to start here, as the trigger may still be held.
    m_state = HeatingState::COOLING;
}

void OverheatingComponent::Cool(float amount)
{
    m_currentHeat = std::clamp(m_currentHeat - amount, 0.0f, 1.0f);
    // Without an overheat the heat drains on towards 0. After one, cooling stops at the reset
    // value until the weapon is used or released again.
    if (!m_overheated || m_currentHeat > m_heatReset)
        return;
    m_overheated = false;
    m_state = HeatingState::IDLE;
}
