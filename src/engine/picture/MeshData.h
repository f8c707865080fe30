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

    /// How light and wind meet a vertex, so that one material and one draw serve a whole model.
    struct Surface
    {
        static constexpr float MostSway = 4.0f; // metres

        uint8_t gloss = 0;  // 0 matt, 230 window glass, 255 mirrors the sky as standing water does
        uint8_t ground = 0; // 255 lit as if it lay flat, whatever its normal: grass, leaves, crops
        uint8_t sway = 0;   // how far it is from where it is rooted: 255 is MostSway, 0 stands still in the wind
        bool operator==(const Surface&) const = default;
    };

    /// What a vertex gives off, as a factor on its own colour: eyes about 2.4, a lamp 14. Its root is stored, for fine
    /// steps at the dim end.
    static constexpr float StrongestGlow = 20.0f;

    std::string name;
    std::vector<Vector3> positions;
    std::vector<Vector3> normals;
    std::vector<uint32_t> colours;  // sRGB, red in the lowest byte; the highest byte is glow, 255 the strongest
    std::vector<uint8_t> occlusion; // 255 open to the sky, 0 enclosed
    std::vector<Surface> surfaces;  // none: matt all over
    std::array<std::vector<Vector2>, 4> texture; // channels 0 to 3
    std::vector<BoneWeight> boneWeights;
    std::vector<uint32_t> indices;
    std::vector<SubMesh> subMeshes;     // one for each material
    std::vector<std::string> boneNames; // nodes that move the mesh, in the order of `boneWeights`
    std::vector<Matrix4> bindPoses;     // mesh space to each bone's space
    Bounds bounds;
};

} // namespace engine
