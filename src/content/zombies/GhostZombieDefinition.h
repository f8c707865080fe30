#pragma once

#include "content/zombies/ZombieDefinition.h"

/// A zombie that floats.
class GhostZombieDefinition : public ZombieDefinition
{
    ENGINE_TYPE(GhostZombieDefinition, ZombieDefinition)

public:
    float m_floatHeightMin = 0.0f; // metres
    float m_floatHeightMax = 0.0f;
    float m_gravityMultiplier = 1.0f;
    float m_fallingForwardSpeedMultiplier = 1.0f;
    std::string m_audioPrefix; // of its sound events, before the gender
    float m_audioOnStartChance = 0.5f;
};
