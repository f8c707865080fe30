/*
 * Three unrelated components feed shaders while the game runs. One tells its renderer about a
 * newly shown texture, one shifts a texture by game time, and one turns an object's height into a
 * material's alpha. They share no state, and each works through its own references.
 */
#include "ui/effects/MaterialDrivers.h"

#include "engine/picture/Renderer.h"
#include "engine/picture/Texture.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

void SpriteUVToShader::Describe(engine::TypeBuilder<SpriteUVToShader>& type)
{
    type.Field("UV_property", &SpriteUVToShader::UV_property)
        .Field("Pivot_property", &SpriteUVToShader::Pivot_property);
}

void SpriteUVToShader::OnLateUpdate()
{
    if (!sr)
        sr = GetComponent<engine::Renderer>();
    const engine::Material* material = sr->SharedMaterial();
    const engine::Texture* shown = material ? material->Values().GetTexture("_MainTex") : nullptr;
    // Nothing is sent while the texture stays the same. A null one is remembered too, so a texture
    // that comes back afterwards is told again.
    if (shown == sprite.get())
        return;
    sprite = shown;
    applySprite(*sr, shown, UV_property, Pivot_property);
}

void SpriteUVToShader::applySprite(engine::Renderer& renderer, const engine::Texture* sprite,
                                   const std::string& uvProperty, const std::string& pivotProperty)
{
    if (!sprite)
        return;
    engine::ShaderValues values = renderer.Values();
    values.Set(uvProperty.empty() ? "_MainTex_ST" : uvProperty, engine::Vector4(1, 1, 0, 0));
    if (!pivotProperty.empty())
        values.Set(pivotProperty, engine::Vector4(0.5f, 0.5f, 0, 0));
    renderer.SetValues(std::move(values));
}

void ScrollingTexture::Describe(engine::TypeBuilder<ScrollingTexture>& type)
{
    type.Field("scrollSpeed", &ScrollingTexture::scrollSpeed);
}

void ScrollingTexture::OnStart()
{
    rend = GetComponent<engine::Renderer>();
}

void ScrollingTexture::OnUpdate()
{
    // The offset comes from the total time, not from a sum of steps: at a speed of 0.5, 3 seconds
    // give 1.5.
    rend->OwnMaterial().SetTextureOffset("_MainTex", {engine::Time::Game() * scrollSpeed, 0.0f});
}

void OpacityValueDriver::Describe(engine::TypeBuilder<OpacityValueDriver>& type)
{
    type.Field("m_driver", &OpacityValueDriver::m_driver).Field("m_driven", &OpacityValueDriver::m_driven);
}

void OpacityValueDriver::OnUpdate()
{
    constexpr float OpaqueHeight = 100.0f;
    engine::Colour colour = m_driven->Values().GetColour("_Color");
    // A height of 25 gives an alpha of 0.25. Nothing clamps it, so the clip has to keep between 0
    // and 100.
    colour.a = m_driver->Transform().LocalPosition().y / OpaqueHeight;
    m_driven->Values().Set("_Color", colour);
}
