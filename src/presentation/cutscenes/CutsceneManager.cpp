#include "presentation/cutscenes/CutsceneManager.h"

#include "content/AssetNames.h"
#include "content/levels/LevelDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/controls/Images.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Picture.h"
#include "engine/picture/effects/ColourGrading.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunOutcome.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "game/world/Tags.h"
#include "graphics/weather/Lightning.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "player/running/PlayerMovement.h"
#include "player/sight/PlayerCamera.h"
#include "presentation/cutscenes/CameraMirror.h"
#include "presentation/cutscenes/CutsceneScreen.h"
#include "presentation/cutscenes/IntroCutsceneManager.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/InGameAudio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "text/SmartText.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/UIHUD.h"
#include "ui/widgets/texts/SubtitleSetter.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponQueries.h"
#include "weapons/sound/AudioComponent.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

using CutsceneScreen::ControlsDelay;
using CutsceneScreen::Display;
using CutsceneScreen::Player;
using engine::Picture;
using engine::SceneObject;
using engine::Time;

namespace
{

constexpr std::string_view StartSound = "SFX/Cutscene/Start01";
constexpr float WalkingSpeed = 1.6f; // metres per second, while somebody speaks
constexpr float FirstSteps = 5.0f;   // metres, before the controls are back
constexpr float Breather = 17.0f;    // metres without any of the dead
constexpr int FramesUntilAllAreThere = 16;

/// Where the player cannot steer, no wall may kill them.
void SetPlayerInControl(bool inControl)
{
    Player().SetDisableFlatWallDeath(!inControl);
    Player().SetHorizontalMovementEnabled(inControl);
    Display().UINode()->SetActive(inControl);
    Display().ShowPauseButton(inControl);
    Display().SetInputState(inControl, inControl ? ControlsDelay : 0.0f);
}

bool IsRunWon()
{
    return GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunResult).ToInt32() == RunOutcome::Won;
}

/// As far as the player walks while somebody speaks.
float WayOfTalk(const CutsceneDefinition& cutscene)
{
    const CutsceneTrack* lines = cutscene.GetSubtitleTrack();
    const float length =
        lines && !lines->m_cutsceneSteps.empty() ? lines->m_cutsceneSteps.back().m_subtitleStartTime : 0.0f;
    return WalkingSpeed * std::max(length, 0.0f) + FirstSteps;
}

/// Whoever listens meets nobody on the way, and has a moment when the controls come back. Those further on stand and
/// wait. The screen is still black, so nobody vanishes in view.
void HoldZombiesBack(const engine::Vector3& start, float way)
{
    ZombieManager& manager = *GameContext::Instance()->ZombieManager;
    const engine::Vector3 end = start + engine::Vector3::Forward() * way;
    for (const GameObjectPoolReference& zombie : ZombieManager::Handles(manager.Zombies()))
    {
        const engine::Vector3 place = zombie.Instance()->Transform().Position();
        const bool isOnTheWay = place.z < end.z && std::abs(place.x - start.x) < Breather;
        if (isOnTheWay || engine::Distance(place, end) < Breather)
            manager.DestroyZombie(*zombie.Instance());
    }
    manager.PauseZombies(true);
    manager.SetCanZombiesDetectPlayer(false);
}

/// Those whom the level has placed come a few in each frame.
engine::Routine HoldZombiesBackAsTheyCome(float way)
{
    const engine::Vector3 start = Player().Transform().Position();
    for (int frame = 0; frame < FramesUntilAllAreThere; ++frame)
    {
        if (!GameContext::Instance()->CutsceneManager->IsPlayingCutscene())
            co_return;
        HoldZombiesBack(start, way);
        co_await engine::NextFrame();
    }
}

void LetZombiesCome()
{
    ZombieManager& manager = *GameContext::Instance()->ZombieManager;
    manager.SetCanZombiesDetectPlayer(true);
    manager.PauseZombies(false);
}

engine::ColourGrading* EyeColours()
{
    const engine::Camera* camera = engine::Camera::Main();
    return camera ? camera->GetComponent<engine::ColourGrading>() : nullptr;
}

} // namespace

