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
        .Field("m_castsShadow", &Light::m_castsShadow);
}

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

} // namespace engine
