#pragma once

#include "base/Enum.h"
#include "text/effects/SmartTextFadeFX.h"

/// Writes a text out letter by letter, and takes it away again.
class SmartTextFadeController final : public engine::Component
{
    ENGINE_TYPE(SmartTextFadeController, engine::Component)

public:
    enum class TimingMode
    {
        CharactersPerSecond,
        CompleteInSeconds,
    };
    ENUM_NAMES_IN_CLASS(TimingMode, CharactersPerSecond, CompleteInSeconds)

    void SetEffect(SmartTextFadeFX* fadeFX) { m_fadeFX = fadeFX; }
    void ShowFade();
    void HideFade();
    /// At once, with all of the text or none of it.
    void StopFade(bool showAllText);

private:
    void Start(float from, float to, TimingMode mode, float timing);
    engine::Routine Run(float to, TimingMode mode, float timing);
    double Now() const;

    engine::Ref<SmartTextFadeFX> m_fadeFX;
    TimingMode m_showTimingMode = TimingMode::CharactersPerSecond;
    float m_showTiming = 5.0f;
    TimingMode m_hideTimingMode = TimingMode::CharactersPerSecond;
    float m_hideTiming = 5.0f;
    bool m_useTimeScale = true; // stand still with the game
    engine::RoutineHandle m_runningRoutine;
};
