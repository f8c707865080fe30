/*
 * Sets the particle group's rotation from the parent's position and CurrentTarget, and leaves it
 * alone while there is no parent.
 */
#include "graphics/particles/MuzzleFlashEffectPlayer.h"

#include "engine/objects/SceneObject.h"
#include "graphics/particles/ParticleGroup.h"

void MuzzleFlashEffectPlayer::UpdateRotation()
{
    if (const engine::SceneObject* parent = ParticleParent())
        m_particlesGroup->Transform().SetRotation(
            engine::Quaternion::FromTo(parent->Transform().Position(), CurrentTarget));
}
