#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

namespace engine
{
class Slider;
}
class LocaliseText;

/// A loading bar in a scene, with a caption. LoadingBarContext moves it; it glides in real time, as what loads may stop
/// the game's.
class LoadingBarInstance : public engine::Component
{
    ENGINE_TYPE(LoadingBarInstance, engine::Component)

public:
    /// In every frame: how far the bar is, and its end.
    engine::Event<float, float> OnProgressChange;

    /// Until the next progress.
    void Hide();
    void SetAvailableRange(float range, bool relativeToRemaining);
    void SetProgress(float progress, const std::string& textKey);
    void SetText(const std::string& textKey);
    void TweenToProgress(float progressDestination, float overTime, const std::string& textKey);

protected:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    // Between a progress of 0 to 1 and the part of the slider that is available
    float GetScaledProgressValue(float progress) const;
    float RescaleToClampedRange(float value) const;

    engine::Ref<engine::Slider> m_slider; // from 0 to 1
    engine::Ref<LocaliseText> m_text;
    std::vector<engine::Ref<engine::SceneObject>> m_sliderObjects; // shown with the bar

    double m_startTweenTime = 0.0; // seconds of real time
    double m_endTweenTime = 0.0;
    float m_startTweenValue = 0.0f;
    float m_endTweenValue = 0.0f;
    float m_currentMaxValue = 1.0f;
    float m_currentMinValue = 0.0f;
};
