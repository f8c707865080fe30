/*
 * Keeps the player's profile in step with the backend, and writes a public part of it to the
 * platform's cloud. A newer copy from the backend is not applied on arrival: it waits in
 * m_orbaltProfile, as a conflict waits in m_orbaltDataConflicted, until a suitable screen opens or
 * booting ends. ProcessPendingConflictsOrUpdates then applies the copy if the profile has not gone
 * on, or starts the conflict flow. While either waits, CanSave refuses, and m_isSaveOwed has
 * OnUpdate catch up later. Storage marks let a waiting copy survive the end of the game.
 */
#include "online/CloudSaveManager.h"

#include "core/json/JSON.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "online/OnlineServiceManager.h"
#include "online/cloudsave/CloudSaveHelper.h"
#include "online/cloudsave/CloudSaveKeys.h"
#include "online/cloudsave/ResolveConflictedDataTask.h"
#include "online/orbalt/Helpers.h"
#include "online/orbalt/services/PlatformCloudService.h"
#include "online/orbalt/services/UserService.h"
#include "platform/GameReloadHelper.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/menu/ProfileConflictPopup.h"
#include "telemetry/CrashTracking.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

#include <algorithm>
#include <array>

using Brenzo::Core::JSON;
using Brenzo::Core::JsonMap;
using Brenzo::Core::NetworkState;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Orbalt::Services::CloudProfile;
using Brenzo::Orbalt::Services::PlatformCloudService;
using Brenzo::Orbalt::Services::PrivateUserStateService;
using Brenzo::Orbalt::Services::UserService;
using Brenzo::Orbalt::Tasks::ServerTaskMachine;
using SyncState = PrivateUserStateService::SyncState;

namespace
{

constexpr int32_t CloudVersion = 1; // of the format that the platform's cloud gets
constexpr const char* PublicDataKey = "Data";
/// Where a question or a reload interrupts nothing. These are the names of their objects.
constexpr std::array<std::string_view, 11> ProcessConflictScreens = {Constants::StageDetailsScreenName,
                                                                     Constants::PreRunEquipScreenName,
                                                                     Constants::StageChallengeResultsScreenName,
                                                                     Constants::DailyModeScreenName,
                                                                     Constants::EventSelectScreenName,
                                                                     Constants::EventStageSelectScreenName,
                                                                     Constants::EventStageResultsScreenName,
                                                                     Constants::ArmoryWeaponSelectScreenName,
                                                                     Constants::ArmoryWeaponDetailsScreenName,
                                                                     Constants::ArmoryCompanionDetailsScreenName,
                                                                     Constants::BonusIVIScreenName};

OnlineServiceManager& BackendOfGame()
{
    return *GameContext::Instance()->OnlineServiceManager;
}

ProfileConflictPopup* FindConflictPopup()
{
    // The result is null while there is no game or UI, or if the popup is of another class, so
    // callers have to check it.
    const auto game = GameContext::Instance();
    return game && game->UIManager ? dynamic_cast<ProfileConflictPopup*>(
                                         game->UIManager->GetUIPopup(Constants::ProfileConflictPopupName, true))
                                   : nullptr;
}

bool IsConflict(SyncState state)
{
    return state == SyncState::ConflictedLocal || state == SyncState::ConflictedServer;
}

} // namespace

void CloudSaveManager::Save()
{
    // Without an instance the request is dropped. With one, SaveProfile remembers what it cannot
    // do yet.
    if (Exists())
        s_instance->SaveProfile();
}

bool CloudSaveManager::IsDisplayingProfileConflictPopup()
{
    const ProfileConflictPopup* popup = FindConflictPopup();
    return popup && popup->GetObject()->ActiveInHierarchy();
}

