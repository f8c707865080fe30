/*
 * Declares the PlatformSdk for Android, which works through one Java library object and one
 * callback registered with it. The public methods call that object directly, and the Create
 * methods each build one service API, nearly all of them around the same handle. The crash
 * reporting API wraps the crash reporter instead.
 */
#pragma once

#include "platform/corvane/PlatformSdk.h"

namespace Corvane::Games
{

/// The platform on a phone, through its own library.
class AndroidSdk final : public PlatformSdk
{
public:
    // Java looks classes up by their full name, so this must match the class as it is packaged in
    // the app.
    static constexpr std::string_view CV_KRELL_SDK_JAVA_OBJECT_NAME = "com.corvane.krell.api.CvKrellSdk";

    AndroidSdk();
    ~AndroidSdk() override;

    void SetupCrashReporter() override;
    std::string GetNativeSdkVersion() override;
    std::map<std::string, std::string> GetTestParams() override;
    PendingPtr<bool> DoTestLogin(const std::string& email, const std::string& password) override;
    std::string GetHttpLog() override;
    void PublishToEventSink(const std::string& name, const std::string& data) override;

protected:
    std::unique_ptr<IAccessApi> CreateAccessApi() override;
    std::unique_ptr<IProfilesApi> CreateProfilesApi() override;
    std::unique_ptr<IBlobStoreApi> CreateBlobStoreApi() override;
    std::unique_ptr<IStatsApi> CreateStatsApi() override;
    std::unique_ptr<ILeaderboardsApi> CreateLeaderboardsApi() override;
    std::unique_ptr<IAchievementsApi> CreateAchievementsApi() override;
    std::unique_ptr<INotificationsApi> CreateNotificationsApi() override;
    std::unique_ptr<IDeepLinksApi> CreateDeepLinksApi() override;
    std::unique_ptr<ICrashReportingApi> CreateCrashReportingApi() override;
    std::unique_ptr<ITelemetryApi> CreateTelemetryApi() override;
    std::unique_ptr<ISocialApi> CreateSocialApi() override;

private:
    class AndroidCallback;

    /// The library, begun at its first use, which is the set-up of the crash reporter.
    const Android::ObjectPtr& cvgSdk();

    // Empty until the library's init has returned; the service APIs are given this same pointer.
    Android::ObjectPtr cvgSdkImpl;
    // Kept so that the destructor can still reach the callback that the library holds.
    std::shared_ptr<AndroidCallback> _gCallback;
};

} // namespace Corvane::Games
