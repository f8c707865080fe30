/*
 * Draws a starting pose, an axis and a speed on enabling, then turns the model by a small step in
 * each update.
 */
#include "weapons/projectiles/GrenadeAnimator.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "utils/random/RandomVector.h"

void GrenadeAnimator::Describe(engine::TypeBuilder<GrenadeAnimator>& type)
{
    type.Field("m_minStartAngle", &GrenadeAnimator::m_minStartAngle)
        .Field("m_maxStartAngle", &GrenadeAnimator::m_maxStartAngle)
        .Field("m_minRotation", &GrenadeAnimator::m_minRotation)
        .Field("m_maxRotation", &GrenadeAnimator::m_maxRotation)
        .Field("m_minRotationSpeed", &GrenadeAnimator::m_minRotationSpeed)
        .Field("m_maxRotationSpeed", &GrenadeAnimator::m_maxRotationSpeed);
}

// Tied to enabling and not to creation, so a grenade that is switched on again draws anew.
void GrenadeAnimator::OnEnable()
{
    Transform().SetEulerAngles(Utils::RandomVector(m_minStartAngle, m_maxStartAngle));
    m_angle = Utils::RandomVector(m_minRotation, m_maxRotation);
    m_currentSpeed = RNGUtils::Range(m_minRotationSpeed, m_maxRotationSpeed);
}

void GrenadeAnimator::OnUpdate()
{
    // At 360 degrees a second, a frame of 0.02 seconds turns it by 7.2.
    const auto turn = engine::Quaternion::AngleAxis(m_currentSpeed * engine::Time::Delta(), m_angle);
    // Multiplied on the right, the turn is about the model's own axis. Normalising keeps rounding
    // errors from adding up over many frames.
    Transform().SetLocalRotation((Transform().LocalRotation() * turn).Normalised());
}
