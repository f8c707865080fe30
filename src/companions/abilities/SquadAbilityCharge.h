#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"

class ZombieBehaviour;

/// Distances in metres.
class SquadAbilityDataCharge : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataCharge, SquadAbilityData)

public:
    OwnedAbility Create() override;

    float m_collisionCheckCooldown = 1.0f; // seconds between looks for a crowd
    float m_lookAheadDistance = 10.0f;
    float m_targetSearchSphereRadius = 3.0f; // around the runner: whoever is in it is thrown
    int m_minEnemyCount = 1;
    float m_maxZombieSpeed = 2.0f;            // faster ones are not worth the run; metres per second
    float m_maxDistanceBetweenTargets = 0.5f; // along the road, in one line of zombies
    std::string m_animationTriggerName;       // of the runner's animator
};

/// Whenever slow zombies stand in a line ahead, one of the animals runs through them and throws them aside. Nobody has
/// to ask for it; the player may, once there was a first time.
class SquadAbilityCharge : public SquadAbility
{
public:
    explicit SquadAbilityCharge(SquadAbilityDataCharge& data);

    /// Cuts the run short for another ability of the squad, whose actor stays switched off if it was the runner.
    static void StopFor(const CompanionBehaviour& actor);

protected:
    bool CanApply() const override { return static_cast<bool>(m_selectedCompanion); }
    void Apply() override;

private:
    using Zombies = std::vector<ZombieBehaviour*>;

    const SquadAbilityDataCharge& Data() const { return static_cast<const SquadAbilityDataCharge&>(AbilityData()); }
    void OnSquadInitialized();
    engine::Routine CoWaitToTrigger();
    engine::Routine CoExecuteCharge();
    void ForceStop(const CompanionBehaviour& actor);

    /// None when all are busy.
    CompanionBehaviour* ChooseRunner() const;
    /// Where the line of zombies ahead of the runner ends; tells whether it is worth the run.
    bool FindLine(const CompanionBehaviour& runner);
    /// The nearest first.
    Zombies SlowZombiesInBox(const engine::Vector3& centre, float length) const;
    void ThrowZombiesAround(const engine::Vector3& place) const;

    engine::Ref<CompanionBehaviour> m_squadLeader;
    std::vector<engine::Ref<CompanionBehaviour>> m_group; // the leader is in it once more than the others
    engine::Ref<CompanionBehaviour> m_selectedCompanion;  // the runner, also after the charge
    engine::Vector3 m_targetPos;                          // the last zombie of the line
    engine::RoutineHandle m_executionCoroutine;
};
