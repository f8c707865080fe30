/*
 * Describes two related types to the type builder: a set of clips, and the entry that ties the
 * path of such a set to companions.
 */
#include "content/zombies/CustomAnimationSet.h"

#include "engine/animation/AnimationClip.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void CustomAnimationSet::Describe(TypeBuilder<CustomAnimationSet>& type)
{
    type.Field("m_animations", &CustomAnimationSet::m_animations);
}

void ParametrizedAnimationSet::Describe(TypeBuilder<ParametrizedAnimationSet>& type)
{
    type.Field("m_companionIds", &ParametrizedAnimationSet::m_companionIds)
        .Field("m_animationSetPath", &ParametrizedAnimationSet::m_animationSetPath);
}
