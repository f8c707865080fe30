/*
 * Answers which weapon level is recommended at a stage, from a table in which each row holds from
 * its starting chapter and stage. The rows are sorted after loading, and lookups hand the list to
 * StoryRowInForce, which picks the row. The int lookup goes through the row lookup, so both agree
 * on the row.
 */
#include "profile/RecommendedWeaponLevelDefinitions.h"

#include "content/StoryRows.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void RecommendedWeaponLevelDefinition::Describe(TypeBuilder<RecommendedWeaponLevelDefinition>& type)
{
    type.Field("m_startingChapterIndex", &RecommendedWeaponLevelDefinition::m_startingChapterIndex)
        .Field("m_startingStageIndex", &RecommendedWeaponLevelDefinition::m_startingStageIndex)
        .Field("m_normalRecommendedWeaponLevel", &RecommendedWeaponLevelDefinition::m_normalRecommendedWeaponLevel)
        .Field("m_eliteRecommendedWeaponLevel", &RecommendedWeaponLevelDefinition::m_eliteRecommendedWeaponLevel);
}

void RecommendedWeaponLevelDefinitions::Describe(TypeBuilder<RecommendedWeaponLevelDefinitions>& type)
{
    type.Field("m_recommendedWeaponLevels", &RecommendedWeaponLevelDefinitions::m_recommendedWeaponLevels);
}

int RecommendedWeaponLevelDefinitions::GetRecommendedWeaponLevelForStage(int chapterNum, int stageNum, bool elite) const
{
    const RecommendedWeaponLevelDefinition& row = GetRecommendedWeaponLevelsForStage(chapterNum, stageNum);
    return elite ? row.m_eliteRecommendedWeaponLevel : row.m_normalRecommendedWeaponLevel;
}

const RecommendedWeaponLevelDefinition& RecommendedWeaponLevelDefinitions::GetRecommendedWeaponLevelsForStage(
    int chapterNum, int stageNum) const
{
    // Rows count chapters and stages from 1, the arguments from 0. The result refers into the
    // vector, so it lasts only until the vector changes.
    return StoryRowInForce(m_recommendedWeaponLevels, chapterNum, stageNum);
}

void RecommendedWeaponLevelDefinitions::OnAfterLoad()
{
    SortByStoryStart(m_recommendedWeaponLevels);
}
