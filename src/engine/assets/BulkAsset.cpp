#include "engine/assets/BulkAsset.h"

#include "engine/Engine.h"
#include "engine/assets/BundleFile.h"
#include "engine/log/Log.h"
#include "engine/objects/Pinned.h"

#include <algorithm>

namespace engine
{

namespace
{

std::vector<Ref<BulkAsset>>& Tracked()
{
    static std::vector<Ref<BulkAsset>> tracked;
    return tracked;
}

std::mutex g_aheadMutex;
std::vector<std::shared_ptr<const BulkAsset>> g_ahead; // still to be read; the next one last
size_t g_readers = 0;                                  // threads that take from it

/// None when nothing is left, and the reader ends.
std::shared_ptr<const BulkAsset> TakeNext()
{
    const std::scoped_lock lock(g_aheadMutex);
    if (g_ahead.empty())
    {
        --g_readers;
        return nullptr;
    }
    std::shared_ptr<const BulkAsset> next = std::move(g_ahead.back());
    g_ahead.pop_back();
    return next;
}

void ReadWaiting()
{
    while (std::shared_ptr<const BulkAsset> asset = TakeNext())
    {
        asset->Need();
        Engine::Post([asset = std::move(asset)] {});
    }
}

} // namespace

std::vector<std::byte> BulkAsset::ReadFile() const
{
    return m_file ? m_file->ReadBytes(m_entry) : std::vector<std::byte>();
}

uint64_t BulkAsset::FileSize() const
{
    return m_file ? m_file->Entries()[m_entry].size : 0;
}

void BulkAsset::Bring()
{
    const std::scoped_lock lock(m_reading);
    if (m_present)
        return;
    try
    {
        if (m_file)
            ReadBulk(ReadFile());
    }
    catch (...)
    {
        Log::CurrentException(Path());
    }
    // Also when it is damaged: one log line is enough.
    m_neededLately = true;
    m_present.store(true, std::memory_order_release);
}

void BulkAsset::ReadAhead(std::vector<const BulkAsset*> assets)
{
    constexpr size_t MostThreads = 4;
    const std::scoped_lock lock(g_aheadMutex);
    for (const BulkAsset* asset : assets)
        if (!asset->HasBulk() && std::ranges::count(g_ahead, asset, &std::shared_ptr<const BulkAsset>::get) == 0)
            g_ahead.push_back(Pinned(*asset));
    // The longest first, or one thread still reads while the others have nothing left.
    std::ranges::sort(g_ahead, {}, [](const auto& asset) { return asset->FileSize(); });
    for (size_t more = std::min(g_ahead.size(), MostThreads - g_readers); more > 0; --more)
    {
        Engine::InBackground(ReadWaiting);
        ++g_readers;
    }
}

void BulkAsset::Drop()
{
    const std::scoped_lock lock(m_reading);
    if (!m_file || !m_present)
        return;
    DropBulk();
    m_present = false;
}

void BulkAsset::ReadAgain()
{
    const std::scoped_lock lock(m_reading);
    try
    {
        ReadBulk(ReadFile());
    }
    catch (...)
    {
        Log::CurrentException(Path());
    }
}

void BulkAsset::KeepBulk()
{
    Need();
    m_file = nullptr;
}

void BulkAsset::Track(BulkAsset& asset)
{
    Tracked().push_back(&asset);
}

void BulkAsset::DropUnused()
{
    std::erase_if(Tracked(), [](const Ref<BulkAsset>& asset) { return !asset; });
    // Asked in this order, as another thread may just be reading it.
    for (const Ref<BulkAsset>& asset : Tracked())
        if (asset->HasBulk() && !asset->m_neededLately.exchange(false))
            asset->Drop();
}

} // namespace engine