void CloudSaveManager::Initialise()
{
    // Holds saves back until the first read is answered, so that the backend's copy is looked at
    // before anything is written over it. Without a user this lasts until a login.
    m_waitingOnSync = true;
    OnlineServiceManager& online = BackendOfGame();
    m_privateUserService = online.GetService<PrivateUserStateService>();
    auto* users = online.GetService<UserService>();
    // Leaves m_initialised false, so CanSave stays false and Clear does nothing.
    if (!m_privateUserService || !users)
        return;
    // Calling this again keeps the service and its subscription.
    if (!m_cloudSaveService)
    {
        m_cloudSaveService = PlatformCloudService::CreateService();
        online.OrbaltServer()->AddService(m_cloudSaveService);
        m_cloudSaveService->Version = CloudVersion;
        m_cloudDataSubscription = PlatformCloudService::OnCloudDataChangedEvent.Add(
            [this](const std::shared_ptr<CloudProfile>& profile) { OnCloudDataChanged(profile); });
    }
    // Has to come before Load, which takes a new m_profileBefore if no copy waits. The stored one
    // is needed to tell whether the player has gone on since the copy came.
    TakeUpWaitingCopy();
    users->LoginChanged.Add(this, &CloudSaveManager::OnUserLogin);
    if (users->CurrentUser())
        Load();
    UIManager& ui = Game::UI();
    ui.OnScreenEnterEvent.Add(this, &CloudSaveManager::OnScreenChanged);
    ui.OnPopupEnterEvent.Add(this, &CloudSaveManager::OnScreenChanged);
    ui.OnFocusRegainedEvent.Add(this, &CloudSaveManager::OnScreenChanged);
    ui.OnPhaseChangeEnd.Add(this, &CloudSaveManager::OnPhaseChangeEnd);
    m_initialised = true;
}

void CloudSaveManager::Clear()
{
    if (!m_initialised)
        return;
    m_cloudSaveService->Version = CloudVersion;
    m_cloudProfile = nullptr;
    m_loadedCloudVersion.clear();
    m_orbaltDataConflicted = false;
    m_isSaveOwed = false;
    // Only the memory is cleared, not the marks in storage, which TakeUpWaitingCopy checks again
    // below.
    m_orbaltProfile.reset();
    if (m_resolvingConflict) // the question was for the player before
        ShowConflictPopup(false, false);
    m_resolvingConflict = false;
    TakeUpWaitingCopy();
}

// A newer copy waits for a good moment, perhaps until the next start of the game.

void CloudSaveManager::TakeUpWaitingCopy()
{
    // A missing mark is unequal to 1 as well, so a first start ends here.
    if (KeyValueStorage::TryGetValue<int32_t>(WaitingKey) != 1)
        return;
    // The copy itself is not stored with the mark: it is the service's local data. The mark
    // therefore means something only while that data exists and has no unsent changes.
    if (m_privateUserService->IsLocalUserStateEmpty() || !m_privateUserService->AllDataRevisionsSynced())
        return EndWaiting(); // the player's own has taken its place
    m_orbaltProfile = m_privateUserService->LocalData();
    const auto before = KeyValueStorage::TryGetValue<std::string>(BeforeWaitingKey);
    m_profileBefore = Brenzo::Orbalt::Helpers::ReadMap(before.value_or(""));
}

// m_profileBefore must be up to date before the call, since it is stored along with the mark.
// After a restart it is what the profile is compared with.
void CloudSaveManager::SetWaiting(const JsonMap& data)
{
    m_orbaltProfile = data;
    KeyValueStorage::SetValue(WaitingKey, 1);
    KeyValueStorage::SetValue(BeforeWaitingKey, JSON::Serialise(m_profileBefore));
    KeyValueStorage::Flush();
}

// To be called once the profile has the copy or the copy is given up. If the mark went earlier and
// the game ended in between, the next start would not know that a copy still has to be applied.
void CloudSaveManager::EndWaiting()
{
    m_orbaltProfile.reset();
    KeyValueStorage::SetValue(WaitingKey, 0);
    KeyValueStorage::SetValue(BeforeWaitingKey, "");
    KeyValueStorage::Flush();
}

// Reading

