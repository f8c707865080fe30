/*
 * Runs one weapon by passing events to a list of components and letting their answers steer it.
 * The constructor links the weapon to the player and has the level's loader fill the list.
 * UpdateTimers counts down cooldown and reload; when the cooldown ends, the weapon is put away if
 * its components are finished, or else reloaded if empty. SetTargets stores the targets that later
 * shots start from. Trigger fires without checking anything, so callers have to ask
 * CanTriggerWeapon first. OnEquip and OnUnequip attach and detach the trigger-release handler.
 */
#include "weapons/WeaponBehaviour.h"

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "weapons/WeaponLevelChoice.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/abilities/AttachedGrenadeLauncherComponent.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/ammo/AmmoRechargeComponent.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <utility>

using Brenzo::Core::Logging::Log;
using engine::SceneObject;

const engine::Type& WeaponBehaviour::StaticType()
{
    static const engine::Type type(
        {.name = "WeaponBehaviour", .fullName = "WeaponBehaviour", .base = &engine::Object::StaticType()});
    return type;
}

// Members are initialised in the order of their declaration, so m_weaponLevel has to be declared
// before m_weaponLevelDefinition, which is looked up with it. Without a game context the player
// links are not filled in.
WeaponBehaviour::WeaponBehaviour(const WeaponDefinition& definition, SceneObject& model, engine::Ref<::Ammo> ammo,
                                 int weaponSlotIndex)
    : WeaponModel(&model), WeaponAnimator(model.GetComponentInChildren<engine::Animator>(engine::Inactive::Include)),
      Ammo(ammo), m_name(definition.Name()), m_weaponDefinition(&definition), m_weaponSlotIndex(weaponSlotIndex),
      m_weaponLevel(ChooseWeaponLevel(definition, weaponSlotIndex)),
      m_weaponLevelDefinition(&definition.GetWeaponLevel(m_weaponLevel)), m_firingType(definition.m_firingType),
      m_permanentSpecialAmmo(definition.m_permanentSpecialAmmo)
{
    Log::Info(Brenzo::Core::LogID::CORE(), "Creating weapon defintion: {0}", m_weaponLevelDefinition->m_name);
    if (const auto game = GameContext::Instance())
    {
        PlayerMovement = game->PlayerMovement;
        PlayerAttack = game->PlayerAttack;
        ZombieManager = game->ZombieManager;
    }
    if (PlayerMovement)
    {
        PlayerPhysics = PlayerMovement->GetObject();
        PlayerCollisionHandler = PlayerMovement->GetComponent<::PlayerCollisionHandler>();
        WeaponLookat = PlayerPhysics->GetComponentInParents<::WeaponLookat>(engine::Inactive::Include);
    }
    // The loader is handed this weapon, so the player links are set before it runs. The ammo
    // lookups follow, once the components have been loaded.
    InitComponents();
    m_ammoComponent = GetComponent<::AmmoComponent>();
    m_ammoRechargeComponent = GetComponent<::AmmoRechargeComponent>();
}

// Swaps the settings only. The component list stays as it is until InitComponents runs again,
// while the next cooldown and reload already take their lengths from the new level.
void WeaponBehaviour::SetMode(WeaponFireType firingType, const WeaponLevelDefinition& level,
                              AmmoType permanentSpecialAmmo)
{
    m_firingType = firingType;
    m_weaponLevelDefinition = &level;
    m_permanentSpecialAmmo = permanentSpecialAmmo;
}

// Telling and asking the components

template <typename Visitor>
void WeaponBehaviour::ForEachComponent(const Visitor& visit, size_t end)
{
    // Goes by index and reads the size anew at each step, because a visited component may change
    // the list, and growth would invalidate iterators. A caller that passes the present size as
    // end shuts out newcomers: with three components, a fourth added during the walk is not
    // visited. Empty entries are skipped.
    for (size_t i = 0; i < std::min(end, m_weaponComponents.size()); ++i)
        if (WeaponComponent* component = m_weaponComponents[i].get())
            visit(*component);
}

