/*
 * Sets a global override of the zombie spawns, chosen by the boss's health, and clears it when the
 * duration is over.
 */
#include "zombies/boss/BossSummonZombies.h"

#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "game/GameContext.h"
#include "zombies/ZombieManager.h"

void BossSummonZombies::Describe(engine::TypeBuilder<BossSummonZombies>& type)
{
    type.Field("m_duration", &BossSummonZombies::m_duration).Field("m_override", &BossSummonZombies::m_override);
}

engine::Routine BossSummonZombies::Summon()
{
    ZombieSpawnDefinition::TempOverride = m_override.Value();
    // Comes after the override, so that a spawn brought on by the reset already finds it.
    GameContext::Instance()->ZombieManager->ResetNextZombieTimer();
    co_await engine::Seconds(std::max(0.0f, m_duration.Value()));
    ZombieSpawnDefinition::TempOverride = nullptr;
}
