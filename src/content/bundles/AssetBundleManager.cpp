/*
 * Turns requests for bundles into downloads, keeps the finished bundles by reference count, and
 * loads assets and scenes out of them. A request raises the count of a loaded bundle, joins a
 * download that is running, or starts one. When a download ends, OnAssetBundleDownloadCompleted
 * moves its requests into m_loaded or records an error. The manifest in use supplies hashes and
 * dependencies, so it has to be set before bundles are requested. Synchronous loads need the
 * bundle and its dependencies in m_loaded, while asynchronous ones also accept a bundle that is
 * still downloading.
 */
#include "content/bundles/AssetBundleManager.h"

#include "base/Text.h"
#include "content/bundles/AssetBundleLoader.h"
#include "content/bundles/BundleLog.h"
#include "core/platform/Platform.h"
#include "core/text/StringUtils.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleManifest.h"
#include "engine/assets/Folders.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cctype>

using engine::AssetBundle;
using engine::TypeBuilder;

namespace
{

constexpr std::string_view NotLoadedYet = "Cannot load {0} from {1} bundle! Bundle has not been loaded yet!";

}

engine::Ref<AssetBundleManager> AssetBundleManager::s_instance;
int AssetBundleManager::s_loadCount = 0;

void AssetBundleInfo::Describe(TypeBuilder<AssetBundleInfo>& type)
{
    type.Field("LoadInMemory", &AssetBundleInfo::LoadInMemory)
        .Field("AssetBundleName", &AssetBundleInfo::AssetBundleName)
        .Field("CRC", &AssetBundleInfo::CRC)
        .Field("NativeBundleName", &AssetBundleInfo::NativeBundleName)
        .Field("m_androidDistributionMethod", &AssetBundleInfo::m_androidDistributionMethod);
}

void AssetBundleManager::ManagerDefinition::Describe(TypeBuilder<ManagerDefinition>& type)
{
    type.Field("URL", &ManagerDefinition::URL)
        .Field("CRC", &ManagerDefinition::CRC)
        .Field("m_hash", &ManagerDefinition::m_hash);
}

void AssetBundleManager::Describe(TypeBuilder<AssetBundleManager>& type)
{
    // Only the list of bundles and the identity of the remote manifest are described. Counts,
    // downloads and errors belong to the running game and are left out.
    type.Field("m_assetBundles", &AssetBundleManager::m_assetBundles)
        .Field("m_manifestHash", &AssetBundleManager::m_manifestHash)
        .Field("m_manifestCRC", &AssetBundleManager::m_manifestCRC);
}

// Takes one reference on the bundle and one on each dependency the manifest lists for it, without
// looking up the dependencies' own. If A depends on B, loading A and then B leaves A at 1 and B at
// 2, while m_requests holds 1 for both.
void AssetBundleManager::LoadAssetBundle(const std::string& bundleName)
{
    ++m_requests[bundleName];
    LoadAssetBundleInternal(bundleName);
    for (const std::string& dependency : DependenciesOf(bundleName))
        LoadAssetBundleInternal(dependency);
}

void AssetBundleManager::PrefetchAssetBundle(const std::string& bundleName)
{
    const auto prefetch = [this](const std::string& name) {
        // A bundle that is loaded or on its way keeps its count. A new download starts with 0
        // requests; a LoadAssetBundle that arrives before it ends raises that to 1, and the bundle
        // is then kept.
        if (!IsAssetBundleLoadingOrLoaded(name))
            StartDownload(name, 0);
    };
    prefetch(bundleName);
    std::ranges::for_each(DependenciesOf(bundleName), prefetch);
}

void AssetBundleManager::LoadAssetBundleInternal(const std::string& bundleName)
{
    // Recorded like a failed download, so that GetLoadedAssetBundle can pass the reason on.
    if (bundleName.empty())
    {
        m_downloadingErrors[bundleName] = "Cannot load asset bundle with no name";
        return;
    }
    // A name in neither map is new, was released, or failed before, so asking again after a
    // failure starts another download.
    if (LoadedAssetBundle* loaded = m_loaded.Find(bundleName))
        ++loaded->referencedCount;
    else if (const auto* download = m_downloading.Find(bundleName))
        ++(*download)->Requests;
    else
        StartDownload(bundleName, 1);
}

