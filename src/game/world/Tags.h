/*
 * Gives each tag one spelling in code, so that places which look for the same tag cannot drift
 * apart. The values are views of string literals, valid for the whole run and usable in constant
 * expressions, and being inline they are shared by all files that include them. The text has to
 * agree with what the objects carry; the compiler cannot check that, so a wrong letter shows only
 * as a tag that is not found.
 */
#pragma once

#include <string_view>

/// The tags by which the game finds objects of its scenes.
namespace Constants
{

inline constexpr std::string_view TagGameContext = "GameContext";
inline constexpr std::string_view TagPlayerPhysics = "PlayerPhysics";
// Some tags begin with or contain others, as this one does in ZombieAlert and ZombieBangProp.
// Compare whole texts, never beginnings.
inline constexpr std::string_view TagZombie = "Zombie";
inline constexpr std::string_view TagZombieAlert = "ZombieAlert";
inline constexpr std::string_view TagCompanionPhysics = "CompanionPhysics";
inline constexpr std::string_view TagWeaponCrate = "WeaponCrate";
inline constexpr std::string_view TagWaypoint = "Waypoint";
inline constexpr std::string_view TagMelee = "Melee";
inline constexpr std::string_view TagGlanceable = "Glanceable";
inline constexpr std::string_view TagImpact = "Impact";
inline constexpr std::string_view TagJumpable = "Jumpable";
inline constexpr std::string_view TagJumpOff = "JumpOff";
// The ground tests in Raycasts.cpp go by layer and do not look at this tag.
inline constexpr std::string_view TagGround = "Ground";
inline constexpr std::string_view TagGapJump = "GapJump";
inline constexpr std::string_view TagFreeAimPoint = "FreeAimPoint";
inline constexpr std::string_view TagTerrain = "Terrain";
inline constexpr std::string_view TagDebugMenu = "DebugMenu";
inline constexpr std::string_view TagAmmoPickup = "AmmoPickup";
inline constexpr std::string_view TagSpawnBox = "SpawnBox";
inline constexpr std::string_view TagLightingVolume = "LightingVolume";
inline constexpr std::string_view TagZombieBangProp = "ZombieBangProp";
inline constexpr std::string_view TagPropCluster = "PropCluster";
inline constexpr std::string_view TagPropPool = "PropPool";
// The constant and its text differ by a letter. Correcting the text alone would break the match
// with the scenes.
inline constexpr std::string_view TagNoCollision = "NoCollison"; // as scenes spell it
inline constexpr std::string_view TagLocatorMuzzleFlash = "LocatorMuzzleFlash";
inline constexpr std::string_view TagLocatorBloodSplatter = "LocatorBloodSplatter";
inline constexpr std::string_view TagLocatorTargetHead = "LocatorTargetHead";
inline constexpr std::string_view TagLocatorTargetChest = "LocatorTargetChest";
inline constexpr std::string_view TagLocatorTargetLeftArm = "LocatorTargetLeftArm";
inline constexpr std::string_view TagLocatorTargetRightArm = "LocatorTargetRightArm";
inline constexpr std::string_view TagLocatorTargetLeftLeg = "LocatorTargetLeftLeg";
inline constexpr std::string_view TagLocatorTargetRightLeg = "LocatorTargetRightLeg";
inline constexpr std::string_view TagLocatorCameraAttach = "LocatorCameraAttach";
inline constexpr std::string_view TagWeaponLookatNode = "WeaponLookatNode";
inline constexpr std::string_view TagGrenadeAttach = "GrenadeAttach";
inline constexpr std::string_view TagMainCamera = "MainCamera";
inline constexpr std::string_view TagUIPopupCamera = "UIPopupCamera";
// CanWeaponCrateBeSpawnedAtPos refuses a place when the nearest thing below it carries this tag,
// even if it is ground.
inline constexpr std::string_view TagNoWeaponCrateSpawn = "NoWeaponCrateSpawn";
inline constexpr std::string_view TagDebugManager = "DebugManager";

} // namespace Constants
