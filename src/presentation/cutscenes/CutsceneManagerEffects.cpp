/*
 * Carries out what a cutscene step asks of the screen, camera, shadows, player position, sound
 * position and lights. Changes that take time run as routines writing a new value per frame while
 * the calling step goes on. Restart stops the routine whose handle the manager holds before it
 * starts the next of that kind, so a new step takes over from an earlier glide. Negative distances
 * lead back to the m_previous fields, which must hold the old values by then. Curves, strings and
 * settings go to the routines by value, because the routines outlive the call that starts them.
 */
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Picture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "graphics/quality/DeviceQualityManager.h"
#include "graphics/quality/QualitySettingDisabler.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/sound/Audio.h"
#include "ui/hud/UIHUD.h"

#include <algorithm>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using CutsceneScreen::Display;
using CutsceneScreen::Player;
using engine::Camera;
using engine::Curve;
using engine::Picture;
using engine::Ref;
using engine::Routine;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

Camera& Eyes()
{
    return *GameContext::Instance()->PlayerCamera->Camera();
}

// Stops at exactly 0, so that the share 1 - left / duration ends at exactly 1 and a curve is read
// at its very end. With 0.01 seconds left and a frame of 0.016 the result is 0, not -0.006.
void CountDown(float& left)
{
    left = std::max(left - Time::Delta(), 0.0f);
}

/// The whole of which this is a part. In a cluster of props each counts by itself.
const SceneObject& PropOf(const SceneObject& part)
{
    // Climbs until the parent is the pool. With a wheel in a car in the pool, a hit on the wheel
    // gives the car; if the car were tagged as a cluster, the wheel itself would be returned. With
    // no pool above, the part stands for itself.
    for (const SceneObject* prop = &part; prop->Parent(); prop = prop->Parent())
        if (prop->Parent()->HasTag(Constants::TagPropPool))
            return prop->HasTag(Constants::TagPropCluster) ? part : *prop;
    return part;
}

// True when the object needs a higher quality than the current one; an equal one is enough.
// SceneLightsOff passes over such objects, or switching the lights back on would also show what
// the quality setting leaves out.
bool IsLeftOutByQuality(const SceneObject& object)
{
    const auto* disabler = object.GetComponent<QualitySettingDisabler>();
    return disabler && disabler->ActiveAtQualitySetting() > DeviceQualityManager::CurrentQuality();
}

} // namespace

void CutsceneManager::Restart(engine::RoutineHandle& running, Routine routine)
{
    // The old routine goes first, since two of a kind would both write the same value. Keeping the
    // new handle lets the next call stop this one.
    StopRoutine(running);
    running = StartRoutine(std::move(routine));
}

// The screen

Routine CutsceneManager::BlackBarsCoroutine(bool show)
{
    // Needed for hiding too: the bars shrink in view and are switched off only after the loop.
    CutsceneScreen::ShowBars(true);
    for (float left = m_blackBarScaleLength; Utils::IsTimerRunning(left); co_await engine::EndOfFrame())
    {
        // On the frame the timer runs out the share is 1 outright, not worked out from the timer.
        // With 2 seconds in all and 0.5 left it is 0.75, a height of 0.75 when showing and 0.25
        // when hiding.
        const float gone = Utils::UpdateTimer(left, Time::UnscaledDelta()) ? 1.0f : 1.0f - left / m_blackBarScaleLength;
        CutsceneScreen::SetBarHeight(show ? gone : 1.0f - gone);
    }
    if (!show)
        CutsceneScreen::ShowBars(false);
}

Routine CutsceneManager::FadeHUD(float duration, float startAlpha, float endAlpha)
{
    engine::SpriteImage* screen = Display().BlackScreen();
    screen->SetEnabled(true);
    co_await CutsceneScreen::FadeHUD(duration, startAlpha, endAlpha);
    // Switched off whatever endAlpha is, unlike in the version with a curve, which leaves the
    // image on.
    screen->SetEnabled(false);
}