// Asks in list order and stops at the first yes, so later components do not hear the question.
// Callers use this both to find a component and to let one settle a matter for the rest.
template <typename Question>
WeaponComponent* WeaponBehaviour::FirstComponentThat(const Question& answersTrue) const
{
    for (size_t i = 0; i < m_weaponComponents.size(); ++i)
        if (WeaponComponent* component = m_weaponComponents[i].get(); component && answersTrue(*component))
            return component;
    return nullptr;
}

// Accepts derived classes as well, unlike HasComponent, which wants the exact type. The
// static_cast relies on the dynamic_cast having succeeded; null stays null.
template <typename Kind>
Kind* WeaponBehaviour::FirstComponentOfKind() const
{
    return static_cast<Kind*>(
        FirstComponentThat([](WeaponComponent& component) { return dynamic_cast<Kind*>(&component) != nullptr; }));
}

void WeaponBehaviour::InitComponents()
{
    // Emptied first, so that a repeated call does not double the components. The secondary fire
    // component is looked up again here, but m_ammoComponent is not: UpdateAmmoComponent moves
    // that one.
    m_weaponComponents.clear();
    m_weaponLevelDefinition->m_componentLoader.InitComponents(*this);
    m_secondaryFireWeaponComponent = FirstComponentOfKind<SecondaryFireComponent>();
}

bool WeaponBehaviour::HasComponent(const engine::Type& kind) const
{
    return FirstComponentThat([&](const WeaponComponent& component) { return component.GetType() == kind; });
}

// The player

/// What goes down neither winds up nor hums, though the trigger is held.
bool WeaponBehaviour::AttackInputDown() const
{
    const PlayerInput* input = PlayerAttack->PlayerInput();
    return input && input->Attacking && PlayerAttack->CurrentSwapState() != PlayerAttack::SwapState::Holstering;
}

// Measured along z only. A target at 12 with the player at 10 is 2 ahead; one behind the player
// gives a negative number.
float WeaponBehaviour::DistanceAhead(const SceneObject& target) const
{
    return target.Transform().Position().z - PlayerPhysics->Transform().Position().z;
}

// Shots

void WeaponBehaviour::UpdateTimers()
{
    const float frameTime = engine::Time::Delta();
    // Kept because UpdateTimer changes the timer. With 0.01 seconds left and a frame of 0.03, the
    // cooldown ended 0.02 seconds ago, and that is what m_overdue holds. It is cleared at each
    // update, so only a shot before the next one can use it.
    const float wait = m_cooldownTimer;
    m_overdue = 0.0f;
    if (Utils::UpdateTimer(m_cooldownTimer, frameTime))
    {
        m_overdue = frameTime - wait;
        PlayerAttack->OnWeaponCoolDownFinished();
        // A weapon that is being put away is not reloaded.
        if (!CheckWeaponFinished())
            CheckForReload();
    }
    if (Utils::UpdateTimer(m_reloadTimer, frameTime))
        OnReloadFinished();
}

bool WeaponBehaviour::Trigger(bool triggerHeld)
{
    // The cooldown runs before the components act, and the shot is counted after they have. The
    // first shot of a pull is therefore fired while m_shotsFiredThisTrigger is still 0.
    StartCooldown();
    if (!triggerHeld)
        m_shotsFiredThisTrigger = 0;
    FireWeapon(triggerHeld, true);
    ++m_shotsFiredThisTrigger;
    // With a cooldown of 0.1 and 0.02 overdue, 0.08 is left. A long frame cannot push the wait
    // below zero. A fresh pull gets no reduction, as it has no earlier shot to keep pace with.
    if (triggerHeld && OnCooldown()) // or it would fire more slowly where frames are long
        m_cooldownTimer = std::max(m_cooldownTimer - m_overdue, 0.0f);
    return true;
}

void WeaponBehaviour::StartCooldown()
{
    m_cooldownTimer = m_weaponLevelDefinition->m_cooldownLength * Ammo->FireCooldownMultiplier();
    ForEachComponent([&](WeaponComponent& component) { component.WeaponCooldown(m_cooldownTimer); });
}

