#include "liveops/challenges/ChallengeManager.h"

#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "liveops/challenges/Challenge.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/Unlocks.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using Brenzo::Core::Storage::KeyValueStorage;

void ChallengeManager::Describe(engine::TypeBuilder<ChallengeManager>& type)
{
    type.Field("m_challengeDefinitions", &ChallengeManager::m_challengeDefinitions)
        .Field("m_challengeRewardDefinition", &ChallengeManager::m_challengeRewardDefinition)
        .Field("m_gameModeManager", &ChallengeManager::m_gameModeManager)
        .Field("m_playerDeath", &ChallengeManager::m_playerDeath)
        .Field("m_playerAttack", &ChallengeManager::m_playerAttack)
        .Field("m_playerMovement", &ChallengeManager::m_playerMovement)
        .Field("m_playerCollisionHandler", &ChallengeManager::m_playerCollisionHandler)
        .Field("m_weaponCrateManager", &ChallengeManager::m_weaponCrateManager)
        .Field("m_hud", &ChallengeManager::m_hud)
        .Field("m_playerStats", &ChallengeManager::m_playerStats);
}

ChallengeManager::ChallengeManager() = default;
ChallengeManager::~ChallengeManager() = default;

// Before the run

void ChallengeManager::Init()
{
    m_gameModeManager->OnRunCompleted.Add(this, &ChallengeManager::OnRunCompleted);
    m_playerDeath->OnPlayerDeath.Add(this, [this](auto...) { OnRunOver(false); });
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    m_currentMode = m_playerProfile->GetCurrentGameMode();
    m_eliteMode = m_playerProfile->GetValue(ProfileKeys::RunPlayingEliteMode).ToBoolean();
    for (int slot = 0; slot < Constants::ChallengesPerStage; ++slot)
    {
        m_playerProfile->SetValue(ProfileKeys::RunChallengeComplete(slot), 0);
        m_playerProfile->SetValue(ProfileKeys::RunChallengeProgress(slot), 0);
        m_playerProfile->SetValue(ProfileKeys::RunChallengeTarget(slot), 1);
    }
    if (m_currentMode == GameMode::Daily)
        InitDailyModeChallenges();
    else if (m_currentMode == GameMode::Story)
        InitStoryModeChallenges();
}

void ChallengeManager::InitStoryModeChallenges()
{
    const LevelDefinitionHeader& level = *GameContext::Instance()->WorldManager->m_levelDefinitionHeader;
    auto ids = m_eliteMode ? level.m_challengesElite : level.m_challenges;
    m_stageIndex = m_playerProfile->GetValue(ProfileKeys::RunStageChapterIndex).ToInt32();
    for (int slot = 0; slot < Constants::ChallengesPerStage; ++slot)
    {
        const bool done = Chapter().IsChallengeComplete(m_stageIndex, slot, m_eliteMode);
        m_playerProfile->SetValue(ProfileKeys::RunChallengePrevComplete(slot), done);
        if (done)
            ids[static_cast<size_t>(slot)] = -1;
    }
    InitChallenges(ids);
}

void ChallengeManager::InitChallenges(std::span<const int> challengeIds)
{
    m_currentChallenges.clear();
    std::vector<ChallengeDefinition>& definitions = m_challengeDefinitions->m_challenges;
    for (const int id : challengeIds)
    {
        const auto definition = std::ranges::find(definitions, id, &ChallengeDefinition::m_index);
        if (id < 0)
            m_currentChallenges.emplace_back();
        else if (definition != definitions.end())
            AddChallenge(*definition);
        else
            engine::Log::Error("Challenge with index: " + std::to_string(id) + " not found");
    }
    JudgeNewChallenges();
}

void ChallengeManager::InitDailyModeChallenges()
{
    const int reached = GoalsReached();
    if (reached >= Constants::DailyModePrizesPerDay)
    {
        if (m_playerProfile->GetValue(ProfileKeys::RunDailyModeKills).ToBoolean())
        {
            m_hud->SetTargetKillCount(0, reached);
            m_hud->SetKillCount(0);
        }
        else
        {
            m_hud->SetTargetDistance(0, reached);
            m_hud->SetDistance(0.0f);
        }
        return;
    }
    DailyModeDefinition* today = DailyModeDefinitions::DayOfRun();
    if (!today)
        return;
    for (size_t goal = static_cast<size_t>(reached); goal < today->m_goalData.size(); ++goal)
    {
        ChallengeDefinition& definition = today->m_goalData[goal];
        definition.m_target =
            definition.m_action == Challenge::Action::KILL ? Challenge::Target::ZOMBIE : Challenge::Target::NONE;
        AddChallenge(definition);
    }
    JudgeNewChallenges();
    if (static_cast<size_t>(reached) < today->m_goalData.size())
        ShowFirstGoal(today->m_goalData[static_cast<size_t>(reached)]);
}

