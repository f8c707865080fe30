#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <optional>

/// Flies the camera beside it to another place, holds it there, and flies it back, whatever its animator does
/// meanwhile.
class CameraPositionalOverride : public engine::Component
{
    ENGINE_TYPE(CameraPositionalOverride, engine::Component)

public:
    enum class State : int32_t
    {
        NoOveride,
        MovingToTarget,
        AttachedToTarget,
        ReturningToDefault,
    };
    static constexpr float OwnSpeed = -1.0f;

    State CurrentState() const { return m_currentState; }

    void MoveCameraToTarget(const engine::SceneObject& target, float speedOverride = OwnSpeed);
    void AttachCameraToTarget(const engine::SceneObject& target);
    void RemoveOverrides(float speedOverride = OwnSpeed);
    void RemoveOverridesInstantly();

protected:
    void OnUpdate() override { PutBack(); }
    void OnLateUpdate() override;

private:
    struct Pose
    {
        engine::Vector3 position;
        engine::Quaternion rotation;
    };

    void StartFromCamera();
    /// Position and rotation arrive together; whether they have.
    bool StepTowards(const engine::Transform& target);
    /// Where no clip moves the camera, nothing else would remember its own place.
    void PutBack();

    float m_movementSpeed = 1.0f; // units per second
    float m_speedOveride = OwnSpeed;
    State m_currentState = State::NoOveride;
    engine::Vector3 m_cameraPositionOveride;
    engine::Quaternion m_cameraRotationOveride;
    engine::Ref<const engine::SceneObject> m_attachment;
    std::optional<Pose> m_ownPose; // below its parent, while it stands elsewhere
};