void CutsceneManager::UpdateScreenFade(const CutsceneStep& step)
{
    // At -1 or less the step leaves the screen alone, and a fade already running goes on.
    if (step.m_screenFadeDuration > -1.0f)
        Restart(m_fadeCoroutine, FadeHUD(step.m_screenFadeDuration, step.m_screenFadeCurve));
}

/// The screen stays as dark as the curve ends.
Routine CutsceneManager::FadeHUD(float duration, Curve alphaCurve)
{
    Display().BlackScreen()->SetEnabled(true);
    for (float left = duration; left > 0.0f; co_await engine::NextFrame())
    {
        CountDown(left);
        const float alpha = alphaCurve.Evaluate(1.0f - left / duration);
        CutsceneScreen::SetDarkness(alpha);
        Log::Info(LogID::CORE(), "{0}", alpha);
    }
}

// The camera

void CutsceneManager::LerpCameraFOV(const CutsceneStep& step, float stepDuration)
{
    using Setting = CutsceneStep::CutsceneCameraSetting;
    if (step.m_cameraFovChange != Setting::None)
        Restart(m_lerpCameraFOV, CoLerpCameraFOV(step.m_cameraFovCurve,
                                                 step.m_cameraFovChange == Setting::LerpFromCurrent, stepDuration));
}

Routine CutsceneManager::CoLerpCameraFOV(Curve curve, bool startWithCurrent, float lerpTime)
{
    // Shifts the whole curve to begin at the present angle. At 70 degrees, a curve from 60 to 40
    // gets an offset of 10 and leads from 70 to 50; without the setting it leads from 60 to 40.
    const float offset = startWithCurrent ? Eyes().FieldOfView() - curve.Evaluate(0.0f) : 0.0f;
    for (float left = lerpTime; left > 0.0f; co_await engine::EndOfFrame())
    {
        CountDown(left);
        Eyes().SetFieldOfView(offset + curve.Evaluate(1.0f - left / lerpTime));
    }
}

void CutsceneManager::UpdateCameraFarClip(float farClip, float lerpTime)
{
    // A negative distance with a time of 0 or more leads back to m_previousCameraFarClip. A
    // distance above 0 with a negative time is a jump.
    if (farClip <= 0.0f && lerpTime < 0.0f)
        return;
    // Done before a jump as well, because a running glide would overwrite the new distance on its
    // next frame.
    StopRoutine(m_lerpCameraFarClip);
    if (farClip < 0.0f)
        farClip = m_previousCameraFarClip;
    if (lerpTime <= 0.0f)
        Eyes().SetFarPlane(farClip);
    else
        m_lerpCameraFarClip = StartRoutine(CoLerpCameraFarClip(farClip, lerpTime));
}

Routine CutsceneManager::CoLerpCameraFarClip(float farClip, float duration)
{
    // Read when the routine starts, so a glide that replaces another goes on from where that one
    // got to.
    const float start = Eyes().FarPlane();
    for (float passed = 0.0f; passed < duration; co_await engine::NextFrame())
    {
        passed = std::min(passed + Time::Delta(), duration);
        Eyes().SetFarPlane(std::lerp(start, farClip, passed / duration));
    }
}

void CutsceneManager::UpdateShadowDistance(float distance, float lerpTime)
{
    // One value of 0 or more is enough to ask for a change: -1 with 2 seconds brings the old
    // distance back over 2 seconds, -1 with -1 does nothing.
    if (distance >= 0.0f || lerpTime >= 0.0f)
        Restart(m_lerpShadowDistanceCoroutine, SetShadowDistanceCoroutine(distance, lerpTime));
}

Routine CutsceneManager::SetShadowDistanceCoroutine(float distance, float duration)
{
    if (distance < 0.0f)
        distance = m_previousShadowDistance;
    if (duration <= 0.0f)
        Picture::Quality().shadowDistance = distance;
    const float start = Picture::Quality().shadowDistance;
    for (float passed = 0.0f; passed < duration; co_await engine::NextFrame())
    {
        // Capped so that the last pass sets the goal exactly. From 40 to 100 in 2 seconds, half a
        // second gives a share of 0.25 and a distance of 55.
        passed = std::min(passed + Time::Delta(), duration);
        Picture::Quality().shadowDistance = std::lerp(start, distance, passed / duration);
    }
}

