#pragma once

#include "content/challenges/ChallengeDefinition.h"
#include "engine/events/Event.h"
#include "engine/objects/Ref.h"
#include "player/attacking/PlayerAttack.h"

#include <memory>
#include <string>
#include <vector>

class ChallengeManager;
class PlayerCollisionHandler;
class PlayerMovement;
class WeaponBehaviour;
class WeaponCrateManager;
class ZombieBehaviour;

/// One challenge in one run. Listens to the run and counts towards what its definition asks for; what there is to count
/// each kind of challenge knows itself. Ends to listen with its life.
class Challenge : public engine::Object
{
public:
    using Action = ChallengeDefinition::ChallengeAction;
    using Target = ChallengeDefinition::ChallengeTarget;
    using AmountType = ChallengeDefinition::ChallengeAmountType;
    using DamageSource = ChallengeDefinition::ChallengeDamageSource;
    using Kills = PlayerAttack::Kills;

    /// The parts of the run that it watches. Some may be missing.
    struct Run
    {
        engine::Ref<PlayerAttack> playerAttack;
        engine::Ref<PlayerMovement> playerMovement;
        engine::Ref<WeaponCrateManager> weaponCrateManager;
        engine::Ref<PlayerCollisionHandler> playerCollisionHandler;
    };

    /// Of the kind that the definition's action needs. None, and a log line, for an unknown action.
    static std::unique_ptr<Challenge> Create(::ChallengeDefinition& definition);

    explicit Challenge(::ChallengeDefinition& definition) : m_challengeDefinition(definition) {}

    static const engine::Type& StaticType();
    const engine::Type& GetType() const override { return StaticType(); }
    const std::string& Name() const override { return m_challengeDefinition.m_stringKey; }
    void SetName(std::string) override {}

    /// Begins to count.
    void Init(ChallengeManager& manager, const Run& run);
    virtual void Update() {}
    virtual void OnRunOver([[maybe_unused]] bool playerSurvived) {}

    const ::ChallengeDefinition& ChallengeDefinition() const { return m_challengeDefinition; }
    int Progress() const { return m_progress; } // since it was last reset
    /// Where time is short, the most that were counted within it.
    int ProgressInTime() const;
    int Completions() const { return m_completions; } // a challenge can be completed again in the same run

    void SetInitialProgress(int progress) { m_progress = progress; }
    void ResetProgress();
    /// Also by 0: that still looks whether the challenge is complete.
    void IncrementProgress(int increment);
    /// Some challenges can only be judged when the run is over.
    void UpdateChallengeComplete(bool runOver);
    /// Whether the object is of the kind that is counted. Any will do where that is no zombie, barrel or crate.
    bool IsTargetValid(const engine::SceneObject& object) const;

protected:
    virtual void Subscribe();
    virtual void OnBulletFired(bool previouslyHeld, WeaponBehaviour* weapon, const Kills& kills, bool anyZombiesHit);
    virtual void OnPlayerStumble(float direction, ZombieBehaviour* zombie, int force);

    /// Nothing happens when there is no such part of the run.
    template <typename Source, typename Kind, typename... Arguments>
    void Listen(const engine::Ref<Source>& source, engine::Event<Arguments...> Source::* event,
                void (Kind::*handler)(Arguments...))
    {
        if (source)
            (source.get()->*event).Add(static_cast<Kind*>(this), handler);
    }

    // What the definition demands

    bool IsZombieValid(const engine::SceneObject* zombie) const;
    /// Without a weapon only if any will do.
    bool IsWeaponValid(const WeaponBehaviour* weapon, DamageSource damageSource) const;
    WeaponBehaviour* EquippedWeapon() const;
    void ResetIfNoMissesRequired();
    void ResetIfNoGlancesRequired();

    ::ChallengeDefinition& m_challengeDefinition; // shared by all runs
    Run m_run;

private:
    void OnWeaponReload() { ResetIfSingleClipRequired(); }
    void OnWeaponEquip(WeaponBehaviour*, engine::SceneObject*) { ResetIfSingleClipRequired(); }
    void ResetIfSingleClipRequired();
    bool IsAmountReached(bool runOver) const;
    bool ValidateTimeRestriction() const;

    engine::Ref<ChallengeManager> m_challengeManager;
    int m_progress = 0;
    int m_completions = 0;
    std::vector<float> m_progressTimes; // when each unit was counted, in seconds of the level
};
