/*
 * Answers short questions about the run and the weapons from the profile, the current event and
 * the definitions. It keeps no state of its own, so an answer holds for the moment of the call.
 */
#include "screens/equip/Loadout.h"

#include "base/Text.h"
#include "content/weapons/WeaponDefinition.h"
#include "game/GameContext.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/UIManager.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>

bool Loadout::IsEventRun()
{
    return Game::Profile().GetCurrentGameMode() == GameMode::Event;
}

const EventWeaponLoadout* Loadout::EventWeapons()
{
    // The result points into the stage's own data, so ask again rather than keep it.
    return EventWeaponLoadout::UsingEventWeaponLoadout() ? &Game::Events().GetNextEventStage()->m_weaponLoadout
                                                         : nullptr;
}

bool Loadout::Owns(const WeaponDefinition& weapon)
{
    return Utils::GetWeaponCurrentLevel(weapon, false) >= 0;
}

bool Loadout::ExcludeEachOther(const WeaponDefinition& weapon, const WeaponDefinition& other)
{
    // One weapon with the flag is enough to let the pair through. The order of the two makes no
    // difference.
    return weapon.m_class == other.m_class && !weapon.m_canEquipWithOthersOfClass && !other.m_canEquipWithOthersOfClass;
}

std::string Loadout::BoostIcon(AmmoType ammo)
{
    if (ammo == AmmoType::STANDARD)
        return {};
    // Both explosive kinds share one icon.
    const AmmoType shown = ammo == AmmoType::EXPLOSIVE_SHOTGUN ? AmmoType::EXPLOSIVE : ammo;
    return " <img=boost_" + base::ToLowerAscii(base::EnumToText(shown)) + "/>";
}

void Loadout::OpenDetails(const WeaponDefinition& weapon)
{
    // Stored and flushed before the trigger, so that what opens can find the weapon.
    Game::Profile().SetValue(ProfileKeys::UIArmorySelectedWeapon, weapon.m_weaponIndex);
    Game::Profile().Flush();
    GameContext::Instance()->UIManager->Trigger("WeaponOnClick");
}

float Loadout::ShareOf(int progress, int target)
{
    // 3 of 12 gives 0.25, and 15 of 12 is cut to 1. A target of 0 is caught first, so nothing is
    // divided by it.
    return target > 0 ? std::clamp(static_cast<float>(progress) / static_cast<float>(target), 0.0f, 1.0f) : 1.0f;
}
