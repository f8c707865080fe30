#pragma once

#include "engine/objects/Component.h"
#include "online/orbalt/services/RemoteConfigResource.h"

#include <string>
#include <string_view>

namespace engine
{
class AssetBundle;
}

/// Base of those that take a bundle from the backend in place of what the game was shipped with. A newer one waits
/// until the next change of the phase: nothing is replaced while the game uses it.
class RemotePayload : public engine::Component
{
    ENGINE_TYPE(RemotePayload, engine::Component)

public:
    using Resource = Brenzo::Orbalt::Services::RemoteConfigResource;
    using Resources = Brenzo::Orbalt::Services::RemoteConfigResources;

    /// What came last time is still being loaded.
    bool WaitingForOfflineConfig() const { return m_waitingForOfflineConfig; }
    void LoadOfflineResource();
    void LoadFromRemoteConfig(const Resources& resources);

protected:
    virtual std::string_view ResourceName() const = 0;
    virtual std::string What() const = 0; // as log lines call it

    void OnStart() override;
    /// Where newer data is waiting, and its bundle is there.
    engine::AssetBundle* WaitingBundle(std::string_view complaint) const;
    engine::Routine UnloadBundle(engine::Ref<engine::AssetBundle> bundle, bool destroyObjects);

    bool m_newConfigWaiting = false;
    bool m_enabled = true;

private:
    void OnLoaded(Resource& resource, const Brenzo::Orbalt::Download& download, std::string_view origin);

    bool m_enabledInBuilds = true;
    std::shared_ptr<Resource> m_remoteConfigResource; // the last one of this name
    bool m_waitingForOfflineConfig = true;
    int m_version = -1; // of the newest one taken
};

/// The balance of the game.
class RemoteGameConfig : public RemotePayload
{
    ENGINE_TYPE_PLAIN(RemoteGameConfig, RemotePayload)

public:
    bool HasNewConfig() const;
    void ApplyNewConfig();

protected:
    std::string_view ResourceName() const override { return "GameConfig"; }
    std::string What() const override { return "remote config"; }
};

/// How events look.
class RemoteEventConfig : public RemotePayload
{
    ENGINE_TYPE_PLAIN(RemoteEventConfig, RemotePayload)

public:
    bool HasNewCatalogue() const;
    void ApplyNewCatalogue();

protected:
    std::string_view ResourceName() const override { return "EventCatalogue"; }
    std::string What() const override { return "remote events"; }
};

/// Texts.
class RemoteLocalisation : public RemotePayload
{
    ENGINE_TYPE_PLAIN(RemoteLocalisation, RemotePayload)

public:
    bool HasNewStrings() const { return m_newConfigWaiting && m_enabled; }
    void ApplyNewStrings();

protected:
    std::string_view ResourceName() const override { return "Localisation"; }
    std::string What() const override { return "remote localisation"; }
};
