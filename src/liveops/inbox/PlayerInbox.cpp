/*
 * Holds the backend's messages in memory beside records, one for each GUID, of what the player
 * read, saw and collected. A reload empties the list and asks the backend; the answer reaches
 * RefreshInboxMessages, which reads the records from the profile again, gives each message its
 * flags, drops records without a message, sorts, and applies the silent messages. Marks that were
 * not saved by then are lost, because that reading replaces the records in memory.
 */
#include "liveops/inbox/PlayerInbox.h"

#include "base/Parse.h"
#include "base/Sort.h"
#include "core/application/Application.h"
#include "core/json/JSON.h"
#include "core/json/ReadJson.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "liveops/inbox/CSInboxMessage.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/MessagingService.h"
#include "online/requests/OnlineRequests.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"

#include <algorithm>

using Brenzo::Core::JsonList;
using Brenzo::Core::JsonMap;
using Brenzo::Core::JsonValue;
using Brenzo::Orbalt::Helpers::TextOf;
using Brenzo::Orbalt::Helpers::TryGetTypedValue;

namespace
{

constexpr int InboxRefreshMinutesLimit = 5;
constexpr const char* MessageMetaKey = "m";
constexpr const char* ReadMessagesKey = "r"; // of saves from before messages could be seen and collected

/// The flags are texts.
bool ReadFlag(const JsonMap& record, std::string_view key)
{
    bool flag = false;
    base::TryParse(TextOf(record, key), flag);
    return flag;
}

// ReadFlag parses these words back when the records are loaded.
const char* FlagText(bool flag)
{
    return flag ? "True" : "False";
}

JsonValue ReadStoredMeta()
{
    return Brenzo::Core::ReadJson(
        GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::InboxMessageData).ToString());
}

/// The events have them.
bool IsForEvents(int type)
{
    return type == Online::Inbox::EventAnnouncementID || type == Online::Inbox::EventRewardID ||
           type == Online::Inbox::EventFinishedID;
}

// A gift that was seen but not collected still waits; any other message is done with once it is
// seen.
bool StillWaits(const InboxMessage& message)
{
    const bool isGift =
        message.CTA == InboxMessage::InboxCTA::ExternalLinkAndGift || message.CTA == InboxMessage::InboxCTA::Gift;
    return isGift ? !message.IsCollected : !message.IsSeen;
}

} // namespace

PlayerInbox::MessageMeta PlayerInbox::MessageMeta::FromDictionary(const JsonMap& record)
{
    // Filled by position, so the keys follow the order of the struct's fields: GUID, Read, Seen,
    // Collected. Reordering the fields would swap flags without an error.
    return {TextOf(record, "g"), ReadFlag(record, "r"), ReadFlag(record, "s"), ReadFlag(record, "c")};
}

JsonMap PlayerInbox::MessageMeta::ToDictionary() const
{
    return {{"g", GUID}, {"s", FlagText(Seen)}, {"c", FlagText(Collected)}, {"r", FlagText(Read)}};
}

void PlayerInbox::Initialise(OnlineServiceManager& online)
{
    // Coming back from a pause asks unforced and so within the time limit, while reaching the menu
    // forces a reload.
    m_subscriptions.push_back(Brenzo::Core::Application::ApplicationPaused().Add([this](bool paused) {
        if (!paused)
            TriggerReload(false);
    }));
    m_subscriptions.push_back(online.OnMessagesLoaded.Add(
        [this](const Brenzo::Orbalt::Services::MessageList& messages) { RefreshInboxMessages(messages); }));
    // The UI manager has to exist by now, or the menu will not force reloads.
    if (const auto ui = GameContext::Instance()->UIManager)
        m_subscriptions.push_back(ui->OnPhaseChangeEnd.Add([this](std::string_view phase, bool, std::string_view) {
            if (phase == Constants::MenuPhaseName)
                TriggerReload(true);
        }));
}

