/*
 * Brings up the one AssetBundleManager, which is itself an asset in a bundle. RunInitialise
 * compares the shipped definition with the one offered for download, opens the bundle chosen,
 * takes the manager out of it and then loads its manifests. Only a manager that has its manifest
 * becomes s_instance. Success or failure, the result is completed, so whoever waits gets an
 * answer.
 */
#include "base/Errors.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/bundles/BundleLog.h"
#include "engine/assets/BundleManifest.h"
#include "engine/data/ObjectJson.h"

#include <fstream>
#include <sstream>

using Brenzo::Core::Async::AsyncEnumerator;
using Brenzo::Core::Async::AsyncOperation;
using engine::Routine;

namespace
{

using ManagerDefinition = AssetBundleManager::ManagerDefinition;

constexpr const char* ManagerBundleName = "assetbundlemanager";
constexpr const char* ManagerAssetName = "AssetBundleManager";

// A definition that cannot be parsed is logged, not passed on as an error; the caller goes on with
// whatever was filled in by then.
ManagerDefinition ReadShippedDefinition()
{
    const std::string path = AssetBundleManager::GetLocalAssetBundleURL("assetbundlemanager-def");
    BundleLog::Info("AssetBundleManager loading definition from {0}", path);
    std::stringstream text;
    // A file that cannot be opened leaves the text empty.
    text << std::ifstream(path).rdbuf();
    ManagerDefinition definition;
    try
    {
        engine::OverwriteFromJson(text.str(), definition);
        BundleLog::Info("AssetBundleManager definition: Hash({0}) CRC({1})", definition.m_hash, definition.CRC);
    }
    catch (const base::FormatError& error)
    {
        BundleLog::Error("Failed to load AssetBundleManager definition from :{0}\n{1}", path, error.what());
    }
    // Set after the parse, so that an address in the file has no effect.
    definition.URL = AssetBundleManager::GetLocalAssetBundleURL(ManagerBundleName);
    return definition;
}

} // namespace

std::shared_ptr<AsyncOperation<bool>> AssetBundleManager::Initialise(const ManagerDefinition* download,
                                                                     std::string remoteURLFormat)
{
    auto operation = std::make_shared<AsyncEnumerator<bool>>();
    // The routine refers to the operation that holds it. The download is copied, because the
    // caller's pointer need only be good during this call.
    operation->SetEnumerator(
        RunInitialise(*operation, download ? std::optional(*download) : std::nullopt, std::move(remoteURLFormat)));
    return operation;
}

Routine AssetBundleManager::RunInitialise(Initialisation& result, std::optional<ManagerDefinition> download,
                                          std::string remoteURLFormat)
{
    // A second call succeeds at once; its download and address format are ignored.
    if (s_instance)
    {
        result.CompleteWithData(true);
        co_return;
    }
    BundleLog::Info("AssetBundleManager initialising.");
    const ManagerDefinition shipped = ReadShippedDefinition();
    // Hash and CRC must both agree for the shipped bundle to do. With the same hash but another
    // CRC, the download is used.
    const bool isLocal = !download || (download->m_hash == shipped.m_hash && download->CRC == shipped.CRC);
    // Both candidates live in the routine's frame, so the reference stays good across the waits
    // below.
    const ManagerDefinition& definition = isLocal ? shipped : *download;

    const BundleLocation location{
        .URL = definition.URL, .hash = definition.m_hash, .CRC = definition.CRC, .isLocal = isLocal};
    const auto opening = AssetBundleDownloadOperation::Create(ManagerBundleName, location);
    co_await AssetBundleDownloadOperation::Run(opening);
    engine::Ref<engine::AssetBundle> bundle = opening->AssetBundle();
    engine::Ref<AssetBundleManager> manager = bundle ? bundle->Load<AssetBundleManager>(ManagerAssetName) : nullptr;
    if (!manager)
        BundleLog::Error("Failed to load AssetBundleManager from :{0}\n{1}", definition.URL,
                         bundle ? "AssetBundleManager does not exist!" : opening->Error());
    else
    {
        // Must come before RemoteManifestLocation, which reads the format to tell whether the
        // manifest is local.
        manager->m_remoteURLFormat = std::move(remoteURLFormat);
        // No hash and a CRC of 0: whichever manifest came with the game is accepted.
        co_await manager->LoadManifest({.URL = GetLocalAssetBundleURL(PlatformName)},
                                       &manager->m_localAssetBundleManifest);
        // The local manifest serves for both unless the manager came by download. LoadManifest
        // then clears this one first, so a remote manifest that fails leaves none, and
        // initialising fails rather than falling back on the local one.
        manager->m_assetBundleManifest = manager->m_localAssetBundleManifest;
        if (!isLocal && manager->m_localAssetBundleManifest)
            co_await manager->LoadManifest(manager->RemoteManifestLocation(), &manager->m_assetBundleManifest);
    }

    const bool isReady = manager && manager->m_assetBundleManifest;
    if (isReady)
    {
        // Set last, so that nobody meets a manager without a manifest. Its bundle stays loaded.
        s_instance = manager;
        BundleLog::Info("AssetBundleManager initialised.");
    }
    else if (bundle)
        bundle->Unload(true); // so that the next try can open it again
    result.CompleteWithData(isReady);
}

// Without an address format the manifest is loaded as a local file, not fetched.
BundleLocation AssetBundleManager::RemoteManifestLocation() const
{
    return {.URL = GetRemoteAssetBundleURL(PlatformName, m_manifestHash, m_manifestCRC),
            .hash = m_manifestHash,
            .CRC = m_manifestCRC,
            .isLocal = m_remoteURLFormat.empty()};
}

// Writes through the pointer after waiting, so its target must outlive the routine; RunInitialise
// sees to that by holding the manager. On failure the target is null, whatever it held before.
Routine AssetBundleManager::LoadManifest(BundleLocation location, engine::Ref<engine::AssetBundleManifest>* manifest)
{
    *manifest = nullptr;
    const auto opening = AssetBundleDownloadOperation::Create(PlatformName, location);
    co_await AssetBundleDownloadOperation::Run(opening);
    engine::AssetBundle* bundle = opening->AssetBundle();
    if (bundle)
    {
        *manifest = bundle->Load<engine::AssetBundleManifest>("AssetBundleManifest");
        // False, unlike the unloading after a failed start, because the manifest just taken out is
        // still needed.
        bundle->Unload(false);
    }
    // The bundle is already unloaded here; the pointer only tells which of the two failures to
    // report.
    if (!*manifest)
        BundleLog::Error("Failed to load AssetBundleManifest from: {0}\n{1}", location.URL,
                         bundle ? "AssetBundleManifest does not exist!" : opening->Error());
}
