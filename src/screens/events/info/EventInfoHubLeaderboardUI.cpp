#include "screens/events/info/EventInfoHubLeaderboardUI.h"

#include "engine/controls/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventLeaderboard.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "screens/events/info/RewardTierUI.h"
#include "ui/loading/PicturesAhead.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

using engine::Routine;

namespace
{

// Seconds
constexpr float PauseBeforeCentring = 0.5f;
constexpr float CentringTime = 0.7f;

} // namespace

void EventInfoHubLeaderboardUI::Describe(engine::TypeBuilder<EventInfoHubLeaderboardUI>& type)
{
    type.Field("m_entryParent", &EventInfoHubLeaderboardUI::m_entryParent)
        .Field("m_leaderboardPrefab", &EventInfoHubLeaderboardUI::m_leaderboardPrefab)
        .Field("m_playerEntry", &EventInfoHubLeaderboardUI::m_playerEntry)
        .Field("m_tierPrefab", &EventInfoHubLeaderboardUI::m_tierPrefab)
        .Field("m_tierScrollContent", &EventInfoHubLeaderboardUI::m_tierScrollContent)
        .Field("m_loadingDisplay", &EventInfoHubLeaderboardUI::m_loadingDisplay)
        .Field("m_loadingSpinner", &EventInfoHubLeaderboardUI::m_loadingSpinner)
        .Field("m_loadFailureText", &EventInfoHubLeaderboardUI::m_loadFailureText);
}

void EventInfoHubLeaderboardUI::OnCreate()
{
    for (auto* entry : m_entryParent->GetComponentsInChildren<EventLeaderboardEntry>(engine::Inactive::Include))
        m_leaderboardEntries.emplace_back(entry);
}

void EventInfoHubLeaderboardUI::OnPopupEnter()
{
    m_eventManager = GameContext::Instance()->SurvivalEventManager;
    PicturesAhead::ReadAll(*GetObject()); // what stands below the last name, too
}

void EventInfoHubLeaderboardUI::OnPopupExit()
{
    ShowLoading(false, false);
    m_loadFailureText->GetObject()->SetActive(false);
    StopAllRoutines();
}

void EventInfoHubLeaderboardUI::OnFocusRegained()
{
    m_playerEntry->RefreshAlias();
    for (const auto& entry : m_leaderboardEntries)
        entry->RefreshAlias();
}

bool EventInfoHubLeaderboardUI::ShouldDisplayTab() const
{
    const EventDefinition* event = EventLeaderboardPopup::CurrentEventDef().get();
    const SurvivalEventManager& events = *GameContext::Instance()->SurvivalEventManager;
    return event == events.CurrentEvent() && events.IsCommonEvent() && event->m_limitedTimeEvent;
}

void EventInfoHubLeaderboardUI::OnTabOpened(bool isStartingTab)
{
    EventInfoHubTabUI::OnTabOpened(isStartingTab);
    if (!GetObject()->ActiveInHierarchy()) // the hub has closed
        return;
    ShowTiers();
    StopAllRoutines();
    StartRoutine(LoadLeaderboard());
}

void EventInfoHubLeaderboardUI::ShowTiers()
{
    m_rewardTierUI.clear();
    const auto before = m_tierScrollContent->GetObject()->Children();
    for (engine::SceneObject* tier : std::vector(before.begin(), before.end()))
        engine::DestroyNow(tier);
    const EventDefinition* event = m_eventManager->CurrentEvent();
    if (!event || !event->m_limitedTimeEvent || !event->m_limitedTimeEvent->Rewards)
        return;
    const auto& rewards = *event->m_limitedTimeEvent->Rewards;
    for (size_t tier = 0; tier < rewards.size(); ++tier)
    {
        engine::SceneObject* row = engine::Instantiate(*m_tierPrefab, m_tierScrollContent->GetObject());
        m_rewardTierUI.emplace_back(row->GetComponent<RewardTierUI>());
        m_rewardTierUI.back()->Init(rewards[tier], static_cast<int>(tier), tier + 1 == rewards.size(), nullptr);
    }
}

// The board

void EventInfoHubLeaderboardUI::ShowLoading(bool board, bool spinner) const
{
    m_loadingDisplay->SetActive(board);
    m_loadingSpinner->SetActive(spinner);
}

bool EventInfoHubLeaderboardUI::IsBoardIdle() const
{
    const auto board = m_eventManager->Leaderboard();
    return board && !board->Loading();
}

