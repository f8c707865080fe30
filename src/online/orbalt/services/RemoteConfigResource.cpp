#include "online/orbalt/services/RemoteConfigResource.h"

#include "base/Format.h"
#include "core/json/JSON.h"
#include "engine/assets/AssetBundle.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonMap;

namespace
{

/// A bundle that nobody will use must make room for its successor, which has the same name.
void DropDownload(const Download& download)
{
    if (download && download->Bundle())
        download->Bundle()->Unload(false);
}

} // namespace

std::string RemoteConfigResource::GetResourceValue(std::string_view key, std::string_view defaultValue) const
{
    const std::string* value = m_kvpData.Find(key);
    return value ? *value : std::string(defaultValue);
}

RemoteConfigResource::PayloadState RemoteConfigResource::PayloadLoadedState() const
{
    if (!m_payloadData)
        return PayloadState::None;
    if (!Payload)
        return m_payloadData->URL.empty() ? PayloadState::Error : PayloadState::Pending;
    if (!Payload->Error().empty())
        return PayloadState::Error;
    return Payload->Done() ? PayloadState::Downloaded : PayloadState::Pending;
}

void RemoteConfigResource::DownloadPayload(bool force, Finished finished)
{
    if (!m_payloadData || (!force && Payload && Payload->Error().empty()))
        return;
    Payload = CoreObjectManager::Downloader->DownloadPayload(
        *m_payloadData, [self = shared_from_this(), finished = std::move(finished)](const Download& download) {
            if (download && download != self->Payload)
                DropDownload(download); // another has taken its place
            finished(*self, download);
        });
}

bool RemoteConfigResource::LoadFromDataTree(const JsonMap& record, bool online)
{
    const auto* name = Helpers::TryGetTypedValue<std::string>(record, "resource_name");
    const auto* version = Helpers::TryGetTypedValue<std::string>(record, "resource_version");
    if (!name || !version)
        return false;
    m_name = *name;
    m_version = *version;
    if (const auto* switches = Helpers::TryGetTypedValue<JsonMap>(record, "key_values"))
    {
        m_kvpData = {};
        for (const auto& [key, value] : *switches)
            if (const auto* text = value.As<std::string>())
                m_kvpData.Set(key, *text);
    }
    m_resourceState = online ? ResourceState::LoadedOnline : ResourceState::LoadedOffline;
    const auto* payload = Helpers::TryGetTypedValue<JsonMap>(record, "payload");
    TakePayload(payload ? PayloadDescription::CreateFromDataTree(*payload) : std::nullopt);
    return true;
}

void RemoteConfigResource::TakePayload(std::optional<PayloadDescription> description)
{
    if (m_payloadData && description && m_payloadData->Hash == description->Hash &&
        m_payloadData->CRC == description->CRC)
        return;
    m_payloadData = std::move(description);
    DropDownload(std::exchange(Payload, nullptr));
}

JsonMap RemoteConfigResource::ToDataTree() const
{
    JsonMap record{{"resource_name", m_name}, {"resource_version", m_version}, {"key_values", m_kvpData}};
    if (m_payloadData)
        record.Set("payload", m_payloadData->ToDataTree());
    return record;
}

std::string RemoteConfigResource::ToString() const
{
    return base::Format(
        "[RemoteConfigResource: Name={0}, Version={1}, State={2}, ResourceData={3}, PayloadDescription={4}]", m_name,
        m_version, m_resourceState, Core::Json::Serialize(Core::JsonValue(m_kvpData)),
        m_payloadData ? m_payloadData->ToString() : std::string());
}

} // namespace Brenzo::Orbalt::Services
