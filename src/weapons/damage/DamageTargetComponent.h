#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"
#include "zombies/DamageInfo.h"

#include <cstdint>

struct DamageTargetData;
class Explosion;
class ProjectileBehaviour;

/// Turns a hit into damage: fills in the record of the hit, lets all components of the weapon change it, and hands it
/// to whoever hurts zombies.
class DamageTargetComponent : public WeaponComponent
{
    ENGINE_TYPE(DamageTargetComponent, WeaponComponent)

public:
    enum class TriggerState : int32_t
    {
        OnTargetSelected, // the shot itself hits
        ManualTrigger,    // what it fires does, later
    };
    ENUM_NAMES_IN_CLASS(TriggerState, OnTargetSelected, ManualTrigger)

    TriggerState DamageTriggerState() const { return m_triggerState; }
    void SetDamageTriggerState(TriggerState state) { m_triggerState = state; }
    int Damage() const;     // of one hit
    float Duration() const; // seconds over which it is spread; −1: at once
    /// To the first target.
    float GetTotalDamageForNextShot() const;

    // One hit on the target in this place of the shot's list. They tell whether it killed a zombie.

    virtual bool DamageZombie(engine::SceneObject* target, int targetIndex);
    bool DamageZombie(engine::SceneObject* target, int targetIndex, engine::Ref<ProjectileBehaviour> projectile);
    bool DamageZombie(engine::SceneObject* target, int targetIndex, float damage,
                      engine::Ref<ProjectileBehaviour> projectile = nullptr);

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;

private:
    const DamageTargetData& Data() const;
    void BeginHit(float damage, engine::Ref<ProjectileBehaviour> projectile);
    /// Ammunition that explodes where it hits does the damage then. True when nothing is left for the hit itself.
    bool CreateImpactEffect(engine::SceneObject& target);
    const Explosion* ImpactExplosion() const;
    void DelayDamage();

    DamageInfo m_damageInfo; // of the latest hit
    TriggerState m_triggerState = TriggerState::OnTargetSelected;
    bool m_hasCollateralKnockbackDamage = false; // those who are thrown hurt others
};
