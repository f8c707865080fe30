#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class TextLabel;
}

/// Switches off, at once, what may cost time.
class PerformanceTestOptions : public engine::Component
{
    ENGINE_TYPE(PerformanceTestOptions, engine::Component)

public:
    void ToggleOn();
    void ToggleTextureQuality();
    void ToggleLighting();
    void ToggleBackground() { RefreshText(); }
    void RefreshText();

private:
    engine::Ref<engine::SceneObject> m_canvas;
    engine::Ref<engine::TextLabel> m_textureQuality;
    engine::Ref<engine::TextLabel> m_lighting;
    engine::Ref<engine::TextLabel> m_background;
};
