#pragma once

#include "weapons/flashes/MuzzleFlashComponent.h"

/// A second flash, for special rounds or an attached launcher. Those who load them say which one it is.
class DualMuzzleFlashComponent : public MuzzleFlashComponent
{
    ENGINE_TYPE(DualMuzzleFlashComponent, MuzzleFlashComponent)

public:
    void LoadMuzzleEffect() override;
    void TriggerMuzzleFlash() override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

    bool FireSecondary = false;

protected:
    void LoadSecondary();

    engine::Ref<engine::SceneObject> m_secondaryMuzzleEffect;
    engine::Ref<ParticlePlayer> m_secondaryParticlePlayer;
};

/// The second flash belongs to the weapon's other firing mode.
class DualMuzzleFlashDataSwapComponent : public DualMuzzleFlashComponent
{
    ENGINE_TYPE_PLAIN(DualMuzzleFlashDataSwapComponent, DualMuzzleFlashComponent)

public:
    void LoadMuzzleEffect() override;
    void OnModeSwapped(bool swapped) override;
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
};