void CutsceneManager::Describe(engine::TypeBuilder<CutsceneManager>& type)
{
    type.Field("m_playerModels", &CutsceneManager::m_playerModels)
        .Field("m_cameraMirror", &CutsceneManager::m_cameraMirror)
        .Field("m_avoidanceLayerMask", &CutsceneManager::m_avoidanceLayerMask)
        .Field("m_avoidSphereRadius", &CutsceneManager::m_avoidSphereRadius)
        .Field("m_avoidSphereCastZDistance", &CutsceneManager::m_avoidSphereCastZDistance)
        .Field("m_xMoveAmountAcceleration", &CutsceneManager::m_xMoveAmountAcceleration)
        .Field("m_xMoveAmountDecceleration", &CutsceneManager::m_xMoveAmountDecceleration)
        .Field("m_xMoveAmountMax", &CutsceneManager::m_xMoveAmountMax)
        .Field("m_blackBarScaleLength", &CutsceneManager::m_blackBarScaleLength)
        .Field("m_fadeInLength", &CutsceneManager::m_fadeInLength)
        .Field("m_zorozTalkingRadioLeadTime", &CutsceneManager::m_zorozTalkingRadioLeadTime)
        .Field("m_shadowLerpBackTime", &CutsceneManager::m_shadowLerpBackTime)
        .Field("m_cameraFarClipLerpBackTime", &CutsceneManager::m_cameraFarClipLerpBackTime)
        .Method("SkipButtonOnClick", &CutsceneManager::SkipButtonOnClick);
}

SmartText* CutsceneManager::SubtitlesText() const
{
    return Display().SubtitlesText();
}

void CutsceneManager::SetSubtitles(std::string_view key)
{
    SubtitleSetter::Show(key);
    GameContext::Instance()->PlayerAnimation->SetParameter("Talk", key.ends_with("_J"));
}

bool CutsceneManager::LevelHasIntroCutscene() const
{
    return m_cutsceneOverride.IsValid() ||
           GameContext::Instance()->WorldManager->m_levelDefinition->m_startCutsceneContainer.IsValid();
}

// The run

void CutsceneManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->CutsceneManager = this;
}

void CutsceneManager::OnStart()
{
    const auto game = GameContext::Instance();
    SetSubtitles({});
    Display().IntroSkipButton()->SetActive(false);
    CutsceneScreen::ShowBars(false);
    game->GameModeManager->OnRunCompleted.Add(this, &CutsceneManager::OnRunOver);
    game->GameModeManager->OnTimeOut.Add(this, &CutsceneManager::OnRunOver);
    WorldManager::WorldManagerLoaded.Add(this, &CutsceneManager::OnWorldManagerLoaded);
    game->InGameEventHub.RunExit.Add(this, &CutsceneManager::OnRunExit);
    Display().IntroFade()->CoverScreen();
}

void CutsceneManager::OnWorldManagerLoaded()
{
    Display().IntroFade()->RemoveScreenCover();
    auto* ride = engine::FindComponent<IntroCutsceneManager>();
    if (!ride || !GameContext::Instance()->PlayerProfile->GetValue(ProfileKeys::RunShowIntroCutscene).ToBoolean())
    {
        StartRoutine(PlayCutscene(CutsceneType::Intro));
        return;
    }
    m_isPlaying = true;
    ride->OnCutsceneEnded.Add(this, &CutsceneManager::OnIntroCutsceneEnded);
}

void CutsceneManager::OnUpdate()
{
    for (size_t i = m_currentAudioEvents.size(); i-- > 0;)
        if (!Audio::IsEventActive(m_currentAudioEvents[i], Player().GetObject()))
        {
            m_currentAudioEvents.erase(m_currentAudioEvents.begin() + static_cast<ptrdiff_t>(i));
            if (m_currentSubtitleDuration <= 0.0f) // others stay until they were read
                SetSubtitles({});
        }
    if (m_currentSubtitleDuration > 0.0f &&
        m_cutsceneTimer - m_currentSubtitleStepStartTime > m_currentSubtitleDuration)
    {
        m_currentSubtitleDuration = -1.0f;
        SetSubtitles({});
    }
    if (m_lookatTarget)
        m_playerModels->Transform().SetRotation(
            engine::Quaternion::LookRotation(m_lookatTarget->Transform().Position() - Player().Transform().Position()));
    if (m_isPlaying && m_runSpeed > 0.0f)
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_SPEED,
                                                               Player().Speed() / m_runSpeed);
    if (Utils::IsTimerRunning(m_cutsceneTimer))
        m_cutsceneTimer += Time::Delta();
    if (m_isPlaying && m_currentCutscene && Display().IntroSkipButton()->ActiveInHierarchy() &&
        m_skipByKeys.IsWanted(m_type == CutsceneType::Outro))
        SkipButtonOnClick();
}

void CutsceneManager::OnRunExit()
{
    m_isPlaying = false;
    StopAllRoutines();
    WorldManager::WorldManagerLoaded.Remove(this, &CutsceneManager::OnWorldManagerLoaded);
}

void CutsceneManager::OnDestroy()
{
    m_props.Release();
    CleanupResources();
    const auto game = GameContext::Instance();
    if (!game)
        return;
    if (game->PlayerMovement)
        StopSounds();
    if (game->CutsceneManager == this)
        game->CutsceneManager = nullptr;
}

