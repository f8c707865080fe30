/*
 * Decides each frame whether the weapon in hand fires, and tells listeners of shots, hits, kills,
 * reloads and aiming through events. OnLateUpdate runs the timers first, then a swap if one is
 * asked for, and otherwise goes on to UpdateAttack. Weapons that trigger on input fire right
 * there, while those that trigger on animation fire later, from OnShotFiredAnimKey. While an
 * attack runs inside GatherKills, OnZombieHit collects the dead in its list; outside of it each
 * kill is told of by itself.
 */
#include "player/attacking/PlayerAttack.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/models/WeaponModelCache.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <utility>

using engine::SceneObject;

void PlayerAttack::Describe(engine::TypeBuilder<PlayerAttack>& type)
{
    type.Field("m_equippedWeaponParent", &PlayerAttack::m_equippedWeaponParent)
        .Field("m_ammoPickupPrefab", &PlayerAttack::m_ammoPickupPrefab)
        .Field("m_freeAim", &PlayerAttack::m_freeAim)
        .Field("m_ammoCratePrefab", &PlayerAttack::m_ammoCratePrefab)
        .Field("m_ammoComponent", &PlayerAttack::m_ammoComponent)
        .Field("m_ammoTypeOverride", &PlayerAttack::m_ammoTypeOverride)
        .Field("m_weaponSwapCooldownLength", &PlayerAttack::m_weaponSwapCooldownLength)
        .Field("m_initialFiringDelay", &PlayerAttack::m_initialFiringDelay)
        .Field("m_reloadWhenPickingUpWeaponFromUnarmed", &PlayerAttack::m_reloadWhenPickingUpWeaponFromUnarmed)
        .Field("m_attackingEnabled", &PlayerAttack::m_attackingEnabled)
        .Field("m_ammoToBothWeaponsOnCratePickup", &PlayerAttack::m_ammoToBothWeaponsOnCratePickup)
        .Field("m_ammoToBothWeaponsOnCratePickupFraction", &PlayerAttack::m_ammoToBothWeaponsOnCratePickupFraction);
}

// Constructor and destructor are defined here because the header merely declares WeaponBehaviour
// and WeaponModelCache, and the unique_ptrs that own them need the complete types.
PlayerAttack::PlayerAttack() = default;
PlayerAttack::~PlayerAttack() = default;

PlayerAttack::ZombieKillData::ZombieKillData(SceneObject& zombie, const DamageInfo& damageInfo, bool lastBulletInClip)
    : m_zombie(&zombie), IsZombie(zombie.GetComponent<ZombieBehaviour>() != nullptr), m_damageInfo(damageInfo),
      m_lastBulletInClip(lastBulletInClip)
{}

bool PlayerAttack::IsEndgame()
{
    return CompetitiveEndgameModeManager::IsEnabled();
}

// Which weapons there are

WeaponBehaviour* PlayerAttack::WeaponAt(int listIndex) const
{
    // Places outside the list give null, so a missing primary or secondary weapon needs no check
    // before the call, but the result does.
    return listIndex >= 0 && listIndex < WeaponCount() ? m_weapons[static_cast<size_t>(listIndex)] : nullptr;
}

WeaponBehaviour* PlayerAttack::EquippedWeapon() const
{
    // Any negative place stands for the lent weapon. At the start the place is −1 and there is no
    // lent weapon, which gives null.
    return m_equippedWeaponListIndex < 0 ? m_tempWeapon : WeaponAt(m_equippedWeaponListIndex);
}

WeaponBehaviour* PlayerAttack::HolsteredWeapon() const
{
    return PrimaryWeaponIsEquipped() ? SecondaryWeapon() : PrimaryWeapon();
}

