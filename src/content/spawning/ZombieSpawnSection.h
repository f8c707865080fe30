#pragma once

#include "base/Enum.h"
#include "content/spawning/SectionValue.h"
#include "content/spawning/ZombieProxy.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "utils/random/WeightedOption.h"

#include <cstdint>
#include <vector>

class ZombieDefinition;
class ZombieMovementDefinition;

/// One zombie that may come.
struct ZombieChoice : WeightedOption
{
    ENGINE_RECORD(ZombieChoice, WeightedOption)

    ZombieProxy m_zombieProxy = ZombieProxy::Easy;
    engine::Ref<ZombieDefinition> m_zombieDefinition; // exactly this one, whatever the proxy
    engine::Ref<ZombieMovementDefinition> m_movementOverride;
    engine::Ref<ZombieMovementDefinition> m_movementOverrideAlert;
};

/// How zombies come along a part of the run: how often, where, in which company. Metres and seconds, chances from 0 to
/// 1. Where −1 is the default, it leaves the matter to the zombie manager.
class ZombieSpawnSection : public engine::DataAsset
{
    ENGINE_TYPE(ZombieSpawnSection, engine::DataAsset)

public:
    enum class SpawnShape : int32_t
    {
        Circle,
        Rectangle,
    };
    ENUM_NAMES_IN_CLASS(SpawnShape, Circle, Rectangle)

    SectionValue m_spawnXLeftChance{0.5f};          // else they come from the right
    SectionRange m_spawnXLeftDistance{0.0f, 16.0f}; // beside the player
    SectionRange m_spawnXRightDistance{0.0f, 16.0f};
    SectionValue m_spawnXOutsideBorderWidth{3.0f}; // beyond where the player drifts to
    SectionRange m_spawnDelay{0.2f};               // until the next one

    ZombieProxy m_clumpProxyOverride = ZombieProxy::Undefined; // of all in a clump; Undefined: each chooses
    float m_spawnClumpRate = -1.0f;                            // least distance between clumps
    SpawnShape m_spawnShape = SpawnShape::Circle;
    SectionValue m_spawnClumpChance;
    SectionValue m_spawnClumpRadius{3.0f};
    SectionRange m_spawnClumpSize{3.0f};   // zombies
    float m_spawnClumpSizeSquareX = -1.0f; // of a rectangle
    float m_spawnClumpSizeSquareZ = -1.0f;
    SectionValue m_spawnBarrelWithClumpChance;

    bool m_disableStaticZombies = false;
    float m_staticSpawnDelayMin = -1.0f;
    float m_staticSpawnDelayMax = -1.0f;
    float m_staticSpawnXDistanceMin = -1.0f;
    float m_staticSpawnXDistanceMax = -1.0f;
    float m_staticSpawnOnLeftChance = -1.0f;

    SectionValue m_lyingDownChance{-1.0f};
    float m_lyingDownStandUpDistance = -1.0f;
    SectionValue m_eatingChance{-1.0f};
    float m_speedMinOverride = -1.0f; // metres per second
    float m_speedMaxOverride = -1.0f;
    float m_chanceToSpawnAlertOverride = -1.0f;
    std::vector<ZombieChoice> m_zombieDefinitions; // none: nobody comes
    float m_zombieRotationMin = 0.0f;              // degrees
    float m_zombieRotationMax = 0.0f;
};
