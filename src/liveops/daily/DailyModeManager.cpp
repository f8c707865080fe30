#include "liveops/daily/DailyModeManager.h"

#include "content/GameBalancingManager.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/economy/JsonReads.h"
#include "core/log/Log2.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/requests/OnlineRequests.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/daily/DailyCarnagePercentileUI.h"
#include "screens/daily/DailyEndedPopup.h"

#include <algorithm>

using Brenzo::Orbalt::Error;
using Brenzo::Orbalt::RequestStatus;
using Brenzo::Orbalt::Services::LimitedTimeEventService;
using Brenzo::Orbalt::Services::MessagingService;

namespace
{

constexpr std::string_view NewPlayersEvent = "NUFDailyCarnage"; // within the event's name, as the next two
constexpr std::string_view EverybodysEvent = "DailyCarnage";
constexpr std::string_view NewPlayers = "NUF";
constexpr int PastScores = 200;

template <typename... Arguments>
void Log(LogLevel level, std::string_view message, const Arguments&... arguments)
{
    Log2::Log(level, DailyModeManager::DodozererevUzuviruLogCategory, message, arguments...);
}

bool IsIn(const std::string& name, std::string_view part)
{
    return name.find(part) != std::string::npos;
}

/// Whether trying again later can help.
bool IsPassing(const RequestStatus& status)
{
    return status.OrbaltError == Error::ServiceUnavailable || status.OrbaltError == Error::Unknown ||
           status.OrbaltError == Error::HTTPUnhandled || status.OrbaltError == Error::OrbaltTimeOut;
}

/// Kills or metres, by the road on which it was reached.
int BestOfDay()
{
    const auto& days = GameContext::Instance()->BalancingManager->DailyModeDefinitions()->m_definitions;
    const std::string road = Game::Profile().GetValue(ProfileKeys::DailyModeLevelHeaderCache);
    const auto day = std::ranges::find(days, road, &DailyModeDefinition::m_stageHeaderName);
    return Game::Profile().GetValue(day != days.end() && day->CountsDistance() ? ProfileKeys::DailyModeDistanceHighScore
                                                                               : ProfileKeys::DailyModeKillsHighScore);
}

void LogFailure(LogLevel level, std::string_view what, int id, const std::optional<RequestStatus>& status)
{
    Log(level,
        "ERROR: Could not retrieve {0} data for event ID: {1} \nCannot access expired leaderboard for DailyEndPopup "
        "\nhttp: {2}\nOrbalt: {3}",
        what, id, status ? status->HttpStatusCode : RequestStatus::NoHttpStatus,
        base::EnumToText(status ? status->OrbaltError : Error::Unknown));
}

} // namespace

void DailyModeManager::OnStart()
{
    OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
    // An event is known only after the message that names it.
    online.OnMessagesLoaded.Add(this, [this](const auto&) { GetDailyEvents(); });
    online.OnEventsLoaded.Add(this, [this](const auto&) { GetDailyEvents(); });
    m_lteService = online.GetService<LimitedTimeEventService>();
}

bool DailyModeManager::IsNUF()
{
    return Game::Profile().GetValue(ProfileKeys::DailyModeFirstDayActive);
}

const DailyModeManager::LeaderboardScore* DailyModeManager::PlayerScore() const
{
    return Leaderboard() ? Leaderboard()->PlayersScore() : nullptr;
}

const DailyModeManager::Scores* DailyModeManager::CurrentDailyLeaderboard() const
{
    return Leaderboard() ? &Leaderboard()->Scores() : nullptr;
}

void DailyModeManager::SetUseDebugTrack(bool use)
{
    m_useDebugTrack = use;
    GetDailyEvents();
    OnDebugLeaderboardToggled.Raise(use);
}

void DailyModeManager::GetDailyEvents()
{
    const OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
    const auto* messaging = online.GetService<MessagingService>();
    m_lteService = online.GetService<LimitedTimeEventService>();
    if (!messaging)
        return;
    for (const auto& message : messaging->AllMessages())
    {
        const std::string name = message->Data ? ReadText(*message->Data, "EventName", "") : std::string();
        if (!message->LinkedToEvent() || name.empty() || !m_lteService ||
            !m_lteService->CurrentEvents().Find(message->EventID))
            continue;
        if (IsNUF() && IsIn(name, NewPlayersEvent))
        {
            Log(LogLevel::Info, "Updating NUF Daily Leaderboard");
            UpdateLTEAndLeaderboard(m_nufEvent, m_nufLeaderboard, *message);
        }
        else if (!IsNUF() && IsIn(name, EverybodysEvent) && !IsIn(name, NewPlayers))
        {
            Log(LogLevel::Info, "Updating Normal Daily Leaderboard");
            UpdateLTEAndLeaderboard(m_normalEvent, m_normalLeaderboard, *message);
        }
    }
    OnEventsRefreshed.Raise();
    if (!m_cachedScoreUploadCoroutine.Running())
        m_cachedScoreUploadCoroutine = StartRoutine(UploadCachedScore());
}

