#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Vector.h"

#include <string>
#include <vector>

namespace engine
{

/// The ground of a tile: heights on a grid, and which textures cover it where. Rows run along +Z, columns along +X.
/// Each cell of the grid is two triangles, parted from its corner of least x and z to the opposite one.
class TerrainData final : public DataAsset
{
    ENGINE_TYPE(TerrainData, DataAsset)

public:
    const Vector3& Size() const { return m_size; }

    /// Samples along each axis; the outermost lie on the edges.
    int HeightColumns() const { return m_heightColumns; }
    int HeightRows() const { return m_heightRows; }
    /// Fractions of the size's height, row by row.
    const std::vector<float>& Heights() const { return m_heights; }
    /// Colliders and pictures of this ground follow.
    void SetHeights(int columns, int rows, std::vector<float> heights);
    /// Rises with every change of the heights.
    int HeightsVersion() const { return m_heightsVersion; }
    /// From the terrain's corner; held at the edges.
    float HeightAt(float x, float z) const;

    /// What the weights stand for.
    const std::vector<std::string>& Textures() const { return m_textures; }
    int WeightColumns() const { return m_weightColumns; }
    int WeightRows() const { return m_weightRows; }
    /// The weight of each texture in one cell of the weight map.
    std::vector<float> Weights(int column, int row) const;

    void OnAfterLoad() override;

private:
    Vector3 m_size = {32.0f, 8.0f, 32.0f};
    int m_heightColumns = 2;
    int m_heightRows = 2;
    std::vector<float> m_heights = {0.0f, 0.0f, 0.0f, 0.0f};
    std::vector<std::string> m_textures;
    int m_weightColumns = 0;
    int m_weightRows = 0;
    std::vector<float> m_weights; // cell by cell, row by row: one for each texture
    int m_heightsVersion = 0;
};

} // namespace engine
