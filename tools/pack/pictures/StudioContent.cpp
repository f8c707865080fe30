/*
 * Offers the source bundles to the engine's loader with the pictures added as templates, and works
 * out a fingerprint of all that a picture depends on. Bundle passes reads on to its source but
 * strips templates to their visible part, and the same stripped data is loaded and hashed.
 * Fingerprint follows references from asset to asset through SummaryOf, which remembers each
 * asset's hash and references for the pictures after it. Bundles are loaded under their names in
 * the constructor and unloaded in the destructor, so templates from Load are for use only in
 * between.
 */
#include "pack/pictures/StudioContent.h"

#include "engine/assets/AssetBundle.h"
#include "engine/assets/AssetKinds.h"
#include "engine/assets/ZipBundle.h"
#include "engine/data/Binary.h"
#include "pack/pictures/PictureSetup.h"

using engine::AssetBundle;
using engine::AssetKinds;
using engine::DataNode;

namespace pack
{

namespace
{

/// A model may lie at the same path as its picture.
std::string TemplatePathOf(const Source& picture)
{
    return picture.path + " (picture)";
}

} // namespace

class StudioContent::Bundle final : public engine::BundleFile
{
public:
    explicit Bundle(const SourceBundle& source) : m_source(source)
    {
        m_name = source.Name();
        // Entries are added in the source's order, so an entry has the same number in both and can
        // be read from the source by it.
        for (const Entry& entry : source.Entries())
        {
            const bool isTyped = entry.type && entry.ending == AssetKinds::Data;
            AddEntry(entry.path + '.' + entry.ending, isTyped ? entry.type->Name() : std::string());
        }
    }

    void Add(const PictureRecipe& picture)
    {
        // The count before adding is the number the new entry gets: after a source with entries 0
        // to 39, the first picture is 40.
        m_pictures[Entries().size()] = TemplateOfPicture(picture.data);
        AddEntry(TemplatePathOf(picture.source) + '.' + std::string(AssetKinds::Template), {});
    }

    // Pictures are looked up first, as their numbers lie past the end of the source.
    bool IsData(size_t entry) const { return m_pictures.contains(entry) || m_source.IsData(entry); }
    std::vector<std::byte> ReadBytes(size_t entry) const override { return m_source.ReadBytes(entry); }
    DataNode ReadData(size_t entry) const override
    {
        if (const auto picture = m_pictures.find(entry); picture != m_pictures.end())
            return picture->second;
        const DataNode data = m_source.ReadData(entry);
        // Hidden components are gone before hashing too, so a change to them leaves the
        // fingerprint as it was.
        return Entries()[entry].ending == AssetKinds::Template ? VisiblePartOf(data) : data;
    }

private:
    // Not owned: the source bundles must outlive this object.
    const SourceBundle& m_source;
    std::map<size_t, DataNode> m_pictures; // by entry
};

StudioContent::StudioContent(const SourceBundles& bundles, const std::vector<PictureRecipe>& pictures)
{
    for (const auto& [name, source] : bundles)
    {
        m_bundles[name] = std::make_shared<Bundle>(*source);
        for (size_t entry = 0; entry < source->Entries().size(); ++entry)
            if (source->Entries()[entry].ending == "glsl")
                m_shaders.emplace(name, entry);
    }
    // The pictures have to be in place before the bundles are handed to the loader below.
    for (const PictureRecipe& picture : pictures)
        m_bundles.at(picture.source.bundle)->Add(picture);
    for (const auto& [name, bundle] : m_bundles)
        AssetBundle::Load(bundle);
}

StudioContent::~StudioContent()
{
    for (const auto& [name, bundle] : m_bundles)
        if (AssetBundle* loaded = AssetBundle::Find(name))
            loaded->Unload(true);
}

const engine::SceneObject* StudioContent::Load(const Source& picture)
{
    // The constructor has loaded each bundle that a picture lies in, so Find has one to return.
    return AssetBundle::Find(picture.bundle)->Load<engine::SceneObject>(TemplatePathOf(picture));
}

std::string StudioContent::Fingerprint(const Source& picture)
{
    std::set<Address> shown = m_shaders;
    Collect(picture.bundle, TemplatePathOf(picture), shown);
    std::vector<Address> open(shown.begin(), shown.end());
    // Visits everything that can be reached. An asset is queued only when it is new to the set, so
    // two that refer to each other do not keep this going.
    while (!open.empty())
    {
        const Summary& summary = SummaryOf(open.back());
        open.pop_back();
        for (const Address& reference : summary.references)
            if (shown.insert(reference).second)
                open.push_back(reference);
    }
    std::string fingerprint;
    // The set is sorted, so the hashes come in the same order however the assets were found.
    for (const Address& asset : shown)
        fingerprint += SummaryOf(asset).hash;
    return fingerprint;
}

const StudioContent::Summary& StudioContent::SummaryOf(const Address& asset)
{
    Summary& summary = m_summaries[asset];
    // A hash marks a finished summary; an asset shared by many pictures is read only once.
    if (!summary.hash.empty())
        return summary;
    const auto& [name, entry] = asset;
    const Bundle& bundle = *m_bundles.at(name);
    if (bundle.IsData(entry))
    {
        const DataNode data = bundle.ReadData(entry);
        // Hashes the parsed data rather than the file's text, so a change of layout alone does not
        // count.
        summary.hash = engine::ContentHashOf(engine::ToBinary(data));
        CollectReferences(data, name, summary.references);
    }
    else
        summary.hash = engine::ContentHashOf(bundle.ReadBytes(entry));
    return summary;
}

/// Every text that names an asset counts: one too many costs a drawing, one too few would leave a stale picture.
void StudioContent::CollectReferences(const DataNode& data, const std::string& bundle, std::set<Address>& found) const
{
    if (data.IsText())
    {
        // What follows a '#' is cut off, and a colon separates bundle and path:
        // "fx:smoke/puff#Round" looks for "smoke/puff" in "fx". Without a colon, both the bundle
        // at hand and the built-in one are searched.
        const std::string_view text = std::string_view(data.Text()).substr(0, data.Text().find('#'));
        if (const size_t colon = text.find(':'); colon != std::string_view::npos)
            Collect(text.substr(0, colon), text.substr(colon + 1), found);
        else
            for (const std::string_view home : {std::string_view(bundle), AssetBundle::BuiltIn})
                Collect(home, text, found);
    }
    for (const DataNode& item : data.Items())
        CollectReferences(item, bundle, found);
    for (const DataNode::Entry& entry : data.Entries())
        if (entry.key != "name" && entry.key != "type")
            CollectReferences(entry.value, bundle, found);
}

void StudioContent::Collect(std::string_view bundle, std::string_view path, std::set<Address>& found) const
{
    // Ordinary text falls through here, as it names no known bundle or path. A path can stand for
    // several entries with different endings, and all of them are taken.
    if (const auto known = m_bundles.find(bundle); known != m_bundles.end())
        for (const size_t entry : known->second->Find(path))
            found.emplace(bundle, entry);
}

} // namespace pack
