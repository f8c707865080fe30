/*
 * Drives the sound of a run from events of the player, the world, the HUD, the cutscenes and the
 * intensity manager. Run music passes through ChangeRunMusic, which records the event, the
 * intensity and the time of the change; OnUpdate and the cool-downs read these to decide what
 * comes next. While m_inCutscene is set that path is closed, so a handler that wants music must
 * clear the flag first. The ambience hangs on m_currentAtmosEvent, which names the bed to stop as
 * well as the one to play.
 */
#include "presentation/sound/InGameAudio.h"

#include "core/text/StringUtils.h"
#include "engine/sound/SoundListener.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunIntensityManager.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerFootsteps.h"
#include "player/running/PlayerMovement.h"
#include "presentation/places/AudioSnapshotTrigger.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <array>
#include <cmath>

using engine::Time;

namespace
{

constexpr float AtOnce = 0.01f;           // seconds in which a mix takes over without a jump
constexpr float MusicDelay = 0.5f;        // seconds
// 96 beats a minute make 0.625 seconds for each. ChangeRunMusic lines up the start of a tune with
// this grid, so music of another tempo would come in off the beat.
constexpr double MusicBeat = 60.0 / 96.0; // seconds; that of all music of the road
constexpr float CutsceneMixTime = 1.5f;   // seconds
constexpr float AfterIntroMixTime = 0.5f; // seconds
constexpr float AfterOutroMixTime = 3.0f; // seconds
constexpr float PauseMixTime = 0.66f;     // seconds
constexpr float AfterPauseMixTime = 0.2f; // seconds

/// In the order of AmbientAudio; empty where places of the level have beds of their own.
constexpr std::array<std::string_view, 26> Beds{
    Audio::DayAtmos,
    Audio::NightAtmos,
    Audio::HeavySnowAtmos,
    Audio::LightRainAtmos,
    Audio::MediumSnowAtmos,
    Audio::SwampDayAtmos,
    Audio::SwampNightAtmos,
    Audio::SwampRainAtmos,
    Audio::ForestStormLoomingAtmos,
    Audio::ForestFireMediumAtmos,
    Audio::ForestFireHeavyAtmos,
    Audio::CowAtmos,
    Audio::JunkyardAtmos,
    Audio::NetherworldAtmos,
    {},
    Audio::RiverLight,
    Audio::CanoeStormHeavy,
    Audio::Stream2DAtmos,
    Audio::SirenAtmos,
    Audio::IceCavernAtmos,
    Audio::HeavyRainAtmos,
    Audio::DistantBattleAtmos,
    Audio::MineAtmos,
    Audio::ZQ1Atmos,
    Audio::BittenAtmos,
    Audio::BittenWithHeartbeatAtmos,
};

std::string_view BedOf(const LevelLightingDefinition& lighting)
{
    // The enum's number is the index, so a new AmbientAudio value needs its entry at the same
    // place in Beds. Past the end, at() throws instead of reading beyond the table.
    return Beds.at(static_cast<size_t>(lighting.m_ambientAudio));
}

/// The opening of the game comes before the run, and brings its own sound.
bool StartsWithIntro()
{
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunShowIntroCutscene).ToBoolean();
}

/// By which music may differ: the tune grows with the story.
std::string ChapterOfRun()
{
    const PlayerProfile& profile = *GameContext::Instance()->PlayerProfile;
    if (profile.GetCurrentGameMode() != GameMode::Story)
        return {};
    // The profile counts chapters from 0 and the variants from 1: index 0 gives "Chapter1". Other
    // modes than the story have returned an empty variant by now.
    return "Chapter" + std::to_string(profile.GetValue(ProfileKeys::RunChapterIndex).ToInt32() + 1);
}

} // namespace

void InGameAudio::FootStepSurfaceKevValuePair::Describe(engine::TypeBuilder<FootStepSurfaceKevValuePair>& type)
{
    type.Field("footStepSurface", &FootStepSurfaceKevValuePair::footStepSurface)
        .Field("audioEventName", &FootStepSurfaceKevValuePair::audioEventName);
}

void InGameAudio::ImpactMaterialKevValuePair::Describe(engine::TypeBuilder<ImpactMaterialKevValuePair>& type)
{
    type.Field("impactMaterial", &ImpactMaterialKevValuePair::impactMaterial)
        .Field("audioEventName", &ImpactMaterialKevValuePair::audioEventName);
}