void ChallengeManager::ShowFirstGoal(const ChallengeDefinition& goal) const
{
    if (goal.m_action == Challenge::Action::DISTANCE)
    {
        m_hud->SetTargetDistance(goal.m_count, GoalsReached());
        m_hud->SetDistance(0.0f);
    }
    else if (goal.m_action == Challenge::Action::KILL)
    {
        m_hud->SetTargetKillCount(goal.m_repetitions, GoalsReached());
        m_hud->SetKillCount(0);
    }
}

void ChallengeManager::AddChallenge(ChallengeDefinition& definition)
{
    std::unique_ptr<Challenge> challenge = Challenge::Create(definition);
    if (!challenge)
        return;
    challenge->Init(*this, {m_playerAttack, m_playerMovement, m_weaponCrateManager, m_playerCollisionHandler});
    m_currentChallenges.push_back(std::move(challenge));
}

void ChallengeManager::JudgeNewChallenges()
{
    for (const auto& challenge : m_currentChallenges)
        if (challenge)
            challenge->UpdateChallengeComplete(false);
}

// During the run

void ChallengeManager::OnUpdate()
{
    for (const auto& challenge : m_currentChallenges)
        if (challenge)
            challenge->Update();
}

void ChallengeManager::OnChallengeCompleted(const Challenge& challenge)
{
    if (m_currentMode == GameMode::Daily)
    {
        GameContext::Instance()->ZombieManager->SetupDifficultyMultipliers();
        ShowNextGoal(challenge);
    }
    else if (m_currentMode == GameMode::Story && challenge.ChallengeDefinition().m_action != Challenge::Action::SURVIVE)
        m_hud->ShowChallengeComplete(challenge.ChallengeDefinition());
}

void ChallengeManager::ShowNextGoal(const Challenge& reached) const
{
    const auto found = std::ranges::find(m_currentChallenges, &reached, &std::unique_ptr<Challenge>::get);
    if (found == m_currentChallenges.end())
        return;
    const bool countsKills = reached.ChallengeDefinition().m_action == Challenge::Action::KILL;
    const auto next = found + 1;
    if (next == m_currentChallenges.end())
    {
        if (countsKills)
            m_hud->SetTargetKillCount(0, Constants::DailyModePrizesPerDay);
        else
            m_hud->SetTargetDistance(0, Constants::DailyModePrizesPerDay);
        return;
    }
    const ChallengeDefinition& goal = (*next)->ChallengeDefinition();
    const int goalsReached = GoalsReached() + static_cast<int>(next - m_currentChallenges.begin());
    if (!countsKills)
    {
        m_hud->SetTargetDistance(goal.m_count, goalsReached);
        return;
    }
    m_hud->SetTargetKillCount(goal.m_repetitions, goalsReached);
    m_hud->SetKillCount(static_cast<int>(m_playerStats->GetCurrentRunStat(ProfileKeys::StatZombiesKilled)));
}

int ChallengeManager::GetNumOfChallengesComplete() const
{
    return static_cast<int>(std::ranges::count_if(
        m_currentChallenges, [](const auto& challenge) { return challenge && challenge->Completions() > 0; }));
}

// The end

void ChallengeManager::OnRunOver(bool playerSurvived)
{
    const KeyValueStorage::OneFlush resultsAndPrizes;
    if (m_currentMode == GameMode::Event && !GameContext::Instance()->SurvivalEventManager->GetNextEventStage())
        engine::Log::Error("Event stage definition was null, using score multiplier of 1");
    std::vector<int> stars;
    for (int slot = 0; slot < static_cast<int>(m_currentChallenges.size()); ++slot)
        if (const auto& challenge = m_currentChallenges[static_cast<size_t>(slot)];
            challenge && RecordResult(*challenge, slot, playerSurvived))
            stars.push_back(slot);
    m_currentChallenges.clear();
    m_playerProfile->SetValue(ProfileKeys::RunChallengeBonusPoints, 0);
    for (const int slot : stars)
        m_challengeRewardDefinition->ApplySingleReward(m_playerProfile->GetValue(ProfileKeys::RunStageIndex).ToInt32(),
                                                       slot, m_eliteMode);
    if (m_currentMode == GameMode::Story)
        NoteWhatStarsOpened();
    m_playerProfile->Flush();
    CloudSaveManager::Save();
}

bool ChallengeManager::RecordResult(Challenge& challenge, int slot, bool playerSurvived) const
{
    challenge.OnRunOver(playerSurvived);
    if (playerSurvived)
        challenge.UpdateChallengeComplete(true);
    const bool isStar = challenge.Completions() > 0 && m_currentMode == GameMode::Story && playerSurvived;
    const bool isGoal = challenge.Completions() > 0 && m_currentMode == GameMode::Daily;
    if (isStar)
    {
        Chapter().SetChallengeComplete(m_stageIndex, slot, m_eliteMode);
        OnStageChallengeCompleted.Raise(m_stageIndex, m_eliteMode);
    }
    if (isStar || isGoal)
        m_playerProfile->SetValue(ProfileKeys::RunChallengeComplete(slot), challenge.Completions());
    if (isGoal)
        RewardGoal();
    m_playerProfile->SetValue(ProfileKeys::RunChallengeProgress(slot), challenge.ProgressInTime());
    m_playerProfile->SetValue(ProfileKeys::RunChallengeTarget(slot), challenge.ChallengeDefinition().m_repetitions);
    return isStar;
}

