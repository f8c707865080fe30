/*
 * Clears the animator's reload trigger at the end of the frame in which the weapon is equipped.
 */
#include "weapons/firing/PreventReloadOnEquipComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "player/running/PlayerAnimation.h"

void PreventReloadOnEquipComponent::Describe(engine::TypeBuilder<PreventReloadOnEquipComponent>& type)
{
    type.Field("m_animator", &PreventReloadOnEquipComponent::m_animator);
}

void PreventReloadOnEquipComponent::OnEquip()
{
    StartRoutine(ForgetReload());
}

engine::Routine PreventReloadOnEquipComponent::ForgetReload()
{
    // An immediate reset would miss a reload trigger that is set later in the same frame.
    co_await engine::EndOfFrame();
    if (m_animator)
        m_animator->ResetTrigger(PlayerAnimation::TRIGGER_RELOAD);
}
