#pragma once

#include "game/pools/WeightedGameObjectPoolDefinition.h"
#include "zombies/boss/BossAbility.h"
#include "zombies/boss/ValueBasedOnHealth.h"

#include <optional>

/// Drops things onto the road that the player has to run round, but never onto a crate. Metres.
class BossSummonObjects final : public BossAbility
{
    ENGINE_TYPE(BossSummonObjects, BossAbility)

public:
    void CastAbility() override { StartRoutine(DropAll()); }

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    engine::Routine DropAll();
    void Drop();
    std::optional<engine::Vector3> FindPlace();
    float BesideCrate(const engine::Vector3& place) const;

    WeightedGameObjectPoolResource m_objectPoolResourceHD;
    WeightedGameObjectPoolResource m_objectPoolResourceLD; // for the weakest devices
    ValueBasedOnHealthInt m_numObjectsToSpawn;
    float m_xVarience = 5.0f;          // the width of the strip that they fall on
    float m_zAdditon = 0.0f;           // behind the boss, as the player sees it
    float m_timeBetweenObjects = 2.0f; // seconds
    float m_objectRadius = 5.0f;       // at least so far from a crate
    float m_crateDistanceCheck = 50.0f;
    int m_minXDistanceBetweenObjects = 0; // to the one before
    WeightedGameObjectPool m_objectPool;
    engine::Ref<engine::SceneObject> previousCrate;
    float previousX = 0.0f;
};
