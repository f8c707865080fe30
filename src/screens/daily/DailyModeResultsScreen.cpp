#include "screens/daily/DailyModeResultsScreen.h"

#include "content/GameBalancingManager.h"
#include "content/colours/MasterColourItem.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Slider.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/DailyModeManager.h"
#include "online/CloudSaveManager.h"
#include "online/GameClock.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "profile/prizes/RewardsManager.h"
#include "screens/armory/ArmoryParts.h"
#include "screens/daily/DailyCarnagePercentileUI.h"
#include "screens/daily/DailyModeScreen.h"
#include "screens/daily/DailyTexts.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/PrizeIconUI.h"
#include "screens/rewards/RewardParts.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"

#include <algorithm>
#include <cmath>
#include <limits>

using ArmoryParts::Show;
using engine::Routine;

namespace
{

constexpr int RankWithoutScore = 50;
constexpr int LeftFromHud = 2; // see ProfileKeys::RunResult
constexpr int NoMoreTargets = std::numeric_limits<int>::max();
constexpr float PartsBarSeconds = 1.0f;

constexpr std::string_view Increment = "Increment"; // set by clips, taken back here
constexpr std::string_view CurrencyMayChange = "UpdateCurrency";

bool IsGold(const Prize& prize)
{
    return prize.m_type == PrizeType::PremiumCurrency;
}

/// What the backend says, else the definitions.
float BonusPercentage()
{
    const auto game = GameContext::Instance();
    const auto remote = game->RemoteDailyResultsBonusOverride;
    const float fromBackend = remote ? remote->GetBonusPercentageOverride() : RemoteDailyResultsBonusOverride::None;
    return fromBackend >= 0.0f ? fromBackend : game->BalancingManager->DailyModeDefinitions()->m_bonusPercentage;
}

} // namespace

void DailyModeResultsScreen::PrizeUI::Describe(engine::TypeBuilder<PrizeUI>& type)
{
    type.Field("Group", &PrizeUI::Group)
        .Field("Animator", &PrizeUI::Animator)
        .Field("Icon", &PrizeUI::Icon)
        .Field("Quantity", &PrizeUI::Quantity)
        .Field("Description", &PrizeUI::Description)
        .Field("EarnedNode", &PrizeUI::EarnedNode)
        .Field("IncreasedPercentText", &PrizeUI::IncreasedPercentText)
        .Field("Marker", &PrizeUI::Marker)
        .Field("ChallengeDescription", &PrizeUI::ChallengeDescription);
}

void DailyModeResultsScreen::Describe(engine::TypeBuilder<DailyModeResultsScreen>& type)
{
    using Screen = DailyModeResultsScreen;
    type.Field("m_runResultText", &Screen::m_runResultText)
        .Field("m_prizes", &Screen::m_prizes)
        .Field("m_progressSlider", &Screen::m_progressSlider)
        .Field("m_resultsLerpSpeedKills", &Screen::m_resultsLerpSpeedKills)
        .Field("m_resultsLerpSpeedDistance", &Screen::m_resultsLerpSpeedDistance)
        .Field("m_awardKillsText", &Screen::m_awardKillsText)
        .Field("m_prizeGachaItem", &Screen::m_prizeGachaItem)
        .Field("m_premiumCurrencyText", &Screen::m_premiumCurrencyText)
        .Field("m_premiumCurrencyEffects", &Screen::m_premiumCurrencyEffects)
        .Field("m_prizeObject", &Screen::m_prizeObject)
        .Field("m_comeBackTextObject", &Screen::m_comeBackTextObject)
        .Field("m_comeBackText", &Screen::m_comeBackText)
        .Field("m_skipHitArea", &Screen::m_skipHitArea)
        .Field("m_leaderboardReveal", &Screen::m_leaderboardReveal)
        .Field("m_animator", &Screen::m_animator)
        .Field("m_newBestStateRules", &Screen::m_newBestStateRules)
        .Field("m_goalTypeStateRules", &Screen::m_goalTypeStateRules)
        .Field("m_percentileUIItem", &Screen::m_percentileUIItem)
        .Method("NextOnClick", &Screen::NextOnClick)
        .Method("SkipOnClick", &Screen::SkipOnClick)
        .Method("ShowingPrize", &Screen::ShowingPrize)
        .Method("OnPrizeAwarded", &Screen::OnPrizeAwarded)
        .Method("TriggerAudio", &Screen::TriggerAudioNumbered)
        .Method("ShowNewBestBadge", &Screen::ShowNewBestBadge)
        .Method("LerpScore", &Screen::LerpScore);
}