// The messages

bool PlayerInbox::TriggerReload(bool force)
{
    const base::DateTime now = engine::Time::Now();
    // After a reload at 12:00:00 an unforced call at 12:05:00 is still refused, and one at
    // 12:05:01 goes through.
    if (!force && now <= m_lastUpdated.AddMinutes(InboxRefreshMinutesLimit))
        return false;
    m_messages.clear();
    // Before the first load there is nothing to replace, as RefreshInboxMessages loads the records
    // itself.
    if (force && m_hasMeta)
        LoadMessageMeta(); // the profile may have become another one
    OnPlayerInboxRefresh.Raise();
    OnlineServiceManager& online = *GameContext::Instance()->OnlineServiceManager;
    auto* service = online.GetService<Brenzo::Orbalt::Services::MessagingService>();
    if (force && service)
        service->ForgetMessages();
    online.RefreshMessagesAndEvents();
    // Noted when the question goes out, not when the answer comes, so a request that fails also
    // holds back the unforced ones.
    m_lastUpdated = now;
    return true;
}

void PlayerInbox::RefreshInboxMessages(const Brenzo::Orbalt::Services::MessageList& messages)
{
    // The messages are built anew, not updated: whoever still holds one from before has an object
    // that is no longer in the inbox.
    m_messages.clear();
    LoadMessageMeta();
    for (const Brenzo::Orbalt::Services::MessagePtr& message : messages)
    {
        if (IsForEvents(message->Type) || message->GUID.empty()) // by which is noted what was collected
            continue;
        const MessageMeta* known = FindMeta(message->GUID);
        // A message without a record starts with all three flags false, and gets a record only
        // when something is marked.
        const MessageMeta meta = known ? *known : MessageMeta();
        if (message->Type == Online::Inbox::SilentCSMessageID)
            m_messages.push_back(std::make_shared<CSInboxMessage>(message, meta.Read, meta.Seen, meta.Collected));
        else
            m_messages.push_back(std::make_shared<InboxMessage>(message, meta.Read, meta.Seen, meta.Collected));
    }
    // Records A, B and C with an answer of B and D leave only B. An empty answer drops them all,
    // though the profile keeps its copy until the next save.
    std::erase_if(m_messageMeta, [this](const MessageMeta& meta) {
        return std::ranges::none_of(m_messages, [&](const auto& message) { return message->GUID == meta.GUID; });
    });
    base::StableSort(m_messages, [](const auto& a, const auto& b) { return a->CompareTo(*b) < 0; });
    // Before the event, so that listeners find the silent messages already applied.
    ApplySilentMessages();
    OnPlayerInboxRefresh.Raise();
}

void PlayerInbox::ApplySilentMessages()
{
    // The copy also shares ownership, so the messages outlive a clearing of m_messages within the
    // loop.
    const Messages messages = m_messages; // what they change may have the inbox loaded again
    for (const std::shared_ptr<InboxMessage>& message : messages)
        if (IsSilentMessage(*message) && !message->IsCollected)
        {
            message->Collect();
            message->MarkOrbaltRead();
        }
}

PlayerInbox::Messages PlayerInbox::GetMessagesByType(int type) const
{
    Messages messages = m_messages;
    std::erase_if(messages, [&](const auto& message) { return message->Type != type; });
    return messages;
}

bool PlayerInbox::IsInboxMessage(const InboxMessage& message)
{
    // A range of numbers: a type added between these two counts as an inbox message too.
    return message.Type >= Online::Inbox::GlobalMessageID && message.Type <= Online::Inbox::GlobalRewardID;
}

bool PlayerInbox::IsSilentMessage(const InboxMessage& message)
{
    return message.Type == Online::Inbox::SilentCSMessageID;
}

