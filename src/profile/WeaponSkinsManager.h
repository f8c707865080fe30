#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"
#include "profile/WeaponSkinsDefinition.h"

#include <vector>

class WeaponDefinition;

/// The skins that the player has. There are none to get yet.
STAND_IN class WeaponSkinsManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(WeaponSkinsManager, engine::Component)

public:
    std::vector<const WeaponSkinsDefinition::WeaponSkinData*> GetSkinsForWeapon(const WeaponDefinition&) const
    {
        return {};
    }
    std::vector<int> GetOwnedSkinsForWeapon(const WeaponDefinition&) const { return {}; }
    /// −1 for none.
    int GetEquippedWeaponSkin(const WeaponDefinition&) const { return -1; }
};
