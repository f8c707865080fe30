/*
 * Plays one arm animation at the moment that the trigger type picks: on firing, on a hit or on a
 * kill. A looping one is a bool parameter that ActionReleased clears; the other kind is a trigger
 * and is not taken back.
 */
#include "weapons/feel/TriggerAnimOnFireComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"

void TriggerAnimOnFireComponent::Describe(engine::TypeBuilder<TriggerAnimOnFireComponent>& type)
{
    type.Field("m_animTrigger", &TriggerAnimOnFireComponent::m_animTrigger)
        .Field("m_looping", &TriggerAnimOnFireComponent::m_looping)
        .Field("m_triggerType", &TriggerAnimOnFireComponent::m_triggerType);
}

void TriggerAnimOnFireComponent::WeaponAction(bool)
{
    if (m_triggerType == EffectTriggerType::Fire)
        Play();
}

void TriggerAnimOnFireComponent::PostZombieDamaged(engine::SceneObject&, const DamageInfo& damageInfo)
{
    // Hit includes fatal hits, while Fatal ignores those that the target survives.
    if (m_triggerType == EffectTriggerType::Hit || (m_triggerType == EffectTriggerType::Fatal && damageInfo.fatal))
        Play();
}

void TriggerAnimOnFireComponent::ActionReleased()
{
    // Cleared whatever the trigger type, even if nothing has set it.
    if (m_looping)
        GameContext::Instance()->PlayerAnimation->SetParameter(m_animTrigger, false);
}

void TriggerAnimOnFireComponent::Play() const
{
    PlayerAnimation& arms = *GameContext::Instance()->PlayerAnimation;
    if (m_looping)
        arms.SetParameter(m_animTrigger, true);
    else
        arms.SetTriggers(m_animTrigger, true);
}
