/*
 * Cuts cubes with planes and checks the two halves by volume, position and colour. AddCube builds
 * the input, VolumeOf measures the output, and CapColour tells the new faces from the old ones.
 * The second test poses the mesh by its bones before the cut.
 */
#include "graphics/models/MeshCut.h"

#include <gtest/gtest.h>

using engine::MeshData;
using engine::Vector3;

namespace
{

constexpr uint32_t CapColour = 0x102030;

/// A cube of two metres around a point, that follows one bone.
void AddCube(MeshData& mesh, const Vector3& middle, uint8_t bone)
{
    const Vector3 axes[] = {Vector3::Right(), Vector3::Up(), Vector3::Forward()};
    for (size_t axis = 0; axis < 3; ++axis)
        for (const float side : {-1.0f, 1.0f})
        {
            // v is derived from out, so it flips with the side. That keeps the cross product of u
            // and v along out, and opposite faces both wind outwards.
            const Vector3 out = axes[axis] * side, u = axes[(axis + 1) % 3], v = Cross(out, u);
            const auto first = static_cast<uint32_t>(mesh.positions.size());
            for (const Vector3& corner : {-u - v, u - v, u + v, v - u})
            {
                mesh.positions.push_back(middle + out + corner);
                mesh.normals.push_back(out);
                mesh.colours.push_back(0xffffff);
                mesh.boneWeights.push_back({.bones = {bone}});
            }
            mesh.indices.insert(mesh.indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        }
    // Replaced on each call to span all indices so far: 36 after one cube, 72 after two.
    mesh.subMeshes = {{0, static_cast<uint32_t>(mesh.indices.size())}};
}

/// Seen from far outside, so that it comes out right only when the mesh is closed and all its faces look outwards.
float VolumeOf(const MeshData& mesh)
{
    const auto corner = [&](size_t index) { return mesh.positions[mesh.indices[index]] - Vector3(3.0f, 7.0f, -5.0f); };
    float volume = 0.0f;
    // Each triangle forms a signed tetrahedron with the far point. Faces seen from behind
    // subtract, so the space outside the mesh cancels out.
    for (size_t first = 0; first < mesh.indices.size(); first += 3)
        volume += Dot(corner(first), Cross(corner(first + 1), corner(first + 2))) / 6.0f;
    return volume;
}

} // namespace

TEST(MeshCut, BothHalvesAreClosedAndNothingIsLost)
{
    // The cube holds 8. Above y = 0.5 lies a slab of 0.5 x 2 x 2 = 2, planes through the middle
    // give 4 whatever the length of the normal, and above y = 3 there is nothing.
    const struct
    {
        Vector3 point, normal;
        float upper; // cubic metres
    } cuts[] = {
        {{0.0f, 0.5f, 0.0f}, Vector3::Up(), 2.0f},
        {{}, {0.3f, 1.0f, -0.2f}, 4.0f},
        {{}, {1.0f, 1.0f, 0.0f}, 4.0f}, // through edges
        {{}, {-2.0f, 0.0f, 0.0f}, 4.0f},
        {{0.0f, 3.0f, 0.0f}, Vector3::Up(), 0.0f},
    };
    MeshData cube;
    AddCube(cube, {}, 0);
    for (const auto& cut : cuts)
    {
        const MeshHalves halves = CutMesh(cube, cut.point, cut.normal, CapColour);
        EXPECT_NEAR(VolumeOf(halves.upper), cut.upper, 1e-3f);
        EXPECT_NEAR(VolumeOf(halves.lower), 8.0f - cut.upper, 1e-3f);
        EXPECT_EQ(halves.lower.subMeshes.at(0).indexCount, halves.lower.indices.size());
        for (const Vector3& position : halves.upper.positions)
            EXPECT_GT(Dot(position - cut.point, cut.normal), -1e-5f);
    }
}

TEST(MeshCut, EachLimbIsCutWhereItsBoneHoldsItAndGetsACapOfItsOwn)
{
    MeshData legs;
    AddCube(legs, {-2.0f, 0.0f, 0.0f}, 0);
    AddCube(legs, {2.0f, 5.0f, 0.0f}, 1);
    // Bone 1 brings its cube down from 5 to 0, so the plane halves both: 4 + 4 = 8.
    const engine::Matrix4 pose[] = {{}, engine::Matrix4::Translation({0.0f, -5.0f, 0.0f})};
    const MeshData lower = CutMesh(PosedMesh(legs, pose), {}, Vector3::Up(), CapColour).lower;
    EXPECT_NEAR(VolumeOf(lower), 8.0f, 1e-3f) << "no cap spans the gap";
    for (size_t vertex = 0; vertex < lower.positions.size(); ++vertex)
    {
        EXPECT_EQ(lower.boneWeights[vertex].bones[0], lower.positions[vertex].x > 0.0f);
        // The cubes' own tops are in the upper half, so what faces up here is cap.
        EXPECT_EQ(lower.colours[vertex] == CapColour, lower.normals[vertex].y > 0.5f);
    }
}
