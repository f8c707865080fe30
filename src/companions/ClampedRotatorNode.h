#pragma once

#include "weapons/WeaponComponent.h"

/// Turns a part of a companion towards a target, no further than it can and no faster.
class ClampedRotatorNode : public WeaponComponent
{
    ENGINE_TYPE(ClampedRotatorNode, WeaponComponent)

public:
    engine::SceneObject* RotationNode() const { return m_rotationNode.get(); }
    void SetRotationNode(engine::SceneObject* node);
    void ResetRotation() { m_currentRotation = m_defaultRotation; }
    /// Without a target it goes back to where it looked at first.
    void RotateTo(engine::SceneObject* target) { m_target = target; }

protected:
    void OnEnable() override { RememberRest(); }
    void OnLateUpdate() override;

private:
    void RememberRest();
    engine::Vector3 GetTargetDirection() const;

    engine::Vector3 m_restriction; // degrees to either side, around each axis
    engine::Ref<engine::SceneObject> m_rotationNode;
    bool m_reverse = false;       // away from the target
    float m_rotationSpeed = 1.0f; // radians per second
    engine::Ref<engine::SceneObject> m_target;
    engine::Vector3 m_currentRotation; // directions
    engine::Vector3 m_defaultRotation;
    bool m_knowsRest = false;
};
