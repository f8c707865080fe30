#pragma once

#include "engine/controls/Graphic.h"

namespace engine
{

/// Lays a shadow of its own shape under the graphic beside it, so that light letters read on a light picture.
class GraphicShadow final : public Component, public MeshModifier
{
    ENGINE_TYPE(GraphicShadow, Component)

public:
    void ModifyMesh(ControlMesh& mesh) override;

protected:
    void OnEnable() override;
    void OnDisable() override { OnEnable(); }

private:
    Colour m_colour{0.0f, 0.0f, 0.0f, 0.6f}; // where it is deepest
    Vector2 m_offset{0.0f, -2.0f};           // units
    float m_blur = 2.0f;                     // units over which it fades, to each side of the shape's edge
};

} // namespace engine
