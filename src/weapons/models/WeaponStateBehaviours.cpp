#include "weapons/models/WeaponStateBehaviours.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAnimation.h"
#include "player/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponentInterruptableReload.h"

using engine::Animator;
using engine::AnimatorState;

void AnimatorStateLock::Describe(engine::TypeBuilder<AnimatorStateLock>& type)
{
    type.Field("m_stayLockedOnExit", &AnimatorStateLock::m_stayLockedOnExit);
}

void AnimatorStateLock::OnStateUpdate(Animator& animator, const AnimatorState&)
{
    animator.SetBool(PlayerAnimation::TRIGGER_LOCKED, true);
}

void AnimatorStateLock::OnStateExit(Animator& animator, const AnimatorState&)
{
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
    const auto game = GameContext::Instance();
    const WeaponBehaviour* weapon = game && game->PlayerAttack ? game->PlayerAttack->EquippedWeapon() : nullptr;
    if (!m_ammoComponent && weapon)
        m_ammoComponent = weapon->GetComponent<AmmoComponentInterruptableReload>();
}

void IndividualBulletReloadBehaviour::OnStateExit(Animator& animator, const AnimatorState&)
{
    if (!m_ammoComponent || m_ammoComponent->Interrupted())
        return;
    if (animator.GetInt(PlayerAnimation::PARAM_RELOAD_COUNT) > 0)
        m_ammoComponent->ReloadStart();
    m_ammoComponent->OnAmmoRecieved();
}
