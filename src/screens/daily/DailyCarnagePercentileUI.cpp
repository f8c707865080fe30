/*
 * Shows how high the player ranks in the daily competition, as a percentage. SetPercentileUI
 * starts Refresh, which reloads the leaderboard and calls Init once there's a score and the board
 * has entries. Until then the text stays hidden, as OnEnable left it.
 */
#include "screens/daily/DailyCarnagePercentileUI.h"

#include "core/log/Log2.h"
#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/daily/DailyModeManager.h"
#include "text/LocaliseText.h"
#include "text/SmartText.h"

namespace
{

// A share from 0 to 1 where less is better: 0.75 is still shown, 0.76 isn't.
const base::Decimal WorstShown = base::Decimal::Parse("0.75");

void Log(LogLevel level, std::string_view message)
{
    Log2::Log(level, DailyModeManager::DodozererevUzuviruLogCategory, message);
}

} // namespace

void DailyCarnagePercentileUI::Describe(engine::TypeBuilder<DailyCarnagePercentileUI>& type)
{
    type.Field("m_percentileText", &DailyCarnagePercentileUI::m_percentileText)
        .Field("m_percentileDisplayText", &DailyCarnagePercentileUI::m_percentileDisplayText)
        .Method("SetPercentileUI", &DailyCarnagePercentileUI::SetPercentileUI);
}

void DailyCarnagePercentileUI::OnEnable()
{
    m_percentileDisplayText->SetEnabled(false);
}

void DailyCarnagePercentileUI::SetPercentileUI()
{
    StartRoutine(Refresh());
}

engine::Routine DailyCarnagePercentileUI::Refresh()
{
    DailyModeManager& competition = *DailyModeManager::Instance();
    const auto board = competition.Leaderboard();
    if (!board)
        co_return;
    // Dropped first, so that the scores checked below come from the new reading.
    board->InvalidateScoreCache();
    // Runs on the manager and not on this component, so the reading isn't tied to the card's life.
    // The card polls the handle until it ends.
    const engine::RoutineHandle reading = competition.StartRoutine(board->RefreshLeaderboards());
    co_await engine::Until([reading] { return !reading.Running(); });
    // Zero means that no percentile is given, which makes Init ask the manager for it.
    if (competition.PlayerScore() && !board->Scores().empty())
        Init(0);
}

void DailyCarnagePercentileUI::Init(base::Decimal percent) const
{
    if (!m_percentileText)
    {
        Log(LogLevel::Error,
            "[DodozererevUzuviru] ERROR: LocaliseText Reference is null - cannot initialise percentile UI.");
        return;
    }
    if (percent == 0)
        percent = DailyModeManager::Instance()->GetCurrentPlayerPercentile();
    if (percent == 0)
        Log(LogLevel::Warning, "[DodozererevUzuviru] WARNING: Received percentile data of 0.0m from DailyModeManager. "
                               "Cannot initialise UI correctly.");
    // A percentile that is still zero is unknown, not the best, so the text is hidden.
    m_percentileDisplayText->SetEnabled(percent != 0 && percent <= WorstShown);
    // The top rank has its own text. Others get the share times 100 with two decimals: 0.125 reads
    // 12.50.
    if (percent == RankOneDecimalValue)
        m_percentileText->Show("YOU_ARE_THE_TOP_PLAYER", {});
    else if (percent != 0 && percent <= WorstShown)
        m_percentileText->Show("PLAYER_PERCENTILE", {StringUtils::Format("{0:0.00}", percent * base::Decimal(100))});
}
