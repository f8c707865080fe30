#pragma once

#include "content/weapons/WeaponDefinition.h"
#include "engine/objects/Component.h"

#include <string>

/// Rounds for one weapon that lie on the road.
class AmmoPickup : public engine::Component
{
    ENGINE_TYPE(AmmoPickup, engine::Component)

public:
    std::string ToString() const;

    engine::Ref<WeaponDefinition> m_weapon;
    int m_amount = 1;
    std::string m_sound;
    bool m_allowBonusPickup = true;
};
