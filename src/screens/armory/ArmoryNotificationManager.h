#pragma once

class CompanionDefinition;
class PlayerProfile;
class WeaponDefinition;

/// Whether a weapon or companion deserves a badge: it can be built, or improved and the player has not seen that at
/// this level. With `buildOnly` improvements do not count.
class ArmoryNotificationManager
{
public:
    static bool ShouldShowWeaponNotification(const WeaponDefinition& weaponDef, const PlayerProfile& playerProfile,
                                             bool buildOnly = false);
    /// Never for one that waits to be adopted.
    static bool ShouldShowCompanionNotification(const CompanionDefinition& companionDef,
                                                const PlayerProfile& playerProfile, bool buildOnly = false);
};
