#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class TextLabel;
} // namespace engine

namespace Brenzo::Core
{

/// Shows the frame rate in the label beside it.
class FPSCounter : public engine::Component
{
    ENGINE_TYPE(FPSCounter, engine::Component)

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Routine Measure();

    float m_updateFrequency = 0.5f; // seconds that are measured at a time
    engine::Ref<engine::TextLabel> m_text;
};

} // namespace Brenzo::Core
