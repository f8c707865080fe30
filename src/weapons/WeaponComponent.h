#pragma once

#include "engine/objects/Component.h"
#include "weapons/WeaponComponentData.h"

#include <vector>

class CompanionWeaponBehaviour;
class WeaponBehaviour;
struct DamageInfo;

/// What a weapon aims at or hits. The order counts, and targets may go while they are listed.
using WeaponTargets = std::vector<engine::Ref<engine::SceneObject>>;

/// One thing that a weapon can do: fire in bursts, find targets, hurt them, run dry, sound. Lies on the weapon's model
/// and serves one weapon, of the player or of a companion.
///
/// The weapon tells its components in order about everything that happens to it, and asks them what is allowed. A
/// component answers only what concerns it: the defaults let everything else pass.
class WeaponComponent : public engine::Component
{
    ENGINE_TYPE_PLAIN(WeaponComponent, engine::Component)

public:
    void SetData(const WeaponComponentData* data) { m_data = data; }
    const WeaponComponentData* GetData() const { return m_data; }
    WeaponBehaviour* Weapon() const { return m_weapon.get(); }
    void SetCompanionWeapon(engine::Ref<CompanionWeaponBehaviour> weapon) { m_companionWeapon = weapon; }

    // When the weapon is built: first one call for all components, then the other.
    virtual void PreInit(WeaponBehaviour&) {}
    /// No weapon for companions. Without a record the component keeps the one it has.
    virtual void Init(WeaponBehaviour* weapon, const WeaponComponentData* data);

    // A shot, in this order

    /// True cancels it.
    virtual bool OverrideWeaponAction() { return false; }
    virtual void WeaponAction([[maybe_unused]] bool triggerHeld) {}
    /// May change what the shot hits. True: nobody else is asked.
    virtual bool GetTargetsToDamageWithShot(WeaponTargets&) { return false; }
    virtual void ActionMissed() {}
    virtual void TargetSelected(engine::SceneObject&, [[maybe_unused]] int targetIndex) {}
    virtual void TargetDamaged(engine::SceneObject&, DamageInfo&) {}           // about to be hurt
    virtual void PostZombieDamaged(engine::SceneObject&, const DamageInfo&) {} // was hurt
    virtual void ZombieExplode(engine::SceneObject&) {}
    virtual void PostWeaponAction() {}
    virtual void WeaponCooldown([[maybe_unused]] float& seconds) {} // until the next one

    /// Called whenever the weapon aims anew. May change what it chose. True: nobody else is asked.
    virtual bool OnPotentialTargetsSelected([[maybe_unused]] WeaponTargets& selected,
                                            [[maybe_unused]] const WeaponTargets& possible)
    {
        return false;
    }

    // The trigger. Questions need the consent of all.

    virtual bool CanTriggerWeapon([[maybe_unused]] bool triggerHeld) { return true; }
    virtual bool CanAimWeapon([[maybe_unused]] bool triggerHeld) { return true; }
    virtual bool CanReleaseTrigger() { return true; }
    virtual void ActionReleased() {}
    /// Nothing but an attached launcher could fire.
    virtual void OnCantTrigger([[maybe_unused]] bool wasAttacking) {}
    virtual void OnAimStart() {}
    virtual void OnAimEnd() {}
    virtual bool CanThrowGrenade() { return true; }

    // In and out of the hand

    virtual void OnEquip() {}
    virtual void OnInitialEquip() {} // first weapon of a run
    virtual void OnUnequip() {}
    virtual void OnPutAwayWeapon() {}
    virtual void ProcessWhileHolstered() {}                      // each frame on the player's back
    virtual bool FinishedWithWeapon() { return true; }           // all must agree
    virtual bool CanSwapToWeapon() { return false; }             // one is enough
    virtual void OnModeSwapped([[maybe_unused]] bool swapped) {} // to the other firing mode, or back
    virtual void OnWeaponRemoved() {}                            // for good
    /// The weapon waits while the player has another one that they cannot keep.
    virtual void OnStoreWeaponState() {}
    virtual void OnRestoreStoredWeaponState() {}

    // Ammunition

    virtual void ReloadStart() {}
    virtual void ReloadFinished() {}
    virtual void OnSetAmmo() {} // another kind
    virtual void OnAmmoCollected() {}

    /// The player ran into something. True when the weapon dealt with it.
    virtual bool OnPlayerCollision(engine::SceneObject&) { return false; }

protected:
    /// The record that tunes it. A component that came with a template has none, and goes by the defaults.
    template <typename Record>
    const Record& DataAs() const
    {
        static const Record defaults;
        const auto* record = dynamic_cast<const Record*>(m_data);
        return record ? *record : defaults;
    }
    /// For components with a record of their own: while that is active, it counts in place of the level's.
    template <typename Record>
    const Record& OwnDataOrLevels(const Record& own) const
    {
        return own.ShouldCreateComponent() || !m_data ? own : DataAs<Record>();
    }

    const WeaponComponentData* m_data = nullptr; // kept by the weapon's definition
    engine::Ref<WeaponBehaviour> m_weapon;
    engine::Ref<CompanionWeaponBehaviour> m_companionWeapon;
};
