#include "weapons/damage/DisableZombieObjPostDmgComponent.h"

#include "engine/routines/Routine.h"
#include "engine/types/TypeBuilder.h"
#include "game/pools/PoolGameObjectBehaviour.h"

namespace
{

engine::Routine HideAfter(engine::Ref<engine::SceneObject> target, float seconds)
{
    co_await engine::Seconds(seconds);
    if (target)
        target->SetActive(false);
}

} // namespace

void DisableZombieObjPostDmgComponent::Describe(engine::TypeBuilder<DisableZombieObjPostDmgComponent>& type)
{
    type.Field("m_damageInfoConditionData", &DisableZombieObjPostDmgComponent::m_damageInfoConditionData)
        .Field("m_delay", &DisableZombieObjPostDmgComponent::m_delay);
}

void DisableZombieObjPostDmgComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    if (!m_damageInfoConditionData.Evaluate(damageInfo) || !target.ActiveInHierarchy())
        return;
    // What comes from a pool waits by itself: the wait then ends with this life, and cannot hide the next.
    engine::Component* pooled = target.GetComponent<PoolGameObjectBehaviour>();
    (pooled ? pooled : this)->StartRoutine(HideAfter(&target, m_delay));
}