void InGameAudio::Describe(engine::TypeBuilder<InGameAudio>& type)
{
    type.Field("m_playerPhysics", &InGameAudio::m_playerPhysics)
        .Field("m_gameModeManager", &InGameAudio::m_gameModeManager)
        .Field("m_playerDeath", &InGameAudio::m_playerDeath)
        .Field("m_playerLastChance", &InGameAudio::m_playerLastChance)
        .Field("m_playerFootsteps", &InGameAudio::m_playerFootsteps)
        .Field("m_playerBreathing", &InGameAudio::m_playerBreathing)
        .Field("m_playerCollisionHandler", &InGameAudio::m_playerCollisionHandler)
        .Field("m_playerMovement", &InGameAudio::m_playerMovement)
        .Field("m_playerAttack", &InGameAudio::m_playerAttack)
        .Field("m_worldManager", &InGameAudio::m_worldManager)
        .Field("m_hud", &InGameAudio::m_hud)
        .Field("m_footstepSurfaceToEventList", &InGameAudio::m_footstepSurfaceToEventList)
        .Field("m_impactMaterialToEventList", &InGameAudio::m_impactMaterialToEventList)
        .Field("m_propStumbleSoundCoolDown", &InGameAudio::m_propStumbleSoundCoolDown)
        .Field("m_propStumbleSoundChance", &InGameAudio::m_propStumbleSoundChance)
        .Field("m_deathFadeSnapshotTransitionTime", &InGameAudio::m_deathFadeSnapshotTransitionTime)
        .Field("m_runIntensityDropCoolDown", &InGameAudio::m_runIntensityDropCoolDown)
        .Field("m_runIntensityIncreaseCoolDown", &InGameAudio::m_runIntensityIncreaseCoolDown)
        .Field("m_runIntensityTriggerEndRemainingTime", &InGameAudio::m_runIntensityTriggerEndRemainingTime)
        .Field("m_distanceFromZombieForMusicStab", &InGameAudio::m_distanceFromZombieForMusicStab)
        .Field("m_defaultSpatialSnapShot", &InGameAudio::m_defaultSpatialSnapShot)
        .Field("m_defaultSFXSnapShot", &InGameAudio::m_defaultSFXSnapShot)
        .Field("m_deathFadeSnapShot", &InGameAudio::m_deathFadeSnapShot)
        .Field("m_endRunSFXSnapShot", &InGameAudio::m_endRunSFXSnapShot)
        .Field("m_cutsceneSFXSnapShot", &InGameAudio::m_cutsceneSFXSnapShot)
        .Field("m_pauseSFXSnapShot", &InGameAudio::m_pauseSFXSnapShot)
        .Field("m_inGameQuipSnapshot", &InGameAudio::m_inGameQuipSnapshot)
        .Field("m_defaultMusicShot", &InGameAudio::m_defaultMusicShot)
        .Method("OnRunOver", &InGameAudio::OnRunOver)
        .Method("OnRunIntensityEndSequence", &InGameAudio::OnRunIntensityEndSequence);
}

// Without an initialised game context nothing is wired up. The lists are copied into maps for
// lookup by surface or material; if one is listed twice, its last event stays.
void InGameAudio::OnCreate()
{
    if (!GameContext::Initialised())
        return;
    GameContext::Instance()->InGameAudio = this;
    for (const auto& [surface, event] : m_footstepSurfaceToEventList)
        m_footstepSurfaceToEventMap[surface] = event;
    for (const auto& [material, event] : m_impactMaterialToEventList)
        m_impactMaterialToEventMap[material] = event;
    ListenToPlayer();
    ListenToWorld();
    m_defaultSFXSnapShot.MoveTo(AtOnce);
    m_defaultMusicShot.MoveTo(AtOnce);
}

