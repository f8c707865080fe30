#pragma once

#include "engine/maths/Quaternion.h"
#include "engine/objects/Component.h"

namespace engine
{
class ParticleSystem;
}

/// Keeps an effect running for as long as an automatic weapon fires.
class ParticlePlayerAutomatic : public engine::Component
{
    ENGINE_TYPE(ParticlePlayerAutomatic, engine::Component)

public:
    /// Makes the effect. Nothing without a template.
    void Initialise();
    void fireAutomaticWeapon();
    /// What it has emitted already finishes.
    void ceaseFireAutomaticWeapon();
    engine::SceneObject* AttachPoint() const { return attachPoint.get(); }

protected:
    void OnStart() override;

private:
    engine::Ref<engine::ParticleSystem> particlePrefab;
    engine::Vector3 attachPosition; // of the point, when the effect was made
    engine::Quaternion attachRotation;
    engine::Ref<engine::SceneObject> attachPoint;
    engine::Ref<engine::ParticleSystem> particleClone;
};
