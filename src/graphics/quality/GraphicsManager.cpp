/*
 * Carries the quality's shader level over to a list of shaders, once on creation and again when
 * the quality changes. The last level is remembered, so a change that leaves it alone touches no
 * shader.
 */
#include "graphics/quality/GraphicsManager.h"

#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Shader.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/quality/DeviceQualityManager.h"

void GraphicsManager::Describe(engine::TypeBuilder<GraphicsManager>& type)
{
    type.Field("m_shadersToLOD", &GraphicsManager::m_shadersToLOD);
}

void GraphicsManager::OnCreate()
{
    if (const auto& device = GameContext::Instance()->DeviceQualityManager)
    {
        device->DeviceQuality().OnQualitySettingChanged.Add(this, &GraphicsManager::OnQualitySettingChanged);
        // Called by hand, because the setting may have been applied before this object began to
        // listen.
        OnQualitySettingChanged(device->DeviceQuality());
    }
    engine::SurviveSceneLoads(GetObject());
}

void GraphicsManager::OnQualitySettingChanged(DeviceQuality& quality)
{
    const DeviceQuality::ShaderLodLevel level = quality.ShaderLODLevel();
    if (level == m_appliedShaderLODLevel)
        return;
    SetShaderLOD(level);
    engine::Log::Plain("Shader Quality set to " + base::EnumToText(level));
}

void GraphicsManager::SetShaderLOD(DeviceQuality::ShaderLodLevel level)
{
    // Kept for SetShaderLod, which comes here directly and so repeats the loop even for an
    // unchanged level.
    m_appliedShaderLODLevel = level;
    for (const auto& shader : m_shadersToLOD)
        if (shader)
            shader->SetMaximumLod(static_cast<int>(level));
}
