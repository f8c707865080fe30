/*
 * Makes one effect at attachPoint and starts and stops that same instance with each burst. OnStart
 * makes it ahead of time, and fireAutomaticWeapon makes it if it is still missing, so that firing
 * does not depend on OnStart having run.
 */
#include "graphics/particles/ParticlePlayerAutomatic.h"

#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/types/TypeBuilder.h"
#include "game/props/FollowLastFramesLateUpdate.h"

void ParticlePlayerAutomatic::Describe(engine::TypeBuilder<ParticlePlayerAutomatic>& type)
{
    type.Field("particlePrefab", &ParticlePlayerAutomatic::particlePrefab)
        .Field("attachPoint", &ParticlePlayerAutomatic::attachPoint)
        .Method("fireAutomaticWeapon", &ParticlePlayerAutomatic::fireAutomaticWeapon)
        .Method("ceaseFireAutomaticWeapon", &ParticlePlayerAutomatic::ceaseFireAutomaticWeapon);
}

void ParticlePlayerAutomatic::OnStart()
{
    if (!particleClone)
        Initialise();
}

// Each call makes another instance, so both callers check particleClone first. attachPoint must be
// set whenever there is a prefab, as it is read without a check.
void ParticlePlayerAutomatic::Initialise()
{
    if (!particlePrefab)
        return;
    attachPosition = attachPoint->Transform().Position();
    attachRotation = attachPoint->Transform().Rotation();
    engine::SceneObject* clone = engine::Instantiate(*particlePrefab->GetObject(), attachPosition, attachRotation);
    clone->SetParent(attachPoint.get());
    particleClone = clone->GetComponent<engine::ParticleSystem>();
    // The component is optional; a prefab that has it is told to follow the same point.
    if (auto* follower = clone->GetComponent<FollowLastFramesLateUpdate>())
        follower->SetTarget(attachPoint.get());
}

void ParticlePlayerAutomatic::fireAutomaticWeapon()
{
    if (!particleClone)
        Initialise();
    if (particleClone)
        particleClone->Play();
}

void ParticlePlayerAutomatic::ceaseFireAutomaticWeapon()
{
    if (particleClone)
        particleClone->Stop();
}
