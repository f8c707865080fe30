/*
 * Loads the built-in names if that bundle exists, moves downloads along in FinishLoads, and
 * unloads all bundles at the end.
 */
#include "engine/assets/LoadedContent.h"

#include "engine/assets/Assets.h"
#include "engine/assets/BundleFetch.h"
#include "engine/assets/ContentNames.h"
#include "engine/assets/Folders.h"

namespace engine
{

LoadedContent::LoadedContent()
{
    std::error_code unreadable;
    if (std::filesystem::exists(ContentFolder() / AssetBundle::BuiltIn, unreadable))
        Resources::Load<ContentNames>(ContentNames::File);
}

void LoadedContent::FinishLoads()
{
    BundleFetch::Update();
}

LoadedContent::~LoadedContent()
{
    BundleFetch::Clear();
    // Read anew each round, since Unload has to shorten the list for this to end.
    while (!AssetBundle::All().empty())
        AssetBundle::All().back()->Unload(true);
}

} // namespace engine
