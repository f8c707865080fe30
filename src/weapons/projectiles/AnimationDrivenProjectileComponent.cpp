/*
 * An event call with an index picks the launch place and passes the target stored by the last
 * FireAt on to the base class, which does the firing.
 */
#include "weapons/projectiles/AnimationDrivenProjectileComponent.h"

#include "engine/types/TypeBuilder.h"

void AnimationDrivenProjectileComponent::Describe(engine::TypeBuilder<AnimationDrivenProjectileComponent>& type)
{
    type.Field("m_launchLocations", &AnimationDrivenProjectileComponent::m_launchLocations)
        .Method("OnAttackAnimationEnded", &AnimationDrivenProjectileComponent::OnAttackAnimationEnded);
}

void AnimationDrivenProjectileComponent::OnAttackAnimationEnded(int index)
{
    // An index outside the list throws, and so does a negative one, since the cast makes it huge.
    launchLocation = m_launchLocations.at(static_cast<size_t>(index));
    launchLocation->SetActive(false);
    // Names the base class because this class's own FireAt would only store the target again.
    Super::FireAt(m_target.get());
}
