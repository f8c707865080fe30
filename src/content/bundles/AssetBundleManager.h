#pragma once

#include "base/OrderedMap.h"
#include "content/bundles/AssetBundleDownloadOperation.h"
#include "content/bundles/AssetBundleInfo.h"
#include "content/bundles/AssetBundleLoadOperations.h"
#include "core/async/AsyncEnumerator.h"
#include "engine/assets/Asset.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetName.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class AssetBundleManifest;
}

/// Loads bundles with all that they depend on, counts who needs them, and takes assets out of them. Its list of bundles
/// is an asset of the first bundle that the game opens.
class AssetBundleManager : public engine::DataAsset
{
    ENGINE_TYPE(AssetBundleManager, engine::DataAsset)

public:
    /// By which the bundles of a build are listed. The desktop plays the phones'.
    static constexpr const char* PlatformName = "android";

    /// Describes the manager's own bundle: "assetbundlemanager-def" lies beside it as JSON.
    struct ManagerDefinition
    {
        ENGINE_RECORD(ManagerDefinition)

        std::string URL;
        uint32_t CRC = 0;
        std::string m_hash;
    };

    /// Keeps unused assets in memory while a load is on its way to them.
    class LoadCounterScope
    {
    public:
        LoadCounterScope() { ++s_loadCount; }
        LoadCounterScope(const LoadCounterScope&) = delete;
        LoadCounterScope& operator=(const LoadCounterScope&) = delete;
        ~LoadCounterScope() { --s_loadCount; }
    };

    /// Opens the manager's bundle, the one that came with the game unless a download is given. True when it worked; a
    /// failure is in the log, and the next call tries again. Without a format, what is remote is looked for among the
    /// local files; it takes the platform, the hash, the bundle's name and its checksum.
    static std::shared_ptr<Brenzo::Core::Async::AsyncOperation<bool>> Initialise(
        const ManagerDefinition* download = nullptr, std::string remoteURLFormat = {});
    /// Empty before that.
    static engine::Ref<AssetBundleManager> Instance() { return s_instance; }

    // Every request has to be taken back by a release. Dependencies are requested and released along.
    void LoadAssetBundle(const std::string& bundleName);
    void UnloadAssetBundle(const std::string& bundleName);
    /// Downloads it and what it depends on, so that a later request is quick. Nothing has to be released.
    void PrefetchAssetBundle(const std::string& bundleName);

    /// Only when its dependencies are loaded as well; `error` then stays empty, else it may tell why not.
    engine::AssetBundle* GetLoadedAssetBundle(std::string_view bundleName, std::string* error = nullptr) const;
    /// What is still loading of a bundle and its dependencies.
    std::vector<std::shared_ptr<AssetBundleDownloadOperation>> GetDownloadingBundleDependencies(
        std::string_view bundleName) const;
    bool IsAssetBundleLoadingOrLoaded(std::string_view bundleName) const;
    bool IsAssetBundleDownloadedAndLoaded(std::string_view bundleName) const { return m_loaded.Find(bundleName); }
    /// Whether the build knows it.
    bool IsAssetBundleValid(std::string_view bundleName) const { return FindInfo(bundleName) != nullptr; }
    /// Whether it can be loaded without a download.
    bool IsAssetBundleCached(const std::string& bundleName) const;
    BundleLocation GetAssetBundleURL(const std::string& bundleName, const std::string& hash) const;
    static std::string GetLocalAssetBundleURL(std::string_view bundleName);
    // How stores let a bundle be called: the asset pack that holds it, and its file there.
    static std::string GetAssetPackForBundle(std::string_view bundleName);
    static std::string GetAssetPackAssetBundleURL(std::string_view bundleName);

    /// From a loaded bundle, by path or name; with a sub-asset's name, that one inside it. Missing gives none and a log
    /// line. For a component it is the one on the template of that name.
    template <typename T>
    T* LoadAsset(std::string_view bundleName, std::string_view assetName, std::string_view subAssetName = {}) const
    {
        return static_cast<T*>(LoadAsset(bundleName, assetName, subAssetName, T::StaticType()));
    }
    /// By "bundle:path".
    template <typename T>
    T* LoadAsset(std::string_view name) const
    {
        const engine::AssetName asset(name);
        return LoadAsset<T>(asset.bundle, asset.path);
    }
    engine::Object* LoadAsset(std::string_view bundleName, std::string_view assetName, std::string_view subAssetName,
                              const engine::Type& type) const;
    /// None, and a log line, when the bundle is neither loaded nor on its way.
    std::shared_ptr<AssetBundleLoadAssetOperation> LoadAssetAsync(std::string bundleName, std::string assetName,
                                                                  std::string subAssetName,
                                                                  const engine::Type& type) const;
    /// The same for a scene.
    std::shared_ptr<AssetBundleLoadLevelOperation> LoadLevelAsync(std::string bundleName, std::string levelName,
                                                                  engine::LoadMode mode) const;
    template <typename T>
    std::vector<T*> LoadAllAsset(std::string_view bundleName) const
    {
        engine::AssetBundle* bundle = FindForLoading("assets", bundleName);
        return bundle ? bundle->LoadAll<T>() : std::vector<T*>();
    }

    /// Frees what nobody needs, once no load is on its way.
    static engine::Routine UnloadUnusedAssets();

private:
    struct LoadedAssetBundle
    {
        engine::Ref<engine::AssetBundle> bundle;
        int referencedCount;
    };

    using Initialisation = Brenzo::Core::Async::AsyncOperation<bool>;

    static engine::Routine RunInitialise(Initialisation& result, std::optional<ManagerDefinition> download,
                                         std::string remoteURLFormat);
    BundleLocation RemoteManifestLocation() const;
    /// None when it fails; the log then knows why.
    engine::Routine LoadManifest(BundleLocation location, engine::Ref<engine::AssetBundleManifest>* manifest);

    void StartDownload(const std::string& bundleName, int requests);
    void LoadAssetBundleInternal(const std::string& bundleName);
    void UnloadAssetBundleInternal(const std::string& bundleName);
    void OnAssetBundleDownloadCompleted(const std::string& bundleName, const AssetBundleDownloadOperation& operation);
    /// Logs when it is neither; `what` was to come out of it.
    bool IsOnItsWay(std::string_view what, std::string_view bundleName) const;
    engine::AssetBundle* FindForLoading(std::string_view what, std::string_view bundleName) const;
    const AssetBundleInfo* FindInfo(std::string_view bundleName) const;
    const std::vector<std::string>& DependenciesOf(std::string_view bundleName) const;
    std::string GetRemoteAssetBundleURL(const std::string& bundleName, const std::string& hash,
                                        uint32_t checksum) const;

    std::vector<AssetBundleInfo> m_assetBundles; // all of the build
    std::string m_manifestHash;                  // of the manifest on the web
    uint32_t m_manifestCRC = 0;

    std::string m_remoteURLFormat; // empty: what is remote lies among the local files
    engine::Ref<engine::AssetBundleManifest> m_localAssetBundleManifest;
    engine::Ref<engine::AssetBundleManifest> m_assetBundleManifest; // the one in use
    base::OrderedMap<std::string, int> m_requests; // for each bundle itself, not for others that depend on it
    base::OrderedMap<std::string, LoadedAssetBundle> m_loaded;
    base::OrderedMap<std::string, std::shared_ptr<AssetBundleDownloadOperation>> m_downloading;
    base::OrderedMap<std::string, std::string> m_downloadingErrors;

    static engine::Ref<AssetBundleManager> s_instance;
    static int s_loadCount;
};
