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

// Assets in bundles
inline constexpr std::string_view ChallengesFilePath = "Assets/NotResources/Challenges/ChallengeDefinitions.asset";
inline constexpr std::string_view EventChallengesFilePath =
    "Assets/NotResources/Challenges/EventChallengeDefinitions.asset";
inline constexpr std::string_view DailyModeDefinitionsFilePath =
    "Assets/NotResources/DailyModeDefinitions/DailyModeDefinitions.asset";
inline constexpr std::string_view DailyModeBackgroundsFilePath =
    "Assets/NotResources/DailyModeDefinitions/Backgrounds/";
inline constexpr std::string_view LevelDefinitionPath = "Assets/NotResources/LevelDefinitions/{0}.asset";
inline constexpr std::string_view LevelHeaderPath = "Assets/NotResources/LevelDefinitions/Headers/{0}.asset";
inline constexpr std::string_view LevelHeaderSavePathFormat = "Assets/NotResources/LevelDefinitions/Headers/{0}.asset";
inline constexpr std::string_view LevelHeaderDefaultPostfix = "Header";
inline constexpr std::string_view LevelAssetBundleHeaderSavePathFormat =
    "Assets/NotResources/LevelDefinitions/AssetBundleHeaders/{0}AssetBundles.asset";
inline constexpr std::string_view ZombieSpawnDefinitionFilePath =
    "Assets/NotResources/ZombieSpawnDefinitions/{0}.asset";
inline constexpr std::string_view LightingDefinitionFilePath = "Assets/NotResources/LevelLightDefinitions/{0}.asset";
inline constexpr std::string_view WeaponCrateSpawnDefinitionFilePath =
    "Assets/NotResources/WeaponCrateSpawnDefinitions/{0}.asset";
inline constexpr std::string_view EventTypeDefinitionFilePath = "Assets/NotResources/EventTypeDefinitions/{0}.asset";
inline constexpr std::string_view ProxyZombiesResourceFilePath = "Assets/NotResources/ZombieProxyResources/{0}.asset";
inline constexpr std::string_view PropsFolderPath = "Assets/Prefabs/Props";
inline constexpr std::string_view ResourcePrefabFilePath = "Assets/NotResources/{0}.prefab";
inline constexpr std::string_view ResourceAssetFilePath = "Assets/NotResources/{0}.asset";
inline constexpr std::string_view CutsceneNonePath = "Assets/NotResources/Cutscenes/_Cutscene_None.asset";
inline constexpr std::string_view MenuShaderVariants = "Assets/NotResources/MenuShaderVariants.shadervariants";
inline constexpr std::string_view ZombieProxyDefaultFilePath =
    "Assets/NotResources/ZombieProxyResources/_PZR_Default.asset";

} // namespace Constants
