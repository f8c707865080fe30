/*
 * Brings the platform's library up in a fixed order and picks which one to use. The instance has
 * to be set before the crash reporter and the version, as both are asked of it.
 */
#include "platform/corvane/Initialization.h"

#include "platform/corvane/AndroidSdk.h"
#include "platform/corvane/CorvaneGamesSdkTicker.h"
#include "platform/corvane/CvLog.h"
#include "platform/corvane/ResponseManager.h"

namespace Corvane::Games
{

void Initialization::Initialize()
{
    CvLog::Log("CorvaneGamesSdk BeforeSceneLoad Android Initialize");
    ResponseManager::StaticInit();
    CorvaneGamesSdk::SetInstance(CreateSdk());
    PlatformSdk& sdk = *CorvaneGamesSdk::Instance();
    sdk.SetupCrashReporter();
    CorvaneGamesSdkTicker::Create();
    CvLog::LogF("CorvaneGamesSdk initialized, version: {0}", sdk.GetNativeSdkVersion());
}

// The bridge decides: without a current one the base class itself serves, whose parts are no-ops.
std::unique_ptr<PlatformSdk> Initialization::CreateSdk()
{
    if (Android::Bridge::Current())
    {
        CvLog::Log("CorvaneGamesSdk loading with Android APIs.");
        return std::make_unique<AndroidSdk>();
    }
    CvLog::Log("CorvaneGamesSdk loading with no-op APIs.");
    return std::make_unique<PlatformSdk>();
}

} // namespace Corvane::Games