void AssetBundleManager::StartDownload(const std::string& bundleName, int requests)
{
    // A bundle that the manifest does not list is still tried, with an empty hash.
    const engine::AssetBundleManifest::Bundle* listed = m_assetBundleManifest->Find(bundleName);
    const BundleLocation location = GetAssetBundleURL(bundleName, listed ? listed->hash : std::string());
    BundleLog::Info("Loading Asset Bundle: {0} - inMemory: {1}", bundleName, location.isInMemory);
    const auto onCompleted = [this](const std::string& name, const AssetBundleDownloadOperation& operation) {
        OnAssetBundleDownloadCompleted(name, operation);
    };
    const auto download = AssetBundleDownloadOperation::Create(bundleName, location, onCompleted);
    download->Requests = requests;
    // Entered before the routine starts, so that the completion finds an entry to remove however
    // early it comes, and a second request joins this download instead of starting its own.
    m_downloading.Set(bundleName, download);
    AssetBundleLoader::Instance().StartRoutine(AssetBundleDownloadOperation::Run(download));
}

// Requests is read only now, so loads and releases made during the download are included: started
// with 1, joined twice and released once, the bundle enters m_loaded with a count of 2.
void AssetBundleManager::OnAssetBundleDownloadCompleted(const std::string& bundleName,
                                                        const AssetBundleDownloadOperation& operation)
{
    if (operation.Error().empty() && operation.Requests == 0)
        operation.AssetBundle()->Unload(true); // a prefetch, or nobody waited for it
    else if (operation.Error().empty())
    {
        m_loaded.Set(bundleName, {operation.AssetBundle(), operation.Requests});
        // An error from an earlier attempt has to go, because GetLoadedAssetBundle gives none for
        // as long as one is recorded.
        m_downloadingErrors.Remove(bundleName);
        BundleLog::Info("Asset bundle ({0}) has been loaded successfully.", bundleName);
    }
    else
        m_downloadingErrors[bundleName] = StringUtils::Format("Failed downloading bundle {0} from {1}: {2}", bundleName,
                                                              operation.URL(), operation.Error());
    // Done for every outcome; a leftover entry would make later requests join a download that has
    // already ended.
    m_downloading.Remove(bundleName);
}

void AssetBundleManager::UnloadAssetBundle(const std::string& bundleName)
{
    // A release without a request of its own is ignored. If B is in memory only because A depends
    // on it, unloading B directly finds no request here and leaves A's reference alone.
    int* requests = m_requests.Find(bundleName);
    if (!requests || *requests == 0)
        return;
    --*requests;
    UnloadAssetBundleInternal(bundleName);
    for (const std::string& dependency : DependenciesOf(bundleName))
        UnloadAssetBundleInternal(dependency);
}

void AssetBundleManager::UnloadAssetBundleInternal(const std::string& bundleName)
{
    // The download is not cancelled. If its requests fall to 0, the completion unloads the bundle
    // instead of keeping it.
    if (const auto* download = m_downloading.Find(bundleName))
        --(*download)->Requests;
    LoadedAssetBundle* loaded = m_loaded.Find(bundleName);
    if (!loaded || --loaded->referencedCount > 0)
        return;
    // The entry is dropped even if its reference has become empty. The bundle is unloaded first,
    // since `loaded` points into the map and must not be used after the removal.
    if (loaded->bundle)
        loaded->bundle->Unload(true);
    m_loaded.Remove(bundleName);
    BundleLog::Info("Asset bundle ({0}) has been unloaded successfully.", bundleName);
}

AssetBundle* AssetBundleManager::GetLoadedAssetBundle(std::string_view bundleName, std::string* error) const
{
    // A recorded error outweighs a loaded bundle. For a name that is merely still downloading, or
    // was never requested, the result is none and `error` is left as it was.
    const auto find = [this, error](std::string_view name) -> AssetBundle* {
        const std::string* recorded = m_downloadingErrors.Find(name);
        if (recorded && error)
            *error = *recorded;
        const LoadedAssetBundle* loaded = recorded ? nullptr : m_loaded.Find(name);
        return loaded ? loaded->bundle.get() : nullptr;
    };
    AssetBundle* bundle = find(bundleName);
    // The same lookup runs over the dependencies and stops at the first that is absent, so `error`
    // can also carry the message of a dependency.
    return bundle && std::ranges::all_of(DependenciesOf(bundleName), find) ? bundle : nullptr;
}

