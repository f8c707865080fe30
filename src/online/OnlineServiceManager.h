#pragma once

#include "core/device/NetworkState.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "liveops/inbox/PlayerInbox.h"
#include "online/orbalt/User.h"
#include "online/orbalt/services/LimitedTimeEvent.h"
#include "online/orbalt/services/Message.h"
#include "online/orbalt/services/RemoteConfigResource.h"
#include "text/ILanguageChangedHandler.h"

namespace Brenzo::Orbalt
{
class OrbaltManager;
}
class RemoteEventConfig;
class RemoteGameConfig;
class RemoteLocalisation;

/// The game's side of the backend. Whenever the device comes online it fetches, in this order, the configuration, the
/// player's account, the time, messages, events and the poll. Others hear of them by its events.
class OnlineServiceManager : public engine::Component, public ILanguageChangedHandler
{
    ENGINE_TYPE_PLAIN(OnlineServiceManager, engine::Component)

public:
    using RemoteConfigResources = Brenzo::Orbalt::Services::RemoteConfigResources;
    using UserPtr = Brenzo::Orbalt::UserPtr;

    Brenzo::Orbalt::OrbaltManager* OrbaltServer() const;
    /// None without the backend's manager, or without that service.
    template <typename Service>
    Service* GetService() const;

    /// All of the above was tried since the device came online.
    bool Ready() const { return m_ready; }
    void SetReady(bool ready) { m_ready = ready; }
    /// What the backend set last time has been read.
    bool OfflineRemoteConfigLoaded() const { return m_offlineRemoteConfigLoaded; }
    /// None before the player has signed in.
    const UserPtr& User() const { return m_user; }
    void SetUser(UserPtr user) { m_user = std::move(user); }
    bool UserBanned = false;
    bool FacebookConnected = false; // nothing connects

    ::PlayerInbox& PlayerInbox() { return m_playerInbox; }

    /// Of the last time that the backend was asked in this run; empty before.
    const RemoteConfigResources& RemoteConfigs() const { return m_remoteConfigs; }
    /// None, and a log line, without such a resource.
    std::shared_ptr<Brenzo::Orbalt::Services::RemoteConfigResource> GetRemoteResource(std::string_view name) const;
    /// Lets the game use the data that have come since. To be called between phases only.
    void CheckRemoteGameData();
    void RefreshMessagesAndEvents();

    engine::Event<const RemoteConfigResources&> OnConfigsLoaded;
    engine::Event<const Brenzo::Orbalt::Services::MessageList&> OnMessagesLoaded; // never with none
    engine::Event<const Brenzo::Orbalt::Services::LimitedTimeEvents&> OnEventsLoaded;

    /// "1.2.3" is 10203.
    static int32_t RemoteConfigAppVersion();

    /// Stands in a save whose account could not be read, so that another one was begun, until the player has heard of
    /// it.
    static constexpr std::string_view AccountReplacedKey = "OrbaltUserReplaced";

    // How the player signs in next time. The secret of it is kept encrypted.
    static void SaveOrbaltUserToDisk(const Brenzo::Orbalt::User& user);
    static UserPtr LoadOrbaltUserFromDisk(); // none when there is none, or it cannot be decrypted
    static void DeleteStoredUser();

    void OnLanguageChanged() override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine LoadOfflineConfigs();
    engine::Routine InitServices();
    engine::Routine LoadMessagesAndEvents();
    engine::Routine LoadEvents();
    engine::Routine LoadPoll();
    void OnUserChanged(const UserPtr& user);
    void OnSessionLost(const Brenzo::Orbalt::Request& request);
    void OnNetworkStateChanged(Brenzo::Core::NetworkState::Status state);
    void OnPhaseChanged(std::string_view phase, bool booting, std::string_view scene);

    ::PlayerInbox m_playerInbox;
    bool m_ready = false;
    bool m_offlineRemoteConfigLoaded = false;
    UserPtr m_user;
    RemoteConfigResources m_remoteConfigs;
    engine::Ref<RemoteGameConfig> m_remoteGameConfig;
    engine::Ref<RemoteEventConfig> m_remoteEventConfig;
    engine::Ref<RemoteLocalisation> m_remoteLocalisation;
    double m_nextSignIn = 0.0; // real time; not before, after a session was lost
    engine::RoutineHandle m_refresh;
    std::string m_gamePhase; // the last one that was entered
};

#include "online/orbalt/OrbaltManager.h"

template <typename Service>
Service* OnlineServiceManager::GetService() const
{
    return OrbaltServer() ? OrbaltServer()->template GetService<Service>() : nullptr;
}
