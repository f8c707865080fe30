#pragma once

#include "engine/picture/Image.h"

namespace pack
{

// Steps from models that were drawn on nothing, each pixel either opaque or clear, to a finished picture.

/// Only the outline, this many pixels wide, and finer lines where one surface meets another.
engine::Image LinesOf(const engine::Image& drawn, int width);
/// With the outer half of such an outline around it.
engine::Image Edged(engine::Image drawn, int width, const engine::Colour& colour);
/// Smaller by a whole factor, with soft edges that take no colour from the nothing around them.
engine::Image Shrunk(const engine::Image& drawn, int factor);
/// One colour all over; the shape stays.
engine::Image Filled(engine::Image image, const engine::Colour& colour);

} // namespace pack