std::vector<std::shared_ptr<AssetBundleDownloadOperation>> AssetBundleManager::GetDownloadingBundleDependencies(
    std::string_view bundleName) const
{
    // Finished downloads do not appear, because completion takes them out of m_downloading. The
    // shared pointers let a caller go on watching an operation after that.
    std::vector<std::shared_ptr<AssetBundleDownloadOperation>> operations;
    const auto append = [&](std::string_view name) {
        if (const auto* download = m_downloading.Find(name))
            operations.push_back(*download);
    };
    append(bundleName);
    std::ranges::for_each(DependenciesOf(bundleName), append);
    return operations;
}

bool AssetBundleManager::IsAssetBundleLoadingOrLoaded(std::string_view bundleName) const
{
    return m_loaded.Contains(bundleName) || m_downloading.Contains(bundleName);
}

bool AssetBundleManager::IsAssetBundleCached(const std::string& bundleName) const
{
    const engine::AssetBundleManifest::Bundle* listed = m_assetBundleManifest->Find(bundleName);
    // The cache is asked for the exact hash in the manifest, so an older copy of the same bundle
    // does not count.
    return listed &&
           (GetAssetBundleURL(bundleName, listed->hash).isLocal || engine::BundleCache::Has(bundleName, listed->hash));
}

std::string AssetBundleManager::GetLocalAssetBundleURL(std::string_view bundleName)
{
    return (engine::ContentFolder() / "AssetBundles" / bundleName).string();
}

std::string AssetBundleManager::GetAssetPackForBundle(std::string_view bundleName)
{
    std::string pack(bundleName);
    // The cast matters because std::isalnum is undefined for negative values other than EOF, which
    // a plain char can hold. "ui.menu-hd" becomes "ui_menu_hd".
    std::ranges::replace_if(pack, [](char letter) { return !std::isalnum(static_cast<unsigned char>(letter)); }, '_');
    return pack;
}

std::string AssetBundleManager::GetAssetPackAssetBundleURL(std::string_view bundleName)
{
    // Replaces dots only, unlike the pack's name: "ui.menu-hd" becomes "ui_menu-hd".
    return base::Replace(bundleName, ".", "_");
}

std::string AssetBundleManager::GetRemoteAssetBundleURL(const std::string& bundleName, const std::string& hash,
                                                        uint32_t checksum) const
{
    if (m_remoteURLFormat.empty())
        return GetLocalAssetBundleURL(bundleName);
    return StringUtils::Format(m_remoteURLFormat, PlatformName, hash, bundleName, checksum);
}

BundleLocation AssetBundleManager::GetAssetBundleURL(const std::string& bundleName, const std::string& hash) const
{
    const AssetBundleInfo* info = FindInfo(bundleName);
    BundleLocation location{.URL = GetLocalAssetBundleURL(bundleName), .hash = hash};
    // Without an entry, or without a distribution method, the bundle is taken from the local
    // folder and no checksum is set.
    if (!info || info->m_androidDistributionMethod == BundleDistributionMethod::None)
        return location;
    location.isInMemory = info->LoadInMemory;

    const engine::AssetBundleManifest::Bundle* shipped = m_localAssetBundleManifest->Find(bundleName);
    switch (info->m_androidDistributionMethod)
    {
    case BundleDistributionMethod::Embedded:
        return location;
    case BundleDistributionMethod::EmbeddedAndRemote:
        // The shipped file serves only while it is the wanted version. With the local manifest in
        // use that is a given; otherwise the hashes decide: shipped "a1" and wanted "a1" stays
        // local, wanted "b2" goes on to the remote address.
        if (m_assetBundleManifest == m_localAssetBundleManifest || (shipped && shipped->hash == hash))
            return location;
        break;
    case BundleDistributionMethod::AP_InstallTime:
        location.URL = (engine::ContentFolder() / bundleName).string();
        return location;
    case BundleDistributionMethod::AP_FastFollow:
    case BundleDistributionMethod::AP_OnDemand:
    {
        // An empty folder means that the pack is not on the device yet. With folder "/packs/ui"
        // the bundle "menu" is at "/packs/ui/menu"; without one, the location names the pack
        // behind "AAB:" and is not local.
        const std::string folder = platform::Platform::Current().AssetPackFolder(info->NativeBundleName);
        location.isLocal = !folder.empty();
        location.URL = location.isLocal ? folder + "/" + bundleName : "AAB:" + info->NativeBundleName;
        return location;
    }
    default:
        break;
    }
    location.URL = GetRemoteAssetBundleURL(bundleName, hash, info->CRC);
    location.CRC = info->CRC;
    // Without a format, GetRemoteAssetBundleURL has returned a local path, and the flag has to
    // agree with it.
    location.isLocal = m_remoteURLFormat.empty();
    return location;
}

