#pragma once

#include "base/Enum.h"

#include <cstdint>

enum class WeaponClass : int32_t
{
    NONE,
    ASSAULT_RIFLE,
    PISTOL,
    SHOTGUN,
    SMG,
    RIFLE,
    SPECIAL,
    MOUNTED,
    BOW,
    MOTORIZED,
    WRAITHBANE,
    NUM_CLASSES,
};
ENUM_NAMES(WeaponClass, NONE, ASSAULT_RIFLE, PISTOL, SHOTGUN, SMG, RIFLE, SPECIAL, MOUNTED, BOW, MOTORIZED, WRAITHBANE,
           NUM_CLASSES)

/// Whatever applies is a melee weapon.
enum class WeaponSpecialClass : int32_t
{
    NOT_APPLICABLE,
    ENGINE_MELEE,
    IMPACT_MELEE,
};
ENUM_NAMES(WeaponSpecialClass, NOT_APPLICABLE, ENGINE_MELEE, IMPACT_MELEE)

enum class WeaponWeight : int32_t
{
    NONE,
    NORMAL,
    LIGHT,
    HEAVY,
};
ENUM_NAMES(WeaponWeight, NONE, NORMAL, LIGHT, HEAVY)

enum class WeaponFireType : int32_t
{
    SINGLE,
    BURST,
    AUTOMATIC,
};
ENUM_NAMES(WeaponFireType, SINGLE, BURST, AUTOMATIC)

/// When a shot leaves the weapon.
enum class WeaponFireCondition : int32_t
{
    OnInput,
    OnAnimation, // at the fire event of the weapon's animation
};
ENUM_NAMES(WeaponFireCondition, OnInput, OnAnimation)

/// How a new player finds a weapon. The profile stores it as a level, three lower.
enum class WeaponInitialOwnState : int32_t
{
    UNDISCOVERED,
    LOCKED,
    UNLOCKED,
    OWNED,
};
ENUM_NAMES(WeaponInitialOwnState, UNDISCOVERED, LOCKED, UNLOCKED, OWNED)

/// Where a weapon or companion is obtained.
enum class ContentSource : int32_t
{
    Chapter,
    VIP,
    Event,
    DailyCarnage,
    SideStory,
    DailyMission,
};
ENUM_NAMES(ContentSource, Chapter, VIP, Event, DailyCarnage, SideStory, DailyMission)
