#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

class SceneObject;

/// The box around a control, in pixels.
struct ScreenBox
{
    explicit ScreenBox(const SceneObject& control);

    Vector2 Middle() const { return (corner + opposite) * 0.5f; }
    Vector2 NearestTo(Vector2 point) const;

    Vector2 corner;
    Vector2 opposite;
};

} // namespace engine
