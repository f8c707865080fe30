/*
 * Moves the runner once per frame and feeds the resulting speed to the animation. Init takes the
 * level's pace and starts a routine that lets OnUpdate work from the next frame on. There, input
 * comes first, falling sets the vertical speed, the wall check compares progress, and only then
 * does the capsule move. Stumbles, speed curves and overrides from outside don't move the player
 * themselves: they leave values such as m_glancePower, m_speedMultiplier and m_speedOverride,
 * which the next update reads.
 */
#include "player/running/PlayerMovement.h"

#include "content/levels/LevelDefinitionHeader.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/input/PlayerInput.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerCollisionHandler.h"
#include "utils/timing/Timers.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/damage/ImpactForce.h"

#include <algorithm>
#include <cmath>

using engine::Time;
using engine::Vector3;

namespace
{
constexpr float WeakestPush = 0.05f; // metres per second; less is none

/// Whether the player holds a torch, which calms them down.
bool InFlashlightLevel()
{
    // A missing game, world manager or header counts as a level without a torch, so callers need
    // no checks of their own.
    const auto game = GameContext::Instance();
    const LevelDefinitionHeader* header =
        game && game->WorldManager ? game->WorldManager->m_levelDefinitionHeader.get() : nullptr;
    return header && header->m_isFlashlight;
}
} // namespace

void PlayerMovement::Describe(engine::TypeBuilder<PlayerMovement>& type)
{
    type.Field("m_playerModels", &PlayerMovement::m_playerModels)
        .Field("m_cameraAnimator", &PlayerMovement::m_cameraAnimator)
        .Field("m_characterController", &PlayerMovement::m_characterController)
        .Field("m_playerCollisionHandler", &PlayerMovement::m_playerCollisionHandler)
        .Field("m_speed", &PlayerMovement::m_speed)
        .Field("m_horizontalSpeed", &PlayerMovement::m_horizontalSpeed)
        .Field("m_baseHorizontalSpeed", &PlayerMovement::m_baseHorizontalSpeed)
        .Field("m_flashlightAnimationSpeef", &PlayerMovement::m_flashlightAnimationSpeef)
        .Field("m_flashlightAnimationHeadBob", &PlayerMovement::m_flashlightAnimationHeadBob)
        .Field("m_jumpTime", &PlayerMovement::m_jumpTime)
        .Field("m_stumbleMin", &PlayerMovement::m_stumbleMin)
        .Field("m_stumbleBoost", &PlayerMovement::m_stumbleBoost)
        .Field("m_minFallHeight", &PlayerMovement::m_minFallHeight)
        .Field("m_flatWallCheckInterval", &PlayerMovement::m_flatWallCheckInterval)
        .Field("m_minZDistanceToNotBeStuck", &PlayerMovement::m_minZDistanceToNotBeStuck)
        .Field("m_horizontalTiltDegrees", &PlayerMovement::m_horizontalTiltDegrees)
        .Field("m_horizontalTiltDuration", &PlayerMovement::m_horizontalTiltDuration)
        .Field("m_facingTiltDegrees", &PlayerMovement::m_facingTiltDegrees)
        .Field("m_facingTiltDuration", &PlayerMovement::m_facingTiltDuration)
        .Field("m_playerModelAngleOverrideTurnRate", &PlayerMovement::m_playerModelAngleOverrideTurnRate)
        .Field("m_useGravityHack", &PlayerMovement::m_useGravityHack);
}

void PlayerMovement::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->PlayerMovement = this;
    // With the default speeds, 5 sideways and 12 forwards, this is (5, 0, 12) / 13, or about
    // (0.38, 0, 0.92).
    m_maxHorizontalVector = Vector3(m_horizontalSpeed, 0.0f, BaseSpeed()).Normalised();
    m_flatWallCheckTimer = m_flatWallCheckInterval;
}

void PlayerMovement::Init()
{
    // The world manager and its level definition are dereferenced unchecked, so both have to exist
    // before Init is called.
    const LevelDefinition& level = *GameContext::Instance()->WorldManager->m_levelDefinition;
    // An override that is already set wins: the level's pace is then not taken, and m_speedupOn
    // stays as it was.
    if (level.m_overridePlayerMovementSetting && m_speedOverride == -1.0f)
    {
        m_speedupOn = true;
        m_speed = m_initialSpeed = level.m_initialRunningSpeed;
        m_speedupRange = level.m_maxRunningSpeed - level.m_initialRunningSpeed;
        m_speedupTimeCutoff = level.m_runningSpeedIncreaseTime;
        m_speedupTimeElapsed = 0.0f;
        m_runningSpeedIncreaseCurve = level.m_runningSpeedIncreaseCurve;
        if (const auto& attack = GameContext::Instance()->PlayerAttack)
            attack->OnWeaponEquipEvent.Add(this, &PlayerMovement::OnWeaponEquip);
    }
    StartRoutine(StartRunning());
}

