#include "presentation/InGameAudio.h"

#include "content/bundles/AssetBundleManager.h"
#include "content/levels/LevelDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/RunIntensityManager.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "player/PlayerAttack.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerFootsteps.h"
#include "player/PlayerLastChance.h"
#include "player/PlayerMovement.h"
#include "presentation/Audio.h"
#include "presentation/AudioManager.h"
#include "profile/PlayerProfile.h"
#include "ui/UIManager.h"
#include "ui/hud/UIHUD.h"
#include "utils/Constants.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"

#include <array>

using engine::Time;

namespace
{

void MoveToMix(std::string_view family, std::string_view snapshot, float seconds)
{
    engine::Sound::Mixer().MoveTo(family, snapshot, seconds);
}

/// The air of a place, and the template that brings its sound.
struct Bed
{
    std::string_view event;
    std::string_view prefab;
};

/// In the order of AmbientAudio; empty where the level has beds of its own.
constexpr std::array<Bed, 26> Beds{{
    {Audio::DayAtmos, "Open"},
    {Audio::NightAtmos, "Open"},
    {Audio::HeavySnowAtmos, "Snow"},
    {Audio::LightRainAtmos, "Rain"},
    {Audio::MediumSnowAtmos, "Snow"},
    {Audio::SwampDayAtmos, "Swamp"},
    {Audio::SwampNightAtmos, "Swamp"},
    {Audio::SwampRainAtmos, "Rain"},
    {Audio::ForestStormLoomingAtmos, "Rain"},
    {Audio::ForestFireMediumAtmos, "Fire"},
    {Audio::ForestFireHeavyAtmos, "Fire"},
    {Audio::CowAtmos, "Open"},
    {Audio::JunkyardAtmos, "Town"},
    {Audio::NetherworldAtmos, "Below"},
    {},
    {Audio::RiverLight, "Swamp"},
    {Audio::CanoeStormHeavy, "Rain"},
    {Audio::Stream2DAtmos, "Swamp"},
    {Audio::SirenAtmos, "Town"},
    {Audio::IceCavernAtmos, "Below"},
    {Audio::HeavyRainAtmos, "Rain"},
    {Audio::DistantBattleAtmos, "Town"},
    {Audio::MineAtmos, "Below"},
    {Audio::ZQ1Atmos, "Open"},
    {Audio::BittenAtmos, "Below"},
    {Audio::BittenWithHeartbeatAtmos, "Below"},
}};

const Bed& BedOf(const LevelLightingDefinition& lighting)
{
    return Beds.at(static_cast<size_t>(lighting.m_ambientAudio));
}

void LoadBed(const Bed& bed)
{
    if (bed.prefab.empty())
        return;
    if (const auto* prefab = AssetBundleManager::Instance()->LoadAsset<engine::SceneObject>(
            Constants::LevelAudioAssetBundle,
            StringUtils::Format("Assets/NotResources/Ambience/{0}.prefab", bed.prefab)))
        GameContext::Instance()->AudioManager->AddAmbientSFX(*prefab);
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
        .Field("m_distanceFromZombieForMusicStab", &InGameAudio::m_distanceFromZombieForMusicStab);
}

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
    MoveToMix("Effects", "Normal", 0.01f);
    MoveToMix("Music", "Normal", 0.01f);
}

void InGameAudio::ListenToPlayer()
{
    m_playerDeath->OnPlayerBeginDeath.Add(this, &InGameAudio::OnPlayerBeginDeath);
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
}

void InGameAudio::OnDestroy()
{
    if (const auto game = GameContext::Instance(); game && game->InGameAudio == this)
        game->InGameAudio = nullptr;
}

// The run

void InGameAudio::OnLevelLoaded(const LevelDefinition& level)
{
    const float lastSpeed = level.m_overridePlayerMovementSetting ? level.m_maxRunningSpeed : m_playerMovement->Speed();
    m_runIntensityTriggerEndRemainingDist = lastSpeed * m_runIntensityTriggerEndRemainingTime;
    if (const LevelLightingDefinition* lighting = m_worldManager->m_levelLightingDefinition.get())
    {
        LoadBed(BedOf(*lighting));
        SetEnvironmentAtmos(*lighting);
    }
    PlayZombieAtmos();
}

