/*
 * Leads a companion through a run: ties it to the player, the zombies and the record of its level,
 * then moves it on each frame according to its state. OnBeforeInit has to come before Init, for
 * the definition and level data it sets are read almost everywhere; updates wait until Init has
 * finished. A frame first fetches back a companion that is too far away, then counts down the
 * timers, and last calls the handler of the current state. Handlers change the state themselves,
 * and RestartRunning is their common way back to running.
 */
#include "companions/behaviour/CompanionBehaviour.h"

#include "companions/CompanionDropBackZone.h"
#include "companions/CompanionQueries.h"
#include "content/AssetNames.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Random.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "game/props/DestructibleProp.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerMovement.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <cmath>

using Brenzo::Core::LogID;
using Brenzo::Core::Logging::Log;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

void CompanionBehaviour::Describe(engine::TypeBuilder<CompanionBehaviour>& type)
{
    // Ties the names used by the template to the members it fills. The names are plain text, so
    // renaming a member does not rename its field.
    type.Field("m_characterController", &CompanionBehaviour::m_characterController)
        .Field("m_animator", &CompanionBehaviour::m_animator)
        .Field("m_bloodpool", &CompanionBehaviour::m_bloodpool)
        .Field("m_screenEffectPool", &CompanionBehaviour::m_screenEffectPool)
        .Field("m_avoidanceDistance", &CompanionBehaviour::m_avoidanceDistance)
        .Field("m_minPantSFXDelay", &CompanionBehaviour::m_minPantSFXDelay)
        .Field("m_maxPantSFXDelay", &CompanionBehaviour::m_maxPantSFXDelay);
}

// The start of a run

void CompanionBehaviour::OnBeforeInit(LevelDefinitionHeader&, CompanionDefinition& definition)
{
    // The order is fixed: GetLevel asks the definition, and the record is looked up by that level.
    // Only a pointer to the record is kept, so the definition must outlive the companion's use of
    // it.
    m_companionDefinition = &definition;
    m_currentLevel = GetLevel();
    m_companionLevelData = &definition.GetLevelData(m_currentLevel);
    Log::Info(LogID::CORE(), "Initializing {0} on level {1}", definition.m_id, m_currentLevel);
    // Cleared before the skills are loaded; afterwards it would wipe out whatever they set.
    m_canSavePlayerFromDeath = false;
    LoadSkills();
}

int CompanionBehaviour::GetLevel() const
{
    // With a single level there is nothing to look up, and its record is the first.
    return m_companionDefinition->NumCompanionLevels() == 1
               ? 0
               : Utils::GetCompanionLevel(m_companionDefinition->m_companionIndex, true);
}

void CompanionBehaviour::Init()
{
    CustomStart();
    m_gameModeManager = GameContext::Instance()->GameModeManager;
    m_gameModeManager->OnRunCompleted.Add(this, &CompanionBehaviour::OnRunCompleted);
    // Before OnInit, where the squad's data may turn it on.
    m_playsEndOfRunAnims = false;
    m_mustStayBackUntilEnd = false;
    m_headLookCooldown = Data().HeadLookCooldownLength;
    OnInit();
    // After OnInit, because the first place may depend on the squad member's data bound there.
    Respawn();
    RestartRunning();
    StartRoutine(FollowGait());
    // Last of all: until then OnUpdate and OnEnable leave it alone, even though CustomStart has
    // already activated the object.
    m_loaded = true;
}

void CompanionBehaviour::CustomStart()
{
    GetObject()->SetActive(true);
    const auto game = GameContext::Instance();
    m_playerMovement = game->PlayerMovement;
    m_playerDeath = game->PlayerDeath;
    m_playerAttack = game->PlayerAttack;
    m_zombieManager = game->ZombieManager;
    // Needs the player's movement, which has just been fetched.
    KeepOutOfTheWay();
    m_currentZVel = m_playerMovement->Speed();
    m_playerDead = false;
    // Nothing left of a streak, so the first attack draws a new one.
    m_numZombiesToEatInARow = 0;
    m_attackCooldown = Utils::NoTimerRunning;
    m_findTargetsCooldown = Utils::NoTimerRunning;
    m_playerDeath->OnPlayerDeath.Add(this, [this](auto...) { OnPlayerDeath(); });
    for (ParticleEffectPool* pool : {&m_bloodpool, &m_screenEffectPool})
        if (pool->HasData())
            pool->Initialise(GetObject());
}

