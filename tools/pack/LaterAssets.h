#pragma once

#include "engine/data/DataNode.h"

namespace pack
{

/// In an asset, template or scene, takes apart the names of assets that are loaded on demand. What holds such a
/// "bundle:path" does not need that bundle, unlike what refers to an asset.
void SpellOutLaterAssets(engine::DataNode& content);

} // namespace pack
