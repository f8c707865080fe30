#pragma once

#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace engine
{
class AssetBundle;
class BundleOperation;
} // namespace engine

/// Where a bundle is to be had, and what it has to be.
struct BundleLocation
{
    std::string URL; // a path, an address, or "AAB:" and the name of an asset pack
    std::string hash = {};
    uint32_t CRC = 0; // 0: any
    bool isLocal = true;
    bool isInMemory = false; // read as a whole, for bundles that are asked for all the time
};

/// A bundle on its way into memory. At most three load at once; one that is read as a whole begins only when no other
/// loads, and leaves room beside it.
class AssetBundleDownloadOperation final : public engine::Operation
{
public:
    static constexpr int MAX_CONCURRENT_DOWNLOAD_COUNT = 3;
    /// Hears of the end before those who wait for the operation.
    using Completed = std::function<void(const std::string& bundleName, const AssetBundleDownloadOperation& operation)>;

    static std::shared_ptr<AssetBundleDownloadOperation> Create(std::string bundleName, BundleLocation location,
                                                                Completed callback = {});

    /// Does the work; to be awaited, or started on something that lives long enough.
    static engine::Routine Run(std::shared_ptr<AssetBundleDownloadOperation> operation);

    /// None when it failed.
    engine::AssetBundle* AssetBundle() const { return m_bundle.get(); }
    const std::string& URL() const { return m_location.URL; }
    /// Empty unless it failed.
    const std::string& Error() const { return m_error; }

    int Requests = 1; // for this bundle, since it began

private:
    engine::Routine Load();
    engine::Routine LoadFromMemory();
    engine::Routine LoadFromWeb();
    engine::Routine LoadFromAssetPack();
    /// The engine's part of the work, the last stretch of the progress from `progressBefore` on.
    engine::Routine Await(std::shared_ptr<engine::BundleOperation> request, float progressBefore);

    std::string m_bundleName;
    BundleLocation m_location;
    Completed m_callback;
    engine::Ref<engine::AssetBundle> m_bundle;
    std::string m_error;
};