void InGameAudio::ListenToPlayer()
{
    m_playerDeath->OnPlayerBeginDeath.Add(this, &InGameAudio::OnPlayerBeginDeath);
    // The lambda drops the arguments of the death event, as OnRunOver takes none. Dying and
    // completing the run thus end in the same handler.
    m_playerDeath->OnPlayerDeath.Add(this, [this](auto...) { OnRunOver(); });
    m_playerFootsteps->OnFootstep.Add(this, &InGameAudio::OnFootstep);
    m_playerBreathing->OnBreathingRateChanged.Add(this, &InGameAudio::OnBreathingRateChanged);
    m_playerCollisionHandler->OnPlayerImpact.Add(this, &InGameAudio::OnPlayerImpact);
    m_playerMovement->OnPlayerGapJump.Add(this, &InGameAudio::OnPlayerGapJump);
    m_playerMovement->OnPlayerJump.Add(this, &InGameAudio::OnPlayerJump);
    m_playerMovement->OnPlayerStumble.Add(this, &InGameAudio::OnPlayerStumble);
    m_playerLastChance->OnZombieDeathStart.Add(this, &InGameAudio::OnZombieDeathStart);
    m_playerLastChance->OnZombieStruggle.Add(this, &InGameAudio::OnZombieStruggle);
    m_playerLastChance->OnZombieShankEscape.Add(this, &InGameAudio::OnZombieShankEscape);
    m_playerLastChance->OnZombieCompanionEscape.Add(this, &InGameAudio::OnZombieCompanionEscape);
    m_playerLastChance->OnZombieWeaponEscape.Add(this, &InGameAudio::OnZombieWeaponEscape);
}

void InGameAudio::ListenToWorld()
{
    m_playerAttack->OnWeaponsInitialised.Add(this, &InGameAudio::OnWeaponsInitialised);
    m_gameModeManager->OnRunCompleted.Add(this, &InGameAudio::OnRunOver);
    m_worldManager->OnLevelLoaded.Add(this, &InGameAudio::OnLevelLoaded);
    m_hud->OnPauseMenuShown.Add(this, &InGameAudio::OnPauseMenuShown);
    StaticGameEventHub::OnPropCollision.Add(this, &InGameAudio::OnPropCollision);
    StaticGameEventHub::OnZombieStateChange.Add(this, &InGameAudio::OnZombieStateChange);
    StaticGameEventHub::OnZombieSound.Add(this, &InGameAudio::OnZombieSound);
    StaticGameEventHub::OnZombieKnockback.Add(this, &InGameAudio::OnZombieKnockback);
    StaticGameEventHub::OnCutsceneStarted.Add(this, &InGameAudio::OnCutsceneStarted);
    StaticGameEventHub::OnIntroCutsceneFinished.Add(this, &InGameAudio::OnIntroCutsceneFinished);
    StaticGameEventHub::OnOutroCutsceneFinished.Add(this, &InGameAudio::OnOutroCutsceneFinished);
    StaticGameEventHub::OnRetryPopupShown.Add(this, &InGameAudio::OnRetryPopupShown);
}

void InGameAudio::OnStart()
{
    const auto game = GameContext::Instance();
    if (!game)
        return;
    if (RunIntensityManager* const intensity = game->RunIntensityManager.get())
    {
        intensity->OnRunIntensityChanged.Add(this, &InGameAudio::OnRunIntensityChanged);
        intensity->OnMusicIntensityOverride.Add(this, &InGameAudio::OnMusicIntensityOverride);
    }
    if (game->UIManager)
        game->UIManager->OnPhaseChangeBegin.Add(this, &InGameAudio::OnPhaseChangeBegin);
    // This has to be set before BeginMusic runs: ChangeRunMusic reads the flag, and it keeps the
    // run's music from starting over the opening.
    m_inCutscene = StartsWithIntro();
    RemoveMusic();
    RemoveSFX();
    AddSFX();
    StartRoutine(BeginMusic());
}

void InGameAudio::OnDestroy()
{
    // Another instance may have registered itself before this one goes, so the pointer is cleared
    // only if it still leads here.
    if (const auto game = GameContext::Instance(); game && game->InGameAudio == this)
        game->InGameAudio = nullptr;
}

// The run

void InGameAudio::OnWeaponsInitialised()
{
    // Either slot may be empty, so each weapon is checked before its sounds are added.
    for (const WeaponBehaviour* const weapon : {m_playerAttack->PrimaryWeapon(), m_playerAttack->SecondaryWeapon()})
        if (weapon)
            AddWeaponSFX(*weapon);
}