engine::Routine PlayerMovement::StartRunning()
{
    co_await engine::NextFrame();
    m_inited = true;
}

void PlayerMovement::OnUpdate()
{
    // Input, timers and movement all wait for both: the routine that Init started and the loaded
    // world.
    if (!m_inited || !GameContext::Instance()->WorldManager->m_loaded)
        return;
    m_playerInput->UpdateInput(m_horizontalMovementEnabled);
    Utils::UpdateTimer(m_jumpTimer, Time::Delta());
    // The push fades in proportion to itself, to roughly a third within a second. From 1.5 it
    // takes about 3.4 seconds to reach WeakestPush, where it stops counting as a stumble and is no
    // longer applied.
    if (IsStumbling())
        m_glancePower -= m_glancePower * Time::Delta();
    UpdateFalling();
    UpdateFlatWall();
    UpdatePosition();
    UpdateVelocityAndAnimationSpeed();
    UpdateTilt();
}

// Where it goes

void PlayerMovement::UpdateFalling()
{
    const bool grounded = m_characterController->Grounded();
    if (grounded)
    {
        const float height = Transform().Position().y;
        // Whoever jumped off something was in the air, and has to land all the same.
        if ((m_prevGrounded || m_falling) && m_prevGroundHeight - height > m_minFallHeight)
            StopFalling();
        // Only frames on the ground write this, so after a time in the air it still holds the
        // height of the take-off. Leaving a ledge at 3 m and landing at 0 m gives a drop of 3,
        // above the default minimum of 0.5.
        m_prevGroundHeight = height;
        // Cleared on the ground so that the next fall starts from rest and not with the speed of
        // the last one.
        m_gravity = 0.0f;
    }
    else
        m_gravity += engine::Physics::Gravity().y * Time::Delta();
    m_prevGrounded = grounded;
}

/// It counts anew from here: whoever was put elsewhere in the meantime is not stuck.
void PlayerMovement::SetDisableFlatWallDeath(bool disable)
{
    m_disableFlatWallDeath = disable;
    // Filled up again whether the check is switched off or on, so the player gets a whole interval
    // before the next comparison.
    m_flatWallCheckTimer = m_flatWallCheckInterval;
    m_lastFlatWallCheckZ = Transform().Position().z;
}

void PlayerMovement::UpdateFlatWall()
{
    // A player who is made to stand still is not stuck.
    if (m_disableFlatWallDeath || m_speedOverride == 0.0f || !Utils::UpdateTimer(m_flatWallCheckTimer, Time::Delta()))
        return;
    // With the defaults, a player has to gain 6 m along Z per second: 12 m at full pace passes, 4
    // m starts the death at the wall. The exemptions above are tested before the timer, so it
    // doesn't run down while one of them holds.
    m_flatWallCheckTimer = m_flatWallCheckInterval;
    const float z = Transform().Position().z;
    if (z - m_lastFlatWallCheckZ < m_minZDistanceToNotBeStuck)
        GetObject()->Parent()->GetComponent<PlayerDeath>()->BeginFlatWallDeath();
    else
        m_lastFlatWallCheckZ = z;
}

void PlayerMovement::UpdatePosition()
{
    if (!m_characterController || !m_characterController->Enabled())
        return;
    // An override of about 0 counts as none and lets the player's own input through, so it can't
    // be used to hold them straight.
    const float steering = engine::Approximately(m_horizontalInputOverride, 0.0f) ? m_playerInput->HorizontalInput
                                                                                  : m_horizontalInputOverride;
    // Used up by this frame; whoever wants to keep steering has to set it again before each
    // update.
    m_horizontalInputOverride = 0.0f;
    const float sideways = steering * m_horizontalSpeed + (IsStumbling() ? m_glancePower : 0.0f);
    m_currentHorizontalSpeed = sideways;

    // If both debug inputs are on, the speed-up below replaces the slowdown.
    float forward = m_playerInput->DebugSlowDown ? m_debugSlowdownSpeed : Speed();
    if (m_playerInput->DebugSpeedUp)
    {
        forward = m_debugSpeedUpSpeed;
        m_currentHorizontalSpeed = sideways * forward / Speed();
    }

    const float seconds = Time::Delta();
    if (m_characterController->Grounded())
    {
        m_characterController->Move({sideways * seconds, 0.0f, forward * seconds});
        // On the ground m_gravity is 0, so the capsule is pressed down as far as it went forwards:
        // at 12 m/s and 0.02 s, 0.24 m each. That keeps it on slopes of up to about 45 degrees,
        // where it would otherwise leave the ground and count as falling.
        if (m_useGravityHack && m_characterController) // a contact may have ended it
            m_characterController->Move({0.0f, std::min(m_gravity * seconds, -forward * seconds), 0.0f});
    }
    else
        m_characterController->Move({sideways * seconds, m_gravity * seconds, forward * seconds});
    m_playerHeading = Vector3(sideways, 0.0f, forward).Normalised();
}

