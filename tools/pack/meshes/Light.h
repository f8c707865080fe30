#pragma once

#include "engine/maths/Vector.h"
#include "pack/meshes/Rays.h"

#include <cstdint>
#include <vector>

namespace pack
{

/// A triangle of a model at rest, on its way into a mesh.
struct BuiltTriangle
{
    engine::Vector3 corners[3];
    engine::Vector3 colours[3];
    engine::Vector3 normal;
    engine::Vector3 faceCentre; // of the whole face that it is a piece of
    uint8_t openness[3] = {255, 255, 255};
    float sways[3] = {0, 0, 0}; // metres from the root
    size_t face = 0;
    bool shaded = true;
};

struct OcclusionSettings
{
    float reach = 0.5f;
    float strength = 0.85f;
    bool standsOnGround = true;
};

/// Takes out triangles that other parts cover on all sides.
void DropHidden(std::vector<BuiltTriangle>& triangles);
/// Darkens corners by how much of the sky above them the model itself and the ground take away.
void Occlude(std::vector<BuiltTriangle>& triangles, const OcclusionSettings& settings);

} // namespace pack
