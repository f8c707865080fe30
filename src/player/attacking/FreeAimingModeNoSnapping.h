#pragma once

#include "engine/maths/Curve.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"
#include "weapons/targeting/FreeAimData.h"

class PlayerAttack;
class PlayerInput;
class PlayerMovement;
class UIHUD;
class WaitForRegisteredSystems;

/// For a while the player stands or rides, and steering turns their view and weapon within a cone. The weapon in hand
/// switches it on and off. Cone, length and turn rate are the scene's again afterwards, so anybody may change them.
///
/// Angles in degrees.
class FreeAimingModeNoSnapping : public engine::Component
{
    ENGINE_TYPE(FreeAimingModeNoSnapping, engine::Component)

public:
    using AngleOverride = FreeAimData::AngleOverride;
    using AimingType = FreeAimData::AimingType;

    static constexpr float NoTimeLimit = Utils::NoTimerRunning;

    void Activate(bool on);
    bool IsActive() const { return m_active; }
    float CurrentAngle() const { return m_currentAngle; }
    /// Back to the scene's values.
    void Reset();
    void ShowBar(bool show) { m_showBar = show; }

    float ConeAngle() const { return m_coneAngle; }
    void SetConeAngle(float degrees) { m_coneAngle = degrees; }
    float ModeLength() const { return m_aimingModeLength; }
    void SetModeLength(float seconds) { m_aimingModeLength = seconds; }
    float TurnRate() const { return m_turnRate; }
    void SetTurnRate(float rate) { m_turnRate = rate; }
    float FiringTurnRate() const { return m_firingTurnRate; }
    void SetFiringTurnRate(float rate) { m_firingTurnRate = rate; }
    float TurnRateGamepadMultiplier() const { return m_turnRateGamepadMultiplier; }
    bool DisableMovement() const { return m_disableMovement; }
    void SetDisableMovement(bool disable) { m_disableMovement = disable; }
    AimingType CurrentAimingType() const { return m_aimingType; }
    void SetCurrentAimingType(AimingType type) { m_aimingType = type; }
    /// None while no object gives a direction.
    AngleOverride CurrentAngleOverrideType() const;
    void SetCurrentAngleOverrideType(AngleOverride type) { m_angleOverrideType = type; }
    void SetDirectionOverride(engine::SceneObject* direction) { m_directionOverride = direction; }

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    static bool IsStruggling();
    void UpdateAiming();
    void UpdateAngle(const PlayerInput& input);
    float TurnOfThisFrame(const PlayerInput& input);
    float HeldInCone(float angle, float centre) const;
    void OnOutro(WaitForRegisteredSystems& gate);
    void OnPauseMenuShown(bool shown) { m_disableAiming = shown; }

    // Wired by the rig
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<engine::SceneObject> m_playerModels; // is turned
    engine::Ref<UIHUD> m_hud;                        // may be missing
    engine::Ref<PlayerAttack> m_playerAttack;

    float m_coneAngle = 100.0f;       // from side to side
    float m_aimingModeLength = 10.0f; // seconds
    float m_turnRate = 60.0f;         // a second
    float m_firingTurnRate = 60.0f;
    float m_turnRateGamepadMultiplier = 5.0f;
    bool m_disableMovement = true;
    engine::Curve m_turningCurve; // share of the rate, over how far the player steers
    engine::Curve m_tiltCurve;
    AngleOverride m_angleOverrideType = AngleOverride::None;
    engine::Ref<engine::SceneObject> m_directionOverride; // the player faces its back
    AimingType m_aimingType = AimingType::Default;
    bool m_showBar = true;

    bool m_active = false;
    bool m_disableAiming = false;
    float m_durationTimer = Utils::NoTimerRunning;
    float m_currentAngle = 0.0f;
    float m_previousAngle = 0.0f;
    float previousHorizitionalMovement = 0.0f;
    float m_coneAngleBackup = 0.0f;
    float m_aimingModeLengthBackup = 0.0f;
    float m_turnRateBackup = 0.0f;
};
