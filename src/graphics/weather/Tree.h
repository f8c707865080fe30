#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/Material.h"

/// A tree: all its forms show one material, which says how it moves in the wind. Its leaves give way to the player.
class Tree : public engine::Component
{
    ENGINE_TYPE(Tree, engine::Component)

public:
    engine::Material* Material() const { return m_material.get(); }

protected:
    void OnCreate() override;

private:
    engine::Ref<engine::Material> m_material; // its name begins with Leaves_, Fronds_ or Branches_
};