/// Whatever kept it from the backend: no network, no backend, or the end of the game.
bool CloudSaveManager::HasPlayedSinceLastCopy() const
{
    // With no earlier copy to compare with, the number of runs decides: 0 is not played, 1 is.
    if (m_privateUserService->IsLocalUserStateEmpty())
        return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::StatTotalRuns).ToInt32() > 0;
    return CloudSaveHelper::HasProfileGoneOnSince(m_privateUserService->LocalData());
}

void CloudSaveManager::Load()
{
    if (!BackendOfGame().User())
        return;
    m_waitingOnSync = true;
    // A waiting copy is the service's local data, which an update here would overwrite. During a
    // switch of users the data of the old one is left alone too.
    if (!m_orbaltProfile && !m_newUser)
    {
        // What was sent without an answer goes out again as it was, or the backend's copy of it would look like a
        // stranger's.
        if (m_privateUserService->AllDataRevisionsSynced() && HasPlayedSinceLastCopy())
            CloudSaveHelper::UpdateLocalPrivateUserStateData();
        // Taken before the request, so that what is played until the answer comes can be told
        // apart from it.
        m_profileBefore = CloudSaveHelper::GeneratePrivateCloudSave();
    }
    // Asked after the update above, which may have made something to send, and before Synchronise,
    // which may change the answer. The callback needs to know how things stood at the start.
    const bool isUpload = !m_privateUserService->AllDataRevisionsSynced();
    m_privateUserService->Synchronise(
        [this, isUpload](const Result& result) { OnOrbaltReadComplete(result, isUpload); });
}

void CloudSaveManager::OnUserLogin(const Brenzo::Orbalt::UserPtr& user)
{
    if (!user)
        return;
    // What is stored locally counts as loaded, so only a different key after the read makes a copy
    // wait.
    m_loadedCloudVersion = m_privateUserService->LocalDataKey();
    Load();
}

/// The game had ended before it heard that the backend took the save, and another device went on from there.
bool CloudSaveManager::HasGoneOnElsewhere(const Result& refused)
{
    // Say save A was sent and another device made B from it. If the profile is still at A, B can
    // be taken without a question; if it was played further, the conflict stands. When it cannot
    // be told whether one follows the other, that counts as no.
    return refused.ServerData && CloudSaveHelper::Follows(*refused.ServerData, refused.LocalData).value_or(false) &&
           !CloudSaveHelper::HasProfileGoneOnSince(refused.LocalData);
}

void CloudSaveManager::OnOrbaltReadComplete(const Result& result, bool wasUpload)
{
    m_orbaltDataConflicted = IsConflict(result.SyncState);
    // Cleared on failure too, or a read that failed would block saving until the next one.
    m_waitingOnSync = false;
    if (m_orbaltDataConflicted)
    {
        m_saving = false;
        // The conflict stays noted, which blocks saves, until a suitable screen takes it up.
        if (!wasUpload || !HasGoneOnElsewhere(result))
            return;
        const KeyValueStorage::OneFlush copyAndNote;
        // Taking the backend's side makes its copy the local data, which then waits like any newer
        // copy. The profile itself is not touched yet.
        m_privateUserService->Resolve(PrivateUserStateService::ResolveChoice::Server, {});
        m_orbaltDataConflicted = false;
        return SetWaiting(m_privateUserService->LocalData());
    }
    if (result.Success && wasUpload)
        m_loadedCloudVersion = m_privateUserService->LocalDataKey(); // it came from here
    else if (result.Success && m_privateUserService->LocalDataKey() != m_loadedCloudVersion)
        SetWaiting(result.LocalData);
    // What was sent may be from an earlier day, and a backend that begins anew has nothing.
    if (wasUpload || !m_privateUserService->AllDataRevisionsSynced())
        m_isSaveOwed = true;
}

// Writing

