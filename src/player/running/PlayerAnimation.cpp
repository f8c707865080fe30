/*
 * Keeps the player's own animator and that of the weapon in hand in step: what happens in the game
 * arrives as events and goes on as parameters and triggers to all animators in the list. OnStart
 * subscribes to the attack, grenade, movement, death and run events, while Init swaps the weapon
 * along with its animator and the events it raises. Some of those act back on the game: they
 * release a grenade, halt the player or let them run on. During a reload a lock on the animator
 * holds back lesser movements such as stumbles.
 */
#include "player/running/PlayerAnimation.h"

#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunState.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/models/WeaponAnimations.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieAnimationManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <utility>

using engine::Animator;
using engine::NameHash;

void PlayerAnimation::Describe(engine::TypeBuilder<PlayerAnimation>& type)
{
    type.Field("m_playerAnimator", &PlayerAnimation::m_playerAnimator)
        .Field("m_aimTime", &PlayerAnimation::m_aimTime)
        .Field("m_curve", &PlayerAnimation::m_curve)
        .Method("TriggerAudio", &PlayerAnimation::TriggerAudio);
}

void PlayerAnimation::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerAnimation = this;
    AddAnimator(m_playerAnimator.get());
}

void PlayerAnimation::OnStart()
{
    const auto game = GameContext::Instance();
    // Whatever the context lacks at this moment is passed over, and nothing here subscribes to it
    // later.
    if (PlayerAttack* attack = game->PlayerAttack.get())
    {
        attack->OnBulletFiredEvent.Add(this, &PlayerAnimation::OnBulletFired);
        attack->OnPutAwayWeaponEvent.Add(this, &PlayerAnimation::OnPutAwayWeapon);
        attack->OnTriggerReleasedEvent.Add(this, &PlayerAnimation::StopFiring);
        attack->OnReloadStartEvent.Add(this, &PlayerAnimation::OnReloadStart);
        attack->OnStartAimingEvent.Add(this, &PlayerAnimation::OnStartAiming);
        attack->OnStopAimingEvent.Add(this, &PlayerAnimation::OnStopAiming);
        attack->OnWeaponEquipEvent.Add(this, &PlayerAnimation::OnWeaponEquip);
        attack->OnWeaponUnequipEvent.Add(this, &PlayerAnimation::OnWeaponUnequip);
        attack->OnAttachedGrenadeEvent.Add(this, &PlayerAnimation::OnAttachedGrenade);
    }
    if (const auto& grenades = game->GrenadeAttack)
        grenades->OnStartGrenadeThrowEvent.Add(this, &PlayerAnimation::OnStartGrenadeThrow);
    if (PlayerMovement* movement = game->PlayerMovement.get())
    {
        movement->OnPlayerStumble.Add(this, &PlayerAnimation::OnPlayerStumble);
        movement->OnPlayerJump.Add(this, &PlayerAnimation::OnPlayerJump);
        movement->OnPlayerGapJump.Add(this, &PlayerAnimation::OnPlayerJump);
    }
    if (PlayerDeath* death = game->PlayerDeath.get())
        death->OnPlayerDeath.Add(this, &PlayerAnimation::OnPlayerDeath);
    // The end of a run goes the same way as letting go of the trigger.
    if (GameModeManager* run = game->GameModeManager.get())
        run->OnRunCompleted.Add(this, &PlayerAnimation::StopFiring);
}

void PlayerAnimation::OnUpdate()
{
    StepAim();
}

// The weapon

void PlayerAnimation::Init(WeaponBehaviour& weapon)
{
    // The old weapon leaves first, so that its animator gets none of the values meant for the new
    // one.
    RemoveWeapon();
    AddWeapon(&weapon);
    // Follows AddWeapon, because SetParameter reaches just the animators that are in the list when
    // it is called.
    const float speed = GetFireSpeed(true);
    SetParameter(PARAM_ATTACK_SPEED, speed);
    SetParameter(PARAM_COCK_SPEED, speed);
    SetParameter(PARAM_ATTACK_SPEED_COMPLETE, GetFireSpeed(false));
}

void PlayerAnimation::AddWeapon(WeaponBehaviour* weapon)
{
    if (!weapon)
        return;
    AddAnimator(weapon->WeaponAnimator.get());
    ListenTo(*weapon, true);
    m_currentWeapon = weapon;
    SetParameter(PARAM_AMMO_COUNT, weapon->AmmoCount());
}

void PlayerAnimation::RemoveWeapon()
{
    if (!m_currentWeapon)
        return;
    RemoveAnimator(m_currentWeapon->WeaponAnimator.get());
    ListenTo(*m_currentWeapon, false);
    // Cleared only now, as the two calls above still need the weapon.
    m_currentWeapon = nullptr;
    const auto& movement = GameContext::Instance()->PlayerMovement;
    // Exchange reads the flag and lowers it in one go, so the speed is given back once for each
    // stop.
    if (std::exchange(m_weaponStopsPlayer, false) && movement) // its clip ends before it lets them run on
    {
        movement->ResetSpeed();
        movement->SetDisableFlatWallDeath(false);
    }
}

