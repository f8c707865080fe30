#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/objects/Component.h"

#include <vector>

/// A new effect for each blow, by how far it reaches. Clips call it.
class ParticlePlayerMelee : public engine::Component
{
    ENGINE_TYPE(ParticlePlayerMelee, engine::Component)

public:
    void meleeParticlesClose() { Spawn(0, 1); }
    void meleeParticlesMedium() { Spawn(1, 0); }
    void meleeParticlesFar() { Spawn(2, 0); }

private:
    void Spawn(size_t prefabIndex, size_t pointIndex);

    std::vector<engine::Ref<engine::SceneObject>> particlePrefab; // close, medium, far
    engine::Vector3 attachPosition;                               // of the last blow
    engine::Quaternion attachRotation;
    std::vector<engine::Ref<engine::SceneObject>> attachPoint; // the second is for close blows
};
