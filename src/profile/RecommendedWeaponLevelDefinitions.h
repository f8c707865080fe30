#pragma once

#include "engine/assets/Asset.h"

#include <vector>

/// How strong a weapon should be from a stage of the story on.
struct RecommendedWeaponLevelDefinition
{
    ENGINE_RECORD(RecommendedWeaponLevelDefinition)

    int m_startingChapterIndex = 1; // from 1
    int m_startingStageIndex = 1;   // from 1
    int m_normalRecommendedWeaponLevel = 0;
    int m_eliteRecommendedWeaponLevel = 0;
};

class RecommendedWeaponLevelDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(RecommendedWeaponLevelDefinitions, engine::DataAsset)

public:
    int RecommendWeaponLevelCount() const { return static_cast<int>(m_recommendedWeaponLevels.size()); }
    /// Chapters and stages from 0. There is at least one row.
    int GetRecommendedWeaponLevelForStage(int chapterNum, int stageNum, bool elite) const;
    const RecommendedWeaponLevelDefinition& GetRecommendedWeaponLevelsForStage(int chapterNum, int stageNum) const;

    void OnAfterLoad() override;

    std::vector<RecommendedWeaponLevelDefinition> m_recommendedWeaponLevels;
};
