#pragma once

#include "weapons/abilities/SecondaryFireComponent.h"
#include "weapons/abilities/SpecialAttackVariants.h"
#include "weapons/abilities/WhipAbilityData.h"
#include "zombies/DamageInfo.h"

/// Lashes everything in a box before the player. It costs rounds from the clip, or one of its own charges, which
/// ammunition brings back.
class WhipAbilityComponent : public SecondaryFireComponent
{
    ENGINE_TYPE(WhipAbilityComponent, SecondaryFireComponent)

public:
    bool UsesRegularAmmo() const { return m_regularAmmoUsed > 0 || m_useRemainingClip; }
    bool IsWhipping() const { return m_whipping; }
    const WhipAbilityData& Data() const { return DataAs<WhipAbilityData>(); }

    float Duration() const override { return m_whipDuration; }
    bool SecondaryFireAvailable() override;
    void TriggerSecondaryFire() override;
    using Super::RefreshHUD;
    void RefreshHUD(bool active) override;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void OnEquip() override;
    void ReloadStart() override { m_reloading = true; }
    void ReloadFinished() override;
    bool CanTriggerWeapon(bool) override { return !m_whipping; }
    void OnUnequip() override;
    void OnAmmoCollected() override;

protected:
    void OnDisable() override { m_whipping = false; }

private:
    static constexpr float NeverHits = -1.0f;

    void Pay();
    engine::Routine DelayTriggerDamage(float delay);
    void ApplyDamage();
    /// Whether that killed it.
    bool DamageZombie(engine::SceneObject& target);

    float m_damageDelay = NeverHits;   // seconds from the press to the hit
    float m_whipDuration = NoDuration; // seconds in which the weapon cannot fire
    int m_animationCount = 3;
    int m_whipAmmoCount = 1;   // own charges, when it is full
    int m_regularAmmoUsed = 0; // 0: it spends those
    bool m_useRemainingClip = false;
    /// They take part in its hits as a weapon's do in a shot. Not on the model's root, where they are the weapon's.
    std::vector<engine::Ref<WeaponComponent>> m_weaponComponents;

    SpecialAttackVariants m_variants;
    int m_currentAmmoCount = 0;
    WeaponTargets targets;
    DamageInfo m_damageInfo;
    bool m_whipping = false;
    bool m_reloading = false;
};
