#pragma once

#include "weapons/WeaponComponent.h"

class AmmoComponentContinuous;
class ParticlePlayer;

/// A shield that stands while the trigger is held, and drains the weapon meanwhile. Other components do the harm.
class ElectricShieldComponent : public WeaponComponent
{
    ENGINE_TYPE(ElectricShieldComponent, WeaponComponent)

public:
    void WeaponAction(bool triggerHeld) override;
    void OnEquip() override;
    void ActionReleased() override;
    void OnUnequip() override;

private:
    void StopEffect() const;
    void UpdateAmmoHUD() const;

    float m_ammoConsumptionMultiplier = 1.0f;
    engine::Ref<ParticlePlayer> m_particlePlayer;
    float m_cameraShakeLevel = 0.25f; // while it is in hand

    bool m_triggerHeld = false;
    engine::Ref<AmmoComponentContinuous> m_ammoComponent;
};
