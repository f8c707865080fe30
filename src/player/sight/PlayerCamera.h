/*
 * Gives the game one place to reach the player's camera, its night vision and its effects, and to
 * change the field of view, either at once or over time.
 */
#pragma once

#include "engine/objects/Component.h"

namespace engine
{
class Camera;
}
class CameraEffectManager;
class NightVisionControl;

/// The player's eyes.
class PlayerCamera : public engine::Component
{
    ENGINE_TYPE(PlayerCamera, engine::Component)

public:
    engine::Camera* Camera() const { return m_camera.get(); }
    ::NightVisionControl* NightVisionControl() const { return m_nightVisionControl.get(); }
    ::CameraEffectManager* CameraEffectManager() const { return m_cameraEffectManager.get(); }

    bool NightVisionOn() const;
    void SetNightVisionOn(bool on);

    void SetFOV(float degrees);
    // At once, without the transition that leaving a vehicle has.
    void ResetFOV() { SetFOV(m_defaultFOV); }
    /// The view narrows, or widens again, over a while.
    void OnVehicleEntered();
    void OnVehicleExited();

protected:
    void OnStart() override;

private:
    engine::Routine ChangeFOV(float degrees);

    engine::Ref<engine::Camera> m_camera;
    // May be empty: night vision then counts as off and requests do nothing. The leading colons
    // are needed because the getter of the same name hides the class.
    engine::Ref<::NightVisionControl> m_nightVisionControl;
    engine::Ref<::CameraEffectManager> m_cameraEffectManager;
    float m_vehicleFOV = 25.0f;       // degrees
    float m_FOVTransitionTime = 1.0f; // seconds
    float m_defaultFOV = 60.0f;       // degrees, as the scene has it
};
