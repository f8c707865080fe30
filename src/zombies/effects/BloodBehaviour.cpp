/*
 * SetBehaviours sizes and rolls a splatter by the kind of hit, ties it to the wound and schedules
 * its end. From then on OnUpdate copies the wound's position each frame, but not its rotation.
 */
#include "zombies/effects/BloodBehaviour.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"

void BloodBehaviour::Describe(engine::TypeBuilder<BloodBehaviour>& type)
{
    type.Field("nonFatalSplatterSize", &BloodBehaviour::nonFatalSplatterSize)
        .Field("fatalSplatterSize", &BloodBehaviour::fatalSplatterSize)
        .Field("critSplatterIncreaseFactor", &BloodBehaviour::critSplatterIncreaseFactor)
        .Field("minRotateFatal", &BloodBehaviour::minRotateFatal)
        .Field("maxRotateFatal", &BloodBehaviour::maxRotateFatal)
        .Field("minRotateNonFatal", &BloodBehaviour::minRotateNonFatal)
        .Field("maxRotateNonFatal", &BloodBehaviour::maxRotateNonFatal);
}

void BloodBehaviour::SetBehaviours(engine::SceneObject* origin, bool fatal, bool criticalHit)
{
    constexpr float Lifetime = 2.0f; // seconds
    m_wound = origin;
    // With the defaults a fatal critical hit gives 0.015 * 2 = 0.03, while a critical hit that
    // does not kill stays at 0.008.
    const float size =
        fatal ? fatalSplatterSize * (criticalHit ? critSplatterIncreaseFactor : 1.0f) : nonFatalSplatterSize;
    Transform().SetLocalScale(engine::Vector3::One() * size);
    const float roll =
        fatal ? RNGUtils::Range(minRotateFatal, maxRotateFatal) : RNGUtils::Range(minRotateNonFatal, maxRotateNonFatal);
    // Added to the present rotation, so a second call would turn it further.
    Transform().Rotate({0.0f, 0.0f, roll});
    engine::Destroy(GetObject(), Lifetime);
}

void BloodBehaviour::OnUpdate()
{
    // Without a wound the splatter stays where it is.
    if (m_wound)
        Transform().SetPosition(m_wound->Transform().Position());
}