void DailyModeResultsScreen::OnScreenEnter()
{
    Log2::Log(LogLevel::Info, Log2::Core, "DailyModeResultsScreen OnScreenEnter Start");
    UIScreen::OnScreenEnter();
    m_animator->SetBool("Online", false);
    const auto* ranked = DailyModeManager::Instance()->PlayerScore();
    m_oldCachedRank = ranked ? static_cast<int>(ranked->Rank) : RankWithoutScore;
    m_isNewBest = m_allRewardsUnlocked = m_isNextDay = false;
    m_day = DailyModeDefinitions::DayOfRun();
    if (!m_day) // other balance data came while the player ran
        return NextOnClick();

    PlayerProfile& profile = *m_playerProfile;
    profile.SetValue(ProfileKeys::DailyModeRunCompleted,
                     profile.GetValue(ProfileKeys::RunResult).ToInt32() != LeftFromHud);
    m_goalTypeStateRules->ApplyRulesWithTag(m_day->m_isZQ1Mode || m_day->CountsDistance() ? "Distance" : "Kills");
    UpdateRuleSet();
    const int initial = profile.GetValue(ProfileKeys::DailyModePrevProgress);
    const int progress = profile.GetValue(ProfileKeys::DailyModeProgress);
    GameContext::Instance()->RewardsManager->OnDailyRunCompleted.Raise(progress);

    m_prevPremiumCurrency = m_currencyHandler->Get(CurrencyType::Premium);
    for (int goal = initial; goal < progress; ++goal)
        if (const auto prize = m_day->GetPrize(goal); prize && IsGold(*prize))
            m_prevPremiumCurrency -= prize->m_quantity;
    ShowCurrency();

    const int score = TakeScore();
    StartRoutine(CountUp(score, 0, initial, initial, progress));
    const bool isDone = initial >= static_cast<int>(m_prizes.size());
    m_prizeObject->SetActive(!isDone);
    Show(m_progressSlider, !isDone);
    m_comeBackTextObject->SetActive(isDone);
    if (isDone)
        RefreshComeBackText();
    ShowGoals(initial, progress);
}

void DailyModeResultsScreen::NextOnClick()
{
    m_playerProfile->ResetEndOfRunValues();
    CloudSaveManager::Save();
    Trigger("ExitOnClick");
}

// Score and best

int DailyModeResultsScreen::TakeScore()
{
    using enum ChallengeDefinition::ChallengeAction;
    PlayerProfile& profile = *m_playerProfile;
    if (m_day->m_goalData.empty() || m_day->m_goalData.front().m_action != KILL)
    {
        const int distance = profile.GetValue(ProfileKeys::RunDistanceRun);
        if (TakeBest(ProfileKeys::DailyModeDistanceHighScore, distance))
            Submit(distance);
        return distance;
    }
    const int kills =
        profile.HasKey(ProfileKeys::RunZombiesKilled) ? profile.GetValue(ProfileKeys::RunZombiesKilled).ToInt32() : 0;
    if (TakeBest(ProfileKeys::DailyModeKillsHighScore, kills))
        Submit(kills);
    return kills;
}

bool DailyModeResultsScreen::TakeBest(std::string_view key, int score)
{
    if (m_playerProfile->GetValue(key).ToInt32() >= score)
        return false;
    m_playerProfile->SetValue(key, score);
    return true;
}

