#pragma once

#include "graphics/particles/ParticlePlayer.h"

/// The muzzle flash of a companion, turned by where they aim.
class MuzzleFlashEffectPlayer : public ParticlePlayer
{
    ENGINE_TYPE_PLAIN(MuzzleFlashEffectPlayer, ParticlePlayer)

public:
    engine::Vector3 CurrentTarget; // in the world

protected:
    void UpdateRotation() override;
};