void InGameAudio::OnRunOver()
{
    PauseBreathing(true);
    StopRunMusic();
}

void InGameAudio::OnPauseMenuShown(bool shown)
{
    PauseBreathing(shown);
    MoveToMix("Effects", shown ? "Paused" : "Normal", shown ? 0.66f : 0.2f);
    if (!shown)
        MoveToMix("Music", "Normal", 0.2f);
}

void InGameAudio::OnCutsceneStarted()
{
    StopRunMusic();
    m_inCutscene = true;
    MoveToMix("Effects", "Cutscene", 1.5f);
}

void InGameAudio::OnIntroCutsceneFinished()
{
    m_inCutscene = false;
    SetInitialMusic();
    MoveToMix("Effects", "Normal", 0.5f);
}

void InGameAudio::OnOutroCutsceneFinished()
{
    m_inCutscene = false;
    MoveToMix("Effects", "EndRun", 3.0f);
}

void InGameAudio::OnRetryPopupShown()
{
    ChangeRunMusic(RunIntensity::Low);
}

void InGameAudio::OnPhaseChangeBegin(std::string_view phase, bool, std::string_view)
{
    if (phase != "Menu" && phase != "Reload")
        return;
    OnRunOver();
    StopEnvironmentAtmos();
    StopZombieAtmos();
    GameContext::Instance()->AudioManager->RemoveGameSFXComponents();
}

void InGameAudio::SetEnvironmentAtmos(const LevelLightingDefinition& lighting)
{
    StopEnvironmentAtmos();
    m_currentAtmosEvent = BedOf(lighting).event;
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

void InGameAudio::ChangeRunMusic(RunIntensity intensity)
{
    if (m_inCutscene)
        return;
    StopRunMusic();
    m_lastRunMusicEvent = StringUtils::Format(Audio::RunMusicFormat, base::EnumToText(intensity), 0);
    m_timeLastRunIntensityChange = Time::Game();
    m_runIntensityLastPlayed = intensity;
    PlayOnPlayer(m_lastRunMusicEvent);
}

void InGameAudio::StopRunMusic()
{
    StopOnPlayer(m_lastRunMusicEvent);
}

void InGameAudio::SetInitialMusic()
{
    const auto header = m_worldManager->m_levelDefinitionHeader;
    ChangeRunMusic(header && header->m_isFlashlight ? RunIntensity::Start : RunIntensity::Low);
}

void InGameAudio::OnMusicIntensityOverride(RunIntensity intensity)
{
    if (intensity != m_runIntensityLastPlayed)
        ChangeRunMusic(intensity);
}

void InGameAudio::OnRunIntensityChanged(RunIntensity, RunIntensity to)
{
    if (const int wanted = GameContext::Instance()->RunIntensityManager->MusicIntensityOverride(); wanted >= 0)
        to = static_cast<RunIntensity>(wanted);
    if (m_inCutscene || m_runIntensityLastPlayed == RunIntensity::End ||
        m_runIntensityLastPlayed == RunIntensity::Start || to == m_runIntensityLastPlayed)
        return;
    const float coolDown = to < m_runIntensityLastPlayed ? m_runIntensityDropCoolDown : m_runIntensityIncreaseCoolDown;
    if (Time::Game() - m_timeLastRunIntensityChange >= coolDown)
        ChangeRunMusic(to);
}

void InGameAudio::OnUpdate()
{
    if (m_lastRunMusicEvent.empty() || m_gameModeManager->m_runCompleted)
        return;
    if (m_runIntensityLastPlayed == RunIntensity::Start)
        UpdateStartMusic();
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
    PlayOnPlayer(Audio::MusicStab);
    ChangeRunMusic(RunIntensity::Low);
}

bool InGameAudio::IsNearTarget() const
{
    const WeaponBehaviour* const weapon = m_playerAttack->EquippedWeapon();
    if (!weapon || weapon->CurrentTargets().empty() || !weapon->CurrentTargets().front())
        return false;
    const engine::Vector3 target = weapon->CurrentTargets().front()->Transform().Position();
    return engine::Distance(target, m_playerPhysics->Transform().Position()) <= m_distanceFromZombieForMusicStab;
}
