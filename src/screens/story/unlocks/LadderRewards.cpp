/*
 * Hands out three kinds of ladder reward. Weapons and companions are raised in level, and then an
 * armory event tells listeners about the new level, so the change must come before the event. Ammo
 * takes another way: it is wrapped as a prize and passed to the reveal popup's flow. The indices
 * must name existing definitions, as the results are dereferenced unchecked.
 */
#include "screens/story/unlocks/LadderRewards.h"

#include "companions/CompanionQueries.h"
#include "content/economy/GachaAmmoDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "presentation/sound/Audio.h"
#include "profile/ArmoryEvents.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/ItemKinds.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "weapons/WeaponQueries.h"

namespace
{

constexpr int LevelsToAdopt = 2; // from locked

} // namespace

void LadderRewards::BuildWeapon(int weaponIndex)
{
    PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    const WeaponDefinition& weapon = *Utils::GetWeaponDefinition(weaponIndex);
    // The profile is written and flushed first, because the level read further down, the event and
    // the cloud save all have to see the raised value.
    profile.IncrementValue(ProfileKeys::WeaponLevel(weaponIndex), 1, IncrementContext::NotRelevant);
    profile.Flush();
    Audio::PlaySoundEvent(Audio::WeaponBuildButtonPush);
    const int level = Utils::GetWeaponCurrentLevel(weapon, true);
    ArmoryEvents::OnWeaponUpgraded.Raise(weapon, &weapon.GetWeaponLevel(level), level);
    CloudSaveManager::Save();
    // Leaves the new weapon as the one selected in the armory.
    profile.SetValue(ProfileKeys::UIArmorySelectedWeapon, weaponIndex);
}

void LadderRewards::AdoptCompanion(int companionIndex, CompanionNameHelper& nameHelper)
{
    const CompanionDefinition& companion = *Utils::GetCompanionDefinition(companionIndex);
    // The name popup is prepared while the companion still has its old level; the caller opens it
    // afterwards.
    nameHelper.PrepEditNamePopup(companion);
    nameHelper.IncrementLevel(companion, LevelsToAdopt);
    ArmoryEvents::OnCompanionUpgraded.Raise(companion, Utils::GetCompanionLevel(companionIndex, false));
}

void LadderRewards::ShowAmmo(int ammoIndex)
{
    const GachaAmmoDefinition& ammo = GameContext::Instance()->GachaManager->GetAmmoByIndex(ammoIndex);
    // Only the weapon class and the prize type are filled in, the type converted from the ammo's
    // own; the prize's other fields keep their defaults.
    Prize prize;
    prize.m_weaponClass = ammo.m_weaponClass;
    prize.m_type = Utils::ConvertAmmoTypeToPrizeType(ammo.m_ammoType);
    GenericRewardRevealPopup::LaunchPrizeFlow(prize, false, IncrementContext::NotRelevant);
}
