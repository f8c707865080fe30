/*
 * Fills the clip in steps during a reload. ReloadStart opens it, and each call of OnAmmoRecieved,
 * registered by name in Describe, moves some rounds over from the reserve. Since the rounds are
 * booked by then, ReloadFinished does nothing here. A shot in between first ends the reload and
 * then spends its rounds.
 */
#include "weapons/ammo/AmmoComponentInterruptableReload.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoData.h"

#include <algorithm>

void AmmoComponentInterruptableReload::Describe(engine::TypeBuilder<AmmoComponentInterruptableReload>& type)
{
    type.Field("m_ammoPerReload", &AmmoComponentInterruptableReload::m_ammoPerReload)
        .Field("m_firstReloadDoesntIncrementAmmo", &AmmoComponentInterruptableReload::m_firstReloadDoesntIncrementAmmo)
        .Method("OnAmmoRecieved", &AmmoComponentInterruptableReload::OnAmmoRecieved);
}

void AmmoComponentInterruptableReload::ReloadStart()
{
    m_reloading = true;
    m_interrupted = false;
}

void AmmoComponentInterruptableReload::OnAmmoRecieved()
{
    // A step that arrives after a shot has ended the reload must not add rounds.
    if (!m_reloading)
        return;
    const bool unlimited = m_weapon->UnlimitedAmmoBonus();
    const int before = AmmoCount();
    const int available = unlimited ? AmmoPerClip() : m_ammoStored;
    const int clipSize = Data().m_ammoPerClip == -1 ? AmmoPerClip() : Data().m_ammoPerClip;
    SetAmmoCount(std::clamp(before + std::min(m_ammoPerReload, available), 0, clipSize));
    // Only what went in is charged. With 7 of 8 in the clip, 2 per step and 5 in reserve, the clip
    // stops at 8 and the reserve drops to 4.
    if (!unlimited)
        m_ammoStored += before - AmmoCount();
    RefreshHUDAmmo();
}

void AmmoComponentInterruptableReload::WeaponAction(bool triggerHeld)
{
    if (m_weapon->ReloadTimer() > 0.0f)
        InterruptReload();
    Super::WeaponAction(triggerHeld);
    m_reloading = false;
}

void AmmoComponentInterruptableReload::InterruptReload()
{
    m_reloading = false;
    // Stays set until the next ReloadStart.
    m_interrupted = true;
    m_weapon->SetReloadTimer(Utils::NoTimerRunning);
    if (engine::Animator* animator = m_weapon->WeaponAnimator.get())
        animator->ResetTrigger(PlayerAnimation::TRIGGER_RELOAD);
    m_weapon->PlayerAttack->InterruptReload();
    m_weapon->OnReloadFinished();
}

bool AmmoComponentInterruptableReload::CanThrowGrenade()
{
    // Unlike in the base class, a reload does not forbid the throw; the animation's reload count
    // is set to 0 instead.
    if (const auto animation = GameContext::Instance()->PlayerAnimation; animation && m_weapon->Reloading())
        animation->SetParameter(PlayerAnimation::PARAM_RELOAD_COUNT, 0);
    return true;
}
