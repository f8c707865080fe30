/*
 * Moves a ridden vehicle either by setting a rigid body's velocity or by letting an animator play,
 * and carries the player along by copying the seat's position onto them. Both ways share two
 * flags: ActivateMovement sets m_enabled, which lets the work of each step and frame run, and
 * ExitVehicle sets m_ridden, which ends the copying for good, as nothing here clears it.
 * Activation puts the player on the seat before the motion begins, and the exit halts the motion
 * before it deals with the sound.
 */
#include "player/vehicles/VehicleMovement.h"

#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "player/vehicles/Vehicle.h"
#include "presentation/sound/Audio.h"

#include <algorithm>
#include <utility>

using engine::Vector3;

namespace
{

constexpr uint32_t DogLayers = 1u << 19;
constexpr int BeforeAimingAndShots = -300; // or these would trail behind by a frame

/// A vehicle that tips over is set up again, bit by bit.
float Righted(float tilt)
{
    constexpr float Steepest = 45.0f, Step = 20.0f; // degrees
    // Brings the angle into the range from 0 to 360, so a lean of -10 degrees is judged as 350 and
    // left alone, being above 315.
    tilt = engine::Repeat(tilt, 360.0f);
    if (tilt <= Steepest || tilt >= 360.0f - Steepest)
        return tilt;
    // Goes back by the shorter way: 60 becomes 40 and 300 becomes 320, both within the limit after
    // one call, while 170 would need seven calls to come down to 30.
    return tilt <= 180.0f ? tilt - Step : tilt + Step;
}

} // namespace

void VehicleMovementBase::Describe(engine::TypeBuilder<VehicleMovementBase>& type)
{
    type.Field("m_seat", &VehicleMovementBase::m_seat);
}

// Copies the position but not the rotation. After the exit it does nothing, so a late call cannot
// pull the player back to the seat.
void VehicleMovementBase::UpdatePlayersPosition() const
{
    if (!m_ridden)
        GameContext::Instance()->PlayerMovement->Transform().SetPosition(m_seat->Transform().Position());
}

// By physics

void VehicleMovement::Describe(engine::TypeBuilder<VehicleMovement>& type)
{
    type.ExecutionOrder(BeforeAimingAndShots);
    type.Field("m_zSpeed", &VehicleMovement::m_zSpeed)
        .Field("m_exitVehicleButton", &VehicleMovement::m_exitVehicleButton)
        .Field("m_currentHorizontalSpeed", &VehicleMovement::m_currentHorizontalSpeed)
        .Field("rb", &VehicleMovement::rb);
}

void VehicleMovement::OnCreate()
{
    // Taking the minimum lets this zero win over the friction of whatever is touched, so that
    // contact does not brake the speed set in each step.
    if (auto* box = GetComponent<engine::BoxCollider>())
        box->SetFriction(0.0f, engine::FrictionCombine::Minimum);
    rb->SetKinematic(true);
    rb->SetExcludedLayers(DogLayers);
}

void VehicleMovement::ActivateMovement()
{
    m_enabled = true;
    // Starts the lane where the vehicle stands now, so that there is no sideways pull at first.
    m_lane = Transform().Position().x;
    UpdatePlayersPosition();
    rb->SetKinematic(false);
    StartAudio();
    if (m_exitVehicleButton)
        m_exitVehicleButton->SetActive(!m_exitVehicleButton->ActiveSelf());
}

void VehicleMovement::OnPhysicsStep()
{
    if (!m_enabled)
        return;
    // The lane moves by the intended drift alone, so a collision cannot shift it: at 5 metres per
    // second, a step of 0.02 seconds adds 0.1 metres.
    m_lane += m_currentHorizontalSpeed * engine::Time::PhysicsStep();
    // The body keeps its own vertical speed, so it can still fall and bounce, while the other two
    // are set anew in each step, whatever a collision did to them.
    rb->SetVelocity({m_currentHorizontalSpeed + BackToLane(), rb->Velocity().y, m_zSpeed});
    KeepUpright();
    UpdatePlayersPosition();
}

