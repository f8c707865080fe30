#pragma once

#include "engine/objects/Component.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "engine/picture/drawing/Sprites.h"

namespace engine
{

/// Shines along the object's +Z, or all round.
class Light final : public Component
{
    ENGINE_TYPE(Light, Component)

public:
    LightKind Kind() const { return m_kind; }
    void SetKind(LightKind kind) { m_kind = kind; }
    const engine::Colour& Colour() const { return m_colour; }
    void SetColour(const engine::Colour& colour) { m_colour = colour; }
    float Intensity() const { return m_intensity; }
    void SetIntensity(float intensity) { m_intensity = intensity; }
    float Range() const { return m_range; }
    void SetRange(float range) { m_range = range; }
    float SpotAngle() const { return m_spotAngle; }
    void SetSpotAngle(float degrees) { m_spotAngle = degrees; }

    /// All that are switched on.
    static const std::vector<Light*>& All();
    const RenderLight* UpdateLight();
    const RenderSprites* UpdateHalo();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    LightKind m_kind = LightKind::Point;
    engine::Colour m_colour = engine::Colour::White();
    float m_intensity = 1.0f;
    float m_range = 10.0f;     // metres
    float m_spotAngle = 50.0f; // degrees, the whole cone
    float m_flatness = 0.0f;   // keeps what is close by from burning out; a torch wants 14
    bool m_castsShadow = true; // the sun only

    float m_halo = 0.0f;         // metres across: what fog lights up around a lamp
    float m_haloStrength = 0.2f; // of the light's own colour

    RenderLight m_light;
    RenderSprites m_haloSprites;
};

} // namespace engine
