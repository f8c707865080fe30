/*
 * Runs the game's connection to the backend as routines on a component that outlives scene loads.
 * OnStart begins two independent paths: one reads the stored configurations, the other,
 * InitServices, goes online if there is a network. InitServices gives up at the first step it
 * cannot do without, and m_ready then stays false, so the next change to online begins it again.
 * Sign-in results arrive through OnUserChanged, which keeps the user and the ban state in step.
 * The static methods at the end store the account that a later start signs in with.
 */
#include "online/OnlineServiceManager.h"

#include "base/Parse.h"
#include "core/device/Parameters.h"
#include "core/log/Log2.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "online/RemoteDailyCarnageOverride.h"
#include "online/RemoteDailyResultsBonusOverride.h"
#include "online/RemotePayloads.h"
#include "online/StoredText.h"
#include "online/orbalt/services/RemoteConfigService.h"
#include "online/orbalt/services/TimeService.h"
#include "online/orbalt/services/UserService.h"
#include "online/requests/OnlineRequests.h"
#include "online/requests/UserPoll.h"
#include "platform/GameReloadHelper.h"
#include "platform/MultiProfileManager.h"
#include "platform/PushNotifications.h"
#include "player/GamepadManager.h"
#include "player/input/GamepadConnectionUI.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "telemetry/Analytics.h"
#include "text/Localisation.h"
#include "ui/UIManager.h"

#include <ranges>

using Brenzo::Core::NetworkState;
using Brenzo::Core::Storage::DictionaryValue;
using Brenzo::Core::Storage::KeyValueStorage;
using Brenzo::Orbalt::Services::RemoteConfigService;
using Brenzo::Orbalt::Services::TimeService;
using Brenzo::Orbalt::Services::UserService;

namespace
{

constexpr std::string_view StoredUserKey = "OrbaltUser";

template <typename... Arguments>
void NoteOnline(std::string_view message, const Arguments&... arguments)
{
    Log2::Log(LogLevel::Info, Log2::Online, message, arguments...);
}

// Takes any configuration that has LoadOfflineResource, and passes over one that the game does not
// have.
template <typename Config>
void LoadOffline(engine::Ref<Config> config)
{
    if (config)
        config->LoadOfflineResource();
}

} // namespace

// Looked up on the same object at each call. It can be null, so callers test it first.
Brenzo::Orbalt::OrbaltManager* OnlineServiceManager::OrbaltServer() const
{
    return GetComponent<Brenzo::Orbalt::OrbaltManager>();
}

void OnlineServiceManager::OnCreate()
{
    engine::SurviveSceneLoads(GetObject());
}

void OnlineServiceManager::OnStart()
{
    m_playerInbox.Initialise(*this);
    m_remoteGameConfig = GetComponent<RemoteGameConfig>();
    m_remoteEventConfig = GetComponent<RemoteEventConfig>();
    m_remoteLocalisation = GetComponent<RemoteLocalisation>();
    StartRoutine(LoadOfflineConfigs());
    NoteOnline("OnlineServicesManager - Start");
    // Set before InitServices is started below, so that the version is in place when the
    // configurations are requested.
    if (auto* configs = GetService<RemoteConfigService>())
        configs->AppVersionForConfigs = RemoteConfigAppVersion();
    // Called by hand because this object is registered as a language handler only further down. It
    // sets the language header before the first request; m_ready is still false, so no messages
    // are fetched yet.
    OnLanguageChanged();
    // When the device starts offline, OnNetworkStateChanged starts this routine later.
    if (NetworkState::CurrentState() == NetworkState::Status::Online)
        StartRoutine(InitServices());

    if (auto* users = GetService<UserService>())
    {
        users->LoginChanged.Add(this, &OnlineServiceManager::OnUserChanged);
        users->UserModified.Add(this, &OnlineServiceManager::OnUserChanged);
    }
    if (OrbaltServer())
        OrbaltServer()->AddErrorHandler(
            Brenzo::Orbalt::Error::InvalidSession,
            Brenzo::Orbalt::MakeErrorHandler([this](const auto& request) { OnSessionLost(request); }));
    if (const auto ui = GameContext::Instance()->UIManager)
        ui->OnPhaseChangeEnd.Add(this, &OnlineServiceManager::OnPhaseChanged);
    NetworkState::NetworkStateChanged().Add(this, &OnlineServiceManager::OnNetworkStateChanged);
    Localisation::AddLanguageChangeHandler(*this);
    if (auto* cloudSave = CloudSaveManager::Instance())
        cloudSave->Initialise();
}

