/*
 * Turns the player's models by steering while free aiming is on, and asks PlayerAttack to end it
 * when the time is up. OnLateUpdate drives it: the input is read, the turn of the frame is added
 * to the angle and held within the cone, and then the timer counts down. Activate switches the
 * mode and hands the last angle to the movement at the end. OnStart has to run before the first
 * Reset, which copies back what OnStart stored.
 */
#include "player/attacking/FreeAimingModeNoSnapping.h"

#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/input/PlayerInputTilt.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "ui/hud/UIHUD.h"

#include <cmath>
#include <utility>

void FreeAimingModeNoSnapping::Describe(engine::TypeBuilder<FreeAimingModeNoSnapping>& type)
{
    using Self = FreeAimingModeNoSnapping;
    constexpr int BeforeTargetsAndShots = -200; // it reads the input that these need
    type.ExecutionOrder(BeforeTargetsAndShots);
    type.Field("m_playerMovement", &Self::m_playerMovement)
        .Field("m_playerModels", &Self::m_playerModels)
        .Field("m_hud", &Self::m_hud)
        .Field("m_playerAttack", &Self::m_playerAttack)
        .Field("m_coneAngle", &Self::m_coneAngle)
        .Field("m_aimingModeLength", &Self::m_aimingModeLength)
        .Field("m_turnRate", &Self::m_turnRate)
        .Field("m_firingTurnRate", &Self::m_firingTurnRate)
        .Field("m_turnRateGamepadMultiplier", &Self::m_turnRateGamepadMultiplier)
        .Field("m_disableMovement", &Self::m_disableMovement)
        .Field("m_turningCurve", &Self::m_turningCurve)
        .Field("m_tiltCurve", &Self::m_tiltCurve)
        .Field("m_angleOverrideType", &Self::m_angleOverrideType)
        .Field("m_directionOverride", &Self::m_directionOverride)
        .Field("m_aimingType", &Self::m_aimingType);
}

void FreeAimingModeNoSnapping::OnStart()
{
    // Reset goes back to these copies. The firing turn rate has none, so a change to it outlasts
    // the mode.
    m_coneAngleBackup = m_coneAngle;
    m_aimingModeLengthBackup = m_aimingModeLength;
    m_turnRateBackup = m_turnRate;
    if (const auto& cutscenes = GameContext::Instance()->CutsceneManager)
        cutscenes->WaitForOutroGoAhead.CheckFinishedEvent.Add(this, &FreeAimingModeNoSnapping::OnOutro);
    if (m_hud)
        m_hud->OnPauseMenuShown.Add(this, &FreeAimingModeNoSnapping::OnPauseMenuShown);
}

FreeAimingModeNoSnapping::AngleOverride FreeAimingModeNoSnapping::CurrentAngleOverrideType() const
{
    // Without an object the type counts as None, so UpdateAngle can read the object's transform
    // without a check.
    return m_directionOverride ? m_angleOverrideType : AngleOverride::None;
}

// On and off

void FreeAimingModeNoSnapping::Activate(bool on)
{
    // A call that changes nothing stops here; otherwise a second Activate(true) would start the
    // time anew.
    if (std::exchange(m_active, on) == on)
        return;
    if (m_disableMovement)
        m_playerMovement->SetEnabled(!on && !IsStruggling() && GameContext::Instance()->PlayerDeath->IsAlive());
    m_playerMovement->SetHorizontalMovementEnabled(!on);
    m_playerMovement->UpdateAnimationSpeed(); // who stands does not bob
    if (on)
    {
        // The length is read at this moment, so SetModeLength has to come before. NoTimeLimit
        // equals NoTimerRunning, which OnLateUpdate does not count down.
        m_durationTimer = m_aimingModeLength;
        // Frames without the mode set the previous angle to 0, so aiming starts there. If the mode
        // goes off and on between two late updates, the angle of the last frame is kept.
        m_currentAngle = m_previousAngle;
        return;
    }
    if (m_hud)
        m_hud->SetMountedGunTimer(NoTimeLimit, true);
    m_playerMovement->SetPlayerModelAngleOverride(m_currentAngle);
    Reset();
}

void FreeAimingModeNoSnapping::Reset()
{
    m_coneAngle = m_coneAngleBackup;
    m_aimingModeLength = m_aimingModeLengthBackup;
    m_turnRate = m_turnRateBackup;
    m_showBar = true;
}

void FreeAimingModeNoSnapping::OnOutro(WaitForRegisteredSystems&)
{
    if (!m_active)
        return;
    // Has to come first, as it sets the override that is read next. An override of −40 degrees at
    // a turn rate of 100 gives a slowdown of 0.2.
    Activate(false);
    m_playerMovement->SetPlayerModelAngleOverrideSlowdown(std::abs(
        m_playerMovement->PlayerModelAngleOverride() * 0.5f / m_playerMovement->PlayerModelAngleOverrideTurnRate()));
}

