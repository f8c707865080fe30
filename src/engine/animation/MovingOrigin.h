#pragma once

#include "engine/maths/Vector.h"

namespace engine
{

/// For components that place their object from a point which may move while clips move the object: a control hangs on
/// anchors, which follow the size of the screen.
class MovingOrigin
{
public:
    virtual ~MovingOrigin() = default;

    /// In the parent's space. The object stands where it belongs once this was asked.
    virtual Vector3 Origin() const = 0;
};

} // namespace engine
