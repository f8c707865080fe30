/*
 * Plays a track step by step and decides how long a step lasts. A step sets up world, weapon and
 * animations, then props, speed, sound and subtitle, then starts the glides of view, screen and
 * position, and only then waits: for the clock, for the player to reach a z, or for the sounds to
 * end. Tracks run side by side on the same manager fields, so subtitles, physics and lights are
 * touched only by tracks flagged for them. m_currentCutscene must be set before a step equips a
 * radio or fires a numbered trigger.
 */
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "graphics/camera/CameraEffectManager.h"
#include "graphics/weather/Lightning.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/cutscenes/RadioWeapons.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/models/WeaponModelCache.h"

#include <algorithm>
#include <array>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using CutsceneScreen::Player;
using engine::SceneObject;

namespace
{

constexpr std::string_view CutsceneCameraTag = "CutsceneCameraAttach";

/// In the order of CutsceneCharacter.
constexpr std::array Radios{
    Constants::RadioWeaponName,
    Constants::RadioWeaponGarciaName,
    Constants::RadioWeaponBenName,
    Constants::RadioWeaponRookieName,
    Constants::RadioWeaponHectorName,
    Constants::RadioWeaponKaylaName,
    Constants::RadioWeaponIssacName,
    Constants::RadioWeaponFrostyZorozName,
    Constants::RadioWeaponWetZorozName,
    Constants::RadioWeaponMasonName,
    Constants::RadioWeaponKathyName,
    Constants::RadioWeaponKathyInfection1Name,
    Constants::RadioWeaponKathyInfection2Name,
    Constants::RadioWeaponKathyInfection3Name,
    Constants::RadioWeaponKathyInfection4Name,
};

PlayerAnimation& Hands()
{
    return *GameContext::Instance()->PlayerAnimation;
}

// Exactly one of the four parameters ends up true, so an earlier mood is cleared without being
// remembered. The parameter names are the enumerator names as text, so renaming an enumerator
// breaks the link to the animator.
void SetMood(Mood mood)
{
    if (mood == Mood::DontSet)
        return;
    for (const Mood each : {Mood::Normal, Mood::Tense, Mood::Traumatised, Mood::Shiver})
        Hands().SetParameter(base::EnumToText(each), each == mood);
}

void SetNightVision(CutsceneStep::CutsceneNightvisionMode mode)
{
    // UseWeaponPresence leaves night vision as it is; of the other modes only ForceOn switches it
    // on.
    if (mode != CutsceneStep::CutsceneNightvisionMode::UseWeaponPresence)
        GameContext::Instance()->PlayerCamera->SetNightVisionOn(mode == CutsceneStep::CutsceneNightvisionMode::ForceOn);
}

void PutAwayWeapons(const CutsceneStep& step)
{
    // The slow way wins if a step asks for both.
    if (step.m_putAwayWeapon)
        Hands().SetTriggers("Stop", true, 1.0f);
    else if (step.m_putAwayWeaponQuickly)
        GameContext::Instance()->PlayerAttack->HolsterCurrentWeapon();
}

} // namespace

// The track is held by pointer across the waits, so the definition it belongs to must stay loaded
// until the routine ends or is stopped.
engine::Routine CutsceneManager::PlayCutsceneTrack(const CutsceneTrack* track, size_t trackIndex, CutsceneType type)
{
    for (size_t i = 0; i < track->m_cutsceneSteps.size(); ++i)
        co_await PlayCutsceneStep(track, trackIndex, i, type);
}

float CutsceneManager::StepDuration(const CutsceneTrack& track, size_t stepIndex) const
{
    const CutsceneStep& step = track.m_cutsceneSteps[stepIndex];
    if (stepIndex + 1 == track.m_cutsceneSteps.size())
        return step.m_stepDuration;
    const float next = track.m_cutsceneSteps[stepIndex + 1].m_subtitleStartTime;
    // Without a start time on the next step, this step's own duration counts.
    if (next <= 0.0f)
        return step.m_stepDuration;
    // The gap between two subtitle times replaces the step's own duration: from 2 to 5.5 it lasts
    // 3.5 seconds. A step without a start time counts from the moment it began on the subtitle
    // clock, so one begun at 4 lasts 1.5.
    return next - (step.m_subtitleStartTime >= 0.0f ? step.m_subtitleStartTime : m_currentSubtitleStepStartTime);
}

