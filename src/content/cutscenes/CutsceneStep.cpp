/*
 * Registers the fields of a cutscene step and of the small records it holds, so that the type
 * builder knows each by name. Beside that it finds the animator controller a step sets for a prop,
 * fills a step from a writer's subtitle line, and tidies the subtitle key. That tidying runs
 * before saving and, through OnAfterLoad, after loading too. SubtitleData is not registered here;
 * its values enter a step through LoadSubtitleInfo.
 */
#include "content/cutscenes/CutsceneStep.h"

#include "base/Text.h"
#include "content/levels/LevelLightingDefinition.h"
#include "engine/animation/AnimatorController.h"
#include "engine/objects/SceneObject.h"
#include "engine/picture/Texture.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

// m_propID is plain text that other records repeat to refer to a prop.
// GetAnimatorControllerOverride matches it exactly, so "Door" and "door" are two different props
// there.
void CutsceneProp::Describe(TypeBuilder<CutsceneProp>& type)
{
    type.Field("m_propID", &CutsceneProp::m_propID)
        .Field("m_prop", &CutsceneProp::m_prop)
        .Field("m_offsetFromPlayer", &CutsceneProp::m_offsetFromPlayer)
        .Field("m_yRotation", &CutsceneProp::m_yRotation)
        .Field("m_attachToPlayer", &CutsceneProp::m_attachToPlayer);
}

void CutscenePropAnim::Describe(TypeBuilder<CutscenePropAnim>& type)
{
    type.Field("m_propID", &CutscenePropAnim::m_propID).Field("m_animName", &CutscenePropAnim::m_animName);
}

void CutscenePropAnimationController::Describe(TypeBuilder<CutscenePropAnimationController>& type)
{
    type.Field("m_propID", &CutscenePropAnimationController::m_propID)
        .Field("m_animController", &CutscenePropAnimationController::m_animController);
}

// The companion is a plain int here, while CutsceneSyncSettings holds a CompanionName; the two
// fields do not share a type.
void CutsceneCompanionAnim::Describe(TypeBuilder<CutsceneCompanionAnim>& type)
{
    type.Field("m_companionID", &CutsceneCompanionAnim::m_companionID)
        .Field("m_animName", &CutsceneCompanionAnim::m_animName);
}

// Fields for both modes are registered whatever Mode says, so a periodic setting can still carry
// Steps, and a scheduled one a Frequency.
void CutsceneSyncSettings::Describe(TypeBuilder<CutsceneSyncSettings>& type)
{
    type.Field("Enabled", &CutsceneSyncSettings::Enabled)
        .Field("Mode", &CutsceneSyncSettings::Mode)
        .Field("Steps", &CutsceneSyncSettings::Steps)
        .Field("Frequency", &CutsceneSyncSettings::Frequency)
        .Field("Duration", &CutsceneSyncSettings::Duration)
        .Field("SyncTarget", &CutsceneSyncSettings::SyncTarget)
        .Field("PropID", &CutsceneSyncSettings::PropID)
        .Field("CompanionID", &CutsceneSyncSettings::CompanionID);
}