WeaponBehaviour* PlayerAttack::LastEquippedStartingWeapon() const
{
    // From the surest answer to the weakest: the starting weapon in hand, the last one remembered,
    // the primary weapon, and in the endgame bare hands. Outside the endgame the result can be
    // null.
    if (IsStartingWeapon(m_equippedWeaponListIndex))
        return EquippedWeapon();
    if (m_lastEquippedStartingWeaponIndex >= 0)
        return WeaponAt(m_lastEquippedStartingWeaponIndex);
    if (WeaponBehaviour* primary = PrimaryWeapon())
        return primary;
    return IsEndgame() ? WeaponAt(UnarmedWeaponListIndex) : nullptr;
}

int PlayerAttack::AmmoCount() const
{
    const WeaponBehaviour* weapon = EquippedWeapon();
    // 0 means an empty clip or no weapon at all, and OnZombieHit cannot tell the two apart.
    return weapon ? weapon->AmmoCount() : 0;
}

int PlayerAttack::AmmoStored() const
{
    const WeaponBehaviour* weapon = EquippedWeapon();
    return weapon ? weapon->AmmoStored() : 0;
}

void PlayerAttack::SetPlayerInput(::PlayerInput* input)
{
    m_playerInput = input;
}

void PlayerAttack::ToggleUnlimitedAmmo()
{
    m_playerInput->UnlimitedAmmo = !m_playerInput->UnlimitedAmmo;
}

void PlayerAttack::ToggleUnlimitedClip()
{
    m_playerInput->UnlimitedClip = !m_playerInput->UnlimitedClip;
}

// Each frame

void PlayerAttack::OnUpdate()
{
    if (WeaponBehaviour* holstered = HolsteredWeapon())
        holstered->ProcessWhileHolstered();
}

void PlayerAttack::OnLateUpdate()
{
    const float frameTime = engine::Time::Delta();
    Utils::UpdateTimer(m_waitingForWeaponFireTimer, frameTime);
    // The frame ends here once the next weapon is asked for, so a swap or a shot has to wait for a
    // later frame.
    if (Utils::UpdateTimer(m_weaponPutAwayTimer, frameTime))
    {
        EquipNextWeapon();
        return;
    }
    Utils::UpdateTimer(m_weaponSwapCooldown, frameTime);

    const bool askedToSwap = m_playerInput && m_playerInput->SwappingWeapon;
    // True just in the frame in which the button goes down: held for three frames, it gives true,
    // false, false. The exchange stands before the && so that a release is stored too. A press
    // during a swap or cutscene is used up, and holding on does not swap later.
    const bool pressedSwap = !std::exchange(m_swapping, askedToSwap) && askedToSwap;
    const auto& cutscenes = GameContext::Instance()->CutsceneManager;
    if (pressedSwap && !IsSwapping() && !(cutscenes && cutscenes->IsPlayingCutscene()))
    {
        SwapWeapons();
        return;
    }
    if (IsSwapping() || !EquippedWeapon())
        return;

    EquippedWeapon()->UpdateTimers();
    // That may have put it away.
    if (WeaponBehaviour* weapon = EquippedWeapon())
    {
        TurnWithFollowObject(*weapon);
        UpdateAttack(*weapon);
    }
}

void PlayerAttack::UpdateAttack(WeaponBehaviour& weapon)
{
    if (m_swapState == SwapState::Holstering)
        return;
    m_attacking = m_playerInput && m_playerInput->Attacking && m_attackingEnabled && !m_initialAttackDelay;
    // Read before the flag is set below. False marks the first pull of the trigger, true one that
    // has been held since an earlier frame.
    const bool wasAttacking = m_attackingActive;
    // A weapon that cannot release its trigger yet passes both branches, so it may go on firing
    // after the player has let go.
    if (m_attacking)
        m_attackingActive = true;
    else if (weapon.CanReleaseTrigger())
    {
        EndAttack();
        return;
    }
    if (!weapon.CanTriggerWeapon(wasAttacking))
    {
        if (m_attacking)
            weapon.CantTrigger(wasAttacking);
        return;
    }
    // An animation still owes its shot. Until OnShotFiredAnimKey comes or the wait runs out, no
    // further one is begun.
    if (Utils::IsTimerRunning(m_waitingForWeaponFireTimer))
        return;

    // Cleared before the trigger, because OnZombieHit sets it while the attack runs and the event
    // at the end passes it on.
    m_zombieHitThisBullet = false;
    Kills kills;
    if (weapon.Definition().m_triggerCondition == WeaponFireCondition::OnInput)
        kills = GatherKills([&] { weapon.Trigger(wasAttacking); });
    else
    {
        // Nothing is fired yet. On the first pull the events below still go out, with no kills and
        // no hit; on a held trigger they are left out.
        m_waitingForWeaponFireTimer = LongestWaitForAnimation;
        if (wasAttacking)
            return;
    }
    if (!wasAttacking)
        OnTriggerDownEvent.Raise();
    OnBulletFiredEvent.Raise(wasAttacking, &weapon, kills, m_zombieHitThisBullet);
}

