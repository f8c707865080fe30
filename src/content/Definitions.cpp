#include "content/Definitions.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "content/AssetNames.h"
#include "content/StoryChaptersDefinition.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "content/sprites/UIOrdering.h"
#include "content/zombies/ZombieNames.h"
#include "engine/assets/Assets.h"
#include "game/GameContext.h"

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

UIOrdering* Utils::GetUIOrdering()
{
    return Assets::Load<UIOrdering>(Constants::UIAssetBundle, "Assets/NotResources/UIOrdering.asset");
}

ZombieNames* Utils::GetZombieNames()
{
    return Assets::Load<ZombieNames>(Constants::DefinitionsAssetBundle, "Assets/NotResources/ZombieNames.asset");
}

LevelDefinitionHeader* Utils::GetLevelHeader(std::string_view name)
{
    return Assets::Load<LevelDefinitionHeader>(Constants::DefinitionsAssetBundle,
                                               base::Format(Constants::LevelHeaderPath, name));
}

ChallengeSpriteDefinition& Utils::GetChallengeSpritesDefinition()
{
    auto* sprites = Assets::Load<ChallengeSpriteDefinition>(Constants::UIAssetBundle,
                                                            "Assets/NotResources/UI/ChallengeSpriteDefinition.asset");
    if (!sprites)
        throw base::InvalidOperationError("Could not find Challenge Sprite Definition");
    return *sprites;
}

WeaponSpriteDefinitions& Utils::GetWeaponSpritesDefinition()
{
    return GameContext::Instance()->SpritesDefinitionManager->WeaponSpriteDefinitions();
}

ProxyZombiesTable::EquivalentPZRResult Utils::GetEquivalentProxyZombieResource(std::string_view name,
                                                                               ProxyZombiesType type, std::string& path)
{
    auto* table = Assets::Load<ProxyZombiesTable>(Constants::LevelZombiesAssetBundle,
                                                  "Assets/NotResources/ProxyZombiesTable.asset");
    if (!table)
        return ProxyZombiesTable().GetEquivalentPZR(name, type, path);
    const auto result = table->GetEquivalentPZR(name, type, path);
    Assets::Unload(table);
    return result;
}
