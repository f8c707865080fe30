#pragma once

#include "engine/maths/Colour.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"
#include "utils/timing/Timers.h"

#include <string>
#include <vector>

namespace engine
{
class ColourGrading;
class Light;
class ScreenOverlay;
} // namespace engine

/// A stretch of the level with a light of its own. While the player is inside, air, lamps and the colours of the
/// picture go over to it, and back afterwards. Nobody enters it under another light.
class LightingVolume : public engine::Component
{
    ENGINE_TYPE(LightingVolume, engine::Component)

public:
    /// What is left as it is here has no value of its own: white, or a number below 0.
    struct LightingVolumeData
    {
        ENGINE_RECORD(LightingVolumeData)

        float CameraScreenOverlayIntensity = -1.0f;
        engine::Colour AmbientLightColour = engine::Colour::White();
        engine::Colour FogColour = engine::Colour::White();
        float FogStartDistance = -1.0f; // metres
        float FogEndDistance = -1.0f;
        float ColourGradingBlend = -1.0f;
        // The fog that lies on the ground
        float HeightFogDensity = -1.0f;
        float HeightFogHeight = -1.0f;
        float HeightFogHeightFallOff = -1.0f;
        float HeightFogStart = -1.0f;
        engine::Colour HeightFogColour = engine::Colour::White();
    };
    struct LightValue
    {
        ENGINE_RECORD(LightValue)

        std::string LightName; // below the level's lights
        float LightIntensity = -1.0f;
        engine::Colour LightColour = engine::Colour::White();
    };

    // The player
    void OnVolumeStay();
    void OnVolumeExit();

protected:
    void OnStart() override;
    void OnUpdate() override;
    /// Its prop goes back to the pool: what was under way is over.
    void OnDisable() override;

private:
    void FindReferences();
    void CaptureOriginals();
    void StartLerp(float seconds, const engine::Curve& curve);
    void Show(float share);
    void ShowAir(float share);
    void ShowLights(float share);

    float m_lerpInTime = 3.0f; // seconds
    engine::Curve m_lerpInCurve;
    float m_lerpOutTime = 3.0f;
    engine::Curve m_lerpOutCurve;
    std::vector<LightValue> m_lightTargets;
    LightingVolumeData m_targetValues;
    bool m_doScaleBackground = false;
    engine::Vector3 m_scaleTarget{-1.0f, -1.0f, -1.0f};

    engine::Ref<engine::ScreenOverlay> m_screenOverlay;
    engine::Ref<engine::ColourGrading> m_cameraColourGrading;
    // From where it goes to where; leaving swaps them.
    LightingVolumeData m_from;
    LightingVolumeData m_to;
    std::vector<engine::Ref<engine::Light>> m_lights;
    std::vector<LightValue> m_lightsFrom;
    std::vector<LightValue> m_lightsTo;
    engine::Ref<engine::SceneObject> m_background;
    engine::Vector3 m_scaleFrom;
    engine::Vector3 m_scaleTo;

    float m_lerpTimer = Utils::NoTimerRunning;
    float m_lerpLength = 0.0f;
    engine::Curve m_lerpCurve;
    bool m_activated = false;
    bool m_left = false;     // since it was activated
    bool m_isHidden = false; // by night vision or an ability, which have an air of their own
};
