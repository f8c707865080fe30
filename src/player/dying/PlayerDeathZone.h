/*
 * Declares a trigger component that counts time while its flag is up and passes its own death type
 * to PlayerDeath.
 */
#pragma once

#include "engine/objects/Component.h"
#include "player/dying/PlayerDeath.h"

/// A volume that kills a player who stays in it.
class PlayerDeathZone : public engine::Component
{
    ENGINE_TYPE(PlayerDeathZone, engine::Component)

public:
    engine::Collider* TriggerZone() const { return m_triggerZone.get(); }
    void SetTriggerZone(engine::Collider* zone);

protected:
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::Ref<engine::Collider> m_triggerZone;
    float m_secondsUntilDeath = 0.0f;
    // Of the present stay; a death caused here or leaving sets it back to 0.
    float m_currentSecondsInZone = 0.0f;
    bool m_inTrigger = false;
    PlayerDeath::PlayerDeathType m_deathType = PlayerDeath::PlayerDeathType::ZombieCollision;
};
