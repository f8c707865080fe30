/*
 * Turns a backend message into the fields the inbox shows and hands out the gifts it brings. The
 * constructor reads everything once, with a fallback where data is missing, and builds the prizes
 * that GetRewards and CollectRewards share. Collect gives first and flags afterwards; subclasses
 * change what is given by overriding CollectRewards. Each flag is kept both in this object and,
 * under the GUID, in the player's inbox.
 */
#include "liveops/inbox/InboxMessage.h"

#include "base/Text.h"
#include "core/device/Parameters.h"
#include "core/storage/KeyValueStorage.h"
#include "game/GameContext.h"
#include "liveops/inbox/InboxRewards.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/TimeService.h"
#include "profile/prizes/Prize.h"
#include "screens/rewards/GenericRewardRevealPopup.h"

using Brenzo::Core::JsonMap;
using Brenzo::Core::Parameters;
using Brenzo::Orbalt::Helpers::TryGetTypedValue;

namespace
{

constexpr std::string_view ORBALT_ID_TAG = "[$USER_ORBALT_ID$]";
constexpr std::string_view AnyManufacturer = "anymanufacturer";
constexpr std::string_view AnyPlatform = "anyplatform";

std::string WithPlayersNumber(std::string link)
{
    const auto online = GameContext::Instance()->OnlineServiceManager;
    const std::string number = online && online->User() ? std::to_string(online->User()->OrbaltID) : "";
    // Replaces every tag in the link. The search goes on from the place of the last replacement,
    // so the text before it is not scanned again.
    for (size_t at = link.find(ORBALT_ID_TAG); at != std::string::npos; at = link.find(ORBALT_ID_TAG, at))
        link.replace(at, ORBALT_ID_TAG.size(), number);
    return link;
}

PlayerInbox& InboxOfGame()
{
    return GameContext::Instance()->OnlineServiceManager->PlayerInbox();
}

} // namespace

InboxMessage::InboxMessage(MessagePtr message, bool isRead, bool isSeen, bool isCollected)
    : IsRead(isRead), IsSeen(isSeen), IsCollected(isCollected), m_message(std::move(message))
{
    // Taken from "text" as it stands, while the summary and the body below prefer a localised
    // text.
    Title = GetString("text");
    // Three sources in turn: a localised "title", the message's own "Summary", and finally the
    // text "Summary NOT FOUND".
    Summary = GetLocalised("title", GetString("Summary"));
    Detail = GetLocalised("body", GetString("Detail"));
    Link = WithPlayersNumber(GetString("Link"));
    // Must be set before the rewards are read below, which use it to name the message in the log.
    GUID = m_message->GUID;
    Type = m_message->Type;
    ExpiryTime = m_message->ExpiryTime;
    // Lowered once here, because the tests further down compare with lower-case constants and
    // lower only the device's side.
    SpecifiedManufacturer = base::ToLowerAscii(GetStringIfExists("SpecifiedManufacturer", AnyManufacturer));
    SpecifiedPlatform = base::ToLowerAscii(GetStringIfExists("SpecifiedPlatform", AnyPlatform));
    AndroidAppLink = GetStringIfExists("AndroidAppLink", "");
    IosAppLink = GetStringIfExists("IosAppLink", "");

    CTA = static_cast<InboxCTA>(
        TryGetTypedValue<int32_t>(Data(), "Call To Action").value_or(static_cast<int32_t>(InboxCTA::Unknown)));
    const int32_t icon = TryGetTypedValue<int32_t>(Data(), "Icon").value_or(0);
    // A number this enum does not know becomes Info: 4 is QLM, but 5 equals Max and falls back.
    Icon = icon >= 0 && icon < static_cast<int32_t>(InboxIcon::Max) ? static_cast<InboxIcon>(icon) : InboxIcon::Info;
    Pinned = TryGetTypedValue<int32_t>(Data(), "Pinned").value_or(0) != 0;
    m_rewardItems = InboxRewards::Read(Data(), GUID);
}

const JsonMap& InboxMessage::Data() const
{
    // Static because a reference is returned, which must outlive the call. A message without data
    // thus reads like one with an empty map.
    static const JsonMap none;
    return m_message->Data ? *m_message->Data : none;
}

