#pragma once

#include "engine/objects/Component.h"

#include <memory>

namespace engine
{

class SimulatedBody;

/// Lets physics move an object, with all colliders on it and below. Moving the transform moves the body. A kinematic
/// one moves only so, and pushes what it meets.
class Rigidbody final : public Component
{
    ENGINE_TYPE(Rigidbody, Component)

public:
    Rigidbody();
    ~Rigidbody() override;

    /// Units per second; zero while kinematic.
    Vector3 Velocity() const;
    void SetVelocity(const Vector3& velocity);
    /// Radians per second around each world axis.
    Vector3 AngularVelocity() const;
    void SetAngularVelocity(const Vector3& velocity);

    /// Force and torque work throughout the next physics step, an impulse at once.
    void AddForce(const Vector3& force);
    void AddTorque(const Vector3& torque);
    void AddImpulse(const Vector3& impulse);

    bool Kinematic() const { return m_kinematic; }
    void SetKinematic(bool kinematic);
    bool UsesGravity() const { return m_useGravity; }
    void SetUsesGravity(bool use);
    float Mass() const { return m_mass; }
    void SetMass(float mass);
    /// Between physics steps the object glides from the last place to the newest.
    bool Interpolates() const { return m_interpolate; }
    void SetInterpolates(bool interpolate) { m_interpolate = interpolate; }
    /// Whether hits and torques turn it; walkers stay upright.
    bool Turns() const { return m_turns; }
    void SetTurns(bool turns);

    /// Layers whose colliders this body never touches, whatever the layer pairs say.
    uint32_t ExcludedLayers() const { return m_excludedLayers; }
    void SetExcludedLayers(uint32_t layers);

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class SimulatedBody;

    void SettingsChanged();

    bool m_kinematic = false;
    bool m_useGravity = true;
    bool m_interpolate = false;
    bool m_turns = true;
    float m_mass = 1.0f;
    uint32_t m_excludedLayers = 0;
    std::unique_ptr<SimulatedBody> m_simulated; // while it is switched on
};

} // namespace engine
