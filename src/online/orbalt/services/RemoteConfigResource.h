#pragma once

#include "base/Enum.h"
#include "base/OrderedMap.h"
#include "online/orbalt/WWWDownloader.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace Brenzo::Orbalt::Services
{

/// A part of what the backend sets for all players: switches, and perhaps a bundle.
class RemoteConfigResource : public std::enable_shared_from_this<RemoteConfigResource>
{
public:
    enum class ResourceState : int32_t
    {
        NotInitialised,
        LoadedOffline, // from the device's copy
        LoadedOnline,
    };
    ENUM_NAMES_IN_CLASS(ResourceState, NotInitialised, LoadedOffline, LoadedOnline)

    enum class PayloadState : int32_t
    {
        None,
        Pending,
        Error,
        Downloaded,
    };

    using ResourceTable = base::OrderedMap<std::string, std::string>;
    using Finished = std::function<void(RemoteConfigResource& resource, const Download& downloadOrNone)>;

    const std::string& Name() const { return m_name; }
    const std::string& Version() const { return m_version; }
    ResourceState State() const { return m_resourceState; }
    const ResourceTable& ResourceData() const { return m_kvpData; }
    std::string GetResourceValue(std::string_view key, std::string_view defaultValue) const;

    const std::optional<PayloadDescription>& Description() const { return m_payloadData; }
    PayloadState PayloadLoadedState() const;
    /// Unless it is there already, or on its way.
    void DownloadPayload(bool force, Finished finished);

    /// False, and nothing changes, without a name or version. What is loaded stays when its description does.
    bool LoadFromDataTree(const Core::JsonMap& record, bool online);
    Core::JsonMap ToDataTree() const;
    std::string ToString() const;

    Download Payload; // none before it was begun

private:
    void TakePayload(std::optional<PayloadDescription> description);

    std::string m_name;
    std::string m_version;
    ResourceState m_resourceState = ResourceState::NotInitialised;
    ResourceTable m_kvpData;
    std::optional<PayloadDescription> m_payloadData;
};

/// By name.
using RemoteConfigResources = base::OrderedMap<std::string, std::shared_ptr<RemoteConfigResource>>;

} // namespace Brenzo::Orbalt::Services
