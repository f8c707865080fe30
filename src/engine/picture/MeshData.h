#pragma once

#include "engine/maths/Geometry.h"
#include "engine/maths/Matrix.h"
#include "engine/maths/Vector.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace engine
{

/// A model's geometry as the packer writes it and the game may read and replace it. Every vertex list is either empty
/// or as long as `positions`. Triangles run clockwise seen from outside, as left-handed space has it.
struct MeshData
{
    struct SubMesh
    {
        uint32_t firstIndex = 0;
        uint32_t indexCount = 0;
    };

    /// Up to four bones that move a vertex; weights add up to 255.
    struct BoneWeight
    {
        std::array<uint8_t, 4> bones{};
        std::array<uint8_t, 4> weights{255, 0, 0, 0};
    };

    std::string name;
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<uint32_t> colours; // sRGB, red in the lowest byte; the highest byte is glow (0 none, 255 the strongest)
    std::vector<uint8_t> occlusion;              // 255 open to the sky, 0 enclosed
    std::array<std::vector<Vector2>, 4> texture; // channels 0 to 3
    std::vector<BoneWeight> boneWeights;
    std::vector<uint32_t> indices;
    std::vector<SubMesh> subMeshes;     // one for each material
    std::vector<std::string> boneNames; // nodes that move the mesh, in the order of `boneWeights`
    std::vector<Matrix4> bindPoses;     // mesh space to each bone's space
    Bounds bounds;
};

} // namespace engine