// The events belong to the WeaponAnimations beside the weapon; one without them can neither
// release a grenade nor halt the player through here.
void PlayerAnimation::ListenTo(const WeaponBehaviour& weapon, bool listen)
{
    auto* animations = weapon.GetComponent<WeaponAnimations>();
    if (!animations)
        return;
    const auto set = [&](engine::Event<>& event, void (PlayerAnimation::*handler)()) {
        // Removing comes first even when adding, so that a second call for the same weapon does
        // not subscribe the handler twice.
        event.Remove(this, handler);
        if (listen)
            event.Add(this, handler);
    };
    set(animations->GrenadeReleaseEvent, &PlayerAnimation::OnGrenadeRelease);
    set(animations->OnPlayerStopCalledEvent, &PlayerAnimation::OnPlayerStopCalled);
    set(animations->OnPlayerResumeCalledEvent, &PlayerAnimation::OnPlayerResumeCalled);
}

// Null with no weapon, or for one without an animator, so callers have to check.
Animator* PlayerAnimation::WeaponAnimator() const
{
    return m_currentWeapon ? m_currentWeapon->WeaponAnimator.get() : nullptr;
}

// All that moves

void PlayerAnimation::AddAnimator(Animator* animator)
{
    if (animator)
        m_animators.emplace_back(animator);
}

bool PlayerAnimation::RemoveAnimator(const Animator* animator)
{
    return std::erase(m_animators, animator) > 0;
}

// Unlike SetTriggers, this does not ask whether an animator has the parameter.
void PlayerAnimation::SetParameter(NameHash parameter, float value)
{
    ForEachAnimator([&](Animator& animator) { animator.SetFloat(parameter, value); });
}

void PlayerAnimation::SetParameter(NameHash parameter, int value)
{
    ForEachAnimator([&](Animator& animator) { animator.SetInt(parameter, value); });
}

void PlayerAnimation::SetParameter(NameHash parameter, bool value)
{
    ForEachAnimator([&](Animator& animator) { animator.SetBool(parameter, value); });
}

// A speed of −1 leaves the animators' speed as it is; any other value is set on those that take
// the trigger. With lockForReload they then refuse later triggers that do not ignore the lock.
void PlayerAnimation::SetTriggers(NameHash trigger, bool ignoreLock, float speed, bool lockForReload)
{
    ForEachAnimator([&](Animator& animator) {
        // Judged for each animator on its own: the player's may still stumble while the weapon's
        // is locked in a reload.
        if (!animator.HasParameter(trigger) || (!ignoreLock && animator.GetBool(TRIGGER_LOCKED)))
            return;
        animator.SetTrigger(trigger);
        if (speed != -1.0f)
            animator.SetSpeed(speed);
        if (!lockForReload)
            return;
        animator.SetBool(TRIGGER_LOCKED, true);
        // One of these may have been set just before and still be waiting; left alone, it could
        // cut into the reload that the lock is there to protect.
        for (const NameHash lesser : {TRIGGER_STUMBLE_LEFT, TRIGGER_STUMBLE_RIGHT, TRIGGER_JUMP, TRIGGER_DRAW})
            animator.ResetTrigger(lesser);
    });
}

void PlayerAnimation::ResetTriggers(NameHash trigger)
{
    ForEachAnimator([&](Animator& animator) { animator.ResetTrigger(trigger); });
}

// Drops the stumbles, jumps and hops still waiting on any animator, so that none of them plays
// into the player's death.
void PlayerAnimation::ForgetSteps()
{
    for (const NameHash step :
         {TRIGGER_STUMBLE_LEFT, TRIGGER_STUMBLE_RIGHT, TRIGGER_JUMP, TRIGGER_JUMP_DOWN, TRIGGER_HOP_DOWN})
        ResetTriggers(step);
}

void PlayerAnimation::SetEnabled(bool enabled)
{
    ForEachAnimator([&](Animator& animator) { animator.SetEnabled(enabled); });
}

// One locked animator is enough.
bool PlayerAnimation::IsAnimatorLocked() const
{
    return std::ranges::any_of(m_animators,
                               [](const auto& animator) { return animator && animator->GetBool(TRIGGER_LOCKED); });
}

// Passes over empty entries, so the visitors can use the reference without a check.
template <typename Visitor>
void PlayerAnimation::ForEachAnimator(const Visitor& visit) const
{
    for (const auto& animator : m_animators)
        if (animator)
            visit(*animator);
}

