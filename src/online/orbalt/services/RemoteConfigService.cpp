#include "online/orbalt/services/RemoteConfigService.h"

#include "core/json/JSON.h"
#include "core/json/ReadJson.h"
#include "core/storage/KeyValueStorage.h"
#include "engine/assets/AssetOperation.h"
#include "online/orbalt/CoreObjectManager.h"
#include "online/orbalt/Helpers.h"

#include <algorithm>

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;
using Core::Storage::KeyValueStorage;
using PayloadState = RemoteConfigResource::PayloadState;

namespace
{

JsonList ReadStoredRecords()
{
    JsonValue value = Core::ReadJson(
        KeyValueStorage::TryGetValue<std::string>(RemoteConfigService::c_offlineResourcesKey).value_or(""));
    auto* list = value.As<JsonList>();
    return list ? std::move(*list) : JsonList(); // it will be fetched again
}

} // namespace

void RemoteConfigService::Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager)
{
    OnlineService::Start(requestManager, serviceManager);
    m_configPayloadsLoaded = false;
    LoadOfflineResources();
}

void RemoteConfigService::LoadOfflineResources()
{
    m_resources = {};
    for (const JsonValue& element : ReadStoredRecords())
    {
        const auto resource = std::make_shared<RemoteConfigResource>();
        const auto* record = element.As<JsonMap>();
        if (record && resource->LoadFromDataTree(*record, false))
            m_resources.Set(resource->Name(), resource);
    }
}

std::shared_ptr<RemoteConfigResource> RemoteConfigService::GetResource(std::string_view name) const
{
    const auto* resource = m_resources.Find(name);
    return resource ? *resource : nullptr;
}

OrbaltOperation<bool> RemoteConfigService::RequestLatestConfig(bool forceGetAll, Callback callback)
{
    m_configUpdated = false;
    m_configPayloadsLoaded = false;
    const auto request = std::make_shared<Request>("/app_config/get");
    request->RequiresSession = false;
    request->SetArgument("app_version_num", AppVersionForConfigs);
    request->SetArgument("platform", Constants::OrbaltPlatform);
    if (!forceGetAll)
    {
        JsonMap versions;
        for (const auto& [name, resource] : m_resources)
            versions.Set(name, resource->Version());
        request->SetArgument("resource_versions", std::move(versions));
    }
    const Fetch fetch{std::make_shared<AsyncOrbaltOperation<bool>>(request), std::move(callback), true};
    request->SetCompleteCallback([this, fetch](const Request& ended) { OnConfigReceived(ended, fetch); });
    m_requestManager->SendRequest(request);
    return fetch.operation;
}

void RemoteConfigService::OnConfigReceived(const Request& request, const Fetch& fetch)
{
    const JsonMap* reply = request.SuccessfulData();
    const auto* records = reply ? Helpers::TryGetTypedValue<JsonList>(*reply, "resources") : nullptr;
    if (!records)
        return Report(fetch, false);
    TakeResources(*records);
    DownloadPayloads(fetch);
}

void RemoteConfigService::TakeResources(const JsonList& records)
{
    RemoteConfigResources resources;
    JsonList stored;
    for (const JsonValue& element : records)
    {
        const auto* record = element.As<JsonMap>();
        const auto* name = record ? Helpers::TryGetTypedValue<std::string>(*record, "resource_name") : nullptr;
        if (!name)
            continue;
        auto resource = GetResource(*name); // with what it has loaded
        if (!resource)
            resource = std::make_shared<RemoteConfigResource>();
        if (!resource->LoadFromDataTree(*record, true))
            continue;
        resources.Set(*name, resource);
        stored.push_back(resource->ToDataTree());
    }
    KeyValueStorage::SetValue(c_offlineResourcesKey, Core::Json::Serialize(stored));
    KeyValueStorage::Flush();
    m_resources = std::move(resources);
}

OrbaltOperation<bool> RemoteConfigService::DownloadConfigPayloads(Callback callback)
{
    const Fetch fetch{std::make_shared<AsyncOrbaltOperation<bool>>(), std::move(callback), false};
    DownloadPayloads(fetch);
    return fetch.operation;
}

void RemoteConfigService::DownloadPayloads(const Fetch& fetch)
{
    m_unreported.push_back(fetch);
    const RemoteConfigResources resources = m_resources;
    for (const auto& [name, resource] : resources)
        if (resource->Payload && !resource->Payload->Done()) // begun by another, whom alone its end would be told
            CoreObjectManager::Downloader->DownloadWWW(resource->Payload,
                                                       [this](const Download&) { ReportWhenLoaded(); });
        else
            resource->DownloadPayload(false, [this](RemoteConfigResource&, const Download&) { ReportWhenLoaded(); });
    ReportWhenLoaded();
}

void RemoteConfigService::ReportWhenLoaded()
{
    const auto isInState = [](PayloadState state) {
        return [state](const auto& entry) { return entry.second->PayloadLoadedState() == state; };
    };
    if (std::ranges::any_of(m_resources, isInState(PayloadState::Pending)))
        return;
    const bool success = std::ranges::none_of(m_resources, isInState(PayloadState::Error));
    for (const Fetch& fetch : std::exchange(m_unreported, {}))
    {
        m_configUpdated = m_configUpdated || fetch.online;
        m_configPayloadsLoaded = true;
        Report(fetch, success);
    }
}

void RemoteConfigService::Report(const Fetch& fetch, bool success)
{
    fetch.operation->Complete(success);
    if (fetch.callback)
        fetch.callback(success);
}

} // namespace Brenzo::Orbalt::Services
