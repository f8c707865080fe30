#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

namespace engine
{
class Material;
}

/// What one kind of zombie wears on levels of one skin type.
class ZombieSkinDefinition : public engine::DataAsset
{
    ENGINE_TYPE(ZombieSkinDefinition, engine::DataAsset)

public:
    engine::Ref<engine::Material> m_material;
    engine::Ref<engine::Material> m_fadeMaterial; // of the last renderer
    engine::Ref<engine::Material> m_hairMaterial;
};
