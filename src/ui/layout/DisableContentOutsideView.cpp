/*
 * Compares list items with the viewport on each update and switches off those wholly outside it.
 * OnUpdate() stores the viewport's world corners first, because IsOutside() reads them for every
 * item. Depending on m_useCanvasMode it then toggles the canvases of the direct children, or whole
 * objects down to m_childDepth levels.
 */
#include "ui/layout/DisableContentOutsideView.h"

#include "engine/controls/Canvas.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

using engine::Axis;

void DisableContentOutsideView::Describe(engine::TypeBuilder<DisableContentOutsideView>& type)
{
    type.Field("m_viewPortOverride", &DisableContentOutsideView::m_viewPortOverride)
        .Field("m_useCanvasMode", &DisableContentOutsideView::m_useCanvasMode)
        .Field("m_childDepth", &DisableContentOutsideView::m_childDepth);
}

engine::RectTransform& DisableContentOutsideView::Viewport() const
{
    return m_viewPortOverride ? *m_viewPortOverride : m_scrollRect->Viewport();
}

void DisableContentOutsideView::OnUpdate()
{
    m_viewportCorners = Viewport().WorldCorners();
    if (m_useCanvasMode)
        SwitchCanvases();
    else
        SwitchObjects(*Content()->GetObject(), m_childDepth);
}

void DisableContentOutsideView::SwitchCanvases() const
{
    for (const engine::SceneObject* item : Content()->GetObject()->Children())
    {
        // A view that scrolls vertically is tested on that axis alone; one that scrolls on neither
        // axis keeps every canvas enabled.
        if (auto* canvas = item->GetComponent<engine::Canvas>())
            canvas->SetEnabled(CheckY() ? !IsOutside(canvas->Rect(), Axis::Vertical)
                                        : !(CheckX() && IsOutside(canvas->Rect(), Axis::Horizontal)));
        else
            engine::Log::Warning(item->Name() + ": Weapon card does not have a canvas, is expected");
    }
}

void DisableContentOutsideView::SwitchObjects(const engine::SceneObject& parent, int levels) const
{
    // Levels count down to 0, which ends the recursion: a depth of 1 switches only direct
    // children. A child without a RectTransform is passed over along with everything below it.
    for (int index = 0; levels > 0 && index < parent.ChildCount(); ++index)
        if (const auto* item = parent.Child(index)->GetComponent<engine::RectTransform>())
        {
            const bool outside =
                (CheckX() && IsOutside(*item, Axis::Horizontal)) || (CheckY() && IsOutside(*item, Axis::Vertical));
            item->GetObject()->SetActive(!outside);
            SwitchObjects(*item->GetObject(), levels - 1);
        }
}

bool DisableContentOutsideView::IsOutside(const engine::RectTransform& item, Axis axis) const
{
    const auto corners = item.WorldCorners();
    const auto& view = m_viewportCorners;
    // Corner 0 gives the bottom edge, 1 the left and top, 2 the right. The comparisons are strict,
    // so an item that just touches the view's edge stays on.
    return axis == Axis::Horizontal ? corners[2].x < view[1].x || corners[1].x > view[2].x
                                    : corners[1].y < view[0].y || corners[0].y > view[1].y;
}
