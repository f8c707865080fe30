#pragma once

#include "engine/data/DataNode.h"
#include "engine/objects/Object.h"
#include "engine/types/ReadContext.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{

class Asset;
class AssetBundle;
class BulkAsset;
class BundleFile;
class SceneObject;

/// One load with all that it refers to. First an asset and its components are made, then their fields are read; so
/// assets may refer to each other in circles, and long chains of references need no deep stack.
class AssetLoader
{
public:
    /// Data of entries that another thread has read ahead.
    using Prepared = std::map<std::pair<const BundleFile*, size_t>, DataNode>;

    AssetLoader() = default;
    explicit AssetLoader(Prepared prepared) : m_prepared(std::move(prepared)) {}

    /// What fits `target` at this path, else by this name; none when missing.
    Object* Find(AssetBundle& bundle, std::string_view path, const ReferenceTarget& target);
    /// The asset of an entry, then its sub-assets; for a scene its roots. Nothing when it is damaged.
    const std::vector<Ref<Object>>& Make(AssetBundle& bundle, size_t entry);
    /// Reads the fields of all that was made. To be called before anybody sees it. Gives the data that it has read,
    /// which another thread can free: there is much of it.
    std::shared_ptr<const void> Finish();

    /// The assets made here that bring their bulk when needed.
    const std::vector<Ref<BulkAsset>>& BulkAssets() const { return m_bulkAssets; }

private:
    friend class ContentReader;

    /// Values that wait to be read into an object.
    struct Values
    {
        Object* object;
        SceneObject* owner; // of a component
        const DataNode* data;
    };
    /// An asset or scene whose objects are made.
    struct Made
    {
        AssetBundle* bundle;
        std::string path; // "bundle:path"
        std::unique_ptr<DataNode> data;
        std::vector<Values> values;
    };

    void MakeEntry(AssetBundle& bundle, size_t entry, std::vector<Ref<Object>>& made);
    void Discard(size_t firstMade);
    Made& Open(AssetBundle& bundle, size_t entry);
    Asset* MakeAsset(Made& asset, const Type& type, const DataNode& data, std::string name);
    SceneObject* MakeObject(Made& asset, const DataNode& data, SceneObject* parent);
    void MakeComponent(Made& asset, const DataNode& data, SceneObject& owner);
    void ReadValues(const Made& asset);
    void Create(const Made& asset);

    Prepared m_prepared;
    std::vector<std::unique_ptr<Made>> m_made;
    std::vector<Ref<BulkAsset>> m_bulkAssets;
};

/// Whether an entry may hold what is asked for, as far as can be told without loading it.
bool MayFit(const BundleFile& file, size_t entry, const Type* type);
ReferenceTarget TargetOf(const Type& type);

} // namespace engine