engine::Routine CutsceneManager::PlayCutsceneStep(const CutsceneTrack* track, size_t trackIndex, size_t stepIndex,
                                                  CutsceneType type)
{
    const CutsceneStep& step = track->m_cutsceneSteps[stepIndex];
    if (track->m_subtitlesTrack)
    {
        // The clock starts with the first step that has a subtitle time. Later steps find it
        // running and must not set it back, as the start times count from that one zero.
        if (step.m_subtitleStartTime >= 0.0f && !Utils::IsTimerRunning(m_cutsceneTimer))
            m_cutsceneTimer = 0.0f;
        // Must come before StepDuration, which falls back on this value when the step has no start
        // time.
        m_currentSubtitleStepStartTime = m_cutsceneTimer;
        m_currentSubtitleDuration = step.m_subtitleDuration;
    }
    const float stepDuration = StepDuration(*track, stepIndex);

    ApplyToWorld(*track, step);
    ApplyToPlayer(step);
    // Only the very first step of the opening does this, and only without a mark; with one,
    // MovePlayerToMark decides the position.
    if (type == CutsceneType::Intro && trackIndex == 0 && stepIndex == 0 && step.m_cutsceneMarkObjectTag.empty())
        PlacePlayerAtStart();
    // Spawning comes before the animations, so that these can address a prop of the same step, and
    // before the searches by tag for look-at and mark.
    m_props.Spawn(step, *Player().GetObject());
    m_props.Despawn(step.m_propsToDespawn);
    m_props.Play(step.m_propAnims);
    LerpSpeed(step);
    // Comes before the wait is chosen, so that the step's own sound is in m_currentAudioEvents by
    // then.
    PlayAudio(step.m_audio);
    if (track->m_subtitlesTrack)
        SetSubtitles(step.m_subtitle);
    const engine::Ref<SceneObject> lookedAt = StartLookat(step);
    LerpCameraFOV(step, stepDuration);
    UpdateScreenFade(step);
    MovePlayerToMark(step);
    UpdateShadowDistance(step.m_shadowDistance, step.m_shadowDistanceLerpTime);
    UpdateCameraFarClip(step.m_cameraFarClipDistance, step.m_cameraFarClipLerpTime);

    const bool isLast = stepIndex + 1 == track->m_cutsceneSteps.size();
    // The order is the priority: the clock first, then the player's z, then the sounds. The list
    // of sounds is shared, so that wait also covers those of other tracks and earlier steps. If
    // none applies the step ends without waiting, and its look-at target is the one kept in view.
    if (stepDuration > 0.0f && track->m_subtitlesTrack && !isLast)
        co_await WaitForNextLine(&track->m_cutsceneSteps[stepIndex + 1], stepDuration);
    else if (stepDuration > 0.0f)
        co_await engine::Seconds(stepDuration);
    else if (const float endZ = step.m_stepEndZ; endZ > 0.0f)
        co_await engine::Until([endZ] { return Player().Transform().Position().z >= endZ; });
    else if (!m_currentAudioEvents.empty())
        co_await engine::Until([this] { return m_currentAudioEvents.empty(); });
    else if (lookedAt)
        m_lookatTarget = lookedAt;
}

/// The radio is raised a moment before its holder speaks.
engine::Routine CutsceneManager::WaitForNextLine(const CutsceneStep* next, float stepDuration)
{
    float leadTime = 0.0f;
    // The mood of the coming step picks the entry; a mood beyond the list takes the last one, and
    // an empty list gives no lead.
    if (const auto& times = m_zorozTalkingRadioLeadTime; !times.empty())
        leadTime = times[std::min(times.size() - 1, static_cast<size_t>(next->m_mood))];
    // Both waits together last stepDuration. With 3 seconds and a lead of 0.5 they are 2.5 and
    // 0.5; with 0.3 seconds and the same lead the first is left out and the second is 0.3.
    if (stepDuration > leadTime)
        co_await engine::Seconds(stepDuration - leadTime);
    if (next->m_subtitle.ends_with("_J"))
        Hands().SetParameter("Talk", true);
    co_await engine::Seconds(std::min(stepDuration, leadTime));
}

