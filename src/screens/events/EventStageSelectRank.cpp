// What an EventStageSelect shows after a run, and the player's rank.

#include "content/sprites/LeaderboardTierIcons.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/OnlineServiceManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventParts.h"
#include "screens/events/EventStageSelect.h"
#include "screens/events/results/EventStageResultsScreen.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "text/LocaliseTextExtensions.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "ui/popups/Popups.h"
#include "ui/shield/RaisedShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "utils/timing/RaisedFlag.h"

#include <utility>

using engine::Routine;
using engine::Until;
using EventParts::Number;
using LocaliseTextExtensions::SetText;

namespace
{

// The backend's codes
constexpr int BannedUser = 5005;
// The cast makes the enum value comparable with the plain number that LastScoreSubmissionError()
// gives.
constexpr int CameTooLate = static_cast<int>(Brenzo::Orbalt::Error::EventScoreSubmissionInavlid);

// The waits for popups are built on this number: one has come when it rises and gone when it
// falls.
size_t CountPopups()
{
    return GameContext::Instance()->UIManager->PopupStack().size();
}

} // namespace

// After a run, one after the other

Routine EventStageSelect::AnimateScreen()
{
    co_await engine::EndOfFrame(); // the trigger that led here may be this frame's, and only one counts
    if (m_eventManager->IsCommonEvent())
    {
        // The order matters. ProcessNewBest uses up m_highScorePending, while ProcessPrizeLadder
        // still asks for s_justEndedEventRun, so that flag falls only after it.
        co_await ProcessJourneyComplete();
        co_await ProcessNewBest();
        co_await CheckForErrorPopup();
        co_await ProcessPrizeLadder();
        // A complete journey is restarted only now, because the steps above still read its points
        // and its completeness.
        if (Progress().JourneyComplete())
        {
            s_justEndedEventRun = false;
            m_highScorePending = false;
            Progress().RestartEvent();
            Trigger("FramePlayerHubOnClick");
        }
    }
    // An event that is not a common one comes straight here: its flags fall without a step having
    // run.
    s_justEndedEventRun = false;
    m_highScorePending = false;
}

Routine EventStageSelect::ProcessJourneyComplete()
{
    if (!Progress().JourneyComplete())
        co_return;
    co_await GiveCrates();
    // The crates wait for the player, so the event may have ended meanwhile. Then the difficulty
    // is not marked complete here.
    if (CheckEventEnd())
        co_return;
    // Counted before the trigger. With no popup open this is 1: the first wait ends at one popup,
    // the second when there is none again.
    const size_t withPopup = CountPopups() + 1;
    Progress().UpdateJourneyCompleteScore();
    Trigger("LaunchJourneyComplete");
    const Utils::RaisedShield shield(false);
    co_await Until([withPopup] { return CountPopups() == withPopup; });
    // The popup is there and has to take input, as the next wait ends only when it is closed.
    Utils::EnableInputShield(false, false);
    co_await Until([withPopup] { return CountPopups() < withPopup; });
    Progress().MarkDifficultyComplete();
}

/// The journey ends here, perhaps with its event: nobody could come back for its crates.
Routine EventStageSelect::GiveCrates()
{
    const RaisedFlag giving(m_givesCrates);
    // One crate at a time: the next is opened only when no popup is left from the one before.
    while (Progress().IsMilestoneCrateAvailable())
    {
        Progress().OpenNextMilestoneCrate();
        co_await WaitForPopup();
    }
    // The next event may have begun over the first of them. Then the rest lies with what the game owes the player.
    while (GameContext::Instance()->GachaManager->QueueUnopenedCrate())
    {
        // QueueUnopenedCrate both queues a crate and tells whether there was one, so the loop ends
        // at its first false.
        Trigger("LaunchGachaRewards");
        co_await WaitForPopup();
    }
}

