/*
 * Projects two opposite corners of a control to the screen, through the camera that sees its
 * canvas, or takes them as they stand without one. A control without a rectangle shrinks to the
 * point of its position.
 */
#include "engine/controls/ScreenBox.h"

#include "engine/controls/Canvas.h"
#include "engine/picture/Camera.h"

#include <algorithm>

namespace engine
{

ScreenBox::ScreenBox(const SceneObject& control)
{
    const Canvas* canvas = Canvas::Of(control);
    const Camera* camera = canvas ? canvas->SeenBy() : nullptr;
    const auto onScreen = [camera](Vector3 point) { return (camera ? camera->WorldToScreen(point) : point).XY(); };
    const auto* rect = control.GetComponent<RectTransform>();
    corner = onScreen(rect ? rect->WorldCorners()[0] : control.Transform().Position());
    opposite = rect ? onScreen(rect->WorldCorners()[2]) : corner;
}

Vector2 ScreenBox::NearestTo(Vector2 point) const
{
    const auto between = [](float value, float a, float b) {
        // A turned control can swap the corners, and std::clamp needs the lower bound first.
        return std::clamp(value, std::min(a, b), std::max(a, b));
    };
    return {between(point.x, corner.x, opposite.x), between(point.y, corner.y, opposite.y)};
}

} // namespace engine
