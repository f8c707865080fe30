#pragma once

#include "engine/maths/Vector.h"

namespace road
{

/// Where the player points, in pixels of the screen: by stick, finger or mouse; the middle while nobody does.
engine::Vector2 Pointer();
/// The same from −1 to 1, the middle at 0.
engine::Vector2 PointerFromMiddle();

} // namespace road
