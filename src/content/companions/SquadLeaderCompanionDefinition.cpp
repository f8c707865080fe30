/*
 * Adds a squad leader's followers to the squad of a level. ModifySquad lets the base class make
 * its changes, switches how the squad saves the player, then appends one support companion for
 * each follower that NumFollowers reads from the skill data.
 */
#include "content/companions/SquadLeaderCompanionDefinition.h"

#include "companions/CompanionQueries.h"
#include "companions/LevelSquadData.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void SquadLeaderCompanionData::Describe(TypeBuilder<SquadLeaderCompanionData>& type)
{
    type.Field("m_spawnAlliesSkillIndex", &SquadLeaderCompanionData::m_spawnAlliesSkillIndex)
        .Field("m_supportCompanionDefinition", &SquadLeaderCompanionData::m_supportCompanionDefinition);
}

void SquadLeaderCompanionDefinition::Describe(TypeBuilder<SquadLeaderCompanionDefinition>& type)
{
    type.Field("m_squadLeaderCompanionData", &SquadLeaderCompanionDefinition::m_squadLeaderCompanionData);
}

int SquadLeaderCompanionDefinition::NumFollowers() const
{
    const CompanionSkill* skill =
        Utils::GetCompanionSkills()->GetSkill(m_squadLeaderCompanionData.m_spawnAlliesSkillIndex);
    // A companion that players can't own is taken at level 0, without asking for its level.
    const int level = m_equippable ? Utils::GetCompanionLevel(m_companionIndex, true) : 0;
    const CompanionSkill::Data* data = skill ? skill->GetData(level) : nullptr;
    // The fraction is cut off, so a Value of 2.9 gives 2 followers. Negative values and missing
    // skill data give none.
    return data ? std::max(0, static_cast<int>(data->Value)) : 0;
}

void SquadLeaderCompanionDefinition::ModifySquad(LevelSquadData& squad) const
{
    CompanionDefinition::ModifySquad(squad);
    if (m_squadLeaderCompanionData.m_spawnAlliesSkillIndex < 0)
        return; // whoever the level brings goes on to save the player as before
    // Set even when NumFollowers turns out to be 0; a negative skill index is what leaves the mode
    // alone.
    squad.SaveMode = LevelSquadData::SquadSaveMode::AbilityBased;
    for (int left = NumFollowers(); left > 0; --left)
        squad.m_companions.push_back(
            {.m_companionDefinition = m_squadLeaderCompanionData.m_supportCompanionDefinition});
}
