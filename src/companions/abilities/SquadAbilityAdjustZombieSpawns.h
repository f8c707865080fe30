#pragma once

#include "companions/abilities/SquadAbility.h"
#include "companions/abilities/ZombieMarks.h"

namespace engine
{
class SceneObject;
}
class SquadLeaderCompanionBehaviour;
class ZombieSpawnSection;

class SquadAbilityAdjustZombieSpawnsData : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityAdjustZombieSpawnsData, SquadAbilityData)

public:
    OwnedAbility Create() override;

    engine::Ref<ZombieSpawnSection> m_zombieSpawnSection; // rules everywhere meanwhile
    std::string m_VFXObjectName;                          // of the leader; shown meanwhile
    std::string m_trigger;                                // of the leader's animator
    float m_minRemainingDistance = -1.0f;                 // metres; nearer to the end everything stays as it is
    PrefabResource m_mark;                                // over each of those who are slow by it, as long as they are
};

/// The leader of the squad calls, and for a while other zombies come.
class SquadAbilityAdjustZombieSpawns : public SquadAbility
{
public:
    explicit SquadAbilityAdjustZombieSpawns(SquadAbilityAdjustZombieSpawnsData& data);

    float CooldownAfterUse() const override;
    float Duration() const override;

protected:
    bool CanApply() const override;
    void Apply() override;
    engine::Routine CoWaitToStop() override;

    const SquadAbilityAdjustZombieSpawnsData& Data() const
    {
        return static_cast<const SquadAbilityAdjustZombieSpawnsData&>(AbilityData());
    }
    /// Tells whether there is enough of the run left for it.
    bool SwapSpawns();
    /// After it was taken over.
    bool HasLeader() const;
    /// The leader, whose own behaviour is switched off by then. Where the road is narrow it stays behind the player.
    engine::Routine RunAhead(float distance);
    /// What the player sees and hears of it.
    void LetLeaderCall() const;
    void OnFinished();

    engine::Ref<SquadLeaderCompanionBehaviour> m_squadLeader;

private:
    void Init();
    void ShowEffect(bool show) const;
    /// Whoever calls from behind the player is not seen.
    engine::Routine ComeIntoView();
    void OnZombieSpawned(ZombieBehaviour& zombie);
    /// Whoever notices the player hurries, and is slow no more.
    void UpdateMarks();

    engine::Ref<engine::SceneObject> m_vfxObj;
    ZombieMarks m_slow;
    bool m_hasSwapped = false;
};

class SquadAbilityAdjustZombieSpawnsVariantData : public SquadAbilityAdjustZombieSpawnsData
{
    ENGINE_TYPE_PLAIN(SquadAbilityAdjustZombieSpawnsVariantData, SquadAbilityAdjustZombieSpawnsData)

public:
    OwnedAbility Create() override;
};

/// The same, but the leader runs ahead, and stays there until it is over.
class SquadAbilityAdjustZombieSpawnsVariant : public SquadAbilityAdjustZombieSpawns
{
public:
    using SquadAbilityAdjustZombieSpawns::SquadAbilityAdjustZombieSpawns;

protected:
    void Apply() override { SwapSpawns(); }
    engine::Routine CoWaitToStop() override;
};
