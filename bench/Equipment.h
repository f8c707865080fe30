#pragma once

#include "Arms.h"
#include "content/GameBalancingManager.h"
#include "game/StoryRun.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "weapons/WeaponLevelDefinition.h"

#include <algorithm>
#include <functional>
#include <string>

/// What most players have by a stage, and how they enter it. Stages count from 0.

inline constexpr int StarsOfAStage = 4;  // of five, as most players leave it
inline constexpr int StagesOfAGrade = 3; // for what is won beside the story

struct TrainedWeapon
{
    const WeaponDefinition* weapon = nullptr;
    int level = 0;

    std::string Name() const { return NameOf(*weapon) + ' ' + std::to_string(level + 1); }
};

/// It may lie beyond the story's end.
inline int StageWhereWon(const WeaponDefinition& weapon)
{
    using Progress = ProgressionConditionData::ProgressType;
    const int target = weapon.GetWeaponLevel(0).m_unlockData.ProgressionTarget;
    if (weapon.m_initialOwnState != WeaponInitialOwnState::LOCKED)
        return weapon.m_initialOwnState == WeaponInitialOwnState::OWNED ? 0 : 1;
    if (weapon.UnlockCondition() == Progress::StoryChallenges)
        return target / StarsOfAStage;
    if (weapon.UnlockCondition() == Progress::DailyGoals)
        return target; // a goal and a stage a day
    return weapon.m_weaponPowerLevelOffset * StagesOfAGrade;
}

/// The latest that the story has given by then, trained as the stage advises.
inline TrainedWeapon WeaponFor(int stageInStory, int advisedPower)
{
    using Progress = ProgressionConditionData::ProgressType;
    const WeaponDefinition* latest = nullptr;
    for (const auto& weapon : WeaponsToTry())
        if (weapon->m_equippable && StageWhereWon(*weapon) <= stageInStory &&
            (weapon->m_initialOwnState == WeaponInitialOwnState::OWNED ||
             weapon->UnlockCondition() == Progress::StoryChallenges) &&
            (!latest || StageWhereWon(*latest) < StageWhereWon(*weapon)))
            latest = weapon.get();
    return {latest, std::clamp(advisedPower - latest->m_weaponPowerLevelOffset, 0, latest->NumWeaponLevels() - 1)};
}

/// The elite opens with the last star of its chapter.
inline int StagesDoneBefore(const StoryStage& stage, bool elite)
{
    const auto& chapter = SteppedGame::Profile().ChapterProgress()[static_cast<size_t>(stage.chapter)];
    return stage.IndexInStory() + (elite ? chapter.ChapterDefinition().NumStages() - stage.stage : 0);
}

inline TrainedWeapon WeaponForStage(const StoryStage& stage, bool elite)
{
    const auto* advice = GameContext::Instance()->BalancingManager->RecommendedWeaponLevelDefinitions();
    return WeaponFor(StagesDoneBefore(stage, elite),
                     advice->GetRecommendedWeaponLevelForStage(stage.chapter, stage.stage, elite));
}

/// With the pistol behind it, for the run that is about to begin.
inline void Take(const TrainedWeapon& trained)
{
    PlayerProfile& profile = SteppedGame::Profile();
    profile.SetValue(ProfileKeys::AdaptiveDifficultyLosses, 0); // every try is a first one
    profile.SetValue(ProfileKeys::WeaponLevel(trained.weapon->m_weaponIndex), trained.level);
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), trained.weapon->Name());
    profile.SetValue(ProfileKeys::RunWeaponSlotContents(1),
                     std::string(trained.weapon->Name() == "Pistol01" ? "None" : "Pistol01"));
}

/// `prepare` may change what is taken along.
inline void EnterStage(SteppedGame& game, const std::string& level, bool elite,
                       const std::function<void()>& prepare = {})
{
    const StoryStage stage = *StoryStage::OfLevel(level);
    game.EnterRun(level, [&] {
        Take(WeaponForStage(stage, elite));
        PlayerProfile& profile = SteppedGame::Profile();
        profile.SetValue(ProfileKeys::RunChapterIndex, stage.chapter);
        profile.SetValue(ProfileKeys::RunStageChapterIndex, stage.stage);
        profile.SetValue(ProfileKeys::RunStageIndex, stage.IndexInStory());
        profile.SetValue(ProfileKeys::RunPlayingEliteMode, elite);
        if (prepare)
            prepare();
    });
}