Routine EventInfoHubLeaderboardUI::LoadLeaderboard()
{
    m_playerEntry->ShowLoading();
    for (const auto& entry : m_leaderboardEntries)
        entry->ShowLoading();
    m_loadFailureText->GetObject()->SetActive(false);
    ShowLoading(true, true);
    co_await engine::Until([this] { return IsBoardIdle(); });
    m_eventManager->StartRoutine(m_eventManager->Leaderboard()->RefreshLeaderboards());
    co_await engine::Until([this] { return IsBoardIdle(); });

    const auto board = m_eventManager->Leaderboard();
    if (!board->LastLeaderboardRefreshSuccessful)
    {
        ShowLoading(true, false);
        m_loadFailureText->GetObject()->SetActive(true);
        co_return;
    }
    ShowLoading(false, false);
    const int tier = ShowPlayer(*board);
    ShowBoard(*board);
    co_await CentreTier(tier);
}

int EventInfoHubLeaderboardUI::ShowPlayer(const EventLeaderboard& board)
{
    const auto* score = board.PlayersScore();
    const int tier = score ? board.GetCurrentRewardTier(score->Rank) : static_cast<int>(m_rewardTierUI.size()) - 1;
    m_playerEntry->GetObject()->SetActive(score != nullptr);
    if (score)
    {
        m_playerEntry->Init(*score);
        m_playerEntry->ShowTier(tier);
    }
    if (std::cmp_less(tier, m_rewardTierUI.size()) && tier >= 0)
        m_rewardTierUI[static_cast<size_t>(tier)]->SetSelect(true);
    return tier;
}

void EventInfoHubLeaderboardUI::MakeRowsFor(size_t scores)
{
    const size_t wanted = std::min(scores, static_cast<size_t>(std::max(m_eventManager->m_leaderBoardCount, 0)));
    for (const auto& entry : m_leaderboardEntries)
        entry->GetObject()->SetActive(false);
    while (m_leaderboardEntries.size() < wanted)
    {
        const engine::SceneObject* row = engine::Instantiate(*m_leaderboardPrefab, m_entryParent.get());
        m_leaderboardEntries.emplace_back(row->GetComponent<EventLeaderboardEntry>());
    }
}

void EventInfoHubLeaderboardUI::ShowBoard(const EventLeaderboard& board)
{
    MakeRowsFor(board.Scores().size());
    std::optional<int> tierAbove;
    for (const auto& score : board.Scores())
    {
        const int tier = board.GetCurrentRewardTier(score.Rank);
        const bool beginsTier = std::exchange(tierAbove, tier) != tier;
        if (score.Rank < 1 || std::cmp_greater(score.Rank, m_leaderboardEntries.size()))
            continue;
        EventLeaderboardEntry& row = *m_leaderboardEntries[static_cast<size_t>(score.Rank - 1)];
        row.GetObject()->SetActive(true);
        row.Init(score);
        row.ShowTier(beginsTier ? tier : -1);
    }
}

// The tiers

Routine EventInfoHubLeaderboardUI::CentreTier(int tier)
{
    co_await engine::Seconds(PauseBeforeCentring);
    auto& view = *m_tierScrollContent->GetComponentInParents<engine::ScrollView>();
    const float start = view.VerticalPosition();
    const float target = ScrollPositionOf(tier);
    for (float elapsed = 0.0f; elapsed < CentringTime; elapsed += engine::Time::Delta())
    {
        view.SetVerticalPosition(
            std::lerp(start, target, std::sin(elapsed / CentringTime * std::numbers::pi_v<float> / 2)));
        co_await engine::NextFrame();
    }
    view.SetVerticalPosition(target);
}

float EventInfoHubLeaderboardUI::ScrollPositionOf(int tier) const
{
    const float height = m_tierScrollContent->GetComponentInParents<engine::ScrollView>()->Viewport().Size().y;
    const float room = m_tierScrollContent->Size().y - height;
    if (tier < 1 || std::cmp_greater_equal(tier, m_rewardTierUI.size()) || room <= 0.0f)
        return 1.0f;
    const auto& row = *m_rewardTierUI[static_cast<size_t>(tier)]->GetComponent<engine::RectTransform>();
    const float middle = row.Transform().LocalPosition().y + row.GetRect().Centre().y;
    const float fromTop = m_tierScrollContent->GetRect().MaxY() - middle;
    return 1.0f - std::clamp(fromTop - height / 2, 0.0f, room) / room;
}