// Prepares the sounds of the level, and starts the ambience at once unless the run opens with the
// intro. In that case OnIntroCutsceneRunStarted starts the bed and the zombies later. A level
// without a lighting definition leaves m_currentAtmosEvent as it was.
void InGameAudio::OnLevelLoaded(const LevelDefinition& level)
{
    const bool startsWithIntro = StartsWithIntro();
    AddMusic();
    m_currentMusicIndex = 0;
    if (const LevelLightingDefinition* const lighting = m_worldManager->m_levelLightingDefinition.get())
        m_currentAtmosEvent = BedOf(*lighting);
    AddLevelSFX(level, m_currentAtmosEvent, startsWithIntro);
    EnableMenuAudioListener(false);
    if (!startsWithIntro)
    {
        PlayEnvironmentAtmos();
        PlayZombieAtmos();
    }
    // Turns the time for the end music into a distance, which OnUpdate compares with what is left
    // of the run. At a speed of 10 and with 8 seconds, for example, the end music is due in the
    // last 80 units. A level with its own movement settings counts with its top speed, others with
    // the player's speed at this moment.
    const float lastSpeed = level.m_overridePlayerMovementSetting ? level.m_maxRunningSpeed : m_playerMovement->Speed();
    m_runIntensityTriggerEndRemainingDist = lastSpeed * m_runIntensityTriggerEndRemainingTime;
}

/// A run has ears of its own.
void InGameAudio::EnableMenuAudioListener(bool enable)
{
    const auto audio = GameContext::Instance()->AudioManager;
    if (auto* const listener = audio ? audio->GetComponent<engine::SoundListener>() : nullptr)
        listener->SetEnabled(enable);
}

void InGameAudio::OnRunOver()
{
    PauseBreathing(true);
    StopRunMusic();
}

// Opening the menu moves to a single pause mix, but closing it has to bring back two, that of the
// effects and that of the music. The breathing stops and resumes along with the menu.
void InGameAudio::OnPauseMenuShown(bool shown)
{
    PauseBreathing(shown);
    if (shown)
        return m_pauseSFXSnapShot.MoveTo(PauseMixTime);
    m_defaultSFXSnapShot.MoveTo(AfterPauseMixTime);
    m_defaultMusicShot.MoveTo(AfterPauseMixTime);
}

void InGameAudio::OnCutsceneStarted()
{
    StopRunMusic();
    m_inCutscene = true;
    m_cutsceneSFXSnapShot.MoveTo(CutsceneMixTime);
}

void InGameAudio::OnIntroCutsceneFinished()
{
    // The flag goes first: SetInitialMusic ends in ChangeRunMusic, which returns at once while a
    // cutscene is on, and the run would go on without music.
    m_inCutscene = false;
    SetInitialMusic();
    m_defaultSFXSnapShot.MoveTo(AfterIntroMixTime);
}

void InGameAudio::OnOutroCutsceneFinished()
{
    // Unlike after the intro, no music is started here; the mix glides to that of the run's end.
    m_inCutscene = false;
    m_endRunSFXSnapShot.MoveTo(AfterOutroMixTime);
}

void InGameAudio::OnRetryPopupShown()
{
    // ChangeRunMusic also records Low as the last intensity. That leads out of End and Start,
    // which OnRunIntensityChanged never leaves by itself.
    ChangeRunMusic(RunIntensity::Low);
}

void InGameAudio::OnPhaseChangeBegin(std::string_view phase, bool, std::string_view)
{
    // Unsubscribes before it looks at the phase, so this handler answers to one phase change at
    // most. The sounds are taken away only if that one leads to the menu or a reload.
    GameContext::Instance()->UIManager->OnPhaseChangeBegin.Remove(this, &InGameAudio::OnPhaseChangeBegin);
    if (phase != Constants::MenuPhaseName && phase != Constants::ReloadPhaseName)
        return;
    AudioSnapshotTrigger::ResetSnapshotActivationStack(m_defaultSpatialSnapShot);
    PauseBreathing(true);
    RemoveMusic();
    RemoveSFX();
    EnableMenuAudioListener(true);
}

// The opening

void InGameAudio::OnIntroCutSceneStarted()
{
    // A time of zero, as the opening must not begin with a glide from the mix before it.
    m_defaultSFXSnapShot.MoveTo(0.0f);
    m_inCutscene = true;
    OnRunOver();
}

