/*
 * Puts the sleeves and arm mesh of the current mode's character on a skinned renderer, a plain
 * one, or both. RefreshArms loads the override data by a path built from the character and falls
 * back to ResetToDefault when there is none. It runs once at creation or at each enabling, and can
 * also be called by name.
 */
#include "player/ArmVisualOverrideComponent.h"

#include "content/CharacterDataManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/text/StringUtils.h"
#include "engine/picture/Material.h"
#include "engine/picture/Mesh.h"
#include "engine/picture/MeshRenderer.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"

void ArmVisualOverrideComponent::Describe(engine::TypeBuilder<ArmVisualOverrideComponent>& type)
{
    using Self = ArmVisualOverrideComponent;
    type.Field("m_overrideType", &Self::m_overrideType)
        .Field("m_skinnedMeshRenderer", &Self::m_skinnedMeshRenderer)
        .Field("m_meshRenderer", &Self::m_meshRenderer)
        .Field("m_refreshEachEnable", &Self::m_refreshEachEnable)
        .Field("m_defaultMaterials", &Self::m_defaultMaterials)
        .Field("m_defaultMesh", &Self::m_defaultMesh)
        .Method("RefreshArms", &Self::RefreshArms);
}

void ArmVisualOverrideComponent::OnCreate()
{
    // The flag picks exactly one of OnCreate and OnEnable, so the first appearance does not
    // refresh twice.
    if (!m_refreshEachEnable)
        RefreshArms();
}

void ArmVisualOverrideComponent::OnEnable()
{
    if (m_refreshEachEnable)
        RefreshArms();
}

const ArmVisualOverrideData* ArmVisualOverrideComponent::GetCurrentArmOveride() const
{
    // For InGame and a character formatted as Rex the path is
    // "weapons:ArmOverrides/ArmInGameOverride_Rex"; any other type uses the menu path.
    const std::string_view format =
        m_overrideType == ArmType::InGame ? ArmInGameOverideDataPathFormat : ArmMenuOverideDataPathFormat;
    return AssetBundleManager::Instance()->LoadAsset<ArmVisualOverrideData>(
        StringUtils::Format(format, CharacterDataManager::CharacterOfMode()));
}

void ArmVisualOverrideComponent::RefreshArms()
{
    const ArmVisualOverrideData* arms = GetCurrentArmOveride();
    if (!arms)
    {
        ResetToDefault();
        return;
    }
    // A hero may bring only other sleeves.
    engine::Mesh* mesh = arms->GetMesh(m_overrideType) ? arms->GetMesh(m_overrideType) : m_defaultMesh.get();
    // With neither an override mesh nor a default one, the renderer keeps its present mesh. The
    // materials are replaced in any case and have no such fallback.
    const auto dress = [&](auto& renderer) {
        if (mesh)
            renderer.SetSharedMesh(mesh);
        renderer.SetSharedMaterials(arms->GetMaterials(m_overrideType));
    };
    if (m_skinnedMeshRenderer)
        dress(*m_skinnedMeshRenderer);
    if (m_meshRenderer)
        dress(*m_meshRenderer);
}

void ArmVisualOverrideComponent::ResetToDefault()
{
    // The skinned renderer is reset only when both defaults are there, so its mesh and materials
    // change together.
    if (m_skinnedMeshRenderer && m_defaultMesh && !m_defaultMaterials.empty())
    {
        m_skinnedMeshRenderer->SetSharedMesh(m_defaultMesh.get());
        m_skinnedMeshRenderer->SetSharedMaterials(m_defaultMaterials);
    }
    // The plain renderer takes each default on its own: with a mesh but no materials, it gets the
    // mesh and keeps its present materials.
    if (m_meshRenderer && m_defaultMesh)
        m_meshRenderer->SetSharedMesh(m_defaultMesh.get());
    if (m_meshRenderer && !m_defaultMaterials.empty())
        m_meshRenderer->SetSharedMaterials(m_defaultMaterials);
}
