#pragma once

#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSkills.h"
#include "engine/events/Event.h"
#include "engine/objects/Ref.h"

#include <string>
#include <string_view>
#include <vector>

class CompanionSprites;
class PlayerProfile;

/// Which companions there are, and what the player has of them. A companion's level is −2 while it is locked, −1
/// unlocked but not adopted, then the one it is trained to.
namespace Utils
{

/// All, by index.
std::vector<engine::Ref<CompanionDefinition>> GetCompanionList();
/// None when unknown.
CompanionDefinition* GetCompanionDefinition(int companionIndex);
CompanionDefinition* GetCompanionDefinitionByName(std::string_view name);
/// Every companion comes with the first level of rewards.
constexpr int GetRewardLevelCompanionAchieved(int /*companionIndex*/, int /*companionLevel*/)
{
    return 1;
}
/// Left out of the usual lists.
bool IsHiddenCompanionClass(CompanionDefinition::CompanionClass companionClass);

/// As the player calls it, else its breed.
std::string GetCompanionName(int companionIndex);
/// In the player's language, or the text key.
std::string GetCompanionBreedName(int companionIndex, bool translate);

/// The first companion's, and an error in the log, for one without pictures.
const CompanionSprites& GetCompanionSprites(int companionIndex);

/// The name of one of its sounds in the menus; the format has a place for the companion's own part of it.
std::string GetCompanionMenuAudioEventString(int companionIndex, std::string_view format);

/// Events can lend all companions at a level of their own.
int GetCompanionLevel(int companionIndex, bool useLevelOverride);
int GetNumAdoptedCompanions();
bool IsCompanionLevelMax(const CompanionDefinition& companion);

// The way to the next level; −1 where there is none. Where it is measured like the one before, it can be counted from
// there.

int GetCompanionLevelTarget(const CompanionDefinition& companion, bool fromLevelBefore);
int GetCompanionLevelProgression(const CompanionDefinition& companion, bool fromLevelBefore);
bool CanTrainCompanion(const CompanionDefinition& companion);
bool CanTrainCompanion(); // any
/// For the developer menus; tells whether the level changed.
bool DebugIncrementCompanionLevel(const CompanionDefinition& companion, int increment, PlayerProfile& profile);

CompanionSkills* GetCompanionSkills();
/// Empty for a companion without a skill.
CompanionSkill::Data GetSkillDataForLevel(const CompanionDefinition& companion, int level);

/// A rating for display.
int GetCompanionAttackSpeed(const CompanionDefinition& companion, int level);
int GetCompanionMaxAttackSpeed(const CompanionDefinition& companion);
/// The text key of the zombies that it likes best.
std::string_view GetCompanionZombiePrefText(CompanionDefinition::CompanionAttackPreference preference);

// Companions of a run

/// The one that the player brings, or must bring; −1 for none.
int GetSelectedCompanionIndex();
/// The one of the current level; −1 for none.
int GetCurrentLevelCompanion();
/// The player's, then those that the level brings.
std::vector<engine::Ref<CompanionDefinition>> GetAllCompanionsForLevel();
/// Whether the story is far enough for companions.
bool CompanionsUnlocked();

/// By companion index.
inline engine::Event<int> OnCompanionUnlocked;

} // namespace Utils
