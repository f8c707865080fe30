#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

/// Barrels that spin up while the player attacks, and run down afterwards.
class BarrelRotationComponent : public WeaponComponent
{
    ENGINE_TYPE(BarrelRotationComponent, WeaponComponent)

public:
    /// Seconds between rest and full spin as things are now; negative while it runs down.
    float CurrentWindUpTime() const;
    float TimeSpentWindingUp() const { return m_currentSpinPercent * m_windUpTime; }
    float WindDownPercentage() const { return m_currentSpinPercent; }

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    static constexpr float AsTheWindUp = -1.0f;

    engine::Ref<engine::SceneObject> m_barrelTransform; // turns about its z
    float m_minRotationSpeed = 0.0f;                    // degrees a second
    float m_maxRotationSpeed = 1.0f;
    float m_windUpTime = AsTheWindUp; // seconds
    float m_windDownTime = AsTheWindUp;
    float m_reloadWindDownTime = 1.0f;
    engine::Curve m_speedCurve; // share of the speed, over the spin

    float m_currentSpinPercent = 0.0f; // 0 to 1
    float m_currentRotation = 0.0f;    // degrees
};
