/*
 * Counts frames in a routine that runs while the component is enabled, and writes the average to
 * the label at the end of each window. The label has to be found in OnCreate before the first
 * window ends.
 */
#include "core/developer/FPSCounter.h"

#include "base/Format.h"
#include "engine/controls/TextLabel.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <cmath>

namespace Brenzo::Core
{

void FPSCounter::Describe(engine::TypeBuilder<FPSCounter>& type)
{
    type.Field("m_updateFrequency", &FPSCounter::m_updateFrequency);
}

void FPSCounter::OnCreate()
{
    m_text = GetComponent<engine::TextLabel>();
}

void FPSCounter::OnEnable()
{
    StartRoutine(Measure());
}

void FPSCounter::OnDisable()
{
    StopAllRoutines();
}

engine::Routine FPSCounter::Measure()
{
    double lastTime = engine::Time::Real();
    // Ends lie whole steps apart: if one was due at 10.0 and the frame came at 11.2, ceil(2.4) = 3
    // steps of 0.5 lead to 11.5.
    double nextTime = lastTime + m_updateFrequency;
    for (;;)
    {
        int frameCount = 0;
        double now = lastTime;
        do
        {
            co_await engine::NextFrame();
            ++frameCount;
            now = engine::Time::Real();
        } while (now < nextTime);
        // Divides by the time that really passed: 31 frames in 0.52 seconds are 59.62 fps.
        m_text->SetText(base::Format("{0:f2} fps", frameCount / (now - lastTime)));
        // Windows keep their beat over a long frame.
        nextTime += m_updateFrequency * std::ceil((now - nextTime) / m_updateFrequency);
        lastTime = now;
    }
}

} // namespace Brenzo::Core
