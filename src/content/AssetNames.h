#pragma once

#include <string_view>

/// The bundles, and the assets that code asks for by name.
namespace Constants
{

// Asset bundles
inline constexpr std::string_view ShaderAssetBundle = "shader";
inline constexpr std::string_view CommonAssetBundle = "common";
inline constexpr std::string_view AudioAssetBundle = "audio";
inline constexpr std::string_view LevelAudioAssetBundle = "level_audio";
inline constexpr std::string_view CompanionsAssetBundle = "companions";
inline constexpr std::string_view LevelCompanionsAssetBundle = "level_companions";
inline constexpr std::string_view MenuCompanionsAssetBundle = "menu_companions";
inline constexpr std::string_view WeaponsAssetBundle = "weapons";
inline constexpr std::string_view LevelWeaponsAssetBundle = "level_weapons";
inline constexpr std::string_view MenuWeaponsAssetBundle = "menu_weapons";
inline constexpr std::string_view UIAssetBundle = "ui";
inline constexpr std::string_view MenuUIAssetBundle = "menu_ui";
inline constexpr std::string_view DefinitionsAssetBundle = "definitions";
inline constexpr std::string_view LevelDefinitionsAssetBundle = "level_definitions";
inline constexpr std::string_view LevelPropsAssetBundle = "level_props";
inline constexpr std::string_view LevelEnvironmentAssetBundle = "level_environment";
inline constexpr std::string_view LevelCutscenesAssetBundle = "level_cutscenes";
inline constexpr std::string_view LevelZombiesAssetBundle = "level_zombies";
inline constexpr std::string_view QAAssetBundle = "qa";

// Built-in resources, without ending
inline constexpr std::string_view UIWeaponModelFileFormat = "UI/Weapons/UI_weapon_model_{0, 2:00}";
inline constexpr std::string_view UIWeaponModelOffersFileFormat = "UI/ArmoryDetailsWeapons/{0}";
inline constexpr std::string_view UICompanionModelFileFormat = "Companions/UI/Details/{0}";
inline constexpr std::string_view LevelAssetBundleHeaderPathFormat =
    "LevelDefinitions/AssetBundleHeaders/{0}AssetBundles";
inline constexpr std::string_view StoryChaptersFilePath = "StoryChapterDefinitions/StoryChapters";
inline constexpr std::string_view CompanionSkillsFilePath = "Companions/Skills/CompanionSkills";
inline constexpr std::string_view UIFlowNodesFilePath = "UI/UIFlowNodes";
inline constexpr std::string_view GachaDefinitionsFilePath = "GachaDefinitions/GachaDefinitions";

// Assets in bundles, as "bundle:path"
inline constexpr std::string_view ChallengesFilePath = "definitions:Challenges/ChallengeDefinitions";
inline constexpr std::string_view EventChallengesFilePath = "definitions:Challenges/EventChallengeDefinitions";
inline constexpr std::string_view DailyModeDefinitionsFilePath =
    "definitions:DailyModeDefinitions/DailyModeDefinitions";
inline constexpr std::string_view DailyModeBackgroundsFilePath = "menu_ui:DailyModeDefinitions/Backgrounds/";
inline constexpr std::string_view LevelDefinitionPath = "level_definitions:LevelDefinitions/{0}";
inline constexpr std::string_view LevelHeaderPath = "definitions:LevelDefinitions/Headers/{0}";
inline constexpr std::string_view LevelHeaderSavePathFormat = "definitions:LevelDefinitions/Headers/{0}";
inline constexpr std::string_view LevelHeaderDefaultPostfix = "Header";
inline constexpr std::string_view LevelAssetBundleHeaderSavePathFormat =
    "definitions:LevelDefinitions/AssetBundleHeaders/{0}AssetBundles";
inline constexpr std::string_view ZombieSpawnDefinitionFilePath = "level_definitions:ZombieSpawnDefinitions/{0}";
inline constexpr std::string_view LightingDefinitionFilePath = "level_environment:LevelLightDefinitions/{0}";
inline constexpr std::string_view WeaponCrateSpawnDefinitionFilePath =
    "level_definitions:WeaponCrateSpawnDefinitions/{0}";
inline constexpr std::string_view EventTypeDefinitionFilePath = "definitions:EventTypeDefinitions/{0}";
inline constexpr std::string_view ProxyZombiesResourceFilePath = "level_zombies:ZombieProxyResources/{0}";
inline constexpr std::string_view PropsFolderPath = "level_props:Props";
inline constexpr std::string_view ResourcePrefabFilePath = "{0}:{1}";
inline constexpr std::string_view ResourceAssetFilePath = "{0}:{1}";
inline constexpr std::string_view CutsceneNonePath = "level_cutscenes:Cutscenes/_Cutscene_None";
inline constexpr std::string_view MenuShaderVariants = "shader:MenuShaderVariants";
inline constexpr std::string_view ZombieProxyDefaultFilePath = "level_zombies:ZombieProxyResources/_PZR_Default";

} // namespace Constants