// A component that overrides the action replaces the whole shot: no targets are chosen and
// PostWeaponAction is not sent, though Trigger has already started the cooldown and still counts
// the shot. With useAmmo false, ammo components are passed over and the others act as usual.
void WeaponBehaviour::FireWeapon(bool triggerHeld, bool useAmmo)
{
    if (FirstComponentThat([](WeaponComponent& component) { return component.OverrideWeaponAction(); }))
        return;

    // What a component adds while the weapon fires, fires with the next shot.
    ForEachComponent(
        [&](WeaponComponent& component) {
            if (useAmmo || !dynamic_cast<::AmmoComponent*>(&component))
                component.WeaponAction(triggerHeld);
        },
        m_weaponComponents.size());

    const WeaponTargets targets = GetZombiesToDamageWithShot();
    if (targets.empty())
        ForEachComponent([](WeaponComponent& component) { component.ActionMissed(); });
    // The target is fetched again for each component, as it may be gone after an earlier one has
    // dealt with it. The index passed on is its place in the list, so vanished targets leave gaps.
    // The size is taken anew for each target: a component added during the first hears of the
    // second.
    for (size_t i = 0; i < targets.size(); ++i)
        ForEachComponent(
            [&](WeaponComponent& component) {
                if (SceneObject* target = targets[i].get())
                    component.TargetSelected(*target, static_cast<int>(i));
            },
            m_weaponComponents.size());
    PostWeaponAction();
}

void WeaponBehaviour::SetTargets(WeaponTargets selectedTargets, const WeaponTargets& possibleTargets)
{
    FirstComponentThat([&](WeaponComponent& component) {
        return component.OnPotentialTargetsSelected(selectedTargets, possibleTargets);
    });
    m_currentTargets = std::move(selectedTargets);
}

WeaponTargets WeaponBehaviour::GetZombiesToDamageWithShot()
{
    // A copy, so that m_currentTargets stays as SetTargets left it for the next shot.
    WeaponTargets targets = m_currentTargets;
    FirstComponentThat([&](WeaponComponent& component) { return component.GetTargetsToDamageWithShot(targets); });
    return targets;
}

bool WeaponBehaviour::CanTriggerWeapon(bool triggerHeld, bool aimingOnly, const WeaponComponent* excludeComponent)
{
    const auto game = GameContext::Instance();
    if (game->GameModeManager && game->GameModeManager->m_runCompleted)
        return false;
    if (OnCooldown() || (game->GrenadeAttack && game->GrenadeAttack->ThrowingGrenade()))
        return false;

    // Only the first refusal is found, so list order matters: if another component refuses before
    // the ammo component, OnNoAmmoTryFire is not raised, even with no ammo stored. The excluded
    // component is not asked. The event can come from an aiming check too.
    const WeaponComponent* refusing = FirstComponentThat([&](WeaponComponent& component) {
        return &component != excludeComponent &&
               !(aimingOnly ? component.CanAimWeapon(triggerHeld) : component.CanTriggerWeapon(triggerHeld));
    });
    if (refusing && refusing == m_ammoComponent.get() && AmmoStored() == 0)
        OnNoAmmoTryFire.Raise(triggerHeld);
    return !refusing;
}

bool WeaponBehaviour::CanReleaseTrigger()
{
    return !FirstComponentThat([](WeaponComponent& component) { return !component.CanReleaseTrigger(); });
}

void WeaponBehaviour::CantTrigger(bool prevAttacking)
{
    if (CanFireOnlyGrenade())
        ForEachComponent([&](WeaponComponent& component) { component.OnCantTrigger(prevAttacking); });
}

// True when a grenade launcher is the only kind of component still unfinished. Finished components
// are ignored, and the first unfinished one of another type ends the search with false. If
// everything is finished, launcherLoaded stays false and so does the answer.
bool WeaponBehaviour::CanFireOnlyGrenade()
{
    bool launcherLoaded = false;
    const bool hasOtherUse = FirstComponentThat([&](WeaponComponent& component) {
        if (component.FinishedWithWeapon())
            return false;
        const bool isLauncher = component.GetType() == AttachedGrenadeLauncherComponent::StaticType();
        launcherLoaded |= isLauncher;
        return !isLauncher;
    });
    return launcherLoaded && !hasOtherUse;
}

