#pragma once

#include "core/components/Singleton.h"
#include "engine/events/Event.h"
#include "online/cloudsave/ConflictedCloudSave.h"
#include "online/orbalt/User.h"
#include "online/orbalt/services/PrivateUserStateService.h"

#include <memory>
#include <optional>
#include <string>

namespace Brenzo::Orbalt::Services
{
struct CloudProfile;
class PlatformCloudService;
} // namespace Brenzo::Orbalt::Services
namespace Brenzo::Orbalt::Tasks
{
class ServerTaskMachine;
}

/// Keeps the profile in step with the copy that the backend has. What comes from there, and conflicts between the two,
/// wait until the player opens one of a few screens, or the game has started.
class CloudSaveManager : public Brenzo::Core::Singleton<CloudSaveManager>
{
    ENGINE_TYPE_PLAIN(CloudSaveManager, engine::Component)

public:
    /// Sends the whole profile, as soon as that is possible. Without a manager it does nothing.
    static void Save();
    static bool IsDisplayingProfileConflictPopup();

    void Initialise();
    /// Reads the backend's copy, or sends what was played since the last one.
    void Load();
    /// Another player's save has been opened.
    void Clear();
    void ProcessPendingConflictsOrUpdates();

    bool WaitingOnSync() const { return m_waitingOnSync; }
    bool HasProfileConflict() const { return m_orbaltDataConflicted; }
    bool HasAnyConflict() const { return m_orbaltDataConflicted || m_cloudProfile; }
    /// Another save may take the profile's place at the next good moment.
    bool HasWaitingSave() const { return HasAnyConflict() || m_resolvingConflict || m_orbaltProfile; }
    bool IsResolvingConflict() const { return m_resolvingConflict; }
    /// Whether the interface begins anew with data from the backend. Else whoever switched it off does that.
    bool ReloadOnSync = true;

    /// How, the device and the account it was on before, and the account that has it now.
    engine::Event<const std::string&, const std::string&, int32_t, int32_t> OnAccountRestored;

    // The player's answers
    void ResolveProfileConflictWith(CloudSaveDataSource location);
    void KeepLocalUser();
    void SwitchToCloudUser();

    // For the developer menu
    void SaveEmptyProfile();
    void LoadTestUser(const std::string& token);

private:
    using Result = Brenzo::Orbalt::Services::PrivateUserStateService::SynchroniseResult;
    static constexpr int ConflictResolveAttemptCount = 3;
    static constexpr int DelayBetweenResolutionAttempts = 5; // openings of the listed screens
    static constexpr std::string_view WaitingKey = "orbl:us:waiting";
    static constexpr std::string_view BeforeWaitingKey = "orbl:us:before";

    void OnUpdate() override;
    void SaveProfile();
    bool CanSave() const;
    bool HasPlayedSinceLastCopy() const;
    void OnUserLogin(const Brenzo::Orbalt::UserPtr& user);
    static bool HasGoneOnElsewhere(const Result& refused);
    void OnOrbaltReadComplete(const Result& result, bool wasUpload);
    void OnOrbaltSaveComplete(const Result& result);
    void TakeUpWaitingCopy();
    void SetWaiting(const Brenzo::Core::JsonMap& data);
    void EndWaiting();
    bool DoesConflictFollowWaitingSave() const;

    void OnScreenChanged(std::string_view name);
    void OnPhaseChangeEnd(std::string_view phase, bool booting, std::string_view scene);
    void BeginConflictResolutionFlow();
    void ShowPopupForProfileConflict();
    void ShowConflictPopup(bool show, bool isUserConflict);
    bool CheckAutoResolveProfileConflict();
    void OnResolveProfileConflictComplete(const Brenzo::Orbalt::Tasks::ServerTaskMachine& machine);
    void UpdatePlayerProfileFromCloudSaveAndReloadUI(const Brenzo::Core::JsonMap& data, bool resolving);
    void HideLoadingScreen() const;

    void OnCloudDataChanged(const std::shared_ptr<Brenzo::Orbalt::Services::CloudProfile>& profile);
    void OnCloudUserLoggedIn(const Brenzo::Orbalt::UserPtr& user, const std::string& status);
    void OnNewCloudUserOrbaltSynced(const Result& result);
    void EndUserSwitch();

    bool m_initialised = false;
    std::shared_ptr<Brenzo::Orbalt::Services::PlatformCloudService> m_cloudSaveService;
    Brenzo::Orbalt::Services::PrivateUserStateService* m_privateUserService = nullptr;
    bool m_orbaltDataConflicted = false;
    bool m_saving = false;
    bool m_isSaveOwed = false; // one was asked for when it was not possible
    bool m_resolvingConflict = false;
    std::shared_ptr<Brenzo::Orbalt::Services::CloudProfile> m_cloudProfile; // of another account, to be decided on
    std::optional<Brenzo::Core::JsonMap> m_orbaltProfile;                   // a newer copy that waits to be applied
    Brenzo::Core::JsonMap m_profileBefore; // what the player had when that copy was asked for
    Brenzo::Orbalt::UserPtr m_newUser;     // while the account is being changed
    std::string m_askedAboutVersion;       // of the backend's save in the question
    CloudSaveDataSource m_resolvingConflictWithLocation = CloudSaveDataSource::Client;
    std::string m_loadedCloudVersion; // of what the profile has from the backend, or the backend from the profile
    bool m_waitingOnSync = true;
    int m_resolveAttemptsLeft = -1;
    int m_delayTillNextResolutionAttempt = -1;
    bool m_frameWasVisibleBeforeResolution = true;
    engine::Subscription m_cloudDataSubscription;
};
