#pragma once

#include "engine/objects/Component.h"

class UIHUD;

/// Lets the world creep while the player gets ready again after a pause. Called by the animation that counts down.
class UnpauseCountdownAnimationEvents : public engine::Component
{
    ENGINE_TYPE(UnpauseCountdownAnimationEvents, engine::Component)

public:
    void OnCountdownStart();
    void OnCountdownEnd();

private:
    engine::Ref<UIHUD> m_hud;
    float m_timeScale = 0.03f;
};
