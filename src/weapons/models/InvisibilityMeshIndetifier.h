#pragma once

#include "weapons/models/MeshIdentifier.h"

class ArmVisualOverrideComponent;

/// Lets the weapon fade, and on request the arms, which wear other materials meanwhile.
class InvisibilityMeshIndetifier : public MeshIdentifier
{
    ENGINE_TYPE(InvisibilityMeshIndetifier, MeshIdentifier)

public:
    void UpdateMeshesForInvisibility(const std::string& property, float value, bool active);

protected:
    void OnEnable() override;

private:
    void SwapArmMaterials() const;

    engine::Ref<ArmVisualOverrideComponent> m_armOverrideComponent;
    std::string m_ditherValueKey = "_DitherValue";
    bool m_manageBodyMaterials = false;

    engine::Ref<engine::Renderer> m_skinnedMeshRenderer; // of the arms
    bool m_activeEffect = false;
};
