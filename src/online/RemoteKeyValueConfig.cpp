/*
 * Keeps one table of texts, which is filled from the configuration that the online service hands
 * out or from the copy the config service already holds. Derived classes choose their table
 * through ResourceName() and read it with GetValue(). Until a first load the table is absent,
 * which is not the same as empty.
 */
#include "online/RemoteKeyValueConfig.h"

#include "base/Format.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "online/OnlineServiceManager.h"
#include "online/orbalt/services/RemoteConfigService.h"

void RemoteKeyValueConfig::OnStart()
{
    StartRoutine(Connect());
}

engine::Routine RemoteKeyValueConfig::Connect()
{
    // The manager may appear later than this component, so subscribing has to wait for it.
    co_await engine::Until([] { return static_cast<bool>(GameContext::Instance()->OnlineServiceManager); });
    GameContext::Instance()->OnlineServiceManager->OnConfigsLoaded.Add(this,
                                                                       &RemoteKeyValueConfig::LoadFromRemoteConfig);
    // The event is static: one sending reaches every connected table, and each picks out the keys
    // it knows.
    OnRemoteOverridesSent.Add(this, &RemoteKeyValueConfig::OverrideKeyValues);
}

std::optional<std::string> RemoteKeyValueConfig::GetValue(std::string_view key) const
{
    const std::string* value = m_keyValues ? m_keyValues->Find(key) : nullptr;
    return value ? std::optional(*value) : std::nullopt;
}

void RemoteKeyValueConfig::LoadOfflineResource()
{
    using Brenzo::Orbalt::Services::RemoteConfigService;
    const auto* configs = GameContext::Instance()->OnlineServiceManager->GetService<RemoteConfigService>();
    // Unlike a load from the backend, this does not go on to OnDataRecieved().
    if (const auto resource = configs ? configs->GetResource(ResourceName()) : nullptr)
        ReadKeyValueConfig(*resource);
}

void RemoteKeyValueConfig::LoadFromRemoteConfig(const Resources& resources)
{
    // A configuration without this resource leaves the earlier table in place.
    const auto* resource = resources.Find(ResourceName());
    if (!resource)
        return;
    ReadKeyValueConfig(**resource);
    OnDataRecieved();
}

void RemoteKeyValueConfig::OverrideKeyValues(const Table& overrides)
{
    if (!m_keyValues)
        return;
    // Only the first "_" separates, so "Tool__AssetOverride" changes "_AssetOverride".
    for (const auto& [key, value] : overrides)
        if (const size_t line = key.find('_'); line != std::string::npos)
            if (std::string* present = m_keyValues->Find(std::string_view(key).substr(line + 1)))
                *present = value;
}

void RemoteKeyValueConfig::OnDataRecieved()
{
    Brenzo::Core::JsonMap settings;
    // Needs a table, which LoadFromRemoteConfig() has set just before.
    for (const auto& [key, value] : *m_keyValues)
        settings.Add(key, value);
    if (const auto& device = GameContext::Instance()->DeviceQualityManager)
        device->OnAutoTuneSettingsArrived(settings, 0);
}

bool RemoteKeyValueConfig::IsPopulated(std::string_view subject) const
{
    if (!m_keyValues) // as in every start without a network
        engine::Log::Plain(base::Format("Could not check for {0} as key values have not yet been populated.", subject));
    return m_keyValues.has_value();
}
