/*
 * Carries an asynchronous load from thread to thread. AssetBundle::LoadAsync picks the entries to
 * start from and a function that later collects the results, and gives both to an AsyncLoad. Its
 * strides run one after another and hand over as their last step, so the members they share have
 * no lock; a stride must not touch them after handing on. Each task holds a shared pointer to the
 * load, or to the operation alone, which keeps it alive without an outside owner.
 */
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetLoader.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/BundleFile.h"
#include "engine/controls/Sprite.h"
#include "engine/objects/Pinned.h"

#include <algorithm>
#include <set>
#include <string>
#include <unordered_set>

namespace engine
{

namespace
{

using EntryOfFile = std::pair<const BundleFile*, size_t>;

constexpr float ReadShare = 0.3f; // of the progress; the rest is the bulk of textures, meshes, sounds

/// Much content names all the pictures of which it may show one, and screens read theirs ahead.
bool IsReadWhenShown(const BulkAsset& asset)
{
    return asset.GetType().IsOrDerivesFrom(Sprite::StaticType());
}

} // namespace

/// Loads in three strides: another thread reads the data of the asset and of all it refers to, the main thread makes
/// the objects, and another thread brings their bulk.
class AsyncLoad : public std::enable_shared_from_this<AsyncLoad>
{
public:
    using Collect = std::function<void(AssetLoader& loader, std::vector<Object*>& found)>;

    AsyncLoad(std::shared_ptr<AssetOperation> operation, Collect collect)
        : m_operation(std::move(operation)), m_collect(std::move(collect))
    {
        // A snapshot of the loaded bundles, so that the reading thread need not look into their
        // lists. Holding the files keeps the raw pointers in m_known and m_entries valid. A bundle
        // that is loaded later is not in it; its data is read while the objects are made.
        for (const AssetBundle* bundle : AssetBundle::All())
        {
            m_files.push_back(bundle->m_file);
            for (size_t entry = 0; entry < bundle->m_loaded.size(); ++entry)
                if (!bundle->m_loaded[entry].empty())
                    m_known.emplace(bundle->m_file.get(), entry);
        }
    }

    void Start(std::vector<EntryOfFile> entries)
    {
        m_entries = std::move(entries);
        // shared_from_this needs an existing shared pointer, so this cannot happen in the
        // constructor.
        Engine::InBackground([self = shared_from_this()] {
            self->ReadAhead();
            Engine::Post([self] { self->Make(); });
        });
    }

private:
    void ReadAhead()
    {
        // AppendReferenced adds to m_entries during the loop, so the size is asked anew each time,
        // and the pair below is a copy because growth may move the elements.
        for (size_t i = 0; i < m_entries.size(); ++i)
        {
            const auto [file, entry] = m_entries[i];
            const Type* type = file->Entries()[entry].type;
            // The insert fails for what is loaded or was met before, which also ends circles of
            // references. Bulk assets have no data tree to read; their turn comes in BringBulk.
            if (!m_known.insert(m_entries[i]).second || (type && type->IsOrDerivesFrom(BulkAsset::StaticType())))
                continue;
            try
            {
                AppendReferenced(m_prepared[m_entries[i]] = file->ReadData(entry));
            }
            catch (const std::exception&)
            {
                m_prepared.erase({file, entry}); // the main thread meets the damage again, and reports it
            }
            // Measured against the entries known so far, including those just added: 3 of 12 give
            // 0.3 * 3 / 12 = 0.075.
            ShowProgress(ReadShare * static_cast<float>(i + 1) / static_cast<float>(m_entries.size()));
        }
    }

    /// What texts of content may name; see ContentReader.
    void AppendReferenced(const DataNode& data)
    {
        const std::string_view text = data.Text();
        if (!text.empty() && text.front() != '@' && !m_asked.contains(text))
        {
            m_asked.emplace(text);
            // "level_weapons:Weapons/Pistol01#Muzzle" gives the bundle "level_weapons" and the
            // path "Weapons/Pistol01". Without a colon the bundle stays empty, and the path is
            // looked up in all files of the snapshot.
            const size_t colon = text.find(':');
            const std::string_view bundle = text.substr(0, colon == std::string_view::npos ? 0 : colon);
            std::string_view path = text.substr(bundle.empty() ? 0 : colon + 1);
            path = path.substr(0, path.find('#'));
            for (const auto& file : m_files)
                if (bundle.empty() || file->Name() == bundle)
                    for (const size_t entry : file->Find(path))
                        m_entries.emplace_back(file.get(), entry);
        }
        for (const DataNode& item : data.Items())
            AppendReferenced(item);
        for (const DataNode::Entry& entry : data.Entries())
            AppendReferenced(entry.value);
    }