/// Without a connection it is handed in later.
void DailyModeResultsScreen::Submit(int score)
{
    m_isNewBest = true;
    if (DailyModeManager::IsDayOfRunOver())
        return;
    const base::DateTime now = engine::Time::UtcNow();
    Log2::Log(LogLevel::Info, DailyModeManager::DodozererevUzuviruLogCategory, "Caching DateTime: {0}", now);
    m_playerProfile->SetValue(ProfileKeys::DailyModeDeviceTimeCache, now.Ticks());
    m_playerProfile->SetValue(ProfileKeys::DailyModeLevelHeaderCache, m_day->m_stageHeaderName);
    m_playerProfile->Flush();
    DailyModeManager::Instance()->SubmitPlayerScore(
        score, [screen = engine::Ref<DailyModeResultsScreen>(this)](const auto* result) {
            if (screen)
                screen->OnScoreSubmitted(result);
        });
}

void DailyModeResultsScreen::OnScoreSubmitted(const EventLeaderboard::LeaderboardSubmitResult* result)
{
    if (!result || result->Error || result->Submissions.empty())
        return;
    const auto& submission = result->Submissions.front();
    m_animator->SetBool("Online", true);
    m_leaderboardReveal->Populate(submission.HighestScore, m_oldCachedRank, 0);
    m_newHighRank = static_cast<int>(submission.Rank);
}

void DailyModeResultsScreen::LerpScore()
{
    m_leaderboardReveal->LerpRank(m_oldCachedRank, m_newHighRank);
}

// The count

/// Each goal that the score passes shows its prize, and then a count of its own goes on from there.
Routine DailyModeResultsScreen::CountUp(int score, int startScore, int initialGoal, int goal, int progress)
{
    ShowCount(startScore, initialGoal);
    m_animator->SetSpeed(1.0f);
    co_await engine::Until([this] { return m_animator->GetBool(Increment); });
    m_animator->SetBool(Increment, false);
    const int target = GetNextTarget(goal);
    const int end = std::min(score, target);
    EnterState(ScreenState::ShowingProgress);
    m_lerpSpeedModifier = 1.0f;
    const float speed = m_day->CountsDistance() ? m_resultsLerpSpeedDistance : m_resultsLerpSpeedKills;
    m_countSound = StartRoutine(Audio::LoopAudio(std::string(Audio::DailyRewardKillCount),
                                                 static_cast<float>(end - startScore) / speed,
                                                 Audio::DailyRewardCountIncrementInterval));
    int shown = startScore;
    for (auto timer = static_cast<float>(startScore); shown < end;)
    {
        co_await engine::NextFrame();
        timer += engine::Time::Delta() * speed / m_lerpSpeedModifier;
        shown = std::clamp(static_cast<int>(std::nearbyint(timer)), 0, end);
        ShowCount(shown, initialGoal);
    }
    StopRoutine(m_countSound);
    if (shown < target)
    {
        EndCount(progress);
        co_return;
    }

    const bool isLast = target == DailyTexts::Target(m_day->m_goalData.back());
    TriggerAudio(isLast ? DailyModeAudio::GoalAchievedFinal : DailyModeAudio::GoalAchieved);
    EnterState(ScreenState::ShowingGoal);
    m_animator->SetTrigger("AwardPrize");
    m_animator->SetTrigger("ScreenShake");
    ShowPrize(target, goal);
    co_await CountUp(score, shown, initialGoal, goal + 1, progress);
}

void DailyModeResultsScreen::ShowCount(int count, int initialGoal) const
{
    m_runResultText->SetText(StringUtils::FormatThousandSeperator(count));
    m_progressSlider->SetValue(GetGoalProgress(static_cast<float>(count), initialGoal));
}

void DailyModeResultsScreen::EndCount(int progress)
{
    m_currentScreenState = ScreenState::End;
    m_animator->SetTrigger("ScreenShake");
    m_animator->SetTrigger("ShowExit");
    m_skipHitArea->SetActive(false);
    TriggerAudio(DailyModeAudio::EndOfCountUp);
    if (progress < static_cast<int>(m_prizes.size()))
        return;
    m_allRewardsUnlocked = true;
    UpdateRuleSet();
    RefreshComeBackText();
}

