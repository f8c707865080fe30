#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Material;
class Renderer;
class Texture;
} // namespace engine

/// Tells the shader of the renderer beside it where the picture lies in its texture, and where its pivot is.
class SpriteUVToShader : public engine::Component
{
    ENGINE_TYPE(SpriteUVToShader, engine::Component)

public:
    /// Our sprites are whole textures that turn about their middle. Without a name the area is the texture's own.
    static void applySprite(engine::Renderer& renderer, const engine::Texture* sprite, const std::string& uvProperty,
                            const std::string& pivotProperty);

protected:
    void OnStart() override { OnLateUpdate(); }
    void OnLateUpdate() override;

private:
    std::string UV_property = "_SpriteUV";
    std::string Pivot_property = "_SpritePivot";
    engine::Ref<engine::Renderer> sr;
    engine::Ref<const engine::Texture> sprite; // the last one told
};

/// Lets the texture of the renderer beside it drift sideways.
class ScrollingTexture : public engine::Component
{
    ENGINE_TYPE(ScrollingTexture, engine::Component)

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    float scrollSpeed = 0.5f; // widths of the texture per second
    engine::Ref<engine::Renderer> rend;
};

/// Lets a clip fade a material by lifting an object: clear at a height of 0, opaque at 100.
class OpacityValueDriver : public engine::Component
{
    ENGINE_TYPE(OpacityValueDriver, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_driver;
    engine::Ref<engine::Material> m_driven;
};
