#include "weapons/damage/DOTDamageComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/PlayerAnimation.h"

#include <algorithm>

void DOTDamageComponent::Describe(engine::TypeBuilder<DOTDamageComponent>& type)
{
    type.Field("m_attackAnim", &DOTDamageComponent::m_attackAnim);
}

void DOTDamageComponent::OnEquip()
{
    if (!m_attackAnim.empty())
        GameContext::Instance()->PlayerAnimation->SetAnimationClipLength(m_attackAnim, PARAM_DOT_TIME, Duration());
}

bool DOTDamageComponent::DamageZombie(engine::SceneObject* target, int targetIndex)
{
    GameContext::Instance()->WorldManager->StartRoutine(Burn(this, target, targetIndex));
    return false;
}

engine::Routine DOTDamageComponent::Burn(engine::Ref<DOTDamageComponent> component,
                                         engine::Ref<engine::SceneObject> target, int targetIndex)
{
    const float duration = component->Duration();
    const float damage = static_cast<float>(component->Damage());
    for (float elapsed = 0.0f; elapsed < duration;)
    {
        co_await engine::NextFrame();
        if (!component || !target || !target->ActiveInHierarchy())
            co_return;
        const float slice = std::clamp(engine::Time::Delta(), 0.0f, duration - elapsed);
        component->DamageZombie(target.get(), targetIndex, slice / duration * damage);
        elapsed += slice;
    }
}
