#pragma once

#include "online/orbalt/OnlineService.h"
#include "online/orbalt/services/RemoteConfigResource.h"

#include <functional>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// Fetches what the backend sets for all players. The last answer stays on the device, for starts without a network.
class RemoteConfigService final : public OnlineService
{
public:
    static constexpr ServiceName Name{"RemoteConfig", "1.0"};

    static constexpr std::string_view c_offlineResourcesKey = "orbl:rc:r";
    using Callback = std::function<void(bool)>;

    void Start(IRequestManager& requestManager, IOnlineServiceManager& serviceManager) override;
    void LoadOfflineResources();

    /// None without such a resource.
    std::shared_ptr<RemoteConfigResource> GetResource(std::string_view name) const;
    const RemoteConfigResources& Resources() const { return m_resources; }

    /// Ends when all payloads have come, or failed. Unless all are forced, the backend hears which versions are here.
    OrbaltOperation<bool> RequestLatestConfig(bool forceGetAll, Callback callback = {});
    OrbaltOperation<bool> DownloadConfigPayloads(Callback callback = {});

    bool ConfigPayloadsLoaded() const { return m_configPayloadsLoaded; }
    bool ConfigLoadedFromServer() const { return m_configUpdated; }

    int32_t AppVersionForConfigs = 0; // the game's version as one number

private:
    /// Answered, and waiting for its payloads.
    struct Fetch
    {
        OrbaltOperation<bool> operation;
        Callback callback;
        bool online = false;
    };

    void OnConfigReceived(const Request& request, const Fetch& fetch);
    void TakeResources(const Core::JsonList& records);
    void DownloadPayloads(const Fetch& fetch);
    void ReportWhenLoaded();
    static void Report(const Fetch& fetch, bool success);

    bool m_configUpdated = false;
    bool m_configPayloadsLoaded = false;
    RemoteConfigResources m_resources;
    std::vector<Fetch> m_unreported;
};

} // namespace Brenzo::Orbalt::Services
