#include "engine/assets/BulkAsset.h"

#include "engine/Engine.h"
#include "engine/assets/BundleFile.h"
#include "engine/log/Log.h"
#include "engine/objects/Pinned.h"

#include <algorithm>
#include <functional>

namespace engine
{

namespace
{

std::vector<Ref<BulkAsset>>& Tracked()
{
    static std::vector<Ref<BulkAsset>> tracked;
    return tracked;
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
    std::vector<std::shared_ptr<const BulkAsset>> missing;
    for (const BulkAsset* asset : assets)
        if (!asset->HasBulk())
            missing.push_back(Pinned(*asset));
    // The longest first, or one thread still reads while the others have nothing left.
    std::ranges::sort(missing, std::greater(), [](const auto& asset) { return asset->FileSize(); });
    const size_t threads = std::min(missing.size(), MostThreads);
    const auto shared = std::make_shared<std::vector<std::shared_ptr<const BulkAsset>>>(std::move(missing));
    const auto next = std::make_shared<std::atomic<size_t>>(0);
    for (size_t thread = 0; thread < threads; ++thread)
        Engine::InBackground([shared, next] {
            for (size_t i = (*next)++; i < shared->size(); i = (*next)++)
            {
                (*shared)[i]->Need();
                Engine::Post([asset = std::move((*shared)[i])] {});
            }
        });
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
    for (const Ref<BulkAsset>& asset : Tracked())
        if (!asset->m_neededLately.exchange(false))
            asset->Drop();
}

} // namespace engine
