/*
 * Turns bundle entries into objects in two passes. Make creates the objects of an entry, stores
 * them in the bundle's m_loaded and queues them with their data in m_made; Finish then reads the
 * fields of the whole queue and tells the data assets that they are created. As an object is
 * stored before its fields are read, a reference that leads back to it finds it already there. An
 * error while making discards the whole entry, one while reading fields costs just that object's
 * values and a log line.
 */
#include "engine/assets/AssetLoader.h"

#include "base/Errors.h"
#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/BulkAsset.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/ContentReader.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/types/ValueTypes.h"

namespace engine
{

namespace
{

constexpr size_t MostObjects = 200'000; // with components, in one asset

Vector3 ReadVector(const DataNode& data, const Vector3& otherwise, ReadContext& context)
{
    Vector3 value = otherwise;
    if (!data.IsNone())
        ValueTypeOf<Vector3>().Read(&value, data, context);
    return value;
}

} // namespace

bool MayFit(const BundleFile& file, size_t index, const Type* type)
{
    const BundleFile::Entry& entry = file.Entries()[index];
    // A data asset of an unknown type has no entry.type. It passes here when no special type is
    // asked for, so that MakeEntry gets to report it.
    const bool isKnown = entry.type || entry.ending == AssetKinds::Data || entry.ending == AssetKinds::Template;
    if (!isKnown)
        return false;
    if (!type || *type == Object::StaticType())
        return true;
    const bool isOfTemplate = *type == SceneObject::StaticType() || type->IsOrDerivesFrom(Component::StaticType());
    if (entry.ending == AssetKinds::Template)
        return isOfTemplate;
    // An asset of a fitting type may also lie inside one that is another.
    return !isOfTemplate && entry.type;
}

ReferenceTarget TargetOf(const Type& type)
{
    // The function holds a reference to the type, so the type must outlive the target.
    return {type.Name(), &type, [&type](const Object& object) { return object.GetType().IsOrDerivesFrom(type); }};
}

Object* AssetLoader::Find(AssetBundle& bundle, std::string_view path, const ReferenceTarget& target)
{
    const size_t mark = path.find('#');
    // "Guns/Set#Muzzle" asks for the part "Muzzle" of "Guns/Set". With nothing after the '#', it
    // is the same as a path without one.
    const std::string_view subAsset = mark == std::string_view::npos ? std::string_view() : path.substr(mark + 1);
    for (const size_t entry : bundle.m_file->Find(path.substr(0, mark)))
    {
        if (!MayFit(*bundle.m_file, entry, target.type))
            continue;
        const std::vector<Ref<Object>>& made = Make(bundle, entry);
        // Without a part name the main asset is tried first, then its sub-assets, so a path can
        // also lead to a part of the wanted type. With one, the front is passed over, even if it
        // bears that name.
        for (const Ref<Object>& object : made)
            if (object && (subAsset.empty() || (object != made.front() && object->Name() == subAsset)))
                if (Object* found = FirstMatch(*object, target))
                    return found;
    }
    return nullptr;
}

const std::vector<Ref<Object>>& AssetLoader::Make(AssetBundle& bundle, size_t entry)
{
    std::vector<Ref<Object>>& loaded = bundle.m_loaded[entry];
    // The first reference decides: once its object is gone, the entry is made anew. A damaged
    // entry leaves an empty list, so the next request tries it again.
    if (!loaded.empty() && loaded.front())
        return loaded;
    loaded.clear();
    // Marks where this entry starts in the queue, so that an error takes back its objects and
    // leaves earlier entries alone.
    const size_t madeBefore = m_made.size();
    try
    {
        MakeEntry(bundle, entry, loaded);
    }
    catch (const std::exception& error)
    {
        loaded.clear();
        Discard(madeBefore);
        ContentReader(*this, &bundle, bundle.SourceOf(entry)).Fault({}, error.what());
    }
    return loaded;
}

void AssetLoader::MakeEntry(AssetBundle& bundle, size_t index, std::vector<Ref<Object>>& made)
{
    const BundleFile::Entry& entry = bundle.m_file->Entries()[index];
    // Bulk assets skip the queue, as they have no fields to read. They keep the file and the
    // entry's index, from which ReadFile gets the bytes later.
    if (entry.type && entry.type->IsOrDerivesFrom(BulkAsset::StaticType()))
    {
        auto* asset = static_cast<BulkAsset*>(static_cast<Object*>(entry.type->Create()));
        asset->m_name = entry.Name();
        asset->m_source = bundle.SourceOf(index);
        asset->m_file = bundle.m_file;
        asset->m_entry = index;
        BulkAsset::Track(*asset);
        m_bulkAssets.push_back(asset);
        made.push_back(asset);
        return;
    }

    Made& opened = Open(bundle, index);
    if (entry.ending == AssetKinds::Template)
        made.push_back(MakeObject(opened, *opened.data, nullptr));
    else if (entry.ending == AssetKinds::Scene)
        for (const DataNode& root : (*opened.data)["objects"].Items())
            made.push_back(MakeObject(opened, root, nullptr));
    else if (!entry.type)
        throw base::FormatError("its type '" + (*opened.data)["type"].Text() + "' is unknown");
    else
    {
        // The main asset must go in first, as Find takes the front for it. An unknown type among
        // the parts throws, and the main asset is then discarded too.
        made.push_back(MakeAsset(opened, *entry.type, *opened.data, std::string(entry.Name())));
        for (const DataNode::Entry& inner : (*opened.data)["subAssets"].Entries())
            if (const Type* type = TypeRegistry::Find(inner.value["type"].Text()))
                made.push_back(MakeAsset(opened, *type, inner.value, inner.key));
            else
                throw base::FormatError("the type of its part '" + inner.key + "' is unknown");
    }
}

/// Ends what was made of a damaged asset.
void AssetLoader::Discard(size_t firstMade)
{
    // Goes by the queue and not by the entry's list, which lacks an object whose making broke off
    // halfway. No owner means a data asset; an object that is its own owner is a scene object, and
    // just those without a parent are destroyed here. Children and components are passed over.
    for (size_t i = firstMade; i < m_made.size(); ++i)
        for (const Values& values : m_made[i]->values)
            if (!values.owner)
                Graveyard::Bury(values.object);
            else if (values.object == values.owner && !values.owner->Parent())
                DestroyNow(values.owner);
    m_made.resize(firstMade);
}

AssetLoader::Made& AssetLoader::Open(AssetBundle& bundle, size_t entry)
{
    // Data read ahead is moved out, not copied. What was not foreseen is read from the file here.
    const auto prepared = m_prepared.find({bundle.m_file.get(), entry});
    auto data = std::make_unique<DataNode>(prepared != m_prepared.end() ? std::move(prepared->second)
                                                                        : bundle.m_file->ReadData(entry));
    // Held by pointer, so the returned reference stays good while m_made grows. The queued values
    // point into this data, which therefore has to live until Finish has read them.
    m_made.push_back(std::make_unique<Made>(Made{&bundle, bundle.SourceOf(entry), std::move(data), {}}));
    return *m_made.back();
}

Asset* AssetLoader::MakeAsset(Made& made, const Type& type, const DataNode& data, std::string name)
{
    if (!type.IsOrDerivesFrom(Asset::StaticType()) || type.IsOrDerivesFrom(BulkAsset::StaticType()))
        throw base::FormatError(type.Name() + " is no type of data assets");
    auto* asset = static_cast<Asset*>(static_cast<Object*>(type.Create()));
    asset->m_name = std::move(name);
    // The main asset is given the root node itself, so any other address means a part. Part
    // "Muzzle" of "weapons:Guns/Set" gets the source "weapons:Guns/Set#Muzzle".
    const bool isInner = &data != made.data.get();
    asset->m_source = isInner ? made.path + '#' + asset->m_name : made.path;
    made.values.push_back({asset, nullptr, &data});
    return asset;
}

SceneObject* AssetLoader::MakeObject(Made& made, const DataNode& data, SceneObject* parent)
{
    // Components and all roots of a scene count towards the same limit, since they share one list.
    if (made.values.size() > MostObjects)
        throw base::FormatError("it has too many objects");
    ContentReader context(*this, made.bundle, made.path);
    SceneObject* object = SceneObject::CreateTemplate(data["name"].Text(), parent);
    // Queued at once, before anything below can throw, or Discard would not find the object.
    made.values.push_back({object, object, &data});

    if (data["tag"].IsText())
        object->SetTag(data["tag"].Text());
    if (const DataNode* layer = data.Find("layer"))
    {
        // A negative index means that no layer has this name; the object then keeps the layer it
        // has.
        const int number = Layers::IndexOf(layer->Text());
        if (number >= 0)
            object->SetLayer(number);
        else
            context.Fault(*layer, "unknown layer '" + layer->Text() + "'");
    }
    Quaternion rotation;
    if (const DataNode* turned = data.Find("rotation"))
        ValueTypeOf<Quaternion>().Read(&rotation, *turned, context);
    // Scale may be a single number for all axes: 2 gives Vector3::One() times 2. Otherwise it is
    // read as a vector, and a missing one gives One().
    const std::optional<double> evenScale = data["scale"].AsNumber();
    const Vector3 scale = evenScale ? Vector3::One() * static_cast<float>(*evenScale)
                                    : ReadVector(data["scale"], Vector3::One(), context);
    object->Transform().SetLocal(ReadVector(data["position"], {}, context), rotation, scale);
    if (!data["active"].AsBool().value_or(true))
        object->SetActive(false);

    // Components come before children, so the queue holds an object, its components, then each
    // child in the same way. Fields are read in that order.
    for (const DataNode& component : data["components"].Items())
        MakeComponent(made, component, *object);
    for (const DataNode& child : data["children"].Items())
        MakeObject(made, child, object);
    return object;
}

void AssetLoader::MakeComponent(Made& made, const DataNode& data, SceneObject& owner)
{
    ContentReader context(*this, made.bundle, made.path);
    // Without a usable type just this component is left out; the object and its other components
    // remain.
    const Type* type = ReadNamedType(data, Component::StaticType(), context);
    if (!type)
        return;
    Component* component = owner.AddComponent(*type);
    if (!data["enabled"].AsBool().value_or(true))
        component->SetEnabled(false);
    made.values.push_back({component, &owner, &data});
}

std::shared_ptr<const void> AssetLoader::Finish()
{
    // Reading may make further assets, which join the end.
    for (size_t i = 0; i < m_made.size(); ++i)
        ReadValues(*m_made[i]);
    // A loop of its own, so that an OnCreate which follows a reference to another asset of this
    // load finds that one's fields already read.
    for (size_t i = 0; i < m_made.size(); ++i)
        Create(*m_made[i]);
    using Data = std::pair<Prepared, std::vector<std::unique_ptr<Made>>>;
    // Both members are left empty. The result hides its type but still frees the data trees when
    // its last holder lets go.
    return std::make_shared<Data>(std::exchange(m_prepared, {}), std::exchange(m_made, {}));
}

void AssetLoader::ReadValues(const Made& made)
{
    ContentReader context(*this, made.bundle, made.path);
    for (const Values& values : made.values)
        try
        {
            context.SetOwner(values.owner);
            // MakeObject has already applied these values, so a scene object just has its keys
            // checked. Other objects get their fields here, apart from the keys that were used
            // while making them.
            if (values.object == values.owner)
                context.CheckKeys(*values.data, {"name", "tag", "layer", "active", "position", "rotation", "scale",
                                                 "components", "children"});
            else
                values.object->GetType().ReadFields(values.object, *values.data, context,
                                                    {"type", "enabled", "subAssets"});
        }
        catch (...)
        {
            Log::CurrentException(made.path);
        }
}

void AssetLoader::Create(const Made& made)
{
    for (const Values& values : made.values)
        if (values.object->GetType().IsOrDerivesFrom(DataAsset::StaticType()))
            static_cast<DataAsset*>(values.object)->Tell(&DataAsset::OnCreate);
}

} // namespace engine
