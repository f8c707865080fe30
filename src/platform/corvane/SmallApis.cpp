/*
 * Implements the small services. The Android classes forward each call to the library object by
 * method name, while the no-op ones write a log line and do nothing else. The controller calls
 * also hand back an already completed, empty result, so their callers need no special case.
 */
#include "platform/corvane/SmallApis.h"

#include "platform/corvane/CvLog.h"

namespace Corvane::Games
{

namespace
{

// Indexed by the value of NotificationEvent, so the order must match the enum: Acknowledged is 2
// and finds the third name. A new event needs its name here too.
constexpr const char* EventNames[] = {"Received", "Presented", "Acknowledged", "Dismissed", "Ignored", "Scheduled"};

} // namespace

void AndroidNotificationsApi::RegisterNotificationToken(const std::string& token)
{
    CvLog::Log("Android RegisterNotificationToken:");
    cvgSdk->Call("registerMessagingToken", token);
}

void AndroidNotificationsApi::HandleNotificationEvent(NotificationEvent event, const std::string& json)
{
    // The same number picks the logged name and goes to the library, so renumbering the enum
    // changes both.
    const auto number = static_cast<int32_t>(event);
    CvLog::LogF("Android HandleNotificationEvent: {0} intVal={1}", EventNames[number], number);
    cvgSdk->Call("notifyMessagingEvent", number, json);
}

void NoOpNotificationsApi::RegisterNotificationToken(const std::string&)
{
    CvLog::Log("RegisterNotificationToken: ");
}

void NoOpNotificationsApi::HandleNotificationEvent(NotificationEvent event, const std::string&)
{
    CvLog::Log(std::string("HandleNotificationEvent: ") + EventNames[static_cast<size_t>(event)]);
}

void AndroidDeepLinksApi::HandleDeepLink(const std::string& link, bool processedByGame)
{
    CvLog::LogF("Android HandleDeepLink:{0} processedByGame:{1}", link, processedByGame);
    cvgSdk->Call("handleDeepLink", link, processedByGame);
}

void NoOpDeepLinksApi::HandleDeepLink(const std::string& link, bool)
{
    CvLog::Log("HandleDeepLink: " + link);
}

PendingPtr<> NoOpControllerApi::RequestConnections(uint32_t, uint32_t)
{
    CvLog::Log("NoOp RequestControllerConnections");
    return Completed<void>({});
}

PendingPtr<> NoOpControllerApi::SetGlobalLayout(const std::string&)
{
    CvLog::Log("NoOp SetGlobalControllerLayout");
    return Completed<void>({});
}

PendingPtr<> NoOpControllerApi::SetGlobalVariable(const std::string&, const std::string&)
{
    CvLog::Log("NoOp SetGlobalControllerVariable");
    return Completed<void>({});
}

} // namespace Corvane::Games
