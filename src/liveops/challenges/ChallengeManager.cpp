#include "liveops/challenges/ChallengeManager.h"

#include "content/GameBalancingManager.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "liveops/challenges/Challenge.h"
#include "online/CloudSaveManager.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerDeath.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/PlayerStats.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponCrateManager.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using namespace ProfileKeys;

namespace
{

constexpr int GoalsPerDay = 3;

/// The definition itself: some challenges write into it.
template <typename Definition>
Definition* Find(std::vector<Definition>& definitions, int index, int Definition::* indexOf)
{
    const auto found = std::ranges::find(definitions, index, indexOf);
    return found != definitions.end() ? &*found : nullptr;
}

} // namespace

void ChallengeManager::Describe(engine::TypeBuilder<ChallengeManager>& type)
{
    type.Field("m_challengeDefinitions", &ChallengeManager::m_challengeDefinitions)
        .Field("m_challengeRewardDefinition", &ChallengeManager::m_challengeRewardDefinition)
        .Field("m_gameModeManager", &ChallengeManager::m_gameModeManager)
        .Field("m_playerDeath", &ChallengeManager::m_playerDeath)
        .Field("m_playerAttack", &ChallengeManager::m_playerAttack)
        .Field("m_playerMovement", &ChallengeManager::m_playerMovement)
        .Field("m_playerCollisionHandler", &ChallengeManager::m_playerCollisionHandler)
        .Field("m_hud", &ChallengeManager::m_hud)
        .Field("m_playerStats", &ChallengeManager::m_playerStats);
}

ChallengeManager::ChallengeManager() = default;
ChallengeManager::~ChallengeManager() = default;

// Before the run

