/*
 * Holds a terrain's height grid and texture weights, checks that they fit their dimensions and
 * reads single places from them. Loaded data that does not fit is logged and replaced by something
 * usable, while SetHeights throws. New heights are passed on to the terrains through
 * Terrain::Reshape.
 */
#include "engine/physics/TerrainData.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/physics/Terrain.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

void TerrainData::Describe(TypeBuilder<TerrainData>& type)
{
    type.Field("m_size", &TerrainData::m_size)
        .Field("m_heightColumns", &TerrainData::m_heightColumns)
        .Field("m_heightRows", &TerrainData::m_heightRows)
        .Field("m_heights", &TerrainData::m_heights)
        .Field("m_textures", &TerrainData::m_textures)
        .Field("m_weightColumns", &TerrainData::m_weightColumns)
        .Field("m_weightRows", &TerrainData::m_weightRows)
        .Field("m_weights", &TerrainData::m_weights);
}

void TerrainData::OnAfterLoad()
{
    const auto fits = [](const std::vector<float>& values, int columns, int rows, size_t each) {
        return values.size() == static_cast<size_t>(columns) * static_cast<size_t>(rows) * each;
    };
    // Written as a negation so that a size that is not a number fails too.
    if (!(m_size.x > 0.0f && m_size.y > 0.0f && m_size.z > 0.0f))
    {
        Log::Error(base::Format("{0}: a terrain needs a size above 0 along each axis.", Path()));
        m_size = TerrainData().m_size;
    }
    if (m_heightColumns < 2 || m_heightRows < 2 || !fits(m_heights, m_heightColumns, m_heightRows, 1))
    {
        Log::Error(base::Format("{0}: {1} heights do not make {2} columns and {3} rows. The ground stays flat.", Path(),
                                m_heights.size(), m_heightColumns, m_heightRows));
        m_heightColumns = m_heightRows = 2;
        m_heights.assign(4, 0.0f);
    }
    // No columns and no rows with no weights is a proper state: a terrain without a weight map.
    if (m_weightColumns < 0 || m_weightRows < 0 || !fits(m_weights, m_weightColumns, m_weightRows, m_textures.size()))
    {
        Log::Error(base::Format("{0}: {1} weights do not make {2} columns and {3} rows of {4} textures.", Path(),
                                m_weights.size(), m_weightColumns, m_weightRows, m_textures.size()));
        m_weightColumns = m_weightRows = 0;
        m_weights.clear();
    }
}

void TerrainData::SetHeights(int columns, int rows, std::vector<float> heights)
{
    // Thrown before anything is changed, so the old ground stays whole.
    if (columns < 2 || rows < 2 || heights.size() != static_cast<size_t>(columns) * static_cast<size_t>(rows))
        throw base::ArgumentError(base::Format("{0}: {1} heights do not make {2} columns and {3} rows.", Path(),
                                               heights.size(), columns, rows));
    m_heightColumns = columns;
    m_heightRows = rows;
    m_heights = std::move(heights);
    ++m_heightsVersion;
    // Comes last, so that a shape made from now on reads the new grid.
    Terrain::Reshape(*this);
}

std::vector<float> TerrainData::Weights(int column, int row) const
{
    // With 4 columns and 3 textures, cell (2, 1) begins at (1 * 4 + 2) * 3 = 18 and ends before
    // 21. The cell must lie within the map; nothing is checked here.
    const auto first = m_weights.begin() + static_cast<ptrdiff_t>(row * m_weightColumns + column) *
                                               static_cast<ptrdiff_t>(m_textures.size());
    return {first, first + static_cast<ptrdiff_t>(m_textures.size())};
}

float TerrainData::HeightAt(float x, float z) const
{
    const float column = std::clamp(x / m_size.x, 0.0f, 1.0f) * static_cast<float>(m_heightColumns - 1);
    const float row = std::clamp(z / m_size.z, 0.0f, 1.0f) * static_cast<float>(m_heightRows - 1);
    // On the far edge of 5 columns, column is 4.0. Held at 3, left still has a neighbour, and
    // right becomes 1.0, which gives the last sample its full weight.
    const int left = std::min(static_cast<int>(column), m_heightColumns - 2);
    const int near = std::min(static_cast<int>(row), m_heightRows - 2);
    const float right = column - static_cast<float>(left);
    const float ahead = row - static_cast<float>(near);

    const auto height = [&](int columnAt, int rowAt) {
        return m_heights[static_cast<size_t>(rowAt * m_heightColumns + columnAt)];
    };
    const float corner = height(left, near);
    const float opposite = height(left + 1, near + 1);
    // Over one triangle of the cell or the other.
    const float between = right > ahead ? height(left + 1, near) : height(left, near + 1);
    const float first = std::max(right, ahead);
    const float second = std::min(right, ahead);
    // Walks from the corner along the longer way first, then to the opposite corner. For right
    // 0.75 and ahead 0.25 with heights 0, 0.4 and 1 this is 0.4 * 0.75 + 0.6 * 0.25 = 0.45, or 3.6
    // at a size of 8.
    return (corner + (between - corner) * first + (opposite - between) * second) * m_size.y;
}

} // namespace engine
