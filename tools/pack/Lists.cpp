/*
 * Replaces list items that name a folder by what lies in it. GatherLists does so at any depth of
 * its data, GatherNames for one flat list of names. Both rely on ItemsOfFolder, which pairs what
 * may go into the list with the record that describes it; the record supplies the number to sort
 * by, the events and the field named by "as". An empty folder, or a sort number that is missing or
 * doubled, throws instead of yielding a shorter list.
 */
#include "pack/Lists.h"

#include "base/Errors.h"
#include "base/Text.h"
#include "pack/Overrides.h"

#include <algorithm>
#include <iterator>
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
    // An empty node for files that are not JSON.
    DataNode record;
};

// "ui:Icons" searches the bundle "ui" for paths that start with "Icons/"; without a colon the
// list's own bundle is searched. The slash at the end keeps "IconsOld/A" out.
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
        const DataNode content = isJson ? tree.ReadJson(source.File()) : DataNode();
        // A file with "piece": true is left out. If a folder holds nothing else, it counts as
        // empty and throws below.
        if (content["piece"].AsBool().value_or(false))
            continue;
        if (source.ending != EntryEnding)
        {
            // Copied from the folder's node so that it keeps a place for error messages. The
            // bundle is put in front only if the folder named one.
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

std::string NameOf(const GatheredItem& file)
{
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole text is the name.
    // "Icons/Sword" gives "Sword".
    return file.item.Text().substr(file.item.Text().rfind('/') + 1);
}

// The map both sorts and finds doubles. Numbers may have gaps: 30, 10, 20 come out as 10, 20, 30.
// Its pointers lead into items, so copies are returned.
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

// Replaces the placeholder in texts at any depth, but not in the keys of maps.
void Fill(DataNode& data, std::string_view place, const std::string& value)
{
    if (data.IsText())
        data.SetText(base::Replace(data.Text(), place, value));
    for (DataNode& item : ItemsToChange(data))
        Fill(item, place, value);
    for (const DataNode::Entry& entry : data.Entries())
        Fill(data.At(entry.key), place, value);
}

/// `pattern` with the file's name, and for each of its events, where the pattern speaks of one.
DataNode::List RecordsFor(const GatheredItem& file, const DataNode& pattern)
{
    DataNode named = pattern;
    Fill(named, "{name}", NameOf(file));
    DataNode::List records;
    for (const DataNode::Entry& event : file.record["events"].Entries())
    {
        DataNode record = named;
        Fill(record, "{event}", event.key);
        // Nothing was replaced, so the pattern does not speak of events and one record is enough.
        // With events "start" and "end", "{name}_{event}" for the file "Hunt" gives "Hunt_start"
        // and "Hunt_end".
        if (record == named)
            break;
        records.push_back(std::move(record));
    }
    // A file without events still gives one record, with only the name filled in.
    return records.empty() ? DataNode::List{std::move(named)} : records;
}

void GatherInto(DataNode& data, const std::string& bundle, const SourceTree& tree)
{
    for (const DataNode::Entry& entry : data.Entries())
        GatherInto(data.At(entry.key), bundle, tree);
    if (!data.IsList())
        return;

    // The list itself stays, since it knows its place.
    auto& list = const_cast<DataNode::List&>(data.Items());
    // The items are moved out first, so that the list can be filled again while they are gone
    // through. Order is kept, with a folder's finds standing where its item stood.
    for (DataNode& item : std::exchange(list, {}))
    {
        if (!item.Find("allIn"))
        {
            GatherInto(item, bundle, tree);
            list.push_back(std::move(item));
            continue;
        }
        // What is found goes in as it is: an "allIn" inside an entry file is not expanded in turn.
        const std::vector<GatheredItem> found = ItemsOfFolder(item["allIn"], bundle, tree);
        for (const GatheredItem& each : item.Find("by") ? InOrderOf(item["by"].Text(), found) : found)
            if (const DataNode* pattern = item.Find("is"))
                std::ranges::move(RecordsFor(each, *pattern), std::back_inserter(list));
            else
                list.push_back(each.item);
    }
}

} // namespace

DataNode GatherLists(DataNode data, const std::string& bundle, const SourceTree& tree)
{
    GatherInto(data, bundle, tree);
    return data;
}

std::vector<std::string> GatherNames(const DataNode& names, const std::string& bundle, const SourceTree& tree)
{
    std::vector<std::string> gathered;
    for (const DataNode& item : names.Items())
        if (const DataNode* folder = item.Find("allIn"))
            for (const GatheredItem& each : ItemsOfFolder(*folder, bundle, tree))
            {
                // The field's value is wrapped as an item so that NameOf cuts it down to its last
                // part, just as it does for a file.
                const std::string name =
                    NameOf(item.Find("as") ? GatheredItem{each.record[item["as"].Text()], {}} : each);
                if (!name.empty())
                    gathered.push_back(name);
            }
        else
            gathered.push_back(item.Text());
    // Also reached when folders were found but none of their records held the field.
    if (gathered.empty())
        throw base::FormatError(names.Place() + ": a list of \"names\" is needed here");
    return gathered;
}

} // namespace pack
