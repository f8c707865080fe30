#pragma once

#include "companions/CompanionLevelData.h"
#include "companions/abilities/SquadAbility.h"

class SquadAbilityAdjustCompanionStatsData : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityAdjustCompanionStatsData, SquadAbilityData)

public:
    OwnedAbility Create() override;

    bool m_triggerWithOtherAbility = false; // that players have a button for
    CompanionLevelData m_companionLevelDataOverride;
};

/// For a while all companions run and bite as if they were at another level.
class SquadAbilityAdjustCompanionStats : public SquadAbility
{
public:
    explicit SquadAbilityAdjustCompanionStats(SquadAbilityAdjustCompanionStatsData& data);

protected:
    void Apply() override;
    engine::Routine CoWaitToStop() override;

private:
    void OnOtherAbilityActivated(SquadAbility& other);
    void LendLevelData(const CompanionLevelData* data) const;
};
