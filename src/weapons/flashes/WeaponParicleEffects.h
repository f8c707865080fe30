#pragma once

#include "weapons/WeaponComponent.h"

#include <vector>

class DataSwapComponent;
class ParticlePlayer;
class ParticlePlayerAutomatic;
class WindUpComponent;

/// Puffs that play once and streams that run for a while. Its kinds say when.
class WeaponParicleEffects : public WeaponComponent
{
    ENGINE_TYPE(WeaponParicleEffects, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    /// The puffs play again; streams that run go on.
    void StartEffects();
    void EndEffects();
    void OnDestroy() override;

private:
    std::vector<engine::Ref<ParticlePlayer>> m_oneOffParticles;
    std::vector<engine::Ref<ParticlePlayerAutomatic>> m_automaticParticleSystems;
    bool m_attachParticlesToParent = true; // puffs hang where the muzzle's flashes do
    bool m_automaticFiring = false;
};

/// With each shot, until the trigger is released.
class OnFireParticleComponent : public WeaponParicleEffects
{
    ENGINE_TYPE_PLAIN(OnFireParticleComponent, WeaponParicleEffects)

public:
    void WeaponAction(bool) override { StartEffects(); }
    void ActionReleased() override { EndEffects(); }
    /// The weapon will not hear of the trigger again.
    void OnUnequip() override { EndEffects(); }
};

/// Only in one of the two modes of a weapon that has them.
class OnModeFireParticleComponent : public OnFireParticleComponent
{
    ENGINE_TYPE_PLAIN(OnModeFireParticleComponent, OnFireParticleComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void WeaponAction(bool triggerHeld) override;

protected:
    virtual bool IsValidMode() const = 0;
    bool IsSwapped() const;

private:
    engine::Ref<DataSwapComponent> m_dataSwapAbility;
};

class OnPrimaryFireParticleComponent : public OnModeFireParticleComponent
{
    ENGINE_TYPE_PLAIN(OnPrimaryFireParticleComponent, OnModeFireParticleComponent)

protected:
    bool IsValidMode() const override { return !IsSwapped(); }
};

class OnSecondaryFireParticleComponent : public OnModeFireParticleComponent
{
    ENGINE_TYPE_PLAIN(OnSecondaryFireParticleComponent, OnModeFireParticleComponent)

protected:
    bool IsValidMode() const override { return IsSwapped(); }
};

/// While the weapon is driven up to speed, and kept there.
class OnWindUpParticleComponent : public WeaponParicleEffects
{
    ENGINE_TYPE(OnWindUpParticleComponent, WeaponParicleEffects)

protected:
    void OnUpdate() override;

private:
    engine::Ref<WindUpComponent> m_windUpComponent;
    bool m_active = false;
};
