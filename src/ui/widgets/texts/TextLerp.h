#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

class SmartText;

/// Counts a number up or down on the screen, such as a score.
class TextLerp : public engine::Component
{
    ENGINE_TYPE(TextLerp, engine::Component)

public:
    /// Whoever listens shows the number in place of the text.
    engine::Event<int> SetTextOverride;
    engine::Event<> OnLerpFinishedEvent;

    void StartLerp(int startValue, int endValue);
    float LerpDuration() const { return m_lerpDuration; }
    void SetLerpDuration(float seconds) { m_lerpDuration = seconds; }

protected:
    void OnUpdate() override;

private:
    void UpdateText() const;
    void CheckFinished();

    engine::Ref<SmartText> m_text;
    float m_incrementPerSecond = 1000.0f;
    float m_incrementPerSecondAcceleration = 0.0f; // per second
    float m_lerpDuration = -1.0f;                  // seconds; above 0 it decides over the speed
    float m_currentValue = 0.0f;
    float m_endValue = 0.0f;
};
