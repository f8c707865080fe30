#pragma once

#include "engine/picture/Renderer.h"

namespace engine
{

/// A flat picture that turns to the camera: far trees, signs of light, marks over things.
class BillboardRenderer final : public Renderer
{
    ENGINE_TYPE(BillboardRenderer, Renderer)

public:
    Bounds WorldBounds() override;

protected:
    void UpdateSprites(RenderSprites& sprites) override;

private:
    Vector2 m_size{1, 1}; // metres
    Colour m_colour = Colour::White();
    float m_strength = 1.0f;
    bool m_upright = false; // turns only about the object's own +Y, as a tree does
    bool m_glows = false;
    float m_fadePower = 0.0f; // above 0, without a texture: a soft round spot
};

} // namespace engine