void CutsceneManager::ApplyToWorld(const CutsceneTrack& track, const CutsceneStep& step)
{
    const auto game = GameContext::Instance();
    // Each step carries a value for this, so without the flag on the track, tracks playing
    // together would undo each other's setting.
    if (track.m_physicsTrack)
        Player().GetComponent<engine::CharacterCapsule>()->SetEnabled(step.m_physicsEnabled);
    if (step.m_turnOnSkipButton)
        game->HUD->IntroSkipButton()->SetActive(true);
    if (track.m_lightsTrack)
        SceneLightsOff(step.m_sceneLightsOff);
    if (const LevelLightingDefinition* light = step.m_levelLightingDefOverride.get())
    {
        game->WorldManager->RefreshLighting(light);
        // LevelDefined leaves the present ambient sound alone, even though the lighting changes.
        if (game->InGameAudio && light->m_ambientAudio != LevelLightingDefinition::AmbientAudio::LevelDefined)
            game->InGameAudio->SetEnvironmentAtmos(*light);
    }
    const auto* eyes = game->PlayerCamera->CameraEffectManager();
    if (eyes && !step.m_playerCameraAnimationTrigger.empty())
        eyes->SetAnimationTrigger(step.m_playerCameraAnimationTrigger);
}

void CutsceneManager::ApplyToPlayer(const CutsceneStep& step)
{
    // Comes first so that mood and triggers are set once the new weapon and its controller are in
    // place.
    ChangeWeaponsIfNeeded(step);
    SetMood(step.m_mood);
    if (step.m_lightningEffectSetting != LightningSetting::DontSet)
        Lightning::Running = step.m_lightningEffectSetting == LightningSetting::Running;
    if (step.m_vodededavoOverrideEnabled)
        SetColourGradingOverride(step.m_vodededavoLUTOverride.get(), step.m_vodededavoContribution,
                                 step.m_vodededavoTransitionTime);
    PutAwayWeapons(step);
    PlayPlayerAnimations(step);
    // Started before PlayAudio posts the sound, which works because the routine waits before each
    // seek. A step without a sound of its own leaves an earlier sync running.
    if (step.m_syncSettings.Enabled && !step.m_audio.empty())
        Restart(m_syncAudioCoroutine, CoUpdateAudioTime(step.m_audio, step.m_syncSettings));
}

void CutsceneManager::ChangeWeaponsIfNeeded(const CutsceneStep& step)
{
    const auto game = GameContext::Instance();
    std::string_view cameraTag;
    if (step.m_equipRadio)
    {
        // The character's number is the index into Radios, so a new character needs its entry at
        // the same place. A number beyond the table equips nothing, but the steps after this block
        // still apply.
        if (const auto who = static_cast<size_t>(m_currentCutscene->m_cutsceneCharacter); who < Radios.size())
        {
            // Only the usual one is made ready with the level.
            if (const WeaponDefinition* radio = Utils::GetWeaponDefinitionFromName(std::string(Radios[who])))
                game->PlayerAttack->WeaponModelCache()->AddToCache(*radio);
            game->PlayerAttack->EquipWeapon(Radios[who], true);
        }
        Player().SetHorizontalMovementEnabled(false);
        cameraTag = CutsceneCameraTag;
    }
    else if (step.m_equipUnarmed)
    {
        game->PlayerAttack->EquipWeapon(Constants::UnarmedWeaponName, true);
        cameraTag = step.m_forceFollowCutsceneLocator ? CutsceneCameraTag : Constants::TagLocatorCameraAttach;
    }
    // A step that equips neither radio nor bare hands leaves the tag empty, and the mirror keeps
    // the locator it has.
    if (m_cameraMirror && !cameraTag.empty())
        m_cameraMirror->SetLocatorTag(cameraTag);
    SetNightVision(step.m_useNightvision);

    // Read after equipping, so that the override below goes to the new weapon's model.
    const WeaponBehaviour* weapon = game->PlayerAttack->EquippedWeapon();
    SceneObject* model = weapon ? weapon->WeaponModel.get() : nullptr;
    auto* animator = Hands().WeaponAnimator();
    // A model is listed once, with the controller it had before its first override. Listing it
    // again would store an override as the original, so later overrides for a listed model end
    // here.
    if (!step.m_playerAnimatorControllerOverride || !model || !animator ||
        std::ranges::any_of(m_weaponAnimators, [model](const auto& entry) { return entry.first == model; }))
        return;
    m_weaponAnimators.emplace_back(model, animator->Controller());
    animator->SetController(step.m_playerAnimatorControllerOverride.get());
}

