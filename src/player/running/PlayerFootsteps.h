#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <string>

class PlayerAnimation;
class PlayerMovement;

/// Tells at every step of the player what they step on.
class PlayerFootsteps : public engine::Component
{
    ENGINE_TYPE(PlayerFootsteps, engine::Component)

public:
    /// The ground, if there is any; the name of its surface; whether it is a step, or a landing.
    engine::Event<engine::SceneObject*, const std::string&, bool> OnFootstep;

protected:
    void OnStart() override;

private:
    void OnAnimationFootstep(bool isStep);

    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerAnimation> m_playerAnimation;
    std::string m_currentFootstepSurface; // the last that was found
};
