/*
 * Works out how far a scroll view must be scrolled to bring a child to its start, middle or end.
 * The child's rectangles are first gathered into one box in the space of the content. Each axis
 * then turns the wanted edge of the view into a share of the distance that the content can move.
 */
#include "ui/layout/ScrollRectEx.h"

#include "engine/controls/ScrollView.h"
#include "engine/maths/Numbers.h"

#include <optional>

using engine::Axis;
using engine::Vector2;

namespace
{

/// Around the rectangles of a control and of all that shows below it, in the space of another.
engine::Bounds BoundsWithin(const engine::RectTransform& space, const engine::SceneObject& control)
{
    // Stays empty until the first corner, so that the origin does not stretch the box.
    std::optional<engine::Bounds> bounds;
    const auto add = [&](const engine::RectTransform& rect) {
        for (const engine::Vector3& corner : rect.WorldCorners())
        {
            const engine::Vector3 point = space.Transform().InverseTransformPoint(corner);
            if (bounds)
                bounds->Encapsulate(point);
            else
                bounds = {point, {}};
        }
    };
    // A rectangle that is met again below leaves the bounds as they are.
    if (const auto* own = control.GetComponent<engine::RectTransform>()) // also while it is culled
        add(*own);
    for (const auto* rect : control.GetComponentsInChildren<engine::RectTransform>())
        add(*rect);
    return bounds.value_or(engine::Bounds());
}

} // namespace

Vector2 ScrollRectEx::GetNormalisedPositionToTarget(const engine::ScrollView& scrollRect,
                                                    const engine::SceneObject& childTarget,
                                                    TargetAlignment verticalAlignment,
                                                    TargetAlignment horizontalAlignment, float middleAlignmentOverride)
{
    const engine::Rect content = scrollRect.Content()->GetRect();
    const engine::Bounds child = BoundsWithin(*scrollRect.Content(), childTarget);
    const auto position = [&](Axis axis, TargetAlignment alignment, TargetAlignment lowEdge, TargetAlignment highEdge) {
        const float view = Along(scrollRect.Viewport().Size(), axis);
        float viewStart = 0.0f;
        // viewStart is the left or bottom edge of the view in content space, so aligning with the
        // high edge takes off a whole view.
        if (alignment == lowEdge)
            viewStart = Along(child.Min().XY(), axis);
        else if (alignment == TargetAlignment::Middle)
            viewStart = Along(child.centre.XY(), axis) - view * middleAlignmentOverride;
        else if (alignment == highEdge)
            viewStart = Along(child.Max().XY(), axis) - view;
        const float room = Along(content.Size(), axis) - view;
        // With content from -1000 to 0, a view of 200 and a child from -500 to -400, the top
        // alignment gives viewStart -600 and (-600 + 1000) / 800 = 0.5. Content as long as the
        // view has no room to move, and 0 avoids the division.
        return room == 0.0f ? 0.0f : engine::Clamp01((viewStart - Along(Vector2(content.x, content.y), axis)) / room);
    };
    // The edges change places for the vertical axis, because Start is the top there and y grows
    // upwards.
    return {position(Axis::Horizontal, horizontalAlignment, TargetAlignment::Start, TargetAlignment::End),
            position(Axis::Vertical, verticalAlignment, TargetAlignment::End, TargetAlignment::Start)};
}
