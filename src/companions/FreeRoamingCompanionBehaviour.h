#pragma once

#include "base/StandIn.h"
#include "companions/CompanionBehaviour.h"

/// A companion that roams around the player.
STAND_IN class FreeRoamingCompanionBehaviour : public CompanionBehaviour
{
    ENGINE_TYPE_PLAIN(FreeRoamingCompanionBehaviour, CompanionBehaviour)

public:
    ParticleEffectPool EffectsPool;
    CompanionSkill::Data SkillData; // at its level
};
