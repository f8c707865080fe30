#pragma once

#include "base/StandIn.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/objects/Component.h"

/// The kinds of special ammunition of a class of weapons. It has no rows yet.
STAND_IN class SpecialAmmoCountUI : public engine::Component
{
    ENGINE_TYPE_PLAIN(SpecialAmmoCountUI, engine::Component)

public:
    void Init([[maybe_unused]] WeaponClass weaponType, [[maybe_unused]] int weaponIndex) {}
};
