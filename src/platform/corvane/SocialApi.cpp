/*
 * Carries friends, blocks and presence between the platform and the game. Requests go out by
 * method name through Ask, paired with a callback type whose converter turns the Java answer into
 * C++ values. News comes the other way: Tick empties the event queue, Tell picks the listener list
 * by event id, and SocialEventParser reads the message text. The no-op class answers the same
 * requests with fixed data and never touches the library.
 */
#include "platform/corvane/SocialApi.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "content/economy/JsonReads.h"
#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/Deferred.h"

namespace Corvane::Games
{

namespace
{

constexpr std::string_view ON_PRESENCE_UPDATED = "onPresenceUpdated";

// Shared by the friend and block lists, which differ only in the label they log. The order of the
// Java collection is kept, and only player ids reach the log, not handles.
std::vector<Profile> ToProfileList(const Android::Value& data, const char* label)
{
    std::vector<Profile> profiles;
    std::vector<std::string> names;
    for (const Android::ObjectPtr& player : Android::Elements(*data.ToObject()))
    {
        profiles.push_back({player->Get("playerId").As<std::string>(), player->Get("handle").As<std::string>()});
        names.push_back(profiles.back().PlayerID);
    }
    CvLog::Log(label + CvLog::Joined(names));
    return profiles;
}

std::vector<Profile> ToFriends(const Android::Value& data)
{
    return ToProfileList(data, "ToFriendsResult friends: ");
}

std::vector<Profile> ToBlocks(const Android::Value& data)
{
    return ToProfileList(data, "ToBlocksResult blocks: ");
}

// Yields an error or a presence for each player. The error is tested first, so the presence is
// read only where there is none. A player with neither is left out of the map, so a caller must be
// ready not to find an id it asked for.
PresenceInfoResults ToPresences(const Android::Value& data)
{
    PresenceInfoResults results;
    for (const auto& [playerId, entry] : Android::Entries(*data.ToObject()))
        if (auto error = AndroidJavaConverter::ToError(*entry))
            results.emplace(playerId, PresenceInfoResult{.Error = std::move(error), .PresenceInfo = {}});
        else if (const auto presence = entry->Get("presence").As<Android::ObjectPtr>())
        {
            // The ordinal is the position of the constant in the Java enum. The cast is right only
            // while PresenceStatus numbers its values in the same order.
            const auto status = presence->Get("status").ToObject()->Call("ordinal").As<int32_t>();
            results.emplace(playerId,
                            PresenceInfoResult{.Error = {},
                                               .PresenceInfo = PresenceInfo{presence->Get("playerId").As<std::string>(),
                                                                            static_cast<PresenceStatus>(status)}});
        }
    return results;
}

std::string ToRemovedFriend(const Android::Value& data)
{
    std::string text = AndroidJavaConverter::ToText(data);
    CvLog::Log("RemoveFriendResult: " + text);
    return text;
}

using AndroidGetFriendsCallback = AndroidResultCallback<std::vector<Profile>, &ToFriends>;
using AndroidGetBlocksCallback = AndroidResultCallback<std::vector<Profile>, &ToBlocks>;
using AndroidGetPresenceInfoCallback = AndroidResultCallback<PresenceInfoResults, &ToPresences>;
using AndroidRemoveFriendCallback = AndroidResultCallback<std::string, &ToRemovedFriend>;

// Works for both Profile and PresenceInfo, as each has a PlayerID. The log line is written even
// without content, as in "onFriendAddedEvent " with nothing after it, but then no handler is
// called.
template <typename T>
void Emit(const SharedEvent<T>& event, const std::string& name, const std::optional<T>& content)
{
    CvLog::Log(name + "Event " + (content ? content->PlayerID : ""));
    if (content)
        event.Raise(*content);
}

} // namespace

// Runs until the queue is empty, so an event that a handler adds meanwhile is told in the same
// call. Each event is taken out before it is told, so one that ends in an exception is not tried
// again.
void SocialApi::Tick()
{
    while (const auto event = eventQueue.Take())
        Tell(*event);
}

void SocialApi::Tell(const CorvaneEvent& event)
{
    // The pairs hold references because a SharedEvent owns a mutex and cannot be copied. A further
    // event that carries a profile needs just another row here.
    const std::pair<std::string_view, const SharedEvent<Profile>&> ofProfiles[] = {{"onFriendAdded", OnFriendAdded},
                                                                                   {"onFriendRemoved", OnFriendRemoved},
                                                                                   {"onBlockAdded", OnBlockAdded},
                                                                                   {"onBlockRemoved", OnBlockRemoved}};
    for (const auto& [id, list] : ofProfiles)
        if (event.eventId == id)
            return Emit(list, event.eventId, SocialEventParser::ProfileFromEventMsg(event.eventMsg));
    if (event.eventId != ON_PRESENCE_UPDATED) // what came after it waits for the next frame
        throw base::Error("the platform tells of something unknown: " + event.eventId);
    Emit(OnPresenceUpdated, event.eventId, SocialEventParser::PresenceFromEventMsg(event.eventMsg));
}

// Gives nothing for an empty message, for one that does not parse, and for one without a player
// id. A missing handle is tolerated and becomes an empty string, so users of the profile can rely
// on the id alone.
std::optional<Profile> SocialEventParser::ProfileFromEventMsg(std::string_view message)
{
    if (message.empty())
        return std::nullopt;
    const auto profile = ParseMessage(message);
    if (!profile)
    {
        CvLog::Log("Failed to parse eventMsg: " + std::string(message));
        return std::nullopt;
    }
    std::string playerId = ReadText(*profile, "playerId", "");
    if (playerId.empty())
    {
        CvLog::Log("ProfileFromEventMsg missing required fields.");
        return std::nullopt;
    }
    return Profile{std::move(playerId), ReadText(*profile, "handle", "")};
}

// Follows the same steps as for a profile, but a missing player id is passed over without a log
// line.
std::optional<PresenceInfo> SocialEventParser::PresenceFromEventMsg(std::string_view message)
{
    if (message.empty())
        return std::nullopt;
    const auto presence = ParseMessage(message);
    if (!presence)
    {
        CvLog::Log("Failed to parse eventMsg: " + std::string(message));
        return std::nullopt;
    }
    std::string playerId = ReadText(*presence, "playerId", "");
    if (playerId.empty())
        return std::nullopt;
    // A missing status is read as empty text, which MapPresenceStatus turns into Offline.
    return PresenceInfo{std::move(playerId), MapPresenceStatus(ReadText(*presence, "status", ""))};
}

// Only "ONLINE" counts, in upper or lower case. "online" gives Online, while "away" or an empty
// text gives Offline, so an unfamiliar status never shows a player as present.
PresenceStatus SocialEventParser::MapPresenceStatus(std::string_view status)
{
    return base::EqualsIgnoreCase(status, "ONLINE") ? PresenceStatus::Online : PresenceStatus::Offline;
}

PendingPtr<std::vector<Profile>> AndroidSocialApi::GetFriends()
{
    CvLog::Log(" CorvaneAndroidSocial GetFriends ");
    return Ask<AndroidGetFriendsCallback>(*cvgSdk, "getFriends");
}

PendingPtr<std::vector<Profile>> AndroidSocialApi::GetBlocks()
{
    CvLog::Log("CorvaneAndroidSocial GetBlocks");
    return Ask<AndroidGetBlocksCallback>(*cvgSdk, "getBlocks");
}

// The answer passes through ToPresences, so it may hold fewer players than were asked for, and
// some entries may hold an error instead of a presence.
PendingPtr<PresenceInfoResults> AndroidSocialApi::GetPresenceInfo(const std::vector<std::string>& playerIDs)
{
    CvLog::Log("calling GetPresenceInfo " + CvLog::Joined(playerIDs));
    return Ask<AndroidGetPresenceInfoCallback>(*cvgSdk, "getPresenceInfo", playerIDs);
}

// Like the two sheets below, this only asks the library to show something. Nothing comes back here
// about what the player chose.
void AndroidSocialApi::PresentSocialActionSheet(const std::string& playerID)
{
    CvLog::Log("Android PresentSocialActionSheet");
    cvgSdk->Call("presentSocialActionSheet", playerID);
}

void AndroidSocialApi::PresentBlockPlayerActionSheet(const std::string& playerID)
{
    CvLog::Log("Android PresentBlockPlayerActionSheet");
    cvgSdk->Call("presentBlockPlayerActionSheet", playerID);
}

void AndroidSocialApi::PresentReportPlayerActionSheet(const std::string& playerID)
{
    CvLog::Log("Android PresentReportPlayerActionSheet");
    cvgSdk->Call("presentReportPlayerActionSheet", playerID);
}

PendingPtr<std::string> AndroidSocialApi::RemoveFriend(const std::string& playerID)
{
    CvLog::Log("CorvaneAndroidSocial RemoveFriend");
    return Ask<AndroidRemoveFriendCallback>(*cvgSdk, "removeFriend", playerID);
}

// An empty list is a normal answer, so callers run the same code as for a player without friends.
PendingPtr<std::vector<Profile>> NoOpSocialApi::GetFriends()
{
    CvLog::Log("CorvaneSdkImpl NoOpGetFriends");
    return DeferredData(std::vector<Profile>());
}

PendingPtr<std::vector<Profile>> NoOpSocialApi::GetBlocks()
{
    CvLog::Log("CorvaneSdkImpl NoOpGetBlocks");
    return DeferredData(std::vector<Profile>());
}

PendingPtr<PresenceInfoResults> NoOpSocialApi::GetPresenceInfo(const std::vector<std::string>&)
{
    CvLog::Log("CorvaneSdkImpl NoOpGetPresenceInfo");
    // The ids asked for are ignored. The single entry is filed under "noop", so looking up a real
    // id finds nothing, just as with a player that ToPresences leaves out.
    return DeferredData(PresenceInfoResults{{"noop", {.Error = {}, .PresenceInfo = PresenceInfo{"noop"}}}});
}

void NoOpSocialApi::PresentSocialActionSheet(const std::string&)
{
    CvLog::Log("CorvaneSdkImpl NoOpPresentSocialActionSheet");
}

void NoOpSocialApi::PresentBlockPlayerActionSheet(const std::string&)
{
    CvLog::Log("CorvaneSdkImpl NoOpPresentBlockPlayerActionSheet");
}

void NoOpSocialApi::PresentReportPlayerActionSheet(const std::string&)
{
    CvLog::Log("CorvaneSdkImpl NoOpPresentReportPlayerActionSheet");
}

// Answers with the text "noop" whichever player is named, and no friend list changes.
PendingPtr<std::string> NoOpSocialApi::RemoveFriend(const std::string&)
{
    CvLog::Log("CorvaneSdkImpl NoOpRemoveFriend");
    return DeferredData(std::string("noop"));
}

} // namespace Corvane::Games
