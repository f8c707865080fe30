// How the SurvivalEventManager hands out the prizes for ranks.

#include "content/economy/JsonReads.h"
#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "online/CloudSaveManager.h"
#include "online/GameClock.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/LimitedTimeEventService.h"
#include "online/requests/OnlineRequests.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/money/CurrencyHandler.h"
#include "screens/events/results/EventEndedPopup.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/UICamera.h"
#include "ui/UIManager.h"
#include "ui/popups/ConnectingPopup.h"
#include "ui/popups/Popups.h"
#include "ui/shield/RaisedShield.h"
#include "ui/tabbar/FrameScreen.h"
#include "utils/Constants.h"

#include <algorithm>

using Brenzo::Orbalt::Error;
using Brenzo::Orbalt::RequestStatus;
using Brenzo::Orbalt::Services::LeaderboardService;
using Brenzo::Orbalt::Services::LimitedTimeEventService;

namespace
{

constexpr int UnknownEventError = 160000;

ConnectingPopup* Connecting()
{
    return dynamic_cast<ConnectingPopup*>(Game::UI().GetUIPopup(Constants::ConnectingPopupSceneName, true));
}

void FinishConnecting()
{
    if (ConnectingPopup* popup = Connecting(); popup && popup->GetObject()->ActiveInHierarchy())
        popup->Finished();
}

/// The player waits for the backend. However that ends, they can press buttons afterwards.
class WaitForBackend
{
public:
    WaitForBackend()
    {
        if (ConnectingPopup* popup = Connecting())
        {
            popup->GetObject()->SetActive(true);
            popup->OnLaunch();
        }
    }
    WaitForBackend(const WaitForBackend&) = delete;
    WaitForBackend& operator=(const WaitForBackend&) = delete;
    ~WaitForBackend() { FinishConnecting(); }

private:
    Utils::RaisedShield m_shield{true};
};

bool IsEasy(EventTrackType track)
{
    return track == EventTrackType::Easy || track == EventTrackType::EasyMedium;
}

bool IsHard(EventTrackType track)
{
    return track == EventTrackType::Medium || track == EventTrackType::Hard;
}

int CodeOf(const std::optional<RequestStatus>& status)
{
    return static_cast<int>(status ? status->OrbaltError : Error::Unknown);
}

/// The gold that an item is worth; none when it tells of none.
std::optional<int> GoldIn(const Brenzo::Orbalt::Services::Reward::Item& item)
{
    const Brenzo::Core::JsonValue data = ReadJson(item.Data);
    const auto* values = data.As<Brenzo::Core::JsonMap>();
    if (!values)
        engine::Log::Error("Null json in event reward");
    else if (!values->Find("PremiumCurrency"))
        engine::Log::Error("Event reward missing data");
    else
    {
        const double gold = ReadInteger(*values, "PremiumCurrency", 0) * static_cast<double>(item.Quantity);
        return static_cast<int>(std::clamp(gold, 0.0, static_cast<double>(INT32_MAX)));
    }
    return std::nullopt;
}

} // namespace

// What the inbox says

void SurvivalEventManager::MessagesLoaded(const MessageList& messages)
{
    // The backend has forgotten them by then.
    std::erase_if(m_eventFinishedMessages, [](const MessagePtr& message) {
        return message->ExpiryTime != 0 && message->ExpiryTime < TimeService::Current().ComputedCurrentServerTimeRaw();
    });
    for (const MessagePtr& message : messages)
    {
        const auto isSame = [&](const MessagePtr& known) { return known->GUID == message->GUID; };
        if (message->Type == Online::Inbox::EventFinishedID && std::ranges::none_of(m_eventFinishedMessages, isSame))
            m_eventFinishedMessages.push_back(message);
    }
}

SurvivalEventManager::MessagePtr SurvivalEventManager::EventTrackPendingRewardMessage(EventTrackType track) const
{
    const auto waits = [&](const MessagePtr& message) {
        const bool isReady =
            message->Data && ReadText(*message->Data, "message_type_enum", {}) == "Event Rewards Ready To Collect";
        const auto event = isReady ? FindEvent(message->EventID) : nullptr;
        return event && ((IsEasy(track) && IsEasy(event->TrackType)) || (IsHard(track) && IsHard(event->TrackType)));
    };
    const auto found = std::ranges::find_if(m_eventFinishedMessages, waits);
    return found != m_eventFinishedMessages.end() ? *found : nullptr;
}

