/*
 * Connects three sliders to the softness settings of one blur. SetBlur must come first, because it
 * stores the blur that the slider handlers write to without a check.
 */
#include "devtools/settings/CameraBlurDebugger.h"

#include "engine/picture/effects/Blur.h"
#include "engine/types/TypeBuilder.h"

void CameraBlurDebugger::Describe(engine::TypeBuilder<CameraBlurDebugger>& type)
{
    type.Field("m_downsample", &CameraBlurDebugger::m_downsample)
        .Field("m_blurSize", &CameraBlurDebugger::m_blurSize)
        .Field("m_iterations", &CameraBlurDebugger::m_iterations);
}

void CameraBlurDebugger::SetBlur(engine::Blur& blur)
{
    m_blur = &blur;
    // Shows the present value silently, so nothing is written back, and clears old listeners so
    // that repeated calls do not stack them.
    const auto bind = [this](engine::Slider& slider, float value, void (CameraBlurDebugger::*changed)(float)) {
        slider.SetValueSilently(value);
        slider.OnValueChanged().RemoveAllListeners();
        slider.OnValueChanged().AddListener(this, changed);
    };
    bind(*m_downsample, static_cast<float>(blur.softness.downsample), &CameraBlurDebugger::OnDownsample);
    bind(*m_blurSize, blur.softness.blurSize, &CameraBlurDebugger::OnBlurSize);
    bind(*m_iterations, blur.softness.blurIterations, &CameraBlurDebugger::OnIterations);
}

void CameraBlurDebugger::OnDownsample(float value)
{
    // The cast cuts off the fraction, so 2.7 becomes 2.
    m_blur->softness.downsample = static_cast<int>(value);
}

void CameraBlurDebugger::OnBlurSize(float value)
{
    m_blur->softness.blurSize = value;
}

void CameraBlurDebugger::OnIterations(float value)
{
    m_blur->softness.blurIterations = value;
}
