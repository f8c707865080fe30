/*
 * Declares a weapon component that pairs ammunition types with meshes and applies the pair that
 * fits the weapon's selected ammunition.
 */
#pragma once

#include "content/weapons/AmmoType.h"
#include "weapons/WeaponComponent.h"

namespace engine
{
class Mesh;
class SkinnedMeshRenderer;
} // namespace engine

/// Shows on the weapon's model which special ammunition the player chose.
class AmmoVisualOverrideComponent : public WeaponComponent
{
    ENGINE_TYPE(AmmoVisualOverrideComponent, WeaponComponent)

public:
    struct AmmoMeshOverride
    {
        ENGINE_RECORD(AmmoMeshOverride)

        ::AmmoType AmmoType = ::AmmoType::STANDARD;
        engine::Ref<engine::Mesh> MeshOverride;
    };

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    // Gives one mesh to all listed renderers, whatever ammunition is selected.
    void ApplyMeshOverride(engine::Mesh* mesh);

private:
    std::vector<AmmoMeshOverride> m_ammoMeshOverrideOptions;
    // Empty entries are allowed; ApplyMeshOverride passes over them.
    std::vector<engine::Ref<engine::SkinnedMeshRenderer>> m_meshRenderers;
};
