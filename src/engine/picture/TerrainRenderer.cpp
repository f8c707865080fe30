/*
 * Builds faceted meshes from the height samples of a terrain and shows a coarser one the farther
 * the camera is. UpdateMesh lets ChooseLevel pick a level, and Level builds that mesh through
 * TerrainMesh when it is first needed. Meshes are kept until the version of the heights changes.
 * ChooseLevel and Level use m_data unchecked, so UpdateMesh tests it first.
 */
#include "engine/picture/TerrainRenderer.h"

#include "engine/physics/TerrainData.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Mesh.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

const Colour Bare = Colour::FromBytes(0x4f, 0x4a, 0x40); // where nothing says otherwise

constexpr float HemDepth = 0.5f; // metres

/// A shade that is always the same for a facet, so the ground shows its facets in any light.
float ShadeOf(int column, int row, int half)
{
    // Unsigned, because these products overflow and only unsigned numbers wrap in a defined way.
    uint32_t hash = static_cast<uint32_t>(column) * 73856093u ^ static_cast<uint32_t>(row) * 19349663u ^
                    static_cast<uint32_t>(half) * 83492791u;
    hash = (hash ^ hash >> 13) * 0x5bd1e995u;
    // Eight bits of the hash are spread from 0.95 for 0 to 1.05 for 255.
    return 0.95f + 0.1f * static_cast<float>(hash >> 16 & 0xff) / 255.0f;
}

// Made for a single Build, which moves the mesh out. It only refers to the data and colours, so
// both must outlive it.
class TerrainMesh
{
public:
    TerrainMesh(const TerrainData& data, const std::vector<Colour>& colours, int step)
        : m_data(data), m_colours(colours), m_step(step)
    {}

    MeshData Build()
    {
        // There is one cell fewer than there are samples in each direction.
        const int columns = m_data.HeightColumns() - 1;
        const int rows = m_data.HeightRows() - 1;
        for (int row = 0; row < rows; row += m_step)
            for (int column = 0; column < columns; column += m_step)
            {
                // Cut off at the edge, so that any step covers the whole ground: 10 columns in
                // steps of 4 give cells 0 to 4, 4 to 8 and 8 to 10.
                const int right = std::min(column + m_step, columns);
                const int far = std::min(row + m_step, rows);
                // The two facets share the diagonal from the near left to the far right corner.
                // The order of their corners makes both normals point up.
                AddFacet(Corner(column, row), Corner(column, far), Corner(right, far), ShadeOf(column, row, 0));
                AddFacet(Corner(column, row), Corner(right, far), Corner(right, row), ShadeOf(column, row, 1));
            }
        // Steps along the edges just as the facets do, so that the top of the hem meets theirs.
        for (int column = 0; column < columns; column += m_step)
        {
            const int right = std::min(column + m_step, columns);
            AddHem(Corner(right, 0), Corner(column, 0));
            AddHem(Corner(column, rows), Corner(right, rows));
        }
        for (int row = 0; row < rows; row += m_step)
        {
            const int far = std::min(row + m_step, rows);
            AddHem(Corner(0, row), Corner(0, far));
            AddHem(Corner(columns, far), Corner(columns, row));
        }
        const Vector3& size = m_data.Size();
        // Centre and half size of the box from 0 to Size(), whatever heights are in use.
        m_mesh.bounds = {size / 2, size / 2};
        return std::move(m_mesh);
    }

private:
    // Samples lie row by row, and a height is a share of size.y. With 5 columns over a width of
    // 100, column 2 is at 2 / 4 * 100 = 50.
    Vector3 Corner(int column, int row) const
    {
        const Vector3& size = m_data.Size();
        const size_t sample = static_cast<size_t>(row) * m_data.HeightColumns() + column;
        return {size.x * static_cast<float>(column) / static_cast<float>(m_data.HeightColumns() - 1),
                size.y * m_data.Heights()[sample],
                size.z * static_cast<float>(row) / static_cast<float>(m_data.HeightRows() - 1)};
    }

    Colour ColourAt(const Vector3& place) const
    {
        // Without a map of weights the first colour covers everything.
        if (m_data.WeightColumns() <= 0 || m_data.WeightRows() <= 0)
            return m_colours.empty() ? Bare : m_colours[0];
        // A share of 0.3 among 8 cells gives 2. A share of 1 would give 8, one past the end, and
        // is held at 7.
        const auto cell = [](float share, int count) {
            return std::clamp(static_cast<int>(share * static_cast<float>(count)), 0, count - 1);
        };
        const std::vector<float> weights = m_data.Weights(cell(place.x / m_data.Size().x, m_data.WeightColumns()),
                                                          cell(place.z / m_data.Size().z, m_data.WeightRows()));
        Colour sum(0, 0, 0, 0);
        float total = 0.0f;
        for (size_t i = 0; i < weights.size(); ++i)
        {
            // A weight that has no colour of its own counts as Bare.
            sum = sum + (i < m_colours.size() ? m_colours[i] : Bare) * weights[i];
            total += weights[i];
        }
        // Dividing by the total means that weights need not add up to 1: 1 and 3 mix as a quarter
        // and three quarters. Where all are 0 there is nothing to divide by.
        return total > 0.0f ? sum * (1.0f / total) : Bare;
    }

