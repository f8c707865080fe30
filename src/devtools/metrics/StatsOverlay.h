#pragma once

#include "base/Enum.h"
#include "engine/controls/Graphic.h"

#include <cstdint>
#include <vector>

namespace engine
{
class TextLabel;
}

/// A bar for each of the last frames, as high as the frame was long. Those that missed 60 and 30 frames a second stand
/// out.
class FrameGraph : public engine::Graphic
{
    ENGINE_TYPE_PLAIN(FrameGraph, engine::Graphic)

protected:
    void OnUpdate() override;
    void Build(engine::ControlMesh& mesh) override;

private:
    static constexpr size_t Frames = 120;

    std::vector<float> m_seconds = std::vector<float>(Frames); // a ring
    size_t m_next = 0;
};

/// Lies over the picture and tells how fast and how full it is. It stays from one scene to the next.
class StatsOverlayWidget : public engine::Component
{
    ENGINE_TYPE(StatsOverlayWidget, engine::Component)

public:
    enum class Style : int32_t
    {
        Minimal, // frames a second
        StatsOnly,
        Standard, // frames a second, and the graph
        Full,
    };
    ENUM_NAMES_IN_CLASS(Style, Minimal, StatsOnly, Standard, Full)

    bool IsShown() const;
    void SetShown(bool shown);
    Style GetStyle() const { return m_style; }
    void SetStyle(Style style);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Refresh();

    Style m_style = Style::Minimal;
    engine::Ref<engine::SceneObject> m_content;
    engine::Ref<engine::TextLabel> m_text;
    engine::Ref<FrameGraph> m_graph;

    int m_frames = 0;       // since the text was written
    float m_longest = 0.0f; // seconds, of them
    double m_since = 0.0;   // real time at which it was written
};

/// Finds the overlay, and works it.
class ToggleStatsOverlayButton : public engine::Component
{
    ENGINE_TYPE(ToggleStatsOverlayButton, engine::Component)

public:
    void ToggleStatsOverlayWidget();
    /// The next style, and after the last one the first.
    void ToggleStatsOverlayMode();

private:
    ::StatsOverlayWidget* FindWidget();

    engine::Ref<::StatsOverlayWidget> m_widget;
};
