#pragma once

#include "companions/abilities/SquadAbility.h"
#include "engine/maths/Vector.h"
#include "weapons/crates/CrateContentChances.h"

class SquadLeaderToFollowCompanionBehaviour;

/// Metres and seconds.
class SquadAbilityDataFindItems : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataFindItems, SquadAbilityData)

public:
    OwnedAbility Create() override;

    float m_runawayDistance = 250.0f;
    float m_runawaySpeed = 16.0f;
    float m_offscreenTime = 2.0f;
    float m_getBackSpeed = 8.0f;
    std::vector<CrateContents> m_possibleRewards;
};

/// The dog runs out of sight, and comes back with something in its mouth.
class SquadAbilityFindItems : public SquadAbility
{
public:
    explicit SquadAbilityFindItems(SquadAbilityDataFindItems& data);

protected:
    /// The dog is there, and not busy with the player's life.
    bool CanApply() const override;
    void Apply() override;
    /// It ends with the dog's return.
    engine::Routine CoWaitToStop() override { return {}; }

private:
    const SquadAbilityDataFindItems& Data() const
    {
        return static_cast<const SquadAbilityDataFindItems&>(AbilityData());
    }
    void OnSquadInitialized();
    engine::Routine CoRetrieveItems();
    void ProcessRewards() const;
    /// Nothing when the player has use for none of it.
    const CrateContents* DrawReward() const;

    engine::Ref<SquadLeaderToFollowCompanionBehaviour> m_squadLeader;
    bool m_canSaveState = false; // of the dog, before it left
};
