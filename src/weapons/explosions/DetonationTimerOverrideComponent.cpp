/*
 * Describes the minimum delay to the type system; the class has no other behaviour here.
 */
#include "weapons/explosions/DetonationTimerOverrideComponent.h"

#include "engine/types/TypeBuilder.h"

void DetonationTimerOverrideComponent::Describe(engine::TypeBuilder<DetonationTimerOverrideComponent>& type)
{
    type.Field("m_minDelayOverride", &DetonationTimerOverrideComponent::m_minDelayOverride);
}
