/*
 * Brings one bundle into memory from a file, an asset pack or the web. Run waits for its turn, and
 * Load picks the route from m_location. Each route ends in Await, which stores the bundle and the
 * error, unless reading the file or fetching the pack fails first. Run then calls the callback and
 * finishes the operation. The count of running loads is shared by all operations.
 */
#include "content/bundles/AssetBundleDownloadOperation.h"

#include "content/bundles/BundleLog.h"
#include "content/bundles/WholeFileRead.h"
#include "core/platform/Platform.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleCache.h"
#include "telemetry/StopwatchLog.h"

using engine::Routine;

namespace
{

int g_loading = 0;

/// A share of the work that may go on at once. Given back however the operation ends.
struct LoadingSlot
{
    // Tied to the scope of Run, so the count falls again when the routine's frame goes, even if it
    // is dropped halfway.
    LoadingSlot() { ++g_loading; }
    // A copy would lower the count a second time for a single raise.
    LoadingSlot(const LoadingSlot&) = delete;
    LoadingSlot& operator=(const LoadingSlot&) = delete;
    ~LoadingSlot() { --g_loading; }
};

constexpr std::string_view AssetPackPrefix = "AAB:";
constexpr float FileReadProgressCoverage = 0.8f; // the rest is the bundle's opening

} // namespace

std::shared_ptr<AssetBundleDownloadOperation> AssetBundleDownloadOperation::Create(std::string bundleName,
                                                                                   BundleLocation location,
                                                                                   Completed callback)
{
    auto operation = std::make_shared<AssetBundleDownloadOperation>();
    operation->m_bundleName = std::move(bundleName);
    operation->m_location = std::move(location);
    operation->m_callback = std::move(callback);
    return operation;
}

// The routine holds its own shared pointer, so the operation outlives the caller's interest in it
// and the member routines below can rely on `this`.
Routine AssetBundleDownloadOperation::Run(std::shared_ptr<AssetBundleDownloadOperation> operation)
{
    const bool isInMemory = operation->m_location.isLocal && operation->m_location.isInMemory;
    // A whole read needs the count at 0, any other load below 3. Once a whole read runs the count
    // is 1, so two ordinary loads may still join it.
    co_await engine::Until([most = isInMemory ? 1 : MAX_CONCURRENT_DOWNLOAD_COUNT] { return g_loading < most; });
    // Taken with no co_await since the check, so no other routine on this thread can claim the
    // place in between.
    const LoadingSlot slot;
    co_await operation->Load();
    // Gives every failure a text, so that an empty error can be read as success.
    if (!operation->m_bundle && operation->m_error.empty())
        operation->m_error = "it cannot be loaded";
    if (operation->m_callback)
        operation->m_callback(operation->m_bundleName, *operation);
    operation->Finish();
}

// Not a routine itself: it hands back the chosen one for Run to await. The wish to be read as a
// whole counts for local bundles only.
Routine AssetBundleDownloadOperation::Load()
{
    if (m_location.isLocal && m_location.isInMemory)
        return LoadFromMemory();
    if (m_location.isLocal)
        return Await(engine::AssetBundle::LoadFromFileAsync(m_location.URL, m_location.CRC), 0.0f);
    return m_location.URL.starts_with(AssetPackPrefix) ? LoadFromAssetPack() : LoadFromWeb();
}

Routine AssetBundleDownloadOperation::LoadFromMemory()
{
    const StopwatchLog timing(BundleLog::Category(), "AssetBundle load for '" + m_bundleName + "'");
    const WholeFileRead read(m_location.URL);
    while (!read.Completed())
    {
        // With half the file read this reports 0.8 * 0.5 = 0.4.
        SetProgress(FileReadProgressCoverage * read.Progress());
        co_await engine::NextFrame();
    }
    m_error = read.Error();
    if (m_error.empty())
        co_await Await(engine::AssetBundle::LoadFromMemoryAsync(read.TakeData(), m_location.CRC),
                       FileReadProgressCoverage);
}

Routine AssetBundleDownloadOperation::LoadFromWeb()
{
    // Gets the same hash as the fetch below, so the version about to be asked for is the one that
    // is spared.
    engine::BundleCache::RemoveOtherVersions(m_bundleName, m_location.hash);
    co_await Await(engine::AssetBundle::Fetch(m_location.URL, m_bundleName, m_location.hash, m_location.CRC), 0.0f);
}

Routine AssetBundleDownloadOperation::LoadFromAssetPack()
{
    // "AAB:maps" becomes "maps".
    const std::string pack = m_location.URL.substr(AssetPackPrefix.size());
    const std::shared_ptr<engine::Operation> download = platform::Platform::Current().DownloadAssetPack(pack);
    while (!download->Done())
    {
        SetProgress(0.5f * download->Progress());
        co_await engine::NextFrame();
    }
    // An empty folder is what counts as failure here. Otherwise the bundle is looked for in the
    // folder under its own name.
    const std::string folder = platform::Platform::Current().AssetPackFolder(pack);
    if (folder.empty())
        m_error = "AssetPack Download Failed";
    else
        co_await Await(engine::AssetBundle::LoadFromFileAsync(folder + "/" + m_bundleName), 0.5f);
}

Routine AssetBundleDownloadOperation::Await(std::shared_ptr<engine::BundleOperation> request, float progressBefore)
{
    while (!request->Done())
    {
        SetProgress(progressBefore + (1.0f - progressBefore) * request->Progress());
        co_await engine::NextFrame();
    }
    m_bundle = request->Bundle();
    m_error = request->Error();
}
