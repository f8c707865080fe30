/*
 * Declares the component that answers the events of a run with sound and with changes of mix. The
 * base class brings in the sound prefabs, while the handlers here choose which event to play and
 * on which object. Surfaces and impact materials are turned into event names through maps, so both
 * maps must be filled before steps and collisions can find their own sounds. Breathing and the
 * struggle with a zombie span several callbacks, and the state they share is kept in members so
 * that a later call can stop exactly what an earlier one started.
 */
#pragma once

#include "content/levels/LevelLightingDefinition.h"
#include "game/RunIntensity.h"
#include "game/props/ImpactMaterial.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerBreathing.h"
#include "presentation/sound/InGameAudioContent.h"

class GameModeManager;
class PlayerAttack;
class PlayerCollisionHandler;
class PlayerFootsteps;
class PlayerLastChance;
class PlayerMovement;
class UIHUD;
class WorldManager;
class ZombieBehaviour;
// The fixed underlying type lets these enums be passed by value without their headers, and it must
// agree with the type given in each definition.
enum class PropCollisionType : int32_t;
enum class ZombieSound : int32_t;
enum class ZombieState : int32_t;

/// Makes a run heard: steps and breath, the dead, what is run into, the air of the place, and music that rises with the
/// danger.
class InGameAudio : public InGameAudioContent
{
    ENGINE_TYPE(InGameAudio, InGameAudioContent)

public:
    // Pairs a surface with the event of a step on it. During play the lookup goes through
    // m_footstepSurfaceToEventMap of the base class, which has the same two halves.
    struct FootStepSurfaceKevValuePair
    {
        ENGINE_RECORD(FootStepSurfaceKevValuePair)

        std::string footStepSurface; // or a terrain's texture
        std::string audioEventName;  // of a step; that of a landing has "Land" behind it
    };
    // Pairs a material with the event of something striking it. OnPropCollision looks the event up
    // in m_impactMaterialToEventMap.
    struct ImpactMaterialKevValuePair
    {
        ENGINE_RECORD(ImpactMaterialKevValuePair)

        ImpactMaterial::MaterialType impactMaterial = ImpactMaterial::MaterialType::Corn;
        std::string audioEventName;
    };

    const engine::SoundSnapshot& DefaultSfxSnapShot() const { return m_defaultSFXSnapShot; }
    const engine::SoundSnapshot& InGameQuipSnapshot() const { return m_inGameQuipSnapshot; } // while somebody speaks

    // Stops the breath in either case, so resuming twice does not start a second one over the
    // first. A change of rate during the pause is remembered and heard on resuming.
    void PauseBreathing(bool pause);
    void StopRunMusic();
    void SetEnvironmentAtmos(const LevelLightingDefinition& lighting);
    // Hands out a view and not a copy, so a caller that keeps it depends on the text behind it
    // staying alive.
    std::string_view CurrentAtmosEvent() const { return m_currentAtmosEvent; }
    void PlayEnvironmentAtmos();
    void StopEnvironmentAtmos();
    void PlayZombieAtmos();
    void StopZombieAtmos();
    // A transition time of zero leaves no fade.
    void MuteSfx() { m_endRunSFXSnapShot.MoveTo(0.0f); }

    // The opening of the game, which ends in a run
    void OnIntroCutSceneStarted();
    void OnIntroCutsceneRunStarted();
    void PlayIntroCutsceneAudio(std::string_view event);
    void StopIntroCutsceneAudio();

    // For animations and scenes too
    void OnRunOver();
    // Asks for the closing music directly, without passing through OnRunIntensityChanged.
    void OnRunIntensityEndSequence() { ChangeRunMusic(RunIntensity::End); }

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    using BreathingRate = PlayerBreathing::BreathingRate;

    void ListenToPlayer();
    void ListenToWorld();

    // The run
    void OnWeaponsInitialised();
    void OnLevelLoaded(const LevelDefinition& level);
    void OnPauseMenuShown(bool shown);
    void OnCutsceneStarted();
    void OnIntroCutsceneFinished();
    void OnOutroCutsceneFinished();
    void OnRetryPopupShown();
    void OnPhaseChangeBegin(std::string_view phase, bool booting, std::string_view scene);
    static void EnableMenuAudioListener(bool enable);

    // Music
    engine::Routine BeginMusic();
    void ChangeRunMusic(RunIntensity intensity);
    void SetInitialMusic();
    void OnMusicIntensityOverride(RunIntensity intensity);
    void OnRunIntensityChanged(RunIntensity from, RunIntensity to);
    void UpdateStartMusic();
    bool IsNearTarget() const;

    // The player
    void PlayOnPlayer(std::string_view event) const;
    // Must be given the same event name that was played, since name and object together say what
    // to stop.
    void StopOnPlayer(std::string_view event) const;
    // With isStep false it is a landing, which has an event of its own on surfaces that the map
    // knows.
    void OnFootstep(SceneObject* ground, const std::string& surface, bool isStep);
    void OnBreathingRateChanged(BreathingRate from, BreathingRate to);
    void StartBreathing();
    void StopBreathing();
    void OnPlayerImpact(ImpactMaterial::WeightType weight);
    void OnPlayerJump();
    void OnPlayerGapJump();
    // A stumble over a zombie is heard every time, one over a prop only by chance and after a
    // cool-down.
    void OnPlayerStumble(float side, ZombieBehaviour* zombie, int force);

