/*
 * Links members and abilities in whichever order they arrive, and picks the squad's aiming point
 * and its rescuer. Join and Add mirror each other, so that an ability's SquadMembers has whoever
 * came through Join, before or after it. Aiming keeps one point that all callers share.
 */
#include "companions/Squad.h"

#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/world/Raycasts.h"
#include "player/running/PlayerMovement.h"

using engine::Vector3;

namespace
{

Vector3 PlayerPosition()
{
    return GameContext::Instance()->PlayerMovement->Transform().Position();
}

} // namespace

void Squad::Join(CompanionBehaviour& member)
{
    Companions.emplace_back(&member);
    for (const OwnedAbility& ability : Abilities)
        ability->SquadMembers.emplace_back(&member);
}

void Squad::Add(OwnedAbility ability)
{
    // Must come before the move below, which leaves ability empty.
    ability->SquadMembers.insert(ability->SquadMembers.end(), Companions.begin(), Companions.end());
    Abilities.push_back(std::move(ability));
}

const Vector3& Squad::GetRandomAimingPoint()
{
    constexpr float Interval = 1.0f; // seconds
    constexpr float Ahead = 50.0f;   // metres
    constexpr float AboveAll = 20.0f;
    const float now = engine::Time::Level();
    // The stored time starts at -1, so a call at 0 seconds already looks for a point: 0 - (-1) is
    // not below 1.
    if (now - m_lastAimingPointCalcTime < Interval)
        return m_cachedAimingPoint;
    m_lastAimingPointCalcTime = now;
    bool hitGround = false;
    const Vector3 ground = Utils::RaycastToGround(PlayerPosition() + Vector3(0.0f, AboveAll, Ahead), true, hitGround);
    // On a miss the former point stays, and the next try has to wait a second too.
    if (hitGround)
        m_cachedAimingPoint = ground;
    return m_cachedAimingPoint;
}

CompanionBehaviour* Squad::PickSquadMemberForLastChance(bool mustHaveSaveSkill) const
{
    CompanionBehaviour* farthestBehind = nullptr;
    // Members that are gone are skipped. At equal z whoever joined first wins: of 10, 4 and 4 it
    // is the second.
    for (const auto& member : Companions)
        if (member && (!mustHaveSaveSkill || member->CanSavePlayerFromDeath()) &&
            (!farthestBehind || member->Transform().Position().z < farthestBehind->Transform().Position().z))
            farthestBehind = member.get();
    return farthestBehind;
}
