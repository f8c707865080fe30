// How the SurvivalEventManager hands out the prizes for ranks.

#include "content/economy/JsonReads.h"
#include "core/log/Log2.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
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
#include "screens/events/EventPrizeClaim.h"
#include "screens/events/results/EventEndedPopup.h"
#include "screens/hub/PlayerHubScreen.h"
#include "ui/UIManager.h"
#include "ui/popups/OpenPopup.h"
#include "utils/Constants.h"

#include <algorithm>

using Brenzo::Orbalt::Error;
using Brenzo::Orbalt::RequestStatus;
using Brenzo::Orbalt::Services::LeaderboardService;
using Brenzo::Orbalt::Services::LimitedTimeEventService;

namespace
{

// For a claim that fails before any request is made, when there is no backend code to pass on.
constexpr int UnknownEventError = 160000;

bool IsEasy(EventTrackType track)
{
    // Together with IsHard this splits the ranked tracks into two groups. Common and SideStory
    // belong to neither, so no message ever matches them.
    return track == EventTrackType::Easy || track == EventTrackType::EasyMedium;
}

bool IsHard(EventTrackType track)
{
    return track == EventTrackType::Medium || track == EventTrackType::Hard;
}

int CodeOf(const std::optional<RequestStatus>& status)
{
    // A missing status becomes Unknown, so callers can pass an empty optional when no request came
    // about.
    return static_cast<int>(status ? status->OrbaltError : Error::Unknown);
}

/// What each item of the prize is worth. Those that do not tell are left out.
std::vector<int> GoldIn(const Brenzo::Orbalt::Services::RankedRewardResult& result)
{
    std::vector<int> gold;
    if (!result.Reward)
        return gold;
    for (const auto& item : result.Reward->Items())
    {
        // Must stay a named local, because values points into it.
        const Brenzo::Core::JsonValue data = ReadJson(item.Data);
        const auto* values = data.As<Brenzo::Core::JsonMap>();
        if (!values)
            engine::Log::Error("Null json in event reward");
        else if (!values->Find("PremiumCurrency"))
            engine::Log::Error("Event reward missing data");
        else
        {
            // Multiplied as double and clamped before the cast, so a large product cannot overflow
            // int: 50,000 times 100,000 becomes 2,147,483,647, and a negative amount becomes 0.
            const double amount = ReadInteger(*values, "PremiumCurrency", 0) * static_cast<double>(item.Quantity);
            gold.push_back(static_cast<int>(std::clamp(amount, 0.0, static_cast<double>(INT32_MAX))));
        }
    }
    return gold;
}

int GoldToShow(const std::vector<int>& gold)
{
    // An empty list gives 0, so the popup and the reward sequence have a number even when no item
    // told its worth.
    return gold.empty() ? 0 : gold.back();
}

} // namespace

// What the inbox says

void SurvivalEventManager::MessagesLoaded(const MessageList& messages)
{
    // The backend has forgotten them by then.
    std::erase_if(m_eventFinishedMessages, [](const MessagePtr& message) {
        // An ExpiryTime of 0 means that the message does not expire.
        return message->ExpiryTime != 0 && message->ExpiryTime < TimeService::Current().ComputedCurrentServerTimeRaw();
    });
    for (const MessagePtr& message : messages)
    {
        // The list outlives a single load, so a message that arrives again is recognised by its
        // GUID and not by its pointer.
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
        // An event that FindEvent does not know gives no match, so its message stays in the list
        // without being offered.
        const auto event = isReady ? FindEvent(message->EventID) : nullptr;
        // A start with a date ahead may have brought the message too soon.
        return event && event->EndTime() <= Utils::GetServerTime() &&
               ((IsEasy(track) && IsEasy(event->TrackType)) || (IsHard(track) && IsHard(event->TrackType)));
    };
    // The first match in order of arrival wins. Further ones of the same group get their turn once
    // OnRewardClaimed has removed it.
    const auto found = std::ranges::find_if(m_eventFinishedMessages, waits);
    return found != m_eventFinishedMessages.end() ? *found : nullptr;
}

void SurvivalEventManager::ClearMessages()
{
    // Only the lists in memory are emptied. The paid IDs in the profile stay, and
    // ProcessFinishedEvent reads them back before the next claim.
    m_eventFinishedMessages.clear();
    m_claimedRewardMessageIDs.clear();
}

