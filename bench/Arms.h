#pragma once

#include "base/Errors.h"
#include "core/text/StringUtils.h"
#include "engine/physics/BoxCollider.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "profile/skins/WeaponSkinsManager.h"
#include "support/HeldKeys.h"
#include "support/SteppedGame.h"
#include "text/Localisation.h"
#include "text/TextKeys.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"

#include <algorithm>
#include <string>
#include <tuple>
#include <vector>

/// As players know it.
inline std::string NameOf(const WeaponDefinition& weapon)
{
    return Localisation::Translate(StringUtils::Format(Constants::WeaponNameKeyFormat, weapon.m_weaponIndex));
}

/// Those that are asked for by that name, else all that can attack, in the armory's order.
inline Utils::WeaponList WeaponsToTry(const std::vector<std::string>& asked = {})
{
    Utils::WeaponList weapons = Utils::GetWeaponList();
    std::erase_if(weapons, [&](const auto& weapon) {
        return weapon->m_class == WeaponClass::NONE ||
               (!asked.empty() && std::ranges::find(asked, NameOf(*weapon)) == asked.end());
    });
    if (weapons.size() < asked.size())
        throw base::Error("weapons are asked for as players call them, like Postman");
    std::ranges::sort(weapons, {}, [](const auto& weapon) {
        return std::tuple(!weapon->m_equippable, weapon->m_armourySortOrder, weapon->m_weaponIndex);
    });
    return weapons;
}

inline void PlaceMountedGun()
{
    const engine::Vector3 player = SteppedGame::World()->m_playerPhysics->Transform().Position();
    engine::SceneObject* point = engine::SceneObject::Create("Toll bar");
    point->SetTag("FreeAimPoint");
    point->Transform().SetPosition(player + engine::Vector3(0.0f, 1.0f, 3.0f));
    point->AddComponent<engine::BoxCollider>()->SetTrigger(true);
}

/// With that weapon alone, at a level from 0. One that is only ever lent has the pistol behind it.
/// The level's own header says who the dead are, unless another is named.
inline void EnterRunWith(SteppedGame& game, const std::string& level, const WeaponDefinition& weapon,
                         int weaponLevel = 0, int skin = Utils::WithoutSkin, const std::string& header = "")
{
    if (weapon.m_skinsDefinition)
        GameContext::Instance()->WeaponSkinsManager->EquipSkin(weapon, weapon.m_skinsDefinition->GetSkinById(skin));
    const bool isLent = !weapon.m_equippable && weapon.m_class != WeaponClass::NONE;
    game.EnterRun(level, [&] {
        PlayerProfile& profile = SteppedGame::Profile();
        profile.SetValue(ProfileKeys::WeaponLevel(weapon.m_weaponIndex), weaponLevel);
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(0), weapon.Name());
        profile.SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string(isLent ? "Pistol01" : "None"));
        if (!header.empty())
            profile.SetValue(ProfileKeys::RunLevelHeaderSelected, header);
    });
}

/// Once a frame, for as much fire as the weapon in hand gives.
inline void KeepFiring(HeldKeys& keys)
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->EquippedWeapon();
    if (weapon && weapon->FiringType() == WeaponFireType::AUTOMATIC)
        keys.Hold(engine::Key::Space, true);
    else
        keys.Drum(engine::Key::Space, weapon && !weapon->OnCooldown());
}