void SurvivalEventManager::ClearMessages()
{
    m_eventFinishedMessages.clear();
    m_claimedRewardMessageIDs.clear();
}

// Collecting a prize

bool SurvivalEventManager::ProcessFinishedEvent(MessagePtr message)
{
    if (!message || !HasFinishedEvents() || m_claim.Running() || IsSideStoryEvent())
    {
        Log2::Log(LogLevel::Verbose, Log2::Core,
                  "No prize is collected. Message: {0}, finished events: {1}, collecting: {2}, side story: {3}",
                  message != nullptr, HasFinishedEvents(), m_claim.Running(), IsSideStoryEvent());
        return false;
    }
    ReadClaimedRewardsFromProfile();
    m_claim = StartRoutine(ClaimReward(std::move(message)));
    return true;
}

engine::Routine SurvivalEventManager::ClaimReward(MessagePtr message)
{
    if (message->IsRead || std::ranges::count(m_claimedRewardMessageIDs, message->GUID) != 0)
        co_return OnRewardClaimed(message);

    std::optional<WaitForBackend> wait(std::in_place);
    const std::shared_ptr<EventDefinition> event = FindEvent(message->EventID);
    if (!event || !event->m_limitedTimeEvent)
        co_return co_await ClaimRewardFailed(UnknownEventError);
    const std::shared_ptr<const LimitedTimeEvent> record = event->m_limitedTimeEvent;

    const auto online = GameContext::Instance()->OnlineServiceManager;
    auto* service = online->GetService<LimitedTimeEventService>();
    const auto operation = service ? service->GetRankedRewardData(*record) : nullptr;
    if (!operation) // nobody is signed in
        co_return co_await ClaimRewardFailed(CodeOf({}));
    co_await operation;
    const RankedRewardResult result = operation->Data();
    if (!operation->IsSuccessful())
    {
        const int code = CodeOf(result.RequestResult);
        if (code == static_cast<int>(Error::RewardNotValid) || code == static_cast<int>(Error::RewardAlreadyClaimed))
            OnRewardClaimed(message);
        co_return co_await ClaimRewardFailed(code);
    }

    if (record->Leaderboards && !record->Leaderboards->empty())
    {
        auto* boards = online->GetService<LeaderboardService>();
        const auto best =
            boards ? boards->RequestLeaderboardRanks({1, 2, 3}, record->Leaderboards->front().Name, false, true)
                   : nullptr;
        if (best)
            co_await best;
        if (!best || !best->IsSuccessful())
            co_return co_await ClaimRewardFailed(CodeOf(best ? best->Data().Error : std::nullopt));
        wait.reset();
        EventEndedPopup::SetContents(event, result, best->Data().Scores);
        Game::UI().Trigger("EventEndedPopup");
        co_await WaitForCollect();
        if (!EventEndedPopup::s_collecting)
            co_return; // another time
    }
    wait.reset();
    CollectReward(*event, result, message);
}

/// Or until the popup is gone.
engine::Routine SurvivalEventManager::WaitForCollect()
{
    constexpr double LongestOpening = 10.0; // seconds
    const double latestOpening = engine::Time::Real() + LongestOpening;
    bool wasOpen = false;
    while (!EventEndedPopup::s_collecting)
    {
        co_await engine::NextFrame();
        const UIPopup* popup = Game::UI().GetUIPopup(Constants::EventEndedPopupSceneName, true);
        const bool isOpen = popup && Game::UI().IsOpen(*popup);
        if (!isOpen && (wasOpen || engine::Time::Real() > latestOpening))
            co_return;
        wasOpen = isOpen;
    }
}

void SurvivalEventManager::CollectReward(const EventDefinition& event, const RankedRewardResult& result,
                                         const MessagePtr& message)
{
    const auto game = GameContext::Instance();
    // The prize, and the note that it was paid, reach the disk together.
    m_claimedRewardMessageIDs.push_back(message->GUID);
    const int gold = AddRewardsToProfile(event, result);
    SaveClaimedRewardsToProfile();

    OnRewardClaimed(message);
    StartRoutine(PlayRewardsSequence(gold, false));
    if (auto* service = game->OnlineServiceManager->GetService<LimitedTimeEventService>())
        service->PurgeEvents({event.ID()});
    OnEventResultHandled.Raise(event, result);
    CloudSaveManager::Save();
    if (auto* hub = dynamic_cast<PlayerHubScreen*>(game->UIManager->PlayerHub()))
        hub->RefreshBadgeNotifications();
}

