#include "liveops/challenges/ChallengeCollect.h"

#include "game/props/Waypoint.h"
#include "player/running/PlayerCollisionHandler.h"
#include "weapons/crates/WeaponCrateManager.h"

void ChallengeCollect::Subscribe()
{
    Challenge::Subscribe();
    Listen(m_run.weaponCrateManager, &WeaponCrateManager::OnWeaponCrateCollected,
           &ChallengeCollect::OnWeaponCrateCollected);
    Listen(m_run.playerCollisionHandler, &PlayerCollisionHandler::OnWaypointCollected,
           &ChallengeCollect::OnWaypointCollected);
}

void ChallengeCollect::OnWeaponCrateCollected()
{
    if (m_challengeDefinition.m_target == Target::WEAPON_CRATE)
        IncrementProgress(1);
}

void ChallengeCollect::OnWaypointCollected(Waypoint& waypoint)
{
    if (m_challengeDefinition.m_target == Target::WAYPOINT &&
        waypoint.m_waypointTag == m_challengeDefinition.m_waypointTag)
        IncrementProgress(1);
}