/// Physics steps more seldom than the picture changes, and the vehicle is shown between two steps.
void VehicleMovement::OnLateUpdate()
{
    if (m_enabled)
        UpdatePlayersPosition();
}

/// What it runs into pushes it aside, and beside the road there are trees.
float VehicleMovement::BackToLane() const
{
    constexpr float Fastest = 3.0f; // metres per second
    // One metre off the lane gives 2 metres per second back towards it; two metres would give 4,
    // which is cut to 3.
    return std::clamp(2.0f * (m_lane - Transform().Position().x), -Fastest, Fastest);
}

void VehicleMovement::KeepUpright()
{
    const Vector3 angles = Transform().EulerAngles();
    Transform().SetRotation(engine::Quaternion::Euler(Righted(angles.x), 0.0f, Righted(angles.z)));
}

void VehicleMovement::ExitVehicle()
{
    // Sets the flag and asks for its old value in one go, so a second call ends here and the
    // shutdown sound is not played twice.
    if (std::exchange(m_ridden, true))
        return; // what stopped it was also where it crashed
    m_enabled = false;
    if (m_exitVehicleButton)
        m_exitVehicleButton->SetActive(false);
    for (engine::Collider* collider : GetObject()->GetComponents<engine::Collider>())
        collider->SetEnabled(false);
    rb->SetVelocity(Vector3::Zero());
    rb->SetKinematic(true);
    StopAudio();
}

void VehicleMovement::StartAudio()
{
    Audio::PlaySoundEvent(Audio::APCStartupAndRunning, m_seat.get());
}

void VehicleMovement::StopAudio()
{
    Audio::StopSoundEvent(Audio::APCStartupAndRunning, m_seat.get());
    Audio::PlaySoundEvent(Audio::APCShutdown, m_seat.get());
}

// By a clip

void VehicleMovementAnimated::Describe(engine::TypeBuilder<VehicleMovementAnimated>& type)
{
    type.ExecutionOrder(BeforeAimingAndShots);
    type.Field("m_animator", &VehicleMovementAnimated::m_animator)
        .Field("m_vehicle", &VehicleMovementAnimated::m_vehicle)
        .Field("m_body", &VehicleMovementAnimated::m_body);
}

void VehicleMovementAnimated::ActivateMovement()
{
    const auto game = GameContext::Instance();
    // The clip moves the body while this object stays behind until the exit, so aiming has to
    // follow the body. ExitVehicle takes the override back.
    game->PlayerAttack->FreeAim()->SetDirectionOverride(m_body.get());
    m_enabled = true;
    UpdatePlayersPosition();
    m_animator->SetTrigger("Go");
    StartAudio();
    game->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SPEED, 0.0f);
}

void VehicleMovementAnimated::OnLateUpdate()
{
    if (m_enabled)
        UpdatePlayersPosition();
}

void VehicleMovementAnimated::ExitVehicle()
{
    GameContext::Instance()->PlayerAttack->FreeAim()->SetDirectionOverride(nullptr);
    m_ridden = true;
    m_enabled = false;
    m_animator->SetEnabled(false); // or it would drive on alone
    StandWhereRideEnded();
    StopAudio();
}

/// The clip moved only its body: the rest, by whose place the world tells what lies far behind, follows now.
void VehicleMovementAnimated::StandWhereRideEnded()
{
    // Has to be read before this object moves. If the body is a child that has driven from 0 to
    // 80, moving its parent to 80 carries it on to 160, and the last line brings it back to 80.
    const Vector3 end = m_body->Transform().Position();
    Transform().SetPosition(end);
    m_body->Transform().SetPosition(end);
}

void VehicleMovementAnimated::StartAudio()
{
    Audio::PlaySoundEvent(Audio::JeepRunning, m_seat.get());
}

void VehicleMovementAnimated::StopAudio()
{
    Audio::StopSoundEvent(Audio::JeepRunning, m_seat.get());
}
