/*
 * Turns the use of a weapon into an emission colour on a renderer's material. The kinds share
 * m_currentHeating and Show and differ in how the heat moves: a jump at each shot, a steady rise
 * while firing, or a chase after a target that shots push up. Each works out its heat in OnUpdate
 * and shows it in the same call.
 */
#include "weapons/glows/HeatGlows.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Material.h"
#include "engine/picture/Renderer.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void HeatGlowComponent::Describe(engine::TypeBuilder<HeatGlowComponent>& type)
{
    type.Field("m_meshRenderer", &HeatGlowComponent::m_meshRenderer)
        .Field("m_maxGlowValue", &HeatGlowComponent::m_maxGlowValue)
        .Method("SetCurrentHeating", &HeatGlowComponent::SetCurrentHeating)
        .Method("AddToCurrentHeating", &HeatGlowComponent::AddToCurrentHeating);
}

void HeatGlowComponent::AddToCurrentHeating(float fractionToAdd)
{
    // Cooling comes through here with a negative fraction, so both ends of the clamp are needed.
    m_currentHeating = engine::Clamp01(m_currentHeating + fractionToAdd);
}

void HeatGlowComponent::Show(float glow) const
{
    m_meshRenderer->OwnMaterial().Values().Set("_EmissionColor", engine::Colour::White() * (glow * m_maxGlowValue));
}

void HeatGlowSingleFireComponent::Describe(engine::TypeBuilder<HeatGlowSingleFireComponent>& type)
{
    type.Field("m_heatPercentPerShoot", &HeatGlowSingleFireComponent::m_heatPercentPerShoot)
        .Field("m_coolingRate", &HeatGlowSingleFireComponent::m_coolingRate);
}

void HeatGlowSingleFireComponent::OnUpdate()
{
    // The rate is a time, so a larger one cools more slowly: at 2 s, a frame of 0.1 s takes away
    // 0.05.
    AddToCurrentHeating(-engine::Time::Delta() / m_coolingRate);
    Show(m_currentHeating);
}

void HeatingGlowContinuousComponent::Describe(engine::TypeBuilder<HeatingGlowContinuousComponent>& type)
{
    type.Field("m_heatingRate", &HeatingGlowContinuousComponent::m_heatingRate)
        .Field("m_coolingRate", &HeatingGlowContinuousComponent::m_coolingRate);
}

void HeatingGlowContinuousComponent::OnUpdate()
{
    // The sign of the divisor picks the direction. With 2 s to heat and 4 s to cool, a frame of
    // 0.1 s adds 0.05 while firing and takes 0.025 otherwise.
    AddToCurrentHeating(engine::Time::Delta() / (m_weaponActive ? m_heatingRate : -m_coolingRate));
    Show(m_currentHeating);
}

void HeatingGlowContinuousComponent::OnUnequip()
{
    Super::OnUnequip();
    // The base class clears the heat, but a flag left set would make it climb again without a
    // shot.
    m_weaponActive = false;
}

void HeatingGlowDiscreteComponent::Describe(engine::TypeBuilder<HeatingGlowDiscreteComponent>& type)
{
    type.Field("m_heatPercentPerShot", &HeatingGlowDiscreteComponent::m_heatPercentPerShot)
        .Field("m_heatingRate", &HeatingGlowDiscreteComponent::m_heatingRate)
        .Field("m_coolingPercentRate", &HeatingGlowDiscreteComponent::m_coolingPercentRate)
        .Field("m_heatCurve", &HeatingGlowDiscreteComponent::m_heatCurve);
}

void HeatingGlowDiscreteComponent::PostWeaponAction()
{
    m_targetHeat = std::min(m_targetHeat + m_heatPercentPerShot, 1.0f);
}

void HeatingGlowDiscreteComponent::OnUpdate()
{
    const float frameTime = engine::Time::Delta();
    // The target falls first and the heat then moves towards it, up or down. With the default
    // rates, a frame of 0.1 s after a shot from cold lowers the target from 1 to 0.9, and the
    // heat, which may move by 1, stops at 0.9.
    m_targetHeat = engine::MoveTowards(m_targetHeat, 0.0f, m_coolingPercentRate * frameTime);
    m_currentHeating = engine::MoveTowards(m_currentHeating, m_targetHeat, m_heatingRate * frameTime);
    // The curve shapes what is seen; the stored heat stays linear.
    Show(m_heatCurve.Evaluate(m_currentHeating));
}