Vector3 PlayerMovement::GetPlayerVelocity(bool ignoreY) const
{
    if (!Enabled()) // stands at a mounted gun, or is carried: these are the speeds of the last step
        return Vector3::Zero();
    return {m_currentHorizontalSpeed, ignoreY ? 0.0f : m_gravity, Speed()};
}

engine::Quaternion PlayerMovement::GetPlayerOrientation() const
{
    return m_playerModels->Transform().Rotation();
}

// Speed

float PlayerMovement::Speed() const
{
    // An override replaces only the base, and the multiplier still applies: an override of 10 with
    // a multiplier of 0.5 gives 5.
    return BaseSpeed() * m_speedMultiplier;
}

void PlayerMovement::SetAlteredHorizontalSpeedMultiplier(float multiplier)
{
    constexpr float FacingTiltDegrees = 2.0f;
    m_alteredHorizontalSpeedMultiplier = multiplier;
    // The input flag is read only at this call, so a change of it takes effect on steering when
    // the multiplier is set again. With a base of 2.8, a multiplier of 2 gives 5.6 m/s and 4
    // degrees while the flag is on, otherwise 2.8 and 2.
    const float factor = m_playerInput->WeaponSlowWorldDown ? multiplier : 1.0f;
    m_horizontalSpeed = m_baseHorizontalSpeed * factor;
    m_facingTiltDegrees = FacingTiltDegrees * factor;
}

void PlayerMovement::ApplySpeedMultiplierLerpCurve(const engine::Curve* speedCurve, float curveTime)
{
    // The old routine has to end first, or two of them would write m_speedMultiplier in turn.
    StopRoutine(m_speedCurve);
    if (speedCurve)
        m_speedCurve = StartRoutine(FollowSpeedCurve(*speedCurve, curveTime));
}

// The curve is taken by value because the routine outlives the call; a reference could dangle
// after the first wait.
engine::Routine PlayerMovement::FollowSpeedCurve(engine::Curve speedCurve, float curveTime)
{
    for (float left = curveTime; left > 0.0f;)
    {
        co_await engine::EndOfFrame();
        // Clamping at 0 makes the last evaluation fall exactly on 1. Of 2 seconds, 1.5 left means
        // the curve is read at 0.25. A time of 0 or less never enters the loop and leaves the
        // multiplier alone.
        left = std::max(0.0f, left - Time::Delta());
        m_speedMultiplier = engine::Clamp01(speedCurve.Evaluate(1.0f - left / curveTime));
    }
}

void PlayerMovement::ResetSpeed()
{
    m_speedMultiplier = 1.0f;
    StopRoutine(m_speedCurve);
}

void PlayerMovement::UpdateVelocityAndAnimationSpeed()
{
    m_speedupTimeElapsed += Time::Delta();
    // Reaching the cutoff keeps the last computed speed. The test also keeps a cutoff of 0 from
    // getting to the division below.
    if (!m_speedupOn || !m_runningSpeedIncreaseCurve.HasKeys() || m_speedupTimeElapsed >= m_speedupTimeCutoff)
        return;
    // Starting at 10 with a range of 4, a curve value of 0.5 gives 12.
    m_speed = m_initialSpeed +
              m_speedupRange * m_runningSpeedIncreaseCurve.Evaluate(m_speedupTimeElapsed / m_speedupTimeCutoff);
    UpdateAnimationSpeed();
}

void PlayerMovement::UpdateAnimationSpeed()
{
    // At a mounted gun with this component disabled, the speed sent is 0, and that goes before the
    // fixed values of a torch level. Otherwise it is relative to ReferenceSpeed: 12 m/s gives
    // about 0.86.
    const bool stands = !Enabled() && IsOperatingMountedGun();
    const bool isCalm = !stands && InFlashlightLevel();
    const float speed = stands ? 0.0f : Speed() / ReferenceSpeed;
    if (m_cameraAnimator)
        m_cameraAnimator->SetFloat("Speed", isCalm ? m_flashlightAnimationSpeef : speed);
    if (const auto& animation = GameContext::Instance()->PlayerAnimation)
        animation->SetParameter(PlayerAnimation::PARAM_WEAPON_BOB_SPEED, isCalm ? m_flashlightAnimationHeadBob : speed);
}