/// It slips past the player and the dead, and feels those who reach out.
void CompanionBehaviour::KeepOutOfTheWay() const
{
    const int layer = GetObject()->Layer();
    // This holds for whole layers, and so for everything that shares the companion's. Only the
    // player's capsule is singled out below.
    engine::Physics::SetLayersMeet(layer, Constants::LayerNoPlayerCollision, false);
    engine::Physics::SetLayersMeet(layer, Constants::LayerZombieContact, true);
    if (auto* player = m_playerMovement->GetComponent<engine::CharacterCapsule>())
        m_characterController->IgnoreContacts(*player);
}

void CompanionBehaviour::OnInit()
{
    // Target and present gait start out equal, so it does not speed up from standing. This must
    // precede the squad's data, which may replace both.
    m_targetAnimSpeed = m_currentAnimSpeed = FullRun;
    BindSquadMemberData();
    const auto& world = GameContext::Instance()->WorldManager;
    if (m_companionDefinition->m_hasStartAudio)
        world->PlayCompanionStartAudio(*this);
    if (world->m_levelDefinitionHeader->m_isFlashlight && m_companionDefinition->FlashlightEnabled())
        AttachFlashlightLighting();
}

void CompanionBehaviour::BindSquadMemberData()
{
    // Nothing of an earlier run may remain when there is no squad this time.
    SquadMemberData.reset();
    if (!Squad())
        return;
    for (const auto& member :
         GameContext::Instance()->WorldManager->m_levelDefinitionHeader->m_levelSquadData.m_companions)
        if (member.m_companionDefinition == m_companionDefinition)
        {
            SquadMemberData = member;
            break;
        }
    // Outside the squad's list it keeps the full run from OnInit and plays no animations at the
    // end.
    if (!SquadMemberData)
        return;
    m_playsEndOfRunAnims = SquadMemberData->m_hasEndCutsceneAnimation;
    // One number serves both as gait and as metres per second.
    m_targetAnimSpeed = m_currentAnimSpeed = m_currentZVel = SquadMemberData->m_initialSpeed;
    m_noAccelerationDelay = SquadMemberData->m_noAccelerationTime;
    // While the delay lasts, the animator is given the speed directly instead of being led up to
    // it.
    if (Utils::IsTimerRunning(m_noAccelerationDelay))
        m_animator->SetFloat(PARAM_SPEED, m_currentAnimSpeed);
}

void CompanionBehaviour::AttachFlashlightLighting()
{
    // A missing asset is only logged, and the companion runs on without its light.
    const auto* lighting = AssetBundleManager::Instance()->LoadAsset<SceneObject>(
        Constants::LevelWeaponsAssetBundle, m_companionDefinition->m_flashlightLightingPrefab);
    if (lighting)
        engine::Instantiate(*lighting, GetObject());
    else
        Log::Error(LogID::CORE(),
                   "Could not load companion flashlight prefab: " + m_companionDefinition->m_flashlightLightingPrefab);
}

// Who it is, and where

const CompanionData& CompanionBehaviour::Data() const
{
    return m_companionDefinition->baseCompanionData;
}

const CompanionLevelData& CompanionBehaviour::CurrentLevelData() const
{
    // The lent record is not owned: whoever lends it must keep it alive until the override is set
    // back to null.
    return m_companionLevelDataOverride ? *m_companionLevelDataOverride : *m_companionLevelData;
}

SceneObject* CompanionBehaviour::ModelNode() const
{
    return m_animator ? m_animator->GetObject() : GetObject();
}

::Squad* CompanionBehaviour::Squad() const
{
    const auto& world = GameContext::Instance()->WorldManager;
    // Null without a world as well as in a level without a squad; BindSquadMemberData stops at
    // either.
    return world ? world->m_levelSquad.get() : nullptr;
}

bool CompanionBehaviour::IsInCutscene() const
{
    const auto& cutscenes = GameContext::Instance()->CutsceneManager;
    return cutscenes && cutscenes->IsPlayingCutscene();
}

float CompanionBehaviour::AttackRadius() const
{
    return Data().AttackRadius;
}

float CompanionBehaviour::TargetDistanceAhead() const
{
    return Data().TargetDistanceAheadOfPlayer;
}

float CompanionBehaviour::XDistanceMinimum() const
{
    // With a minimum of 2 and a share of 0.5 it keeps 1 metre aside.
    return Data().XDistanceMinimum * m_laneShare;
}

Vector3 CompanionBehaviour::Position() const
{
    return Transform().Position();
}

