#pragma once

#include "base/Enum.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <cstdint>
#include <vector>

namespace engine
{
class Material;
class Mesh;
} // namespace engine

/// The player's arms, in the run and on the map.
enum class ArmType : int32_t
{
    InGame,
    MapLeft,
    MapRight,
};
ENUM_NAMES(ArmType, InGame, MapLeft, MapRight)

/// The arms of one player character.
class ArmVisualOverrideData : public engine::DataAsset
{
    ENGINE_TYPE(ArmVisualOverrideData, engine::DataAsset)

public:
    using Materials = std::vector<engine::Ref<engine::Material>>;

    engine::Mesh* GetMesh(ArmType arm) const;
    const Materials& GetMaterials(ArmType arm) const;
    const Materials& GetWeaponSkinMaterials() const { return m_ditherMaterialWeaponOverride; }

    engine::Ref<engine::Mesh> m_ingameMeshOverride;
    engine::Ref<engine::Mesh> m_mapLeftArmOverride;
    engine::Ref<engine::Mesh> m_mapRightArmOverride;
    Materials m_materialOverride;
    Materials m_materialOverrideRightArm; // empty: the same as for the left
    Materials m_ditherMaterialWeaponOverride;
};