/// Goals lie evenly along the bar; those reached before the run share the first stretch.
float DailyModeResultsScreen::GetGoalProgress(float score, int initialGoal) const
{
    const auto& goals = m_day->m_goalData;
    const auto number = static_cast<float>(goals.size());
    if (static_cast<size_t>(initialGoal) >= goals.size())
        return 1.0f;
    float value = 0.0f;
    float previous = 0.0f;
    float width = std::clamp(static_cast<float>(initialGoal + 1) / number, 0.0f, 1.0f);
    for (auto goal = goals.begin() + initialGoal; goal != goals.end(); ++goal, width = 1.0f / number)
    {
        const auto target = static_cast<float>(DailyTexts::Target(*goal));
        if (target <= previous)
            continue;
        if (score < target)
            return value + width * (score - previous) / (target - previous);
        value += width;
        previous = target;
    }
    return 1.0f;
}

int DailyModeResultsScreen::GetNextTarget(int goal) const
{
    const auto index = static_cast<size_t>(goal);
    return index < m_day->m_goalData.size() ? DailyTexts::Target(m_day->m_goalData[index]) : NoMoreTargets;
}

void DailyModeResultsScreen::EnterState(ScreenState state)
{
    m_currentScreenState = state;
    m_skipHitArea->SetActive(true);
    m_skipping = false;
}

void DailyModeResultsScreen::SkipOnClick()
{
    if (m_currentScreenState == ScreenState::ShowingProgress)
        m_lerpSpeedModifier = SKIP_LERP_SPEED;
    else if (m_currentScreenState != ScreenState::End)
        m_animator->SetSpeed(SKIP_ANIM_SPEED);
    m_skipping = true;
    m_skipHitArea->SetActive(false);
}

// Prizes

void DailyModeResultsScreen::ShowGoals(int initial, int progress) const
{
    const float bonus = BonusPercentage();
    for (int i = 0; const PrizeUI& place : m_prizes)
    {
        const int goal = i++;
        const std::shared_ptr<const Prize> prize = m_day->GetPrize(goal);
        const bool isOpen = goal >= initial && static_cast<size_t>(goal) < m_day->m_goalData.size() && prize;
        Show(place.Group, isOpen);
        Show(place.Marker, isOpen);
        Show(place.ChallengeDescription, isOpen);
        if (!isOpen)
            continue;
        if (place.Icon)
            place.Icon->SetPrize(*prize);
        place.Quantity->SetText(StringUtils::Format("{0}", prize->m_quantity));
        RewardParts::Paint(place.Quantity->GetComponent<MasterColourItem>(),
                           IsGold(*prize) ? "PremiumCurrencyText" : "BodyText");
        place.ChallengeDescription->SetText(DailyTexts::TargetWithUnit(m_day->m_goalData[static_cast<size_t>(goal)]));
        Show(place.EarnedNode, goal < progress);
        if (place.Description)
            place.Description->SetText(DailyTexts::PrizeName(*prize));
        Show(place.IncreasedPercentText, bonus > 0.0f);
        if (place.IncreasedPercentText)
            place.IncreasedPercentText->SetText(StringUtils::Format("+{0}%", std::lround(bonus)));
    }
}

void DailyModeResultsScreen::ShowPrize(int target, int goal)
{
    m_awardKillsText->SetText(StringUtils::FormatThousandSeperator(target));
    m_prizeGoal = goal;
    m_prizeItem = m_day->GetPrize(goal);
    if (!m_prizeItem)
        return;
    m_prizeGachaItem->SetItem(*m_prizeItem, IncrementContext::ChapterUnlockPrize);
    if (IsGold(*m_prizeItem) || m_prizeItem->m_type == PrizeType::SoftCurrency)
        StartRoutine(UpdateCurrency(IsGold(*m_prizeItem) ? m_prizeItem->m_quantity : 0));
}

Routine DailyModeResultsScreen::UpdateCurrency(int gold)
{
    co_await engine::Until([this] { return m_animator->GetBool(CurrencyMayChange); });
    m_prevPremiumCurrency += gold;
    ShowCurrency();
    m_animator->SetBool(CurrencyMayChange, false);
}