bool WeaponBehaviour::CanThrowGrenade()
{
    return !OnCooldown() &&
           !FirstComponentThat([](WeaponComponent& component) { return !component.CanThrowGrenade(); });
}

void WeaponBehaviour::TargetDamaged(SceneObject& target, DamageInfo& damage)
{
    ForEachComponent([&](WeaponComponent& component) { component.TargetDamaged(target, damage); });
}

void WeaponBehaviour::PostZombieDamaged(SceneObject& target, DamageInfo damageInfo)
{
    // Components come before the player's attack, and both work from this method's own copy of the
    // damage, so the caller's stays unchanged.
    ForEachComponent([&](WeaponComponent& component) { component.PostZombieDamaged(target, damageInfo); });
    PlayerAttack->OnZombieHit(target, damageInfo);
}

void WeaponBehaviour::ZombieExplode(SceneObject& target)
{
    ForEachComponent([&](WeaponComponent& component) { component.ZombieExplode(target); });
}

void WeaponBehaviour::PostWeaponAction()
{
    ForEachComponent([](WeaponComponent& component) { component.PostWeaponAction(); });
}

// Ammunition

int WeaponBehaviour::AmmoCount() const
{
    return m_ammoComponent ? m_ammoComponent->AmmoCount() : 0;
}

int WeaponBehaviour::AmmoStored() const
{
    return m_ammoComponent ? m_ammoComponent->AmmoStored() : 0;
}

void WeaponBehaviour::SetUnlimitedAmmoBonus(bool unlimited)
{
    m_unlimitedAmmoBonus = unlimited;
    // Raised once the flag is off, so listeners see the bonus gone. A call with false raises it
    // even if no bonus was running.
    if (!unlimited)
        UnlimitedAmmoBonusFinished.Raise(this);
}

void WeaponBehaviour::Reload()
{
    ForEachComponent([](WeaponComponent& component) { component.ReloadStart(); });
    // A reload time of 2 with a multiplier of 0.75 gives 1.5 seconds. UpdateTimers calls
    // OnReloadFinished when they have passed.
    m_reloadTimer = m_weaponLevelDefinition->m_reloadTime * Ammo->ReloadTimeMultiplier();
    PlayerAttack->OnReloadStart();
}

void WeaponBehaviour::CheckForReload()
{
    // A single round left is enough to prevent a reload. A weapon without an ammo component counts
    // as 0 loaded and 0 stored, so it reloads only under the unlimited bonus.
    if (AmmoCount() < 1 && (AmmoStored() > 0 || m_unlimitedAmmoBonus))
        Reload();
}

void WeaponBehaviour::OnReloadFinished()
{
    ForEachComponent([](WeaponComponent& component) { component.ReloadFinished(); });
    PlayerAttack->OnReloadFinished();
}

void WeaponBehaviour::OnSetAmmo()
{
    ForEachComponent([](WeaponComponent& component) { component.OnSetAmmo(); });
}

void WeaponBehaviour::OnAmmoCollected()
{
    ForEachComponent([](WeaponComponent& component) { component.OnAmmoCollected(); });
}

void WeaponBehaviour::UpdateAmmoComponent()
{
    auto* ammo = FirstComponentOfKind<::AmmoComponent>();
    if (!ammo || ammo == m_ammoComponent.get())
        return;
    // The new component takes over from the old one before the pointer moves, since afterwards the
    // old one could not be reached through it. If the list has no ammo component, the old pointer
    // stays.
    if (m_ammoComponent)
        ammo->UpdateFromComponent(*m_ammoComponent);
    m_ammoComponent = ammo;
    ammo->RefreshAmmoUI();
}

// In and out of the hand

