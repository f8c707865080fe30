#pragma once

#include "content/weapons/WeaponDefinition.h"
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"
#include "utils/timing/Timers.h"
#include "weapons/WeaponComponent.h"

#include <string>
#include <vector>

namespace engine
{
class Animator;
}
class Ammo;
class AmmoComponent;
class AmmoRechargeComponent;
class PlayerAttack;
class PlayerCollisionHandler;
class PlayerMovement;
class SecondaryFireComponent;
class WeaponLookat;
class ZombieManager;

/// One weapon that the player has in a run: a definition at one of its levels, bound to a model. What it can do lies in
/// its components; this runs the shots and the waits between them, and passes on what happens.
///
/// PlayerAttack makes and keeps the weapons of a run.
class WeaponBehaviour final : public engine::Object
{
public:
    static constexpr int NoSlot = -1; // bare hands and what crates lend

    /// Slots are those of the profile: 0 is the primary weapon, 1 the secondary.
    WeaponBehaviour(const WeaponDefinition& definition, engine::SceneObject& model, engine::Ref<::Ammo> ammo,
                    int weaponSlotIndex);

    static const engine::Type& StaticType();
    const engine::Type& GetType() const override { return StaticType(); }
    const std::string& Name() const override { return m_name; }
    void SetName(std::string name) override { m_name = std::move(name); }

    const WeaponDefinition& Definition() const { return *m_weaponDefinition; }
    const WeaponLevelDefinition& LevelDefinition() const { return *m_weaponLevelDefinition; }
    int WeaponLevel() const { return m_weaponLevel; }
    int WeaponSlotIndex() const { return m_weaponSlotIndex; }
    WeaponFireType FiringType() const { return m_firingType; }
    AmmoType PermanentSpecialAmmo() const { return m_permanentSpecialAmmo; }
    /// For weapons with two ways of firing. The components are the caller's business.
    void SetMode(WeaponFireType firingType, const WeaponLevelDefinition& level, AmmoType permanentSpecialAmmo);

    // Components. What a modification changes during a walk counts from the next position on.

    /// In the order in which they are told. To be changed only by what builds the weapon.
    std::vector<engine::Ref<WeaponComponent>>& WeaponComponents() { return m_weaponComponents; }
    const std::vector<engine::Ref<WeaponComponent>>& WeaponComponents() const { return m_weaponComponents; }
    void InitComponents();
    /// Also one of a derived kind, and also one that is on the model but not in the list.
    template <typename T>
    T* GetComponent() const
    {
        return WeaponModel ? WeaponModel->GetComponent<T>() : nullptr;
    }
    /// Only of exactly this kind, and in the list.
    template <typename T>
    bool HasComponent() const
    {
        return HasComponent(T::StaticType());
    }
    bool HasComponent(const engine::Type& kind) const;
    // Each may be missing.
    ::AmmoComponent* AmmoComponent() const { return m_ammoComponent.get(); }
    ::AmmoRechargeComponent* AmmoRechargeComponent() const { return m_ammoRechargeComponent.get(); }
    SecondaryFireComponent* SecondaryFireWeaponComponent() const { return m_secondaryFireWeaponComponent.get(); }

    // The player

    /// Whether they ask to fire, be it possible or not.
    bool AttackInputDown() const;
    /// Metres along the run; negative behind them.
    float DistanceAhead(const engine::SceneObject& target) const;

    // Shots

    /// Only the weapon in hand gets this, each frame.
    void UpdateTimers();
    /// Fires one shot. Whoever calls asked CanTriggerWeapon.
    bool Trigger(bool triggerHeld);
    void FireWeaponWithoutUsingAmmo(bool triggerHeld) { FireWeapon(triggerHeld, false); }
    void StartCooldown();
    int ShotsFiredThisTrigger() const { return m_shotsFiredThisTrigger; }
    bool OnCooldown() const { return Utils::IsTimerRunning(m_cooldownTimer); }
    float CooldownTimer() const { return m_cooldownTimer; }
    void SetCooldownTimer(float seconds) { m_cooldownTimer = seconds; }

    /// What the weapon found, and what else it could have chosen.
    void SetTargets(WeaponTargets selectedTargets, const WeaponTargets& possibleTargets);
    const WeaponTargets& CurrentTargets() const { return m_currentTargets; }
    WeaponTargets& CurrentTargets() { return m_currentTargets; } // changes last until it aims anew
    WeaponTargets GetZombiesToDamageWithShot();

