/*
 * Holds a body's settings for its whole life, and a SimulatedBody while it is switched on. Setters
 * store the value and mark the simulated body, which takes it over when it is rebuilt before a
 * step. Velocities and forces go straight to the Bullet body instead, and are ignored while the
 * component is off or kinematic.
 */
#include "engine/physics/Rigidbody.h"

#include "base/Errors.h"
#include "base/Format.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/PlacedCollider.h"
#include "engine/physics/SimulatedBody.h"
#include "engine/types/TypeBuilder.h"

#include <BulletDynamics/Dynamics/btRigidBody.h>

namespace engine
{

Rigidbody::Rigidbody() = default;
Rigidbody::~Rigidbody() = default;

void Rigidbody::Describe(TypeBuilder<Rigidbody>& type)
{
    // m_simulated is left out: OnEnable builds it from these settings.
    type.Field("m_kinematic", &Rigidbody::m_kinematic)
        .Field("m_useGravity", &Rigidbody::m_useGravity)
        .Field("m_interpolate", &Rigidbody::m_interpolate)
        .Field("m_turns", &Rigidbody::m_turns)
        .Field("m_mass", &Rigidbody::m_mass)
        .Field("m_excludedLayers", &Rigidbody::m_excludedLayers);
}

void Rigidbody::OnEnable()
{
    // Written this way round, the test also catches a mass that is not a number.
    if (!(m_mass > 0.0f))
    {
        Log::Error(base::Format("{0}: a body's mass must be above 0, not {1}. It is taken as 1.", Path(), m_mass));
        m_mass = 1.0f;
    }
    m_simulated = std::make_unique<SimulatedBody>(*this, PhysicsWorld::Instance());
    GetObject()->WatchMoves(true);
    // Colliders that were there first stand for themselves until now.
    for (const Collider* collider : GetObject()->GetComponentsInChildren<Collider>())
        if (PlacedCollider* placed = PlacedCollider::Of(*collider))
            placed->MarkChanged(false);
}

void Rigidbody::OnDisable()
{
    // The simulated body's destructor lets go of its colliders and marks them, so that they can
    // stand for themselves again.
    m_simulated.reset();
}

void Rigidbody::SettingsChanged()
{
    if (m_simulated)
        m_simulated->MarkChanged();
}

Vector3 Rigidbody::Velocity() const
{
    return m_simulated && !m_kinematic ? FromBullet(m_simulated->Bullet().getLinearVelocity()) : Vector3();
}

void Rigidbody::SetVelocity(const Vector3& velocity)
{
    if (!m_simulated || m_kinematic)
        return;
    m_simulated->Bullet().setLinearVelocity(ToBullet(velocity));
    // Bullet puts resting bodies to sleep, and a new velocity alone does not wake them.
    m_simulated->Bullet().activate();
}

Vector3 Rigidbody::AngularVelocity() const
{
    return m_simulated && !m_kinematic ? FromBullet(m_simulated->Bullet().getAngularVelocity()) : Vector3();
}

void Rigidbody::SetAngularVelocity(const Vector3& velocity)
{
    if (!m_simulated || m_kinematic)
        return;
    m_simulated->Bullet().setAngularVelocity(ToBullet(velocity));
    m_simulated->Bullet().activate();
}

void Rigidbody::AddForce(const Vector3& force)
{
    if (!m_simulated || m_kinematic)
        return;
    m_simulated->Bullet().applyCentralForce(ToBullet(force));
    m_simulated->Bullet().activate();
}

void Rigidbody::AddTorque(const Vector3& torque)
{
    if (!m_simulated || m_kinematic)
        return;
    m_simulated->Bullet().applyTorque(ToBullet(torque));
    m_simulated->Bullet().activate();
}

void Rigidbody::AddImpulse(const Vector3& impulse)
{
    // An impulse of 10 on a mass of 2 adds a velocity of 5. SetVelocity ignores it for a kinematic
    // body and wakes the others.
    SetVelocity(Velocity() + impulse / m_mass);
}

void Rigidbody::SetKinematic(bool kinematic)
{
    // Setting the same value again must not cost the body its velocity, which a real change clears
    // below.
    if (m_kinematic == kinematic)
        return;
    m_kinematic = kinematic;
    if (m_simulated)
    {
        m_simulated->Bullet().setLinearVelocity(btVector3(0.0f, 0.0f, 0.0f));
        m_simulated->Bullet().setAngularVelocity(btVector3(0.0f, 0.0f, 0.0f));
    }
    SettingsChanged();
}

void Rigidbody::SetUsesGravity(bool use)
{
    m_useGravity = use;
    SettingsChanged();
}

void Rigidbody::SetMass(float mass)
{
    // Unlike OnEnable, which mends a wrong mass, this refuses it and keeps the old one.
    if (!(mass > 0.0f))
        throw base::ArgumentError(base::Format("{0}: a body's mass must be above 0, not {1}.", Path(), mass));
    m_mass = mass;
    SettingsChanged();
}

void Rigidbody::SetTurns(bool turns)
{
    m_turns = turns;
    SettingsChanged();
}

void Rigidbody::SetExcludedLayers(uint32_t layers)
{
    // Takes effect with the next rebuild, not for a step that is already running.
    m_excludedLayers = layers;
    SettingsChanged();
}

} // namespace engine
