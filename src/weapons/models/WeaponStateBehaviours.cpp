/*
 * Callbacks that animator states run when they are entered, updated or left, either to set
 * animator parameters or to act on the weapon in the player's hand. Those that need the weapon ask
 * WeaponOfPlayer at that moment and do nothing without one. Reloads in several rounds share the
 * integer PARAM_RELOAD_COUNT: IndividualBulletReloadBehaviour only reads it, while
 * DivergentAnimationReloadBehaviour also counts it down.
 */
#include "weapons/models/WeaponStateBehaviours.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"
#include "weapons/models/WeaponLookat.h"
#include "weapons/rounds/ShellDisplayRevolverComponent.h"

#include <algorithm>

using engine::Animator;
using engine::AnimatorState;

namespace
{

/// None outside a run.
WeaponBehaviour* WeaponOfPlayer()
{
    const auto game = GameContext::Instance();
    return game && game->PlayerAttack ? game->PlayerAttack->EquippedWeapon() : nullptr;
}

// The restriction is a plain flag and not a count, so the first call with false lifts it, however
// many calls with true came before.
void RestrictAim(bool restricted)
{
    if (const WeaponBehaviour* weapon = WeaponOfPlayer())
        weapon->WeaponLookat->SetAimRestricted(restricted);
}

} // namespace

void AnimatorStateLock::Describe(engine::TypeBuilder<AnimatorStateLock>& type)
{
    type.Field("m_stayLockedOnExit", &AnimatorStateLock::m_stayLockedOnExit);
}

void AnimatorStateLock::OnStateUpdate(Animator& animator, const AnimatorState&)
{
    // Set on each update and not just on entry: if another state clears the flag on its way out
    // after this one was entered, the next update sets it again.
    animator.SetBool(PlayerAnimation::TRIGGER_LOCKED, true);
}

void AnimatorStateLock::OnStateExit(Animator& animator, const AnimatorState&)
{
    // With m_stayLockedOnExit the flag outlives the state, and something else has to clear it.
    if (!m_stayLockedOnExit)
        animator.SetBool(PlayerAnimation::TRIGGER_LOCKED, false);
}

void AnimParameterToggle::Describe(engine::TypeBuilder<AnimParameterToggle>& type)
{
    type.Field("m_parameterName", &AnimParameterToggle::m_parameterName)
        .Field("m_parameterSetting", &AnimParameterToggle::m_parameterSetting)
        .Field("m_onEnter", &AnimParameterToggle::m_onEnter);
}

void AnimParameterToggle::OnStateEnter(Animator& animator, const AnimatorState&)
{
    // The value is not taken back when the state is left; undoing it needs a second toggle with
    // the opposite setting.
    if (m_onEnter)
        animator.SetBool(m_parameterName, m_parameterSetting);
}

void AnimParameterToggle::OnStateExit(Animator& animator, const AnimatorState&)
{
    if (!m_onEnter)
        animator.SetBool(m_parameterName, m_parameterSetting);
}

void IndividualBulletReloadBehaviour::OnStateEnter(Animator&, const AnimatorState&)
{
    const WeaponBehaviour* weapon = WeaponOfPlayer();
    // Looked up on the first entry that finds it and kept for later ones. On a weapon without this
    // component it stays empty, and OnStateExit then does nothing.
    if (!m_ammoComponent && weapon)
        m_ammoComponent = weapon->GetComponent<AmmoComponentInterruptableReload>();
}

void IndividualBulletReloadBehaviour::OnStateExit(Animator& animator, const AnimatorState&)
{
    // An interrupted reload gets neither a further round nor the ammo of the one being left.
    if (!m_ammoComponent || m_ammoComponent->Interrupted())
        return;
    // Above 0 the next round is started before the ammo of this one is reported; at 0 this was the
    // last round and only the report remains.
    if (animator.GetInt(PlayerAnimation::PARAM_RELOAD_COUNT) > 0)
        m_ammoComponent->ReloadStart();
    m_ammoComponent->OnAmmoRecieved();
}

void DivergentAnimationReloadBehaviour::Describe(engine::TypeBuilder<DivergentAnimationReloadBehaviour>& type)
{
    type.Field("m_ammoAddedInAnimation", &DivergentAnimationReloadBehaviour::m_ammoAddedInAnimation);
}

void DivergentAnimationReloadBehaviour::OnStateEnter(Animator& animator, const AnimatorState&)
{
    // With a count of 5 and 2 added per round, the first entry leaves 3 and triggers another
    // round, the second leaves 1 and triggers again, and the third gives -1, which triggers
    // nothing and is stored as 0.
    const int left = animator.GetInt(PlayerAnimation::PARAM_RELOAD_COUNT) - m_ammoAddedInAnimation;
    if (left > 0)
        animator.SetTrigger(PlayerAnimation::TRIGGER_RELOAD);
    animator.SetInt(PlayerAnimation::PARAM_RELOAD_COUNT, std::max(left, 0));
}

void ReloadTimerOverideBehaviour::OnStateExit(Animator&, const AnimatorState&)
{
    if (WeaponBehaviour* weapon = WeaponOfPlayer())
    {
        // The reload is ended in both places that take part in it, the player's attack and the
        // weapon's own timer.
        weapon->PlayerAttack->InterruptReload();
        weapon->SetReloadTimer(0.0f);
    }
}

void RefreshShellDisplay::OnStateEnter(Animator&, const AnimatorState&)
{
    const WeaponBehaviour* weapon = WeaponOfPlayer();
    // Weapons without this component are passed over, so the state can be used in any weapon's
    // animator.
    if (auto* drum = weapon ? weapon->GetComponent<ShellDisplayRevolverComponent>() : nullptr)
        drum->ResetDisplay();
}

void RestrictAimingBehaviour::OnStateEnter(Animator&, const AnimatorState&)
{
    RestrictAim(true);
}

void RestrictAimingBehaviour::OnStateExit(Animator&, const AnimatorState&)
{
    RestrictAim(false);
}
