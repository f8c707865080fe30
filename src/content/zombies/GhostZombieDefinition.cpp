/*
 * Describes by name the six fields that a ghost zombie adds to ZombieDefinition: its height range,
 * gravity, speed while falling and audio. The inherited fields are described by the base class in
 * its own Describe.
 */
#include "content/zombies/GhostZombieDefinition.h"

#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void GhostZombieDefinition::Describe(TypeBuilder<GhostZombieDefinition>& type)
{
    type.Field("m_floatHeightMin", &GhostZombieDefinition::m_floatHeightMin)
        .Field("m_floatHeightMax", &GhostZombieDefinition::m_floatHeightMax)
        .Field("m_gravityMultiplier", &GhostZombieDefinition::m_gravityMultiplier)
        .Field("m_fallingForwardSpeedMultiplier", &GhostZombieDefinition::m_fallingForwardSpeedMultiplier)
        .Field("m_audioPrefix", &GhostZombieDefinition::m_audioPrefix)
        .Field("m_audioOnStartChance", &GhostZombieDefinition::m_audioOnStartChance);
}