// Each name is a string of its own beside the member pointer. Renaming a member forces a change to
// the pointer, but the compiler does not notice when the string no longer agrees. A new member has
// to be added here as well, or the type builder is never told of it.
void CutsceneStep::Describe(TypeBuilder<CutsceneStep>& type)
{
    type.Field("m_stepDuration", &CutsceneStep::m_stepDuration)
        .Field("m_stepEndZ", &CutsceneStep::m_stepEndZ)
        .Field("m_description", &CutsceneStep::m_description)
        .Field("m_playerAnim", &CutsceneStep::m_playerAnim)
        .Field("m_playerAnimatorControllerOverride", &CutsceneStep::m_playerAnimatorControllerOverride)
        .Field("m_sceneLightsOff", &CutsceneStep::m_sceneLightsOff)
        .Field("m_equipUnarmed", &CutsceneStep::m_equipUnarmed)
        .Field("m_useNightvision", &CutsceneStep::m_useNightvision)
        .Field("m_equipRadio", &CutsceneStep::m_equipRadio)
        .Field("m_putAwayWeapon", &CutsceneStep::m_putAwayWeapon)
        .Field("m_putAwayWeaponQuickly", &CutsceneStep::m_putAwayWeaponQuickly)
        .Field("m_physicsEnabled", &CutsceneStep::m_physicsEnabled)
        .Field("m_lookatTargetObjectTag", &CutsceneStep::m_lookatTargetObjectTag)
        .Field("m_lookatLerpCurve", &CutsceneStep::m_lookatLerpCurve)
        .Field("m_lookatLerpTime", &CutsceneStep::m_lookatLerpTime)
        .Field("m_cutsceneMarkObjectTag", &CutsceneStep::m_cutsceneMarkObjectTag)
        .Field("m_cutsceneMarkLerpCurve", &CutsceneStep::m_cutsceneMarkLerpCurve)
        .Field("m_cutsceneMarkLerpTime", &CutsceneStep::m_cutsceneMarkLerpTime)
        .Field("m_lerpSpeedCurve", &CutsceneStep::m_lerpSpeedCurve)
        .Field("m_speedLerpDuration", &CutsceneStep::m_speedLerpDuration)
        .Field("m_propsToSpawn", &CutsceneStep::m_propsToSpawn)
        .Field("m_propsToDespawn", &CutsceneStep::m_propsToDespawn)
        .Field("m_propAnims", &CutsceneStep::m_propAnims)
        .Field("m_animatorControllerOverrides", &CutsceneStep::m_animatorControllerOverrides)
        .Field("m_companionAnims", &CutsceneStep::m_companionAnims)
        .Field("m_audio", &CutsceneStep::m_audio)
        .Field("m_syncSettings", &CutsceneStep::m_syncSettings)
        .Field("m_subtitle", &CutsceneStep::m_subtitle)
        .Field("m_subtitleStartTime", &CutsceneStep::m_subtitleStartTime)
        .Field("m_subtitleDuration", &CutsceneStep::m_subtitleDuration)
        .Field("m_turnOnSkipButton", &CutsceneStep::m_turnOnSkipButton)
        .Field("m_screenFadeDuration", &CutsceneStep::m_screenFadeDuration)
        .Field("m_screenFadeCurve", &CutsceneStep::m_screenFadeCurve)
        .Field("m_forceFollowCutsceneLocator", &CutsceneStep::m_forceFollowCutsceneLocator)
        .Field("m_cameraFovChange", &CutsceneStep::m_cameraFovChange)
        .Field("m_cameraFovCurve", &CutsceneStep::m_cameraFovCurve)
        .Field("m_cameraFarClipDistance", &CutsceneStep::m_cameraFarClipDistance)
        .Field("m_cameraFarClipLerpTime", &CutsceneStep::m_cameraFarClipLerpTime)
        .Field("m_mood", &CutsceneStep::m_mood)
        .Field("m_animTrigger", &CutsceneStep::m_animTrigger)
        .Field("m_levelLightingDefOverride", &CutsceneStep::m_levelLightingDefOverride)
        .Field("m_playerCameraAnimationTrigger", &CutsceneStep::m_playerCameraAnimationTrigger)
        .Field("m_lightningEffectSetting", &CutsceneStep::m_lightningEffectSetting)
        .Field("m_vodededavoOverrideEnabled", &CutsceneStep::m_vodededavoOverrideEnabled)
        .Field("m_vodededavoTransitionTime", &CutsceneStep::m_vodededavoTransitionTime)
        .Field("m_vodededavoLUTOverride", &CutsceneStep::m_vodededavoLUTOverride)
        .Field("m_vodededavoContribution", &CutsceneStep::m_vodededavoContribution)
        .Field("m_shadowDistance", &CutsceneStep::m_shadowDistance)
        .Field("m_shadowDistanceLerpTime", &CutsceneStep::m_shadowDistanceLerpTime);
}

engine::AnimatorController* CutsceneStep::GetAnimatorControllerOverride(std::string_view propID) const
{
    // A linear search in list order, so with two entries for one prop the later one is never
    // reached.
    const auto found =
        std::ranges::find(m_animatorControllerOverrides, propID, &CutscenePropAnimationController::m_propID);
    // Null has two meanings: no entry names this prop, or the entry is there but its controller is
    // unset. Callers cannot tell them apart from the result.
    return found != m_animatorControllerOverrides.end() ? found->m_animController.get() : nullptr;
}

// Overwrites only the fields set below. Props, camera, fades and the rest keep what the step had,
// so a step that is used again carries them along.
void CutsceneStep::LoadSubtitleInfo(const SubtitleData& subtitle)
{
    m_subtitle = subtitle.Id;
    m_description = subtitle.Description;
    m_audio = subtitle.Audio;
    // Copied unchecked, so the default of -1 in SubtitleData arrives here as a negative start
    // time.
    m_subtitleStartTime = subtitle.StartTime;
    m_subtitleDuration = subtitle.Duration;
    // The step lasts exactly as long as its words. A line left at the default duration gives a
    // step of 0.2 seconds, and any earlier step length is lost.
    m_stepDuration = subtitle.Duration;
    // Sets a definite mood, not DontSet, so a mood chosen for this step before is replaced.
    m_mood = Mood::Normal;
}

// Running it again changes nothing more, which lets loading and saving share it. LoadSubtitleInfo
// does not trim, so a key taken from there keeps its blanks until this runs.
void CutsceneStep::OnBeforeSave()
{
    // Blanks around a key would make it a different key, and one at the end would hide an ending
    // such as "_J". The explicit std::string builds a separate copy before the assignment, so
    // m_subtitle is not overwritten while its own characters are being read.
    m_subtitle = std::string(base::Trim(m_subtitle));
}
