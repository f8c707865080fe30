#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

/// The longer the trigger is held, the harder the weapon shakes the player. The level that it reached stays until it
/// fires again or is put away.
class ScreenShakeComponent : public WeaponComponent
{
    ENGINE_TYPE(ScreenShakeComponent, WeaponComponent)

public:
    void WeaponAction(bool) override { m_weaponActive = true; }
    void ActionReleased() override;
    void OnPutAwayWeapon() override;
    void OnUnequip() override;

protected:
    void OnUpdate() override;

private:
    float m_minShake = 1.0f;
    float m_maxShake = 1.0f;
    float m_transitionTime = 1.0f; // seconds from one to the other
    engine::Curve m_curve;         // over the share of them

    float m_currentShakePercent = 0.0f; // 0 to 1
    bool m_weaponActive = false;
};
