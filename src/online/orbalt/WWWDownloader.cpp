#include "online/orbalt/WWWDownloader.h"

#include "base/Format.h"
#include "base/Text.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/log/Log.h"

namespace Brenzo::Orbalt
{

namespace
{

constexpr std::string_view BundleEnding = ".bundle";

bool IsBundle(std::string_view address)
{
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
        finished(nullptr);
        return nullptr;
    }
    if (!IsBundle(payload.URL))
        return DownloadWWW(engine::AssetBundle::Fetch(payload.URL, payload.Alias, {}), std::move(finished));
    // A version may be published again with another content.
    const std::string version = base::Format("{0}-{1}", payload.Version, payload.CRC);
    engine::BundleCache::RemoveOtherVersions(payload.Alias, version);
    return DownloadWWW(engine::AssetBundle::Fetch(payload.URL, payload.Alias, version, payload.CRC),
                       std::move(finished));
}

Download WWWDownloader::DownloadWWW(Download prepared, Finished finished)
{
    StartRoutine(Await(prepared, std::move(finished)));
    return prepared;
}

engine::Routine WWWDownloader::Await(Download download, Finished finished)
{
    co_await download;
    finished(download);
}

} // namespace Brenzo::Orbalt
