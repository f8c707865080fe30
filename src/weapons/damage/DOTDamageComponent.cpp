/*
 * Deals a hit's damage in slices, frame by frame, over the weapon's damage duration. DamageZombie
 * only starts the Burn routine on a carrier and points the beam; Burn then calls the base class's
 * overload for each slice. The routine runs on the carrier, not on this component, so it holds
 * both component and target by Ref.
 */
#include "weapons/damage/DOTDamageComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/pools/PoolGameObjectBehaviour.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/beams/BeamComponent.h"

#include <algorithm>

void DOTDamageComponent::Describe(engine::TypeBuilder<DOTDamageComponent>& type)
{
    type.Field("m_attackAnim", &DOTDamageComponent::m_attackAnim)
        .Field("m_beamComponent", &DOTDamageComponent::m_beamComponent);
}

void DOTDamageComponent::OnEquip()
{
    if (!m_attackAnim.empty())
        GameContext::Instance()->PlayerAnimation->SetAnimationClipLength(m_attackAnim, PARAM_DOT_TIME, Duration());
    if (m_beamComponent)
        m_beamComponent->SetDuration(Duration());
}

bool DOTDamageComponent::DamageZombie(engine::SceneObject* target, int targetIndex)
{
    // A zombie or barrel ends its routines with its life; its pool may bring it back before anybody sees it gone.
    engine::Component* carrier = target ? target->GetComponent<PoolGameObjectBehaviour>() : nullptr;
    if (!carrier || !target->ActiveInHierarchy())
        carrier = GameContext::Instance()->WorldManager.get();
    carrier->StartRoutine(Burn(this, target, targetIndex));
    if (m_beamComponent)
        m_beamComponent->SetBeamTarget(target);
    // Whether the target dies is not known here, since the damage comes from the routine.
    return false;
}

engine::Routine DOTDamageComponent::Burn(engine::Ref<DOTDamageComponent> component,
                                         engine::Ref<engine::SceneObject> target, int targetIndex)
{
    // Both are read once, so they stay the same for the whole burn.
    const float duration = component->Duration();
    const float damage = static_cast<float>(component->Damage());
    // Without a duration all the damage falls at once, and the loop below does not run.
    if (duration <= 0.0f)
        component->DamageZombie(target.get(), targetIndex, damage);
    for (float elapsed = 0.0f; elapsed < duration;)
    {
        co_await engine::NextFrame();
        if (!component || !target || !target->ActiveInHierarchy())
            co_return;
        // Never more than the time left. With 60 damage over 3 seconds, a frame of 0.1 seconds
        // deals 2.
        const float slice = std::clamp(engine::Time::Delta(), 0.0f, duration - elapsed);
        if (slice > 0.0f) // nobody is hit while the game is paused
            component->DamageZombie(target.get(), targetIndex, slice / duration * damage);
        elapsed += slice;
    }
}
