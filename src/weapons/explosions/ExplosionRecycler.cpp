/*
 * Runs the countdown of a pooled explosion. Each activation starts it from the explosion's own
 * delay, or leaves that to the timer scale's event if there is one; OnLateUpdate then counts down
 * and sets the explosion off.
 */
#include "weapons/explosions/ExplosionRecycler.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/explosions/DetonationTimerOverrideComponent.h"
#include "weapons/explosions/Explosion.h"
#include "weapons/explosions/ExplosionTimerScale.h"

#include <algorithm>
#include <utility>

void ExplosionRecycler::Describe(engine::TypeBuilder<ExplosionRecycler>& type)
{
    type.Field("m_explosionTimerScale", &ExplosionRecycler::m_explosionTimerScale);
}

void ExplosionRecycler::OnActivated()
{
    // Once only, or every reuse would add the listener to the timer scale again.
    if (!std::exchange(m_inited, true))
        Init();
    if (m_explosion && !m_explosionTimerScale)
        StartCountdown();
}

void ExplosionRecycler::Init()
{
    if (m_explosionTimerScale)
        m_explosionTimerScale->OnDelayTimerSet.Add(this, &ExplosionRecycler::StartCountdown);
    m_explosion = GetComponentInChildren<Explosion>();
    if (!m_explosion)
        return;
    m_explosion->SetRecycled(true);
    m_explosion->SetFollowTarget(nullptr);
}

void ExplosionRecycler::StartCountdown()
{
    m_delayTimer = m_explosion->ExplosionDelay();
    // Without a delay it still waits for the next late update.
    m_explosionQueued = m_delayTimer <= 0.0f;
    m_processedAdditionalTimer = false;
}

void ExplosionRecycler::OnLateUpdate()
{
    if (std::exchange(m_explosionQueued, false))
    {
        m_explosion->ApplyExplosion();
        return;
    }
    if (m_delayTimer <= 0.0f)
        return;
    // Raised once per countdown: a delay of 0.5 with a minimum of 2 runs for 2 seconds. A delay of
    // 0 was queued above and does not come this far.
    if (!std::exchange(m_processedAdditionalTimer, true))
        m_delayTimer = std::max(m_delayTimer, MinimumDelay());
    m_delayTimer -= engine::Time::Delta();
    if (m_delayTimer <= 0.0f)
        m_explosion->ApplyExplosion();
}

float ExplosionRecycler::MinimumDelay() const
{
    const WeaponBehaviour* weapon = m_explosion->WeaponDamageSource();
    const auto* timer = weapon ? weapon->GetComponent<DetonationTimerOverrideComponent>() : nullptr;
    return timer ? timer->MinDelayOverride() : 0.0f;
}
