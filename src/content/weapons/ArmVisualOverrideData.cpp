/*
 * Hands out the mesh and the materials for one of the player's arms, and describes the fields that
 * hold them. Each arm has a mesh slot of its own, while the materials are shared unless the right
 * arm on the map has a list for itself.
 */
#include "content/weapons/ArmVisualOverrideData.h"

#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/types/TypeBuilder.h"

using engine::TypeBuilder;

void ArmVisualOverrideData::Describe(TypeBuilder<ArmVisualOverrideData>& type)
{
    type.Field("m_ingameMeshOverride", &ArmVisualOverrideData::m_ingameMeshOverride)
        .Field("m_mapLeftArmOverride", &ArmVisualOverrideData::m_mapLeftArmOverride)
        .Field("m_mapRightArmOverride", &ArmVisualOverrideData::m_mapRightArmOverride)
        .Field("m_materialOverride", &ArmVisualOverrideData::m_materialOverride)
        .Field("m_materialOverrideRightArm", &ArmVisualOverrideData::m_materialOverrideRightArm)
        .Field("m_ditherMaterialWeaponOverride", &ArmVisualOverrideData::m_ditherMaterialWeaponOverride);
}

engine::Mesh* ArmVisualOverrideData::GetMesh(ArmType arm) const
{
    switch (arm)
    {
    case ArmType::InGame:
        return m_ingameMeshOverride.get();
    case ArmType::MapLeft:
        return m_mapLeftArmOverride.get();
    case ArmType::MapRight:
        return m_mapRightArmOverride.get();
    }
    return nullptr;
}

const ArmVisualOverrideData::Materials& ArmVisualOverrideData::GetMaterials(ArmType arm) const
{
    // InGame and MapLeft get m_materialOverride even when it is empty. Either way the caller
    // receives a reference to a member, which lasts no longer than this asset.
    const bool isOther = arm == ArmType::MapRight && !m_materialOverrideRightArm.empty();
    return isOther ? m_materialOverrideRightArm : m_materialOverride;
}