void CutsceneManager::PlayPlayerAnimations(const CutsceneStep& step) const
{
    constexpr float OwnSpeed = -1.0f;
    if (!step.m_playerAnim.empty())
        Hands().SetTriggers(step.m_playerAnim, false, OwnSpeed);
    // Numbers of 0 or less mean no trigger. The same number can stand for different triggers, as
    // the character is part of the lookup; it may fire in addition to the named one above.
    if (step.m_animTrigger > 0)
        Hands().SetTriggers(
            CutsceneDefinition::GetAnimTriggerValue(m_currentCutscene->m_cutsceneCharacter, step.m_animTrigger), false,
            OwnSpeed);
}

void CutsceneManager::PlacePlayerAtStart() const
{
    m_playerModels->Transform().SetRotation(engine::Quaternion::Identity());
    // Without such an object the player stays in place and only the models are turned.
    if (const SceneObject* start = engine::FindByTag("PlayerSpawnPos"))
        Player().Transform().SetPosition(start->Transform().Position());
}

void CutsceneManager::LerpSpeed(const CutsceneStep& step)
{
    // A negative duration leaves the speed alone, and the avoidance setting of an earlier step
    // with it.
    if (step.m_speedLerpDuration < 0.0f)
        return;
    Player().ApplySpeedMultiplierLerpCurve(&step.m_lerpSpeedCurve, step.m_speedLerpDuration);
    // What counts is where the curve ends: at 0 the player comes to a stop and avoidance goes off,
    // at 0.5 it stays on.
    m_localAvoidanceEnabled = step.m_lerpSpeedCurve.Evaluate(1.0f) > 0.0f;
}

void CutsceneManager::PlayAudio(const std::string& id)
{
    if (id.empty())
        return;
    const std::string event = std::string(Audio::CutsceneAudioPrefab) + id;
    // An unknown event must not enter the list: PlayCutsceneStep waits until the list is empty,
    // and a sound that never plays could not end.
    if (!Audio::DoesEventExist(event))
    {
        Log::Error(LogID::CORE(), "Cutscene trying to play audio that doesn't exist: {0}", event);
        return;
    }
    m_currentAudioEvents.push_back(event);
    Audio::PlaySoundEvent(event, Player().GetObject());
}

SceneObject* CutsceneManager::StartLookat(const CutsceneStep& step)
{
    const std::string& tag = step.m_lookatTargetObjectTag;
    SceneObject* target = tag.empty() ? nullptr : engine::FindByTag(tag);
    // A step without a tag also releases the target kept from before. With a lerp time it still
    // starts the glide, with no target, so the models turn ahead again.
    if (tag.empty())
        m_lookatTarget = nullptr;
    else if (!target)
        Log::Error(LogID::CORE(), "Couldn't find cutscene lookat target game object with tag: {0}", tag);
    if (step.m_lookatLerpTime > 0.0f)
        Restart(m_lerpToLookatCoroutine, LerpToLookat(target, step.m_lookatLerpCurve, step.m_lookatLerpTime));
    return target;
}
