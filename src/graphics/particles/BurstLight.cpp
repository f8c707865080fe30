/*
 * Dims a light along with the clock of the particle system beside it, starting from the intensity
 * found in OnCreate.
 */
#include "graphics/particles/BurstLight.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/picture/Light.h"

void BurstLight::OnCreate()
{
    m_light = GetComponent<engine::Light>();
    m_particles = GetComponent<engine::ParticleSystem>();
    m_brightest = m_light->Intensity();
}

void BurstLight::OnLateUpdate()
{
    // Halfway through, left is 0.5 and the light has a quarter of its intensity.
    const float left = m_particles->IsPlaying() ? 1.0f - m_particles->Time() / m_particles->Duration() : 0.0f;
    m_light->SetEnabled(left > 0.0f);
    m_light->SetIntensity(m_brightest * left * left);
}