    void Make()
    {
        AssetLoader loader(std::move(m_prepared));
        std::vector<Object*> found;
        m_collect(loader, found);
        // Finish runs here, while the task is being built, and must come after m_collect has made
        // the objects. The task itself does nothing but carry the data away to be freed.
        Engine::InBackground([data = loader.Finish()] {});
        for (Object* object : found)
            m_operation->m_results.emplace_back(object);
        // A sprite that is merely referred to is left out and brings its bulk when needed; one
        // that was asked for itself is brought now, like the other kinds.
        for (const Ref<BulkAsset>& asset : loader.BulkAssets())
            if (asset && (!IsReadWhenShown(*asset) || std::ranges::count(found, asset.get()) > 0))
                m_bulk.push_back(Pinned<BulkAsset>(*asset));
        if (m_bulk.empty())
            return m_operation->Finish();
        // The pins travel with the last post, so the assets stay held until the operation is
        // finished.
        Engine::InBackground([self = shared_from_this()] {
            self->BringBulk();
            Engine::Post([operation = self->m_operation, bulk = std::move(self->m_bulk)] { operation->Finish(); });
        });
    }

    void BringBulk()
    {
        for (size_t i = 0; i < m_bulk.size(); ++i)
        {
            m_bulk[i]->Need();
            // Goes on from where reading ended: the first of 4 assets gives 0.3 + 0.7 / 4 = 0.475.
            ShowProgress(ReadShare + (1 - ReadShare) * static_cast<float>(i + 1) / static_cast<float>(m_bulk.size()));
        }
    }

    void ShowProgress(float progress) const
    {
        Engine::Post([operation = m_operation, progress] { operation->SetProgress(progress); });
    }

    std::shared_ptr<AssetOperation> m_operation;
    Collect m_collect;
    std::vector<std::shared_ptr<const BundleFile>> m_files;
    std::set<EntryOfFile> m_known; // loaded, or read ahead
    std::vector<EntryOfFile> m_entries;
    std::unordered_set<std::string, base::TextHash, std::equal_to<>> m_asked; // texts that came before; most are words
    AssetLoader::Prepared m_prepared;
    std::vector<std::shared_ptr<const BulkAsset>> m_bulk;
};

std::shared_ptr<AssetOperation> AssetBundle::LoadAsync(std::string_view path, const Type& type, bool withSubAssets)
{
    auto operation = std::make_shared<AssetOperation>();
    std::vector<EntryOfFile> entries;
    for (const size_t entry : m_file->Find(path.substr(0, path.find('#'))))
        if (MayFit(*m_file, entry, &type))
            entries.emplace_back(m_file.get(), entry);

    // Runs later, so it owns a copy of the path, whose text may be gone by then. The type is held
    // by reference and must outlive the load. If the bundle was unloaded in between, the operation
    // finishes without results.
    const auto collect = [self = Ref<AssetBundle>(this), path = std::string(path), &type,
                          withSubAssets](AssetLoader& loader, std::vector<Object*>& found) {
        if (!self)
            return; // unloaded meanwhile
        if (withSubAssets)
            for (const size_t entry : self->m_file->Find(path))
                self->AppendFitting(entry, type, loader, found);
        else if (Object* asset = loader.Find(*self, path, TargetOf(type)))
            found.push_back(asset);
        if (found.empty())
            self->LogMissing(path, type);
    };
    // Also started without entries: nothing is read ahead then, but the collecting function still
    // runs and logs what is missing.
    std::make_shared<AsyncLoad>(operation, collect)->Start(std::move(entries));
    return operation;
}

std::shared_ptr<AssetOperation> AssetBundle::LoadAsync(std::string_view path, const Type& type)
{
    return LoadAsync(path, type, false);
}

std::shared_ptr<AssetOperation> AssetBundle::LoadWithSubAssetsAsync(std::string_view path, const Type& type)
{
    return LoadAsync(path, type, true);
}

} // namespace engine