engine::Object* AssetBundleManager::LoadAsset(std::string_view bundleName, std::string_view assetName,
                                              std::string_view subAssetName, const engine::Type& type) const
{
    if (subAssetName.empty())
        BundleLog::Info("Loading '{0}' from '{1}' bundle.", assetName, bundleName);
    else
        BundleLog::Info("Loading '{0}.{1}' from '{2}' bundle.", assetName, subAssetName, bundleName);
    AssetBundle* bundle = FindForLoading(assetName, bundleName);
    if (!bundle)
        return nullptr;
    if (subAssetName.empty())
        return bundle->Load(assetName, type);
    // Sub-assets are found by comparing names one after another, so the first match wins if two
    // share a name.
    const std::vector<engine::Object*> assets = bundle->LoadWithSubAssets(assetName, type);
    const auto found = std::ranges::find(assets, subAssetName, &engine::Object::Name);
    return found != assets.end() ? *found : nullptr;
}

std::shared_ptr<AssetBundleLoadAssetOperation> AssetBundleManager::LoadAssetAsync(std::string bundleName,
                                                                                  std::string assetName,
                                                                                  std::string subAssetName,
                                                                                  const engine::Type& type) const
{
    // Only the bundle itself is checked here, not its dependencies; the operation waits for those.
    // The check has to come before the names are moved into the routine.
    if (!IsOnItsWay(assetName, bundleName))
        return nullptr;
    const auto operation = std::make_shared<AssetBundleLoadAssetOperation>();
    // The routine and the caller share the operation. The type is passed by address and has to
    // outlive the routine.
    AssetBundleLoader::Instance().StartRoutine(AssetBundleLoadAssetOperation::Run(
        operation, std::move(bundleName), std::move(assetName), std::move(subAssetName), &type));
    return operation;
}

std::shared_ptr<AssetBundleLoadLevelOperation> AssetBundleManager::LoadLevelAsync(std::string bundleName,
                                                                                  std::string levelName,
                                                                                  engine::LoadMode mode) const
{
    if (!IsOnItsWay(levelName, bundleName))
        return nullptr;
    const auto operation = std::make_shared<AssetBundleLoadLevelOperation>();
    AssetBundleLoader::Instance().StartRoutine(
        AssetBundleLoadLevelOperation::Run(operation, std::move(bundleName), std::move(levelName), mode));
    return operation;
}

bool AssetBundleManager::IsOnItsWay(std::string_view what, std::string_view bundleName) const
{
    const bool isOnItsWay = IsAssetBundleLoadingOrLoaded(bundleName);
    if (isOnItsWay)
        BundleLog::Info("Loading '{0}' from '{1}' bundle.", what, bundleName);
    else
        BundleLog::Error(NotLoadedYet, what, bundleName);
    return isOnItsWay;
}

AssetBundle* AssetBundleManager::FindForLoading(std::string_view what, std::string_view bundleName) const
{
    AssetBundle* bundle = GetLoadedAssetBundle(bundleName);
    if (!bundle)
        BundleLog::Error(NotLoadedYet, what, bundleName);
    return bundle;
}

const AssetBundleInfo* AssetBundleManager::FindInfo(std::string_view bundleName) const
{
    // The first entry with this name wins. The pointer leads into m_assetBundles and holds only
    // while that list is unchanged.
    const auto found = std::ranges::find(m_assetBundles, bundleName, &AssetBundleInfo::AssetBundleName);
    return found != m_assetBundles.end() ? &*found : nullptr;
}

const std::vector<std::string>& AssetBundleManager::DependenciesOf(std::string_view bundleName) const
{
    // Static, so that the returned reference stays valid for a bundle that is not listed.
    static const std::vector<std::string> none;
    const engine::AssetBundleManifest::Bundle* listed = m_assetBundleManifest->Find(bundleName);
    return listed ? listed->dependencies : none;
}

engine::Routine AssetBundleManager::UnloadUnusedAssets()
{
    // Sweeping during a load could free assets that it has fetched but nobody refers to yet.
    // Memory is returned only after the sweep has ended.
    co_await engine::Until([] { return s_loadCount == 0; });
    co_await engine::Assets::UnloadUnused();
    engine::Assets::ReturnMemory();
}
