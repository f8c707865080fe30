#pragma once

#include "engine/objects/Component.h"
#include "engine/physics/Physics.h"

class PlayerMovement;

/// Puts a player who fell through the ground back on it, and tells the makers once a level where that was. The backend
/// switches it on.
class GroundFallHelper : public engine::Component
{
    ENGINE_TYPE(GroundFallHelper, engine::Component)

public:
    /// For developers: tells the makers of the ground below, as if the player had fallen.
    void DebugTest();

protected:
    void OnStart() override;
    void OnPhysicsStep() override;

private:
    std::optional<engine::PhysicsHit> FindGround(float above, float reach) const;
    void SendAnalytics(const engine::PhysicsHit& ground) const;

    float m_fallCheckDistance = 20.0f; // metres below the player
    bool m_sent = false;
    uint32_t m_layerMask = engine::Physics::AllLayers;
    int m_frameSleep = 0; // physics steps until the next look
    engine::Ref<PlayerMovement> m_playerMovement;
    bool m_isEnabled = false;
};
