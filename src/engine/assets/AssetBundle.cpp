/*
 * Opens packed files as bundles and makes assets from their entries on demand. One list of loaded
 * bundles serves the whole program and keeps a second bundle of the same name from loading. The
 * asynchronous ways open the file in the background, then enter the bundle in the list and finish
 * the operation in a posted step. Assets are made through an AssetLoader, whose Finish is called
 * before the objects are handed out. What was made is kept by entry until Unload ends it or lets
 * go of it.
 */
#include "engine/assets/AssetBundle.h"

#include "base/Format.h"
#include "engine/Engine.h"
#include "engine/assets/Asset.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/AssetLoader.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/BundleCache.h"
#include "engine/assets/BundleFetch.h"
#include "engine/assets/ContentReader.h"
#include "engine/assets/ZipBundle.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"

#include <algorithm>

namespace engine
{

namespace
{

std::vector<AssetBundle*>& Loaded()
{
    static std::vector<AssetBundle*> loaded;
    return loaded;
}

/// Opens a bundle; what goes wrong is put into words.
std::shared_ptr<const BundleFile> TryOpen(const std::string& what,
                                          const std::function<std::shared_ptr<const BundleFile>()>& open,
                                          std::string& error)
{
    try
    {
        return open();
    }
    catch (const std::exception& failure)
    {
        error = base::Format("The bundle {0} cannot be loaded: {1}", what, failure.what());
        Log::Error(error);
        return nullptr;
    }
}

} // namespace

AssetBundle* AssetBundle::Load(std::shared_ptr<const BundleFile> file)
{
    // No log line here, as TryOpen has already written one for a file that failed to open.
    if (!file)
        return nullptr;
    if (Find(file->Name()))
    {
        Log::Error(base::Format("The bundle {0} is loaded already.", file->Name()));
        return nullptr;
    }
    auto* bundle = new AssetBundle;
    bundle->m_name = file->Name();
    // One slot for each entry, so an index into m_loaded is also one into the file's entries. This
    // and the name are read before the move below empties `file`.
    bundle->m_loaded.resize(file->Entries().size());
    bundle->m_file = std::move(file);
    Loaded().push_back(bundle);
    return bundle;
}

AssetBundle* AssetBundle::LoadFromFile(const std::filesystem::path& file, uint32_t checksum)
{
    std::string error;
    return Load(TryOpen(file, [&] { return ZipBundle::Open(file, checksum); }, error));
}

AssetBundle* AssetBundle::LoadFromMemory(std::vector<std::byte> bytes, uint32_t checksum)
{
    std::string error;
    return Load(TryOpen("in memory", [&] { return ZipBundle::Open(std::move(bytes), checksum); }, error));
}

std::shared_ptr<BundleOperation> AssetBundle::LoadFromFileAsync(const std::filesystem::path& file, uint32_t checksum)
{
    auto operation = std::make_shared<BundleOperation>();
    OpenAsync(operation, file, [file, checksum] { return ZipBundle::Open(file, checksum); });
    return operation;
}

std::shared_ptr<BundleOperation> AssetBundle::LoadFromMemoryAsync(std::vector<std::byte> bytes, uint32_t checksum)
{
    auto operation = std::make_shared<BundleOperation>();
    // An Opener is a std::function and must be copyable. Sharing the bytes spares copying them
    // with it and lets the lambda move them out, so this opener works only once.
    auto shared = std::make_shared<std::vector<std::byte>>(std::move(bytes));
    OpenAsync(operation, "in memory", [shared, checksum] { return ZipBundle::Open(std::move(*shared), checksum); });
    return operation;
}

// Without a version the cache is not asked. A kept file that cannot be opened leads to a fetch as
// well, with the same operation, so the caller notices only the log line.
std::shared_ptr<BundleOperation> AssetBundle::Fetch(const std::string& address, const std::string& name,
                                                    const std::string& version, uint32_t checksum)
{
    auto operation = std::make_shared<BundleOperation>();
    const auto fetch = [=] { BundleFetch::Start(operation, address, name, version, checksum); };
    if (version.empty() || !BundleCache::Has(name, version))
        fetch();
    else
        OpenAsync(
            operation, "kept as " + name,
            [checksum, file = BundleCache::File(name, version)] { return ZipBundle::Open(file, checksum); }, fetch);
    return operation;
}

void AssetBundle::OpenAsync(const std::shared_ptr<BundleOperation>& operation, std::string what, Opener open,
                            std::function<void()> otherwise)
{
    Engine::InBackground([=, what = std::move(what), open = std::move(open), otherwise = std::move(otherwise)] {
        std::string error;
        auto file = TryOpen(what, open, error);
        // The list of bundles is changed in this posted step, not in the background where the file
        // was opened.
        Engine::Post([operation, otherwise, file = std::move(file), error] {
            // The operation is left unfinished here: whoever does `otherwise` has to finish it.
            if (!file && otherwise)
                return otherwise();
            operation->m_error = error;
            operation->m_bundle = Load(file);
            // Comes last, so that the error and the bundle are in place once the operation counts
            // as finished.
            operation->Finish();
        });
    });
}

AssetBundle* AssetBundle::Find(std::string_view name)
{
    for (AssetBundle* bundle : Loaded())
        if (bundle->m_name == name)
            return bundle;
    return nullptr;
}

// A view of the list itself: loading or unloading a bundle makes it invalid, so copy it before
// doing either in a loop.
std::span<AssetBundle* const> AssetBundle::All()
{
    return Loaded();
}

const std::vector<std::string>& AssetBundle::Dependencies() const
{
    return m_file->Dependencies();
}

const std::string& AssetBundle::ContentHash() const
{
    return m_file->ContentHash();
}

bool AssetBundle::Contains(std::string_view path) const
{
    return !m_file->Find(path).empty();
}

std::string AssetBundle::SourceOf(size_t entry) const
{
    return m_name + ':' + m_file->Entries()[entry].path;
}

Object* AssetBundle::Load(std::string_view path, const Type& type)
{
    AssetLoader loader;
    Object* found = loader.Find(*this, path, TargetOf(type));
    loader.Finish();
    if (!found)
        LogMissing(path, type);
    return found;
}

std::vector<Object*> AssetBundle::LoadWithSubAssets(std::string_view path, const Type& type)
{
    AssetLoader loader;
    std::vector<Object*> found;
    for (const size_t entry : m_file->Find(path))
        AppendFitting(entry, type, loader, found);
    loader.Finish();
    if (found.empty())
        LogMissing(path, type);
    return found;
}

std::vector<Object*> AssetBundle::LoadAll(const Type& type, std::string_view folder)
{
    // The closing slash keeps a folder "Arms" from taking in "ArmsOld/Bow". Without a folder the
    // text is empty, and every path starts with that.
    const std::string below = folder.empty() ? std::string() : PlainAssetPath(folder) + '/';
    AssetLoader loader;
    std::vector<Object*> found;
    // Finding nothing is a valid result here and is not logged, unlike in the loads by path.
    for (size_t entry = 0; entry < m_loaded.size(); ++entry)
        if (m_file->Entries()[entry].path.starts_with(below))
            AppendFitting(entry, type, loader, found);
    loader.Finish();
    return found;
}

void AssetBundle::AppendFitting(size_t entry, const Type& type, AssetLoader& loader, std::vector<Object*>& found)
{
    // Asks the file first, so that entries which cannot fit are not made at all.
    if (!MayFit(*m_file, entry, &type))
        return;
    const ReferenceTarget target = TargetOf(type);
    // Each object made for the entry adds one match at most; empty references are passed over.
    for (const Ref<Object>& object : loader.Make(*this, entry))
        if (Object* match = object ? FirstMatch(*object, target) : nullptr)
            found.push_back(match);
}

void AssetBundle::LogMissing(std::string_view path, const Type& type) const
{
    Log::Error(base::Format("The bundle {0} has no {1} \"{2}\".", m_name, type.Name(), path));
}

// Several entries may answer to one name, so the first with the ending of a scene counts and
// others are ignored.
std::optional<size_t> AssetBundle::SceneEntry(std::string_view nameOrPath) const
{
    for (const size_t entry : m_file->Find(nameOrPath))
        if (m_file->Entries()[entry].ending == AssetKinds::Scene)
            return entry;
    return std::nullopt;
}

// An unknown scene gives an empty list and no log line. The cast is unchecked and relies on a
// scene entry holding nothing but scene objects.
std::vector<const SceneObject*> AssetBundle::LoadScene(std::string_view nameOrPath)
{
    std::vector<const SceneObject*> roots;
    const std::optional<size_t> entry = SceneEntry(nameOrPath);
    if (!entry)
        return roots;
    AssetLoader loader;
    for (const Ref<Object>& root : loader.Make(*this, *entry))
        roots.push_back(static_cast<const SceneObject*>(root.get()));
    loader.Finish();
    return roots;
}

void AssetBundle::Unload(bool withAssets)
{
    // Off the list first, so that callbacks run by the assets' end no longer find this bundle and
    // its name is free again.
    std::erase(Loaded(), this);
    // Scenes were never anybody's: what came of them are copies.
    DropScenes();
    if (withAssets)
    {
        // Must follow DropScenes: this adds a list that belongs to no entry, and DropScenes looks
        // up an entry of the file for each list in m_loaded.
        m_loaded.push_back(std::move(m_forgotten));
        for (std::vector<Ref<Object>>& assets : m_loaded)
            for (const Ref<Object>& asset : std::exchange(assets, {}))
                if (asset)
                    End(*asset);
    }
    Graveyard::Bury(this);
}

// Each list is taken out of its slot before its objects end, so the slot is already empty while
// they are destroyed.
void AssetBundle::DropScenes()
{
    for (size_t entry = 0; entry < m_loaded.size(); ++entry)
        if (m_file->Entries()[entry].ending == AssetKinds::Scene)
            for (const Ref<Object>& root : std::exchange(m_loaded[entry], {}))
                if (root)
                    End(*root);
}

// Moves the whole entry, the asset along with its sub-assets, to m_forgotten. The slot is then
// empty, yet Unload with assets still ends them. An asset that is not in any slot changes nothing.
void AssetBundle::Forget(const Asset& asset)
{
    for (std::vector<Ref<Object>>& assets : m_loaded)
        if (std::find(assets.begin(), assets.end(), &asset) != assets.end())
        {
            m_forgotten.insert(m_forgotten.end(), assets.begin(), assets.end());
            assets.clear();
        }
}

// Scene objects are destroyed in their own way and go no further. A data asset hears OnDestroy
// while it is still whole, and as Tell stops exceptions, one failing callback does not keep the
// other assets from ending. Bulk content is dropped before the object is buried.
void AssetBundle::End(Object& asset)
{
    if (asset.GetType() == SceneObject::StaticType())
        return DestroyNow(static_cast<SceneObject*>(&asset));
    if (asset.GetType().IsOrDerivesFrom(DataAsset::StaticType()))
        static_cast<DataAsset&>(asset).Tell(&DataAsset::OnDestroy);
    if (asset.GetType().IsOrDerivesFrom(BulkAsset::StaticType()))
        static_cast<BulkAsset&>(asset).Drop();
    Graveyard::Bury(&asset);
}

} // namespace engine
