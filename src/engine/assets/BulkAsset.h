#pragma once

#include "engine/assets/Asset.h"

#include <atomic>
#include <cstddef>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

namespace engine
{

class BundleFile;

/// An asset whose bulk (pixels, vertices, samples) is read when it is first needed, and can be dropped at any time
/// because it comes back by itself. What code made has no file to come back from, and keeps its bulk.
class BulkAsset : public Asset
{
    ENGINE_TYPE_PLAIN(BulkAsset, Asset)

public:
    /// Before each use; costs next to nothing when the bulk is there.
    void Need() const
    {
        if (m_present.load(std::memory_order_acquire)) [[likely]]
            m_neededLately.store(true, std::memory_order_relaxed);
        else
            const_cast<BulkAsset*>(this)->Bring();
    }
    bool HasBulk() const { return m_present; }
    /// What the packer wrote for it; nothing for what code made.
    std::vector<std::byte> ReadFile() const;
    void Drop();
    /// Has a few threads bring the bulk of these, which is too much to do in the frame that first needs them.
    static void ReadAhead(std::vector<const BulkAsset*> assets);

protected:
    BulkAsset() = default;

    /// Reads what the packer wrote for this asset. Another thread may do it ahead of time, so nothing but this object
    /// is touched. An error is logged and leaves the asset empty.
    virtual void ReadBulk(std::span<const std::byte> file) = 0;
    /// On the main thread.
    virtual void DropBulk() = 0;
    /// A part of the bulk can be given up as long as there is a file to read it from again, at any time.
    bool HasFile() const { return m_file != nullptr; }
    void ReadAgain();
    /// The bulk was changed by code: there is no file any more from which it could come back.
    void KeepBulk();

private:
    friend class AssetLoader;
    friend class Assets;
    uint64_t FileSize() const;
    void Bring();
    static void Track(BulkAsset& asset);
    /// Drops all whose bulk nobody needed since the last call.
    static void DropUnused();

    std::shared_ptr<const BundleFile> m_file; // none for what code made
    size_t m_entry = 0;                       // in that file
    std::mutex m_reading;
    std::atomic<bool> m_present = false;
    mutable std::atomic<bool> m_neededLately = true; // since the last sweep
};

} // namespace engine
