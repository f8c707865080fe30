#pragma once

#include "engine/picture/Mesh.h"
#include "engine/picture/Renderer.h"

#include <array>

namespace engine
{

class TerrainData;

/// Shows the ground of a tile: flat facets, each in the colours of the textures that cover it there.
class TerrainRenderer final : public Renderer
{
    ENGINE_TYPE(TerrainRenderer, Renderer)

public:
    ~TerrainRenderer() override;

    void SetData(TerrainData* data);

    /// From this distance on, in multiples of the tile's length, only every second row and column is drawn, then every
    /// fourth.
    float CoarserFrom() const { return m_coarserFrom; }
    void SetCoarserFrom(float lengths) { m_coarserFrom = lengths; }
    /// 0 to 2: close by, no more is drawn than at that level, where each has half the rows and columns of the one
    /// before.
    void SetFinestLevel(int level) { m_finestLevel = level; }

    Bounds WorldBounds() override;

protected:
    void UpdateMesh(RenderItem& item) override;

private:
    size_t ChooseLevel() const;
    const Mesh* Level(size_t level);

    Ref<TerrainData> m_data;
    std::vector<Colour> m_colours; // one for each of the data's textures
    float m_coarserFrom = 1.5f;
    int m_finestLevel = 0;

    std::array<std::unique_ptr<Mesh>, 3> m_meshes; // made when first seen
    int m_shownVersion = -1;
};

} // namespace engine
