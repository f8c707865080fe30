#pragma once

#include "weapons/projectiles/ProjectileComponent.h"

/// A rocket that climbs, winds its way forward in narrowing circles, and detonates when it is as far ahead as its goal.
/// Goals that are near it flies at straight.
class DrunkenFlyingProjectileComponent : public ProjectileComponent
{
    ENGINE_TYPE(DrunkenFlyingProjectileComponent, ProjectileComponent)

public:
    void LaunchProjectile() override;
    void LaunchProjectileAtTarget(engine::SceneObject* target) override;

private:
    using Vector3 = engine::Vector3;

    void StartFlight();
    engine::Routine Fly();
    void Climb(float speed);
    void Wobble(float speed, float& angle);
    void FlyStraight(float speed);
    float Accelerated(float speed) const;
    Vector3 Goal() const;
    float DistanceLeft() const { return Goal().z - Transform().Position().z; }

    float m_maxOffsetOnY = 2.0f;                            // metres that it climbs
    float m_maxAngleChange = 30.0f;                         // degrees a second, meanwhile
    Vector3 m_missedShotTargetPosition{0.0f, 2.0f, 40.0f};  // from the launch, where it goes without a target
    Vector3 m_missedShotTargetDispertion{3.0f, 0.5f, 5.0f}; // metres to either side of that
    float m_travelVelocity = 40.0f;                         // metres a second
    float m_initialVelocity = 10.0f;                        // metres a second
    float m_acceleration = 5.0f;                            // metres a second, gained in each frame
    float m_maxRadius = 1.0f;                               // metres, of the first circle
    float m_rotationVelocity = 20.0f;                       // radians a second, in the last
    float m_minDistance = 20.0f;                            // metres; nearer goals leave no room for circles

    Vector3 m_launchPos;
    Vector3 m_noTargetRndPos;
    engine::Ref<engine::SceneObject> m_target;
    bool m_targetFollows = false; // this plain launch is only the first half of one at a target
};
