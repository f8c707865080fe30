/*
 * Switches a weapon between bullets and a single muzzle grenade. A press starts the hands'
 * animation, flips grenadeMode and blocks firing through grenadeModeTransitioning until a clip
 * calls back. The next shot then goes through OverrideWeaponAction, which launches the grenade
 * with the base class's delay and returns to bullets. The explosion is awaited through an event of
 * ZombieDamage, to shake the screen once.
 */
#include "weapons/abilities/AttachedSpigotGrenadeLauncherComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/weapons/AlternativeFireUIIcons.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/feel/ScreenShakeBombletExplosionComponent.h"
#include "weapons/flashes/DualMuzzleFlashComponent.h"
#include "weapons/models/AnimationEventRegistor.h"

void AttachedSpigotGrenadeLauncherComponent::Describe(engine::TypeBuilder<AttachedSpigotGrenadeLauncherComponent>& type)
{
    using Self = AttachedSpigotGrenadeLauncherComponent;
    type.Field("m_hudSecondaryIconID", &Self::m_hudSecondaryIconID)
        .Field("m_specialMuzzleFlash", &Self::m_specialMuzzleFlash)
        .Field("m_shakeBombletExplosion", &Self::m_shakeBombletExplosion)
        .Method("SetGrenadeLoad", &Self::SetGrenadeLoad)
        .Method("ToggleGrenadeLoaded", &Self::ToggleGrenadeLoaded)
        .Method("RefreshHudIcon", &Self::RefreshHudIcon)
        .Method("RefreshHudFromAnimator", &Self::RefreshHudFromAnimator)
        .Method("RefreshRifleFireFromAnimator", &Self::RefreshRifleFireFromAnimator);
}

void AttachedSpigotGrenadeLauncherComponent::OnCreate()
{
    m_eventRegistor = GetComponent<AnimationEventRegistor>();
}

void AttachedSpigotGrenadeLauncherComponent::PlayModelEvent(std::string id) const
{
    if (m_eventRegistor)
        m_eventRegistor->PlayEvent(std::move(id));
}

// On and off

void AttachedSpigotGrenadeLauncherComponent::TriggerSecondaryFire()
{
    // The order matters: this call reads the mode that is being left to pick the animation and the
    // model event. Toggling first would pick the opposite ones.
    AttachOrRemoveGrenade();
    ToggleGrenadeLoaded();
}

void AttachedSpigotGrenadeLauncherComponent::AttachOrRemoveGrenade()
{
    grenadeModeTransitioning = true;
    GameContext::Instance()->PlayerAnimation->SetTriggers(
        grenadeMode ? PlayerAnimation::PARAM_SWITCH_SINGLESHOT : PlayerAnimation::PARAM_SWITCH_AUTO, true, -1.0f);
    HideIcon();
    if (!grenadeMode)
        PlayModelEvent("ShowGrenade");
}

void AttachedSpigotGrenadeLauncherComponent::SetGrenadeLoad(bool loaded)
{
    grenadeMode = loaded;
    if (m_specialMuzzleFlash)
        m_specialMuzzleFlash->FireSecondary = loaded;
    // With the grenade on, a shot uses none of the weapon's rounds.
    if (AmmoComponent* rounds = m_weapon->AmmoComponent())
        rounds->SetAmmoUsagePerShot(loaded ? 0 : -1);
}

void AttachedSpigotGrenadeLauncherComponent::RefreshRifleFireFromAnimator()
{
    GameContext::Instance()->PlayerAnimation->SetTriggers(PlayerAnimation::FAST_SWITCH, true, -1.0f);
    grenadeModeTransitioning = false;
}

void AttachedSpigotGrenadeLauncherComponent::OnEquip()
{
    Super::OnEquip();
    SetGrenadeLoad(false);
    // Putting the weapon away may cut a clip short before it calls back. Without this reset the
    // weapon could then not fire.
    grenadeModeTransitioning = false;
    ShowAvailability();
}

// The shot

bool AttachedSpigotGrenadeLauncherComponent::OnPotentialTargetsSelected(WeaponTargets& selected,
                                                                        const WeaponTargets& possible)
{
    // The grenade does its damage by exploding, so the shot itself must hit nobody. The base class
    // already gets the emptied list.
    if (grenadeMode)
        selected.clear();
    return Super::OnPotentialTargetsSelected(selected, possible);
}

// True when the grenade went off in place of the usual shot.
bool AttachedSpigotGrenadeLauncherComponent::OverrideWeaponAction()
{
    if (!grenadeMode)
        return false;
    FireGrenade();
    return true;
}

void AttachedSpigotGrenadeLauncherComponent::FireGrenade()
{
    PlayerAnimation& arms = *GameContext::Instance()->PlayerAnimation;
    // Set before the trigger, so that the attack animation starts with the right mode.
    arms.SetParameter(PlayerAnimation::GRENADE_MODE, grenadeMode);
    arms.SetTriggers(PlayerAnimation::TRIGGER_ATTACK, true);
    BeginLaunch();
    m_abilityActive = false;
    PlayModelEvent("HideGrenade");
    ShowAvailability();
    // Listens from the shot until this grenade's explosion; TriggerScreenShake removes itself
    // again.
    GameContext::Instance()->ZombieDamage->OnZombiesExploded.Add(
        this, &AttachedSpigotGrenadeLauncherComponent::TriggerScreenShake);
    if (m_specialMuzzleFlash)
        m_specialMuzzleFlash->WeaponAction(false);
    // Comes last because the steps above, such as the arms' parameter and the muzzle flash, still
    // need the grenade mode. The launch itself follows after its delay, when the mode is already
    // off.
    SetGrenadeLoad(false);
}

void AttachedSpigotGrenadeLauncherComponent::TriggerScreenShake(const WeaponTargets&, ZombieDamage::DamageSource source,
                                                                WeaponBehaviour*)
{
    // Explosions from other sources are ignored and leave the subscription in place.
    if (source != ZombieDamage::DamageSource::ATTACHED_GRENADE)
        return;
    if (m_shakeBombletExplosion)
        m_shakeBombletExplosion->TriggerScreenShake();
    GameContext::Instance()->ZombieDamage->OnZombiesExploded.Remove(
        this, &AttachedSpigotGrenadeLauncherComponent::TriggerScreenShake);
}

// Its button

void AttachedSpigotGrenadeLauncherComponent::RefreshHUD(bool active)
{
    // While the hands are busy the icon stays hidden; a refresh could bring it back too early.
    if (!grenadeModeTransitioning)
        Super::RefreshHUD(active);
}

void AttachedSpigotGrenadeLauncherComponent::RefreshHudIcon()
{
    if (const UIHUD* display = HUD())
        display->AltFireIcons()->SetAttachmentIcon(grenadeMode ? m_hudSecondaryIconID : m_hudIconID);
    // Done even without a HUD, since CanTriggerWeapon refuses shots as long as the flag is set.
    grenadeModeTransitioning = false;
    ShowAvailability();
}

void AttachedSpigotGrenadeLauncherComponent::OnAmmoCollected()
{
    Super::OnAmmoCollected();
    if (ActiveAndEnabled())
        RefreshHudIcon();
}
