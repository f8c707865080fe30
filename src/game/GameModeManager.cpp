#include "game/GameModeManager.h"

#include "content/bundles/AssetBundleManager.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "game/RunOutcome.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/running/PlayerCollisionHandler.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"

#include <algorithm>
#include <deque>
#include <sstream>

using Brenzo::Core::Storage::KeyValueStorage;

namespace
{

constexpr size_t LongestHistory = 4; // stages

void StartCutscenes(std::string_view manager)
{
    if (const auto* prefab = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(manager))
        engine::Instantiate(*prefab);
}

/// So that the next screen knows whether the same stage is played again.
void RememberStage()
{
    PlayerProfile& profile = Game::Profile();
    const bool isStory = profile.GetCurrentGameMode() == GameMode::Story;
    profile.SetValue(ProfileKeys::RunPrevChapterIndex,
                     isStory ? profile.GetValue(ProfileKeys::RunChapterIndex).ToInt32() : -1);
    profile.SetValue(ProfileKeys::RunPrevStageChapterIndex,
                     isStory ? profile.GetValue(ProfileKeys::RunStageChapterIndex).ToInt32() : -1);
    profile.Flush();
}

bool IsAnyChallengeComplete()
{
    for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
        if (Game::Profile().GetValue(ProfileKeys::RunChallengeComplete(challenge)).ToBoolean())
            return true;
    return false;
}

/// As the story's last stage does, which has no stars and no loot bags.
bool LeadsToEnding()
{
    return Game::Profile().GetValue(ProfileKeys::RunEndGameCutsceneNumToShow).ToInt32() > 0;
}

} // namespace

void GameModeManager::Describe(engine::TypeBuilder<GameModeManager>& type)
{
    type.Field("m_playerPhysics", &GameModeManager::m_playerPhysics)
        .Field("m_playerCollisionHandler", &GameModeManager::m_playerCollisionHandler);
}

void GameModeManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->GameModeManager = this;
}

void GameModeManager::OnStart()
{
    PlayerProfile& profile = Game::Profile();
    if (profile.GetValue(ProfileKeys::RunShowIntroCutscene).ToBoolean())
        StartCutscenes("level_cutscenes:Prefabs/IntroCutsceneManager");
    if (LeadsToEnding())
        StartCutscenes("level_cutscenes:Prefabs/GameEndCutsceneManager");
    RememberStage();
    profile.PauseProfileWrites(false); // the screen before the run paused them
    StaticGameEventHub::OnCutsceneStarted.Add(this, &GameModeManager::OnCutsceneStarted);
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &GameModeManager::OnIntroCutsceneFinished);
}

void GameModeManager::Init(int targetDistance, int spawnDistance)
{
    m_targetDistance = targetDistance;
    m_spawnDistance = spawnDistance;
}

/// Nobody can be harmed in a cutscene.
void GameModeManager::OnCutsceneStarted()
{
    m_playerCollisionHandler->SetInvincible(true);
}

void GameModeManager::OnIntroCutsceneFinished()
{
    m_playerCollisionHandler->SetInvincible(false);
    if (Game::Profile().GetCurrentGameMode() == GameMode::Story)
        UpdateStoryStagesHistory();
}

/// The stages played last, the newest at the end.
void GameModeManager::UpdateStoryStagesHistory() const
{
    PlayerProfile& profile = Game::Profile();
    const std::string newest = profile.GetValue(ProfileKeys::RunStageIndex).ToString();
    std::deque<std::string> stages;
    std::istringstream history(profile.GetValue(ProfileKeys::LastStoryStagesPlayed).ToString());
    for (std::string stage; std::getline(history, stage, ';');)
        if (!stage.empty() && stage != newest)
            stages.push_back(stage);
    while (stages.size() >= LongestHistory)
        stages.pop_front();

    std::string text;
    for (const std::string& stage : stages)
        text += stage + ';';
    profile.SetValue(ProfileKeys::LastStoryStagesPlayed, text + newest);
    profile.Flush();
}

void GameModeManager::OnUpdate()
{
    const float shown = CompetitiveEndgameModeManager::IsEnabled() ? GetCurrentZ() : GetRemainingRunDistance();
    if (UIHUD* display = GameContext::Instance()->HUD.get())
        display->SetDistance(shown + m_debugExtraDistance);
    if (!m_runCompleted && TargetDistanceValid() && GetCurrentZ() >= static_cast<float>(m_targetDistance))
        RunCompleted();
}

float GameModeManager::GetCurrentZ() const
{
    return m_playerPhysics->Transform().Position().z;
}

float GameModeManager::GetRemainingRunDistance() const
{
    const auto target = static_cast<float>(m_targetDistance);
    const float distance = TargetDistanceValid() ? std::clamp(target - GetCurrentZ(), 0.0f, target) : GetCurrentZ();
    return distance * GameContext::Instance()->WorldManager->m_distanceScale;
}

void GameModeManager::RunCompleted()
{
    if (m_runCompleted)
        return;
    m_runCompleted = true;
    const KeyValueStorage::OneFlush victoryAndBag;
    Game::Profile().SetValue(ProfileKeys::RunResult, RunOutcome::Won);
    OnRunCompleted.Raise();
    if (Game::Profile().GetCurrentGameMode() == GameMode::Story && !LeadsToEnding())
        GameContext::Instance()->GachaManager->OweLootBag();
    CheckUnlockNextStage();
    GameContext::Instance()->SurvivalEventManager->RunCompleted();
}

void GameModeManager::PlayerRanOutOfTime()
{
    if (m_runCompleted)
        return;
    m_runCompleted = true;
    Game::Profile().SetValue(ProfileKeys::RunResult, RunOutcome::Lost);
    OnTimeOut.Raise();
    GameContext::Instance()->SurvivalEventManager->RunFailed();
}

/// The way through the story opens with the first star of its newest stage, and ends with an ending.
void GameModeManager::CheckUnlockNextStage() const
{
    PlayerProfile& profile = Game::Profile();
    if (!profile.GetValue(ProfileKeys::RunPlayingNewestLevel).ToBoolean() ||
        !(IsAnyChallengeComplete() || LeadsToEnding()))
        return;
    const int chapter = profile.GetValue(ProfileKeys::RunChapterIndex).ToInt32();
    const int chapters = static_cast<int>(profile.ChapterProgress().size());
    if (chapter < 0 || chapter >= chapters)
        return;
    ChapterProgress& progress = profile.ChapterProgress()[static_cast<size_t>(chapter)];
    const int stage = progress.HighestStageCompleted() + 1;
    progress.SetHighestStageCompleted(stage);
    profile.SetValue(ProfileKeys::UIStageUnlocked, true);

    const int stagesLeft = progress.ChapterDefinition().NumStages() - (stage + 1);
    if (stagesLeft == 1)
        OnPreFinalCompleted.Raise(chapter);
    else if (stagesLeft == 0)
        OnFinalCompleted.Raise(chapter);
    OnStageComplete.Raise(chapter, stage);
    if (progress.ChapterComplete())
    {
        profile.UpdateUnlockedWeapons();
        if (chapter + 1 < chapters)
            profile.SetValue(ProfileKeys::UIChapterCompleted, chapter + 1);
    }
    profile.Flush();
}
