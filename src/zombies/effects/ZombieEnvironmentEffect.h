#pragma once

#include "engine/objects/Component.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "graphics/quality/QualitySetting.h"

#include <memory>
#include <string>
#include <vector>

/// The splash of a zombie that falls in water, by what it stands on. Nothing on dry levels and on weak devices.
class ZombieEnvironmentEffect : public engine::Component
{
    ENGINE_TYPE(ZombieEnvironmentEffect, engine::Component)

public:
    struct EnvironmentEffectDefinition
    {
        ENGINE_RECORD(EnvironmentEffectDefinition)

        std::vector<std::string> SurfaceTextures;
        ParticleEffectPool Effect;
        ParticleEffectPool::AttachmentType Attachment =
            ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY;
    };

    virtual void ProcessEffect(engine::SceneObject& zombie);
    virtual void ApplyEffect(EnvironmentEffectDefinition& definition, engine::SceneObject& zombie);

protected:
    void OnStart() override;
    void OnDestroy() override;

private:
    bool IsShown() const;
    void MakeEffects();

    std::vector<std::shared_ptr<EnvironmentEffectDefinition>> m_environmentEffects; // the first that fits is played
    QualitySetting m_minQuality = QualitySetting::Medium;
};