    void AddFacet(const Vector3& a, const Vector3& b, const Vector3& c, float shade)
    {
        const Vector3 normal = Cross(b - a, c - a).Normalised();
        const Colour colour = ColourAt((a + b + c) / 3) * shade;
        // Corners are not shared between facets, since each facet has its own normal and colour;
        // sharing would blend them.
        for (const Vector3& corner : {a, b, c})
        {
            m_mesh.indices.push_back(static_cast<uint32_t>(m_mesh.positions.size()));
            m_mesh.positions.push_back(corner);
            m_mesh.normals.push_back(normal);
            m_mesh.colours.push_back(colour.Packed() & 0xffffff);
        }
    }

    /// Falls from the edge, so that no gap shows where a finer tile meets a coarser one.
    void AddHem(const Vector3& a, const Vector3& b)
    {
        const Vector3 down(0, -HemDepth, 0);
        // Two facets make the upright strip below the edge. Their shade is 1, so it does not vary
        // from one to the next.
        AddFacet(a, b, b + down, 1.0f);
        AddFacet(a, b + down, a + down, 1.0f);
    }

    const TerrainData& m_data;
    const std::vector<Colour>& m_colours;
    int m_step;
    MeshData m_mesh;
};

} // namespace

void TerrainRenderer::Describe(TypeBuilder<TerrainRenderer>& type)
{
    type.Field("m_data", &TerrainRenderer::m_data)
        .Field("m_colours", &TerrainRenderer::m_colours)
        .Field("m_coarserFrom", &TerrainRenderer::m_coarserFrom);
}

TerrainRenderer::~TerrainRenderer() = default;

void TerrainRenderer::SetData(TerrainData* data)
{
    m_data = data;
    // New data may carry the same version number as the old, and Level would then keep the old
    // meshes.
    m_shownVersion = -1;
}

Bounds TerrainRenderer::WorldBounds()
{
    const TerrainData* data = m_data.get();
    return data ? BoundsOf(Transform().LocalToWorld(), {data->Size() / 2, data->Size() / 2})
                : Bounds{Transform().Position(), {}};
}

size_t TerrainRenderer::ChooseLevel() const
{
    const Camera* camera = Camera::Main();
    if (!camera)
        return 0;
    const Vector3& size = m_data->Size();
    // In the terrain's own space the ground reaches from 0 to size, however the object is placed
    // or turned.
    const Vector3 eye = Transform().InverseTransformPoint(camera->Transform().Position());
    // How far the eye is outside on this axis: with a width of 100, 130 gives 30 and -20 gives 20,
    // while anything between the edges gives 0. Height does not count.
    const float aside = std::max({-eye.x, eye.x - size.x, 0.0f});
    const float ahead = std::max({-eye.z, eye.z - size.z, 0.0f});
    // Measured in lengths of the tile along z; the lower limit avoids a division by zero.
    const float lengths = std::sqrt(aside * aside + ahead * ahead) / std::max(size.z, 0.01f);
    // If m_coarserFrom is 2, level 0 serves below 2 lengths, level 1 below 4, and level 2 beyond.
    // m_finestLevel then only makes the choice coarser, never finer.
    const int level = lengths < m_coarserFrom ? 0 : lengths < m_coarserFrom * 2 ? 1 : 2;
    return static_cast<size_t>(std::max(level, m_finestLevel));
}

const Mesh* TerrainRenderer::Level(size_t level)
{
    // Drops the meshes of all levels, not just the one asked for, so pointers returned earlier end
    // here.
    if (m_shownVersion != m_data->HeightsVersion())
        m_meshes = {};
    m_shownVersion = m_data->HeightsVersion();
    std::unique_ptr<Mesh>& mesh = m_meshes[level];
    if (!mesh)
    {
        mesh = std::make_unique<Mesh>();
        // Levels 0, 1 and 2 take steps of 1, 2 and 4 samples, so each has about a quarter of the
        // facets of the one before.
        mesh->SetData(TerrainMesh(*m_data, m_colours, 1 << level).Build());
    }
    return mesh.get();
}

void TerrainRenderer::UpdateMesh(RenderItem& item)
{
    PlaceMesh(item, m_data ? Level(ChooseLevel()) : nullptr);
}

} // namespace engine
