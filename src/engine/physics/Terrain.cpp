/*
 * Makes a Bullet heightfield from a grid of heights and looks up ground height and texture weights
 * at a point in the world. Enabled terrains stand in one shared list in the order they were
 * enabled: Active takes the first, and Reshape goes through it to renew the shapes made of changed
 * data.
 */
#include "engine/physics/Terrain.h"

#include "engine/physics/ColliderShape.h"
#include "engine/physics/TerrainData.h"
#include "engine/types/TypeBuilder.h"

#include <BulletCollision/CollisionShapes/btHeightfieldTerrainShape.h>

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

std::vector<Ref<Terrain>> g_active; // the oldest first

// With 4 cells, 0.6 gives floor(2.4) = 2, -0.2 gives 0 and 1.0 gives 3. There must be at least one
// cell, which TextureWeightsAt checks first.
int CellAt(float fraction, int cells)
{
    return static_cast<int>(
        std::clamp(std::floor(fraction * static_cast<float>(cells)), 0.0f, static_cast<float>(cells - 1)));
}

} // namespace

void Terrain::Describe(TypeBuilder<Terrain>& type)
{
    type.Field("m_data", &Terrain::m_data);
}

Terrain* Terrain::Active()
{
    std::erase(g_active, nullptr);
    return g_active.empty() ? nullptr : g_active.front().get();
}

void Terrain::OnEnable()
{
    Collider::OnEnable();
    g_active.emplace_back(this);
}

void Terrain::OnDisable()
{
    std::erase(g_active, this);
    Collider::OnDisable();
}

void Terrain::SetData(TerrainData* data)
{
    m_data = data;
    ShapeChanged();
}

void Terrain::Reshape(const TerrainData& data)
{
    for (const Ref<Terrain>& terrain : g_active)
        if (terrain && terrain->m_data == &data)
            terrain->ShapeChanged();
}

float Terrain::HeightAt(const Vector3& point) const
{
    const Vector3 corner = Transform().Position();
    return corner.y + m_data->HeightAt(point.x - corner.x, point.z - corner.z);
}

std::vector<float> Terrain::TextureWeightsAt(const Vector3& point) const
{
    const Vector3 onTerrain = point - Transform().Position();
    const Vector3& size = m_data->Size();
    if (m_data->WeightColumns() == 0 || m_data->WeightRows() == 0)
        return {};
    return m_data->Weights(CellAt(onTerrain.x / size.x, m_data->WeightColumns()),
                           CellAt(onTerrain.z / size.z, m_data->WeightRows()));
}

std::shared_ptr<ColliderShape> Terrain::MakeShape(const Vector3&) const
{
    if (!m_data)
        return nullptr;
    const TerrainData& data = *m_data;
    // Bullet reads the heights through a plain pointer, so the shape gets a copy of its own, which
    // ColliderShape holds along with it. Later changes to the data need a new shape.
    const auto heights = std::make_shared<const std::vector<float>>(data.Heights());
    const auto [lowest, highest] = std::ranges::minmax(*heights);
    // The last argument turns the diagonals to run from a cell's corner of least x and z to the
    // opposite one, as TerrainData::HeightAt reckons.
    auto field = std::make_unique<btHeightfieldTerrainShape>(data.HeightColumns(), data.HeightRows(), heights->data(),
                                                             lowest, highest, 1, true);
    field->setMargin(0.0f);
    const Vector3& size = data.Size();
    // 33 columns have 32 gaps, so a size of 32 sets them 1 apart.
    field->setLocalScaling({size.x / static_cast<float>(data.HeightColumns() - 1), size.y,
                            size.z / static_cast<float>(data.HeightRows() - 1)});
    // Bullet has the origin in the middle.
    const btVector3 middle(size.x / 2.0f, (lowest + highest) / 2.0f * size.y, size.z / 2.0f);
    return std::make_shared<ColliderShape>(std::move(field), Shift(middle), ColliderShape::Turning::Never, heights);
}

} // namespace engine