    // In the arms of a zombie
    void OnZombieDeathStart(ZombieBehaviour* zombie, int index);
    void OnZombieStruggle(ZombieBehaviour* zombie, int index);
    void OnZombieShankEscape(ZombieBehaviour* zombie, int index);
    void OnZombieCompanionEscape(ZombieBehaviour* zombie, int index);
    // The word "class" in the parameter also declares the type in the surrounding namespace, so no
    // forward declaration is needed above.
    void OnZombieWeaponEscape(ZombieBehaviour* zombie, class LastChanceSaveComponent* weapon);
    // Ends both events that OnZombieStruggle starts. The escapes and the beginning of death call
    // it before they play anything of their own.
    void StopStruggle();
    void OnPlayerBeginDeath(ZombieBehaviour* zombie, int index, PlayerDeath::PlayerDeathType type);

    // The dead, and things
    void OnZombieSound(ZombieBehaviour& zombie, SceneObject& object, ZombieSound sound);
    static void PlayVoice(const ZombieBehaviour& zombie, std::string_view suffix, const SceneObject& object);
    void OnZombieStateChange(ZombieBehaviour& zombie, SceneObject& object, ZombieState from, ZombieState to);
    void OnZombieKnockback(ZombieBehaviour& zombie, SceneObject& object);
    void OnPropCollision(SceneObject& prop, SceneObject& hit, ImpactMaterial* material, PropCollisionType type);

    // Wired by the scene
    engine::Ref<SceneObject> m_playerPhysics;
    engine::Ref<GameModeManager> m_gameModeManager;
    // Asked whether the player still lives before a zombie's idle, alert, attack or get-up sound
    // is played.
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<PlayerLastChance> m_playerLastChance;
    engine::Ref<PlayerFootsteps> m_playerFootsteps;
    engine::Ref<PlayerBreathing> m_playerBreathing;
    engine::Ref<PlayerCollisionHandler> m_playerCollisionHandler;
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<WorldManager> m_worldManager;
    engine::Ref<UIHUD> m_hud;
    std::vector<FootStepSurfaceKevValuePair> m_footstepSurfaceToEventList;
    std::vector<ImpactMaterialKevValuePair> m_impactMaterialToEventList;
    // Counted from the last stumble that was heard, whether over a prop or a zombie. With 1.0 and
    // a sound at 20.0, a prop at 20.6 is silent and one at 21.0 may sound.
    float m_propStumbleSoundCoolDown = 1.0f; // seconds
    // A random draw must be below it: at 0.4 a draw of 0.39 passes and one of 0.4 does not.
    float m_propStumbleSoundChance = 0.4f;
    // How long the mix takes to reach m_deathFadeSnapShot once the player begins to die.
    float m_deathFadeSnapshotTransitionTime = 7.0f;      // seconds
    float m_runIntensityDropCoolDown = 10.0f;            // seconds
    float m_runIntensityIncreaseCoolDown = 5.0f;         // seconds
    float m_runIntensityTriggerEndRemainingTime = 19.0f; // seconds
    float m_distanceFromZombieForMusicStab = 30.0f;      // metres

    // Mixes; one without a name changes nothing
    engine::SoundSnapshot m_defaultSpatialSnapShot{"Spatial", "Open"}; // outside of all places that sound special
    engine::SoundSnapshot m_defaultSFXSnapShot{"Effects", "Normal"};
    engine::SoundSnapshot m_deathFadeSnapShot{"Effects", "DeathFade"};
    engine::SoundSnapshot m_endRunSFXSnapShot{"Effects", "EndRun"};
    engine::SoundSnapshot m_cutsceneSFXSnapShot{"Effects", "Cutscene"};
    engine::SoundSnapshot m_pauseSFXSnapShot{"Effects", "Paused"};
    engine::SoundSnapshot m_inGameQuipSnapshot{"Effects", "Quip"};
    engine::SoundSnapshot m_defaultMusicShot{"Music", "Normal"};

    // A material without an entry makes no sound when it is hit.
    std::map<ImpactMaterial::MaterialType, std::string> m_impactMaterialToEventMap;
    // In game time, and set only when a stumble is heard.
    float m_lastStumbleTime = 0.0f;
    // Kept because the name holds the gender and index of the struggle, and it must be repeated
    // exactly to stop the sound.
    std::string m_audioStruggleEventZombie;
    // The rate last reported, updated even while breathing is paused.
    BreathingRate m_lastBreathingRate = BreathingRate::Unset;
    // The rate whose event was last started, from which the name to stop is built. It lags behind
    // m_lastBreathingRate when the rate changes during a pause.
    BreathingRate m_lastPlayedBreathingRate = BreathingRate::Unset;
    bool m_playerBreathingPaused = false;
    std::string m_lastIntroCutsceneEvent;
    std::string m_lastRunMusicEvent;
    RunIntensity m_runIntensityLastPlayed = RunIntensity::Low;
    float m_timeLastRunIntensityChange = 0.0f;
    double m_musicBegan = 0.0;                          // in real time
    float m_runIntensityTriggerEndRemainingDist = 0.0f; // metres
    int m_currentMusicIndex = 0;                        // number of the track
    // While set, footsteps and landings are silent.
    bool m_inCutscene = false;
    // Owns no text, so it may only be set from a string that outlives it, such as a constant.
    std::string_view m_currentAtmosEvent;
};