/// Each frame after the player has moved, which turns the models as well. Without a target they look ahead again.
Routine CutsceneManager::LerpToLookat(Ref<SceneObject> target, Curve curve, float lerpTime)
{
    // Drops the target an earlier step left to be kept in view; PlayCutsceneStep may set a new
    // one.
    m_lookatTarget = nullptr;
    engine::Transform& models = m_playerModels->Transform();
    const engine::Quaternion start = models.Rotation();
    engine::Quaternion goal;
    for (float left = lerpTime; left > 0.0f; co_await engine::NextFrame())
    {
        CountDown(left);
        // Worked out anew on each pass, since player and target may both move. If the target is
        // gone midway, the last goal stays.
        if (target)
            goal = engine::Quaternion::LookRotation(target->Transform().Position() - Player().Transform().Position());
        models.SetLocalRotation(engine::Lerp(start, goal, curve.Evaluate(1.0f - left / lerpTime)));
    }
}

// The player

void CutsceneManager::MovePlayerToMark(const CutsceneStep& step)
{
    const std::string& tag = step.m_cutsceneMarkObjectTag;
    if (tag.empty())
        return;
    SceneObject* mark = engine::FindByTag(tag);
    if (!mark)
        Log::Error(LogID::CORE(), "Couldn't find cutscene mark target game object with tag: {0}", tag);
    Restart(m_moveToCutsceneMarkCoroutine,
            CoMoveToCutsceneMark(mark, step.m_cutsceneMarkLerpCurve, step.m_cutsceneMarkLerpTime));
}

Routine CutsceneManager::CoMoveToCutsceneMark(Ref<SceneObject> target, Curve curve, float lerpTime)
{
    engine::Transform& player = Player().Transform();
    const Vector3 start = player.Position();
    // Read once, so a mark that moves is not followed. Without a mark the goal is the start, which
    // holds the player in place for the lerp time.
    const Vector3 goal = target ? target->Transform().Position() : start;
    if (lerpTime <= 0.0f)
        player.SetPosition(goal);
    for (float left = lerpTime; left > 0.0f; co_await engine::EndOfFrame())
    {
        CountDown(left);
        // Clamped so that a curve that overshoots cannot carry the player past the mark. From z 10
        // to z 30, a value of 0.25 gives z 15 and 1.2 gives z 30.
        const float share = std::clamp(curve.Evaluate(1.0f - left / lerpTime), 0.0f, 1.0f);
        player.SetPosition(start + (goal - start) * share);
    }
}

Routine CutsceneManager::LocalAvoidanceCoroutine()
{
    float steering = 0.0f;
    float sideOfProp = 0.0f;
    for (;; co_await engine::NextFrame())
    {
        if (!m_localAvoidanceEnabled)
        {
            // LerpSpeed turns avoidance off when a speed curve ends at a standstill. Clearing both
            // values makes the steering build up from nothing once it is on again.
            steering = sideOfProp = 0.0f;
            continue;
        }
        const Vector3 player = Player().Transform().Position();
        const auto hit = engine::Physics::CastSphere(player, m_avoidSphereRadius, Transform().Forward(),
                                                     m_avoidSphereCastZDistance, m_avoidanceLayerMask);
        // Judged by the position of the whole prop, not of the part that was hit. The side is kept
        // when nothing is ahead any more, so the steering fades out in the same direction.
        if (hit)
            sideOfProp = PropOf(*hit->Object()).Transform().Position().x >= player.x ? 1.0f : -1.0f;
        // Grows while something is ahead and fades when the way is free. With a rate of 1 and a
        // maximum of 0.5, full strength takes half a second.
        steering += (hit ? m_xMoveAmountAcceleration : -m_xMoveAmountDecceleration) * Time::Delta();
        steering = std::clamp(steering, 0.0f, m_xMoveAmountMax);
        // The sign leads away from the prop: one at a greater x than the player has side 1 and
        // gives a negative input.
        GameContext::Instance()->PlayerMovement->SetHorizontalInputOverride(-sideOfProp * steering);
    }
}

