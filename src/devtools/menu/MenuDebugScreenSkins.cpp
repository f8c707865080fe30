/*
 * Gives the player all weapon skins, takes them away, and writes a report of both the owned skins
 * and those still to be unlocked. Granting goes through the skins manager, while removal writes
 * straight to the profile's keys for each weapon. The report joins two texts, built from the
 * manager's lists after the missions have been updated.
 */
#include "content/weapons/WeaponDefinition.h"
#include "devtools/menu/DebugTexts.h"
#include "devtools/menu/MenuDebugScreen.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

namespace
{

WeaponSkinsManager& Skins()
{
    return *GameContext::Instance()->WeaponSkinsManager;
}

std::string OwnedSkins()
{
    std::string text = "Owned:";
    for (const auto& [weapon, skin] : Skins().GetOwnedSkins())
        text += StringUtils::Format("\n\t{0} ID {1} - {2} ID {3}", weapon->Name(), weapon->m_weaponIndex, skin->m_name,
                                    skin->m_id);
    return text;
}

/// Of weapons that the player has; how far each mission is.
std::string SkinsToUnlock()
{
    const WeaponDefinition* last = nullptr;
    std::string text = "\nUnlocking:";
    for (const auto& [weapon, skin] : Skins().GetAllSkins())
    {
        // A level below zero marks a weapon that the player lacks. Skins already owned are left
        // out too, since OwnedSkins lists them.
        if (Utils::GetWeaponCurrentLevel(*weapon, false) < 0 ||
            std::ranges::count(Skins().GetOwnedSkinsForWeapon(*weapon), skin->m_id) > 0)
            continue;
        // Writes the weapon's heading only when the weapon differs from the previous one listed,
        // so the skins of one weapon must follow each other in the list.
        if (std::exchange(last, weapon) != weapon)
            text += StringUtils::Format("\n\t{0} ID {1}", weapon->Name(), weapon->m_weaponIndex);
        const WeaponSkinUnlockCondition& mission = skin->m_unlockCondition;
        // Progress counts from where the mission began: a start of 40, a current value of 55 and a
        // goal of 50 show as 15/50.
        text += StringUtils::Format("\n\t\t{0} ID {1} - {2} {3}/{4}", skin->m_name, skin->m_id,
                                    base::EnumToText(mission.m_type),
                                    mission.GetCurrentValue(*weapon) - mission.m_startValue, mission.m_paramY);
    }
    return text;
}

} // namespace

void MenuDebugScreen::OnUnlockAllSkinsClicked()
{
    for (const auto& [weapon, skin] : Skins().GetAllSkins())
        Skins().AddSkinToOwned(*weapon, *skin);
}

void MenuDebugScreen::OnRemoveAllSkinsClicked()
{
    for (const auto& weapon : Utils::GetWeaponList())
    {
        if (!weapon->m_skinsDefinition)
            continue;
        m_playerProfile->SetValue(ProfileKeys::RunWeaponSkin(weapon->m_weaponIndex), -1);
        m_playerProfile->SetValue(ProfileKeys::WeaponSkins(weapon->m_weaponIndex), "");
    }
}

void MenuDebugScreen::UpdateSkinsInfoPanel()
{
    // Must come first, so that the progress below is current.
    Skins().UpdateUnlockMissions(true);
    DebugTexts::Show(m_skinsInfo, OwnedSkins() + SkinsToUnlock());
}