// Collecting a prize

bool SurvivalEventManager::ProcessFinishedEvent(MessagePtr message)
{
    // One claim runs at a time; a second call during it returns false and changes nothing.
    if (!message || !HasFinishedEvents() || m_claim.Running() || IsSideStoryEvent())
    {
        Log2::Log(LogLevel::Verbose, Log2::Core,
                  "No prize is collected. Message: {0}, finished events: {1}, collecting: {2}, side story: {3}",
                  message != nullptr, HasFinishedEvents(), m_claim.Running(), IsSideStoryEvent());
        return false;
    }
    // Has to come before the claim starts, because ClaimReward decides by this list whether the
    // prize was already paid.
    ReadClaimedRewardsFromProfile();
    m_claim = StartRoutine(ClaimReward(std::move(message)));
    return true;
}

engine::Routine SurvivalEventManager::ClaimReward(MessagePtr message)
{
    // The prize was paid earlier, but the message may still be unread for the backend, for
    // instance after a lost connection. Only the clean-up runs again; no gold is given.
    if (message->IsRead || std::ranges::count(m_claimedRewardMessageIDs, message->GUID) != 0)
        co_return OnRewardClaimed(message);

    // Held while the requests run. It is reset by hand before the popup or the reward sequence, so
    // that it does not last into them.
    std::optional<EventPrizeClaim::WaitForBackend> wait(std::in_place);
    const std::shared_ptr<EventDefinition> event = FindEvent(message->EventID);
    if (!event || !event->m_limitedTimeEvent)
        co_return co_await EventPrizeClaim::ClaimRewardFailed(UnknownEventError);
    // Shares ownership of the record, which is still needed after the waits below.
    const std::shared_ptr<const LimitedTimeEvent> record = event->m_limitedTimeEvent;

    const auto online = GameContext::Instance()->OnlineServiceManager;
    auto* service = online->GetService<LimitedTimeEventService>();
    const auto operation = service ? service->GetRankedRewardData(*record) : nullptr;
    if (!operation) // nobody is signed in
        co_return co_await EventPrizeClaim::ClaimRewardFailed(CodeOf({}));
    co_await operation;
    // Copied before the success check, because a failed request carries its error code in the same
    // data.
    const RankedRewardResult result = operation->Data();
    if (!operation->IsSuccessful())
    {
        const int code = CodeOf(result.RequestResult);
        // Either code means that there is nothing left to collect, so the message is retired. With
        // other errors it stays in the list and can be tried again.
        if (code == static_cast<int>(Error::RewardNotValid) || code == static_cast<int>(Error::RewardAlreadyClaimed))
            OnRewardClaimed(message);
        co_return co_await EventPrizeClaim::ClaimRewardFailed(code);
    }
    const std::vector<int> gold = GoldIn(result);

    // An event without a board has no ranks to show and goes straight to the payment.
    if (record->Leaderboards && !record->Leaderboards->empty())
    {
        auto* boards = online->GetService<LeaderboardService>();
        const auto best =
            boards ? boards->RequestLeaderboardRanks({1, 2, 3}, record->Leaderboards->front().Name, false, true)
                   : nullptr;
        if (best)
            co_await best;
        // Nothing has been paid or noted up to here, so a failure leaves the message waiting for
        // another attempt.
        if (!best || !best->IsSuccessful())
            co_return co_await EventPrizeClaim::ClaimRewardFailed(CodeOf(best ? best->Data().Error : std::nullopt));
        wait.reset();
        // If the popup returns false, the claim ends without payment and the message stays in the
        // list.
        if (!co_await Popups::Open<EventEndedPopup>(event, result, GoldToShow(gold), best->Data().Scores))
            co_return; // another time
    }
    wait.reset();
    CollectReward(*event, result, gold, message);
}

