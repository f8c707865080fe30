/*
 * Moves a band of emission along the weapon's meshes by writing a displacement to them. A shot
 * starts Glow, a routine that reads the position from a curve frame by frame, and unequipping or
 * destruction stops it and puts the band back at its resting value.
 */
#include "weapons/glows/EmissionGlowComponent.h"

#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/models/MeshIdentifier.h"

void EmissionGlowComponent::Describe(engine::TypeBuilder<EmissionGlowComponent>& type)
{
    type.Field("m_colorEmissionAnimationCurve", &EmissionGlowComponent::m_colorEmissionAnimationCurve)
        .Field("m_colorEmissionDuration", &EmissionGlowComponent::m_colorEmissionDuration)
        .Field("m_resetDisplacementValue", &EmissionGlowComponent::m_resetDisplacementValue)
        .Field("m_waveFrequency", &EmissionGlowComponent::m_waveFrequency);
}

void EmissionGlowComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    // Inactive parents count as well, so a weapon that is set up while switched off still finds
    // its meshes.
    m_meshIdentifier = GetObject()->GetComponentInParents<ScanningEmissionMeshIdentifier>(engine::Inactive::Include);
    m_meshIdentifier->Init();
    MoveBand(m_resetDisplacementValue);
    m_meshIdentifier->UpdateMeshesForScanningEmission(ScanningEmissionMeshIdentifier::WaveFrequency, m_waveFrequency);
}

void EmissionGlowComponent::WeaponAction(bool)
{
    // A new shot starts the run afresh; two routines at once would pull the same band to different
    // places.
    StopRoutine(m_currentCoroutine);
    m_currentCoroutine = StartRoutine(Glow());
}

engine::Routine EmissionGlowComponent::Glow()
{
    for (float elapsed = 0.0f; elapsed < m_colorEmissionDuration;)
    {
        // Time is added before the curve is read, so the last step reaches the end or passes it:
        // 0.5 s in frames of 0.2 s gives 0.4, 0.8 and 1.2. A duration of zero skips the loop, and
        // with it the division.
        elapsed += engine::Time::Delta();
        MoveBand(m_colorEmissionAnimationCurve.Evaluate(elapsed / m_colorEmissionDuration));
        co_await engine::NextFrame();
    }
}

void EmissionGlowComponent::EndGlow()
{
    StopRoutine(m_currentCoroutine);
    MoveBand(m_resetDisplacementValue);
}

void EmissionGlowComponent::MoveBand(float displacement) const
{
    // EndGlow may come from OnDestroy before Init has found the meshes.
    if (m_meshIdentifier)
        m_meshIdentifier->UpdateMeshesForScanningEmission(ScanningEmissionMeshIdentifier::Displacement, displacement);
}
