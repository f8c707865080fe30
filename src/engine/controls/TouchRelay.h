#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

class SceneObject;

/// A component that takes the touches of controls below it, and presses these itself. Keys and scripts reach them
/// through it.
class TouchRelay
{
public:
    virtual ~TouchRelay() = default;
    /// The control that a touch here would press; none when it stays with the relay.
    virtual SceneObject* RelayedTo(Vector2 screenPosition) const = 0;

    /// Where a touch of this object ends up.
    static SceneObject* Follow(SceneObject* touched, Vector2 screenPosition);
};

} // namespace engine