void OnlineServiceManager::OnDestroy()
{
    Localisation::RemoveLanguageChangeHandler(*this);
}

void OnlineServiceManager::OnLanguageChanged()
{
    if (OrbaltServer())
        OrbaltServer()->SetLanguageAcceptHeader(Localisation::GetCurrentHeader());
    UserPoll::ForgetCurrentPollAndVote(); // it asks in the language before
    if (m_ready)
        RefreshMessagesAndEvents(); // so do letters
}

// Pads each part of the version to two digits and reads the joined digits as one number, so that
// versions compare in order: "1.9.0" gives 010900, thus 10900, and "1.10.0" gives 011000, thus
// 11000. This holds while each part is below 100 and the versions have equally many parts.
int32_t OnlineServiceManager::RemoteConfigAppVersion()
{
    std::string digits;
    for (const auto part : std::views::split(Brenzo::Core::Parameters::AppVersion(), '.'))
    {
        int32_t number = 0;
        base::TryParse(std::string_view(part.begin(), part.end()), number);
        digits += base::Format("{0,2:00}", number);
    }
    int32_t version = 0;
    base::TryParse(digits, version);
    return version;
}

// What the backend set last time, for a start without it

engine::Routine OnlineServiceManager::LoadOfflineConfigs()
{
    const GameContext& game = *GameContext::Instance();
    co_await engine::Until([&game] { return static_cast<bool>(game.OnlineServiceManager); });
    co_await engine::NextFrame(); // the configurations have found their service by then
    LoadOffline(game.RemoteKeyValueConfig);
    LoadOffline(game.RemoteDailyCarnageOverride);
    LoadOffline(game.RemoteDailyResultsBonusOverride);
    // These three are loaded one after the other, each finished before the next begins.
    for (const engine::Ref<RemotePayload> payload :
         {engine::Ref<RemotePayload>(m_remoteGameConfig), engine::Ref<RemotePayload>(m_remoteEventConfig),
          engine::Ref<RemotePayload>(m_remoteLocalisation)})
    {
        if (!payload)
            continue;
        payload->LoadOfflineResource();
        // The reference is tested again on each check, since the payload may be destroyed during
        // the wait; without that test the routine would use a dead object.
        co_await engine::Until([payload] { return !payload || !payload->WaitingForOfflineConfig(); });
    }
    // Reached only after the payloads above have stopped waiting, so whoever tests the flag finds
    // their stored data read.
    m_offlineRemoteConfigLoaded = true;
}

// The way online

engine::Routine OnlineServiceManager::InitServices()
{
    if (!OrbaltServer())
        co_return;
    if (!MultiProfileManager::Exists())
    {
        NoteOnline("OnlineServicesManager - Cannot Init - No MultiProfileManager exists");
        Log2::Log(LogLevel::Error, Log2::Online, "Error: Boot from BootCorvane Scene ");
        co_return;
    }
    NoteOnline("OnlineServicesManager - Querying remote config");
    auto configs = Online::RemoteConfig::Refresh();
    co_await configs.Run();
    if (!configs.IsSuccessful)
    {
        NoteOnline("OnlineServicesManager - Remote Config Request failed");
        co_return;
    }
    NoteOnline("OnlineServicesManager - Got remote config");
    NoteOnline("Loaded {0} configs", static_cast<int64_t>(configs.Resources.size()));
    // Kept before the event is raised, so that listeners can already call GetRemoteResource.
    m_remoteConfigs = configs.Resources;
    OnConfigsLoaded.Raise(m_remoteConfigs);

    NoteOnline("OnlineServicesManager - Requesting login");
    UserProfilePtr profile;
    do // another player may take over meanwhile
    {
        co_await engine::Until([] { return !MultiProfileManager::IsSigningIn(); });
        // Taken only once no sign-in is running, and compared again after the sign-in below. If
        // the profile has changed in between, the round is repeated for the new one, so the steps
        // that follow don't go on with the former player's account.
        profile = MultiProfileManager::CurrentUserProfile();
        co_await MultiProfileManager::SignInToOrbalt();
    } while (profile != MultiProfileManager::CurrentUserProfile());
    if (!profile || !profile->OrbaltUser)
    {
        NoteOnline("OnlineServicesManager - Null user");
        co_return;
    }
    // Called directly, so that m_user and UserBanned are set even if the sign-in raised no event
    // of the user service.
    OnUserChanged(profile->OrbaltUser);
    NoteOnline("OnlineServicesManager - Querying time service");
    GetService<TimeService>()->Synchronise(false);
    NoteOnline("OnlineServicesManager - Querying messages and events");
    // From here on a failed request doesn't end the routine: m_ready is set whether or not
    // messages, events and poll arrived.
    co_await LoadMessagesAndEvents();
    co_await LoadPoll();

    if (GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::NotificationsEnabled))
    {
        NoteOnline("OnlineServicesManager - Registering for notifications");
        PushNotifications::RegisterDevice();
    }
    m_ready = true;
    NoteOnline("OnlineServicesManager - Finished InitServices");
}

