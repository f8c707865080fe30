/*
 * Runs the interface's share of a frame: input goes to the current event system, and Layout then
 * advances fades, fits the canvases, runs the layout queue and draws. The running fades and the
 * rebuild flag belong to the file, not to an instance, so the static methods reach them as well.
 */
#include "engine/controls/ControlsModule.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Layout.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace engine
{

namespace
{

struct RunningFade
{
    Ref<Graphic> graphic;
    float from;
    float to;
    float seconds;
    float passed = 0.0f;
};

std::vector<RunningFade> g_fades;
bool g_inRebuild = false;

} // namespace

ControlsModule::~ControlsModule()
{
    g_fades.clear();
    LayoutQueue::Clear();
}

bool ControlsModule::InRebuild()
{
    return g_inRebuild;
}

void ControlsModule::Fade(Graphic& graphic, float alpha, float seconds)
{
    // A new fade takes the place of one still running on the graphic and starts from the opacity
    // reached so far.
    std::erase_if(g_fades, [&](const RunningFade& fade) { return fade.graphic == &graphic; });
    if (seconds > 0.0f)
        g_fades.push_back({&graphic, graphic.m_fadeAlpha, alpha, seconds});
    else
    {
        graphic.m_fadeAlpha = alpha;
        graphic.MarkGeometry();
    }
}

void ControlsModule::RunFades()
{
    for (RunningFade& fade : g_fades)
        if (Graphic* graphic = fade.graphic.get())
        {
            fade.passed += Time::UnscaledDelta();
            graphic->m_fadeAlpha = Lerp(fade.from, fade.to, fade.passed / fade.seconds);
            graphic->MarkGeometry();
        }
    // Finished fades go after their step, so the last one still counts: 0.25 seconds at 0.1 a
    // frame end with the third.
    std::erase_if(g_fades, [](const RunningFade& fade) { return !fade.graphic || fade.passed >= fade.seconds; });
}

void ControlsModule::SendInput()
{
    if (EventSystem* system = EventSystem::Current())
        system->Process();
}

void ControlsModule::Layout()
{
    RunFades();
    g_inRebuild = true;
    // Walks a copy, so the list may change meanwhile.
    for (Canvas* canvas : std::vector(Canvas::All()))
        canvas->Fit();
    LayoutQueue::Run();
    // Twice: building one control may have moved the glyphs of those that were drawn before it.
    for (int round = 0; round < 2; ++round)
        for (Canvas* canvas : std::vector(Canvas::All())) // building a control may add one
            canvas->Draw();
    g_inRebuild = false;
}

} // namespace engine
