#pragma once

#include "engine/objects/Component.h"

/// Lets the model of a grenade tumble, another way at each throw.
class GrenadeAnimator : public engine::Component
{
    ENGINE_TYPE(GrenadeAnimator, engine::Component)

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    engine::Vector3 m_minStartAngle; // degrees
    engine::Vector3 m_maxStartAngle;
    engine::Vector3 m_minRotation; // the axis
    engine::Vector3 m_maxRotation;
    float m_minRotationSpeed = 0.0f; // degrees a second
    float m_maxRotationSpeed = 0.0f;

    engine::Vector3 m_angle; // the axis that was drawn, in its own space
    float m_currentSpeed = 0.0f;
};
