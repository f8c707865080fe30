#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

namespace engine
{
class Collider;
}

// Things that turn to where something is.

/// Looks at the player.
class LookAtPlayer : public engine::Component
{
    ENGINE_TYPE(LookAtPlayer, engine::Component)

protected:
    void OnUpdate() override;

private:
    engine::Vector3 m_playerSpaceOffset; // metres, as the player is turned
};

/// Shows its face to the camera, as flat trees do.
class TreeLookAt : public engine::Component
{
    ENGINE_TYPE_PLAIN(TreeLookAt, engine::Component)

protected:
    void OnUpdate() override;
};

/// Looks at a point. When triggered, its gaze sweeps there from another.
class LookAlongLine : public engine::Component
{
    ENGINE_TYPE(LookAlongLine, engine::Component)

public:
    void Trigger();

protected:
    void OnUpdate() override;

private:
    engine::Routine LookAlong();

    engine::Ref<engine::SceneObject> m_startTransform;
    engine::Ref<engine::SceneObject> m_endTransform;
    engine::Curve m_lerpCurve;       // share of the way, over seconds
    float m_secondsOverride = -1.0f; // the sweep's length; without one, the curve's
    engine::RoutineHandle m_lookAlongCoroutine;
};

/// Follows the player with a gaze that is slow, and never leaves its area.
class LookFromPositionTowardsPlayer : public engine::Component
{
    ENGINE_TYPE(LookFromPositionTowardsPlayer, engine::Component)

public:
    static const engine::Transform& Player();

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> m_initialTarget;
    engine::Ref<engine::Collider> m_aimArea;
    engine::Vector3 m_currentTargetPosition;
    engine::Vector3 m_playerSpaceOffset; // metres, as the player is turned
    float m_speed = 0.0f;                // metres a second
};

/// Keeps a camera at a point of reference, however that turns, with its eyes to the back.
class PlayerLastChanceCameraCorrect : public engine::Component
{
    ENGINE_TYPE(PlayerLastChanceCameraCorrect, engine::Component)

protected:
    void OnCreate() override { Correct(); }
    void OnUpdate() override { Correct(); }

private:
    void Correct();

    engine::Ref<engine::SceneObject> referenceCameraPoint;
};
