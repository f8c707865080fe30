#pragma once

#include "engine/events/Event.h"
#include "online/orbalt/services/PlayerService.h"

#include <memory>
#include <optional>
#include <string>

namespace engine
{
class Object;
}

namespace Brenzo::Orbalt::Services
{

class PrivateUserStateService;

/// What the platform's own cloud keeps of a player.
struct CloudProfile
{
    std::string Key;      // the save's version
    int32_t Version = 0;  // of this format
    int32_t OrbaltID = 0; // of the account that wrote it
    std::optional<Core::JsonMap> Data;
    std::optional<Core::JsonList> AuthData; // how that account signs in
};

/// Mirrors account and save into the storage that a platform gives each of its players. No platform of this game has
/// one, so nothing leaves it, and nothing comes back.
class PlatformCloudService : public PlayerService
{
public:
    static constexpr std::string_view ProfileKey = "__PROFILE";

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    virtual void RegisterForNotifications() { m_registeredForNotifications = true; }
    virtual void Synchronise() {}
    /// The text holds what signs the player in. It may go to the player's own storage only, never into a log.
    virtual void WriteToCloud([[maybe_unused]] const std::string& json) {}

    void WriteToCloud();
    void WriteToCloud(const std::string& key, const Core::JsonMap& data);
    void WriteAuthToCloud();
    void ResolveWithCloud();
    std::string FinalJsonStringForData(const std::string& key, const std::optional<Core::JsonMap>& data) const;

    /// The platform has another record.
    void OnCloudDataChanged(const std::string& key, const std::string& json);
    const std::shared_ptr<CloudProfile>& Profile() const { return m_cloudProfile; }
    /// Can sign in, but has no session; none when the profile does not tell how.
    UserPtr GetUserFromCloudProfile() const;

    static std::string UserDataDictionaryToString(const Core::JsonMap& data);
    void QueryProfileString([[maybe_unused]] engine::Object* listener) {}
    static std::shared_ptr<PlatformCloudService> CreateService() { return std::make_shared<PlatformCloudService>(); }

    static inline engine::Event<const std::shared_ptr<CloudProfile>&> OnCloudDataChangedEvent;

    int32_t Version = 0; // written into every record

private:
    Core::JsonList AuthRecords() const;

    std::shared_ptr<CloudProfile> m_cloudProfile; // the last one that could be read
    PrivateUserStateService* m_privateUserStateService = nullptr;
    bool m_registeredForNotifications = false;
};

} // namespace Brenzo::Orbalt::Services
