#pragma once

#include "weapons/impacts/ImpactEffectComponent.h"
#include "zombies/ZombieBody.h"

/// Several impacts for one hit, scattered over the body: pellets, splinters.
class MultiImpactEffectComponent : public ImpactEffectComponent
{
    ENGINE_TYPE(MultiImpactEffectComponent, ImpactEffectComponent)

public:
    /// The impacts about one part of the body. Each range is [least, most], both included.
    struct ImpactEffectData
    {
        ENGINE_RECORD(ImpactEffectData)

        ZombieBody::BodyPart m_zombieLocation = ZombieBody::BodyPart::Chest;
        engine::Vector2 m_minMaxNumParticles; // whole numbers
        engine::Vector2 m_minMaxScale;
        engine::Vector2 m_minMaxOffsetX; // metres
        engine::Vector2 m_minMaxOffsetY;
        engine::Vector2 m_minMaxOffsetZ;
        ParticleEffectPool::AttachmentType m_attachmentType = ParticleEffectPool::AttachmentType::PARENTED;
    };

protected:
    void SpawnEffects(engine::SceneObject& target) override;

private:
    std::vector<ImpactEffectData> m_impactEffectData;
};
