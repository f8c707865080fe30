#include "zombies/ZombieBehaviour.h"

#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

void ZombieBehaviour::Describe(engine::TypeBuilder<ZombieBehaviour>&) {}

bool ZombieBehaviour::IsRunningZombie() const
{
    return m_zombieDefinition->m_movementDefintion->m_zombieSpeedMin > 1.0f;
}

STAND_IN ZombieBehaviour::CollisionResult ZombieBehaviour::GetCollisionResult(float xOffset) const
{
    const float distance = std::abs(xOffset);
    if (distance <= m_zombieDefinition->m_collisionMaxXDeathDistance)
        return CollisionResult::DEATH;
    return distance <= m_zombieDefinition->m_collisionMaxXGlanceDistance ? CollisionResult::GLANCE
                                                                         : CollisionResult::IGNORE;
}

std::string ZombieBehaviour::GetKillAnimation(int direction, int deathIndex, bool flatDeath)
{
    const std::string side = direction == 0 ? "middle" : direction == -1 ? "left" : "right";
    return (flatDeath ? "player_flatdeath_" : "player_death_") + side + "0" + std::to_string(deathIndex + 1);
}
