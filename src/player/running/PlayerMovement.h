#pragma once

#include "engine/events/Event.h"
#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"

#include <cstdint>

namespace engine
{
class Animator;
class CharacterCapsule;
} // namespace engine
class PlayerCollisionHandler;
class PlayerInput;
class WeaponBehaviour;
class ZombieBehaviour;
enum class ImpactForce : int32_t;

/// The runner. Carries the player along +Z and, as far as they steer, along X; a stumble pushes them aside, ground and
/// gravity hold them down, and whoever comes no further dies at the wall. Metres, seconds, degrees; on the object that
/// bears the player's capsule.
class PlayerMovement : public engine::Component
{
    ENGINE_TYPE(PlayerMovement, engine::Component)

public:
    static constexpr float ReferenceSpeed = 14.0f; // at which the head bobs as it was animated

    /// The side it pushes to, −1 or 1; the zombie that did it, if one did; how hard.
    engine::Event<float, ZombieBehaviour*, int> OnPlayerStumble;
    engine::Event<> OnPlayerJump;
    engine::Event<> OnPlayerGapJump;

    /// Takes the pace of the loaded level. The player runs from the next frame on.
    void Init();

    // Speed

    float Speed() const; // forwards, as it is now
    /// In place of the runner's own speed; −1 for none.
    float SpeedOverride() const { return m_speedOverride; }
    void SetSpeedOverride(float speed) { m_speedOverride = speed; }
    /// Lets a curve drive the share of the speed that counts, 0 to 1. Its last value stays. None only ends the last
    /// one.
    void ApplySpeedMultiplierLerpCurve(const engine::Curve* speedCurve, float curveTime);
    void ResetSpeed();
    /// On steering, while a weapon slows the world down.
    void SetAlteredHorizontalSpeedMultiplier(float multiplier);
    void UpdateVelocityAndAnimationSpeed();
    void UpdateAnimationSpeed();

    // Steering

    engine::Ref<PlayerInput> CurrentInput() const { return m_playerInput; }
    void SetPlayerInput(PlayerInput* input);
    bool HorizontalMovementEnabled() const { return m_horizontalMovementEnabled; }
    void SetHorizontalMovementEnabled(bool enabled) { m_horizontalMovementEnabled = enabled; }
    /// In place of the player's steering, for the next frame only; 0 for none.
    float HorizontalInputOverride() const { return m_horizontalInputOverride; }
    void SetHorizontalInputOverride(float steering) { m_horizontalInputOverride = steering; }

    // Where it goes

    /// The direction at full steering.
    const engine::Vector3& MaxHorizontalVector() const { return m_maxHorizontalVector; }
    const engine::Vector3& PlayerHeading() const { return m_playerHeading; } // length 1
    engine::Vector3 GetPlayerVelocity(bool ignoreY = true) const;
    engine::Quaternion GetPlayerOrientation() const; // as the eyes are turned

    // Stumbles, jumps and falls

    /// Pushes the player to the side of the sign of `direction`.
    void StartStumble(float direction, ZombieBehaviour* zombie, int stumbleForce = 1);
    void ProcessExplosion(const engine::Vector3& explosionPos, ImpactForce force);
    bool IsStumbling() const;
    float GlancePower() const { return m_glancePower; } // metres per second to the right
    void Jump();
    void GapJump();
    bool IsJumping() const;
    void StartFalling();
    void StopFalling();

    // Looks

    /// Turns the player's model by so many degrees in place of steering, and winds back to 0.
    float PlayerModelAngleOverride() const { return m_playerModelAngleOverride; }
    void SetPlayerModelAngleOverride(float degrees) { m_playerModelAngleOverride = degrees; }
    float PlayerModelAngleOverrideSlowdown() const { return m_playerModelAngleOverrideSlowdown; }
    void SetPlayerModelAngleOverrideSlowdown(float factor) { m_playerModelAngleOverrideSlowdown = factor; }
    float PlayerModelAngleOverrideTurnRate() const { return m_playerModelAngleOverrideTurnRate; }
    /// Leans and turns the model towards where it steers, −1 to 1.
    void UpdateCamera(float targetTilt);
    void StopAnimator();
    float FlashLightAnimationSpeed() const { return m_flashlightAnimationSpeef; }
    float FlashLightAnimationHeadBob() const { return m_flashlightAnimationHeadBob; }
    void SetFlashLightAnimationSpeed(float speed) { m_flashlightAnimationSpeef = speed; }
    void SetFlashLightAnimationHeadBob(float bob) { m_flashlightAnimationHeadBob = bob; }

