#include "game/LevelAdaptiveDifficultyManager.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "game/WorldManager.h"
#include "player/dying/PlayerDeath.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "tutorial/NUFKillSwitches.h"

void LevelAdaptiveDifficultyManager::OnStart()
{
    const auto game = GameContext::Instance();
    // The stage that was just won does not count as complete yet.
    game->GameModeManager->OnRunCompleted.Add(this, &LevelAdaptiveDifficultyManager::OnRunComplete);
    game->PlayerDeath->OnPlayerDeath.Add(this, [this](PlayerDeath::PlayerDeathType type, ZombieBehaviour*) {
        if (type != PlayerDeath::PlayerDeathType::TimeOut && ShouldApplyAdaptiveDifficulty())
            SetLevelLosses(GetLevelLosses() + 1);
    });
}

void LevelAdaptiveDifficultyManager::OnRunComplete()
{
    if (ShouldApplyAdaptiveDifficulty() &&
        GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunResult).ToInt32() == RunOutcome::Won)
        SetLevelLosses(0);
}

const DifficultyDefinition* LevelAdaptiveDifficultyManager::GetCurrentDifficultyModification() const
{
    if (!NUFKillSwitches::IsFeatureEnabled(NUFKillSwitches::AdaptiveDifficulty) || !ShouldApplyAdaptiveDifficulty())
        return nullptr;
    const LevelDefinition& level = *GameContext::Instance()->WorldManager->m_levelDefinition;
    return level.m_levelAdaptiveDifficultyDefintion.GetCurrentDifficultyModification(GetLevelLosses());
}

bool LevelAdaptiveDifficultyManager::ShouldApplyAdaptiveDifficulty() const
{
    const auto game = GameContext::Instance();
    const LevelDefinition& level = *game->WorldManager->m_levelDefinition;
    return game->PlayerProfile->GetCurrentGameMode() == GameMode::Story && // events run along the story's roads, too
           !game->PlayerProfile->IsStageComplete(level.m_chapterNum - 1, level.m_stageNum - 1);
}

int LevelAdaptiveDifficultyManager::GetLevelLosses() const
{
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::AdaptiveDifficultyLosses).ToInt32();
}

void LevelAdaptiveDifficultyManager::SetLevelLosses(int losses) const
{
    GameContext::Instance()->PlayerProfile->SetValue(ProfileKeys::AdaptiveDifficultyLosses, losses);
}
