/*
 * Starts downloads and reports their end through a callback. DownloadPayload picks the version to
 * ask for, Fetch checks the address against the ConnectionConfig, and DownloadWWW starts a routine
 * that waits for the operation and then calls back.
 */
#include "online/orbalt/WWWDownloader.h"

#include "base/Format.h"
#include "base/Text.h"
#include "core/config/ConfigManager.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/log/Log.h"
#include "online/orbalt/ConnectionConfig.h"

namespace Brenzo::Orbalt
{

namespace
{

constexpr std::string_view BundleEnding = ".bundle";

bool IsBundle(std::string_view address)
{
    // The length is compared first, because the subtraction would wrap around for an address
    // shorter than the ending.
    return address.size() >= BundleEnding.size() &&
           base::EqualsIgnoreCase(address.substr(address.size() - BundleEnding.size()), BundleEnding);
}

} // namespace

Download WWWDownloader::DownloadPayload(const PayloadDescription& payload, Finished finished)
{
    if (payload.URL.empty())
    {
        engine::Log::Warning(
            base::Format("[DownloadPayload]: No URL found in payloadDescription for {0}", payload.Alias));
        // Here the callback runs before this method returns, not later from a routine.
        finished(nullptr);
        return nullptr;
    }
    if (!IsBundle(payload.URL))
        return DownloadWWW(Fetch(payload.URL, payload.Alias, {}), std::move(finished));
    // A version may be published again with another content.
    const std::string version = base::Format("{0}-{1}", payload.Version, payload.CRC);
    // With version 3 and checksum 77 the key is "3-77", so new content under the same version
    // number misses the old copy. Other copies go before the fetch starts, whether or not it
    // succeeds.
    engine::BundleCache::RemoveOtherVersions(payload.Alias, version);
    return DownloadWWW(Fetch(payload.URL, payload.Alias, version, payload.CRC), std::move(finished));
}

Download WWWDownloader::Fetch(const std::string& address, const std::string& name, const std::string& version,
                              uint32_t checksum)
{
    const auto* connection = Core::ConfigManager::Instance().GetConfig<ConnectionConfig>();
    // Without a ConnectionConfig no address is allowed.
    const bool isTrusted = connection && connection->MayLeadTo(address);
    if (!isTrusted && !engine::BundleCache::Has(name, version))
        engine::Log::Warning(base::Format("The backend may not lead to {0}, so {1} is not loaded", address, name));
    // A refused address is replaced by an empty one, while name and version are still passed on so
    // that a kept copy can be found.
    return engine::AssetBundle::Fetch(isTrusted ? address : std::string(), name, version, checksum);
}

Download WWWDownloader::DownloadWWW(Download prepared, Finished finished)
{
    StartRoutine(Await(prepared, std::move(finished)));
    return prepared;
}

// Both parameters are taken by value: the routine goes on after DownloadWWW has returned, when
// references to its arguments would dangle.
engine::Routine WWWDownloader::Await(Download download, Finished finished)
{
    co_await download;
    finished(download);
}

} // namespace Brenzo::Orbalt