void DailyModeResultsScreen::ShowCurrency() const
{
    m_premiumCurrencyText->SetText(CurrencyHandler::GetCurrencyString(m_prevPremiumCurrency, true));
}

void DailyModeResultsScreen::ShowingPrize()
{
    EnterState(ScreenState::ShowingPrize);
    m_animator->SetSpeed(1.0f);
}

void DailyModeResultsScreen::OnPrizeAwarded()
{
    if (!m_prizeItem || !m_day)
        return;
    if (m_prizeGoal == static_cast<int>(m_day->m_completionPrizes.size()) - 1)
        m_playerProfile->IncrementValue(ProfileKeys::StatsDailyModesComplete, 1, IncrementContext::NotRelevant);
    Show(m_premiumCurrencyEffects, IsGold(*m_prizeItem));
    if (m_prizeItem->m_type == PrizeType::SoftCurrency)
        TriggerAudio(DailyModeAudio::SwishRegular);
    else if (IsGold(*m_prizeItem))
    {
        TriggerAudio(DailyModeAudio::SwishPremium);
        if (m_skipping)
            ShowCurrency();
    }
    else if (m_prizeItem->m_type == PrizeType::WeaponPart)
        m_prizeGachaItem->StartRoutine(m_prizeGachaItem->AnimateProgressBar(
            m_prizeItem->GetGachaItem(), m_prizeItem->m_quantity, m_prizeItem->m_prizeData, PartsBarSeconds, 0));
}

void DailyModeResultsScreen::TriggerAudio(DailyModeAudio audio) const
{
    switch (audio)
    {
    case DailyModeAudio::Banner:
        return Audio::PlaySoundEvent(Audio::DailyRewardBannerDrop);
    case DailyModeAudio::GoalAchieved:
        return Audio::PlaySoundEvent(Audio::DailyRewardGoalAchieved);
    case DailyModeAudio::GoalAchievedFinal:
        return Audio::PlaySoundEvent(Audio::DailyRewardGoalAchievedFinal);
    case DailyModeAudio::CountUp:
        return;
    case DailyModeAudio::Prize:
        return m_prizeGachaItem->PlayItemAudio();
    case DailyModeAudio::SwishPremium:
        return Audio::PlaySoundEvent(Audio::DailyRewardSwishPremium);
    case DailyModeAudio::SwishRegular:
        return Audio::PlaySoundEvent(Audio::DailyRewardSwishRegular);
    case DailyModeAudio::Impact:
        return Audio::PlaySoundEvent(Audio::DailyRewardImpact);
    case DailyModeAudio::EndOfCountUp:
        return Audio::PlaySoundEvent(Audio::DailyRewardKillCountUpEnd);
    }
}

void DailyModeResultsScreen::UpdateRuleSet() const
{
    std::vector<std::string> tags{m_isNewBest ? "NewBest" : "NoNewBest"};
    if (m_allRewardsUnlocked)
        tags.emplace_back("AllRewards");
    m_newBestStateRules->ApplyRulesWithTag(tags);
}

// Until tomorrow

void DailyModeResultsScreen::OnUpdate()
{
    if (m_day)
        RefreshComeBackText();
}

void DailyModeResultsScreen::RefreshComeBackText()
{
    if (m_isNextDay || !m_comeBackTextObject->ActiveInHierarchy())
        return;
    // A run may have gone on past midnight.
    const int dayOfGoals = m_playerProfile->GetValue(ProfileKeys::DailyModeEpochDay);
    const bool isSameDay = Utils::GetServerTimeReliable() && Utils::GetServerDaysSinceEpoch() == dayOfGoals;
    const int left = isSameDay ? DailyModeScreen::GetTimeTillNextDay() : 0;
    m_isNextDay = left <= 0;
    const std::string time = Utils::ClockSign + Utils::GetTimeString(static_cast<float>(left));
    m_comeBackText->SetText(m_isNextDay ? Localisation::Translate("DAILY_NEW_REWARDS_AVAILABLE")
                                        : Localisation::TranslateWithParameter("COME_BACK_AGAIN_TOMORROW", time));
}