void PlayerMovement::OnWeaponEquip(WeaponBehaviour*, engine::SceneObject*)
{
    // The new weapon may be a mounted one or replace one, which changes whether the player counts
    // as standing.
    UpdateAnimationSpeed();
}

void PlayerMovement::SetPlayerInput(PlayerInput* input)
{
    // OnUpdate uses the input without a check, so one has to be set before the player starts to
    // run.
    m_playerInput = input;
}

// Stumbles, jumps and falls

void PlayerMovement::StartStumble(float direction, ZombieBehaviour* zombie, int stumbleForce)
{
    if (InFlashlightLevel())
    {
        // In a torch level a running push is cleared too, and listeners hear of no stumble.
        m_glancePower = 0.0f;
        return;
    }
    const float side = direction >= 0.0f ? 1.0f : -1.0f;
    // Replaces any push still going on instead of adding to it. With the defaults, force 1 gives
    // 0.5 + 1 = 1.5 m/s and force 2 gives 2.5. A direction of exactly 0 pushes to the right.
    m_glancePower = side * (m_stumbleMin + m_stumbleBoost * static_cast<float>(stumbleForce));
    OnPlayerStumble.Raise(side, zombie, stumbleForce);
}

void PlayerMovement::ProcessExplosion(const Vector3& explosionPos, ImpactForce force)
{
    if (m_playerCollisionHandler->DebugPreventStumbles())
        return;
    const bool strong = force == ImpactForce::LargestImpact || force == ImpactForce::LargeImpact;
    StartStumble(explosionPos.x - Transform().Position().x, nullptr, strong ? 2 : 1);
}

bool PlayerMovement::IsStumbling() const
{
    return std::abs(m_glancePower) > WeakestPush;
}

void PlayerMovement::Jump()
{
    // Sets no upward speed: it marks the player as jumping until OnUpdate has run the timer down,
    // and the listeners are told.
    m_jumpTimer = m_jumpTime;
    OnPlayerJump.Raise();
}

void PlayerMovement::GapJump()
{
    m_jumpTimer = m_jumpTime;
    OnPlayerGapJump.Raise();
}

bool PlayerMovement::IsJumping() const
{
    return Utils::IsTimerRunning(m_jumpTimer);
}

void PlayerMovement::StartFalling()
{
    PlayerAnimation& animation = *GameContext::Instance()->PlayerAnimation;
    animation.ResetTriggers(PlayerAnimation::TRIGGER_JUMP_DOWN_LAND); // of a fall that a stumble had cut short
    animation.SetTriggers(PlayerAnimation::TRIGGER_JUMP_DOWN);
    // Lets UpdateFalling recognise the landing after frames in the air, and StopFalling choose the
    // landing animation.
    m_falling = true;
}

void PlayerMovement::StopFalling()
{
    // A fall begun by StartFalling ends in a landing, a mere drop in height in a hop. The flag may
    // be cleared only after this choice.
    GameContext::Instance()->PlayerAnimation->SetTriggers(m_falling ? PlayerAnimation::TRIGGER_JUMP_DOWN_LAND
                                                                    : PlayerAnimation::TRIGGER_HOP_DOWN);
    m_falling = false;
}

// What else decides over it

bool PlayerMovement::IsOperatingMountedGun() const
{
    const auto& attack = GameContext::Instance()->PlayerAttack;
    // Without an attack component or an equipped weapon the answer is no.
    const WeaponBehaviour* weapon = attack ? attack->EquippedWeapon() : nullptr;
    return weapon && weapon->Definition().m_class == WeaponClass::MOUNTED;
}

void PlayerMovement::MountVehicle(engine::SceneObject& vehicle)
{
    // With the capsule off, UpdatePosition returns early, so running no longer moves the player
    // while they ride.
    m_characterController->SetEnabled(false);
    m_vehicle = &vehicle;
    m_onVehicle = true;
}

void PlayerMovement::DismountVehicle()
{
    // MountVehicle turns off only the capsule, but this component is enabled here as well, in case
    // it was disabled during the ride.
    SetEnabled(true);
    m_characterController->SetEnabled(true);
    GameContext::Instance()->PlayerAttack->DeactivateFreeAim();
    m_vehicle = nullptr;
    m_onVehicle = false;
}

void PlayerMovement::StopAnimator()
{
    GameContext::Instance()->PlayerAnimation->SetEnabled(false);
}