engine::Routine CutsceneManager::StartOutro()
{
    co_await WaitForOutroGoAhead.Process();
    GameContext::Instance()->ZombieManager->RemoveAllZombies();
    SetPlayerInControl(false);
    m_runSpeed = Player().Speed();
    Skipped = false;
    StartRoutine(BlackBarsCoroutine(true));
    StartRoutine(PlayCutscene(CutsceneType::Outro));
    StartRoutine(LocalAvoidanceCoroutine());
}

// One cutscene

engine::Routine CutsceneManager::PlayCutscene(CutsceneType type)
{
    m_props.Clear();
    m_previousShadowDistance = Picture::Quality().shadowDistance;
    m_previousCameraFarClip = GameContext::Instance()->PlayerCamera->Camera()->FarPlane();
    CleanupResources();
    m_type = type;
    m_currentCutscene = LoadDefinition(type);
    if (!m_currentCutscene)
    {
        if (type == CutsceneType::Outro) // the run is still telling everyone that it is won
            co_await engine::NextFrame();
        OnCutsceneFinished(type);
        co_return;
    }
    const CutsceneDefinition& cutscene = *m_currentCutscene;
    OnCutsceneStarted(cutscene, type);
    if (const auto& audio = GameContext::Instance()->InGameAudio)
        m_cutsceneAudio = audio->AddCutsceneAudio(cutscene);
    if (type == CutsceneType::Intro)
    {
        ToggleIntroState(true);
        StartRoutine(HoldZombiesBackAsTheyCome(WayOfTalk(cutscene)));
        Restart(m_fadeCoroutine, FadeHUD(m_fadeInLength, 1.0f, 0.0f));
        if (cutscene.m_prePlayStartAudio && Audio::TryPlaySoundEvent(StartSound, Player().GetObject()))
            Audio::PauseSoundEvent(StartSound, true, Player().GetObject());
    }
    const auto& tracks = cutscene.m_cutsceneTracks;
    if (!tracks.empty() && tracks.front().m_physicsTrack && !tracks.front().m_cutsceneSteps.empty())
        Player().GetComponent<engine::CharacterCapsule>()->SetEnabled(
            tracks.front().m_cutsceneSteps.front().m_physicsEnabled);
    co_await engine::NextFrame();

    if (cutscene.m_syncSettings.Enabled)
        Restart(m_syncAudioCoroutine, CoUpdateAudioTime(cutscene.m_audioPrefab, cutscene.m_syncSettings));
    std::vector<engine::RoutineHandle> running;
    for (size_t i = 0; i < tracks.size(); ++i)
        running.push_back(StartRoutine(PlayCutsceneTrack(&tracks[i], i, type)));
    for (const engine::RoutineHandle& track : running)
        co_await track;
    OnCutsceneFinished(type);
    if (type == CutsceneType::Intro)
        StartRoutine(BlackBarsCoroutine(false));
    CleanupResources();
}

const CutsceneDefinition* CutsceneManager::LoadDefinition(CutsceneType type)
{
    const bool isIntro = type == CutsceneType::Intro;
    const LevelDefinition& level = *GameContext::Instance()->WorldManager->m_levelDefinition;
    const ResourcesObject& chosen = isIntro ? m_startCutsceneOverride : m_cutsceneOverride;
    const ResourcesObject& own = isIntro ? level.m_startCutsceneContainer : level.m_endCutsceneContainer;
    for (const std::string& path : {chosen.ResourcePath, own.ResourcePath})
    {
        if (path.empty())
            continue;
        m_loadedCutsceneResource =
            BundledObject::CreateFromPath<CutsceneResource>(std::string(Constants::LevelCutscenesAssetBundle), path);
        if (const CutsceneDefinition* definition = m_loadedCutsceneResource.Load(true))
            return definition->m_condition.ConditionMet() ? definition : nullptr;
    }
    return nullptr;
}

void CutsceneManager::OnCutsceneStarted(const CutsceneDefinition& cutscene, CutsceneType type)
{
    const CutsceneTrack* lines = cutscene.GetSubtitleTrack();
    if (lines && !lines->m_cutsceneSteps.empty() && lines->m_cutsceneSteps.front().m_subtitleStartTime >= 0.0f)
        m_cutsceneTimer = 0.0f;
    if (engine::ColourGrading* colours = EyeColours())
    {
        m_previousColourBlending = colours->VolumeBlending();
        colours->SetVolumeBlending(cutscene.m_usesVodededavoBlending);
    }
    m_isPlaying = true;
    StaticGameEventHub::InvokeCutsceneStarted(type);
}

void CutsceneManager::OnCutsceneFinished(CutsceneType type)
{
    Display().IntroSkipButton()->SetActive(false); // or the run could be ended once more while it fades
    if (type == CutsceneType::Intro)
        FinishIntro();
    else
    {
        Display().FadeAndExitGame(IsRunWon(), false);
        StaticGameEventHub::InvokeOutroCutsceneFinished();
    }
    m_cutsceneTimer = Utils::NoTimerRunning;
}

