#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

/// Shakes the player once, on request, as bomblets go off one after the other.
class ScreenShakeBombletExplosionComponent : public WeaponComponent
{
    ENGINE_TYPE(ScreenShakeBombletExplosionComponent, WeaponComponent)

public:
    void TriggerScreenShake() { isShake = true; }

    void OnEquip() override { Calm(); } // what went off while it was away is over
    void OnUnequip() override;

protected:
    void OnStart() override { maxShakeTime = m_curve.Duration(); }
    void OnUpdate() override;

private:
    void Calm();

    engine::Curve m_curve; // the level over seconds

    bool isShake = false;
    float shakeTime = 0.0f; // seconds
    float maxShakeTime = 1.0f;
};
