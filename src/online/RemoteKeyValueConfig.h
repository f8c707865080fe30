#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"
#include "online/orbalt/services/RemoteConfigResource.h"

#include <optional>
#include <string>
#include <string_view>

/// Texts that the backend sets for all players, by key. Others like it read a table of their own.
class RemoteKeyValueConfig : public engine::Component
{
    ENGINE_TYPE_PLAIN(RemoteKeyValueConfig, engine::Component)

public:
    using Resource = Brenzo::Orbalt::Services::RemoteConfigResource;
    using Resources = Brenzo::Orbalt::Services::RemoteConfigResources;
    using Table = Resource::ResourceTable;

    /// For tools: changes what any of these tables hold.
    static inline engine::Event<const Table&> OnRemoteOverridesSent;

    virtual std::string_view ResourceName() const { return "KeyValueConfig"; }

    /// None while nothing is loaded, and for an unknown key.
    std::optional<std::string> GetValue(std::string_view key) const;
    /// What the backend set last time.
    void LoadOfflineResource();
    void LoadFromRemoteConfig(const Resources& resources);
    void ReadKeyValueConfig(const Resource& resource) { SetKeyValues(resource.ResourceData()); }
    void SetKeyValues(Table keyValues) { m_keyValues = std::move(keyValues); }
    /// Only of keys that are there. Theirs stand behind the first "_": "Anything_BonusPercentage".
    virtual void OverrideKeyValues(const Table& overrides);

protected:
    void OnStart() override;
    /// From the backend itself, not from last time.
    virtual void OnDataRecieved();
    /// Whether there is a table yet; the log hears when there is none.
    bool IsPopulated(std::string_view subject) const;

private:
    engine::Routine Connect();

    std::optional<Table> m_keyValues;
};
