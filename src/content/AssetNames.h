/*
 * Gathers the string keys under which code finds bundles and the assets in them. A path names its
 * bundle before the colon as plain text, so renaming a bundle means changing its constant and each
 * path that begins with it. Slots such as {0} have to be filled before a path is complete.
 */
#pragma once

/// The bundles, and the assets that code asks for by name.
namespace Constants
{

// Asset bundles
inline constexpr const char* ShaderAssetBundle = "shader";
inline constexpr const char* CommonAssetBundle = "common";
inline constexpr const char* AudioAssetBundle = "audio";
inline constexpr const char* LevelAudioAssetBundle = "level_audio";
inline constexpr const char* CompanionsAssetBundle = "companions";
inline constexpr const char* LevelCompanionsAssetBundle = "level_companions";
inline constexpr const char* MenuCompanionsAssetBundle = "menu_companions";
inline constexpr const char* WeaponsAssetBundle = "weapons";
inline constexpr const char* LevelWeaponsAssetBundle = "level_weapons";
inline constexpr const char* MenuWeaponsAssetBundle = "menu_weapons";
inline constexpr const char* UIAssetBundle = "ui";
inline constexpr const char* MenuUIAssetBundle = "menu_ui";
inline constexpr const char* DefinitionsAssetBundle = "definitions";
inline constexpr const char* LevelDefinitionsAssetBundle = "level_definitions";
inline constexpr const char* LevelPropsAssetBundle = "level_props";
inline constexpr const char* LevelEnvironmentAssetBundle = "level_environment";
inline constexpr const char* LevelCutscenesAssetBundle = "level_cutscenes";
inline constexpr const char* LevelZombiesAssetBundle = "level_zombies";

// Assets in bundles, as "bundle:path"
inline constexpr const char* DailyModeBackgroundsFilePath = "menu_ui:DailyModeDefinitions/Backgrounds/";
// With the name Foo this becomes level_definitions:LevelDefinitions/Foo.
inline constexpr const char* LevelDefinitionPath = "level_definitions:LevelDefinitions/{0}";
// Headers lie in another bundle than the full definitions, so one can be addressed without the
// other.
inline constexpr const char* LevelHeaderPath = "definitions:LevelDefinitions/Headers/{0}";
// Only the end of a name, with neither bundle nor slot.
inline constexpr const char* LevelHeaderDefaultPostfix = "Header";
inline constexpr const char* ZombieSpawnDefinitionFilePath = "level_definitions:ZombieSpawnDefinitions/{0}";
inline constexpr const char* LightingDefinitionFilePath = "level_environment:LevelLightDefinitions/{0}";
inline constexpr const char* WeaponCrateSpawnDefinitionFilePath = "level_definitions:WeaponCrateSpawnDefinitions/{0}";
inline constexpr const char* EventTypeDefinitionFilePath = "definitions:EventTypeDefinitions/{0}";
inline constexpr const char* ProxyZombiesResourceFilePath = "level_zombies:ZombieProxyResources/{0}";
// Here the bundle is a slot too: weapons and Foo give weapons:Foo.
inline constexpr const char* ResourcePrefabFilePath = "{0}:{1}";
inline constexpr const char* ResourceAssetFilePath = "{0}:{1}";
inline constexpr const char* MenuShaderVariants = "shader:MenuShaderVariants";
// Complete as it stands. It shares its folder with ProxyZombiesResourceFilePath, so a move of that
// folder has to change both.
inline constexpr const char* ZombieProxyDefaultFilePath = "level_zombies:ZombieProxyResources/_PZR_Default";

} // namespace Constants
