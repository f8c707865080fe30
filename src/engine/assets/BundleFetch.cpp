/*
 * Brings bundles from a web request to an opened bundle. Start puts a download into one list,
 * Update asks each of them for progress through GoOn, and a finished body goes to
 * AssetBundle::OpenAsync with a function that opens it and stores it.
 */
#include "engine/assets/BundleFetch.h"

#include "engine/assets/AssetBundle.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/Folders.h"
#include "engine/assets/ZipBundle.h"
#include "engine/log/Log.h"
#include "engine/web/Web.h"

namespace engine
{

namespace
{

std::vector<BundleFetch>& Running()
{
    static std::vector<BundleFetch> running;
    return running;
}

} // namespace

void BundleFetch::Start(std::shared_ptr<BundleOperation> operation, const std::string& address, std::string name,
                        std::string version, uint32_t checksum)
{
    BundleFetch fetch;
    fetch.m_operation = std::move(operation);
    fetch.m_request = Web::Get(address);
    fetch.m_name = std::move(name);
    fetch.m_version = std::move(version);
    fetch.m_checksum = checksum;
    Running().push_back(std::move(fetch));
}

void BundleFetch::Update()
{
    // A fetch leaves the list both when it failed and when its body was handed on.
    std::erase_if(Running(), [](BundleFetch& fetch) { return !fetch.GoOn(); });
}

void BundleFetch::Clear()
{
    Running().clear();
}

bool BundleFetch::GoOn()
{
    m_operation->SetProgress(m_request->Progress());
    if (!m_request->Done())
        return true;
    if (m_request->Failed())
    {
        // The error is set before Finish, so it is in place once the operation counts as over.
        m_operation->m_error = m_request->Error();
        m_operation->Finish();
        return false;
    }
    // Only a whole and sound bundle may get into the cache.
    const bool isKept = !m_version.empty();
    // Captures copies and a share of the request, because this fetch is erased as soon as GoOn
    // returns false.
    const auto open = [isKept, request = m_request, checksum = m_checksum,
                       file = BundleCache::File(m_name, m_version)] {
        const auto body = std::as_bytes(std::span(request->Body()));
        // Opened before anything is written: an exception here leaves the cache untouched.
        auto bundle = ZipBundle::Open(std::vector(body.begin(), body.end()), checksum);
        if (!isKept)
            return bundle;
        std::filesystem::create_directories(file.parent_path());
        if (!WriteWholeFile(file, body))
            Log::Warning("The bundle cannot be kept in " + file.string());
        return bundle;
    };
    AssetBundle::OpenAsync(m_operation, m_name, open);
    return false;
}

} // namespace engine
