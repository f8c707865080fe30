#pragma once

#include "engine/objects/Component.h"
#include "online/orbalt/PayloadDescription.h"

#include <functional>
#include <memory>

namespace engine
{
class BundleOperation;
}

namespace Brenzo::Orbalt
{

using Download = std::shared_ptr<engine::BundleOperation>;

/// Fetches the bundles that configurations and messages name.
class WWWDownloader : public engine::Component
{
    ENGINE_TYPE_PLAIN(WWWDownloader, engine::Component)

public:
    /// The download is over, well or not; none when there was no address.
    using Finished = std::function<void(const Download& downloadOrNone)>;

    Download DownloadPayload(const PayloadDescription& payload, Finished finished);
    /// From an address that the backend has named. One that it may not lead to fails, unless that version is kept here.
    static Download Fetch(const std::string& address, const std::string& name, const std::string& version,
                          uint32_t checksum = 0);
    Download DownloadWWW(Download prepared, Finished finished);

private:
    static engine::Routine Await(Download download, Finished finished);
};

} // namespace Brenzo::Orbalt