void InGameAudio::OnIntroCutsceneRunStarted()
{
    // Undoes what OnIntroCutSceneStarted did: the flag is cleared before music is asked for, and
    // the breathing that OnRunOver paused goes on. Then the ambience starts, which OnLevelLoaded
    // held back for the intro.
    m_inCutscene = false;
    PauseBreathing(false);
    SetInitialMusic();
    if (const LevelLightingDefinition* const lighting = m_worldManager->m_levelLightingDefinition.get())
        SetEnvironmentAtmos(*lighting);
    PlayZombieAtmos();
}

void InGameAudio::PlayIntroCutsceneAudio(std::string_view event)
{
    // Remembered so that StopIntroCutsceneAudio needs no name. Only the latest event is kept, so
    // the stop reaches that one alone.
    m_lastIntroCutsceneEvent = event;
    Audio::PlaySoundEvent(event);
}

void InGameAudio::StopIntroCutsceneAudio()
{
    Audio::StopSoundEvent(m_lastIntroCutsceneEvent);
}

// The air of the place

void InGameAudio::SetEnvironmentAtmos(const LevelLightingDefinition& lighting)
{
    // The old bed must stop before the name is replaced, because StopEnvironmentAtmos knows it
    // only by m_currentAtmosEvent. The other way round, the new name would be stopped and the old
    // bed would play on.
    StopEnvironmentAtmos();
    m_currentAtmosEvent = BedOf(lighting);
    AddAmbientSFX(m_currentAtmosEvent); // a scene may show a light that the level does not have
    PlayEnvironmentAtmos();
}

void InGameAudio::PlayEnvironmentAtmos()
{
    Audio::PlaySoundEvent(m_currentAtmosEvent);
}

void InGameAudio::StopEnvironmentAtmos()
{
    Audio::StopSoundEvent(m_currentAtmosEvent);
}

void InGameAudio::PlayZombieAtmos()
{
    Audio::PlaySoundEvent(Audio::ZombieAtmos);
}

void InGameAudio::StopZombieAtmos()
{
    Audio::StopSoundEvent(Audio::ZombieAtmos);
}

// Music

engine::Routine InGameAudio::BeginMusic()
{
    co_await engine::Seconds(MusicDelay);
    AudioSnapshotTrigger::ResetSnapshotActivationStack(m_defaultSpatialSnapShot);
    co_await engine::Until([this] { return m_worldManager->m_inited; }); // the level brings the music
    // Something else, such as the end of the intro or the retry popup, may have chosen music
    // during the waits. A recorded event means that it did, and its choice stands.
    if (m_lastRunMusicEvent.empty())
        SetInitialMusic();
}

// Swaps the run's music for that of the given intensity, in step with the beat. It applies no
// cool-down and does not check whether the intensity is new; callers that care do so themselves.
// During a cutscene it does nothing and records nothing.
void InGameAudio::ChangeRunMusic(RunIntensity intensity)
{
    if (m_inCutscene)
        return;
    // Stops the old event while m_lastRunMusicEvent still names it; the next line overwrites the
    // name.
    StopRunMusic();
    m_lastRunMusicEvent = StringUtils::Format(Audio::RunMusicFormat, base::EnumToText(intensity), m_currentMusicIndex);
    // The cool-downs count in game time, but the beat below in real time, so the two clocks must
    // not be mixed. Forced changes set this time too, and so delay the next ordinary one.
    m_timeLastRunIntensityChange = Time::Game();
    m_runIntensityLastPlayed = intensity;
    Audio::PlaySoundVariant(m_lastRunMusicEvent, ChapterOfRun(), m_playerPhysics.get());

    // It begins on the next beat of the one before.
    const double passed = Time::Real() - m_musicBegan;
    // Rounds the time passed up to whole beats and takes the rest as the wait. After 1.5 seconds,
    // 1.5 / 0.625 = 2.4 becomes 3 beats or 1.875 seconds, which leaves 0.375. Exactly on a beat
    // the wait is zero.
    const double untilBeat = std::ceil(passed / MusicBeat) * MusicBeat - passed;
    engine::Sound::Post(m_lastRunMusicEvent, engine::SoundAction::Seek, m_playerPhysics.get(),
                        -static_cast<float>(untilBeat));
    // This is the beat at which the new tune begins, possibly still ahead, so the grid carries on
    // from tune to tune. If another change comes 0.2 seconds before that beat, passed is -0.2, the
    // rounding gives 0 and the wait is 0.2: the same beat again.
    m_musicBegan = Time::Real() + untilBeat;
}