void DailyModeManager::UpdateLTEAndLeaderboard(std::shared_ptr<LimitedTimeEvent>& event,
                                               std::shared_ptr<EventLeaderboard>& board, const Message& message)
{
    const std::shared_ptr<LimitedTimeEvent> found = *m_lteService->CurrentEvents().Find(message.EventID);
    if (ShouldEventBeReplaced(event.get(), found.get()))
    {
        Log(LogLevel::Info, "Replacing cached event {0} with {1}", event ? std::to_string(event->ID) : "(null)",
            found->ID);
        event = found;
        CheckForDailyEnded();
    }
    board = std::make_shared<EventLeaderboard>(event, MaxLeaderboardSize);
    StartRoutine(board->RefreshLeaderboards());
}

bool DailyModeManager::ShouldEventBeReplaced(const LimitedTimeEvent* cached, const LimitedTimeEvent* found) const
{
    return HasLeaderboardExpired(cached ? cached : Event().get()) || !cached != !found ||
           (cached && cached->ID != found->ID);
}

bool DailyModeManager::HasLeaderboardExpired(const LimitedTimeEvent* event)
{
    return event && !Utils::IsOffline() && Utils::GetServerTimeReliable() && event->EndTime() <= Utils::GetServerTime();
}

base::TimeSpan DailyModeManager::GetEventTimeRemaining() const
{
    if (!Event() || HasLeaderboardExpired())
        return {};
    return Event()->EndTime() - Utils::GetServerTime();
}

base::Decimal DailyModeManager::GetCurrentPlayerPercentile() const
{
    const Scores* scores = CurrentDailyLeaderboard();
    if (!scores || scores->empty())
    {
        Log(LogLevel::Error, "[DodozererevUzuviru] ERROR: Cannot determine player percentile. Leaderboard is null or "
                             "contains no scores.");
        return 0;
    }
    const LeaderboardScore* player = PlayerScore();
    if (!player)
    {
        Log(LogLevel::Error, "[DodozererevUzuviru] ERROR: Cannot determine player percentile. PlayersScore is null.");
        return 0;
    }
    const auto size = static_cast<int64_t>(scores->size());
    Log(LogLevel::Info, "[DodozererevUzuviru] Percentile: rank: {0} \t size: {1}", player->Rank, size);
    if (player->Rank == 1)
        return DailyCarnagePercentileUI::RankOneDecimalValue;
    return size <= MaxLeaderboardSize ? base::Decimal(player->Rank) / base::Decimal(size) : base::Decimal(0);
}

// The player's score

bool DailyModeManager::IsDayOfRunOver()
{
    const int day = Game::Profile().GetValue(ProfileKeys::DailyModeEpochDay);
    return day > 0 && day != Utils::GetCurrentDay(); // who never knew the day has run on the first one's road
}

void DailyModeManager::SubmitPlayerScore(int score, EventLeaderboard::Submitted callback)
{
    if (!Utils::IsOffline())
        StartRoutine(Submit(score, std::move(callback)));
}

engine::Routine DailyModeManager::Submit(int score, EventLeaderboard::Submitted callback)
{
    const auto event = Event();
    const auto board = Leaderboard();
    if (!event || !board)
        co_return;
    Game::Profile().SetValue(ProfileKeys::DailyModeLastLTEUsed, event->ID);
    Log(LogLevel::Info, "SCORE SUBMISSION: Event: {0} \t Score: {1}", event->ID, score);
    Log(LogLevel::Info, "SCORE SUBMISSION: IsNUF = {0}", IsNUF());
    co_await board->SubmitScore(event, score, std::move(callback));
}

/// What could not be handed in when it was reached.
engine::Routine DailyModeManager::UploadCachedScore()
{
    if (BestOfDay() <= 0 || Game::Profile().IsValueDefault(ProfileKeys::DailyModeDeviceTimeCache))
        co_return;
    if (!Event() || !Leaderboard())
    {
        Log(LogLevel::Info, "Aborting cached score upload - Event is null.");
        co_return;
    }
    const auto board = Leaderboard();
    board->InvalidateScoreCache();
    co_await board->RefreshPlayerScore();

    const int cached = BestOfDay(); // another day may have begun meanwhile
    const int64_t madeAt = Game::Profile().GetValue(ProfileKeys::DailyModeDeviceTimeCache);
    if (const auto& event = Event(); event && (cached <= 0 || IsDayOfRunOver() || event->StartTimeRaw == 0 ||
                                               madeAt < event->StartTime().ToUniversalTime().Ticks()))
    {
        Log(LogLevel::Info, "Cached score was recorded before the current event started. Score not submitted.");
        Game::Profile().ResetValueToDefault(ProfileKeys::DailyModeDeviceTimeCache);
        Game::Profile().Flush();
        co_return;
    }
    if (const LeaderboardScore* known = PlayerScore(); !known || known->Score != cached)
    {
        Log(LogLevel::Info, "Uploading cached score");
        SubmitPlayerScore(cached, &DailyModeManager::OnCacheSubmitted);
    }
    OnEventsRefreshed.Raise();
}

