#pragma once

#include "weapons/glows/HeatGlows.h"

namespace engine
{
class Animator;
class ParticleSystem;
} // namespace engine
class CustomSecondaryFireAudioComponent;
class DataSwapForSpecialAbilityComponent;
class GhostGlow;
class PerforatorComponent;
class ShotImpactComponent;

/// Heat as a reward: past a threshold the weapon's special ability goes off, and its shots wound and strike the scenery
/// until it has cooled. That goes on on the player's back, and the HUD shows it.
class HeatingGlowContinuousComponentWithExtras : public HeatingGlowContinuousComponent
{
    ENGINE_TYPE(HeatingGlowContinuousComponentWithExtras, HeatingGlowContinuousComponent)

public:
    bool OverHeated() const { return m_overHeated; }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void OnUnequip() override;

protected:
    void OnUpdate() override;

private:
    void ManageOverheat();
    void ShowExtras() const;
    void ShowOnHUD() const;
    void EnableOverheat(bool on);
    void EnableHits(bool on) const;
    void Announce(bool on) const;
    void PlayLoop(bool on) const;
    static engine::Routine CoolWhileHolstered(engine::Ref<HeatingGlowContinuousComponentWithExtras> self);

    // Each may be missing.
    engine::Ref<GhostGlow> m_ghostGlow;
    engine::Ref<DataSwapForSpecialAbilityComponent> m_dataSwapForSpecialAbilityComponent;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::ParticleSystem> m_particleEmitter;
    engine::Ref<ShotImpactComponent> m_shotImpactComponent;
    engine::Ref<PerforatorComponent> m_perforatorComponent;
    engine::Ref<CustomSecondaryFireAudioComponent> m_secondaryFireAudioComponent;

    int m_animatorLayer = 0;
    float m_maxParticleEmissionRate = 100.0f; // a second
    float m_maxLevelThreshold = 0.0f;         // heat, at the weapon's highest level
    float m_minLevelThreshold = 0.0f;

    int m_weaponSlotIndex = 0;
    float m_threshold = 0.0f;
    bool m_overHeated = false;
    engine::RoutineHandle m_cooling;
};