engine::Routine OnlineServiceManager::LoadMessagesAndEvents()
{
    while (GameReloadHelper::IsBetweenPlayers()) // they bring prizes, and begin events
        co_await engine::NextFrame();
    auto inbox = Online::Inbox::RefreshOrbaltMessages();
    co_await inbox.Run();
    if (inbox.IsSuccessful)
    {
        NoteOnline("Loaded {0} messages", static_cast<int64_t>(inbox.OrbaltMessages.size()));
        // An empty answer raises no event, so listeners don't hear that there are no messages.
        if (!inbox.OrbaltMessages.empty())
            OnMessagesLoaded.Raise(inbox.OrbaltMessages);
    }
    else
        NoteOnline("OnlineServicesManager - Failed to get messages");
    // Runs after a failed message request too, as the two don't depend on each other.
    co_await LoadEvents(); // those known before may have changed
}

engine::Routine OnlineServiceManager::LoadEvents()
{
    auto events = Online::Inbox::RefreshLTEMessages();
    co_await events.Run();
    if (events.IsSuccessful)
    {
        NoteOnline("Loaded {0} events", static_cast<int64_t>(events.OrbaltEvents.size()));
        if (!events.OrbaltEvents.empty())
            OnEventsLoaded.Raise(events.OrbaltEvents);
        co_return;
    }
    NoteOnline("OnlineServicesManager - Failed to get events");
}

engine::Routine OnlineServiceManager::LoadPoll()
{
    auto poll = UserPoll::UpdateCurrentPoll();
    co_await poll.Run();
}

// Starts another load of messages and events. Once the server is ready this happens even if an
// earlier one still runs, because that one may have asked in the former language. The load that
// InitServices awaits is not held in m_refresh and so does not count as running here.
void OnlineServiceManager::RefreshMessagesAndEvents()
{
    // While nobody can answer, one that waits is enough.
    if (m_refresh.Running() && !(OrbaltServer() && OrbaltServer()->IsReady()))
        return;
    m_refresh = StartRoutine(LoadMessagesAndEvents());
}

// Takes over the account after a sign-in, a change of it, or its loss. A null user clears m_user
// and UserBanned, while the analytics keep the last ID they were given.
void OnlineServiceManager::OnUserChanged(const UserPtr& user)
{
    m_user = user;
    if (user)
        Analytics::SetUserId(std::to_string(user->OrbaltID));
    const UserProfilePtr profile = MultiProfileManager::CurrentUserProfile();
    UserBanned = user && profile && profile->IsBanned;
}

/// A backend that lost its database, or had it restored, no longer knows who is signed in.
void OnlineServiceManager::OnSessionLost(const Brenzo::Orbalt::Request& request)
{
    constexpr double Pause = 10.0; // seconds, should it never know
    const double now = engine::Time::Real();
    // Only a request of the user signed in now counts; a late answer to a former player's request
    // must not end the present session. Several requests can fail together: if the first does at
    // 100 seconds, the others are ignored until 110, so one sign-in is started and not one for
    // each.
    if (!request.User || request.User != GetService<UserService>()->CurrentUser() || now < m_nextSignIn)
        return;
    m_nextSignIn = now + Pause;
    NoteOnline("OnlineServicesManager - The session is lost");
    // The refused session is dropped before the new sign-in starts.
    request.User->SessionID.clear();
    StartRoutine(MultiProfileManager::SignInToOrbalt());
}

