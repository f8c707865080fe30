/*
 * Counts covers against removals and starts a timed fade once the count is back at zero: after two
 * covers, the first removal changes nothing to see.
 */
#include "ui/hud/IntroFade.h"

#include "engine/controls/Graphic.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void IntroFade::Describe(engine::TypeBuilder<IntroFade>& type)
{
    type.Field("m_introFade", &IntroFade::m_introFade).Field("m_fadeDuration", &IntroFade::m_fadeDuration);
}

void IntroFade::SetFade(float opacity) const
{
    m_introFade->SetAlpha(opacity);
    m_introFade->SetEnabled(opacity > 0.0f);
}

void IntroFade::CoverScreen()
{
    ++m_counter;
    // Stopped first, or a running fade would lower the opacity again.
    StopRoutine(m_fadingIn);
    SetFade(1.0f);
}

void IntroFade::RemoveScreenCover()
{
    m_counter = std::max(m_counter - 1, 0);
    if (m_counter > 0)
        return;
    StopRoutine(m_fadingIn);
    m_fadingIn = StartRoutine(FadeIn());
}

engine::Routine IntroFade::FadeIn()
{
    for (float opacity = 1.0f; opacity > 0.0f; co_await engine::NextFrame())
    {
        if (engine::Time::Delta() <= 0.0f)
            continue;
        // With a duration of 1 and frames of 0.25 s, opacity goes 0.75, 0.5, 0.25, 0. The clamp
        // ends on exactly 0, where SetFade disables the graphic.
        opacity = std::clamp(opacity - engine::Time::Delta() / m_fadeDuration, 0.0f, 1.0f);
        SetFade(opacity);
    }
}
