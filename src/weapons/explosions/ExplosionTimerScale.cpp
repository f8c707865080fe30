/*
 * Turns the distance between the explosion's follow target and the player into its delay. It
 * listens from OnEnable until the first target is set, then raises OnDelayTimerSet, at which
 * ExplosionRecycler starts its countdown.
 */
#include "weapons/explosions/ExplosionTimerScale.h"

#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerMovement.h"
#include "weapons/explosions/Explosion.h"

void ExplosionTimerScale::Describe(engine::TypeBuilder<ExplosionTimerScale>& type)
{
    type.Field("m_explosion", &ExplosionTimerScale::m_explosion)
        .Field("m_maxDistance", &ExplosionTimerScale::m_maxDistance)
        .Field("m_minDistance", &ExplosionTimerScale::m_minDistance)
        .Field("m_maxDelay", &ExplosionTimerScale::m_maxDelay)
        .Field("m_minDelay", &ExplosionTimerScale::m_minDelay);
}

void ExplosionTimerScale::OnEnable()
{
    m_explosion->OnFollowTargetSet.Add(this, &ExplosionTimerScale::OnFollowTargetSet);
}

void ExplosionTimerScale::StopListening()
{
    if (m_explosion)
        m_explosion->OnFollowTargetSet.Remove(this, &ExplosionTimerScale::OnFollowTargetSet);
}

void ExplosionTimerScale::OnFollowTargetSet()
{
    const float distance = engine::Distance(m_explosion->FollowTarget()->Transform().Position(),
                                            GameContext::Instance()->PlayerMovement->Transform().Position());
    // With distances of 10 to 30 and delays of 1 to 3, a target at 20 gives 0.5 and so 2 seconds.
    const float farness = engine::InverseLerp(m_minDistance, m_maxDistance, distance);
    // Must be set before the event, because the recycler reads the delay while it is raised.
    m_explosion->SetExplosionDelay(engine::Lerp(m_minDelay, m_maxDelay, farness));
    OnDelayTimerSet.Raise();
    StopListening();
}
