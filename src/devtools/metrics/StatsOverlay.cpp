/*
 * Shows frame rate, memory and drawing figures over the game, with a graph of recent frame times.
 * The graph samples each frame by itself, while the widget counts frames and rewrites its text
 * about twice a second. The style decides whether the graph is active and whether the text has its
 * detailed lines. The button component finds the widget by its tag, then shows, hides or restyles
 * it.
 */
#include "devtools/metrics/StatsOverlay.h"

#include "base/Format.h"
#include "engine/controls/TextLabel.h"
#include "engine/device/Memory.h"
#include "engine/objects/Objects.h"
#include "engine/picture/Picture.h"
#include "engine/picture/drawing/DrawList.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace
{

constexpr std::string_view StatsOverlayTag = "StatsOverlay";
constexpr double RefreshSeconds = 0.5;

} // namespace

void FrameGraph::OnUpdate()
{
    // Overwrites the oldest entry. After the step m_next points at the oldest one left, which is
    // where Build begins to read.
    m_seconds[m_next] = engine::Time::UnscaledDelta();
    m_next = (m_next + 1) % Frames;
    MarkGeometry();
}

void FrameGraph::Build(engine::ControlMesh& mesh)
{
    constexpr float Full = 1.0f / 15.0f; // seconds, the height of the control
    constexpr float Target = 1.0f / 55.0f;
    constexpr float Slow = 1.0f / 28.0f;
    const engine::Rect place = Rect().GetRect();
    const float width = place.width / Frames;
    engine::ControlMesh::Part& part = mesh.Add(nullptr);
    for (size_t i = 0; i < Frames; ++i)
    {
        // Reads the ring from the oldest frame to the newest, so the newest bar is always the
        // last. Entries not yet written are 0 and give bars without height.
        const float seconds = m_seconds[(m_next + i) % Frames];
        // Bars are cut off at the height of the control. A frame of 40 ms fills 0.6 of it, and
        // anything from about 66.7 ms on fills it all.
        const float height = place.height * std::min(seconds / Full, 1.0f);
        // The limits lie a little beyond the even rates, at about 18.2 and 35.7 ms, so a steady
        // 16.7 ms stays in the first colour despite small variations. A frame of 20 ms gets the
        // second colour and one of 40 ms the third.
        const engine::Colour colour = seconds < Target ? engine::Colour(0.45f, 0.8f, 0.5f)
                                      : seconds < Slow ? engine::Colour(1.0f, 0.7f, 0.28f)
                                                       : engine::Colour(0.95f, 0.3f, 0.25f);
        part.AddQuad({place.x + static_cast<float>(i) * width, place.y, width, height}, {0, 0, 1, 1}, colour.Packed());
    }
}

void StatsOverlayWidget::Describe(engine::TypeBuilder<StatsOverlayWidget>& type)
{
    type.Field("m_style", &StatsOverlayWidget::m_style)
        .Field("m_content", &StatsOverlayWidget::m_content)
        .Field("m_text", &StatsOverlayWidget::m_text)
        .Field("m_graph", &StatsOverlayWidget::m_graph);
}

void StatsOverlayWidget::OnStart()
{
    // The search counts this object as well, so more than one means that another overlay is
    // already there. The newcomer goes before it is detached or kept across scenes.
    if (engine::FindAllByTag(StatsOverlayTag).size() > 1)
        return engine::Destroy(GetObject()); // the scene came a second time
    GetObject()->SetParent(nullptr);
    engine::SurviveSceneLoads(GetObject());
    SetStyle(m_style);
}

bool StatsOverlayWidget::IsShown() const
{
    return m_content->ActiveSelf();
}

void StatsOverlayWidget::SetShown(bool shown)
{
    m_content->SetActive(shown);
}

void StatsOverlayWidget::SetStyle(Style style)
{
    m_style = style;
    m_graph->GetObject()->SetActive(style == Style::Standard || style == Style::Full);
    // Writes the text at once, so that a new style need not wait for the next half second. This
    // also starts a new counting period.
    Refresh();
}

void StatsOverlayWidget::OnUpdate()
{
    ++m_frames;
    m_longest = std::max(m_longest, engine::Time::UnscaledDelta());
    if (engine::Time::Real() - m_since >= RefreshSeconds)
        Refresh();
}

void StatsOverlayWidget::Refresh()
{
    // The lower bound keeps the division below from dividing by zero when two refreshes fall
    // together. 30 frames in 0.5 s give 60 fps.
    const double seconds = std::max(engine::Time::Real() - m_since, 0.001);
    std::string text = base::Format("{0:0} fps", m_frames / seconds);
    if (m_style == Style::StatsOnly || m_style == Style::Full)
    {
        const engine::PictureCounters& picture = engine::Picture::Counters();
        const engine::MemoryUse memory = engine::MemoryUse::Now();
        text += base::Format("\nlongest frame {0:0.0} ms\n{1} draws, {2} triangles\n{3:0.0} MB in use, {4:0.0} MB held",
                             m_longest * 1000.0f, picture.draws, picture.triangles,
                             static_cast<double>(memory.allocated) / 1048576.0,
                             static_cast<double>(memory.reserved) / 1048576.0);
    }
    m_text->SetText(std::move(text));
    // The counters start again only after the text has used them, so each text covers just the
    // frames since the one before.
    m_frames = 0;
    m_longest = 0.0f;
    m_since = engine::Time::Real();
}

void ToggleStatsOverlayButton::Describe(engine::TypeBuilder<ToggleStatsOverlayButton>& type)
{
    type.Method("ToggleStatsOverlayWidget", &ToggleStatsOverlayButton::ToggleStatsOverlayWidget)
        .Method("ToggleStatsOverlayMode", &ToggleStatsOverlayButton::ToggleStatsOverlayMode);
}

StatsOverlayWidget* ToggleStatsOverlayButton::FindWidget()
{
    // The tag is searched for only while no widget is held. Without a tagged object the result is
    // null, and both toggles then do nothing.
    if (!m_widget)
        if (const engine::SceneObject* object = engine::FindByTag(StatsOverlayTag))
            m_widget = object->GetComponent<StatsOverlayWidget>();
    return m_widget.get();
}

void ToggleStatsOverlayButton::ToggleStatsOverlayWidget()
{
    if (::StatsOverlayWidget* widget = FindWidget())
        widget->SetShown(!widget->IsShown());
}

void ToggleStatsOverlayButton::ToggleStatsOverlayMode()
{
    using Style = ::StatsOverlayWidget::Style;
    constexpr int Styles = base::EnumNames<Style>.size();
    // The remainder wraps the last style round: Full is 3, and (3 + 1) % 4 gives Minimal. This
    // needs the styles to be numbered from 0 without gaps.
    if (::StatsOverlayWidget* widget = FindWidget())
        widget->SetStyle(static_cast<Style>((static_cast<int>(widget->GetStyle()) + 1) % Styles));
}