bool CloudSaveManager::CanSave() const
{
    // The flags have different ends: m_saving and m_waitingOnSync end with an answer, the conflict
    // and the waiting copy with their resolution, and m_cloudProfile when the player keeps this
    // account or the switch succeeds.
    return m_initialised && NetworkState::CurrentState() == NetworkState::Status::Online && BackendOfGame().Ready() &&
           BackendOfGame().User() && !m_saving && !m_orbaltDataConflicted && !m_cloudProfile && !m_waitingOnSync &&
           !m_orbaltProfile && // it would be lost
           !GameContext::Instance()->PlayerProfile->ProfileWritesPaused();
}

void CloudSaveManager::OnUpdate()
{
    if (m_isSaveOwed && CanSave())
        SaveProfile();
}

void CloudSaveManager::SaveProfile()
{
    // Refused calls are not counted: five of them lead to one save, which is made from the profile
    // as it is then.
    m_isSaveOwed = !CanSave();
    if (m_isSaveOwed)
        return;
    // Set before Synchronise, because its callback clears it. Set afterwards, it would stay on if
    // the answer came at once.
    m_saving = true;
    m_cloudSaveService->WriteToCloud(PublicDataKey, CloudSaveHelper::GeneratePublicCloudSave());
    CloudSaveHelper::UpdateLocalPublicUserStateData();
    // The local data has to be brought up to date before Synchronise, which works from it.
    CloudSaveHelper::UpdateLocalPrivateUserStateData();
    m_privateUserService->Synchronise([this](const Result& result) { OnOrbaltSaveComplete(result); });
}

void CloudSaveManager::OnOrbaltSaveComplete(const Result& result)
{
    // A conflict is only noted here. It is taken up on the next suitable screen, and no save goes
    // out until then.
    m_orbaltDataConflicted = IsConflict(result.SyncState);
    m_saving = false;
    // The new key is this device's own, so the next read does not take it for a newer copy.
    if (result.Success)
        m_loadedCloudVersion = m_privateUserService->LocalDataKey();
}

// Good moments

void CloudSaveManager::OnScreenChanged(std::string_view name)
{
    if (!std::ranges::count(ProcessConflictScreens, name))
        return;
    // After the attempts are used up, the next suitable screens only count down. With a delay of
    // 3, three entries bring it to 0 and the fourth tries again.
    if (m_delayTillNextResolutionAttempt < 1)
        ProcessPendingConflictsOrUpdates();
    else
        --m_delayTillNextResolutionAttempt;
}

void CloudSaveManager::OnPhaseChangeEnd(std::string_view, bool booting, std::string_view)
{
    // A change of phase ends the delay, so the next suitable screen tries at once.
    m_delayTillNextResolutionAttempt = -1;
    if (booting)
        ProcessPendingConflictsOrUpdates();
}

/// Whoever made the backend's side of the conflict had the save that waits here, or gave it up. A copy from an earlier
/// day knows nothing of it.
bool CloudSaveManager::DoesConflictFollowWaitingSave() const
{
    // The caller must have checked that m_orbaltProfile is set, as it is dereferenced here.
    const std::optional<JsonMap>& contested = m_privateUserService->ServerData();
    return m_orbaltDataConflicted && contested &&
           CloudSaveHelper::Follows(*contested, *m_orbaltProfile).value_or(false);
}

void CloudSaveManager::ProcessPendingConflictsOrUpdates()
{
    engine::Log::Plain("CloudSaveManager:  ProcessPendingConflictsOrUpdates");
    // Screens keep opening while the question is up, and must not start it a second time.
    if (m_resolvingConflict)
        return;
    // Three cases: a copy whose profile has not gone on is applied without a question; if it has
    // gone on, the copy becomes a conflict; and if a conflict already follows from the waiting
    // copy, that one is put to the player as it is.
    if (m_orbaltProfile && !CloudSaveHelper::HasProfileGoneOnSince(m_profileBefore))
    {
        const KeyValueStorage::OneFlush applied;
        UpdatePlayerProfileFromCloudSaveAndReloadUI(*m_orbaltProfile, false);
        // After the update, not before, so that the mark does not vanish while the profile lacks
        // the copy.
        EndWaiting();
        m_loadedCloudVersion = m_privateUserService->LocalDataKey();
        if (ReloadOnSync)
            return; // a question about yet another copy comes after that
    }
    else if (m_orbaltProfile && !DoesConflictFollowWaitingSave())
    {
        m_privateUserService->ContestLocalData();
        m_orbaltDataConflicted = true;
    }
    if (m_orbaltDataConflicted)
    {
        engine::Log::Plain("CloudSaveManager:  HasProfileConflict");
        BeginConflictResolutionFlow();
    }
}

