#include "pack/Templates.h"

#include "base/Errors.h"
#include "engine/data/Json.h"
#include "engine/types/ReadContext.h"
#include "engine/types/Type.h"

#include <algorithm>

using engine::DataNode;

namespace pack
{

namespace
{

[[noreturn]] void Fail(const DataNode& at, const std::string& why)
{
    throw base::FormatError(at.Place() + ": " + why);
}

DataNode Merge(const DataNode& original, const DataNode& change);

/// Whether a component may be called by this name: its type's own, or that of a type it derives from.
bool IsCalled(const DataNode& component, const DataNode& type)
{
    const engine::Type* own = engine::TypeRegistry::Find(component["type"].Text());
    const engine::Type* other = engine::TypeRegistry::Find(type.Text());
    return own && other && own->IsOrDerivesFrom(*other);
}

/// Lists of components or children: entries that bear the same name belong together, in order.
DataNode MergeNamed(const DataNode& original, const DataNode& change, std::string_view nameKey)
{
    DataNode::List merged = original.Items();
    std::vector<bool> taken(merged.size());
    const auto find = [&](const auto& isMeant) {
        size_t match = 0;
        while (match < taken.size() && (taken[match] || !isMeant(merged[match])))
            ++match;
        return match;
    };
    for (DataNode item : change.Items())
    {
        size_t match = find([&](const DataNode& entry) { return entry[nameKey] == item[nameKey]; });
        if (match == taken.size() && nameKey == "type" && item["type"].IsText())
            match = find([&](const DataNode& entry) { return IsCalled(entry, item["type"]); });
        if (match == taken.size())
        {
            merged.push_back(std::move(item));
            continue;
        }
        taken[match] = true;
        item.At(nameKey).SetText(merged[match][nameKey].Text());
        merged[match] = Merge(merged[match], item);
    }
    return DataNode(std::move(merged));
}

DataNode Merge(const DataNode& original, const DataNode& change)
{
    // A record of another type shares no fields with the one it replaces.
    const bool isOther = change["type"].IsText() && original["type"].IsText() && change["type"] != original["type"];
    if (!original.IsMap() || !change.IsMap() || isOther)
        return change;
    DataNode merged = original;
    for (const DataNode::Entry& entry : change.Entries())
    {
        DataNode& target = merged.At(entry.key);
        if (entry.key == "components")
            target = MergeNamed(target, entry.value, "type");
        else if (entry.key == "children")
            target = MergeNamed(target, entry.value, "name");
        else
            target = Merge(target, entry.value);
    }
    return merged;
}

/// Reads values only to learn which of them are references.
class ReferenceCollector final : public engine::ReadContext
{
public:
    void Fault(const DataNode&, std::string_view) override {}
    engine::Object* FindReference(const DataNode& reference, const engine::ReferenceTarget&) override
    {
        references.push_back(&reference);
        return nullptr;
    }

    std::vector<const DataNode*> references;
};

} // namespace

Templates::Templates(const SourceTree& tree) : m_tree(tree)
{
    for (const Source& source : tree.Files())
        AddMade(source, std::string());
}

void Templates::AddMade(const Source& source, const std::string& suffix)
{
    m_names.insert(source.bundle + ':' + source.path + suffix);
    m_names.insert(source.bundle + ':' + std::string(source.Name()) + suffix);
}

const DataNode& Templates::Original(const std::string& file)
{
    const auto known = m_originals.find(file);
    if (known != m_originals.end())
        return known->second;
    return m_originals[file] = engine::ParseJson(m_tree.Read(file), file);
}

DataNode Templates::Resolve(const Source& source)
{
    const std::string file = source.File();
    const DataNode& original = Original(file);
    if (std::find(m_open.begin(), m_open.end(), file) != m_open.end())
        Fail(original, "this starts from itself");
    m_open.push_back(file);

    DataNode resolved;
    if (source.ending == "template.json")
    {
        resolved = ResolveObject(original, source);
        if (!original["name"].IsText())
            resolved.Set("name", std::string(source.Name()));
    }
    else if (source.ending == "scene.json")
    {
        resolved = original;
        DataNode& objects = resolved.At("objects");
        DataNode::List roots;
        for (const DataNode& object : objects.Items())
            roots.push_back(ResolveObject(object, source));
        objects = DataNode(std::move(roots));
    }
    else
        resolved = ResolveAsset(original, source);
    m_open.pop_back();
    return resolved;
}

void Templates::AddMade(const Source& source, DataNode object)
{
    m_made[source.bundle + '/' + source.path] = std::move(object);
}

DataNode Templates::ResolveFrom(const DataNode& from, const Source& source)
{
    if (!from.IsText())
        Fail(from, "\"from\" names what this starts from");
    const std::string& text = from.Text();
    const size_t colon = text.find(':');
    Source original = source;
    if (colon != std::string::npos)
        original.bundle = text.substr(0, colon);
    original.path = text.substr(colon == std::string::npos ? 0 : colon + 1);
    if (original.ending == "scene.json")
        original.ending = "template.json";
    const auto made = m_made.find(original.bundle + '/' + original.path);
    const bool isMade = made != m_made.end() && original.ending == "template.json";
    if (!isMade && !m_tree.Has(original.File()))
        Fail(from, "there is no '" + original.File() + "'");
    DataNode resolved = isMade ? made->second : Resolve(original);
    if (original.bundle != source.bundle)
        Qualify(resolved, original.bundle);
    return resolved;
}

/// In another bundle, references to assets of the original's own bundle need its name.
void Templates::Qualify(const DataNode& data, const std::string& bundle) const
{
    if (const engine::Type* type = engine::TypeRegistry::Find(data["type"].Text()); type && !type->IsAbstract())
    {
        ReferenceCollector collector;
        void* sample = type->Create();
        type->ReadFields(sample, data, collector);
        type->DestroyInstance(sample);
        for (const DataNode* reference : collector.references)
            if (const std::string qualified = bundle + ':' + reference->Text(); m_names.contains(qualified))
                const_cast<DataNode&>(*reference).SetText(qualified);
    }
    for (const DataNode& component : data["components"].Items())
        Qualify(component, bundle);
    for (const DataNode& child : data["children"].Items())
        Qualify(child, bundle);
}

DataNode Templates::ResolveAsset(const DataNode& asset, const Source& source)
{
    const DataNode* from = asset.Find("from");
    if (!from)
        return asset;
    DataNode change = asset;
    change.Remove("from");
    return Merge(ResolveFrom(*from, source), change);
}

DataNode Templates::ResolveObject(const DataNode& object, const Source& source)
{
    if (!object.IsMap())
        Fail(object, "an object is needed here");
    DataNode resolved = object;
    if (const DataNode* children = object.Find("children"))
    {
        DataNode::List inner;
        for (const DataNode& child : children->Items())
            inner.push_back(ResolveObject(child, source));
        resolved.At("children") = DataNode(std::move(inner));
    }
    return ResolveAsset(resolved, source);
}

} // namespace pack
