#pragma once

#include "engine/picture/MeshData.h"

#include <cstdint>
#include <vector>

namespace engine
{

/// Neighbouring triangles of a large mesh, one after another in its index list.
struct MeshPatch
{
    uint32_t firstIndex = 0;
    uint32_t indexCount = 0;
    Bounds bounds;
};

/// Whether the mesh is so wide and so fine that a camera in its midst should draw only what it sees of it: ground.
bool IsWorthDividing(const MeshData& mesh);

/// Puts triangles and vertices into the order of a grid over the ground. Gives the patches of each part.
std::vector<std::vector<MeshPatch>> DivideMesh(MeshData& mesh);

} // namespace engine
