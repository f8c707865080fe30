#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
}

/// Starts an animation when particles that were sent to this object arrive.
class SetTriggerOnMessage : public engine::Component
{
    ENGINE_TYPE(SetTriggerOnMessage, engine::Component)

public:
    void OnParticlesIncoming();

private:
    engine::Ref<engine::Animator> m_animator;
    std::string m_trigger;
};
