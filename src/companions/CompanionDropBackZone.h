#pragma once

#include "engine/events/Event.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "game/world/PropDespawnCondition.h"
#include "utils/timing/Timers.h"

#include <vector>

class CompanionBehaviour;

/// How companions behave in a zone.
class CompanionDropBackZoneData
{
    ENGINE_RECORD(CompanionDropBackZoneData)

public:
    bool m_overrideRetreatDistance = false; // in place of each companion's own
    float m_retreatDistanceTarget = 15.0f;  // metres behind the player
    float m_exitDelaySeconds = 0.0f;        // until they come back, once the player has left
};

/// A narrow part of the road: companions run behind the player there. Each belongs to the last zone that took it.
class CompanionDropBackZone : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(CompanionDropBackZone, PoolGameObjectBehaviour)

public:
    bool HasCompanionsInZone() const { return !m_dropBackCompanions.empty(); }
    void DropBackCompanion(CompanionBehaviour& companion);
    void ReturnCompanions();

    void OnDeactivated() override { ReturnCompanions(); }

protected:
    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override { ReturnCompanions(); }
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    static inline engine::Event<CompanionDropBackZone&, CompanionBehaviour&> s_onCompanionAdded;
    void OnCompanionAddedToDropBackZone(CompanionDropBackZone& zone, CompanionBehaviour& companion);
    void DropBackAll();

    CompanionDropBackZoneData m_data;
    std::vector<engine::Ref<CompanionBehaviour>> m_dropBackCompanions;
    float m_returnTimer = Utils::NoTimerRunning;
};

/// The zone stays as long as it holds companions.
class CompanionDropBackZoneDespawnCondition final : public PropDespawnCondition
{
    ENGINE_TYPE(CompanionDropBackZoneDespawnCondition, PropDespawnCondition)

public:
    bool CanDespawn() const override { return !m_dropBackZone->HasCompanionsInZone(); }

private:
    engine::Ref<CompanionDropBackZone> m_dropBackZone;
};