void CloudSaveManager::UpdatePlayerProfileFromCloudSaveAndReloadUI(const JsonMap& data, bool resolving)
{
    // The profile changes before the reload starts, so that the new scene finds the new data.
    CloudSaveHelper::UpdateProfileFromCloudSave(data, resolving);
    if (ReloadOnSync)
        StartRoutine(GameReloadHelper::ReloadScene());
}

// Conflicts

void CloudSaveManager::BeginConflictResolutionFlow()
{
    m_resolvingConflict = true;
    // Renewed for each flow, and used up by showings within it, including those after a failed
    // attempt.
    m_resolveAttemptsLeft = ConflictResolveAttemptCount;
    const FrameScreen* frame = Game::UI().Frame();
    // Remembered before the loading screen covers it, since HideLoadingScreen passes it on.
    m_frameWasVisibleBeforeResolution = frame && frame->GetObject()->ActiveInHierarchy();
    ShowPopupForProfileConflict();
}

void CloudSaveManager::ShowPopupForProfileConflict()
{
    if (!m_orbaltDataConflicted)
    {
        m_resolvingConflict = false;
        return;
    }
    // ResolveProfileConflictWith compares this with the key at the time of the answer, so that the
    // choice is not applied to a copy the player was not shown.
    m_askedAboutVersion = m_privateUserService->ServerDataKey();
    ProfileConflictPopup::UpdateInfo(
        CloudSaveHelper::GenerateConflictInfo(CloudSaveDataSource::Orbalt, -1, m_privateUserService->ServerData()),
        std::nullopt);
    ShowConflictPopup(true, false);
}

void CloudSaveManager::ShowConflictPopup(bool show, bool isUserConflict)
{
    // Hiding costs no attempt. With a count of 3 the popup is shown three times, and the fourth
    // call gives up and sets the delay.
    if (show && m_resolveAttemptsLeft-- <= 0)
    {
        m_resolvingConflict = false;
        m_delayTillNextResolutionAttempt = DelayBetweenResolutionAttempts;
        return;
    }
    ProfileConflictPopup* popup = FindConflictPopup();
    if (!popup)
    {
        // Without a popup no answer can come, and a flag left on would stop every later attempt.
        m_resolvingConflict = false;
        return;
    }
    // Before the popup is activated, so that a conflict which resolves itself does not flash a
    // question.
    if (show && !isUserConflict && CheckAutoResolveProfileConflict())
        return;
    popup->IsUserConflictPopup = isUserConflict;
    popup->GetObject()->SetActive(show);
    if (show)
        popup->OnPopupEnter();
}

/// Who has not begun to play loses nothing.
bool CloudSaveManager::CheckAutoResolveProfileConflict()
{
    using namespace Brenzo::Orbalt::Helpers;
    const std::optional<JsonMap>& server = m_privateUserService->ServerData();
    if (!server)
        return false;
    const bool* alwaysAsk = TryGetTypedValue<bool>(*server, CloudSaveKeys::ShowConflictPopupForSameDevice);
    const int step = GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::NUFStep);
    // With step 0 here and step 4 on the backend, the backend's copy is taken. With step 1 here,
    // or 0 or no step there, the player is asked. The flag for asking overrides this, and so does
    // a copy without a device.
    if ((alwaysAsk && *alwaysAsk) || !server->Contains(CloudSaveKeys::DeviceID) || step != 0 ||
        TryGetTypedValue<int32_t>(*server, CloudSaveKeys::NUFStep).value_or(0) <= 0)
        return false;
    ResolveProfileConflictWith(CloudSaveDataSource::Orbalt);
    return true;
}