// Acts on what PopulateLeaderboardDisplay has left: the filled reveal and m_highScorePending. A
// changed rank alone is not enough to show the reveal. With a previous best of 1000, a run that
// ends at 1200 can show it, one that ends at 1000 cannot.
Routine EventStageSelect::ProcessNewBest()
{
    if (!m_highScorePending)
        co_return;
    const int points = Progress().JourneyPoints();
    const bool isNewBest =
        s_justEndedEventRun && points > 0 && points > s_justEndedRunPreviousBestPoints && m_loadedFromResultsInTime;
    m_leaderboardTierReveal->GetObject()->SetActive(isNewBest);
    Utils::EnableInputShield(false, true); // nobody may cover the button that closes it
    m_locksShield = true;
    m_highScorePending = false;
    // CloseTierReveal ends this wait by hiding the object. Without a new best it is hidden
    // already.
    co_await Until([this] { return !m_leaderboardTierReveal->GetObject()->ActiveSelf(); });
}

// Hiding the reveal lets ProcessNewBest go on. The exchange gives back the shield's lock once for
// each time it was taken, so a call without a lock leaves the shield alone.
void EventStageSelect::CloseTierReveal()
{
    m_leaderboardTierReveal->GetObject()->SetActive(false);
    if (!std::exchange(m_locksShield, false))
        return;
    Utils::SetInputShieldLock(false);
    Utils::EnableInputShield(false, false);
}

Routine EventStageSelect::CheckForErrorPopup()
{
    if (!m_eventManager->m_scoreSubmissionErrorPopupNeeded)
        co_return;
    // Starts from an empty stack, because WaitForPopup below takes any open popup for the one it
    // waits for. A board that loads must finish first; having no board is no obstacle.
    co_await Until([this] { return CountPopups() == 0 && (!m_eventManager->Leaderboard() || IdleBoard()); });
    m_eventManager->m_scoreSubmissionErrorPopupNeeded = false;
    const int code = Progress().LastScoreSubmissionError();
    const auto online = GameContext::Instance()->OnlineServiceManager;
    const std::string id = online->Ready() && online->User() ? std::to_string(online->User()->OrbaltID) : std::string();
    if (code == CameTooLate)
        Utils::LaunchGeneralMessagePopup("ERROR_EVENT_FINISHED");
    else
        Utils::LaunchGeneralMessagePopup("EVENT_SCORE_SUBMISSION_FAILED", false, {}, {code, id});
    // The ban's code is kept, as PopulateLeaderboardDisplay reads it to show the error in place of
    // the score. Other codes are reported once and reset to 0.
    if (code != BannedUser)
        Progress().SetLastScoreSubmissionError(0);
    co_await WaitForPopup();
}

Routine EventStageSelect::ProcessPrizeLadder()
{
    // Whoever had no connection at the end of the journey sees only now what it has brought.
    const bool isOwed = Progress().JourneyComplete() && !m_departure.Running();
    // Needs news about the points and one of two reasons: a run that has just ended, or a complete
    // journey that the screen is not yet leaving.
    if (!Progress().ShouldShowPointsUpdate() || !(s_justEndedEventRun || isOwed))
        co_return;
    Popups::Open<EventLeaderboardPopup>(nullptr, true, EventLeaderboardPopup::Tabs::PrizeLadder);
    co_await WaitForPopup();
}

// Call it only after something that opens a popup, else the first wait does not end. That wait is
// needed because the popup may come some frames later, and an empty stack would satisfy the second
// at once.
Routine EventStageSelect::WaitForPopup()
{
    co_await Until([] { return CountPopups() > 0; });
    co_await Until([] { return CountPopups() == 0; });
}

// The player's rank

std::shared_ptr<EventLeaderboard> EventStageSelect::IdleBoard() const
{
    std::shared_ptr<EventLeaderboard> board = m_eventManager->Leaderboard();
    return board && !board->Loading() ? board : nullptr;
}

void EventStageSelect::ShowRank(bool rank, bool spinner) const
{
    m_leaderboardUI->SetActive(rank);
    m_loadingSpinner->SetActive(spinner && m_eventManager->IsCommonEvent());
}

