#pragma once

#include "content/weapons/ArmVisualOverrideData.h"
#include "engine/objects/Component.h"

#include <string_view>

namespace engine
{
class MeshRenderer;
class SkinnedMeshRenderer;
} // namespace engine

/// Dresses a model of arms as those of the present mode's hero, or as it was made where that one has none.
class ArmVisualOverrideComponent : public engine::Component
{
    ENGINE_TYPE(ArmVisualOverrideComponent, engine::Component)

public:
    static constexpr std::string_view ArmInGameOverideDataPathFormat = "weapons:ArmOverrides/ArmInGameOverride_{0}";
    static constexpr std::string_view ArmMenuOverideDataPathFormat = "weapons:ArmOverrides/ArmMenuOverride_{0}";

    void RefreshArms();
    void ResetToDefault();
    const ArmVisualOverrideData* GetCurrentArmOveride() const;
    engine::SkinnedMeshRenderer* SkinnedMeshRenderer() const { return m_skinnedMeshRenderer.get(); }

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    ArmType m_overrideType = ArmType::InGame;
    engine::Ref<engine::SkinnedMeshRenderer> m_skinnedMeshRenderer; // either may be missing
    engine::Ref<engine::MeshRenderer> m_meshRenderer;
    bool m_refreshEachEnable = false;
    ArmVisualOverrideData::Materials m_defaultMaterials;
    engine::Ref<engine::Mesh> m_defaultMesh;
};
