#pragma once

#include "engine/picture/MeshData.h"

#include <cstdint>
#include <span>

/// What lies on the two sides of a plane. A side on which nothing lies has no triangles.
struct MeshHalves
{
    engine::MeshData upper; // where the normal points
    engine::MeshData lower;
};

/// The mesh as its bones hold it: each matrix leads from the mesh at rest to the space wanted. It keeps its weights;
/// its bind poses no longer fit.
engine::MeshData PosedMesh(const engine::MeshData& mesh, std::span<const engine::Matrix4> bones);

/// Cuts along the plane through `point`, and closes both halves with caps of this colour (as in MeshData).
///
/// Our models are made of stiff, roundish parts that are open wherever nobody looks, so their outlines in the plane
/// seldom close. A cap is therefore the convex hull of all that was cut of one bone.
MeshHalves CutMesh(const engine::MeshData& mesh, const engine::Vector3& point, const engine::Vector3& normal,
                   uint32_t capColour);