    bool CanTriggerWeapon(bool triggerHeld, bool aimingOnly = false, const WeaponComponent* excludeComponent = nullptr);
    bool CanReleaseTrigger();
    void CantTrigger(bool prevAttacking);
    /// An attached launcher is loaded, all the rest is done for.
    bool CanFireOnlyGrenade();
    bool CanThrowGrenade();

    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage);
    /// With a copy, as components may cause further hits before all have heard of this one.
    void PostZombieDamaged(engine::SceneObject& target, DamageInfo damageInfo);
    void ZombieExplode(engine::SceneObject& target);
    void PostWeaponAction();

    // Ammunition

    int AmmoCount() const;  // in the clip
    int AmmoStored() const; // besides
    bool UnlimitedAmmoBonus() const { return m_unlimitedAmmoBonus; }
    void SetUnlimitedAmmoBonus(bool unlimited);
    void Reload();
    /// Reloads an empty clip, when there is something to load.
    void CheckForReload();
    void OnReloadFinished();
    bool Reloading() const { return Utils::IsTimerRunning(m_reloadTimer); }
    float ReloadTimer() const { return m_reloadTimer; }
    void SetReloadTimer(float seconds) { m_reloadTimer = seconds; }
    void OnSetAmmo();
    void OnAmmoCollected();
    /// Goes on with the ammunition component that is now in the list.
    void UpdateAmmoComponent();

    // In and out of the hand

    void OnEquip();
    void OnInitialEquip();
    void OnUnequip();
    void ProcessWhileHolstered();
    void OnStoreWeaponState();
    void OnRestoreStoredWeaponState();
    void OnTriggerReleased();
    void OnAimStart();
    void OnAimEnd();
    void OnModeSwapped(bool swapped);
    void OnWeaponRemoved();
    bool CanSwapToWeapon();
    /// Puts it away when no component needs it any more. True when it did.
    bool CheckWeaponFinished();
    bool OnPlayerCollision(engine::SceneObject& collisionObject);

    /// Firing failed for want of ammunition; whether the trigger was held before.
    engine::Event<bool> OnNoAmmoTryFire;
    engine::Event<WeaponBehaviour*> UnlimitedAmmoBonusFinished;

    engine::Ref<engine::SceneObject> WeaponModel; // kept by the run's WeaponModelCache
    engine::Ref<engine::Animator> WeaponAnimator;
    engine::Ref<engine::SceneObject> TargetOverride; // what it must aim at, if anything
    std::string AudioPrefabOverride;                 // sounds that come with a skin

    // Common to all weapons of the player
    engine::Ref<::Ammo> Ammo;
    engine::Ref<engine::SceneObject> PlayerPhysics; // carries the player's capsule
    engine::Ref<::PlayerMovement> PlayerMovement;
    engine::Ref<::PlayerAttack> PlayerAttack;
    engine::Ref<::PlayerCollisionHandler> PlayerCollisionHandler;
    engine::Ref<::WeaponLookat> WeaponLookat;
    engine::Ref<::ZombieManager> ZombieManager;

private:
    void FireWeapon(bool triggerHeld, bool useAmmo);
    engine::Routine CheckForReloadNextFrame();

    /// Calls for each component, up to a position if given. The list may be replaced meanwhile; the walk then goes on
    /// in the new one.
    template <typename Visitor>
    void ForEachComponent(const Visitor& visit, size_t end = static_cast<size_t>(-1));
    template <typename Question>
    WeaponComponent* FirstComponentThat(const Question& answersTrue) const;
    /// In the list; derived kinds count.
    template <typename Kind>
    Kind* FirstComponentOfKind() const;

    std::string m_name;
    engine::Ref<const WeaponDefinition> m_weaponDefinition;
    int m_weaponSlotIndex;
    int m_weaponLevel;
    const WeaponLevelDefinition* m_weaponLevelDefinition;
    WeaponFireType m_firingType;
    AmmoType m_permanentSpecialAmmo;

    std::vector<engine::Ref<WeaponComponent>> m_weaponComponents;
    engine::Ref<::AmmoComponent> m_ammoComponent;
    engine::Ref<::AmmoRechargeComponent> m_ammoRechargeComponent;
    engine::Ref<SecondaryFireComponent> m_secondaryFireWeaponComponent;

    float m_cooldownTimer = Utils::NoTimerRunning; // seconds
    float m_overdue = 0.0f; // seconds from the end of the last wait to the frame that noticed it, in that frame alone
    float m_reloadTimer = Utils::NoTimerRunning;
    int m_shotsFiredThisTrigger = 0;
    bool m_unlimitedAmmoBonus = false;
    WeaponTargets m_currentTargets;
};
