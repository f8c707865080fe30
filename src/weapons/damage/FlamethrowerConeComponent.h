#pragma once

#include "weapons/damage/StunningComponent.h"

/// Scorches and stuns whom it hits. How far the flame reaches is up to the weapon's targeter.
class FlamethrowerConeComponent : public StunningComponent
{
    ENGINE_TYPE_PLAIN(FlamethrowerConeComponent, StunningComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;
};
