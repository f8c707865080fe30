/*
 * Makes whole assets by laying what a file says over what it starts from, which is resolved first
 * by the same steps. Resolve is the way in: ResolveFile picks the treatment by ending, TakeStart
 * and ResolveFrom fetch the start, and palette and later assets follow once everything is merged.
 * Files as written and finished starts are cached, so objects made by rules have to be added
 * before anything that starts from them is resolved. The caches change without a lock, so one
 * object serves one thread at a time.
 */
#include "pack/Templates.h"

#include "pack/FieldSurvey.h"
#include "pack/LaterAssets.h"
#include "pack/Lists.h"
#include "pack/Overrides.h"
#include "pack/Records.h"

#include <algorithm>

using engine::DataNode;

namespace pack
{

Templates::Templates(const SourceTree& tree) : m_tree(tree)
{
    for (const Source& source : tree.Files())
        AddMade(source, std::string());
}

void Templates::AddMade(const Source& source, const std::string& suffix)
{
    // A reference may use the whole path or only the last part:
    // "level_weapons:Weapons/Prefabs/Pistol01" and "level_weapons:Pistol01" are both known.
    m_names.insert(source.bundle + ':' + source.path + suffix);
    m_names.insert(source.bundle + ':' + std::string(source.Name()) + suffix);
}

const DataNode& Templates::Original(const std::string& file)
{
    const auto known = m_originals.find(file);
    if (known != m_originals.end())
        return known->second;
    const std::string bundle = file.substr(0, file.find('/'));
    // The right side is worked out first, so a fault leaves no empty entry behind. References into
    // the map stay valid while others are added, which ResolveFile needs, as it holds one across
    // its recursion.
    return m_originals[file] = GatherLists(m_tree.ReadJson(file), bundle, m_tree);
}

bool Templates::IsPiece(const Source& source)
{
    return Original(source.File())["piece"].AsBool().value_or(false);
}

DataNode Templates::Resolve(const Source& source)
{
    if (!m_palette)
    {
        m_palette.emplace(DataNode()); // stays empty when its file cannot be read, so that only one file fails
        if (m_tree.Has(Palette::File))
            m_palette.emplace(Original(Palette::File));
    }
    m_open.clear(); // a fault leaves files open
    DataNode resolved = ResolveFile(source);
    resolved.Remove("records");
    // Colours become numbers only after the merge, so those taken over from a start are converted
    // too, while the cached starts keep the names.
    m_palette->Apply(resolved);
    SpellOutLaterAssets(resolved);
    return resolved;
}

/// A data asset keeps its "records", for those that start from it.
DataNode Templates::ResolveFile(const Source& source)
{
    const std::string file = source.File();
    const DataNode& original = Original(file);
    // m_open is the chain from the file asked for down to this one. If A starts from B and B from
    // A, the second visit to A finds it still open. Two files may share a start, since a finished
    // one is taken off again.
    if (std::find(m_open.begin(), m_open.end(), file) != m_open.end())
        FailAt(original, "this starts from itself");
    m_open.push_back(file);

    DataNode resolved = original;
    // This describes the file itself, so whatever starts from it must not take it over.
    resolved.Remove("piece");
    resolved.Remove("records");
    if (source.ending == "template.json")
    {
        ResolveObject(resolved, source, Records({}, original["records"]));
        // Asks the file as written, because the merged object may carry the name of its start. A
        // "Pistol01" that starts from "Gun" is thus called "Pistol01", unless its own file gives a
        // name.
        if (!original["name"].IsText())
            resolved.Set("name", std::string(source.Name()));
    }
    else if (source.ending == "scene.json")
    {
        const Records records({}, original["records"]);
        for (DataNode& object : ItemsToChange(resolved.At("objects")))
            ResolveObject(object, source, records);
    }
    else if (source.ending == "picture.json")
    {
        // An asset whose children are objects.
        resolved.Set("type", "PictureSetup");
        // The children get the ending of a template, so that their "from" finds templates, while
        // the picture itself starts from another picture.
        for (DataNode& child : ItemsToChange(resolved.At("children")))
            ResolveObject(child, {source.bundle, source.path, "template.json"}, Records({}, original["records"]));
        ResolveAsset(resolved, source, {});
    }
    else
        ResolveAsset(resolved, source, original["records"]);
    m_open.pop_back();
    return resolved;
}

void Templates::AddMade(const Source& source, DataNode object)
{
    m_made[source.bundle + '/' + source.path] = std::move(object);
}

const DataNode& Templates::StartOf(const Source& original)
{
    const std::string file = original.File();
    const auto known = m_starts.find(file);
    return known != m_starts.end() ? known->second : m_starts[file] = ResolveFile(original);
}

DataNode Templates::ResolveFrom(const DataNode& from, const Source& source)
{
    if (!from.IsText())
        FailAt(from, "\"from\" names what this starts from");
    const std::string& text = from.Text();
    const size_t colon = text.find(':');
    Source original = source;
    if (colon != std::string::npos)
        original.bundle = text.substr(0, colon);
    original.path = text.substr(colon == std::string::npos ? 0 : colon + 1);
    // Objects in a scene start from templates; otherwise the start has the same ending as the
    // source.
    if (original.ending == "scene.json")
        original.ending = "template.json";
    const auto made = m_made.find(original.bundle + '/' + original.path);
    const bool isMade = made != m_made.end() && original.ending == "template.json";
    if (!isMade && !m_tree.Has(original.File()))
        FailAt(from, "there is no '" + original.File() + "'");
    // A copy, since it is qualified and merged into afterwards and the cached start has to stay as
    // it is.
    DataNode resolved = isMade ? made->second : StartOf(original);
    if (original.bundle != source.bundle)
        Qualify(resolved, original.bundle);
    return resolved;
}

/// In another bundle, references to assets of the original's own bundle need its name.
void Templates::Qualify(DataNode& data, const std::string& bundle) const
{
    // "Pistol01" from level_weapons becomes "level_weapons:Pistol01" if there is such a name, and
    // otherwise stays. A text that an earlier step gave its bundle finds no match with a second
    // one in front, so chains across several bundles work.
    for (DataNode* reference : FieldSurvey::Of(data).references)
        if (const std::string qualified = bundle + ':' + reference->Text(); m_names.contains(qualified))
            reference->SetText(qualified);
    for (const char* key : {"components", "children"})
        if (data.Find(key))
            for (DataNode& part : ItemsToChange(data.At(key)))
                Qualify(part, bundle);
}

/// What an asset or object starts from, if anything; it no longer says so afterwards.
std::optional<DataNode> Templates::TakeStart(DataNode& data, const Source& source)
{
    const DataNode* from = data.Find("from");
    if (!from)
        return std::nullopt;
    // The start is fetched before "from" is removed, because the pointer leads into data.
    DataNode start = ResolveFrom(*from, source);
    data.Remove("from");
    return start;
}

void Templates::ResolveAsset(DataNode& asset, const Source& source, const DataNode& ownRecords)
{
    std::optional<DataNode> start = TakeStart(asset, source);
    // Has to come before the merge, which moves the start away together with its records.
    const Records records(start ? (*start)["records"] : DataNode(), ownRecords);
    records.Complete(asset);
    if (start)
        asset = Merge(std::move(*start), asset);
    if (records.Named().IsMap())
        asset.Set("records", records.Named());
}

void Templates::ResolveObject(DataNode& object, const Source& source, const Records& records)
{
    if (!object.IsMap())
        FailAt(object, "an object is needed here");
    if (object.Find("components"))
        records.Complete(object.At("components"));
    // Children are made whole before this object is merged, so no "from" of theirs gets into the
    // result. Without a bundle, their "from" means the bundle of this file.
    if (object.Find("children"))
        for (DataNode& child : ItemsToChange(object.At("children")))
            ResolveObject(child, source, records);
    if (std::optional<DataNode> start = TakeStart(object, source))
        object = Merge(std::move(*start), object);
}

} // namespace pack
