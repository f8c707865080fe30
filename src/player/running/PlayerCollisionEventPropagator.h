#pragma once

#include "engine/objects/Component.h"

#include <string>
#include <vector>

class PlayerCollisionHandler;

/// Lets another volume of the player's notice things for them.
class PlayerCollisionEventPropagator : public engine::Component
{
    ENGINE_TYPE(PlayerCollisionEventPropagator, engine::Component)

protected:
    void OnEnable() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void HandOn(engine::Collider& other, void (PlayerCollisionHandler::*contact)(engine::Collider&)) const;

    engine::Ref<PlayerCollisionHandler> m_playerCollision;
    std::vector<std::string> m_tags; // of what it is for
};
