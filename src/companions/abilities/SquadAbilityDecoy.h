#pragma once

#include "companions/abilities/SquadAbility.h"
#include "content/bundles/BundledObject.h"

class ZombieBehaviour;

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
    explicit SquadAbilityDecoy(SquadAbilityDataDecoy& data);
    ~SquadAbilityDecoy() override;

    float CooldownAfterUse() const override;
    float Duration() const override;

protected:
    bool CanApply() const override { return FindActor() != nullptr; }
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    struct Lured
    {
        engine::Ref<ZombieBehaviour> zombie;
        engine::Ref<engine::SceneObject> mark;
    };

    static CompanionBehaviour* FindActor();
    const SquadAbilityDataDecoy& Data() const { return static_cast<const SquadAbilityDataDecoy&>(AbilityData()); }
    void ForgetTheDead();
    void SlowZombies(); // by as much as in a frame
    /// Until so many seconds after the trigger.
    engine::Routine SlowZombiesUntil(float end);

    PrefabResource m_mark;
    engine::Ref<engine::SceneObject> m_markTemplate;
    engine::Ref<CompanionBehaviour> m_companion;
    std::vector<Lured> m_zombies;         // those that were there at the trigger
    float m_companionInitialSpeed = 0.0f; // gait
};