Vector3 CompanionBehaviour::PlayerPosition() const
{
    return m_playerMovement->Transform().Position();
}

void CompanionBehaviour::FaceAhead()
{
    // No rotation means looking along +Z, the way the run goes.
    Transform().SetRotation({});
}

void CompanionBehaviour::SetAnimationTrigger(engine::NameHash trigger, bool)
{
    // There is no lock in this kind, so the flag makes no difference here.
    m_animator->SetTrigger(trigger);
}

// Its states

/// Whatever an ability had it do is over. The run may be over too.
void CompanionBehaviour::OnEnable()
{
    const bool rests = State() == CompanionState::EndOfLevelStill && !m_playsEndOfRunAnims;
    // Only the animator is told; the state remains as it was.
    if (m_loaded)
        m_animator->SetTrigger(rests ? TRIGGER_END_OF_LEVEL : TRIGGER_START_RUNNING);
}

void CompanionBehaviour::OnUpdate()
{
    if (m_pauseUpdate || !m_loaded)
        return;
    // At the end of the level or in a zone that holds it back the distance is intended, and
    // fetching it back would undo it.
    if (State() != CompanionState::EndOfLevelStill && !m_mustStayBackUntilEnd && !m_dropBackData && ShouldRespawn())
        Respawn();
    if (State() != CompanionState::SpawnedAmmo)
        UpdatePanting();
    // Before the state's handler, so a cooldown that ends in this frame already lets it act.
    UpdateTimers();
    // Asked only until it has once been true; from then on the flag stands.
    if (!m_mustStayBackUntilEnd && m_playsEndOfRunAnims)
        CheckEndOfLevelProximity();
    UpdateState();
}

void CompanionBehaviour::UpdateTimers()
{
    // The timer of the leap is missing here because UpdateAttackingZombie counts it down itself.
    for (float* timer : {&m_attackCooldown, &m_findTargetsCooldown, &m_dodgeCooldown, &m_headLookCooldown})
        Utils::UpdateTimer(*timer, Time::Delta());
}

void CompanionBehaviour::UpdateState()
{
    switch (State())
    {
    case CompanionState::Running:
        return UpdateRunning();
    case CompanionState::AttackingZombieMoving:
        return UpdateMoveToAttackTarget();
    case CompanionState::AttackingZombie:
        return UpdateAttackingZombie();
    case CompanionState::SpawningAmmo:
    case CompanionState::SpawnedAmmo:
        return UpdateSpawningAmmo();
    case CompanionState::LastChanceAttacking:
        // The player's struggle leads it; any movement from here would tear it out of the
        // animation.
        return;
    case CompanionState::StayBack:
        return UpdateStayBackRunning();
    case CompanionState::EndOfLevelMoving:
    case CompanionState::EndOfLevelStill:
        return UpdateEndOfLevel();
    case CompanionState::StandBy:
        return UpdateStandby();
    }
}

void CompanionBehaviour::UpdateRunning()
{
    CheckForRetreat();
    // Every step may end the running, so the state is asked anew before the next. Once a target is
    // chosen, the steering is skipped and the chase begins with the next frame.
    if (IsRunning())
        UpdateSkills();
    if (IsRunning())
        CheckForAttackTarget();
    if (IsRunning())
        OnUpdateRunning();
}

void CompanionBehaviour::OnUpdateRunning()
{
    UpdateHeadLook();
    // The target must be renewed before the move, which heads for it.
    UpdateRunningTargetPosition(TargetDistanceAhead());
    UpdateMoveToTargetPosition();
}

void CompanionBehaviour::RestartRunning()
{
    // Only some animators know cover and struggle; the others skip both.
    if (m_animator->HasParameter(PARAM_TAKE_COVER))
    {
        m_animator->SetBool(PARAM_TAKE_COVER, false);
        m_animator->SetBool(PARAM_STRUGGLING, false);
    }
    if (ResetSpeedUponRestartRunning())
        m_targetAnimSpeed = FullRun;
    m_zombieAttackTarget = nullptr;
    SetState(CompanionState::Running);
    // After the state is set, so an override can still choose another one.
    OnRestartRunning();
}

void CompanionBehaviour::UpdateStandby()
{
    constexpr float PlayerLead = 3.0f; // metres
    // It waits until the player is more than 3 metres ahead: standing at z 40, it starts at 43.5
    // but not yet at 43.
    if (PlayerPosition().z - Position().z > PlayerLead)
        RestartRunning();
}

// Behind the player

