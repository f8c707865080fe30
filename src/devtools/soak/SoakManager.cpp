#include "devtools/soak/SoakManager.h"

#include "engine/device/Device.h"

void SoakManager::LevelToPlay::Describe(engine::TypeBuilder<LevelToPlay>& type)
{
    type.Field("m_stageName", &LevelToPlay::m_stageName)
        .Field("m_stageHeaderName", &LevelToPlay::m_stageHeaderName)
        .Field("m_zombieSpawnDefinition", &LevelToPlay::m_zombieSpawnDefinition)
        .Field("m_lightingDef", &LevelToPlay::m_lightingDef)
        .Field("m_weaponSpawnDefinition", &LevelToPlay::m_weaponSpawnDefinition);
}

void SoakManager::Describe(engine::TypeBuilder<SoakManager>& type)
{
    type.Field("m_levelsToPlay", &SoakManager::m_levelsToPlay)
        .Field("m_enableSoak", &SoakManager::m_enableSoak)
        .Field("m_unlimitedEnabled", &SoakManager::m_unlimitedEnabled)
        .Field("m_screensToSeeOnBoot", &SoakManager::m_screensToSeeOnBoot)
        .Field("m_runMode", &SoakManager::m_runMode)
        .Field("m_weaponIdOne", &SoakManager::m_weaponIdOne)
        .Field("m_weaponIdTwo", &SoakManager::m_weaponIdTwo)
        .Field("m_timeBetweenMemorySamples", &SoakManager::m_timeBetweenMemorySamples)
        .Field("m_timeBetweenMovements", &SoakManager::m_timeBetweenMovements)
        .Field("m_timeBetweenShootingRange", &SoakManager::m_timeBetweenShootingRange)
        .Field("m_timeBetweenShooting", &SoakManager::m_timeBetweenShooting)
        .Field("m_targetFps", &SoakManager::m_targetFps);
}

int SoakManager::CalcMemoryCeiling()
{
    const int memory = engine::Device::Get().memoryMegabytes;
    if (memory < 1025)
        return 512;
    return memory < 2049 ? 1024 : 2048;
}