void SurvivalEventManager::CollectReward(const EventDefinition& event, const RankedRewardResult& result,
                                         const std::vector<int>& gold, const MessagePtr& message)
{
    const auto game = GameContext::Instance();
    // The prize, and the note that it was paid, reach the disk together.
    m_claimedRewardMessageIDs.push_back(message->GUID);
    // The ID has to be in the list and the gold added before the save below, which flushes the
    // profile.
    AddRewardsToProfile(event, gold);
    SaveClaimedRewardsToProfile();

    // Must follow the save: it starts MarkMessageRead, which reloads the list of IDs from the
    // profile and would lose one that is not stored yet.
    OnRewardClaimed(message);
    StartRoutine(EventPrizeClaim::PlayRewardsSequence(GoldToShow(gold), false));
    if (auto* service = game->OnlineServiceManager->GetService<LimitedTimeEventService>())
        service->PurgeEvents({event.ID()});
    OnEventResultHandled.Raise(event, result);
    CloudSaveManager::Save();
    if (auto* hub = dynamic_cast<PlayerHubScreen*>(game->UIManager->PlayerHub()))
        hub->RefreshBadgeNotifications();
}

void SurvivalEventManager::AddRewardsToProfile(const EventDefinition& event, const std::vector<int>& gold)
{
    // Each item is booked by itself: {100, 0, 50} makes two increments, 150 in all, and the zero
    // is skipped.
    for (const int amount : gold)
        if (amount > 0)
            GameContext::Instance()->CurrencyHandler->Increment(CurrencyType::Premium, amount,
                                                                IncrementContext::EventPrize, false,
                                                                {Utils::ConvertEventNameFormat(event.m_eventName)});
}

// What was paid already

void SurvivalEventManager::OnRewardClaimed(const MessagePtr& message)
{
    // The reference must not point into this list, since erasing moves its elements. The callers
    // pass the pointer that ClaimReward's own frame holds.
    std::erase(m_eventFinishedMessages, message);
    if (const auto event = FindEvent(message->EventID))
    {
        PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
        const std::string submitted = ExtensionMethods::EventLastGoodSubmittedIDKey(event->TrackType);
        // The player may already have submitted to a later event on the same track. If 41 is
        // claimed while 42 is stored, 42 stays, so its prize can still be recognised as pending.
        if (profile.GetValue(submitted).ToInt32() == event->ID())
            profile.ResetValueToDefault(submitted);
    }
    // The routine takes its own copy of the pointer, so it may outlive the claim that started it.
    StartRoutine(MarkMessageRead(message));
}

engine::Routine SurvivalEventManager::MarkMessageRead(MessagePtr message)
{
    Online::Inbox::MarkAsRead request(message);
    co_await request.Run();
    // The ID stays stored after a failure, so the next claim of this message skips the payment and
    // tries to mark it again.
    if (!request.IsSuccessful || !request.MarkedRead)
        co_return;
    ReadClaimedRewardsFromProfile(); // another player may have come meanwhile
    // The backend now knows that the message is read, so the ID is no longer needed and its slot
    // becomes free.
    std::erase(m_claimedRewardMessageIDs, message->GUID);
    SaveClaimedRewardsToProfile();
}

void SurvivalEventManager::ReadClaimedRewardsFromProfile()
{
    m_claimedRewardMessageIDs.clear();
    // Empty slots are skipped. The others keep their order, oldest first, which the trimming in
    // SaveClaimedRewardsToProfile relies on.
    for (int slot = 0; slot < Constants::NumClaimedRewardsToStore; ++slot)
        if (const std::string id =
                GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::EventClaimedRewardMessageGUIDs(slot));
            !id.empty())
            m_claimedRewardMessageIDs.push_back(id);
}

void SurvivalEventManager::SaveClaimedRewardsToProfile()
{
    std::vector<std::string>& ids = m_claimedRewardMessageIDs;
    // New IDs are appended, so cutting from the front drops the oldest. With two more IDs than
    // slots, the first two go.
    if (std::ssize(ids) > Constants::NumClaimedRewardsToStore)
        ids.erase(ids.begin(), ids.end() - Constants::NumClaimedRewardsToStore);
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Every slot is written, the spare ones with an empty string; otherwise an erased ID would
    // come back at the next read.
    for (int slot = 0; slot < Constants::NumClaimedRewardsToStore; ++slot)
        profile.SetValue(ProfileKeys::EventClaimedRewardMessageGUIDs(slot),
                         slot < std::ssize(ids) ? ids[slot] : std::string());
    profile.Flush();
}
