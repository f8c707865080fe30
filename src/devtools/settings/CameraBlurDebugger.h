#pragma once

#include "engine/controls/Slider.h"

namespace engine
{
class Blur;
}

/// How soft a camera's blurred picture is. The sliders serve the blur that was set last.
class CameraBlurDebugger : public engine::Component
{
    ENGINE_TYPE(CameraBlurDebugger, engine::Component)

public:
    void SetBlur(engine::Blur& blur);

private:
    void OnDownsample(float value);
    void OnBlurSize(float value);
    void OnIterations(float value);

    engine::Ref<engine::Slider> m_downsample;
    engine::Ref<engine::Slider> m_blurSize;
    engine::Ref<engine::Slider> m_iterations;
    engine::Ref<engine::Blur> m_blur;
};
