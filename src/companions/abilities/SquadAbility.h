#pragma once

#include "companions/SquadAbilityData.h"
#include "engine/events/Event.h"
#include "engine/maths/Vector.h"
#include "engine/routines/Routine.h"

#include <memory>
#include <string>
#include <vector>

class CompanionBehaviour;
class WorldManager;

/// One ability of a squad, in one run. Ready after a first wait, then again each time that it has cooled down; what it
/// does while it is active each kind knows itself.
///
/// All times are seconds of the level since the ability began to count: when it was made, or when the opening cutscene
/// ended.
class SquadAbility : public engine::Object
{
public:
    /// Any of them.
    static inline engine::Event<SquadAbility&> OnSquadAbilityActivated;

    explicit SquadAbility(SquadAbilityData& data);

    static const engine::Type& StaticType();
    const engine::Type& GetType() const override { return StaticType(); }
    const std::string& Name() const override { return m_abilityData->Name(); }
    void SetName(std::string) override {}

    const SquadAbilityData& AbilityData() const { return *m_abilityData; }

    // Readiness. Events have times of their own, the same for all abilities.

    bool IsReady() const; // also while it is blocked
    bool IsActive() const { return m_isActive; }
    /// From 0, just used, to 1.
    float CooldownPortionDone() const;
    /// Only keeps players from their buttons.
    virtual bool IsActivationBlocked() const { return m_isActivationBlocked; }
    virtual void SetActivationBlocked(bool blocked) { m_isActivationBlocked = blocked; }
    float InitialCooldown() const;
    virtual float CooldownAfterUse() const;
    virtual float Duration() const;
    /// Whether it is for those who carry weapons, and no dog has to do with it.
    virtual bool IsForSoldiers() const { return false; }
    float TimeSinceCreation() const;

    /// Tells whether it was ready, and fired.
    virtual bool Trigger();

    std::vector<engine::Ref<CompanionBehaviour>> SquadMembers; // whom it is about

protected:
    /// Whether those who have to do it are there.
    virtual bool CanApply() const { return true; }
    virtual void Apply() = 0;
    /// Runs from the trigger on, and ends the ability.
    virtual engine::Routine CoWaitToStop();

    void Activate();
    /// The ability cools down from the trigger on, unless it counts from here.
    void Finish(bool coolDownFromHere = true);
    float TimeSinceUse() const { return TimeSinceCreation() - m_lastUsageTime; }
    static WorldManager& World();
    static engine::Vector3 PlayerPosition();

private:
    void OnIntroCutsceneFinished();
    bool WasUsed() const { return m_lastUsageTime >= 0.0f; }

    engine::Ref<SquadAbilityData> m_abilityData;
    float m_creationTime;
    float m_lastUsageTime = -1.0f;
    bool m_isActive = false;
    bool m_isActivationBlocked = false;
};

/// An ability stays in memory until its last routine has ended.
struct BuryAbility
{
    void operator()(SquadAbility* ability) const { engine::Graveyard::Bury(ability); }
};
using OwnedAbility = std::unique_ptr<SquadAbility, BuryAbility>;

template <typename Ability, typename Data>
OwnedAbility MakeAbility(Data& data)
{
    return OwnedAbility(new Ability(data));
}