engine::Routine SurvivalEventManager::ClaimRewardFailed(int errorCode)
{
    constexpr double LongestWay = 10.0; // seconds
    FinishConnecting();
    if (FrameScreen* frame = Game::UI().Frame())
        frame->GotoTab(FrameButton::Story);
    const double end = engine::Time::Real() + LongestWay;
    do // at least once: a frame takes only one trigger
        co_await engine::NextFrame();
    while (!Utils::IsOnTop(Constants::StageSelectScreenName) && engine::Time::Real() < end);

    const auto online = GameContext::Instance()->OnlineServiceManager;
    const std::string user = online->Ready() && online->User() ? std::to_string(online->User()->OrbaltID) : "";
    Utils::LaunchGeneralMessagePopup("EVENTS_REWARD_COLLECT_FAILED", false, {}, {std::to_string(errorCode), user});
}

int SurvivalEventManager::AddRewardsToProfile(const EventDefinition& event, const RankedRewardResult& result)
{
    int shown = 0;
    if (result.Reward)
        for (const auto& item : result.Reward->Items())
            if (const auto gold = GoldIn(item))
            {
                shown = *gold;
                if (*gold > 0)
                    GameContext::Instance()->CurrencyHandler->Increment(
                        CurrencyType::Premium, *gold, IncrementContext::EventPrize, false,
                        {Utils::ConvertEventNameFormat(event.m_eventName)});
            }
    return shown;
}

engine::Routine SurvivalEventManager::PlayRewardsSequence(int gold, bool hasCrate)
{
    constexpr std::string_view Reveal = Constants::GenericRewardPopupName;
    UIManager& menus = Game::UI();
    menus.ClosePopup(false, false);
    if (gold > 0)
    {
        GenericRewardRevealPopup::LaunchPrizeFlow(PrizeType::PremiumCurrency, gold, IncrementContext::NotRelevant);
        co_await engine::Until([Reveal] { return Utils::IsOnTop(Reveal); });
        if (auto* reveal = dynamic_cast<GenericRewardRevealPopup*>(menus.GetTopMostPopup()))
            reveal->SetIsPrecedingOtherPopup(hasCrate);
        co_await engine::Until([Reveal] { return !Utils::IsOnTop(Reveal); });
    }
    if (hasCrate)
        menus.Trigger("LaunchGachaRewards");
    else if (UICamera* camera = menus.UICameraComponent())
        camera->TriggerAnim("GenericRewardPopupToEventStageSelect");
}

// What was paid already

void SurvivalEventManager::OnRewardClaimed(const MessagePtr& message)
{
    std::erase(m_eventFinishedMessages, message);
    if (const auto event = FindEvent(message->EventID))
    {
        PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
        const std::string submitted = ExtensionMethods::EventLastGoodSubmittedIDKey(event->TrackType);
        if (profile.GetValue(submitted).ToInt32() == event->ID())
            profile.ResetValueToDefault(submitted);
    }
    StartRoutine(MarkMessageRead(message));
}

engine::Routine SurvivalEventManager::MarkMessageRead(MessagePtr message)
{
    Online::Inbox::MarkAsRead request(message);
    co_await request.Run();
    if (!request.IsSuccessful || !request.MarkedRead)
        co_return;
    ReadClaimedRewardsFromProfile(); // another player may have come meanwhile
    std::erase(m_claimedRewardMessageIDs, message->GUID);
    SaveClaimedRewardsToProfile();
}

void SurvivalEventManager::ReadClaimedRewardsFromProfile()
{
    m_claimedRewardMessageIDs.clear();
    for (int slot = 0; slot < Constants::NumClaimedRewardsToStore; ++slot)
        if (const std::string id =
                GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::EventClaimedRewardMessageGUIDs(slot));
            !id.empty())
            m_claimedRewardMessageIDs.push_back(id);
}

void SurvivalEventManager::SaveClaimedRewardsToProfile()
{
    std::vector<std::string>& ids = m_claimedRewardMessageIDs;
    if (std::ssize(ids) > Constants::NumClaimedRewardsToStore)
        ids.erase(ids.begin(), ids.end() - Constants::NumClaimedRewardsToStore);
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    for (int slot = 0; slot < Constants::NumClaimedRewardsToStore; ++slot)
        profile.SetValue(ProfileKeys::EventClaimedRewardMessageGUIDs(slot),
                         slot < std::ssize(ids) ? ids[slot] : std::string());
    profile.Flush();
}