void ChallengeManager::NoteWhatStarsOpened() const
{
    const int stars = Utils::GetStarsEarnt();
    if (Chapter().DidUnlockEliteMode(stars))
        m_playerProfile->SetValue(ProfileKeys::UIEliteChapterUnlocked,
                                  m_playerProfile->GetValue(ProfileKeys::RunChapterIndex));
    const PlayerProfile::StageChallenges story = m_playerProfile->GetTotalNumStageChallengesCompleted();
    const int completed = m_eliteMode ? story.eliteCompleted : story.completed;
    if (completed >= story.total && completed - stars < story.total)
    {
        const StoryStage last = StoryStage::Final();
        m_playerProfile->SetValue(ProfileKeys::UIEndingUnlocked,
                                  m_playerProfile->GetEndingCutsceneNum(last.chapter, last.stage));
    }
}

/// The prizes are those of the day's goals, in their order, whichever run reached them.
void ChallengeManager::RewardGoal() const
{
    const auto prize = DailyModeDefinitions::DayOfRun()->GetPrize(GoalsReached());
    m_playerProfile->IncrementValue(ProfileKeys::DailyModeGoalsEarned, 1, IncrementContext::NotRelevant);
    m_playerProfile->IncrementValue(ProfileKeys::DailyModeProgress, 1, IncrementContext::NotRelevant);
    // What skins count. Taken from all goals, as saves from before it was kept have none.
    m_playerProfile->SetValue(ProfileKeys::DailyModeWeeklyFinishedTotal,
                              m_playerProfile->GetValue(ProfileKeys::DailyModeGoalsEarned).ToInt32());
    if (prize)
        prize->AddToProfile(IncrementContext::DailyPrize);
    if (const auto& skins = GameContext::Instance()->WeaponSkinsManager)
        skins->OnWeeklyGoalAchieved();
}

// For the developer menus

void ChallengeManager::DebugCompleteChallenge(int index)
{
    if (m_currentMode == GameMode::Daily)
        return DebugCompleteDailyChallenge();
    for (int slot = 0; slot < std::ssize(m_currentChallenges); ++slot)
    {
        std::unique_ptr<Challenge>& challenge = m_currentChallenges[static_cast<size_t>(slot)];
        if (!challenge || (index != -1 && index != slot))
            continue;
        Chapter().SetChallengeComplete(m_stageIndex, slot, m_eliteMode);
        m_playerProfile->SetValue(ProfileKeys::RunChallengeComplete(slot), 1);
        ++m_debugChallengesComplete;
        challenge.reset();
        m_playerProfile->Flush();
    }
}

void ChallengeManager::DebugCompleteDailyChallenge()
{
    const auto open = std::ranges::find_if(
        m_currentChallenges, [](const auto& challenge) { return !challenge || challenge->Completions() < 1; });
    if (m_currentMode != GameMode::Daily || open == m_currentChallenges.end() || !*open)
        return;
    Challenge& challenge = **open;
    const ChallengeDefinition& goal = challenge.ChallengeDefinition();
    const Challenge::Action counted = DailyModeDefinitions::DayOfRun()->m_goalData.front().m_action;
    if (counted == Challenge::Action::KILL)
    {
        challenge.IncrementProgress(goal.m_repetitions - challenge.Progress());
        const auto kills = static_cast<int>(m_playerStats->GetCurrentRunStat(ProfileKeys::StatZombiesKilled));
        if (kills < goal.m_repetitions)
            m_playerStats->DebugKillZombies(goal.m_repetitions - kills);
    }
    else if (counted == Challenge::Action::DISTANCE)
    {
        challenge.IncrementProgress(goal.m_count - challenge.Progress());
        const float missing = static_cast<float>(goal.m_count) - m_playerMovement->Transform().Position().z;
        if (missing > 0.0f)
            m_gameModeManager->SetDebugExtraDistance(missing);
    }
}

// What the profile knows

int ChallengeManager::GoalsReached() const
{
    return m_playerProfile->GetValue(ProfileKeys::DailyModeProgress).ToInt32();
}

ChapterProgress& ChallengeManager::Chapter() const
{
    const int chapter = m_playerProfile->GetValue(ProfileKeys::RunChapterIndex).ToInt32();
    return m_playerProfile->ChapterProgress()[static_cast<size_t>(std::max(chapter, 0))];
}
