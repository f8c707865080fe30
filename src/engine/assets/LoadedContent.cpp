#include "engine/assets/LoadedContent.h"

#include "engine/assets/Assets.h"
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

LoadedContent::~LoadedContent()
{
    while (!AssetBundle::All().empty())
        AssetBundle::All().back()->Unload(true);
}

} // namespace engine
