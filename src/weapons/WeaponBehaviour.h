#pragma once

#include "base/StandIn.h"
#include "content/weapons/WeaponDefinition.h"

/// A weapon in the player's hands or on their back. It does nothing yet.
STAND_IN class WeaponBehaviour
{
public:
    const WeaponDefinition* Definition() const { return m_definition.get(); }

    engine::Ref<const WeaponDefinition> m_definition;
};