Routine EventStageSelect::UpdateLeaderboardDisplay()
{
    const int best = Progress().BestJourneyPoints();
    // A journey in progress counts as played even with 0 points, but then the spinner turns only
    // while the results' board is loading.
    const bool hasPlayed = best > 0 || Progress().JourneyInProgress();
    ShowRank(false, hasPlayed && (best > 0 || EventStageResultsScreen::s_leaderboardLoadingFromResults));
    if (!hasPlayed)
        co_return;
    // The player's own record fills the text until the board's score replaces it.
    SetText(m_leaderboardDisplay.m_bestJourneyText, std::to_string(best));
    if (!EventStageResultsScreen::s_leaderboardLoadingFromResults)
        co_return co_await UpdateLeaderboardDisplayFromBoot();
    co_await Until([this] { return IdleBoard() != nullptr; });
    if (best > 0 && !IdleBoard()->PlayersScore()) // the results were those of another event
        co_return co_await UpdateLeaderboardDisplayFromBoot();
    PopulateLeaderboardDisplay(*IdleBoard());
}

Routine EventStageSelect::UpdateLeaderboardDisplayFromBoot()
{
    const std::shared_ptr<EventLeaderboard> board = m_eventManager->Leaderboard();
    if (!board)
        co_return;
    // A score that is already valid is shown at once. Otherwise a query is sent, unless a load is
    // running, and three waits follow: for the load to begin or the score to be valid, for the
    // player to have both score and name, and for the load to end. The second lasts as long as no
    // name is defined.
    if (!board->ScoresValid() || !board->PlayersScore())
    {
        if (!board->Loading())
            m_eventManager->QueryPlayerScore();
        co_await Until([board] { return board->Loading() || board->PlayerScoreValid(); });
        co_await Until([this, board] {
            return board->PlayersScore() && m_playerProfile->GetValue(ProfileKeys::UserNameDefined).ToBoolean();
        });
        co_await Until([board] { return !board->Loading(); });
    }
    PopulateLeaderboardDisplay(*board);
}

Routine EventStageSelect::WaitForJourneySubmitToStartLBUI(engine::RoutineHandle submission)
{
    co_await submission;
    if (const auto board = m_eventManager->Leaderboard(); board && board->ScoresValid())
        PopulateLeaderboardDisplay(*board);
}

void EventStageSelect::PopulateLeaderboardDisplay(const EventLeaderboard& board)
{
    const auto* score = board.PlayersScore();
    // Without a usable score the button is shown only if the load was cancelled; otherwise the
    // spinner turns if there are best points. An empty list is fine when only the player was
    // loaded.
    if (!score || (board.Scores().empty() && !board.LoadedPlayerOnly()))
        return ShowRank(board.LoadCancelled(), !board.LoadCancelled() && Progress().BestJourneyPoints() > 0);

    ShowRank(true, false);
    const bool isBanned = Progress().LastScoreSubmissionError() == BannedUser;
    m_leaderboardDisplay.m_scoreNode->SetActive(!isBanned);
    m_leaderboardDisplay.m_errorNode->SetActive(isBanned);
    // Returns before the rank is compared, so a banned player gets neither pulse nor reveal.
    if (isBanned)
        return SetText(m_leaderboardDisplay.m_errorText, std::to_string(BannedUser));

    SetText(m_leaderboardDisplay.m_rankText, "LEADERBOARD_RANK", {Number(score->Rank)});
    SetText(m_leaderboardDisplay.m_bestJourneyText, "EVENT_POINTS", {Number(score->Score)});
    const int tier = board.GetCurrentRewardTier(score->Rank);
    // A negative tier means no badge, and the icon is hidden.
    engine::Sprite* badge = tier < 0 ? nullptr : m_eventManager->m_leaderboardTierIcons->GetTierIcon(tier);
    m_leaderboardDisplay.m_tierIcon->GetObject()->SetActive(badge != nullptr);
    m_leaderboardDisplay.m_tierIcon->SetSprite(badge);

    const int rank = static_cast<int>(score->Rank);
    // Populating again with the same rank must not announce it twice.
    if (rank == Progress().m_currentRank)
        return;
    // A smaller number is the better rank: 12 to 9 pulses, 9 to 12 does not. Both are stored and
    // raise m_highScorePending.
    if (rank < Progress().m_currentRank)
        m_leaderboardDisplay.m_animator->SetTrigger("LeaderboardButtonPulse");
    Progress().m_currentRank = rank;
    m_leaderboardTierReveal->Populate(score->Score, score->Rank, tier);
    m_highScorePending = true;
}