void PlayerAttack::EndAttack()
{
    m_attacking = false;
    // The exchange makes a second call harmless: the release is told of once for each attack.
    if (std::exchange(m_attackingActive, false))
        OnTriggerReleasedEvent.Raise();
}

void PlayerAttack::OnShotFiredAnimKey()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    if (!weapon || weapon->Definition().m_triggerCondition != WeaponFireCondition::OnAnimation)
        return;
    // OnBulletFiredEvent has already gone out without kills when the trigger was pulled, so these
    // go out through OnZombieKilled, even when the list is empty.
    OnZombieKilledByWeapon(weapon, GatherKills([weapon] { weapon->Trigger(false); }));
    m_waitingForWeaponFireTimer = 0.0f;
}

void PlayerAttack::OnWeaponNoAmmoTryFire(bool triggerHeld)
{
    if (!triggerHeld && m_attacking)
        OnNoAmmoTryFire.Raise(LastEquippedStartingWeapon());
}

// What came of a shot

void PlayerAttack::OnZombieHit(SceneObject& zombie, const DamageInfo& damageInfo)
{
    // Set before the check for death, so that a hit which only wounds counts as well.
    m_zombieHitThisBullet = true;
    if (!damageInfo.fatal)
        return;
    // Asks the weapon in hand at the time of the hit, which need not be the one that fired.
    const ZombieKillData kill(zombie, damageInfo, AmmoCount() == 0);
    if (m_gatheredKills)
        m_gatheredKills->push_back(kill);
    else
        OnZombieKilledByWeapon(damageInfo.weapon.get(), {kill});
}

PlayerAttack::Kills PlayerAttack::GatherKills(const std::function<void()>& attack)
{
    /// Also when the attack throws.
    struct GiveBack
    {
        ~GiveBack() { place = outer; }
        Kills*& place;
        Kills* outer;
    };
    Kills kills;
    // The list of an outer attack is put aside and comes back at the end, so attacks can be nested
    // and each gets its own kills. giveBack is declared after kills and thus destroyed before it,
    // which keeps m_gatheredKills from pointing at a dead list.
    const GiveBack giveBack{m_gatheredKills, std::exchange(m_gatheredKills, &kills)};
    attack();
    return kills;
}

void PlayerAttack::OnProjectileDetonated(WeaponBehaviour* weapon, const std::vector<engine::Ref<SceneObject>>& killed,
                                         bool hitAnyone, const DamageInfo& damageInfo)
{
    Kills kills;
    // Zombies that are gone by now are left out, so the list can be empty although somebody was
    // killed.
    for (const auto& zombie : killed)
        if (zombie)
            kills.emplace_back(*zombie, damageInfo, AmmoCount() == 0);
    OnProjectileDetonatedEvent.Raise(weapon, kills, hitAnyone);
    m_zombieHitThisBullet = hitAnyone;
}

// Waits and reloads

void PlayerAttack::OnWeaponCoolDownFinished()
{
    // EndAttack also clears m_attackingActive. If the input still attacks in the next frame,
    // UpdateAttack treats it as a first pull.
    if (AmmoCount() < 1 && m_attacking)
        EndAttack();
}