    // What else decides over it

    bool DisableFlatWallDeath() const { return m_disableFlatWallDeath; }
    void SetDisableFlatWallDeath(bool disable);
    bool IsOperatingMountedGun() const;
    void MountVehicle(engine::SceneObject& vehicle);
    void DismountVehicle();
    engine::SceneObject* Vehicle() const { return m_vehicle.get(); }
    bool OnVehicle() const { return m_onVehicle; }

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Routine StartRunning();
    engine::Routine FollowSpeedCurve(engine::Curve speedCurve, float curveTime);
    void OnWeaponEquip(WeaponBehaviour* weapon, engine::SceneObject* model);

    void UpdateFalling();
    void UpdateFlatWall();
    void UpdatePosition();
    void UpdateTilt();
    void UpdateCameraInverse(float targetTilt, float tiltRange);
    /// Whether that ended it.
    bool WindBackAngleOverride(float slowdown);
    void TurnModels(float roll);
    float BaseSpeed() const { return m_speedOverride != -1.0f ? m_speedOverride : m_speed; }

    // Wired by the rig
    engine::Ref<engine::SceneObject> m_playerModels; // above model and camera: leans and turns
    engine::Ref<engine::Animator> m_cameraAnimator;
    engine::Ref<engine::CharacterCapsule> m_characterController;
    engine::Ref<PlayerCollisionHandler> m_playerCollisionHandler;

    // Speed
    float m_speed = 12.0f;
    float m_speedOverride = -1.0f;
    float m_speedMultiplier = 1.0f;
    float m_debugSlowdownSpeed = 0.5f;
    float m_debugSpeedUpSpeed = 40.0f;
    engine::RoutineHandle m_speedCurve;
    engine::Curve m_runningSpeedIncreaseCurve; // over the share of the time below
    bool m_speedupOn = false;
    float m_initialSpeed = 0.0f;
    float m_speedupRange = 0.0f;
    float m_speedupTimeCutoff = 1.0f;
    float m_speedupTimeElapsed = 0.0f;

    // Steering
    engine::Ref<PlayerInput> m_playerInput;
    float m_horizontalSpeed = 5.0f;     // at full steering
    float m_baseHorizontalSpeed = 2.8f; // what a weapon that slows the world down scales
    float m_alteredHorizontalSpeedMultiplier = 0.0f;
    bool m_horizontalMovementEnabled = true;
    float m_horizontalInputOverride = 0.0f;
    engine::Vector3 m_maxHorizontalVector;
    engine::Vector3 m_playerHeading = engine::Vector3::Forward();
    float m_currentHorizontalSpeed = 0.0f; // with the push of a stumble

    // Stumbles, jumps and falls
    float m_stumbleMin = 0.5f;   // metres per second, whatever the force
    float m_stumbleBoost = 1.0f; // for each unit of force
    float m_glancePower = 0.0f;
    float m_jumpTime = 1.0f;
    float m_jumpTimer = -1.0f;
    float m_minFallHeight = 0.5f; // a drop within one frame from which on it is a landing
    float m_gravity = 0.0f;       // metres per second upwards
    bool m_useGravityHack = true; // presses the capsule onto slopes that lead down
    bool m_falling = false;
    bool m_prevGrounded = true;
    float m_prevGroundHeight = 0.0f;

    // Walls
    float m_flatWallCheckInterval = 1.0f;
    float m_minZDistanceToNotBeStuck = 6.0f; // within that time
    float m_flatWallCheckTimer = 0.0f;
    float m_lastFlatWallCheckZ = 0.0f;
    bool m_disableFlatWallDeath = false;

    // Looks
    float m_horizontalTiltDegrees = 5.0f; // roll at full steering
    float m_horizontalTiltDuration = 0.2f;
    float m_currentCameraZTiltAmount = 0.0f;
    float m_facingTiltDegrees = 5.0f; // yaw at full steering
    float m_facingTiltDuration = 0.4f;
    float m_currentCameraYTiltAmount = 0.0f;
    float m_playerModelAngleOverride = 0.0f;
    float m_playerModelAngleOverrideSlowdown = 1.0f;
    float m_playerModelAngleOverrideTurnRate = 180.0f;
    float m_flashlightAnimationSpeef = 0.7f; // where the player holds a torch
    float m_flashlightAnimationHeadBob = 0.5f;

    engine::Ref<engine::SceneObject> m_vehicle;
    bool m_onVehicle = false;
    bool m_inited = false;
};