void CloudSaveManager::ResolveProfileConflictWith(CloudSaveDataSource location)
{
    if (m_privateUserService->ServerDataKey() != m_askedAboutVersion) // another device has saved since
    {
        ShowConflictPopup(false, false);
        // Has to be off before the next call, which returns at once while a resolution runs.
        m_resolvingConflict = false;
        return ProcessPendingConflictsOrUpdates();
    }
    // The completion handler has no other way to know which side was chosen.
    m_resolvingConflictWithLocation = location;
    Game::UI().EnableLoadingScreen(true, true, false);
    ShowConflictPopup(false, false);
    const KeyValueStorage::OneFlush copyAndNote;
    const auto machine = std::make_shared<ServerTaskMachine>();
    machine->AddServerTask(std::make_shared<ResolveConflictedDataTask>(location));
    machine->Begin([this](const ServerTaskMachine& ended) { OnResolveProfileConflictComplete(ended); });
    // If this device's side is kept, the profile already has what it needs. Only the backend's
    // copy still has to reach it, and is marked as waiting in case the game ends first.
    if (location != CloudSaveDataSource::Orbalt)
        return;
    // Taken now, so that the next start finds the profile unchanged against it and applies the
    // copy without asking again.
    m_profileBefore = CloudSaveHelper::GeneratePrivateCloudSave(); // which the player gives up
    SetWaiting(m_privateUserService->LocalData());                 // until the profile has it
}

void CloudSaveManager::OnResolveProfileConflictComplete(const ServerTaskMachine& machine)
{
    if (!m_resolvingConflict) // another player has taken over
        return;
    if (machine.TaskResult != ServerTaskMachine::Result::Success)
    {
        HideLoadingScreen();
        // m_resolvingConflict is still on, and this showing uses another attempt.
        // ShowConflictPopup turns it off when none are left.
        ShowPopupForProfileConflict(); // the next attempt
        return;
    }
    m_orbaltDataConflicted = false;
    m_resolvingConflict = false;
    m_loadedCloudVersion = m_privateUserService->LocalDataKey();
    if (m_resolvingConflictWithLocation != CloudSaveDataSource::Orbalt)
    {
        // A copy that waited has lost to this device's save, and would otherwise go on blocking
        // saves.
        EndWaiting();
        return HideLoadingScreen();
    }
    const KeyValueStorage::OneFlush applied;
    UpdatePlayerProfileFromCloudSaveAndReloadUI(m_privateUserService->LocalData(), true);
    EndWaiting();
}

void CloudSaveManager::HideLoadingScreen() const
{
    Game::UI().EnableLoadingScreen(false, false, m_frameWasVisibleBeforeResolution);
}

// Another account in the platform's cloud

void CloudSaveManager::OnCloudDataChanged(const std::shared_ptr<CloudProfile>& profile)
{
    const auto& user = BackendOfGame().User();
    // Null clears what was noted before. The player's own account leaves it as it is, and another
    // account's profile holds saves back until the player decides.
    if (!profile || !user || profile->OrbaltID != user->OrbaltID)
        m_cloudProfile = profile;
}

void CloudSaveManager::KeepLocalUser()
{
    // Replaces the other account's public data with this player's; clearing m_cloudProfile then
    // lets saves go on.
    m_cloudSaveService->WriteToCloud(PublicDataKey, CloudSaveHelper::GeneratePublicCloudSave());
    m_cloudProfile = nullptr;
    ShowConflictPopup(false, true);
    m_resolvingConflict = false;
}

