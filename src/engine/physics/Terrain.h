#pragma once

#include "engine/physics/Collider.h"

namespace engine
{

class TerrainData;

/// Ground to stand on. Its object's position is the corner of least x and z, and turns and scales do not count.
class Terrain final : public Collider
{
    ENGINE_TYPE(Terrain, Collider)

public:
    /// The one that has been switched on for longest; none without terrain.
    static Terrain* Active();

    TerrainData* Data() const { return m_data.get(); }
    void SetData(TerrainData* data);
    /// To all terrains made of this data, whose heights changed.
    static void Reshape(const TerrainData& data);

    /// The height of the ground in the world below or above a point.
    float HeightAt(const Vector3& point) const;
    /// The weight of each texture at a point; beyond the edges that of the nearest cell.
    std::vector<float> TextureWeightsAt(const Vector3& point) const;

protected:
    std::shared_ptr<ColliderShape> MakeShape(const Vector3& scale) const override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Ref<TerrainData> m_data;
};

} // namespace engine