int PlayerInbox::GetInboxNotificationsCount() const
{
    // Unlike GetUnseenInboxMessages this leaves out messages for other devices and platforms, but
    // counts a gift that was seen and not collected.
    return static_cast<int>(std::ranges::count_if(m_messages, [](const auto& message) {
        return message->ForThisDeviceManufacturer() && message->ForThisPlatform() && IsInboxMessage(*message) &&
               StillWaits(*message);
    }));
}

int PlayerInbox::GetUnreadMessages() const
{
    // Counts messages of every type in the list, the silent ones included.
    return static_cast<int>(std::ranges::count_if(m_messages, [](const auto& message) { return !message->IsRead; }));
}

int PlayerInbox::GetUnseenInboxMessages() const
{
    return static_cast<int>(std::ranges::count_if(
        m_messages, [](const auto& message) { return IsInboxMessage(*message) && !message->IsSeen; }));
}

// What the player did with them

const PlayerInbox::MessageMeta* PlayerInbox::FindMeta(std::string_view guid) const
{
    // The result points into m_messageMeta and is good only until records are added, removed or
    // loaded.
    const auto found = std::ranges::find(m_messageMeta, guid, &MessageMeta::GUID);
    return found == m_messageMeta.end() ? nullptr : &*found;
}

PlayerInbox::MessageMeta& PlayerInbox::MetaOf(const std::string& guid)
{
    const auto found = std::ranges::find(m_messageMeta, guid, &MessageMeta::GUID);
    if (found != m_messageMeta.end())
        return *found;
    // The new record has all flags false. If no message in the inbox has this GUID, the next
    // answer from the backend drops it.
    m_messageMeta.push_back({guid});
    return m_messageMeta.back();
}

bool PlayerInbox::HasReadMessage(std::string_view guid) const
{
    const MessageMeta* meta = FindMeta(guid);
    return meta && meta->Read;
}

bool PlayerInbox::HasSeenMessage(std::string_view guid) const
{
    const MessageMeta* meta = FindMeta(guid);
    return meta && meta->Seen;
}

bool PlayerInbox::HasCollectedMessage(std::string_view guid) const
{
    const MessageMeta* meta = FindMeta(guid);
    return meta && meta->Collected;
}

void PlayerInbox::LoadMessageMeta()
{
    m_messageMeta.clear();
    // Set before anything is parsed, so an empty or unreadable entry counts as loaded and may be
    // overwritten by a save.
    m_hasMeta = true;
    const JsonValue stored = ReadStoredMeta();
    const auto* record = stored.As<JsonMap>();
    if (!record)
        return;
    // The older list is used only if this one is absent or no list. There, two GUIDs become two
    // records with all flags true, and the next save writes them in the newer form.
    if (const auto* entries = TryGetTypedValue<JsonList>(*record, MessageMetaKey))
    {
        for (const JsonValue& entry : *entries)
            if (const auto* fields = entry.As<JsonMap>())
                m_messageMeta.push_back(MessageMeta::FromDictionary(*fields));
    }
    else if (const auto* guids = TryGetTypedValue<JsonList>(*record, ReadMessagesKey))
        for (const JsonValue& guid : *guids)
            if (const auto* text = guid.As<std::string>())
                m_messageMeta.push_back({*text, true, true, true});
    std::erase_if(m_messageMeta, [](const MessageMeta& meta) { return meta.GUID.empty(); });
}

JsonMap PlayerInbox::MessageMetaToDictionary() const
{
    JsonList entries;
    for (const MessageMeta& meta : m_messageMeta)
        entries.push_back(meta.ToDictionary());
    return {{MessageMetaKey, std::move(entries)}};
}

void PlayerInbox::SaveMessageMeta()
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    // Without a load the records in memory are not the whole of what is stored, and writing them
    // would wipe the rest.
    if (m_hasMeta)
        profile.SetValue(ProfileKeys::InboxMessageData, Brenzo::Core::Json::Serialize(MessageMetaToDictionary()));
    profile.Flush();
}