void DailyModeManager::OnCacheSubmitted(const LeaderboardSubmitResult* result)
{
    if (!result || (result->Error && IsPassing(*result->Error)))
        return;
    Game::Profile().ResetValueToDefault(ProfileKeys::DailyModeLevelHeaderCache);
    Game::Profile().ResetValueToDefault(ProfileKeys::DailyModeDeviceTimeCache);
    Game::Profile().Flush();
}

// The day before

int DailyModeManager::GetLastStoredLTEID()
{
    const auto game = GameContext::Instance();
    return game && game->PlayerProfile ? game->PlayerProfile->GetValue(ProfileKeys::DailyModeLastLTEUsed).ToInt32()
                                       : -1;
}

void DailyModeManager::ClearLastStoredLTEID()
{
    const auto game = GameContext::Instance();
    // Whoever is told late may have run today already, and wants to hear of that tomorrow.
    if (game && game->PlayerProfile && (!Event() || Event()->ID != GetLastStoredLTEID()))
    {
        game->PlayerProfile->ResetValueToDefault(ProfileKeys::DailyModeLastLTEUsed);
        game->PlayerProfile->Flush();
    }
    m_pastRewardResult.reset();
    m_pastTop3Scores.reset();
}

/// One that the backend has forgotten is forgotten here too.
void DailyModeManager::ForgetPlayer()
{
    StopRoutine(m_cachedScoreUploadCoroutine);
    m_normalEvent = m_nufEvent = nullptr;
    m_normalLeaderboard = m_nufLeaderboard = nullptr;
    m_pastRewardResult.reset();
    m_pastTop3Scores.reset();
    DailyEndedPopup::HasBeenSet = false;
}

std::shared_ptr<DailyModeManager::LimitedTimeEvent> DailyModeManager::GetLimitedTimeEvent(int id)
{
    if (!m_lteService)
        return nullptr;
    if (const auto* event = m_lteService->CurrentEvents().Find(id))
        return *event;
    ClearLastStoredLTEID();
    return nullptr;
}

void DailyModeManager::CheckForDailyEnded()
{
    const int stored = GetLastStoredLTEID();
    if (stored != -1 && (!Event() || Event()->ID != stored))
        StartRoutine(CheckForExpiredLeaderboard(stored));
    else
        Log(LogLevel::Info, "Skipping expired leaderboard check. Stored ID: {0}", stored);
}

engine::Routine DailyModeManager::CheckForExpiredLeaderboard(int id)
{
    Log(LogLevel::Info, "Checking for expired event with cached ID {0}", id);
    const auto past = GetLimitedTimeEvent(id);
    if (!past)
        co_return;
    const auto operation = m_lteService->GetRankedRewardData(*past);
    if (!operation)
        co_return;
    co_await operation;
    if (const auto& status = operation->Data().RequestResult;
        status && status->OrbaltError == Brenzo::Orbalt::Error::RewardNotValid) // the day was over before the run
    {
        ClearLastStoredLTEID();
        co_return Log(LogLevel::Info, "No score of the player is on the board of event {0}", id);
    }
    if (!operation->IsSuccessful())
        co_return LogFailure(LogLevel::Error, "reward", id, operation->Data().RequestResult);
    if (!past->Leaderboards || past->Leaderboards->empty())
        co_return Log(LogLevel::Warning,
                      "ERROR: Leaderboard data is null for event ID: {0} \nCannot access expired leaderboard for "
                      "DailyEndPopup",
                      id);
    Online::Leaderboards::GetLeaderboardRank query(past->Leaderboards->front().Name, PastScores,
                                                   Online::Leaderboards::ScoreRequestType::All, false, false);
    co_await query.Run();
    if (!query.IsSuccessful)
        co_return LogFailure(LogLevel::Warning, "leaderboard", id, std::nullopt);

    SetPastResult(operation->Data(), std::move(query.Scores));
}

void DailyModeManager::SetPastResult(RankedRewardResult result, Scores scores)
{
    m_pastRewardResult = std::move(result);
    m_pastTop3Scores = std::move(scores);
    DailyEndedPopup::HasBeenSet = true;
    Log(LogLevel::Info, "DailyEndedPopup set.");
}
