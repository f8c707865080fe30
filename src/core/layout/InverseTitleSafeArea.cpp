/*
 * On being enabled, lays the control over its parent and then moves the chosen edges outwards by
 * the safe area's offsets, taken as shares of the canvas size.
 */
#include "core/layout/InverseTitleSafeArea.h"

#include "core/layout/TitleSafeArea.h"
#include "engine/controls/Canvas.h"
#include "engine/types/TypeBuilder.h"

namespace Brenzo::Core
{

void InverseTitleSafeArea::Describe(engine::TypeBuilder<InverseTitleSafeArea>& type)
{
    type.Field("m_edge", &InverseTitleSafeArea::m_edge);
}

void InverseTitleSafeArea::OnEnable()
{
    auto& rect = *GetComponent<engine::RectTransform>();
    TitleSafeArea::CoverParent(rect);
    const engine::Canvas* canvas = engine::Canvas::Of(*GetObject());
    if (!canvas)
        return;
    const TitleSafeArea::Edges bounds = TitleSafeArea::GetCurrentBounds();
    const engine::Vector2 size = canvas->Rect().Size();
    // Outwards is negative at the left and bottom, positive at the right and top: a left offset of
    // 0.05 on a canvas 1000 wide gives -50.
    rect.SetOffsets(
        {-OnEdge(Edge::Left, bounds.LeftOffset * size.x), -OnEdge(Edge::Bottom, bounds.BottomOffset * size.y)},
        {OnEdge(Edge::Right, bounds.RightOffset * size.x), OnEdge(Edge::Top, bounds.TopOffset * size.y)});
}

float InverseTitleSafeArea::OnEdge(Edge edge, float offset) const
{
    // Each edge is one bit: with Left and Right chosen, 5 & 2 is 0, so the top stays put.
    return (static_cast<int32_t>(m_edge) & static_cast<int32_t>(edge)) != 0 ? offset : 0.0f;
}

} // namespace Brenzo::Core
