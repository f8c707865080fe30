/*
 * Switches the ghost glow according to the current device quality and reports the outcome.
 */
#include "graphics/CameraEffectManager.h"

#include "engine/types/TypeBuilder.h"
#include "graphics/DeviceQualityManager.h"
#include "graphics/GhostGlow.h"

void CameraEffectManager::Describe(engine::TypeBuilder<CameraEffectManager>& type)
{
    type.Field("m_ghostGlowPostProcess", &CameraEffectManager::m_ghostGlowPostProcess)
        .Field("m_ghostGlowMinQualitySetting", &CameraEffectManager::m_ghostGlowMinQualitySetting);
}

bool CameraEffectManager::TurnOnGhostGlowEffects()
{
    // Also switches the glow off when the quality is below the minimum. The comparison relies on
    // QualitySetting running from low to high.
    m_ghostGlowPostProcess->SetEnabled(DeviceQualityManager::CurrentQuality() >= m_ghostGlowMinQualitySetting);
    return m_ghostGlowPostProcess->Enabled();
}
