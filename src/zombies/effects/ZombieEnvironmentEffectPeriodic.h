#pragma once

#include "game/pools/GameObjectPool.h"
#include "graphics/quality/QualitySetting.h"
#include "zombies/effects/PeriodicEnvironmentEffect.h"

#include <string>

class CompanionBehaviour;
class LevelDefinition;

/// Gives all zombies below it, and the companions, the effect of their surroundings, on levels that ask for it.
class ZombieEnvironmentEffectPeriodic : public engine::Component
{
    ENGINE_TYPE(ZombieEnvironmentEffectPeriodic, engine::Component)

protected:
    void OnStart() override;

private:
    void SetUp(const LevelDefinition& level);
    void SetUpZombies();
    void SetUpCompanions();
    void AddToCompanion(CompanionBehaviour& companion);

    std::string m_identifier; // that the level must list; empty: any level
    bool m_checkForWater = false;
    GameObjectPool m_effectPool; // for zombies
    int m_effectCount = 10;
    GameObjectPool m_companionEffectPool;
    PeriodicEnvironmentEffectData m_periodicEnvironmentEffectData;
    QualitySetting m_minQuality = QualitySetting::Medium;
};
