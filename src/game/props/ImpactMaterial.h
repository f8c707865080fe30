#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <vector>

/// What a thing is made of, for the noise of running into it.
class ImpactMaterial : public engine::Component
{
    ENGINE_TYPE(ImpactMaterial, engine::Component)

public:
    enum class WeightType : int32_t
    {
        None,
        Light,
        Moderate,
        Heavy,
    };
    ENUM_NAMES_IN_CLASS(WeightType, None, Light, Moderate, Heavy)

    enum class MaterialType : int32_t
    {
        Corn,
        ConcreteBuilding,
        ConcreteBarrier,
        WoodBuilding,
        WoodBarrier,
        WoodFence,
        MetalMediumHollow,
        MetalMedium,
        MetalLargeHard,
        TreeLarge,
        SmallTree,
        ChainLink,
        Hay,
        HollowPlastic,
        FlatMetalSmall,
        CanvasOrFabric,
        FlatMetalLarge,
    };
    ENUM_NAMES_IN_CLASS(MaterialType, Corn, ConcreteBuilding, ConcreteBarrier, WoodBuilding, WoodBarrier, WoodFence,
                        MetalMediumHollow, MetalMedium, MetalLargeHard, TreeLarge, SmallTree, ChainLink, Hay,
                        HollowPlastic, FlatMetalSmall, CanvasOrFabric, FlatMetalLarge)

    WeightType Weight() const { return m_weightType; }
    MaterialType Material() const { return m_materialType; }
    const std::vector<engine::Ref<engine::SceneObject>>& ExcludedObjects() const { return m_excludeCollsionsOn; }

    /// Some parts of a thing may be touched without a sound.
    bool ShouldTriggerImpact(const engine::SceneObject& touched) const;
    /// Whether the player can brush past it. Nothing lets them.
    static bool IsGrazeable(MaterialType) { return false; }

private:
    WeightType m_weightType = WeightType::Moderate;
    MaterialType m_materialType = MaterialType::MetalMediumHollow;
    std::vector<engine::Ref<engine::SceneObject>> m_excludeCollsionsOn;
};
