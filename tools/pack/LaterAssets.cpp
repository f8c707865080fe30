/*
 * Walks content with its objects, components, children and sub-assets, and turns the on-demand
 * names that FieldSurvey finds into maps of bundle and path.
 */
#include "pack/LaterAssets.h"

#include "engine/assets/AssetName.h"
#include "pack/FieldSurvey.h"
#include "pack/Overrides.h"

#include <algorithm>

using engine::DataNode;

namespace pack
{

namespace
{

// Any colon in any text will do. This may say yes needlessly, but spares a survey where no bundle
// can be named; names without a bundle then stay plain texts.
bool NamesBundle(const DataNode& data)
{
    return data.Text().find(':') != std::string::npos || std::ranges::any_of(data.Items(), NamesBundle) ||
           std::ranges::any_of(data.Entries(), NamesBundle, &DataNode::Entry::value);
}

// "ui:Icons/A" becomes m_bundle "ui" and m_assetPath "Icons/A".
void SpellOut(DataNode& name)
{
    const engine::AssetName asset(name.Text());
    DataNode path = name; // keeps its place
    path.SetText(std::string(asset.path));
    DataNode parts;
    parts.Append("m_bundle", std::string(asset.bundle));
    parts.Append("m_assetPath", std::move(path));
    name = std::move(parts);
}

} // namespace

void SpellOutLaterAssets(DataNode& content)
{
    if (content["type"].IsText() && NamesBundle(content))
        for (DataNode* name : FieldSurvey::Of(content).forLater)
            SpellOut(*name);
    for (const char* key : {"objects", "components", "children"})
        if (content.Find(key))
            for (DataNode& item : ItemsToChange(content.At(key)))
                SpellOutLaterAssets(item);
    for (const DataNode::Entry& inner : content["subAssets"].Entries())
        SpellOutLaterAssets(content.At("subAssets").At(inner.key));
}

} // namespace pack