void PlayerAttack::OnReloadFinished()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    // Whoever holds the trigger has to press it again.
    if (weapon && weapon->FiringType() == WeaponFireType::AUTOMATIC)
        EndAttack();
    // Goes out with empty hands too, so listeners can get null.
    OnReloadFinishedEvent.Raise(weapon);
}

void PlayerAttack::InterruptReload()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    if (weapon && weapon->Reloading())
        OnReloadInterruptEvent.Raise(weapon);
}

void PlayerAttack::OnStartGrenadeThrow(float)
{
    if (WeaponBehaviour* weapon = EquippedWeapon())
    {
        // Has to come before the timer is cleared, because it tells listeners only while the
        // weapon still counts as reloading.
        InterruptReload();
        weapon->SetReloadTimer(Utils::NoTimerRunning);
    }
}

void PlayerAttack::OnGrenadeReleased()
{
    if (WeaponBehaviour* weapon = EquippedWeapon())
        weapon->CheckForReload();
}

// Aiming

bool PlayerAttack::StartAiming()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    if (!weapon || weapon->Reloading() || !weapon->CanTriggerWeapon(false, true) || !OnStartAimingEvent.HasHandlers())
        return false;
    weapon->OnAimStart();
    OnStartAimingEvent.Raise();
    return true;
}

bool PlayerAttack::StopAiming()
{
    WeaponBehaviour* weapon = EquippedWeapon();
    // Unlike StartAiming, this also works during a reload, so a player who reloads can lower the
    // sights.
    if (!weapon || !(weapon->Reloading() || weapon->CanTriggerWeapon(false, true)) || !OnStopAimingEvent.HasHandlers())
        return false;
    weapon->OnAimEnd();
    OnStopAimingEvent.Raise();
    return true;
}

// Aiming freely

void PlayerAttack::SetFollowObject(SceneObject& object)
{
    m_followObject = &object;
    // Starting from the object's present rotation spares the weapon a slow turn towards it at
    // first.
    m_followOrientation = object.Transform().Rotation();
}

void PlayerAttack::TurnWithFollowObject(const WeaponBehaviour& weapon)
{
    constexpr float DegreesPerSecond = 2.0f;
    if (!m_followObject)
        return;
    // The weapon trails behind the object: at 2 degrees a second, a sudden turn of 10 degrees
    // takes 5 seconds to catch up with.
    m_followOrientation = engine::RotateTowards(m_followOrientation, m_followObject->Transform().Rotation(),
                                                DegreesPerSecond * engine::Time::Delta());
    const float aim = m_freeAim && m_freeAim->IsActive() ? m_freeAim->CurrentAngle() : 0.0f;
    weapon.WeaponModel->Transform().SetRotation(m_followOrientation *
                                                engine::Quaternion::AngleAxis(aim, engine::Vector3::Up()));
}

void PlayerAttack::ActivateVehicleFreeAim(float aimAngle)
{
    // These settings last until the mode is switched off, when Reset brings back the cone, the
    // length and the bar. Setting them after Activate would be too late for the length, which is
    // copied into the timer there.
    m_freeAim->SetConeAngle(aimAngle);
    m_freeAim->SetModeLength(FreeAimingModeNoSnapping::NoTimeLimit);
    m_freeAim->ShowBar(false);
    if (OnMovementStateChanged)
        OnMovementStateChanged(false);
}

void PlayerAttack::DeactivateFreeAim()
{
    const auto game = GameContext::Instance();
    RestoreStoredWeaponState();
    // If free aiming is still on after the restore, the last starting weapon is taken instead.
    // With none remembered, the greater of −1 and 0 gives bare hands.
    if (m_freeAim && m_freeAim->IsActive()) // a struggle has stored the gun in place of what came before it
        EquipWeapon(std::max(m_lastEquippedStartingWeaponIndex, UnarmedWeaponListIndex), true);
    game->ZombieManager->SetPlayerLeading(true);
    game->PlayerMovement->Jump();
    if (OnMovementStateChanged)
        OnMovementStateChanged(true);
}
