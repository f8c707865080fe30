#pragma once

#include "engine/objects/Component.h"

#include <vector>

class ParticleGroup;

/// Its object is there only with night vision, or only without.
class NVGEnabler : public engine::Component
{
    ENGINE_TYPE(NVGEnabler, engine::Component)

public:
    bool ActiveAtNVGState() const { return m_activeAtNVGState; }

protected:
    void OnStart() override;

private:
    void Apply(bool nightVisionOn);

    bool m_activeAtNVGState = false;
    std::vector<engine::Ref<ParticleGroup>> m_particleGroups; // above it; they would switch it on again
};
