/*
 * Handles several particle systems as one effect. The looping flag chooses the means: looping
 * systems are played and stopped one by one, others by switching the group's whole object.
 */
#include "graphics/particles/ParticleGroup.h"

#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"

void ParticleGroup::Describe(engine::TypeBuilder<ParticleGroup>& type)
{
    type.Field("particles", &ParticleGroup::particles)
        .Field("looping", &ParticleGroup::looping)
        .Field("resetAfterPause", &ParticleGroup::resetAfterPause);
}

void ParticleGroup::RemoveSystemsOn(const engine::SceneObject& object)
{
    // This only shortens the list; the systems themselves stay on their object.
    std::erase_if(particles, [&](const auto& system) { return system->GetObject() == &object; });
}

void ParticleGroup::Reset()
{
    if (looping)
    {
        for (const auto& system : particles)
            system->Play();
        return;
    }
    for (const auto& system : particles)
        system->Stop();
    GetObject()->SetActive(false);
    // Switched on while the group is still off, systems on objects below it start together when
    // the group comes back.
    for (const auto& system : particles)
        system->GetObject()->SetActive(true);
    GetObject()->SetActive(true);
}

void ParticleGroup::Stop()
{
    if (!looping)
        GetObject()->SetActive(false);
    else
        for (const auto& system : particles)
            system->Stop();
}

void ParticleGroup::SetEmissionRate(float rate)
{
    for (const auto& system : particles)
        system->SetEmissionRate(rate);
}
