/*
 * Writes a weapon's level, or its locked or build state, and fills the bar towards the next level.
 * Init picks one of three ways: no text for a hidden class, the event's level for a trial weapon,
 * else the forced or the player's level. The first two return before ShowBar and leave the bar as
 * it was.
 */
#include "screens/armory/weapons/WeaponLevelUI.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventWeaponLoadout.h"
#include "screens/equip/Loadout.h"
#include "text/LocaliseTextExtensions.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"

void WeaponLevelUI::Describe(engine::TypeBuilder<WeaponLevelUI>& type)
{
    type.Field("m_partsNeededBarBorder", &WeaponLevelUI::m_partsNeededBarBorder)
        .Field("m_partsNeededBar", &WeaponLevelUI::m_partsNeededBar)
        .Field("m_leveltext", &WeaponLevelUI::m_leveltext)
        .Field("m_numberOnly", &WeaponLevelUI::m_numberOnly);
}

void WeaponLevelUI::Init(const WeaponDefinition& weapon, bool isTrialWeapon) const
{
    const bool hasLevels = !Utils::IsHiddenWeaponClass(weapon.m_class);
    m_leveltext->GetObject()->SetActive(hasLevels);
    if (!hasLevels)
        return;
    if (isTrialWeapon)
        return InitTrialWeapon();

    const int level = ForcedLevel.value_or(Utils::GetWeaponCurrentLevel(weapon, false));
    // Levels count from zero: with 10 of them, level 9 is the last.
    const bool isMax = level == weapon.NumWeaponLevels() - 1;
    const bool isLocked = level <= Constants::WeaponLevelLocked;
    // The offset is for display only, so it's added after the comparisons: level 3 with an offset
    // of 10 reads 13. Below zero there's no number to show.
    if (level >= 0)
        SetLevelText(level + weapon.m_weaponPowerLevelOffset, isMax);
    else
        LocaliseTextExtensions::SetText(m_leveltext, isLocked ? "WEAPON_LOCKED" : "WEAPON_BUILD");
    // At the last level the border goes as well, while a locked weapon keeps it around an empty
    // bar.
    if (isMax || isLocked)
        ShowBar(!isMax, 0.0f);
    else
        ShowBar(true,
                Loadout::ShareOf(Utils::GetWeaponProgression(weapon, true), Utils::GetWeaponTarget(weapon, true)));
}

void WeaponLevelUI::InitTrialWeapon() const
{
    SetLevelText(EventWeaponLoadout::GetWeaponLevel(), false);
}

void WeaponLevelUI::SetLevelText(int level, bool isMax) const
{
    // The last level gets its worded text even on a card that otherwise shows the bare number.
    if (m_numberOnly && !isMax)
        LocaliseTextExtensions::SetText(m_leveltext, std::to_string(level));
    else
        LocaliseTextExtensions::SetText(m_leveltext, isMax ? "WEAPON_LEVEL_NUM_MAX" : "WEAPON_LEVEL_NUM", {level});
}

void WeaponLevelUI::ShowBar(bool hasBorder, float fill) const
{
    if (m_partsNeededBarBorder)
        m_partsNeededBarBorder->SetActive(hasBorder);
    if (m_partsNeededBar)
        m_partsNeededBar->SetFillAmount(fill);
}
