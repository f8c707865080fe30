/*
 * Anchors a control to its parent, less a margin on each edge. Refresh takes the margins from
 * GetCurrentBounds, while Reset clears them along with pivot and scale.
 */
#include "ui/layout/WindowSizer.h"

#include "engine/controls/RectTransform.h"

#include <algorithm>

void WindowSizer::Reset() const
{
    GetComponent<engine::RectTransform>()->SetPivot({0.5f, 0.5f});
    AdjustRatio({}, {});
    Transform().SetLocalScale(engine::Vector3::One());
}

void WindowSizer::Refresh()
{
    const Edges ratios = GetCurrentBounds();
    m_haveSafeArea = std::max({ratios.left, ratios.right, ratios.top, ratios.bottom}) > 0.0f;
    AdjustRatio(ratios, {});
}

void WindowSizer::AdjustRatio(const Edges& ratios, const Edges& offsets) const
{
    auto& rect = *GetComponent<engine::RectTransform>();
    rect.SetAnchors({ratios.left, ratios.bottom}, {1.0f - ratios.right, 1.0f - ratios.top});
    // Right and top are negated so that positive offsets move every edge inwards.
    rect.SetOffsets({offsets.left, offsets.bottom}, {-offsets.right, -offsets.top});
}

void WindowSizer::OnScreenResolutionChanged()
{
    Reset();
    Refresh();
}
