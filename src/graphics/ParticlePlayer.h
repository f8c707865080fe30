#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

/// Plays one effect again and again, in turn at some points. Nothing is seen yet.
STAND_IN class ParticlePlayer : public engine::Component
{
    ENGINE_TYPE_PLAIN(ParticlePlayer, engine::Component)

public:
    void Init() {}
    void SetParticlePrefab(engine::SceneObject*) {}
    void SetPlayPoint(engine::SceneObject*) {} // the only one from then on
    void PlayParticleEffect() {}
};
