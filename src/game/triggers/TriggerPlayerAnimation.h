#pragma once

#include "engine/objects/Component.h"

#include <string>

/// Has the player's hands and eyes play an animation. Triggers call it.
class TriggerPlayerAnimation : public engine::Component
{
    ENGINE_TYPE(TriggerPlayerAnimation, engine::Component)

public:
    void OnTrigger() { TriggerSpecificAnimation(m_playerAnimationTrigger); }
    void TriggerSpecificAnimation(std::string trigger);

private:
    std::string m_playerAnimationTrigger;
};