// Aiming

bool FreeAimingModeNoSnapping::IsStruggling()
{
    const auto& struggle = GameContext::Instance()->PlayerLastChance;
    return struggle && struggle->IsShanking();
}

void FreeAimingModeNoSnapping::OnLateUpdate()
{
    UpdateAiming();
    // Neither those who struggle nor the dead are sent on their way.
    if (m_durationTimer != Utils::NoTimerRunning && Utils::IsPlayerActive() &&
        Utils::UpdateTimer(m_durationTimer, engine::Time::Delta()))
        m_playerAttack->DeactivateFreeAim();
}

void FreeAimingModeNoSnapping::UpdateAiming()
{
    if (!m_active)
    {
        m_previousAngle = 0.0f;
        return;
    }
    if (m_disableAiming)
    {
        // Nobody else notices what closes the pause, or what is pressed and let go in it.
        m_playerMovement->CurrentInput()->UpdateInput(false);
        return;
    }
    if (IsStruggling())
    {
        m_currentAngle = m_previousAngle = 0.0f;
        return;
    }
    if (m_disableMovement && m_playerMovement->Enabled()) // the end of a struggle has let the player go
    {
        m_playerMovement->SetEnabled(false);
        m_playerMovement->UpdateAnimationSpeed();
    }
    if (m_hud && m_showBar)
        m_hud->SetMountedGunTimer(m_durationTimer / m_aimingModeLength, false);
    PlayerInput& input = *m_playerMovement->CurrentInput();
    input.UpdateInput(true);
    UpdateAngle(input);
    m_previousAngle = m_currentAngle;
}

// With ClampToDirection the cone lies around the object's back. With FollowDirection it lies
// around 0 and the direction is added afterwards, so the aim turns along with the object: its yaw
// of 90 gives a direction of 270, and an angle of 20 becomes a yaw of 290.
void FreeAimingModeNoSnapping::UpdateAngle(const PlayerInput& input)
{
    const AngleOverride kind = CurrentAngleOverrideType();
    const float direction =
        kind == AngleOverride::None ? 0.0f : m_directionOverride->Transform().EulerAngles().y + 180.0f;
    m_currentAngle =
        HeldInCone(m_currentAngle + TurnOfThisFrame(input), kind == AngleOverride::ClampToDirection ? direction : 0.0f);
    const float yaw = m_currentAngle + (kind == AngleOverride::FollowDirection ? direction : 0.0f);
    m_playerModels->Transform().SetRotation(engine::Quaternion::AngleAxis(yaw, engine::Vector3::Up()));
}

float FreeAimingModeNoSnapping::HeldInCone(float angle, float centre) const
{
    // Measured the short way round, so 170 and −170 are 20 apart. With a cone of 100 around 0, an
    // angle of 70 lies 20 beyond the edge and is brought back to 50.
    const float toCentre = engine::DeltaAngle(angle, centre);
    const float beyond = std::abs(toCentre) - m_coneAngle / 2.0f;
    if (beyond > 0.0f)
        angle += std::copysign(beyond, toCentre);
    return angle > 180.0f ? angle - 360.0f : angle;
}

float FreeAimingModeNoSnapping::TurnOfThisFrame(const PlayerInput& input)
{
    const float rate = m_playerAttack->Attacking() ? m_firingTurnRate : m_turnRate;
    const float steering = input.HorizontalInput;
    const bool byGamepad = PlayerInput::LastMovementInputFromGamepad;
    if (m_aimingType == AimingType::PadIncremental && !byGamepad)
        return input.HorizontalInputChange * rate;
    // Steering from 0 to 0.5 at a rate of 60 turns 30 degrees at once; holding it adds nothing,
    // and letting go takes the 30 back.
    if (m_aimingType == AimingType::PadSnap && !byGamepad)
        return (steering - std::exchange(previousHorizitionalMovement, steering)) * rate;

    const engine::Curve& curve = dynamic_cast<const PlayerInputTilt*>(&input) ? m_tiltCurve : m_turningCurve;
    // The curve gets the amount without its sign, which is put back below. A rate of 60, a curve
    // value of 0.5 and a frame of 0.02 seconds make 0.6 degrees, or 3 with a gamepad multiplier of
    // 5.
    const float turn = engine::Time::Delta() * curve.Evaluate(std::abs(steering)) * rate;
    return (steering < 0.0f ? -turn : turn) * (byGamepad ? m_turnRateGamepadMultiplier : 1.0f);
}