// Aiming

void PlayerAnimation::StepAim()
{
    // The time for the whole way from 0 to 1 is m_aimTime: if that were 0.25 seconds, a frame of
    // 0.05 would make a step of 0.2.
    const float step = engine::Time::Delta() / m_aimTime;
    m_currentAim = std::clamp(m_currentAim + (m_targetAim > m_currentAim ? step : -step), 0.0f, 1.0f);
    // The curve shapes just what the animators see; m_currentAim itself moves in even steps.
    SetParameter(PARAM_AIMING, m_curve.Evaluate(m_currentAim));
}

// Puts the aim there at once, without steps in between, and makes it the target as well.
void PlayerAnimation::SetCurrentAim(float newAim)
{
    m_targetAim = newAim;
    m_currentAim = newAim;
    SetParameter(PARAM_AIMING, m_curve.Evaluate(newAim));
}

// Starts at the one value and heads for the other, with the first step taken now and not at the
// next update.
void PlayerAnimation::SetCurrentAim(float newAim, float targetAim)
{
    m_currentAim = newAim;
    m_targetAim = targetAim;
    StepAim();
}

// What the player does

void PlayerAnimation::OnBulletFired(bool wasAttacking, WeaponBehaviour* weapon, const PlayerAttack::Kills&, bool)
{
    // Has to come before the advance below: moving on by no time at all lets the weapon's animator
    // take up in this frame what is set here.
    ShowShot(wasAttacking, *weapon);
    // In this frame already: a shot may cut into any movement, and the flash wants the muzzle where it then is.
    if (Animator* animator = WeaponAnimator(); animator && animator->ActiveAndEnabled())
        animator->Advance(0.0f);
}

// Picks one of three ways to show a shot: a lasting state for automatic weapons, a trigger of its
// own for bursts that can vary their shots, and the attack trigger for the rest.
void PlayerAnimation::ShowShot(bool wasAttacking, const WeaponBehaviour& weapon)
{
    SetParameter(PARAM_AMMO_COUNT, weapon.AmmoCount());
    SetParameter(PARAM_AMMO_TOTAL_COUNT, weapon.AmmoCount() + weapon.AmmoStored());
    // Further shots just set the same state again. An automatic weapon whose animator lacks the
    // parameter goes on to the attack trigger instead.
    if (weapon.FiringType() == WeaponFireType::AUTOMATIC && weapon.WeaponAnimator &&
        weapon.WeaponAnimator->HasParameter(PARAM_FIRING))
    {
        SetParameter(PARAM_FIRING, true);
        return;
    }
    if (weapon.FiringType() == WeaponFireType::BURST)
    {
        const BurstData& burst = weapon.LevelDefinition().m_componentLoader.m_burstData;
        if (burst.CanVaryShots())
        {
            SetTriggers(TRIGGER_SINGLE_SHOT, true);
            return;
        }
        // One movement shows the whole burst, unless each shot has its own.
        if (wasAttacking && !burst.m_useSingleAnimation)
            return;
    }
    SetTriggers(TRIGGER_ATTACK, true);
}

void PlayerAnimation::OnReloadStart()
{
    if (!m_currentWeapon)
        return;
    // Stays 0 without an AmmoComponent. With the unlimited bonus a full clip is shown, otherwise
    // what the next clip will hold.
    int rounds = 0;
    if (const auto* ammo = m_currentWeapon->GetComponent<AmmoComponent>())
        rounds = m_currentWeapon->UnlimitedAmmoBonus() ? ammo->AmmoPerClip() : ammo->AmmoInNextClip();
    // Already the count for the new clip, not what is left in the old one.
    SetParameter(PARAM_AMMO_COUNT, rounds);
    SetParameter(PARAM_RELOAD_SPEED, GetReloadSpeed());

    const Animator* animator = WeaponAnimator();
    // A weapon without a reload trigger gets the start trigger instead, with no lock and its speed
    // left alone.
    if (animator && animator->HasParameter(TRIGGER_RELOAD))
    {
        SetParameter(PARAM_RELOAD_COUNT, rounds);
        // The speed of 1 replaces one that a grenade throw may have left behind; the pace of the
        // reload has its own parameter, set above.
        SetTriggers(TRIGGER_RELOAD, true, 1.0f, true);
    }
    else
        SetTriggers(TRIGGER_START_WEAPON, true);
}

void PlayerAnimation::OnWeaponEquip(WeaponBehaviour* weapon, engine::SceneObject*)
{
    SetParameter(PARAM_SPEED, weapon->Definition().IsMounted() ? 0.0f : 1.0f);
}

void PlayerAnimation::OnStartGrenadeThrow(float throwTime)
{
    // This speed stays on the animators that take the trigger until OnGrenadeRelease sets it back
    // to 1.
    SetTriggers(TRIGGER_THROW_GRENADE, true, GetGrenadeSpeed(throwTime));
}

