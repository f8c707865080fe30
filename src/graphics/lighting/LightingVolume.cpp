/*
 * Fades the level's air, some of its lamps, two camera effects and the size of the background
 * between two sets of values, m_from and m_to. The references are looked up first and the values
 * in use are recorded from them, at the start and again whenever a level is initialised. Entering
 * starts a timer, each update turns the time left into a share from 0 to 1, and Show writes the
 * values at that share. Leaving swaps the two sets, so that the way out is the same fade towards
 * the recorded values.
 */
#include "graphics/lighting/LightingVolume.h"

#include "engine/log/Log.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Picture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/picture/effects/ScreenOverlay.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "graphics/weather/HeightFog.h"
#include "player/sight/PlayerCamera.h"
#include "weapons/abilities/LLDOverrideComponent.h"

#include <algorithm>
#include <utility>

using engine::Colour;
using engine::SceneLook;

namespace
{

// Zero counts as a value, so a fade may go down to a fog density of 0; only negative numbers stand
// for none.
bool IsSet(float value)
{
    return value >= 0.0f;
}

bool IsSet(const Colour& colour)
{
    // The squared distance from white, over all four channels: white with an alpha of 0.5 gives
    // 0.25 and so counts as a colour of its own.
    constexpr float Nothing = 1e-10f;
    const auto square = [](float value) { return (value - 1.0f) * (value - 1.0f); };
    return square(colour.r) + square(colour.g) + square(colour.b) + square(colour.a) >= Nothing;
}

/// Only what both sides name goes over from one to the other.
template <typename Value, typename Call>
void Blend(const Value& from, const Value& to, float share, const Call& show)
{
    using engine::Lerp;
    // An unset start holds the value back just as an unset target does. That is how a missing
    // camera effect, whose start stays at -1, drops out.
    if (IsSet(from) && IsSet(to))
        show(Lerp(from, to, share));
}

/// Night vision, or that of an ability.
bool IsUnderOtherLight()
{
    // Without a player camera there is no night vision, but the ability is still asked.
    const auto& camera = GameContext::Instance()->PlayerCamera;
    return (camera && camera->NightVisionOn()) || LLDOverrideComponent::LightOverLevel();
}

/// A value of the picture, and what the volume calls it.
template <typename Value>
struct Driven
{
    Value LightingVolume::LightingVolumeData::* name;
    // Gives a reference, so that one entry serves both for reading the level's value and for
    // writing the blended one.
    Value& (*place)(SceneLook&);
};

using Data = LightingVolume::LightingVolumeData;
// A row added here is both recorded by CaptureOriginals and blended by ShowAir. The overlay and
// the colour grading are missing because they belong to components of the camera, not to the
// SceneLook.
constexpr Driven<float> Numbers[] = {
    {&Data::FogStartDistance, [](SceneLook& look) -> float& { return look.fogStart; }},
    {&Data::FogEndDistance, [](SceneLook& look) -> float& { return look.fogEnd; }},
    {&Data::HeightFogDensity, [](SceneLook& look) -> float& { return look.heightFogDensity; }},
    {&Data::HeightFogHeight, [](SceneLook& look) -> float& { return look.heightFogGround; }},
    {&Data::HeightFogHeightFallOff, [](SceneLook& look) -> float& { return look.heightFogFallOff; }},
    {&Data::HeightFogStart, [](SceneLook& look) -> float& { return look.heightFogStart; }},
};
// The height fog's colour is not in this table, as it is read and set through HeightFog.
constexpr Driven<Colour> Colours[] = {
    {&Data::AmbientLightColour, [](SceneLook& look) -> Colour& { return look.ambientUp.colour; }},
    {&Data::FogColour, [](SceneLook& look) -> Colour& { return look.fog.colour; }},
};

} // namespace

void LightingVolume::LightingVolumeData::Describe(engine::TypeBuilder<LightingVolumeData>& type)
{
    type.Field("CameraScreenOverlayIntensity", &Data::CameraScreenOverlayIntensity)
        .Field("AmbientLightColour", &Data::AmbientLightColour)
        .Field("FogColour", &Data::FogColour)
        .Field("FogStartDistance", &Data::FogStartDistance)
        .Field("FogEndDistance", &Data::FogEndDistance)
        .Field("ColourGradingBlend", &Data::ColourGradingBlend)
        .Field("HeightFogDensity", &Data::HeightFogDensity)
        .Field("HeightFogHeight", &Data::HeightFogHeight)
        .Field("HeightFogHeightFallOff", &Data::HeightFogHeightFallOff)
        .Field("HeightFogStart", &Data::HeightFogStart)
        .Field("HeightFogColour", &Data::HeightFogColour);
}

