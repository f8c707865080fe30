/*
 * Counts the seconds that the player's physics object spends inside a trigger and begins a death
 * when they exceed the limit. The trigger callbacks keep the flag, the update does the counting,
 * and leaving sets the count back to zero, so separate visits don't add up.
 */
#include "player/dying/PlayerDeathZone.h"

#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Tags.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"

void PlayerDeathZone::Describe(engine::TypeBuilder<PlayerDeathZone>& type)
{
    type.Field("m_triggerZone", &PlayerDeathZone::m_triggerZone)
        .Field("m_secondsUntilDeath", &PlayerDeathZone::m_secondsUntilDeath)
        .Field("m_deathType", &PlayerDeathZone::m_deathType);
}

void PlayerDeathZone::SetTriggerZone(engine::Collider* zone)
{
    m_triggerZone = zone;
}

void PlayerDeathZone::OnUpdate()
{
    PlayerDeath& death = *GameContext::Instance()->PlayerDeath;
    if (!m_inTrigger || !death.IsAlive())
        return;
    m_currentSecondsInZone += engine::Time::Delta();
    // The limit must be exceeded: at the default 0, the first update in which time has passed
    // kills.
    if (m_currentSecondsInZone <= m_secondsUntilDeath)
        return;
    death.BeginPlayerDeath(m_deathType, nullptr, 0);
    m_currentSecondsInZone = 0.0f;
}

void PlayerDeathZone::OnTriggerEnter(engine::Collider& other)
{
    if (!other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    // Asked on entry alone: protection that begins or ends inside the zone changes nothing.
    const auto* contacts = GameContext::Instance()->PlayerMovement->GetComponent<PlayerCollisionHandler>();
    if (!contacts->CannotBeKilled())
        m_inTrigger = true;
}

void PlayerDeathZone::OnTriggerExit(engine::Collider& other)
{
    if (!other.GetObject()->HasTag(Constants::TagPlayerPhysics))
        return;
    m_inTrigger = false;
    m_currentSecondsInZone = 0.0f;
}
