/*
 * Loads shared definitions from asset bundles. The first two functions pass on what Assets::Load
 * gives, so their callers must reckon with null; the zombie lookup deals with that itself and
 * unloads its table after use.
 */
#include "utils/Definitions.h"

#include "content/StoryChaptersDefinition.h"
#include "content/challenges/ChallengeDefinition.h"
#include "engine/assets/Assets.h"
#include "utils/Constants.h"

using engine::Assets;

StoryChaptersDefinition* Utils::GetStoryChaptersDefinition()
{
    return Assets::Load<StoryChaptersDefinition>(Constants::DefinitionsAssetBundle, "StoryChapters");
}

ChallengeDefinitions* Utils::GetChallengesDefinition()
{
    return Assets::Load<ChallengeDefinitions>(Constants::DefinitionsAssetBundle,
                                              "Assets/NotResources/Challenges/ChapterChallengeDefinitions.asset");
}

ProxyZombiesTable::EquivalentPZRResult Utils::GetEquivalentProxyZombieResource(std::string_view name,
                                                                               ProxyZombiesType type, std::string& path)
{
    auto* table = Assets::Load<ProxyZombiesTable>(Constants::LevelZombiesAssetBundle,
                                                  "Assets/NotResources/ProxyZombiesTable.asset");
    if (!table)
        return ProxyZombiesTable().GetEquivalentPZR(name, type, path);
    // Kept in a local because the table is gone after Unload.
    const auto result = table->GetEquivalentPZR(name, type, path);
    Assets::Unload(table);
    return result;
}