void LightingVolume::LightValue::Describe(engine::TypeBuilder<LightValue>& type)
{
    type.Field("LightName", &LightValue::LightName)
        .Field("LightIntensity", &LightValue::LightIntensity)
        .Field("LightColour", &LightValue::LightColour);
}

void LightingVolume::Describe(engine::TypeBuilder<LightingVolume>& type)
{
    using Self = LightingVolume;
    type.Field("m_lerpInTime", &Self::m_lerpInTime)
        .Field("m_lerpInCurve", &Self::m_lerpInCurve)
        .Field("m_lerpOutTime", &Self::m_lerpOutTime)
        .Field("m_lerpOutCurve", &Self::m_lerpOutCurve)
        .Field("m_lightTargets", &Self::m_lightTargets)
        .Field("m_targetValues", &Self::m_targetValues)
        .Field("m_doScaleBackground", &Self::m_doScaleBackground)
        .Field("m_scaleTarget", &Self::m_scaleTarget);
}

// What it changes

void LightingVolume::OnStart()
{
    WorldManager& world = *GameContext::Instance()->WorldManager;
    if (world.m_lightsInstance) // the pools of a level are filled before it has its lights
        FindReferences();
    // Without the level's lights the list of lamps is still empty here; the handler below then
    // does both steps again.
    CaptureOriginals();
    world.OnLevelInitialized.Add(this, [this](const LevelDefinition&, const LevelDefinitionHeader&) {
        FindReferences();
        CaptureOriginals();
    });
}

// Fills m_lights and m_lightsTo side by side, so that one index means the same lamp in both. A
// target whose object or light is not found goes into neither list, and ShowLights relies on that.
void LightingVolume::FindReferences()
{
    const engine::Camera* camera = engine::Camera::Main();
    m_screenOverlay = camera ? camera->GetComponent<engine::ScreenOverlay>() : nullptr;
    m_cameraColourGrading = camera ? camera->GetComponent<engine::ColourGrading>() : nullptr;
    const auto& level = GameContext::Instance()->WorldManager->m_lightsInstance;
    // This runs again with each initialisation of a level, and without clearing, the lamps would
    // be listed twice.
    m_lights.clear();
    m_lightsTo.clear();
    for (const LightValue& target : m_lightTargets)
    {
        engine::SceneObject* holder = level ? level->FindChild(target.LightName) : nullptr;
        if (auto* light = holder ? holder->GetComponent<engine::Light>() : nullptr)
        {
            m_lights.emplace_back(light);
            m_lightsTo.push_back(target);
        }
        else
            engine::Log::Warning("Light not found: " + target.LightName);
    }
}

// Has to follow FindReferences, as it reads the effects and lamps found there. Both ends are set
// anew, which also undoes a swap left over from an earlier exit.
void LightingVolume::CaptureOriginals()
{
    m_to = m_targetValues;
    m_from = {};
    if (m_screenOverlay)
        m_from.CameraScreenOverlayIntensity = m_screenOverlay->Intensity();
    if (m_cameraColourGrading)
        m_from.ColourGradingBlend = m_cameraColourGrading->Contribution();
    SceneLook& look = engine::Picture::Look();
    for (const auto& [name, place] : Numbers)
        m_from.*name = place(look);
    for (const auto& [name, place] : Colours)
        m_from.*name = place(look);
    m_from.HeightFogColour = HeightFog::Colour();
    // Recorded in the order of m_lights, to keep the index common to all three lists.
    m_lightsFrom.clear();
    for (const auto& light : m_lights)
        m_lightsFrom.push_back({light->GetObject()->Name(), light->Intensity(), light->Colour()});
    m_background = GameContext::Instance()->WorldManager->m_background;
    if (m_background)
        m_scaleFrom = m_background->Transform().LocalScale();
    m_scaleTo = m_scaleTarget;
}

// In and out

void LightingVolume::OnVolumeStay()
{
    // Only the first call starts a fade. A call under another light changes nothing, so a later
    // one can still start the fade once that light is gone.
    if (m_activated || IsUnderOtherLight())
        return;
    // Leaving does not clear this, only OnDisable does. Until then, coming back in starts no
    // second fade.
    m_activated = true;
    m_left = false;
    StartLerp(m_lerpInTime, m_lerpInCurve);
}