void CompanionBehaviour::OnCompanionDropBackZoneEnter(bool entered, const CompanionDropBackZoneData* data)
{
    // The data still belongs to the zone and has to last as long as the companion is in it.
    m_dropBackData = entered ? data : nullptr;
}

void CompanionBehaviour::CheckForRetreat()
{
    if (m_playerMovement->OnVehicle() || m_dropBackData)
        StartRetreating();
}

void CompanionBehaviour::StartRetreating()
{
    SetState(CompanionState::StayBack);
}

bool CompanionBehaviour::MustRestartRunning()
{
    const bool reason = m_mustStayBackUntilEnd || m_playerMovement->OnVehicle() || m_dropBackData;
    // A distance of exactly 0 marks a companion that does not stay back, whatever the reason.
    return !reason || Data().StayBackDistance == 0.0f;
}

void CompanionBehaviour::UpdateStayBackRunning()
{
    if (MustRestartRunning())
        return RestartRunning();
    // Near the end, once it is behind the player, it is no longer steered from here.
    if (m_mustStayBackUntilEnd && Position().z < PlayerPosition().z)
        return;
    const bool ofZone = m_dropBackData && m_dropBackData->m_overrideRetreatDistance;
    // Negative, since the distance is counted ahead of the player: a retreat of 6 puts it 6 metres
    // behind. The zone's own distance goes before the general one.
    UpdateRunningTargetPosition(ofZone ? -m_dropBackData->m_retreatDistanceTarget : -Data().StayBackDistance);
    UpdateMoveToTargetPosition();
}

bool CompanionBehaviour::ShouldRespawn() const
{
    const Vector3 furthest = Data().MaxDistanceFromPlayer;
    const Vector3 offset = Position() - PlayerPosition();
    // Aside and in height both directions count, along the road only what lies behind: with a
    // limit of 30 it is fetched back from 31 behind, but not from 31 ahead.
    return std::abs(offset.x) > furthest.x || std::abs(offset.y) > furthest.y || -offset.z > furthest.z;
}

void CompanionBehaviour::Respawn()
{
    // Only the first time, and only for a squad member in a cutscene, which needs it at its
    // appointed place. Every later call takes the usual one.
    if (IsInCutscene() && SquadMemberData && !m_wasInitialSpawnPosUsed)
    {
        m_wasInitialSpawnPosUsed = true;
        // One metre above the player's height, so that the ray down does not begin in the ground.
        const Vector3 start =
            PlayerPosition() + Vector3(XDistanceMinimum(), 1.0f, SquadMemberData->m_initialPositionOffset);
        bool hitGround = false;
        Transform().SetPosition(Utils::RaycastToGround(start, true, hitGround));
    }
    else
        Transform().SetPosition(GetRespawnPosition());
    // Or it would drift out of its lane at once. The forward speed is kept.
    m_currentXVel = 0.0f;
    FaceAhead();
}

Vector3 CompanionBehaviour::GetRespawnPosition() const
{
    constexpr float BehindVehicle = 20.0f;
    constexpr float BehindPlayer = 5.0f; // at most
    // In a zone it returns to where it was heading, not to the player it is meant to keep away
    // from.
    if (m_dropBackData)
        return m_targetPos;
    // A draw of 0.4 puts it 2 metres behind the player. Behind a vehicle the distance is fixed.
    const float back = m_playerMovement->OnVehicle() ? BehindVehicle : BehindPlayer * engine::Random::Range(0.0f, 1.0f);
    return PlayerPosition() + Vector3(XDistanceMinimum(), 1.0f, -back);
}

// The end of the level

void CompanionBehaviour::CheckEndOfLevelProximity()
{
    constexpr float DecelerationDistance = 60.0f;
    const WorldManager& world = *GameContext::Instance()->WorldManager;
    // A level without an end has no distance left to measure.
    if (world.m_levelDefinitionHeader->IsLevelInfinite())
        return;
    const float lag = PlayerPosition().z - Position().z;
    // The remaining distance is the player's, so the companion's lag is added in the same units.
    // At a scale of 1 and with 50 left, 15 behind makes 65 and it runs on; 5 behind makes 55 and
    // it falls back.
    if (m_gameModeManager->GetRemainingRunDistance() + lag * world.m_distanceScale > DecelerationDistance)
        return;
    // Keeps MustRestartRunning from ending the state below, and stops both this check and the
    // respawning. Init clears it.
    m_mustStayBackUntilEnd = true;
    SetState(CompanionState::StayBack);
}
