#include "pack/Overrides.h"

#include "base/Errors.h"
#include "engine/types/Type.h"

#include <algorithm>

using engine::DataNode;

namespace pack
{

namespace
{

/// Whether a component may be called by this name: its type's own, or that of a type it derives from.
bool IsCalled(const DataNode& component, const DataNode& type)
{
    const engine::Type* own = engine::TypeRegistry::Find(component["type"].Text());
    const engine::Type* other = engine::TypeRegistry::Find(type.Text());
    return own && other && own->IsOrDerivesFrom(*other);
}

/// Changes the object that a path like "Content/Panel/Title" leads to, from these children down.
void MergeAtPath(DataNode::List& children, std::string_view path, DataNode change)
{
    const size_t slash = path.find('/');
    const std::string name(path.substr(0, slash));
    const auto child = std::ranges::find(children, name, [](const DataNode& each) { return each["name"].Text(); });
    if (child == children.end())
    {
        std::string known;
        for (const DataNode& each : children)
            known += (known.empty() ? ", only: " : ", ") + each["name"].Text();
        FailAt(change["name"], "there is no '" + name + "' on the way to '" + change["name"].Text() + "'" + known);
    }
    if (slash != std::string_view::npos)
        return MergeAtPath(ItemsToChange(child->At("children")), path.substr(slash + 1), std::move(change));
    change.Remove("name");
    *child = Merge(std::move(*child), change);
}

/// Lists of components or children: entries that bear the same name belong together, in order.
DataNode MergeNamed(DataNode original, const DataNode& change, std::string_view nameKey)
{
    DataNode::List merged = original.IsList() ? std::move(ItemsToChange(original)) : DataNode::List();
    std::vector<bool> taken(merged.size());
    const auto find = [&](const auto& isMeant) {
        size_t match = 0;
        while (match < taken.size() && (taken[match] || !isMeant(merged[match])))
            ++match;
        return match;
    };
    for (DataNode item : change.Items())
    {
        if (const std::string path = item["name"].Text(); nameKey == "name" && path.find('/') != std::string::npos)
        {
            MergeAtPath(merged, path, std::move(item));
            continue;
        }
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
        merged[match] = Merge(std::move(merged[match]), item);
    }
    return DataNode(std::move(merged));
}

} // namespace

DataNode Merge(DataNode original, const DataNode& change)
{
    // A record of another type shares no fields with the one it replaces, unless it is a kind of that.
    const bool isOther = change["type"].IsText() && original["type"].IsText() && change["type"] != original["type"] &&
                         !IsCalled(change, original["type"]);
    if (!original.IsMap() || !change.IsMap() || isOther)
        return change;
    for (const DataNode::Entry& entry : change.Entries())
    {
        DataNode& target = original.At(entry.key);
        if (entry.key == "components")
            target = MergeNamed(std::move(target), entry.value, "type");
        else if (entry.key == "children")
            target = MergeNamed(std::move(target), entry.value, "name");
        else
            target = Merge(std::move(target), entry.value);
    }
    return original;
}

DataNode::List& ItemsToChange(DataNode& list)
{
    return const_cast<DataNode::List&>(list.Items());
}

void FailAt(const DataNode& at, const std::string& why)
{
    throw base::FormatError(at.Place() + ": " + why);
}

} // namespace pack