void CloudSaveManager::SwitchToCloudUser()
{
    Game::UI().EnableLoadingScreen(true, true, false);
    ShowConflictPopup(false, true);
    // Stays set during the switch, which keeps Load from updating local data or m_profileBefore.
    m_newUser = m_cloudSaveService->GetUserFromCloudProfile();
    if (!m_newUser)
        return EndUserSwitch();
    const auto* primary = m_newUser->PrimaryAuthService();
    BackendOfGame().GetService<UserService>()->Login(
        [this](const UserService::UserOpCompleted& login) {
            OnCloudUserLoggedIn(login.Success ? login.User : nullptr, login.RequestStatus->ToString());
        },
        primary->Type, primary->Token, false);
}

void CloudSaveManager::OnCloudUserLoggedIn(const Brenzo::Orbalt::UserPtr& user, const std::string& status)
{
    m_newUser = user;
    if (user)
    {
        // The new user's data is fetched before the switch, so that a failure leaves the present
        // user in place.
        m_privateUserService->Synchronise([this](const Result& result) { OnNewCloudUserOrbaltSynced(result); }, true,
                                          user);
        return;
    }
    // A login that fails for want of a network is expected and not reported.
    if (engine::Device::Internet() != engine::Reachability::None)
        CrashTracking::LogCustomException(CrashTracking::CloudSaveSwitchUserLoginFailed(status));
    EndUserSwitch();
}

void CloudSaveManager::OnNewCloudUserOrbaltSynced(const Result& result)
{
    if (!result.Success)
    {
        if (engine::Device::Internet() != engine::Reachability::None)
            CrashTracking::LogCustomException(
                CrashTracking::CloudSaveSwitchUserSyncFailed("CloudSaveSwitchUserSyncFailed"));
        return EndUserSwitch();
    }
    // Only now is there no way back: the account changes first, then what was noted about the
    // former one is cleared, and last the profile takes the new data.
    BackendOfGame().GetService<UserService>()->SwitchToLoggedInUser(m_newUser);
    OnlineServiceManager::SaveOrbaltUserToDisk(*m_newUser);
    m_newUser = nullptr;
    m_orbaltDataConflicted = false;
    m_cloudProfile = nullptr;
    m_resolvingConflict = false;
    UpdatePlayerProfileFromCloudSaveAndReloadUI(result.LocalData, true);
    // After the update, so that the public save is generated when the profile has the new user's
    // data.
    m_cloudSaveService->WriteToCloud(PublicDataKey, CloudSaveHelper::GeneratePublicCloudSave());
}

void CloudSaveManager::EndUserSwitch()
{
    // m_cloudProfile is left as it is: the question about the other account is still open, and
    // saves stay held back.
    m_newUser = nullptr;
    HideLoadingScreen();
    m_resolvingConflict = false;
}

void CloudSaveManager::SaveEmptyProfile()
{
    // Looser than CanSave: a waiting copy, another account's profile, an unanswered read or paused
    // writes do not stop it. A refused call is not made up for later.
    if (!m_initialised || NetworkState::CurrentState() != NetworkState::Status::Online || !BackendOfGame().Ready() ||
        m_saving || m_orbaltDataConflicted || !BackendOfGame().User())
        return;
    m_saving = true;
    m_cloudSaveService->WriteToCloud(PublicDataKey, JsonMap());
    CloudSaveHelper::DebugClearLocalPublicUserStateData();
    CloudSaveHelper::ClearPrivateUserStateData();
    m_privateUserService->Synchronise([this](const Result& result) { OnOrbaltSaveComplete(result); });
}

void CloudSaveManager::LoadTestUser(const std::string& token)
{
    // Goes the way of SwitchToCloudUser from the login on, so the test user's data replaces the
    // profile in the same manner.
    if (m_initialised)
        BackendOfGame().GetService<UserService>()->Login(
            [this](const UserService::UserOpCompleted& login) {
                OnCloudUserLoggedIn(login.Success ? login.User : nullptr, login.RequestStatus->ToString());
            },
            std::string(Brenzo::Orbalt::AuthType::Guid), token, true);
}
