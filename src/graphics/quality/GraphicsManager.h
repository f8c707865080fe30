#pragma once

#include "engine/objects/Component.h"
#include "graphics/quality/DeviceQuality.h"

#include <vector>

namespace engine
{
class Shader;
}

/// Lets shaders draw only what the device can afford.
class GraphicsManager : public engine::Component
{
    ENGINE_TYPE(GraphicsManager, engine::Component)

public:
    /// No pass of a finer level is drawn.
    void SetShaderLOD(DeviceQuality::ShaderLodLevel level);
    /// For shaders that came with a level, too.
    void SetShaderLod() { SetShaderLOD(m_appliedShaderLODLevel); }

protected:
    void OnCreate() override;

private:
    void OnQualitySettingChanged(DeviceQuality& quality);

    std::vector<engine::Ref<engine::Shader>> m_shadersToLOD;
    DeviceQuality::ShaderLodLevel m_appliedShaderLODLevel = DeviceQuality::ShaderLodLevel::Unset;
};
