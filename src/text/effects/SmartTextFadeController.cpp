/*
 * Moves the offset of a SmartTextFadeFX over time. ShowFade runs from 0 to the offset at which all
 * is visible, HideFade from there to 1. Both go through Start, which ends the routine before it
 * and sets the first offset at once, so that one fade at a time drives the effect. Run then waits
 * for the layout, works out the duration and sets an offset in each frame.
 */
#include "text/effects/SmartTextFadeController.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

using engine::Time;

void SmartTextFadeController::Describe(engine::TypeBuilder<SmartTextFadeController>& type)
{
    type.Field("m_fadeFX", &SmartTextFadeController::m_fadeFX)
        .Field("m_showTimingMode", &SmartTextFadeController::m_showTimingMode)
        .Field("m_showTiming", &SmartTextFadeController::m_showTiming)
        .Field("m_hideTimingMode", &SmartTextFadeController::m_hideTimingMode)
        .Field("m_hideTiming", &SmartTextFadeController::m_hideTiming)
        .Field("m_useTimeScale", &SmartTextFadeController::m_useTimeScale)
        .Method("ShowFade", &SmartTextFadeController::ShowFade)
        .Method("HideFade", &SmartTextFadeController::HideFade)
        .Method("StopFade", &SmartTextFadeController::StopFade);
}

void SmartTextFadeController::ShowFade()
{
    Start(0.0f, m_fadeFX->FullyVisibleOffset(), m_showTimingMode, m_showTiming);
}

void SmartTextFadeController::HideFade()
{
    Start(m_fadeFX->FullyVisibleOffset(), 1.0f, m_hideTimingMode, m_hideTiming);
}

void SmartTextFadeController::StopFade(bool showAllText)
{
    StopRoutine(m_runningRoutine);
    m_fadeFX->SetFadeOffset(showAllText ? m_fadeFX->FullyVisibleOffset() : 0.0f);
}

void SmartTextFadeController::Start(float from, float to, TimingMode mode, float timing)
{
    // Must come first, or two routines would write the offset in turn.
    StopRoutine(m_runningRoutine);
    m_fadeFX->SetFadeOffset(from);
    m_runningRoutine = StartRoutine(Run(to, mode, timing));
}

engine::Routine SmartTextFadeController::Run(float to, TimingMode mode, float timing)
{
    co_await engine::EndOfFrame(); // by then a text that was just set has been laid out
    const double start = Now();
    const float from = m_fadeFX->FadeOffset();
    float seconds = timing;
    // Counted after the wait, when the text has its layout: 40 letters at 5 a second take 8
    // seconds. A speed of zero or less gives no duration, and the fade jumps to its end.
    if (mode == TimingMode::CharactersPerSecond)
        seconds = timing > 0.0f ? static_cast<float>(m_fadeFX->CharacterCount()) / timing : 0.0f;
    // The effect may go away between two frames, so it is checked after each wait. The condition
    // also keeps zero seconds out of the division below.
    for (co_await engine::NextFrame(); m_fadeFX && Now() - start < seconds; co_await engine::NextFrame())
        m_fadeFX->SetFadeOffset(engine::Lerp(from, to, static_cast<float>(Now() - start) / seconds));
    if (m_fadeFX)
        m_fadeFX->SetFadeOffset(to == 1.0f ? 0.0f : to); // what is gone is ready to be shown again
}

double SmartTextFadeController::Now() const
{
    // Run subtracts two readings, so m_useTimeScale must keep its value during a fade.
    return m_useTimeScale ? Time::Game() : Time::Real();
}