void WeaponBehaviour::OnEquip()
{
    // A cooldown or reload left from earlier does not carry over.
    m_cooldownTimer = Utils::NoTimerRunning;
    m_reloadTimer = Utils::NoTimerRunning;
    // A weapon may be set up again without having left the hand.
    PlayerAttack->OnTriggerReleasedEvent.Remove(this, &WeaponBehaviour::OnTriggerReleased);
    PlayerAttack->OnTriggerReleasedEvent.Add(this, &WeaponBehaviour::OnTriggerReleased);
    ForEachComponent([](WeaponComponent& component) { component.OnEquip(); });
    PlayerAttack->StartRoutine(CheckForReloadNextFrame());
}

engine::Routine WeaponBehaviour::CheckForReloadNextFrame()
{
    // Puts the check after all the OnEquip calls of this frame, so it sees the ammo as they leave
    // it.
    co_await engine::NextFrame();
    CheckForReload();
}

void WeaponBehaviour::OnInitialEquip()
{
    ForEachComponent([](WeaponComponent& component) { component.OnInitialEquip(); });
}

void WeaponBehaviour::OnUnequip()
{
    // An unfinished reload is dropped, not paused. The cooldown timer is left alone here; OnEquip
    // clears it.
    PlayerAttack->InterruptReload();
    m_reloadTimer = Utils::NoTimerRunning;
    PlayerAttack->OnTriggerReleasedEvent.Remove(this, &WeaponBehaviour::OnTriggerReleased);
    ForEachComponent([](WeaponComponent& component) { component.OnUnequip(); });
}

void WeaponBehaviour::ProcessWhileHolstered()
{
    ForEachComponent([](WeaponComponent& component) { component.ProcessWhileHolstered(); });
}

void WeaponBehaviour::OnStoreWeaponState()
{
    ForEachComponent([](WeaponComponent& component) { component.OnStoreWeaponState(); });
}

void WeaponBehaviour::OnRestoreStoredWeaponState()
{
    // Restored first, so that the reload check works with the restored ammo counts.
    ForEachComponent([](WeaponComponent& component) { component.OnRestoreStoredWeaponState(); });
    CheckForReload();
}

void WeaponBehaviour::OnTriggerReleased()
{
    ForEachComponent([](WeaponComponent& component) { component.ActionReleased(); });
}

void WeaponBehaviour::OnAimStart()
{
    ForEachComponent([](WeaponComponent& component) { component.OnAimStart(); });
}

void WeaponBehaviour::OnAimEnd()
{
    ForEachComponent([](WeaponComponent& component) { component.OnAimEnd(); });
}

void WeaponBehaviour::OnModeSwapped(bool swapped)
{
    ForEachComponent([&](WeaponComponent& component) { component.OnModeSwapped(swapped); });
}

void WeaponBehaviour::OnWeaponRemoved()
{
    ForEachComponent([](WeaponComponent& component) { component.OnWeaponRemoved(); });
}

// One yes is enough, while in CanReleaseTrigger and CanThrowGrenade one no is enough to refuse.
// Without components the answer is no.
bool WeaponBehaviour::CanSwapToWeapon()
{
    return FirstComponentThat([](WeaponComponent& component) { return component.CanSwapToWeapon(); });
}

bool WeaponBehaviour::CheckWeaponFinished()
{
    // One unfinished component keeps the weapon in hand; a weapon with no components counts as
    // finished. A swap or putting away already under way also gives false, so it is not started
    // twice.
    if (FirstComponentThat([](WeaponComponent& component) { return !component.FinishedWithWeapon(); }))
        return false;
    if (PlayerAttack->CurrentSwapState() != PlayerAttack::SwapState::None || PlayerAttack->IsWeaponBeingPutAway())
        return false;

    if (Definition().m_specialClass == WeaponSpecialClass::ENGINE_MELEE)
        PlayerCollisionHandler->StartPostMeleeInvincibility();
    PlayerAttack->OnPutAwayWeapon();
    ForEachComponent([](WeaponComponent& component) { component.OnPutAwayWeapon(); });
    return true;
}

bool WeaponBehaviour::OnPlayerCollision(SceneObject& collisionObject)
{
    // The first component to answer true takes the collision, and those after it are not told.
    // False means that none took it.
    return FirstComponentThat([&](WeaponComponent& component) { return component.OnPlayerCollision(collisionObject); });
}
