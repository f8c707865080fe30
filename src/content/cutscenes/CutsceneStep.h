#pragma once

#include "base/Enum.h"
#include "content/companions/CompanionName.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{
class AnimatorController;
class SceneObject;
class Texture;
} // namespace engine
class LevelLightingDefinition;

/// How somebody feels, as their arms show it.
enum class Mood : int32_t
{
    DontSet,
    Normal,
    Tense,
    Traumatised,
    Shiver,
    NumMoods,
};
ENUM_NAMES(Mood, DontSet, Normal, Tense, Traumatised, Shiver, NumMoods)

enum class LightningSetting : int32_t
{
    DontSet,
    Running,
    Off,
};
ENUM_NAMES(LightningSetting, DontSet, Running, Off)

/// A thing that a cutscene brings along.
struct CutsceneProp
{
    ENGINE_RECORD(CutsceneProp)

    std::string m_propID; // without one nobody can name it later
    engine::Ref<engine::SceneObject> m_prop;
    engine::Vector3 m_offsetFromPlayer;
    float m_yRotation = 0.0f; // degrees
    bool m_attachToPlayer = false;
};

struct CutscenePropAnim
{
    ENGINE_RECORD(CutscenePropAnim)

    std::string m_propID;
    std::string m_animName; // a clip, or a trigger of its animator
};

struct CutscenePropAnimationController
{
    ENGINE_RECORD(CutscenePropAnimationController)

    std::string m_propID;
    engine::Ref<engine::AnimatorController> m_animController;
};

struct CutsceneCompanionAnim
{
    ENGINE_RECORD(CutsceneCompanionAnim)

    int m_companionID = 0;
    std::string m_animName;
};

/// Keeps a sound in time with what somebody does to it.
struct CutsceneSyncSettings
{
    ENGINE_RECORD(CutsceneSyncSettings)

    enum class SyncMode : int32_t
    {
        Periodic,
        Scheduled,
    };
    ENUM_NAMES_IN_CLASS(SyncMode, Periodic, Scheduled)

    enum class SyncTargetType : int32_t
    {
        Player,
        Prop,
        Companion,
    };
    ENUM_NAMES_IN_CLASS(SyncTargetType, Player, Prop, Companion)

    bool Enabled = false;
    SyncMode Mode = SyncMode::Periodic;
    std::vector<float> Steps; // when scheduled: seconds to wait before each
    float Frequency = 0.0f;   // when periodic: seconds between two
    float Duration = 0.0f;    // when periodic: seconds; 0 is until the cutscene ends
    SyncTargetType SyncTarget = SyncTargetType::Player;
    std::string PropID;
    CompanionName CompanionID = CompanionName::None;
};

/// A line as writers keep it in their lists.
struct SubtitleData
{
    std::string Id;
    std::string Description;
    std::string Audio;
    float StartTime = -1.0f; // seconds
    float Duration = 0.2f;   // seconds
};

/// One moment of a cutscene: all that changes when it begins, and how long it lasts. Times are in seconds; a negative
/// one leaves things as they are.
struct CutsceneStep
{
    ENGINE_RECORD(CutsceneStep)

    enum class CutsceneCameraSetting : int32_t
    {
        None,
        Lerp,
        LerpFromCurrent,
    };
    ENUM_NAMES_IN_CLASS(CutsceneCameraSetting, None, Lerp, LerpFromCurrent)

    enum class CutsceneNightvisionMode : int32_t
    {
        ForceOff,
        UseWeaponPresence,
        ForceOn,
    };
    ENUM_NAMES_IN_CLASS(CutsceneNightvisionMode, ForceOff, UseWeaponPresence, ForceOn)

    /// The first for this prop, if there is one.
    engine::AnimatorController* GetAnimatorControllerOverride(std::string_view propID) const;
    void LoadSubtitleInfo(const SubtitleData& subtitle);

    void OnBeforeSave();
    void OnAfterLoad() { OnBeforeSave(); }

    // How long it lasts: this, else until the player has come so far, else until the cutscene's sounds have ended. The
    // start time of the next line goes before.
    float m_stepDuration = -1.0f;
    float m_stepEndZ = -1.0f; // metres
    std::string m_description;

    // The player
    std::string m_playerAnim; // a trigger
    engine::Ref<engine::AnimatorController> m_playerAnimatorControllerOverride;
    bool m_sceneLightsOff = false; // in a track of lights
    bool m_equipUnarmed = false;
    CutsceneNightvisionMode m_useNightvision = CutsceneNightvisionMode::ForceOff;
    bool m_equipRadio = false;
    bool m_putAwayWeapon = false;
    bool m_putAwayWeaponQuickly = false;
    bool m_physicsEnabled = false; // in a track of physics
    std::string m_lookatTargetObjectTag;
    engine::Curve m_lookatLerpCurve;
    float m_lookatLerpTime = -1.0f;
    std::string m_cutsceneMarkObjectTag; // where the player is brought
    engine::Curve m_cutsceneMarkLerpCurve;
    float m_cutsceneMarkLerpTime = -1.0f;
    engine::Curve m_lerpSpeedCurve; // the share of the player's speed
    float m_speedLerpDuration = -1.0f;

    // Things and companions
    std::vector<CutsceneProp> m_propsToSpawn;
    std::vector<std::string> m_propsToDespawn;
    std::vector<CutscenePropAnim> m_propAnims;
    std::vector<CutscenePropAnimationController> m_animatorControllerOverrides;
    std::vector<CutsceneCompanionAnim> m_companionAnims;

    // Sound and words
    std::string m_audio; // below "SFX/Cutscene/"
    CutsceneSyncSettings m_syncSettings;
    std::string m_subtitle; // a key; the player speaks those that end in "_J"
    float m_subtitleStartTime = -1.0f;
    float m_subtitleDuration = -1.0f;
    bool m_turnOnSkipButton = false;

    // The screen
    float m_screenFadeDuration = -1.0f;
    engine::Curve m_screenFadeCurve; // how dark it is
    bool m_forceFollowCutsceneLocator = false;
    CutsceneCameraSetting m_cameraFovChange = CutsceneCameraSetting::None;
    engine::Curve m_cameraFovCurve;        // degrees, over the step
    float m_cameraFarClipDistance = -1.0f; // metres; negative: as before the cutscene
    float m_cameraFarClipLerpTime = -1.0f;
    Mood m_mood = Mood::DontSet;
    int m_animTrigger = 0; // see CutsceneDefinition::GetAnimTriggerValue
    engine::Ref<LevelLightingDefinition> m_levelLightingDefOverride;
    std::string m_playerCameraAnimationTrigger;
    LightningSetting m_lightningEffectSetting = LightningSetting::DontSet;
    bool m_vodededavoOverrideEnabled = false; // other colours
    float m_vodededavoTransitionTime = 0.0f;
    engine::Ref<engine::Texture> m_vodededavoLUTOverride;
    float m_vodededavoContribution = 0.0f;
    float m_shadowDistance = -1.0f; // metres; negative: as before the cutscene
    float m_shadowDistanceLerpTime = -1.0f;
};
