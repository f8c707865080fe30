/*
 * Replaces the object's rotation once, at its start, with three angles drawn independently.
 */
#include "zombies/boss/RotationRandomizer.h"

#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"

void RotationRandomizer::Describe(engine::TypeBuilder<RotationRandomizer>& type)
{
    type.Field("m_variance", &RotationRandomizer::m_variance);
}

void RotationRandomizer::OnStart()
{
    // A variance of 90 gives -45 to 45 degrees; 0 keeps that axis at 0.
    const auto draw = [](float variance) { return RNGUtils::Range(-variance / 2.0f, variance / 2.0f); };
    const float pitch = draw(m_variance.x), yaw = draw(m_variance.y), roll = draw(m_variance.z);
    Transform().SetRotation(engine::Quaternion::Euler(pitch, yaw, roll));
}
