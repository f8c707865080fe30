#pragma once

#include "engine/maths/Curve.h"
#include "weapons/WeaponComponent.h"

class ScanningEmissionMeshIdentifier;

/// With each shot a band of light runs along the weapon.
class EmissionGlowComponent : public WeaponComponent
{
    ENGINE_TYPE(EmissionGlowComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;
    void OnUnequip() override { EndGlow(); }

protected:
    void OnDestroy() override { EndGlow(); }

private:
    engine::Routine Glow();
    void EndGlow();
    void MoveBand(float displacement) const;

    engine::Curve m_colorEmissionAnimationCurve; // where the band is, over the share of the duration
    float m_colorEmissionDuration = 0.0f;        // seconds
    float m_resetDisplacementValue = -5.0f;      // off the weapon
    float m_waveFrequency = 1.4f;                // higher: a narrower band

    engine::RoutineHandle m_currentCoroutine;
    engine::Ref<ScanningEmissionMeshIdentifier> m_meshIdentifier;
};
