#pragma once

#include "engine/objects/Component.h"

/// No crate stands within this object, as wide and deep as it is scaled.
class WeaponCrateSpawnVoid : public engine::Component
{
    ENGINE_TYPE_PLAIN(WeaponCrateSpawnVoid, engine::Component)
};
