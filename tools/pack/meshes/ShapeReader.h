#pragma once

#include "pack/meshes/Entry.h"
#include "pack/meshes/Shapes.h"

namespace pack
{

struct PaintedShape
{
    Shape faces;
    std::vector<engine::Vector3> colours; // one for each face where the shape brings its own, as ground does
};

/// Reads the shape of a part. Coarser levels of detail (above 0) get fewer sides and no bevels.
PaintedShape ReadShape(Entry& part, int level);

} // namespace pack
