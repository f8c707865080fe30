/*
 * Spawns a fresh effect for each blow, in the place of one of the attach points and as its child,
 * and keeps no reference to it.
 */
#include "graphics/particles/ParticlePlayerMelee.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"

void ParticlePlayerMelee::Describe(engine::TypeBuilder<ParticlePlayerMelee>& type)
{
    type.Field("particlePrefab", &ParticlePlayerMelee::particlePrefab)
        .Field("attachPoint", &ParticlePlayerMelee::attachPoint)
        .Method("meleeParticlesClose", &ParticlePlayerMelee::meleeParticlesClose)
        .Method("meleeParticlesMedium", &ParticlePlayerMelee::meleeParticlesMedium)
        .Method("meleeParticlesFar", &ParticlePlayerMelee::meleeParticlesFar);
}

// at() throws for a missing entry, so the three callers together need three prefabs and two
// points: a close blow takes prefab 0 and point 1.
void ParticlePlayerMelee::Spawn(size_t prefabIndex, size_t pointIndex)
{
    engine::SceneObject& point = *attachPoint.at(pointIndex);
    attachPosition = point.Transform().Position();
    attachRotation = point.Transform().Rotation();
    engine::Instantiate(*particlePrefab.at(prefabIndex), attachPosition, attachRotation)->SetParent(&point);
}
