/*
 * Gives the rest of the game short ways to shared definitions, with their asset paths kept in one
 * place. Most getters ask Assets for a fixed path at each call and hand on the pointer they get,
 * so callers have to expect null. The weapon sprites come from SpritesDefinitionManager instead,
 * and the zombie table is loaded, asked and unloaded within one call.
 */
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
    return Assets::Load<StoryChaptersDefinition>("definitions:StoryChapters");
}

ChallengeDefinitions* Utils::GetChallengesDefinition()
{
    return Assets::Load<ChallengeDefinitions>("definitions:Challenges/ChapterChallengeDefinitions");
}

UIOrdering* Utils::GetUIOrdering()
{
    return Assets::Load<UIOrdering>("ui:UIOrdering");
}

ZombieNames* Utils::GetZombieNames()
{
    return Assets::Load<ZombieNames>("definitions:ZombieNames");
}

LevelDefinitionHeader* Utils::GetLevelHeader(std::string_view name)
{
    return Assets::Load<LevelDefinitionHeader>(base::Format(Constants::LevelHeaderPath, name));
}

ChallengeSpriteDefinition& Utils::GetChallengeSpritesDefinition()
{
    auto* sprites = Assets::Load<ChallengeSpriteDefinition>("ui:UI/ChallengeSpriteDefinition");
    // Turns a missing asset into an error here, since the reference returned can't be null.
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
    auto* table = Assets::Load<ProxyZombiesTable>("level_zombies:ProxyZombiesTable");
    // An empty table answers in place of a missing one, so `path` and the result still come from
    // the same method.
    if (!table)
        return ProxyZombiesTable().GetEquivalentPZR(name, type, path);
    const auto result = table->GetEquivalentPZR(name, type, path);
    // Only after the answer has been taken: the table mustn't be touched once unloaded.
    Assets::Unload(table);
    return result;
}
