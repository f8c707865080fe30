/*
 * Carries sign-in calls to the platform's Android library and its events back to the game. Events
 * arrive as text on any thread, are parsed and queued by AddCorvaneEvent, and reach listeners only
 * when Tick empties the queue. Requests with an answer go through Ask, with a callback type that
 * converts the Java result. NoOpAccessApi stands in without a library: it logs and answers with
 * fixed values.
 */
#include "platform/corvane/AccessApi.h"

#include "base/Errors.h"
#include "content/economy/JsonReads.h"
#include "platform/corvane/AndroidResultCallback.h"
#include "platform/corvane/CvLog.h"

namespace Corvane::Games
{

namespace
{

constexpr std::string_view ON_USER_STATE_CHANGE = "onUserStateChange";
constexpr std::string_view ON_CORVANE_UI_VISIBLE = "onCorvaneUiVisible";
constexpr std::string_view ON_CORVANE_UI_HIDDEN = "onCorvaneUiHidden";

// Indexed by PlayerAccessEvent::Type, so the order must stay that of the enum.
constexpr const char* TypeNames[] = {"AccessLost", "AccessGained", "PlayerSwitched"};

// A missing side, a missing id and an empty id all mean that there is no player.
std::optional<PlayerAccessInfo> PlayerIn(const Brenzo::Core::JsonMap& message, std::string_view side)
{
    const Brenzo::Core::JsonMap* player = ReadMap(message, side);
    std::string id = player ? ReadText(*player, "playerId", "") : "";
    return id.empty() ? std::nullopt : std::optional(PlayerAccessInfo{std::move(id)});
}

PlayerAccessEvent EventFromString(std::string_view text)
{
    const auto message = ParseMessage(text);
    if (!message)
        throw base::Error("the platform does not say who plays: " + std::string(text));
    // The two sides decide the event's type: current B with previous A is PlayerSwitched, B alone
    // is AccessGained, and no current player is AccessLost, whatever the previous one was.
    PlayerAccessEvent event{PlayerIn(*message, "current"), PlayerIn(*message, "previous")};
    CvLog::Log("  currentPlayerId=" + (event.Current ? event.Current->PlayerId : "null"));
    CvLog::Log("  previousPlayerId=" + (event.Previous ? event.Previous->PlayerId : "null"));
    return event;
}

PlayerAccessInfo ToPlayerAccessInfo(const Android::Value& data)
{
    // Null data is an error here, since ToObject throws, whereas a null playerId reads as an empty
    // text.
    return {data.ToObject()->Get("playerId").As<std::string>()};
}

using AndroidRequestPlayerAccessInfoCallback = AndroidResultCallback<PlayerAccessInfo, &ToPlayerAccessInfo>;

Android::ObjectPtr Activity()
{
    return Android::Bridge::Current()->CurrentActivity();
}

} // namespace

void MobileAccessApi::AddCorvaneEvent(std::string_view text)
{
    // Parsed on the caller's thread, before queueing, so an unreadable text fails there and never
    // reaches Tick.
    CorvaneEvent event = CorvaneEvent::Parse(text);
    CvLog::Log("Enqueue corvaneEvent " + event.eventId);
    eventQueue.Add(std::move(event));
}

void MobileAccessApi::Tick()
{
    // Listeners run on the thread that calls Tick, not on the one that added the event.
    while (const auto event = eventQueue.Take())
        Tell(*event);
}

void MobileAccessApi::Tell(const CorvaneEvent& event)
{
    if (event.eventId == ON_CORVANE_UI_HIDDEN)
    {
        CvLog::Log("OnCorvaneUIHidden");
        OnCorvaneUIHidden.Raise();
    }
    else if (event.eventId == ON_USER_STATE_CHANGE)
    {
        // An unreadable message throws here, before any listener is told.
        const PlayerAccessEvent change = EventFromString(event.eventMsg);
        CvLog::Log(std::string("OnPlayerAccessChanged ") + TypeNames[static_cast<size_t>(change.EventType())]);
        OnPlayerAccessChanged.Raise(change);
    }
    else if (event.eventId == ON_CORVANE_UI_VISIBLE)
    {
        CvLog::Log("OnCorvaneUIShown");
        OnCorvaneUIShown.Raise();
    }
    else // what came after it waits for the next frame
        throw base::Error("the platform tells of something unknown: " + event.eventId);
}

void AndroidAccessApi::ShowCorvaneAccessButton()
{
    CvLog::Log("Android ShowCorvaneAccessButton");
    // The activity is fetched anew for each call, because Android may have recreated it since the
    // last one.
    cvgSdk->Call("showCorvaneAccessButton", Activity());
}

void AndroidAccessApi::ShowCorvaneAccessButton(Location location)
{
    CvLog::Log("Android ShowCorvaneAccessButton");
    // The corner crosses as its number, from 0 for TopRight to 3 for TopLeft, so the enum's order
    // is part of the agreement with the library.
    cvgSdk->Call("showCorvaneAccessButton", Activity(), static_cast<int32_t>(location));
}

void AndroidAccessApi::HideCorvaneAccessButton()
{
    CvLog::Log("Android HideCorvaneAccessButton");
    cvgSdk->Call("hideCorvaneAccessButton", Activity());
}

void AndroidAccessApi::ShowCorvaneAccessUIIfNecessary()
{
    CvLog::Log("Android ShowCorvaneAccessUIIfNecessary");
    cvgSdk->Call("showCorvaneAccessUIIfNecessary");
}

PendingPtr<PlayerAccessInfo> AndroidAccessApi::RequestPlayerAccess()
{
    CvLog::Log("Android RequestPlayerAccess");
    return Ask<AndroidRequestPlayerAccessInfoCallback>(*cvgSdk, "requestPlayerAccess");
}

PendingPtr<std::string> AndroidAccessApi::GetPlayerAuthorizationCode()
{
    CvLog::Log("CorvaneSdkAndroidImpl GetPlayerAuthorizationCode");
    return Ask<AndroidPlayerAuthorizationCodeCallback>(*cvgSdk, "getPlayerAuthorizationCode");
}

void NoOpAccessApi::ShowCorvaneAccessButton()
{
    CvLog::Log("CorvaneSdkImpl NoOpShowCorvaneAccessButton");
}

void NoOpAccessApi::HideCorvaneAccessButton()
{
    CvLog::Log("CorvaneSdkImpl NoOpHideCorvaneAccessButton");
}

void NoOpAccessApi::ShowCorvaneAccessUIIfNecessary()
{
    CvLog::Log("CorvaneSdkImpl NoOpShowCorvaneUIIfNecessary");
}

PendingPtr<PlayerAccessInfo> NoOpAccessApi::RequestPlayerAccess()
{
    CvLog::Log("CorvaneSdkImpl NoOpShowCorvaneUI");
    // Raised before the result is returned, so listeners hear of the hidden screen before the
    // caller has the player. No shown event comes first.
    OnCorvaneUIHidden.Raise();
    return Completed<PlayerAccessInfo>({.Data = {"NoOpPlayerId"}, .Error = {}});
}

PendingPtr<std::string> NoOpAccessApi::GetPlayerAuthorizationCode()
{
    CvLog::Log("CorvaneSdkImpl NoOpGetPlayerAuthorizationCode");
    return Completed<std::string>({.Data = "NoOpAuthorizationCode", .Error = {}});
}

} // namespace Corvane::Games
