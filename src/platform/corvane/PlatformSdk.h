/*
 * Gives the game one object through which it reaches the parts of its platform, such as profiles,
 * stats and leaderboards. An accessor like StatsApi goes through GetApi, which makes the part on
 * first use with a virtual Create method and keeps it in a Slot. A platform overrides those Create
 * methods; the base ones make no-op parts, which the feature queries recognise by their type.
 * Safety, session, display, controller and connect flow are plain members without such a choice.
 * CorvaneGamesSdk holds the current instance, which must be set before it is used.
 */
#pragma once

#include "platform/corvane/AccessApi.h"
#include "platform/corvane/BlobStoreApi.h"
#include "platform/corvane/CrashReportingApi.h"
#include "platform/corvane/ProfilesApi.h"
#include "platform/corvane/ProgressionApis.h"
#include "platform/corvane/SharedEvent.h"
#include "platform/corvane/SmallApis.h"
#include "platform/corvane/SocialApi.h"
#include "platform/corvane/TelemetryApi.h"

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>

namespace Corvane::Games
{

/// The platform on which the game was published: its players and what it keeps for them. This one stands for no
/// platform, and answers without doing anything.
///
/// Each part is made when somebody first asks for it, from any thread, and then stays.
class PlatformSdk
{
public:
    virtual ~PlatformSdk() = default;

    std::string SdkVersion() { return GetNativeSdkVersion(); }
    // The pointer to member still calls virtually, so a subclass's CreateAccessApi is the one that
    // runs. The reference is good as long as this object lives.
    IAccessApi& AccessApi() { return GetApi(_accessApi, &PlatformSdk::CreateAccessApi); }
    IProfilesApi& ProfilesApi() { return GetApi(_profilesApi, &PlatformSdk::CreateProfilesApi); }
    IBlobStoreApi& BlobStoreApi() { return GetApi(_blobStoreApi, &PlatformSdk::CreateBlobStoreApi); }
    IStatsApi& StatsApi() { return GetApi(_statsApi, &PlatformSdk::CreateStatsApi); }
    ILeaderboardsApi& LeaderboardsApi() { return GetApi(_leaderboardsApi, &PlatformSdk::CreateLeaderboardsApi); }
    IAchievementsApi& AchievementsApi() { return GetApi(_achievementsApi, &PlatformSdk::CreateAchievementsApi); }
    INotificationsApi& NotificationsApi() { return GetApi(_notificationsApi, &PlatformSdk::CreateNotificationsApi); }
    IDeepLinksApi& DeepLinksApi() { return GetApi(_deepLinksApi, &PlatformSdk::CreateDeepLinksApi); }
    ICrashReportingApi& CrashReportingApi()
    {
        return GetApi(_crashReportingApi, &PlatformSdk::CreateCrashReportingApi);
    }
    ITelemetryApi& TelemetryApi() { return GetApi(_telemetryApi, &PlatformSdk::CreateTelemetryApi); }
    ISocialApi& SocialApi() { return GetApi(_socialApi, &PlatformSdk::CreateSocialApi); }
    // The same on every platform
    NoOpSafetyApi& SafetyApi() { return m_safetyApi; }
    NoOpSessionApi& SessionApi() { return m_sessionApi; }
    NoOpDisplayApi& DisplayApi() { return m_displayApi; }
    NoOpControllerApi& ControllerApi() { return m_controllerApi; }
    NoOpCustomConnectFlowApi& CustomConnectFlowApi() { return m_customConnectFlowApi; }

    // Asking makes the part if it does not exist yet. A part counts as supported when it is not
    // the no-op class, so a platform that keeps the base CreateAccessApi gives false here.
    bool IsAccessFeatureSupported() { return !IsA<NoOpAccessApi>(AccessApi()); }
    bool IsProfilesFeatureSupported() { return !IsA<NoOpProfilesApi>(ProfilesApi()); }
    bool IsBlobStoreFeatureSupported() { return !IsA<NoOpBlobStoreApi>(BlobStoreApi()); }
    bool IsStatsFeatureSupported() { return !IsA<NoOpStatsApi>(StatsApi()); }
    bool IsLeaderboardsFeatureSupported() { return !IsA<NoOpLeaderboardsApi>(LeaderboardsApi()); }
    bool IsAchievementsFeatureSupported() { return !IsA<NoOpAchievementsApi>(AchievementsApi()); }
    bool IsNotificationsFeatureSupported() { return !IsA<NoOpNotificationsApi>(NotificationsApi()); }
    bool IsDeepLinksFeatureSupported() { return !IsA<NoOpDeepLinksApi>(DeepLinksApi()); }
    bool IsCrashReportingFeatureSupported() { return !IsA<NoOpCrashReportingApi>(CrashReportingApi()); }
    bool IsTelemetryFeatureSupported() { return !IsA<NoOpTelemetryApi>(TelemetryApi()); }
    bool IsSocialFeatureSupported() { return !IsA<NoOpSocialApi>(SocialApi()); }
    // Constant, since these parts are no-op members that a subclass cannot replace through a
    // Create method.
    static constexpr bool IsSafetyFeatureSupported() { return false; }
    static constexpr bool IsSessionFeatureSupported() { return false; }
    static constexpr bool IsDisplayFeatureSupported() { return false; }
    static constexpr bool IsControllerFeatureSupported() { return false; }
    static constexpr bool IsCustomConnectFlowFeatureSupported() { return false; }

