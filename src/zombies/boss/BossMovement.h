#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Animator;
}
class Boss;

/// Keeps the boss ahead of the running player, as far as its phase wants. Metres.
class BossMovement : public engine::Component
{
    ENGINE_TYPE(BossMovement, engine::Component)

public:
    struct MovementDefinition
    {
        ENGINE_RECORD(MovementDefinition)

        float ZFromPlayer = 50.0f;
        float ZVarience = 0.0f; // nearer or farther than that
        float XVarience = 0.0f; // how far to the side of the player it stays
        float YHeight = 1.0f;
        float DefaultFlyAnimValue = 0.0f; // of the animator's "Sideways" and "Forwards" while it keeps its place
    };

    /// On its way to another distance.
    bool IsTransitioning() const { return m_transitioning; }
    const MovementDefinition& CurrentMovement() const;
    engine::Vector3 GetTargetPos() const;
    engine::Vector3 GetCurrentPos() const; // carried along with the player

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void ChooseDistance();
    void ComeBeforePlayersEyes();
    void Animate(const engine::Vector3& way, float seconds);
    void Move(const engine::Vector3& from, const engine::Vector3& target, float seconds);

    engine::Ref<Boss> m_boss;
    engine::Ref<engine::Animator> m_animator;
    float m_movementSpeed = 15.0f; // metres per second
    float m_strafeSpeed = 5.0f;    // share of the way to the side, each second
    float m_currentZDistanceFromPlayer = 0.0f;
    float m_zTarget = 0.0f;
    bool m_transitioning = false;
};