// Raised by the weapon's animations, which thus decide the moment at which GrenadeAttack is told
// to let go.
void PlayerAnimation::OnGrenadeRelease()
{
    ForEachAnimator([](Animator& animator) { animator.SetSpeed(1.0f); });
    if (const auto& grenades = GameContext::Instance()->GrenadeAttack)
        grenades->OnGrenadeThrowRelease();
}

// What happens to them

void PlayerAnimation::OnPlayerStumble(float side, ZombieBehaviour*, int force)
{
    if (const auto& run = GameContext::Instance()->GameModeManager; run && run->m_runCompleted)
        return;
    // Set ahead of the trigger, so that the level is there when the stumble starts.
    SetParameter(PARAM_SUMBLE_LEVEL, force);
    // A side above 0 stumbles left, 0 or less right. The lock is respected, so an animator in a
    // reload leaves the stumble out.
    SetTriggers(side > 0.0f ? TRIGGER_STUMBLE_LEFT : TRIGGER_STUMBLE_RIGHT);
}

void PlayerAnimation::OnPlayerDeath(PlayerDeath::PlayerDeathType deathType, ZombieBehaviour* killer)
{
    // Stands before the returns below, so that waiting steps are dropped even if there is no set
    // to take a death trigger from.
    ForgetSteps();
    const auto& zombies = GameContext::Instance()->ZombieManager;
    if (!zombies || !zombies->ZombieAnimations())
        return;
    const ZombieAnimationManager& animations = *zombies->ZombieAnimations();
    // Just a flat wall with a known killer uses that zombie's own set; without a killer, or for
    // another kind of death, the default set serves.
    const bool hasFamily = killer && deathType == PlayerDeath::PlayerDeathType::FlatWall;
    const ZombieAnimationSet* family =
        hasFamily ? animations.GetAnimationSet(*killer->ZombieDefinition()) : animations.DefaultAnimationSet();
    if (!family)
        return;
    // Other kinds of death set no trigger here. These two ignore the lock, so a death can cut into
    // a reload.
    if (deathType == PlayerDeath::PlayerDeathType::Bullets)
        SetTriggers(family->m_bulletsKillTrigger, true, -1.0f);
    else if (deathType == PlayerDeath::PlayerDeathType::FlatWall)
        SetTriggers(family->m_flatWallKillTrigger, true, -1.0f);
}

void PlayerAnimation::OnPlayerStopCalled()
{
    if (!Utils::IsPlayerActive())
        return;
    PlayerMovement& movement = *GameContext::Instance()->PlayerMovement;
    // A curve with a single key has the same value everywhere, so the multiplier is 0 throughout
    // and the player comes to a halt.
    const engine::Curve stop({{.time = 0.0f, .value = 0.0f}});
    movement.ApplySpeedMultiplierLerpCurve(&stop, 0.1f);
    // Stays off until the resume routine or RemoveWeapon switches it on again; both ways out have
    // to do so.
    movement.SetDisableFlatWallDeath(true);
    movement.UpdateAnimationSpeed();
    // Tells RemoveWeapon to let the player go, should the weapon be taken away before it calls for
    // the resume.
    m_weaponStopsPlayer = true;
}

void PlayerAnimation::OnPlayerResumeCalled()
{
    if (!Utils::IsPlayerActive())
        return;
    // Lowered before the routine starts, so that a change of weapon during the run-up does not
    // reset the speed.
    m_weaponStopsPlayer = false;
    StartRoutine(ResumeRunning());
}

engine::Routine PlayerAnimation::ResumeRunning()
{
    constexpr float Duration = 1.0f; // seconds
    const engine::Ref<PlayerMovement> movement = GameContext::Instance()->PlayerMovement;
    // From a tenth of the speed at the start to all of it at the end, slow at both ends.
    const engine::Curve resume = engine::Curve::EaseInOut(0.0f, 0.1f, 1.0f, 1.0f);
    movement->ApplySpeedMultiplierLerpCurve(&resume, Duration);
    movement->SetDisableFlatWallDeath(false);
    // The multiplier changes over the whole second, so the animation speed is brought up to date
    // in each frame: about twenty times at 0.05 seconds a frame.
    for (float passed = 0.0f; passed < Duration; passed += engine::Time::Delta())
    {
        movement->UpdateAnimationSpeed();
        co_await engine::NextFrame();
    }
}

// Passes a step on as true and a landing as false; any other id does nothing.
void PlayerAnimation::TriggerAudio(std::string triggerID)
{
    if (triggerID == Audio::FootStepTrigger)
        OnFootstep.Raise(true);
    else if (triggerID == Audio::FootLandTrigger)
        OnFootstep.Raise(false);
}
