#include "pack/Lists.h"

#include "base/Errors.h"
#include "engine/data/Json.h"

#include <map>
#include <utility>

using engine::DataNode;

namespace pack
{

namespace
{

/// An item of a list, and the record that describes it: itself, or the asset that it refers to.
struct GatheredItem
{
    DataNode item;
    DataNode record;
};

std::vector<GatheredItem> ItemsOfFolder(const DataNode& folder, const std::string& ownBundle, const SourceTree& tree)
{
    const size_t colon = folder.Text().find(':');
    const bool isElsewhere = colon != std::string::npos;
    const std::string bundle = isElsewhere ? folder.Text().substr(0, colon) : ownBundle;
    const std::string start = folder.Text().substr(isElsewhere ? colon + 1 : 0) + '/';

    std::vector<GatheredItem> items;
    for (const Source& source : tree.Files())
    {
        if (source.bundle != bundle || !source.path.starts_with(start))
            continue;
        const bool isJson = source.ending.ends_with(".json");
        const DataNode content = isJson ? engine::ParseJson(tree.Read(source.File()), source.File()) : DataNode();
        if (content["piece"].AsBool().value_or(false))
            continue;
        if (source.ending != EntryEnding)
        {
            DataNode reference = folder;
            reference.SetText(isElsewhere ? bundle + ':' + source.path : source.path);
            items.push_back({std::move(reference), content});
        }
        else
            for (const DataNode& item : content.IsList() ? content.Items() : DataNode::List{content})
                items.push_back({item, item});
    }
    if (items.empty())
        throw base::FormatError(folder.Place() + ": nothing lies in '" + bundle + '/' + start + "'");
    return items;
}

std::vector<GatheredItem> InOrderOf(const std::string& field, const std::vector<GatheredItem>& items)
{
    std::map<int64_t, const GatheredItem*> byNumber;
    for (const GatheredItem& item : items)
    {
        const std::optional<int64_t> number = item.record[field].AsInteger();
        if (!number)
            throw base::FormatError(item.record.Place() + ": this needs a number '" + field + "' of its own");
        if (const auto [first, isNew] = byNumber.emplace(*number, &item); !isNew)
            throw base::FormatError(item.record[field].Place() + ": " + first->second->record[field].Place() +
                                    " has the same '" + field + "'");
    }
    std::vector<GatheredItem> ordered;
    for (const auto& [number, item] : byNumber)
        ordered.push_back(*item);
    return ordered;
}

void GatherInto(DataNode& data, const std::string& bundle, const SourceTree& tree)
{
    for (const DataNode::Entry& entry : data.Entries())
        GatherInto(data.At(entry.key), bundle, tree);
    if (!data.IsList())
        return;

    // The list itself stays, since it knows its place.
    auto& list = const_cast<DataNode::List&>(data.Items());
    for (DataNode& item : std::exchange(list, {}))
    {
        if (!item.Find("allIn"))
        {
            GatherInto(item, bundle, tree);
            list.push_back(std::move(item));
            continue;
        }
        const std::vector<GatheredItem> found = ItemsOfFolder(item["allIn"], bundle, tree);
        for (const GatheredItem& each : item.Find("by") ? InOrderOf(item["by"].Text(), found) : found)
            list.push_back(each.item);
    }
}

} // namespace

DataNode GatherLists(DataNode data, const std::string& bundle, const SourceTree& tree)
{
    GatherInto(data, bundle, tree);
    return data;
}

} // namespace pack
