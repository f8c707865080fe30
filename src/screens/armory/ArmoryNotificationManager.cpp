/*
 * Decides from the profile's levels whether a weapon or companion gets a badge. Both checks run
 * alike: they rule out levels that cannot rise, then improvements that were already seen or are
 * not wanted, and only then ask whether the next step is possible. Nothing is written here, so a
 * badge stays until other code records the level as viewed.
 */
#include "screens/armory/ArmoryNotificationManager.h"

#include "companions/CompanionQueries.h"
#include "content/companions/CompanionDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/Constants.h"
#include "weapons/WeaponLevelDefinition.h"

bool ArmoryNotificationManager::ShouldShowWeaponNotification(const WeaponDefinition& weaponDef,
                                                             const PlayerProfile& playerProfile, bool buildOnly)
{
    const int index = weaponDef.m_weaponIndex;
    const int level = playerProfile.GetValue(ProfileKeys::WeaponLevel(index));
    // With five levels the last is 4, so level 4 stops here; this also keeps level + 1 below the
    // count further down.
    if (level == Constants::WeaponLevelLocked || weaponDef.m_class == WeaponClass::WRAITHBANE ||
        level >= weaponDef.NumWeaponLevels() - 1)
        return false;
    const int viewed = playerProfile.GetValue(ProfileKeys::NotificationWeaponLastUpgradableLevelViewed(index));
    // Below zero the weapon is not built, and neither test applies. At level 2, a viewed level of
    // 2 hides the badge and 1 lets it through.
    if (level >= 0 && (buildOnly || viewed >= level))
        return false;
    const ProgressionCondition* next = weaponDef.GetWeaponLevel(level + 1).UnlockCriteria();
    // A level without criteria gives no badge.
    return next && next->IsComplete();
}

bool ArmoryNotificationManager::ShouldShowCompanionNotification(const CompanionDefinition& companionDef,
                                                                const PlayerProfile& playerProfile, bool buildOnly)
{
    const int index = companionDef.m_companionIndex;
    const int level = Utils::GetCompanionLevel(index, false);
    if (level == Constants::CompanionLevelLocked || level == Constants::CompanionLevelUnlocked ||
        level >= companionDef.NumCompanionLevels() - 1)
        return false;
    const int viewed = playerProfile.GetValue(ProfileKeys::NotificationCompanionLastUpgradableLevelViewed(index));
    if (level >= 0 && (buildOnly || viewed >= level))
        return false;
    return Utils::CanTrainCompanion(companionDef);
}