void OnlineServiceManager::OnNetworkStateChanged(NetworkState::Status state)
{
    NoteOnline("OnlineServiceManager.OnNetworkStateChanged");
    const bool online = state == NetworkState::Status::Online;
    // Going offline clears m_ready, so that the return runs InitServices in full. A further report
    // of being online while ready starts nothing.
    if (!online)
        m_ready = false;
    else if (!m_ready)
        StartRoutine(InitServices());
    const auto gamepads = GameContext::Instance()->GamepadManager;
    if (gamepads && gamepads->ConnectionUI())
        gamepads->ConnectionUI()->ShowInternetState(online);
}

void OnlineServiceManager::OnPhaseChanged(std::string_view phase, bool, std::string_view)
{
    // Copies the text, since the view need not stay valid after the event.
    m_gamePhase = phase;
}

// Configuration

std::shared_ptr<Brenzo::Orbalt::Services::RemoteConfigResource> OnlineServiceManager::GetRemoteResource(
    std::string_view name) const
{
    // The returned pointer shares ownership, so a resource in use survives when a later refresh
    // replaces m_remoteConfigs.
    if (const auto* resource = m_remoteConfigs.Find(name))
        return *resource;
    NoteOnline("{0} not found in remote configs", name);
    return nullptr;
}

// Each of the three is applied on its own and only when it has something new, so calling this
// without news changes nothing.
void OnlineServiceManager::CheckRemoteGameData()
{
    if (m_remoteGameConfig && m_remoteGameConfig->HasNewConfig())
        m_remoteGameConfig->ApplyNewConfig();
    if (m_remoteEventConfig && m_remoteEventConfig->HasNewCatalogue())
        m_remoteEventConfig->ApplyNewCatalogue();
    if (m_remoteLocalisation && m_remoteLocalisation->HasNewStrings())
        m_remoteLocalisation->ApplyNewStrings();
}

// The stored account

void OnlineServiceManager::SaveOrbaltUserToDisk(const Brenzo::Orbalt::User& user)
{
    const Brenzo::Orbalt::UserAuthService* primary = user.PrimaryAuthService();
    // Without a primary sign-in there is nothing to store, and the account stored before stays as
    // it is.
    if (!primary)
        return;
    // Must come before the entry is overwritten below. An entry that exists but cannot be loaded,
    // followed by an anonymous user, means that the player's account was replaced by a new one.
    // With no entry at all, as on a first start, the mark is not set.
    if (user.IsAnonymous() && KeyValueStorage::Contains(StoredUserKey) && !LoadOrbaltUserFromDisk())
        KeyValueStorage::SetValue(AccountReplacedKey, true);
    KeyValueStorage::SetDictionary(
        StoredUserKey, {{"type", primary->Type}, {"token", StoredText::Protect(primary->Token)}, {"id", primary->ID}});
    KeyValueStorage::Flush();
}

OnlineServiceManager::UserPtr OnlineServiceManager::LoadOrbaltUserFromDisk()
{
    const auto stored = KeyValueStorage::TryGetKeyValue<DictionaryValue>(StoredUserKey);
    if (!stored)
        return nullptr;
    const auto type = stored->TryGetValue<std::string>("type");
    const auto id = stored->TryGetValue<std::string>("id");
    const auto token = StoredText::Reveal(stored->TryGetValue<std::string>("token").value_or(""));
    // All three parts are needed. If one is missing the result is null, which SaveOrbaltUserToDisk
    // reads, when the entry exists, as an account that could not be read.
    return type && id && token ? std::make_shared<Brenzo::Orbalt::User>(*type, *id, *token) : nullptr;
}

// Removes the whole entry, so that an anonymous account saved afterwards is not marked as a
// replacement.
void OnlineServiceManager::DeleteStoredUser()
{
    KeyValueStorage::Remove(StoredUserKey);
    KeyValueStorage::Flush();
}
