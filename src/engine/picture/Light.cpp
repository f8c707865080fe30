/*
 * Keeps a list of the lights that are switched on and turns the settings of each into what is
 * drawn: the light itself and, where it has a halo, two glowing sprites. Both updates refill a
 * member and return a pointer to it, so the result changes with the next call and lives no longer
 * than the light.
 */
#include "engine/picture/Light.h"

#include "engine/types/TypeBuilder.h"

namespace engine
{

namespace
{

std::vector<Light*>& EnabledLights()
{
    static std::vector<Light*> lights;
    return lights;
}

} // namespace

void Light::Describe(TypeBuilder<Light>& type)
{
    type.Field("m_kind", &Light::m_kind)
        .Field("m_colour", &Light::m_colour)
        .Field("m_intensity", &Light::m_intensity)
        .Field("m_range", &Light::m_range)
        .Field("m_spotAngle", &Light::m_spotAngle)
        .Field("m_flatness", &Light::m_flatness)
        .Field("m_castsShadow", &Light::m_castsShadow)
        .Field("m_halo", &Light::m_halo)
        .Field("m_haloStrength", &Light::m_haloStrength);
}

// This is the live list itself: switching a light on or off while walking over it would invalidate
// the iterators.
const std::vector<Light*>& Light::All()
{
    return EnabledLights();
}

void Light::OnEnable()
{
    EnabledLights().push_back(this);
}

void Light::OnDisable()
{
    std::erase(EnabledLights(), this);
}

const RenderLight* Light::UpdateLight()
{
    m_light.kind = m_kind;
    m_light.position = Transform().Position();
    m_light.direction = Transform().Forward();
    m_light.colour = Tint{m_colour, m_intensity}.Light();
    m_light.range = m_range;
    m_light.spotAngle = m_spotAngle;
    m_light.flatness = m_flatness;
    m_light.castsShadow = m_castsShadow;
    return &m_light;
}

const RenderSprites* Light::UpdateHalo()
{
    if (m_halo <= 0.0f || m_intensity <= 0.0f)
        return nullptr;
    // A wide, faint glow, and a small bright one at the lamp itself.
    const Vector3 position = Transform().Position();
    const auto spot = [&](float size, float strength) {
        Billboard sprite;
        sprite.position = position;
        sprite.width = sprite.height = size;
        sprite.colour = m_colour.Packed();
        sprite.strength = strength;
        return sprite;
    };
    // A halo of 2 metres with strength 0.2 gives one sprite 2 metres wide at 0.2 and one of 0.5
    // metres at 1.2.
    m_haloSprites.sprites = {spot(m_halo, m_haloStrength), spot(m_halo / 4, m_haloStrength * 6)};
    m_haloSprites.fadePower = 2.6f;
    m_haloSprites.glows = true;
    // The bounds reach m_halo to each side, twice the wide sprite's half width, so they hold its
    // corners however it turns.
    m_haloSprites.bounds = {position, Vector3(m_halo, m_halo, m_halo)};
    m_haloSprites.layer = static_cast<uint8_t>(GetObject()->Layer());
    return &m_haloSprites;
}

} // namespace engine
