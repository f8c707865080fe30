#pragma once

#include "weapons/slicing/SlicerEffect.h"

/// Cuts in two whom it kills, unless it is loaded with something that explodes.
class SlicerWeaponComponent : public WeaponComponent
{
    ENGINE_TYPE(SlicerWeaponComponent, WeaponComponent)

public:
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

private:
    engine::Vector3 GetHit(const ZombieBehaviour& zombie) const;
    engine::Vector3 GetSliceUp() const;

    SlicerEffect m_slicerEffect;
    float m_angleVariance = 0.0f; // degrees that a cut may tilt
};
