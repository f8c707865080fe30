/*
 * Looks up the ammunition selected for the weapon and puts the mesh paired with it on the listed
 * renderers. This happens once for each Init; a selection that changes later shows only after
 * another Init or a direct call of ApplyMeshOverride.
 */
#include "weapons/ammo/AmmoVisualOverrideComponent.h"

#include "engine/picture/Mesh.h"
#include "engine/picture/SkinnedMeshRenderer.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"

#include <algorithm>

void AmmoVisualOverrideComponent::AmmoMeshOverride::Describe(engine::TypeBuilder<AmmoMeshOverride>& type)
{
    type.Field("AmmoType", &AmmoMeshOverride::AmmoType).Field("MeshOverride", &AmmoMeshOverride::MeshOverride);
}

void AmmoVisualOverrideComponent::Describe(engine::TypeBuilder<AmmoVisualOverrideComponent>& type)
{
    type.Field("m_ammoMeshOverrideOptions", &AmmoVisualOverrideComponent::m_ammoMeshOverrideOptions)
        .Field("m_meshRenderers", &AmmoVisualOverrideComponent::m_meshRenderers);
}

void AmmoVisualOverrideComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData*)
{
    const ::AmmoType selected = Ammo::SelectedAmmo(weapon->Definition().m_weaponIndex);
    // The first match wins, so a second entry for the same ammunition has no effect. Without a
    // match the renderers keep their meshes.
    const auto found = std::ranges::find(m_ammoMeshOverrideOptions, selected, &AmmoMeshOverride::AmmoType);
    if (found != m_ammoMeshOverrideOptions.end())
        ApplyMeshOverride(found->MeshOverride.get());
}

void AmmoVisualOverrideComponent::ApplyMeshOverride(engine::Mesh* mesh)
{
    for (const auto& renderer : m_meshRenderers)
        if (renderer)
            renderer->SetSharedMesh(mesh);
}
