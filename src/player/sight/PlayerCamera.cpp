/*
 * Makes the player's camera known to the game, passes night vision requests on to its control, and
 * moves the field of view between the scene's value and the one for vehicles. Getting in and out
 * each start a ChangeFOV routine, which ends in SetFOV.
 */
#include "player/sight/PlayerCamera.h"

#include "engine/maths/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "graphics/camera/CameraEffectManager.h"
#include "player/sight/NightVisionControl.h"

#include <algorithm>

void PlayerCamera::Describe(engine::TypeBuilder<PlayerCamera>& type)
{
    type.Field("m_camera", &PlayerCamera::m_camera)
        .Field("m_nightVisionControl", &PlayerCamera::m_nightVisionControl)
        .Field("m_cameraEffectManager", &PlayerCamera::m_cameraEffectManager)
        .Field("m_vehicleFOV", &PlayerCamera::m_vehicleFOV)
        .Field("m_FOVTransitionTime", &PlayerCamera::m_FOVTransitionTime);
}

void PlayerCamera::OnStart()
{
    if (const auto game = GameContext::Instance())
        game->PlayerCamera = this;
    // Read before a ride can change it, as OnVehicleExited and ResetFOV return to this value.
    m_defaultFOV = m_camera->FieldOfView();
}

bool PlayerCamera::NightVisionOn() const
{
    return m_nightVisionControl && m_nightVisionControl->NightVisionOn();
}

void PlayerCamera::SetNightVisionOn(bool on)
{
    if (m_nightVisionControl)
        m_nightVisionControl->SetNightVisionOn(on);
}

void PlayerCamera::SetFOV(float degrees)
{
    m_camera->SetFieldOfView(degrees);
}

void PlayerCamera::OnVehicleEntered()
{
    StartRoutine(ChangeFOV(m_vehicleFOV));
}

void PlayerCamera::OnVehicleExited()
{
    StartRoutine(ChangeFOV(m_defaultFOV));
}

// Starts from the present angle. From 60 to 25 degrees in one second, the view is at 42.5 after
// half of it. The min lets the last step land exactly on the goal.
engine::Routine PlayerCamera::ChangeFOV(float degrees)
{
    const float from = m_camera->FieldOfView();
    for (float passed = 0.0f; passed < m_FOVTransitionTime;)
    {
        co_await engine::PhysicsStep();
        passed = std::min(passed + engine::Time::Delta(), m_FOVTransitionTime);
        SetFOV(engine::Lerp(from, degrees, passed / m_FOVTransitionTime));
    }
}
