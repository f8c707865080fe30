#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class ParticleSystem;
}

/// Starts and stops the effects of a cutscene by their names.
class CutsceneParticlePlayer : public engine::Component
{
    ENGINE_TYPE(CutsceneParticlePlayer, engine::Component)

public:
    struct ParticleDefinition
    {
        ENGINE_RECORD(ParticleDefinition)

        std::string ID;
        std::vector<engine::Ref<engine::ParticleSystem>> Particles;
    };

    void PlayParticleEffect(std::string id);
    void StopParticleEffect(std::string id);
    /// None for an unknown name.
    const ParticleDefinition* GetParticleDefintion(std::string_view id) const;

private:
    std::vector<ParticleDefinition> m_particleDefintions;
};