std::string InboxMessage::GetString(std::string_view key) const
{
    return GetStringIfExists(key, std::string(key) + " NOT FOUND");
}

std::string InboxMessage::GetStringIfExists(std::string_view key, std::string_view defaultValue) const
{
    const auto* text = TryGetTypedValue<std::string>(Data(), key);
    return text ? *text : std::string(defaultValue);
}

std::string InboxMessage::GetLocalised(std::string_view key, const std::string& defaultValue) const
{
    // The first entry that has the key wins, so the order of the list is the order of preference.
    for (const JsonMap& texts : m_message->LocalisationList)
        if (const auto* text = TryGetTypedValue<std::string>(texts, key))
            return *text;
    return defaultValue;
}

std::string InboxMessage::ToString() const
{
    return base::Format("[Message - Type: {0}, Action: {1}, GUID: {2}, Title: {3}, Summary: {4}, Details: {5}]", Type,
                        CTA, GUID, Title, Summary, Detail);
}

int InboxMessage::CompareTo(const InboxMessage& other) const
{
    // Gives -1, 0 or 1. With 200 here and 100 in the other it is 0 - 1 = -1, which sorts this one
    // first. Subtracting the times instead could overflow an int.
    return (ExpiryTime < other.ExpiryTime) - (ExpiryTime > other.ExpiryTime);
}

bool InboxMessage::ForThisDeviceManufacturer() const
{
    // The device's maker only has to occur somewhere in the text, so one text can name several.
    return SpecifiedManufacturer == AnyManufacturer ||
           SpecifiedManufacturer.find(base::ToLowerAscii(Parameters::DeviceManufacturer())) != std::string::npos ||
           SpecifiedManufacturer.empty();
}

bool InboxMessage::ForThisPlatform() const
{
    // Unlike the manufacturer, the platform has to match as a whole.
    return SpecifiedPlatform.empty() || SpecifiedPlatform == AnyPlatform ||
           SpecifiedPlatform == base::ToLowerAscii(Parameters::OS());
}

base::TimeSpan InboxMessage::GetTimeRemaining() const
{
    using Brenzo::Orbalt::Services::TimeService;
    // Measured against the server's time and negative after the expiry, which IsExpired relies on.
    return Brenzo::Orbalt::Helpers::EpochTimeToUTCTime(ExpiryTime) - TimeService::Current().ComputedCurrentServerTime();
}

void InboxMessage::MarkOrbaltRead()
{
    m_message->MarkMessageRead(Brenzo::Orbalt::Services::Message::MarkedRead());
}

void InboxMessage::Collect()
{
    // Has to be a named object: it lives to the end of the function and so spans the gift and the
    // flags, where an unnamed one would end on this line.
    const Brenzo::Core::Storage::KeyValueStorage::OneFlush giftAndNote;
    // Must precede the flag, since CollectRewards gives nothing once IsCollected is set.
    CollectRewards();
    FlagMessageAsCollected();
    if (CTA != InboxCTA::ExternalLinkAndGift)
        FlagMessageAsRead();
}

void InboxMessage::CollectRewards()
{
    // Makes a second Collect harmless to the profile: the prizes are given once and the popup is
    // not launched again.
    if (IsCollected || m_rewardItems.empty())
        return;
    for (const std::shared_ptr<Prize>& prize : m_rewardItems)
        prize->AddToProfile(IncrementContext::InboxMessage);
    // The prizes are already in the profile when the popup is launched.
    GenericRewardRevealPopup::LaunchPrizeFlow(m_rewardItems, IncrementContext::NotRelevant);
}

void InboxMessage::FlagMessageAsRead()
{
    IsRead = true;
    // The inbox is told before its records are saved, or the save would miss this change. The two
    // flags below keep the same order.
    InboxOfGame().ReadMessage(GUID);
    InboxOfGame().SaveMessageMeta();
}

void InboxMessage::FlagMessageAsSeen()
{
    IsSeen = true;
    InboxOfGame().SeenMessage(GUID);
    InboxOfGame().SaveMessageMeta();
}

void InboxMessage::FlagMessageAsCollected()
{
    IsCollected = true;
    InboxOfGame().CollectMessage(GUID);
    InboxOfGame().SaveMessageMeta();
}