void LightingVolume::OnVolumeExit()
{
    // Whoever left a second time would turn everything round once more, for good.
    if (!m_activated || m_left)
        return;
    m_left = true;
    // Now m_to holds the recorded values, and a share running from 0 to 1 leads back to them.
    std::swap(m_from, m_to);
    std::swap(m_lightsFrom, m_lightsTo);
    std::swap(m_scaleFrom, m_scaleTo);
    if (!IsUnderOtherLight())
        return StartLerp(m_lerpOutTime, m_lerpOutCurve);
    // At its end, the other light brings back the level's air, but lamps only as they are.
    m_lerpTimer = Utils::NoTimerRunning;
    // After the swaps, share 1 means the lamps' recorded values.
    ShowLights(1.0f);
}

void LightingVolume::StartLerp(float seconds, const engine::Curve& curve)
{
    // Timer and length start out equal, which makes the first share 0.
    m_lerpTimer = m_lerpLength = seconds;
    m_lerpCurve = curve;
}

void LightingVolume::OnUpdate()
{
    // Keeps the state of the last update beside the new one, so that the end of the other light is
    // noticed in the very update in which it happens.
    const bool wasHidden = std::exchange(m_isHidden, IsUnderOtherLight());
    // A fade still under way needs no help after another light, as its next step writes the air
    // anyway.
    if (!Utils::IsTimerRunning(m_lerpTimer))
    {
        if (wasHidden && !m_isHidden && m_activated && !m_left)
            Show(1.0f); // the level's air is back, and the player is still inside
        return;
    }
    // The end is shown with exactly 1, whatever value the curve ends on.
    if (Utils::UpdateTimer(m_lerpTimer, engine::Time::Delta()))
        return Show(1.0f);
    // The share of time gone by: with a length of 3 seconds and 0.75 left, it is 2.25 / 3 = 0.75.
    // A curve without keys leaves it linear.
    const float share = (m_lerpLength - m_lerpTimer) / m_lerpLength;
    Show(m_lerpCurve.HasKeys() ? m_lerpCurve.Evaluate(share) : share);
}

void LightingVolume::OnDisable()
{
    // No further update will finish the fade, so it jumps to its end. The exchange stops the timer
    // and tells whether it was running.
    if (Utils::IsTimerRunning(std::exchange(m_lerpTimer, Utils::NoTimerRunning)))
        Show(1.0f);
    // After an exit the two ends are still swapped, and swapping again makes the recorded values
    // the start. If the player was still inside, they already are, and a swap would turn them
    // round.
    if (std::exchange(m_activated, false) && m_left) // the next one to enter goes in again
    {
        std::swap(m_from, m_to);
        std::swap(m_lightsFrom, m_lightsTo);
        std::swap(m_scaleFrom, m_scaleTo);
    }
}

void LightingVolume::Show(float share)
{
    // A curve may overshoot, and this keeps the values between the two ends.
    share = engine::Clamp01(share);
    // Another light holds back only the air and the camera's effects; lamps and background go on
    // with the fade.
    if (!m_isHidden)
        ShowAir(share);
    ShowLights(share);
    if (m_doScaleBackground && m_background)
        m_background->Transform().SetLocalScale(Lerp(m_scaleFrom, m_scaleTo, share));
}

void LightingVolume::ShowAir(float share)
{
    SceneLook& look = engine::Picture::Look();
    for (const auto& [name, place] : Numbers)
        Blend(m_from.*name, m_to.*name, share, [&](float value) { place(look) = value; });
    for (const auto& [name, place] : Colours)
        Blend(m_from.*name, m_to.*name, share, [&](const Colour& value) { place(look) = value; });
    Blend(m_from.HeightFogColour, m_to.HeightFogColour, share, &HeightFog::SetColour);
    if (m_screenOverlay)
        Blend(m_from.CameraScreenOverlayIntensity, m_to.CameraScreenOverlayIntensity, share,
              [&](float value) { m_screenOverlay->SetIntensity(value); });
    if (m_cameraColourGrading)
        Blend(m_from.ColourGradingBlend, m_to.ColourGradingBlend, share,
              [&](float value) { m_cameraColourGrading->SetContribution(value); });
}

void LightingVolume::ShowLights(float share)
{
    for (size_t i = 0; i < m_lights.size(); ++i)
    {
        engine::Light* light = m_lights[i].get();
        // A lamp may have gone since it was found. Its place in the list stays, so the indices of
        // the others still fit.
        if (!light)
            continue;
        const LightValue& from = m_lightsFrom[i];
        const LightValue& to = m_lightsTo[i];
        // Intensity and colour are judged apart: a target that names only an intensity of 2 takes
        // a lamp from 1 to 1.5 at share 0.5 and leaves its colour alone.
        Blend(from.LightIntensity, to.LightIntensity, share, [light](float value) { light->SetIntensity(value); });
        Blend(from.LightColour, to.LightColour, share, [light](const Colour& value) { light->SetColour(value); });
    }
}
