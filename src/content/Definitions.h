#pragma once

#include "content/spawning/ProxyZombiesTable.h"

#include <string>
#include <string_view>

class ChallengeDefinitions;
class ChallengeSpriteDefinition;
class LevelDefinitionHeader;
class StoryChaptersDefinition;
class UIOrdering;
class WeaponSpriteDefinitions;
class ZombieNames;

/// Data that much of the game reads, from its bundles. It is shared: nobody changes it. None, and a log line, when it
/// is missing.
namespace Utils
{

StoryChaptersDefinition* GetStoryChaptersDefinition();
ChallengeDefinitions* GetChallengesDefinition();
UIOrdering* GetUIOrdering();
ZombieNames* GetZombieNames();
/// What the menus know of a level: "Level01Header".
LevelDefinitionHeader* GetLevelHeader(std::string_view name);

// Nothing can be shown without these: a missing one is an InvalidOperationError.

ChallengeSpriteDefinition& GetChallengeSpritesDefinition();
WeaponSpriteDefinitions& GetWeaponSpritesDefinition();

/// The path of the cast that stands for another in a family of zombies. Reads the table anew each time: for the set-up
/// of levels.
ProxyZombiesTable::EquivalentPZRResult GetEquivalentProxyZombieResource(std::string_view name, ProxyZombiesType type,
                                                                        std::string& path);

} // namespace Utils
