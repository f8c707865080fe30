#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class TextLabel;
}

/// Steps through what may cost time, while the game runs.
class PerformanceTestOptions : public engine::Component
{
    ENGINE_TYPE(PerformanceTestOptions, engine::Component)

public:
    /// Shows the controls, and lets frames come as fast as they can.
    void ToggleOn();
    void ToggleTextureQuality();
    void ToggleLighting();
    void ToggleBackground() { RefreshText(); } // there is none to switch
    void RefreshText();

private:
    engine::Ref<engine::SceneObject> m_canvas;
    engine::Ref<engine::TextLabel> m_textureQuality;
    engine::Ref<engine::TextLabel> m_lighting;
    engine::Ref<engine::TextLabel> m_background;
};
