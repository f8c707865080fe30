#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"

#include <optional>

namespace engine
{
class SceneObject;
}
class SquadLeaderCompanionBehaviour;
class SupportCompanionBehaviour;

/// Metres and seconds; places relative to the player.
class SquadAbilityDataSummonAllies : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataSummonAllies, SquadAbilityData)

public:
    using Spots = std::vector<engine::Vector3>;

    OwnedAbility Create() override;

    float m_saveTimeout = 2.0f; // how long they can save the player
    engine::Vector3 m_alliesAttackBoxCenter;
    engine::Vector3 m_alliesAttackBoxSize;
    Spots m_alliesSpawnPositions;
    Spots m_alliesFallbackPositions;   // where all of those are taken or in sight
    uint32_t m_collisionLayerMask = 0; // what they must not start behind
};

/// The leader calls its followers: each comes from its own spot, to bring down a zombie or to hold a place ahead. For a
/// moment they may save the player.
class SquadAbilitySummonAllies : public SquadAbility
{
public:
    explicit SquadAbilitySummonAllies(SquadAbilityDataSummonAllies& data);

    float CooldownAfterUse() const override;

protected:
    bool CanApply() const override;
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    using Spots = SquadAbilityDataSummonAllies::Spots;

    const SquadAbilityDataSummonAllies& Data() const
    {
        return static_cast<const SquadAbilityDataSummonAllies&>(AbilityData());
    }
    void OnSquadInitialized();
    void OpenSaveWindow(bool open) const;
    /// The nearest first.
    std::vector<engine::SceneObject*> FindTargets() const;
    engine::Vector3 DrawPlaceAhead() const;
    /// And takes it off its list. None when both are used up.
    std::optional<engine::Vector3> SelectSpawnSpot(Spots& spots, Spots& fallbacks,
                                                   const engine::SceneObject* target) const;
    bool IsUsable(const engine::Vector3& spot, const engine::SceneObject* target) const;

    engine::Ref<SquadLeaderCompanionBehaviour> m_squadLeader;
    std::vector<engine::Ref<SupportCompanionBehaviour>> m_allies;
};
