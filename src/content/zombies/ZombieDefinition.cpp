/*
 * Describes the fields that zombie kinds share, and derives the prefab's name from one of them.
 * OnCreate must run after m_zombiePrefab is set, since ZombiePrefabName only returns what was
 * stored then.
 */
#include "content/zombies/ZombieDefinition.h"

#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/objects/SceneObject.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ZombieDefinition::Describe(TypeBuilder<ZombieDefinition>& type)
{
    // The strings repeat the members' spelling, "Defintion" included. m_zombiePrefabName has no
    // entry because OnCreate works it out.
    type.Field("m_zombiePrefab", &ZombieDefinition::m_zombiePrefab)
        .Field("m_health", &ZombieDefinition::m_health)
        .Field("m_movementDefintion", &ZombieDefinition::m_movementDefintion)
        .Field("m_alertMovementDefintion", &ZombieDefinition::m_alertMovementDefintion)
        .Field("m_turnToFacePlayerChance", &ZombieDefinition::m_turnToFacePlayerChance)
        .Field("m_glancePower", &ZombieDefinition::m_glancePower)
        .Field("m_collisionMaxXDeathDistance", &ZombieDefinition::m_collisionMaxXDeathDistance)
        .Field("m_collisionMaxXGlanceDistance", &ZombieDefinition::m_collisionMaxXGlanceDistance)
        .Field("m_eatingEnabled", &ZombieDefinition::m_eatingEnabled)
        .Field("m_awareRadius", &ZombieDefinition::m_awareRadius)
        .Field("m_alertRadius", &ZombieDefinition::m_alertRadius)
        .Field("m_attackRadius", &ZombieDefinition::m_attackRadius)
        .Field("m_deathColliderMaxSlide", &ZombieDefinition::m_deathColliderMaxSlide)
        .Field("m_bodyArmour", &ZombieDefinition::m_bodyArmour)
        .Field("m_helmet", &ZombieDefinition::m_helmet)
        .Field("m_gender", &ZombieDefinition::m_gender)
        .Field("m_size", &ZombieDefinition::m_size);
}

// Keeps a copy of the name, so that the accessor can return a reference without touching the
// prefab. Assigning another prefab later leaves the old name until this runs again.
void ZombieDefinition::OnCreate()
{
    m_zombiePrefabName = m_zombiePrefab ? m_zombiePrefab->Name() : std::string();
}
