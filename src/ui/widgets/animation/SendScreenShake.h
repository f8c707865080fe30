#pragma once

#include "engine/objects/Component.h"

#include <string>

namespace engine
{
class Animator;
}

/// Lets a clip shake a screen that another animator moves.
class SendScreenShake : public engine::Component
{
    ENGINE_TYPE(SendScreenShake, engine::Component)

public:
    void SendTrigger(std::string trigger);

private:
    engine::Ref<engine::Animator> m_resultsAnimator;
};
