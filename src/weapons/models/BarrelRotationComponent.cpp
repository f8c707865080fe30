/*
 * Turns a barrel about its z axis at a speed that follows a spin share from 0 to 1. OnStart fills
 * in times left to the wind-up component, OnUpdate moves the share and the angle on, and
 * OnLateUpdate writes the angle to the barrel. CurrentWindUpTime steers it by its sign: positive
 * speeds the barrel up, negative slows it down.
 */
#include "weapons/models/BarrelRotationComponent.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/firing/FiringData.h"
#include "weapons/firing/WindUpComponent.h"

void BarrelRotationComponent::Describe(engine::TypeBuilder<BarrelRotationComponent>& type)
{
    using Self = BarrelRotationComponent;
    type.Field("m_barrelTransform", &Self::m_barrelTransform)
        .Field("m_minRotationSpeed", &Self::m_minRotationSpeed)
        .Field("m_maxRotationSpeed", &Self::m_maxRotationSpeed)
        .Field("m_windUpTime", &Self::m_windUpTime)
        .Field("m_windDownTime", &Self::m_windDownTime)
        .Field("m_reloadWindDownTime", &Self::m_reloadWindDownTime)
        .Field("m_speedCurve", &Self::m_speedCurve);
}

void BarrelRotationComponent::OnStart()
{
    const auto* windUp = GetComponent<WindUpComponent>();
    if (!windUp)
        return;
    const WindUpData& times = windUp->CurrentData();
    if (m_windUpTime == AsTheWindUp)
        m_windUpTime = times.m_windUpTime;
    if (m_windDownTime == AsTheWindUp)
        m_windDownTime = times.m_windDownTime;
    if (m_reloadWindDownTime == AsTheWindUp)
        m_reloadWindDownTime = times.m_windDownTime;
}

float BarrelRotationComponent::CurrentWindUpTime() const
{
    // Reloading comes before attacking, so the barrel runs down even while the attack goes on.
    if (m_weapon->Reloading())
        return -m_reloadWindDownTime;
    return m_weapon->PlayerAttack->Attacking() ? m_windUpTime : -m_windDownTime;
}

void BarrelRotationComponent::OnUpdate()
{
    const float frameTime = engine::Time::Delta();
    // A frame without time would make 0 / 0 if a wind time is 0, and the spin would stay NaN from
    // then on.
    if (!m_weapon || frameTime == 0.0f)
        return;
    // A frame of 0.02 s adds 0.01 with a time of 2 s, and takes off 0.02 with one of -1 s.
    m_currentSpinPercent = engine::Clamp01(m_currentSpinPercent + frameTime / CurrentWindUpTime());
    const float speed =
        engine::Lerp(m_minRotationSpeed, m_maxRotationSpeed, m_speedCurve.Evaluate(m_currentSpinPercent));
    m_currentRotation = engine::Repeat(m_currentRotation + frameTime * speed, 360.0f);
}

void BarrelRotationComponent::OnLateUpdate()
{
    // While reloading the barrel's angle is not written, though OnUpdate still counts it on.
    if (m_weapon && !m_weapon->Reloading())
        m_barrelTransform->Transform().SetLocalEulerAngles({0.0f, 0.0f, m_currentRotation});
}
