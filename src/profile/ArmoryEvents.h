#pragma once

#include "engine/events/Event.h"

#include <string>

class CompanionDefinition;
class WeaponDefinition;
class WeaponLevelDefinition;

/// What the profile and the armory's screens tell each other. The screens offer the same under their own names.
struct ArmoryEvents
{
    /// A weapon was built or upgraded: its level's definition, if it has one, and the level.
    static inline engine::Event<const WeaponDefinition&, const WeaponLevelDefinition*, int> OnWeaponUpgraded;
    /// A companion was adopted or trained: its new level.
    static inline engine::Event<const CompanionDefinition&, int> OnCompanionUpgraded;

    // The companion that was adopted last, for the popup that presents it: its name and index.
    static inline std::string CompanionUnlockID;
    static inline int CompanionUnlockIndexID = 0;
};
