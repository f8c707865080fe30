/*
 * Divides a shuffled field of triangles into patches and checks that the patches cover the index
 * list without gaps, stay small and lose no triangle. Each vertex carries its triangle's place in
 * its colour, which lets a triangle be recognised wherever dividing has moved it.
 */
#include "engine/picture/drawing/MeshPatches.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using namespace engine;

namespace
{

/// A field of separate triangles, one a metre, in no useful order.
MeshData Meadow(int length)
{
    MeshData mesh;
    for (int i = 0; i < length * length; ++i)
    {
        // 7919 is prime and no factor of the lengths used, so each place comes up exactly once.
        // With length 30, i = 1 gives 7919 % 900 = 719, which is x = 29, z = 23.
        const int place = i * 7919 % (length * length);
        const Vector3 corner(static_cast<float>(place % length), 0, static_cast<float>(place / length));
        for (const Vector3& offset : {Vector3(), Vector3(0, 0, 0.5f), Vector3(0.5f, 0, 0)})
        {
            mesh.indices.push_back(static_cast<uint32_t>(mesh.positions.size()));
            mesh.positions.push_back(corner + offset);
            mesh.colours.push_back(static_cast<uint32_t>(place));
        }
    }
    mesh.subMeshes = {{0, static_cast<uint32_t>(mesh.indices.size())}};
    const float size = static_cast<float>(length);
    // Middle and half size, so the box runs from 0 to length.
    mesh.bounds = {{size / 2, 0, size / 2}, {size / 2, 0, size / 2}};
    return mesh;
}

} // namespace

TEST(MeshPatches, KeepEveryTriangleAndHoldNeighbours)
{
    MeshData mesh = Meadow(30);
    ASSERT_TRUE(IsWorthDividing(mesh));
    // The patches count into the mesh's index list as it stands after this call, so everything
    // below reads the mesh again.
    const std::vector<std::vector<MeshPatch>> patches = DivideMesh(mesh);

    std::set<uint32_t> triangles;
    uint32_t next = 0;
    for (const MeshPatch& patch : patches.at(0))
    {
        EXPECT_EQ(patch.firstIndex, next) << "without gaps";
        next += patch.indexCount;
        // A patch may span 6 of the field's 30 metres; triangles left in their shuffled order
        // would spread much wider.
        EXPECT_LE(std::max(patch.bounds.Size().x, patch.bounds.Size().z), 6.0f);
        for (uint32_t i = patch.firstIndex; i < next; ++i)
        {
            const uint32_t vertex = mesh.indices[i];
            EXPECT_TRUE(patch.bounds.Contains(mesh.positions[vertex]));
            const uint32_t place = mesh.colours[vertex];
            // A triangle's corners lie 0 to 0.5 beyond its place, so a vertex parted from its
            // colour would be found out.
            EXPECT_NEAR(mesh.positions[vertex].x, static_cast<float>(place % 30), 0.5f) << "a vertex keeps what it has";
            triangles.insert(place);
        }
    }
    EXPECT_EQ(next, mesh.indices.size());
    // The 2700 indices hold 900 triangles, and 900 different places mean that none is missing or
    // doubled.
    EXPECT_EQ(triangles.size(), 900u);
}

TEST(MeshPatches, AreNotForSmallThings)
{
    // 64 triangles are too few, while the 900 above are enough.
    EXPECT_FALSE(IsWorthDividing(Meadow(8)));
}
