/*
 * Names the fields of a level's squad and of its members for the type system, and lists the
 * members' definitions for callers that need no spawn settings. Utils::GetAllCompanionsForLevel
 * puts that list after the player's own companion.
 */
#include "companions/LevelSquadData.h"

#include "companions/SquadAbilityData.h"
#include "content/companions/CompanionDefinition.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void LevelSquadData::SquadMemberLevelData::Describe(TypeBuilder<SquadMemberLevelData>& type)
{
    type.Field("m_companionDefinition", &SquadMemberLevelData::m_companionDefinition)
        .Field("m_avoidSavePlayer", &SquadMemberLevelData::m_avoidSavePlayer)
        .Field("m_hasEndCutsceneAnimation", &SquadMemberLevelData::m_hasEndCutsceneAnimation)
        .Field("m_spawnDelay", &SquadMemberLevelData::m_spawnDelay)
        .Field("m_spawnDelayDistance", &SquadMemberLevelData::m_spawnDelayDistance)
        .Field("m_initialSpeed", &SquadMemberLevelData::m_initialSpeed)
        .Field("m_noAccelerationTime", &SquadMemberLevelData::m_noAccelerationTime)
        .Field("m_initialPositionOffset", &SquadMemberLevelData::m_initialPositionOffset);
}

void LevelSquadData::Describe(TypeBuilder<LevelSquadData>& type)
{
    type.Field("m_companions", &LevelSquadData::m_companions)
        .Field("m_abilities", &LevelSquadData::m_abilities)
        .Field("SaveMode", &LevelSquadData::SaveMode);
}

// Keeps the order of m_companions and drops nothing: a member without a definition gives a null
// entry, and an empty squad an empty list. The pointers own nothing; the references in
// m_companions do not pass to the caller.
std::vector<CompanionDefinition*> LevelSquadData::CompanionDefinitions() const
{
    std::vector<CompanionDefinition*> definitions;
    for (const SquadMemberLevelData& member : m_companions)
        definitions.push_back(member.m_companionDefinition.get());
    return definitions;
}
