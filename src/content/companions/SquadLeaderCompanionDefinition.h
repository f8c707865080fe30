#pragma once

#include "content/companions/CompanionDefinition.h"

struct SquadLeaderCompanionData
{
    ENGINE_RECORD(SquadLeaderCompanionData)

    int m_spawnAlliesSkillIndex = 7; // the skill that says how many follow; negative: nobody
    engine::Ref<CompanionDefinition> m_supportCompanionDefinition;
};

/// A companion that does not come alone.
class SquadLeaderCompanionDefinition : public CompanionDefinition
{
    ENGINE_TYPE(SquadLeaderCompanionDefinition, CompanionDefinition)

public:
    bool ModifiesSquadData() const override { return true; }
    void ModifySquad(LevelSquadData& squad) const override;

    SquadLeaderCompanionData m_squadLeaderCompanionData;

private:
    /// At its present level.
    int NumFollowers() const;
};
