/*
 * Sorts the triangles of a large mesh by squares of a grid and notes which stretch of the index
 * list belongs to which square. DivideMesh first rewrites the index list part by part, then
 * renumbers the vertices to follow it. The patches outlast the renumbering, because they hold
 * places in the index list and not vertex numbers.
 */
#include "engine/picture/drawing/MeshPatches.h"

#include <algorithm>
#include <limits>
#include <type_traits>

namespace engine
{

namespace
{

constexpr float PatchSize = 5.0f; // metres, as the mesh was made
constexpr size_t FewTriangles = 500;

/// Vertices in the order in which triangles first use them, so that a patch reads one stretch of memory.
void OrderVertices(MeshData& mesh)
{
    constexpr uint32_t unused = std::numeric_limits<uint32_t>::max();
    std::vector<uint32_t> places(mesh.positions.size(), unused);
    std::vector<uint32_t> order;
    // Indices 7, 3, 7 become 0, 1, 0, and order holds 7, 3. A vertex that no triangle uses is
    // dropped.
    for (uint32_t& index : mesh.indices)
    {
        uint32_t& place = places[index];
        if (place == unused)
        {
            place = static_cast<uint32_t>(order.size());
            order.push_back(index);
        }
        index = place;
    }
    const auto apply = [&](auto& list) {
        // A list that the mesh does not have stays empty.
        if (list.empty())
            return;
        std::remove_reference_t<decltype(list)> ordered;
        ordered.reserve(order.size());
        for (const uint32_t from : order)
            ordered.push_back(list[from]);
        list = std::move(ordered);
    };
    apply(mesh.positions);
    apply(mesh.normals);
    apply(mesh.colours);
    apply(mesh.occlusion);
    apply(mesh.surfaces);
    for (auto& channel : mesh.texture)
        apply(channel);
    apply(mesh.boneWeights);
}

/// The cell of the grid in which a triangle's middle lies; rows follow each other along z.
int CellOf(const MeshData& mesh, size_t firstIndex)
{
    Vector3 middle;
    for (size_t corner = 0; corner < 3; ++corner)
        middle += mesh.positions[mesh.indices[firstIndex + corner]] / 3;
    const Vector3 fromCorner = middle - mesh.bounds.Min();
    // A mesh 12 m wide has 3 columns; a middle 7 m along x and 11 m along z lies in cell 2 * 3 + 1
    // = 7.
    const int columns = static_cast<int>(mesh.bounds.Size().x / PatchSize) + 1;
    return static_cast<int>(fromCorner.z / PatchSize) * columns + static_cast<int>(fromCorner.x / PatchSize);
}

std::vector<MeshPatch> DividePart(MeshData& mesh, const MeshData::SubMesh& part)
{
    std::vector<std::pair<int, uint32_t>> triangles; // cell, first index
    for (uint32_t i = 0; i + 2 < part.indexCount; i += 3)
        triangles.emplace_back(CellOf(mesh, part.firstIndex + i), part.firstIndex + i);
    // Equal cells are sorted by first index, so triangles within a patch keep their former order.
    std::sort(triangles.begin(), triangles.end());

    std::vector<uint32_t> ordered;
    std::vector<MeshPatch> patches;
    int cell = 0;
    for (const auto& [triangleCell, first] : triangles)
    {
        if (patches.empty() || triangleCell != cell)
        {
            const uint32_t start = part.firstIndex + static_cast<uint32_t>(ordered.size());
            patches.push_back({start, 0, {mesh.positions[mesh.indices[first]], {}}});
            cell = triangleCell;
        }
        for (uint32_t corner = 0; corner < 3; ++corner)
        {
            ordered.push_back(mesh.indices[first + corner]);
            patches.back().bounds.Encapsulate(mesh.positions[ordered.back()]);
        }
        patches.back().indexCount += 3;
    }
    // Written back only now, since the loop above still reads the old indices. The part keeps its
    // own range.
    std::copy(ordered.begin(), ordered.end(), mesh.indices.begin() + part.firstIndex);
    return patches;
}

} // namespace

bool IsWorthDividing(const MeshData& mesh)
{
    const Vector3 size = mesh.bounds.Size();
    // Bones would move vertices out of the bounds that a patch is given here.
    return mesh.boneWeights.empty() && mesh.indices.size() / 3 > FewTriangles &&
           std::max(size.x, size.z) > 2 * PatchSize;
}

std::vector<std::vector<MeshPatch>> DivideMesh(MeshData& mesh)
{
    std::vector<std::vector<MeshPatch>> patches;
    for (const MeshData::SubMesh& part : mesh.subMeshes)
        patches.push_back(DividePart(mesh, part));
    OrderVertices(mesh);
    return patches;
}

} // namespace engine