void InGameAudio::StopRunMusic()
{
    StopOnPlayer(m_lastRunMusicEvent);
}

void InGameAudio::SetInitialMusic()
{
    const auto header = m_worldManager->m_levelDefinitionHeader;
    // Flashlight levels open with Start, which lasts until UpdateStartMusic finds a target near.
    // Others, and a level without a header, begin with Low.
    ChangeRunMusic(header && header->m_isFlashlight ? RunIntensity::Start : RunIntensity::Low);
}

void InGameAudio::OnMusicIntensityOverride(RunIntensity intensity)
{
    // An override skips the cool-downs and may leave Start or End as well; only a repeat of what
    // already plays is ignored, so that the tune does not start afresh.
    if (intensity != m_runIntensityLastPlayed)
        ChangeRunMusic(intensity);
}

void InGameAudio::OnRunIntensityChanged(RunIntensity, RunIntensity to)
{
    // Zero or more is an intensity that takes the place of the reported one; a negative number
    // means that there is no override.
    if (const int wanted = GameContext::Instance()->RunIntensityManager->MusicIntensityOverride(); wanted >= 0)
        to = static_cast<RunIntensity>(wanted);
    // Start and End are not left from here. Start waits for a target to come near, and End holds
    // against the ups and downs of the last stretch.
    if (m_inCutscene || m_runIntensityLastPlayed == RunIntensity::End ||
        m_runIntensityLastPlayed == RunIntensity::Start || to == m_runIntensityLastPlayed)
        return;
    // Compares the enum values, so RunIntensity has to stay ordered from calm to intense for a
    // drop to count as one.
    const float coolDown = to < m_runIntensityLastPlayed ? m_runIntensityDropCoolDown : m_runIntensityIncreaseCoolDown;
    // A change that comes too early is dropped, not put off: the music stays as it is until a
    // later event asks again.
    if (Time::Game() - m_timeLastRunIntensityChange >= coolDown)
        ChangeRunMusic(to);
}

void InGameAudio::OnUpdate()
{
    if (m_lastRunMusicEvent.empty() || m_gameModeManager->m_runCompleted || !m_playerDeath->IsAlive())
        return;
    if (m_runIntensityLastPlayed == RunIntensity::Start)
        UpdateStartMusic();
    // Recording End makes this condition false, so the end music starts once and not in every
    // frame. In a cutscene ChangeRunMusic records nothing, and the check simply tries again in the
    // next frame. Daily runs, and those without a valid target distance, never get it from here.
    if (m_runIntensityLastPlayed != RunIntensity::End && m_gameModeManager->TargetDistanceValid() &&
        GameContext::Instance()->PlayerProfile->GetCurrentGameMode() != GameMode::Daily &&
        m_gameModeManager->GetRemainingRunDistance() < m_runIntensityTriggerEndRemainingDist)
        ChangeRunMusic(RunIntensity::End);
}

/// It holds its breath until the first of the dead comes near.
void InGameAudio::UpdateStartMusic()
{
    if (!IsNearTarget())
        return;
    // The stab marks the moment, and Low then ends the Start state, so the next update does not
    // come here again.
    PlayOnPlayer(Audio::MusicStab);
    ChangeRunMusic(RunIntensity::Low);
}

bool InGameAudio::IsNearTarget() const
{
    const WeaponBehaviour* const weapon = m_playerAttack->EquippedWeapon();
    // Only the first target of the equipped weapon is looked at. No weapon, no targets or an empty
    // first reference all count as nobody near, which keeps the Start music going.
    if (!weapon || weapon->CurrentTargets().empty() || !weapon->CurrentTargets().front())
        return false;
    const engine::Vector3 target = weapon->CurrentTargets().front()->Transform().Position();
    return engine::Distance(target, m_playerPhysics->Transform().Position()) <= m_distanceFromZombieForMusicStab;
}
