/*
 * Gives the base platform's answers, which log at most, and runs the update of each frame.
 */
#include "platform/corvane/PlatformSdk.h"

#include "platform/corvane/CvLog.h"
#include "platform/corvane/ResponseManager.h"

namespace Corvane::Games
{

std::map<std::string, std::string> PlatformSdk::GetTestParams()
{
    CvLog::Log("GetTestParams");
    return {};
}

PendingPtr<bool> PlatformSdk::DoTestLogin(const std::string&, const std::string&)
{
    // Already complete when handed back, and false without an error, so a caller sees a refused
    // login and not a failure.
    return Completed<bool>({.Data = false, .Error = {}});
}

void PlatformSdk::PublishToEventSink(const std::string&, const std::string&)
{
    CvLog::Log("PublishToEventSink");
}

void PlatformSdk::ShowCorvaneAccessButton()
{
    CvLog::Log("CorvaneSdkDummyImpl ShowCorvaneAccessButton.");
}

void PlatformSdk::HideCorvaneAccessButton()
{
    CvLog::Log("CorvaneSdkDummyImpl HideCorvaneAccessButton.");
}

void PlatformSdk::NotifyUpdate()
{
    // Queued answers go first, so that handlers of OnUpdate run after them.
    ResponseManager::DispatchResponseOnUiThread();
    OnUpdate.Raise();
}

} // namespace Corvane::Games