// Sound, light and colours

engine::Animator* CutsceneManager::FindSyncTarget(const CutsceneSyncSettings& settings) const
{
    using Target = CutsceneSyncSettings::SyncTargetType;
    const auto game = GameContext::Instance();
    switch (settings.SyncTarget)
    {
    case Target::Prop:
        if (const SceneObject* prop = m_props.Find(settings.PropID))
            return prop->GetComponentInChildren<engine::Animator>();
        Log::Error(LogID::CORE(), "No prop is found by ID \"{0}\", audio sync cancelled", settings.PropID);
        return nullptr;
    case Target::Companion:
        for (const auto& object : game->WorldManager->m_levelCompanions)
        {
            const auto* companion = object ? object->GetComponentInChildren<CompanionBehaviour>() : nullptr;
            if (companion && companion->Definition() && companion->Definition()->m_id == settings.CompanionID)
                return object->GetComponentInChildren<engine::Animator>();
        }
        Log::Error(LogID::CORE(), "No companion is found by ID \"{0}\", audio sync cancelled",
                   base::EnumToText(settings.CompanionID));
        return nullptr;
    default:
        return game->PlayerAnimation->WeaponAnimator();
    }
}

Routine CutsceneManager::CoUpdateAudioTime(std::string soundId, CutsceneSyncSettings settings)
{
    const Ref<engine::Animator> animator = FindSyncTarget(settings);
    const std::string event = std::string(Audio::CutsceneAudioPrefab) + soundId;
    const auto sync = [&] {
        if (!animator)
            return;
        // A state of length 8 at 0.25 seeks to 2. The event name and the player object are the
        // same as in PlayAudio, so the seek reaches the sound started there.
        const engine::AnimatorState state = animator->CurrentState();
        engine::Sound::Post(event, engine::SoundAction::Seek, Player().GetObject(),
                            state.normalisedTime * state.length);
    };
    if (!animator)
        co_return;
    if (settings.Mode == CutsceneSyncSettings::SyncMode::Scheduled)
    {
        // The entries are gaps, not moments: 1, 2 and 2 sync after about 1, 3 and 5 seconds.
        for (const float wait : settings.Steps)
        {
            if (!m_isPlaying)
                co_return;
            co_await engine::Seconds(wait);
            sync();
        }
        co_return;
    }
    const float start = Time::Level();
    // With no duration it goes on until the cutscene is over. The limit is tested before the wait,
    // so a duration of 5 with a frequency of 2 syncs at about 2, 4 and 6 seconds.
    while (m_isPlaying && (settings.Duration <= 0.0f || Time::Level() < start + settings.Duration))
    {
        co_await engine::Seconds(settings.Frequency);
        sync();
    }
}

void CutsceneManager::SceneLightsOff(bool off)
{
    for (engine::Light* light : Player().GetObject()->GetComponentsInChildren<engine::Light>())
        light->SetEnabled(!off);
    SceneObject* lights = nullptr;
    for (SceneObject* child : Player().GetObject()->Children())
        if (child->Name().starts_with("Lights_"))
            lights = child;
    if (!lights)
        return;
    // Inactive objects are included because this loop itself deactivates them; they must be found
    // again to be switched back on.
    for (engine::ParticleSystem* particles :
         lights->GetComponentsInChildren<engine::ParticleSystem>(engine::Inactive::Include))
        if (SceneObject& object = *particles->GetObject(); !IsLeftOutByQuality(object))
            object.SetActive(!off);
}

void CutsceneManager::SetColourGradingOverride(engine::Texture* lookup, float contribution, float seconds)
{
    const Camera* camera = Camera::Main();
    auto* colours = camera ? camera->GetComponent<engine::ColourGrading>() : nullptr;
    if (!colours)
        return;
    // No lookup texture means the way back, over the same number of seconds.
    if (lookup)
        colours->Override(lookup, contribution, seconds);
    else
        colours->EndOverride(seconds);
}