void CutsceneManager::FinishIntro()
{
    if (m_currentCutscene)
    {
        m_props.HideAllBut(m_currentCutscene->m_propsToKeep);
        LetZombiesCome();
        GameContext::Instance()->PlayerCamera->ResetFOV();
        if (engine::ColourGrading* colours = EyeColours())
            colours->SetVolumeBlending(m_previousColourBlending);
    }
    m_isPlaying = false;
    ToggleIntroState(false);
    StaticGameEventHub::InvokeIntroCutsceneFinished();
    for (const auto& [model, controller] : m_weaponAnimators)
        if (auto* animator = model ? model->GetComponentInChildren<engine::Animator>() : nullptr)
            animator->SetController(controller.get());
    m_weaponAnimators.clear();
    if (Picture::Quality().shadowDistance != m_previousShadowDistance)
        UpdateShadowDistance(m_previousShadowDistance, m_shadowLerpBackTime);
    const auto game = GameContext::Instance();
    if (game->PlayerCamera->Camera()->FarPlane() != m_previousCameraFarClip)
        UpdateCameraFarClip(m_previousCameraFarClip, m_cameraFarClipLerpBackTime);
    SceneLightsOff(false);
    Player().GetComponent<engine::CharacterCapsule>()->SetEnabled(true);
    const auto& light = game->WorldManager->m_levelLightingDefinition;
    SetColourGradingOverride(nullptr, light ? light->m_colourGradingBlend : 0.0f, 1.0f);
    Lightning::Running = true;
}

void CutsceneManager::ToggleIntroState(bool introBegins)
{
    const auto game = GameContext::Instance();
    if (game->InGameAudio)
        game->InGameAudio->PauseBreathing(introBegins);
    m_runSpeed = Player().Speed();
    SetPlayerInControl(!introBegins);
    CutsceneScreen::ShowBars(introBegins);
    Display().SetGrenades(0.0f); // the weapon that comes to hand shows how many there are
    if (introBegins)
        return;

    PlayDelayedSound();
    Player().ResetSpeed();
    StopAllRoutines(); // the caller's own goes on to its next wait
    CleanupResources();
    // What was only half done: nobody runs in the dark, or with their eyes on something far behind.
    Display().BlackScreen()->SetEnabled(false);
    m_lookatTarget = nullptr;
    StopTalk();
    game->PlayerAttack->EquipWeapon(Utils::SupressStartWeapons() ? PlayerAttack::UnarmedWeaponListIndex
                                                                 : PlayerAttack::PrimaryWeaponListIndex,
                                    true);
    if (m_cameraMirror)
        m_cameraMirror->SetLocatorTag(Constants::TagLocatorCameraAttach);
}

void CutsceneManager::PlayDelayedSound() const
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->PrimaryWeapon();
    if (auto* sounds = weapon ? weapon->GetComponent<AudioComponent>() : nullptr)
        sounds->PlayInitialEquipSound();
}

void CutsceneManager::SkipButtonOnClick()
{
    if (!m_currentCutscene) // the button serves other cutscenes too
        return;
    Skipped = true;
    Display().IntroSkipButton()->SetActive(false);
    if (m_type == CutsceneType::Outro)
    {
        StopAllRoutines();
        CleanupResources();
        StopTalk();
        Display().FadeAndExitGame(IsRunWon(), true);
        return;
    }
    m_playerModels->Transform().SetRotation(engine::Quaternion::Identity());
    if (const SceneObject* start = engine::FindByTag("PlayerSpawnPos"))
        Player().Transform().SetPosition(start->Transform().Position() + engine::Vector3(0.0f, 0.5f, 0.0f));
    OnCutsceneFinished(CutsceneType::Intro);
}

void CutsceneManager::CleanupResources()
{
    m_currentCutscene = nullptr;
    if (m_loadedCutsceneResource.IsLoaded())
        m_loadedCutsceneResource.Unload();
    m_loadedCutsceneResource = {};
    const auto game = GameContext::Instance();
    if (m_cutsceneAudio && game && game->InGameAudio)
        game->InGameAudio->RemoveSFX(m_cutsceneAudio.get());
    m_cutsceneAudio = nullptr;
}

/// The clock goes too, or it would end the first line of whatever comes next.
void CutsceneManager::StopTalk()
{
    SetSubtitles({});
    m_cutsceneTimer = Utils::NoTimerRunning;
    StopSounds();
}

/// They stay listed until they are silent.
void CutsceneManager::StopSounds()
{
    for (const std::string& event : m_currentAudioEvents)
        Audio::StopSoundEvent(event, Player().GetObject());
}
