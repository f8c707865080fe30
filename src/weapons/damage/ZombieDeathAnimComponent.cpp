/*
 * Puts its own death animation in place of the weapon's, by way of the damage record for a hit and
 * directly on the zombie for an explosion.
 */
#include "weapons/damage/ZombieDeathAnimComponent.h"

#include "content/zombies/ZombieDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

using engine::TypeBuilder;

void ZombieDeathAnimComponent::Describe(TypeBuilder<ZombieDeathAnimComponent>& type)
{
    type.Field("m_damageInfoConditionData", &ZombieDeathAnimComponent::m_damageInfoConditionData)
        .Field("m_deathAnim", &ZombieDeathAnimComponent::m_deathAnim)
        .Field("m_appliedToExplodedZombies", &ZombieDeathAnimComponent::m_appliedToExplodedZombies);
}

void ZombieDeathAnimComponent::TargetDamaged(engine::SceneObject&, DamageInfo& damage)
{
    // Set at every hit, fatal or not, and without looking at m_damageInfoConditionData.
    damage.deathAnimation = m_deathAnim;
}

void ZombieDeathAnimComponent::ZombieExplode(engine::SceneObject& target)
{
    if (auto* zombie = target.GetComponent<ZombieBehaviour>(); zombie && m_appliedToExplodedZombies)
        zombie->PlayDeathAnim(m_deathAnim);
}