void ChallengeManager::Init()
{
    m_gameModeManager->OnRunCompleted.Add(this, [this] { OnRunOver(true); });
    m_playerDeath->OnPlayerDeath.Add(this, [this](auto...) { OnRunOver(false); });
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    m_currentMode = m_playerProfile->GetCurrentGameMode();
    m_eliteMode = m_playerProfile->GetValue(RunPlayingEliteMode).ToBoolean();
    for (int slot = 0; slot < Constants::ChallengesPerStage; ++slot)
    {
        m_playerProfile->SetValue(RunChallengeComplete(slot), 0);
        m_playerProfile->SetValue(RunChallengeProgress(slot), 0);
        m_playerProfile->SetValue(RunChallengeTarget(slot), 1);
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
    m_stageIndex = m_playerProfile->GetValue(RunStageChapterIndex).ToInt32();
    for (int slot = 0; slot < Constants::ChallengesPerStage; ++slot)
    {
        const bool done = Chapter().IsChallengeComplete(m_stageIndex, slot, m_eliteMode);
        m_playerProfile->SetValue(RunChallengePrevComplete(slot), done);
        if (done)
            ids[static_cast<size_t>(slot)] = -1;
    }
    InitChallenges(ids);
}

void ChallengeManager::InitChallenges(std::span<const int> challengeIds)
{
    m_currentChallenges.clear();
    for (const int id : challengeIds)
    {
        if (id < 0)
            m_currentChallenges.emplace_back();
        else if (auto* definition = Find(m_challengeDefinitions->m_challenges, id, &ChallengeDefinition::m_index))
            AddChallenge(*definition);
        else
            engine::Log::Error("Challenge with index: " + std::to_string(id) + " not found");
    }
}

void ChallengeManager::InitDailyModeChallenges()
{
    const int reached = GoalsReached();
    if (reached >= GoalsPerDay)
    {
        if (m_playerProfile->GetValue(RunDailyModeKills).ToBoolean())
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
    DailyModeDefinition* today = Today();
    if (!today)
        return;
    for (size_t goal = static_cast<size_t>(reached); goal < today->m_goalData.size(); ++goal)
    {
        ChallengeDefinition& definition = today->m_goalData[goal];
        definition.m_target =
            definition.m_action == Challenge::Action::KILL ? Challenge::Target::ZOMBIE : Challenge::Target::NONE;
        AddChallenge(definition);
    }
    if (m_currentChallenges.empty())
        return;
    const ChallengeDefinition& next = m_currentChallenges.front()->ChallengeDefinition();
    if (next.m_action == Challenge::Action::DISTANCE)
    {
        m_hud->SetTargetDistance(next.m_count, reached);
        m_hud->SetDistance(0.0f);
    }
    else if (next.m_action == Challenge::Action::KILL)
    {
        m_hud->SetTargetKillCount(next.m_repetitions, reached);
        m_hud->SetKillCount(0);
    }
}

void ChallengeManager::AddChallenge(ChallengeDefinition& definition)
{
    std::unique_ptr<Challenge> challenge = Challenge::Create(definition);
    if (!challenge)
        return;
    challenge->Init(*this, {m_playerAttack, m_playerMovement, GameContext::Instance()->WeaponCrateManager,
                            m_playerCollisionHandler});
    m_currentChallenges.push_back(std::move(challenge));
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
            m_hud->SetTargetKillCount(0, GoalsPerDay);
        else
            m_hud->SetTargetDistance(0, GoalsPerDay);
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
    m_hud->SetKillCount(static_cast<int>(m_playerStats->GetCurrentRunStat(StatZombiesKilled)));
}

int ChallengeManager::GetNumOfChallengesComplete() const
{
    return static_cast<int>(std::ranges::count_if(
        m_currentChallenges, [](const auto& challenge) { return challenge && challenge->Completions() == 1; }));
}

// The end

void ChallengeManager::OnRunOver(bool playerSurvived)
{
    std::vector<int> stars;
    for (int slot = 0; slot < static_cast<int>(m_currentChallenges.size()); ++slot)
    {
        Challenge* challenge = m_currentChallenges[static_cast<size_t>(slot)].get();
        if (!challenge)
            continue;
        challenge->OnRunOver(playerSurvived);
        if (playerSurvived)
            challenge->UpdateChallengeComplete(true);
        const bool isDaily = m_currentMode == GameMode::Daily;
        if (challenge->Completions() > 0 && (playerSurvived || isDaily))
        {
            m_playerProfile->SetValue(RunChallengeComplete(slot), challenge->Completions());
            if (isDaily)
                RewardGoal();
            else
                stars.push_back(slot);
        }
        m_playerProfile->SetValue(RunChallengeProgress(slot), challenge->Progress());
        m_playerProfile->SetValue(RunChallengeTarget(slot), challenge->ChallengeDefinition().m_repetitions);
    }
    m_currentChallenges.clear();
    m_playerProfile->SetValue(RunChallengeBonusPoints, 0);
    for (const int slot : stars)
    {
        Chapter().SetChallengeComplete(m_stageIndex, slot, m_eliteMode);
        OnStageChallengeCompleted.Raise(m_stageIndex, m_eliteMode);
        m_challengeRewardDefinition->ApplySingleReward(m_playerProfile->GetValue(RunStageIndex).ToInt32(), slot,
                                                       m_eliteMode);
    }
    m_playerProfile->Flush();
    CloudSaveManager::Save();
}

/// The prizes are those of the day's goals, in their order, whichever run reached them.
void ChallengeManager::RewardGoal() const
{
    const auto goal = static_cast<size_t>(GoalsReached());
    m_playerProfile->IncrementValue(DailyModeGoalsEarned, 1, IncrementContext::NotRelevant);
    m_playerProfile->IncrementValue(DailyModeProgress, 1, IncrementContext::NotRelevant);
    const DailyModeDefinition* today = Today();
    if (!today || goal >= today->m_completionPrizes.size() || !today->m_completionPrizes[goal])
        return;
    const Prize& prize = *today->m_completionPrizes[goal];
    if (prize.m_type != PrizeType::WeaponPart || prize.m_prizeData >= 0)
    {
        prize.AddToProfile(IncrementContext::DailyPrize);
        return;
    }
    Prize parts = prize;
    parts.m_prizeData = m_playerProfile->GetValue(DailyModePrizeWeaponPartIndex).ToInt32();
    parts.AddToProfile(IncrementContext::DailyPrize);
}

// What the profile knows

DailyModeDefinition* ChallengeManager::Today() const
{
    return Find(GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions,
                m_playerProfile->GetValue(RunDailyModeIndex).ToInt32(), &DailyModeDefinition::m_Index);
}

int ChallengeManager::GoalsReached() const
{
    return m_playerProfile->GetValue(DailyModeProgress).ToInt32();
}

ChapterProgress& ChallengeManager::Chapter() const
{
    const int chapter = m_playerProfile->GetValue(RunChapterIndex).ToInt32();
    return m_playerProfile->ChapterProgress()[static_cast<size_t>(std::max(chapter, 0))];
}
