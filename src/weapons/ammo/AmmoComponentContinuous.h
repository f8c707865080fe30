#pragma once

#include "weapons/ammo/AmmoComponent.h"

#include <functional>

/// A tank that runs dry while the trigger is held: one unit a second.
class AmmoComponentContinuous : public AmmoComponent
{
    ENGINE_TYPE_PLAIN(AmmoComponentContinuous, AmmoComponent)

public:
    int AmmoCount() const override;
    void SetAmmoCount(int ammo) override { m_ammo = static_cast<float>(ammo); }
    float AmmoExcact() const override { return m_ammo; }
    void SetAmmoExcact(float ammo) override;
    void UpdateFromComponent(const AmmoComponent& other) override;
    void RefreshHUDAmmo() override;

    float AmmoConsumptionMultiplier() const { return m_ammoConsumptionMultiplier; }
    void SetAmmoConsumptionMultiplier(float multiplier) { m_ammoConsumptionMultiplier = multiplier; }

    void WeaponAction(bool) override { m_active = true; }
    void ActionReleased() override { m_active = false; }
    /// The weapon will not hear of the trigger again.
    void OnUnequip() override { ActionReleased(); }
    bool CanTriggerWeapon(bool) override { return m_ammo > 0.0f; }

    /// For what else shows how full it is.
    std::function<void()> RefreshAmmoHandler;

protected:
    void OnUpdate() override;

private:
    float m_ammo = 0.0f;
    float m_ammoConsumptionMultiplier = 1.0f;
    bool m_active = false;
};