    virtual void SetupCrashReporter() { _crashReporter = std::make_unique<CrashReporter>(); }
    virtual std::string GetNativeSdkVersion() { return "unversioned"; }
    // For tests of the platform's makers
    virtual std::map<std::string, std::string> GetTestParams();
    virtual PendingPtr<bool> DoTestLogin(const std::string& email, const std::string& password);
    virtual std::string GetHttpLog() { return "[]"; }
    virtual void PublishToEventSink(const std::string& name, const std::string& data);
    virtual void ShowCorvaneAccessButton();
    virtual void HideCorvaneAccessButton();

    /// Once a frame: what other threads have queued, then the event.
    void NotifyUpdate();
    SharedEvent<> OnUpdate;

protected:
    // GetApi calls the Create methods while it holds ApiInitializationLock. An override must not
    // return null, and must not ask this object for another part that is not made yet, since one
    // thread cannot take that lock twice.
    virtual std::unique_ptr<IAccessApi> CreateAccessApi() { return std::make_unique<NoOpAccessApi>(); }
    virtual std::unique_ptr<IProfilesApi> CreateProfilesApi() { return std::make_unique<NoOpProfilesApi>(); }
    virtual std::unique_ptr<IBlobStoreApi> CreateBlobStoreApi() { return std::make_unique<NoOpBlobStoreApi>(); }
    virtual std::unique_ptr<IStatsApi> CreateStatsApi() { return std::make_unique<NoOpStatsApi>(); }
    virtual std::unique_ptr<ILeaderboardsApi> CreateLeaderboardsApi()
    {
        return std::make_unique<NoOpLeaderboardsApi>();
    }
    virtual std::unique_ptr<IAchievementsApi> CreateAchievementsApi()
    {
        return std::make_unique<NoOpAchievementsApi>();
    }
    virtual std::unique_ptr<INotificationsApi> CreateNotificationsApi()
    {
        return std::make_unique<NoOpNotificationsApi>();
    }
    virtual std::unique_ptr<IDeepLinksApi> CreateDeepLinksApi() { return std::make_unique<NoOpDeepLinksApi>(); }
    virtual std::unique_ptr<ICrashReportingApi> CreateCrashReportingApi()
    {
        return std::make_unique<NoOpCrashReportingApi>();
    }
    virtual std::unique_ptr<ITelemetryApi> CreateTelemetryApi() { return std::make_unique<NoOpTelemetryApi>(); }
    virtual std::unique_ptr<ISocialApi> CreateSocialApi() { return std::make_unique<NoOpSocialApi>(); }

    // Null until SetupCrashReporter fills it, which Initialization calls right after setting the
    // instance.
    std::unique_ptr<CrashReporter> _crashReporter;

private:
    template <typename Api>
    struct Slot
    {
        // Null until the part is finished; then it points to what owner holds and does not change
        // again.
        std::atomic<Api*> api = nullptr; // read without the lock
        std::unique_ptr<Api> owner;
    };

    /// A maker that fails is asked again the next time.
    template <typename Api>
    Api& GetApi(Slot<Api>& slot, std::unique_ptr<Api> (PlatformSdk::*make)())
    {
        // The usual path once a part exists: one atomic read and no lock.
        if (Api* made = slot.api)
            return *made;
        const std::lock_guard lock(ApiInitializationLock);
        // Looked at again because another thread may have made the part while this one waited.
        // Without this a second part would replace the first and leave references to it dangling.
        if (!slot.api)
        {
            // If the maker throws, neither member has changed, the lock is released and the caller
            // gets the exception.
            slot.owner = (this->*make)();
            // Published last, so that a thread reading it without the lock finds the part fully
            // built.
            slot.api = slot.owner.get();
        }
        return *slot.api;
    }
    template <typename NoOp, typename Api>
    static bool IsA(const Api& api)
    {
        // Tests the real type behind the interface, so a class derived from NoOp counts as one
        // too.
        return dynamic_cast<const NoOp*>(&api) != nullptr;
    }

    // One lock for all slots of all instances. Parts are therefore made one at a time, but reading
    // a finished one does not wait for it.
    static inline std::mutex ApiInitializationLock;
    Slot<IAccessApi> _accessApi;
    Slot<IProfilesApi> _profilesApi;
    Slot<IBlobStoreApi> _blobStoreApi;
    Slot<IStatsApi> _statsApi;
    Slot<ILeaderboardsApi> _leaderboardsApi;
    Slot<IAchievementsApi> _achievementsApi;
    Slot<INotificationsApi> _notificationsApi;
    Slot<IDeepLinksApi> _deepLinksApi;
    Slot<ICrashReportingApi> _crashReportingApi;
    Slot<ITelemetryApi> _telemetryApi;
    Slot<ISocialApi> _socialApi;
    NoOpSafetyApi m_safetyApi;
    NoOpSessionApi m_sessionApi;
    NoOpDisplayApi m_displayApi;
    NoOpControllerApi m_controllerApi;
    NoOpCustomConnectFlowApi m_customConnectFlowApi;
};

/// Where everybody finds it: from the start-up on.
class CorvaneGamesSdk
{
public:
    // Null until SetInstance has run. The caller does not own what it gets.
    static PlatformSdk* Instance() { return s_instance.get(); }
    // Destroys the instance that was there, and with it the parts that callers may hold by
    // reference. It takes no lock, so it has to run before other threads call Instance.
    static void SetInstance(std::unique_ptr<PlatformSdk> sdk) { s_instance = std::move(sdk); }

private:
    static inline std::unique_ptr<PlatformSdk> s_instance;
};

} // namespace Corvane::Games
