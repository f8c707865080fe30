#pragma once

#include "companions/abilities/SquadAbility.h"
#include "companions/abilities/ZombieMarks.h"

/// Metres and seconds.
class SquadAbilityDataDecoy : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataDecoy, SquadAbilityData)

public:
    OwnedAbility Create() override;

    float m_zombieDeceleration = 5.0f; // metres per second, each second
    float m_zombieSelectionBoxWidth = 40.0f;
    float m_zombieSelectionBoxEnd = 100.0f; // ahead of the companion
    float m_zombieSelectionBoxStart = -100.0f;
    float m_delayBeforeRunning = 2.0f; // while it calls
    bool m_respawnAfterAnimating = false;
    PrefabResource m_mark; // over each of them, while they mind it
};

/// A companion runs ahead, stands still and calls, until all zombies around forget the player, slow down and turn to
/// it.
class SquadAbilityDecoy : public SquadAbility
{
public:
    explicit SquadAbilityDecoy(SquadAbilityDataDecoy& data) : SquadAbility(data), m_lured(data.m_mark) {}

    float CooldownAfterUse() const override;
    float Duration() const override;

protected:
    bool CanApply() const override;
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    static CompanionBehaviour* FindActor();
    const SquadAbilityDataDecoy& Data() const { return static_cast<const SquadAbilityDataDecoy&>(AbilityData()); }
    void SlowZombies(); // by as much as in a frame
    /// Until so many seconds after the trigger.
    engine::Routine SlowZombiesUntil(float end);

    engine::Ref<CompanionBehaviour> m_companion;
    ZombieMarks m_lured;                  // those that were there at the trigger
    float m_companionInitialSpeed = 0.0f; // gait
};
