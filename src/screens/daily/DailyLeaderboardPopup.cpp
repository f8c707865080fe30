#include "screens/daily/DailyLeaderboardPopup.h"

#include "core/log/Log2.h"
#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/DailyModeManager.h"
#include "online/GameClock.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "text/Localisation.h"
#include "text/SmartText.h"
#include "ui/widgets/states/UIStateRules.h"

#include <array>

namespace
{

constexpr size_t PodiumPlaces = 3;

void LogFault(std::string_view message)
{
    Log2::Log(LogLevel::Error, DailyModeManager::DodozererevUzuviruLogCategory, message);
}

/// Hides the place of a player who is not there.
void Fill(EventLeaderboardEntry& place, const Brenzo::Orbalt::Services::LeaderboardScore* score)
{
    place.GetObject()->SetActive(score);
    if (score)
        place.Init(*score);
}

} // namespace

void DailyLeaderboardPopup::Describe(engine::TypeBuilder<DailyLeaderboardPopup>& type)
{
    type.Field("m_templateEntry", &DailyLeaderboardPopup::m_templateEntry)
        .Field("m_listParent", &DailyLeaderboardPopup::m_listParent)
        .Field("m_firstPlace", &DailyLeaderboardPopup::m_firstPlace)
        .Field("m_secondPlace", &DailyLeaderboardPopup::m_secondPlace)
        .Field("m_thirdPlace", &DailyLeaderboardPopup::m_thirdPlace)
        .Field("m_playerEntry", &DailyLeaderboardPopup::m_playerEntry)
        .Field("m_uiStateRules", &DailyLeaderboardPopup::m_uiStateRules)
        .Field("m_timerText", &DailyLeaderboardPopup::m_timerText)
        .Field("m_nobodyNode", &DailyLeaderboardPopup::m_nobodyNode);
}

void DailyLeaderboardPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    RefreshTimer();
    Refresh();
}

void DailyLeaderboardPopup::OnFocusRegained()
{
    UIPopup::OnFocusRegained();
    Refresh();
}

void DailyLeaderboardPopup::Refresh()
{
    StopRoutine(m_loading);
    m_loading = StartRoutine(Load());
}

engine::Routine DailyLeaderboardPopup::Load()
{
    m_uiStateRules->ApplyRulesWithTag("Loading");
    DailyModeManager& competition = *DailyModeManager::Instance();
    if (const auto board = competition.Leaderboard())
    {
        board->InvalidateScoreCache();
        const engine::RoutineHandle reading = competition.StartRoutine(board->RefreshLeaderboardsPartitioned());
        co_await engine::Until([reading] { return !reading.Running(); });
    }
    const Scores* scores = competition.CurrentDailyLeaderboard();
    Populate(scores ? *scores : Scores());
}

/// A board on which nobody stands yet is as complete as any other.
void DailyLeaderboardPopup::Populate(const Scores& scores)
{
    m_templateEntry->GetObject()->SetActive(false);
    ShowPodium(scores);
    m_nobodyNode->SetActive(scores.empty());
    while (m_entries.size() < scores.size())
        m_entries.emplace_back(engine::Instantiate(*m_templateEntry->GetObject(), m_listParent.get())
                                   ->GetComponent<EventLeaderboardEntry>());
    for (size_t i = 0; i < m_entries.size(); ++i)
        Fill(*m_entries[i], i >= PodiumPlaces && i < scores.size() ? &scores[i] : nullptr);
    Fill(*m_playerEntry, DailyModeManager::Instance()->PlayerScore());
    m_uiStateRules->ApplyRulesWithTag("Loaded");
}

void DailyLeaderboardPopup::ShowPodium(const Scores& scores) const
{
    const std::array places{m_firstPlace, m_secondPlace, m_thirdPlace};
    for (size_t i = 0; i < places.size(); ++i)
    {
        if (!places[i])
            return LogFault("ERROR: Cannot initialise DailyLeaderboard Top3 - missing references or list elements");
        Fill(*places[i], i < scores.size() ? &scores[i] : nullptr);
    }
}

void DailyLeaderboardPopup::OnUpdate()
{
    if (Utils::CanUpdateTimers(m_secondsMeasured))
        RefreshTimer();
}

void DailyLeaderboardPopup::RefreshTimer() const
{
    const base::TimeSpan left = DailyModeManager::Instance()->GetEventTimeRemaining();
    if (left < base::TimeSpan())
        return m_timerText->SetText(Localisation::Translate("TIMER_EXPIRED"));
    m_timerText->SetText(Utils::ClockSign + Localisation::TranslateWithParameter("TIME_FORMATTED_HOURS_MINUTES_SHORT",
                                                                                 left.Hours(), left.Minutes()));
}
