/*
 * Steers an armed companion that runs beside the player, shoots zombies and makes way when it
 * would block the player's aim. While running it picks a lane by cost; if none is good enough it
 * retreats, and the sign of m_laneShare decides on which side it comes up again. An attack first
 * raises the weapon through a routine, then fires staggered shots at the target, and afterwards a
 * delay holds back the next choice. Concentrated fire mode changes many of these steps: the
 * companion no longer falls back, keeps its weapon up and fires bursts at points given by the
 * squad.
 */
#include "companions/behaviour/HumanCompanionBehaviour.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "companions/Squad.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "core/text/StringUtils.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/Objects.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/world/Layers.h"
#include "graphics/particles/MuzzleFlashEffectPlayer.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/Audio.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "utils/random/RNGUtils.h"
#include "weapons/projectiles/GrenadeAttack.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>
#include <limits>

using engine::Physics;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

// Shared by ducking and by the choice of lane, so that a lane outside this width is also one where
// it needn't duck.
constexpr float WidthOfAim = 1.6f; // metres to each side of the player

} // namespace

void HumanCompanionBehaviour::Describe(engine::TypeBuilder<HumanCompanionBehaviour>& type)
{
    type.Field("m_grenadeAttach", &HumanCompanionBehaviour::m_grenadeAttach)
        .Field("m_weapons", &HumanCompanionBehaviour::m_weapons)
        .Field("m_equippedWeaponIndex", &HumanCompanionBehaviour::m_equippedWeaponIndex)
        .Field("m_muzzleFlashEffect", &HumanCompanionBehaviour::m_muzzleFlashEffect)
        .Field("m_weaponPrefab", &HumanCompanionBehaviour::m_weaponPrefab)
        .Field("m_weaponBehaviour", &HumanCompanionBehaviour::m_weaponBehaviour);
}

const HumanCompanionDefinition& HumanCompanionBehaviour::HumanDefinition() const
{
    return static_cast<const HumanCompanionDefinition&>(*Definition());
}

const HumanCompanionData& HumanCompanionBehaviour::HumanCompanionBaseData() const
{
    return HumanDefinition().m_humanCompanionData;
}

std::string HumanCompanionBehaviour::GetAudioEventString(std::string_view format) const
{
    return StringUtils::Format(format, HumanDefinition().m_soldierIndex);
}

// The start of a run

void HumanCompanionBehaviour::OnInit()
{
    m_isInConcentratedFireMode = false;
    SetCanSavePlayerFromDeath(!HumanDefinition().m_forceDisableSaving);
    ShowWeapon(m_equippedWeaponIndex);
    // Brings the animator in line with m_currentAimingValue, because Aim compares only with that
    // field and would otherwise skip a needed change.
    Animator()->SetFloat(PARAM_AIMING, m_currentAimingValue);
    CompanionBehaviour::OnInit();
    MakeWeapon();
}

void HumanCompanionBehaviour::MakeWeapon()
{
    // A prefab replaces whatever weapon behaviour the template had set; without a prefab the
    // template's own is used. The owner is assigned before Initialise so that the weapon can
    // already reach it there.
    if (m_weaponPrefab)
    {
        const Vector3 place = m_grenadeAttach ? m_grenadeAttach->Transform().Position() : Position() + Vector3::Up();
        SceneObject* weapon = engine::Instantiate(*m_weaponPrefab, GetObject());
        weapon->Transform().SetPosition(place);
        m_weaponBehaviour = weapon->GetComponent<CompanionWeaponBehaviour>();
    }
    if (!m_weaponBehaviour)
        return;
    m_weaponBehaviour->Companion = this;
    m_weaponBehaviour->Initialise();
}

void HumanCompanionBehaviour::ShowWeapon(int index) const
{
    // An index that matches no weapon, such as -1, hides them all; cmp_equal keeps a negative
    // index from turning into a huge unsigned one.
    for (size_t i = 0; i < m_weapons.size(); ++i)
        m_weapons[i]->SetActive(std::cmp_equal(i, index));
}

void HumanCompanionBehaviour::SetAnimationTrigger(engine::NameHash trigger, bool ignoreLock)
{
    // Triggers the animator doesn't have are skipped, and a locked animator takes one only if the
    // caller passes ignoreLock, as the reset after a takedown does.
    if (Animator()->HasParameter(trigger) && (ignoreLock || !Animator()->GetBool(PARAM_LOCKED)))
        Animator()->SetTrigger(trigger);
}

void HumanCompanionBehaviour::SetState(CompanionState state)
{
    // During the opening cutscene, while the delay runs, requests for any state but Running are
    // dropped silently, so a caller can't rely on the state having changed.
    const bool opensTheRun = IsInCutscene() && Utils::IsTimerRunning(m_noAccelerationDelay);
    if (!opensTheRun || state == CompanionState::Running)
        CompanionBehaviour::SetState(state);
}

void HumanCompanionBehaviour::OnUpdate()
{
    CompanionBehaviour::OnUpdate();
    if (m_playerMovement) // it has been initialised
        Animator()->SetBool(PARAM_DUCKING, IsBeforeGun());
}

/// Or nearly: it has to be down in time.
bool HumanCompanionBehaviour::IsBeforeGun() const
{
    // Slightly behind the player still counts. At 5 m ahead and 1 m aside it ducks; at 2 m aside
    // it stays up, being outside the 1.6 m.
    constexpr float Nearest = -2.0f; // metres
    constexpr float Farthest = 12.0f;
    const Vector3 offset = Position() - PlayerPosition();
    return offset.z > Nearest && offset.z < Farthest && std::abs(offset.x) < WidthOfAim && !IsInCutscene();
}

void HumanCompanionBehaviour::UpdateTimers()
{
    CompanionBehaviour::UpdateTimers();
    // The two retreat timers are missing here on purpose: CheckForRetreat and MustRestartRunning
    // count them down themselves, and listing them too would make them run twice as fast.
    for (float* timer : {&m_attackDelayTimer, &m_burstFireDelay, &m_noAccelerationDelay})
        Utils::UpdateTimer(*timer, Time::Delta());
}

uint32_t HumanCompanionBehaviour::GetCollisionLayers() const
{
    return CompanionBehaviour::GetCollisionLayers() | 1u << Constants::LayerNoPlayerCollision;
}

bool HumanCompanionBehaviour::ResetSpeedUponRestartRunning() const
{
    return !m_isInConcentratedFireMode && !Utils::IsTimerRunning(m_noAccelerationDelay);
}

// Falling back

void HumanCompanionBehaviour::UpdateRunningTargetPosition(float distanceFromPlayer)
{
    constexpr float CheckInterval = 2.0f; // seconds
    // The side changes only while it is behind the player, so it doesn't cross in front of the
    // gun. Copysign keeps the size of the share and replaces just its sign.
    if (Position().z < PlayerPosition().z)
        m_laneShare = std::copysign(m_laneShare, m_nextSide);
    CompanionBehaviour::UpdateRunningTargetPosition(distanceFromPlayer);
    if (!Utils::IsTimerRunning(m_retreatCooldown))
        m_retreatCooldown = CheckInterval;
}

/// Takes the free lane nearest its own on its side of the player. Where there is none it falls back, or it would hide
/// whom the player aims at, and comes up again on the other side.
const SceneObject* HumanCompanionBehaviour::AvoidObstacles()
{
    constexpr int Lanes = 25;
    constexpr float Width = 0.5f; // metres
    constexpr float CostOfWay = 0.5f;
    constexpr float CostInTheWay = 5.0f;
    constexpr float CostOfStopping = 10.0f; // whoever fires together with others rather runs before the player
    // Kept apart because the loop overwrites m_targetPos.x, while all lanes are measured from the
    // starting one.
    const float own = m_targetPos.x;
    const float side = std::copysign(1.0f, XDistanceMinimum());
    const float sideOfPlayer = std::copysign(1.0f, Position().x - PlayerPosition().x);
    Obstruction least;
    least.cost = std::numeric_limits<float>::infinity();
    for (int i = 0; i < Lanes; ++i)
    {
        // Lanes fan out in half-metre steps: i = 0 is its own, 1 and 2 lie 0.5 m to either side,
        // 23 and 24 lie 6 m away. The farthest costs 3 for the way, less than the 5 for standing
        // in the aim, so a free lane outside the aim wins over any inside it.
        const float way = Width * static_cast<float>((i + 1) / 2);
        const float x = own + (i % 2 == 0 ? side : -side) * way;
        const bool isInTheWay = (x - PlayerPosition().x) * sideOfPlayer < WidthOfAim;
        const float cost = CostOfWay * way + (isInTheWay ? CostInTheWay : 0.0f);
        // What stands in a lane can only add to its cost, so lanes that have already lost are
        // spared the physics casts. On equal cost the lane tried first stays.
        if (cost >= least.cost)
            continue;
        Obstruction lane = ObstructionOf(x);
        lane.cost += cost + (m_isInConcentratedFireMode && lane.Stops() ? CostOfStopping : 0.0f);
        if (lane.cost >= least.cost)
            continue;
        least = lane;
        m_targetPos.x = x;
    }
    if (least.cost >= CostInTheWay && MayFallBack())
    {
        StartRetreating();
        // Must follow StartRetreating, which resets m_nextSide to 1. With a share of 0.8 and the
        // companion on its intended side, this gives -1, and the share becomes -0.8 once it is
        // behind the player; if it is on the wrong side already, the sign stays.
        m_nextSide = std::copysign(1.0f, m_laneShare) * (side == sideOfPlayer ? -1.0f : 1.0f);
    }
    return least.Stops() ? least.obstacle.get() : nullptr;
}

/// Whoever fires together with others stays with them.
bool HumanCompanionBehaviour::MayFallBack() const
{
    return IsRunning() && !m_isInConcentratedFireMode;
}

/// What stands in the way costs the more the nearer it is. The dead cost less: they may yet go aside, or fall.
HumanCompanionBehaviour::Obstruction HumanCompanionBehaviour::ObstructionOf(float lane) const
{
    constexpr float LookForTheDead = 3.0f; // metres
    constexpr float RoomToFallBack = 6.0f; // before what bars its way
    // Example: 4 m ahead of the player and free to fall back, it looks 4 + 1 + 6 = 11 m ahead; in
    // concentrated fire mode only 5 m.
    constexpr float Margin = 1.0f;
    // Whoever falls back runs at half the player's speed: as far again as it is ahead, until they pass it.
    const float lookAhead = Position().z - PlayerPosition().z + Margin + (MayFallBack() ? RoomToFallBack : 0.0f);
    const Vector3 halfBody(0.5f, 0.5f, 0.1f);
    // Extra width for the long look only, which makes the box 0.9 m to each side instead of 0.5 m.
    const Vector3 room(0.4f, 0.0f, 0.0f);
    const Vector3 chest = Position() + Vector3::Up();
    const Vector3 beside(lane, chest.y, chest.z);
    // A prop between it and the lane bars the way there, so the lane gets the full cost, as if the
    // obstacle stood at distance zero.
    if (const auto wall = Physics::CastLine(chest, beside, 1u << Constants::LayerProp))
        return {lookAhead, 0.0f, wall->Object()};
    Obstruction worst;
    // The cost is the part of the look that lies beyond the hit: something 3 m away in an 11 m
    // look costs 8. The short look can't cost more than 3. Only the dearer of the two looks
    // counts, not their sum.
    const auto look = [&](const Vector3& half, float length, uint32_t layers) {
        const auto hit = Physics::CastBox(beside, half, Vector3::Forward(), {}, length, layers);
        if (hit && length - hit->distance > worst.cost && !IsPassable(*hit->Object()))
            worst = {length - hit->distance, hit->distance, hit->Object()};
    };
    look(halfBody + room, lookAhead, CompanionBehaviour::GetCollisionLayers());
    look(halfBody, LookForTheDead, GetCollisionLayers());
    return worst;
}

/// On the other side it runs further back, or it would hide whoever belongs there.
float HumanCompanionBehaviour::TargetDistanceAhead() const
{
    constexpr float ShareOnOtherSide = 0.5f;
    // Crossing comes first: a negative distance puts the target behind the player, where it can
    // change sides. Otherwise a base distance of 6 m becomes 3 m on the other side.
    if (MustCrossBehind())
        return -Data().StayBackDistance;
    const float distance = CompanionBehaviour::TargetDistanceAhead();
    return m_laneShare < 0.0f ? ShareOnOtherSide * distance : distance;
}

/// Whoever comes up again on the other side of the player has to be there before it passes them, unless houses bar its
/// way.
bool HumanCompanionBehaviour::MustCrossBehind() const
{
    constexpr float Beside = 1.0f;         // metres
    constexpr float LengthOfAHouse = 8.0f; // a car or a hut is soon passed
    const Vector3 offset = Position() - PlayerPosition();
    // Nothing to cross if it is level with the player or ahead, or already at least a metre out on
    // the side it is heading for.
    if (offset.z >= 0.0f || offset.x * std::copysign(1.0f, XDistanceMinimum()) >= Beside)
        return false;
    const auto isBarred = [this](float ahead) {
        const Vector3 chest = Position() + Vector3(0.0f, 1.0f, ahead);
        const Vector3 lane(PlayerPosition().x + XDistanceMinimum(), chest.y, chest.z);
        return Physics::CastLine(chest, lane, 1u << Constants::LayerProp).has_value();
    };
    // The way counts as barred only if props block the line to the lane both here and 8 m further
    // on.
    return !isBarred(0.0f) || !isBarred(LengthOfAHouse);
}

void HumanCompanionBehaviour::CheckForRetreat()
{
    CompanionBehaviour::CheckForRetreat();
    // The order of the conditions matters: the cooldown counts down only outside concentrated fire
    // and cutscenes, and the chance is drawn only when the timer reports true.
    // UpdateRunningTargetPosition then arms it again for the next draw.
    if (!m_isInConcentratedFireMode && !IsInCutscene() && Utils::UpdateTimer(m_retreatCooldown, Time::Delta()) &&
        HumanCompanionBaseData().RetreatChance > RNGUtils::RandomValue())
        StartRetreating();
}

void HumanCompanionBehaviour::StartRetreating()
{
    CompanionBehaviour::StartRetreating();
    // Default for an ordinary retreat: it comes up on the side of a positive share. AvoidObstacles
    // overrides this afterwards.
    m_nextSide = 1.0f;
    m_retreatDurationTimer = HumanCompanionBaseData().RetreatDuration;
}

bool HumanCompanionBehaviour::MustRestartRunning()
{
    // Returning here also leaves the retreat timer untouched, so time spent in a drop-back zone
    // doesn't count towards it.
    if (m_mustStayBackUntilEnd || IsInDropBackZone())
        return false;
    if (!m_playerMovement->OnVehicle() && !Utils::IsTimerRunning(m_retreatDurationTimer))
        return true;
    return Utils::UpdateTimer(m_retreatDurationTimer, Time::Delta());
}

// Aiming

void HumanCompanionBehaviour::Aim(bool back)
{
    const float target = back ? 0.0f : 1.0f;
    // Callers ask for the same pose frame after frame; the comparison keeps them from restarting
    // the movement each time, which would hold it at its beginning.
    if (m_aimingOverriden || target == m_currentAimingValue)
        return;
    m_currentAimingValue = target;
    // Two routines writing PARAM_AIMING at once would fight over it.
    StopRoutine(m_aimingCoroutine);
    m_aimingCoroutine = StartRoutine(MoveAim(target));
}

engine::Routine HumanCompanionBehaviour::MoveAim(float target)
{
    constexpr float Duration = 0.5f; // seconds
    const float start = Time::Game();
    for (float passed = 0.0f; passed < Duration; passed = Time::Game() - start)
    {
        // Runs from the opposite end to the target: raising gives 0 at the start and 0.5 after
        // 0.25 s.
        Animator()->SetFloat(PARAM_AIMING, engine::Lerp(1.0f - target, target, passed / Duration));
        co_await engine::NextFrame();
    }
    Animator()->SetFloat(PARAM_AIMING, target); // long frames would never let it arrive
}

bool HumanCompanionBehaviour::IsAimingDone() const
{
    // Reached about 0.45 s into the half second of raising, so firing needn't wait for the last
    // bit.
    constexpr float NearlyUp = 0.9f;
    return m_aimingOverriden || Animator()->GetFloat(PARAM_AIMING) > NearlyUp;
}

// Targets

float HumanCompanionBehaviour::AttackRadius() const
{
    return m_attackRadiusOverride.value_or(CompanionBehaviour::AttackRadius());
}

void HumanCompanionBehaviour::SetAttackDelays(float now, float afterKill)
{
    // The first value holds back the next target from now on; the second is loaded into the same
    // timer by CanPickNextTarget after a kill.
    m_attackDelayTimer = now;
    m_attackDelay = afterKill;
}

bool HumanCompanionBehaviour::CanPickNextTarget()
{
    const ZombieBehaviour* last = m_lastTarget.get(); // whom it has forgotten as soon as it ran on
    if ((HasAttackTarget() && !IsAttackTargetAlive()) || (last && !last->CanInteractWith()))
    {
        ClearTargets();
        // Forgetting the last target makes the delay start once per kill. If it stayed, each call
        // would load the timer anew and it couldn't run out.
        m_lastTarget = nullptr;
        m_attackDelayTimer = m_attackDelay;
    }
    // An override of zero for the radius thus stops it from choosing targets altogether.
    if (!m_weaponBehaviour->CanFireWeapon() || AttackRadius() == 0.0f)
        return false;
    return CompanionBehaviour::CanPickNextTarget() ||
           (m_isInConcentratedFireMode && !Utils::IsTimerRunning(m_attackDelayTimer));
}

CompanionBehaviour::Targets HumanCompanionBehaviour::SelectPossibleTargets()
{
    if (!m_zombieSelectOverride)
        return CompanionBehaviour::SelectPossibleTargets();
    Targets targets = m_zombieSelectOverride(*GetObject());
    if (!m_isInConcentratedFireMode) // alone it keeps to the same stretch of road, but has no such reach
        ForgetThoseOutOfReach(targets);
    return targets;
}

void HumanCompanionBehaviour::OnBeginAttacking()
{
    m_lastTarget = ZombieAttackTarget();
    if (m_isInConcentratedFireMode)
        UpdateVelocity();
}

bool HumanCompanionBehaviour::CheckIfKeepsTarget() const
{
    return m_isInConcentratedFireMode ? AttackRadius() > 0.0f : CompanionBehaviour::CheckIfKeepsTarget();
}

bool HumanCompanionBehaviour::CheckIfMustAttack(const Vector3& targetPosition)
{
    // The base is asked only once the weapon is up, so an attack can't begin with it lowered.
    if (IsAimingDone() && CompanionBehaviour::CheckIfMustAttack(targetPosition))
        return true;
    // Raises the weapon ahead of the attack: with an offset of 2 and a radius of 10 it starts
    // below 12 m. An offset of -1 or less turns this off.
    const float early = HumanCompanionBaseData().AimingOffset;
    if (early > -1.0f && Distance(Position(), targetPosition) < early + Data().AttackRadius)
        Aim(false);
    return false;
}

// Shots

void HumanCompanionBehaviour::OnStartAttackAnim(int)
{
    SetAnimationTrigger(TRIGGER_ATTACK);
    // Alone it slows its animation to a stop for the attack; in concentrated fire it keeps
    // running.
    if (!m_isInConcentratedFireMode)
        m_targetAnimSpeed = 0.0f;
    if (const SceneObject* target = AttackTargetObject())
        AimFlashAt(target->Transform().Position());
    PlayAttackAudio();
    OnAttack.Raise();
}

void HumanCompanionBehaviour::KillZombie(ZombieBehaviour*, int)
{
    constexpr float Interval = 0.1f; // seconds
    const int shots = HumanCompanionBaseData().m_shotsToKill;
    // Three shots would start at 0, 0.1 and 0.2 s. Each takes the present target along, so a later
    // change of target doesn't redirect the rest.
    for (int shot = 0; shot < shots; ++shot)
        StartRoutine(Shoot(AttackTargetObject(), static_cast<float>(shot) * Interval));
}

engine::Routine HumanCompanionBehaviour::Shoot(engine::Ref<SceneObject> target, float delay)
{
    co_await engine::Seconds(delay);
    // Cleared first so that a shot whose target has gone is still fired, but with no target from
    // an earlier one.
    m_weaponBehaviour->CurrentTargets.clear();
    if (target && target->ActiveInHierarchy()) // it may have been left behind since
        m_weaponBehaviour->CurrentTargets = {target};
    if (m_weaponBehaviour->FireWeapon() && m_muzzleFlashEffect)
        m_muzzleFlashEffect->PlayParticleEffect();
}

void HumanCompanionBehaviour::UpdateAttackingZombie()
{
    // Lowers the weapon after the attack, except in concentrated fire, where the next shot may
    // follow at once.
    Aim(!m_isInConcentratedFireMode);
    UpdateVelocity();
    RestartRunning();
    if (!AllowRotationUpdate())
        FaceAhead(); // nothing else turns it, and it would look for the next one beside the road
}

void HumanCompanionBehaviour::AimFlashAt(const Vector3& target) const
{
    if (m_muzzleFlashEffect)
        m_muzzleFlashEffect->CurrentTarget = target;
}

void HumanCompanionBehaviour::PlayAttackAudio() const
{
    constexpr int Variants = 3;
    Audio::PlaySoundEventWithIndex(Audio::AudioEventString{GetAudioEventString(Audio::SoldierAttack)},
                                   RNGUtils::Next(Variants), GetObject());
}

void HumanCompanionBehaviour::ThrowGrenade(const Vector3& additionalForce)
{
    // Needs m_grenadeAttach to be set, whereas MakeWeapon can do without it.
    GameContext::Instance()->GrenadeAttack->SpawnGrenadeThrow(*m_grenadeAttach, additionalForce);
}

// Fire together with others

void HumanCompanionBehaviour::SetConcentratedFireMode(bool concentrated)
{
    if (concentrated != m_isInConcentratedFireMode)
    {
        Aim(!concentrated);
        m_isInConcentratedFireMode = concentrated;
    }
    // Stands outside the comparison, so even a call that changes nothing brings it back from
    // behind the player.
    if (State() == CompanionState::StayBack)
        SetState(CompanionState::Running);
}

void HumanCompanionBehaviour::OnUpdateRunning()
{
    if (m_isInConcentratedFireMode)
    {
        // Asked for again each time because other steps may have lowered the weapon; it costs
        // nothing if it is already up.
        Aim(false);
        if (!Utils::IsTimerRunning(m_burstFireDelay) && IsAimingDone())
            FireBurst();
    }
    CompanionBehaviour::OnUpdateRunning();
}

void HumanCompanionBehaviour::FireBurst()
{
    // One point serves both the turn and the flash, so they agree. A burst is animation, sound and
    // flash only: FireWeapon isn't called, and kills go through Shoot.
    const Vector3& aim = Squad()->GetRandomAimingPoint();
    Transform().SetRotation(engine::Quaternion::LookRotation(aim - Position()));
    SetAnimationTrigger(TRIGGER_ATTACK);
    PlayAttackAudio();
    m_burstFireDelay = m_burstFireDelayLength;
    AimFlashAt(aim);
    if (m_muzzleFlashEffect)
        m_muzzleFlashEffect->PlayParticleEffect();
}

// Saves at the last moment

void HumanCompanionBehaviour::ChangeWeaponForTakeDown(int takeDownIndex) const
{
    ShowWeapon(HumanDefinition().m_takeDownWeapons.WeaponIndexFromAnim(takeDownIndex));
}

void HumanCompanionBehaviour::TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                                                   int animIndex)
{
    CompanionBehaviour::TriggerTakeDownAnims(unarmedAnimator, cameraAnimator, animIndex);
    // Either animator may be null. All get the same index as the companion, so that the animations
    // belong together.
    for (engine::Animator* ofPlayer : {unarmedAnimator, cameraAnimator})
        if (ofPlayer)
            ofPlayer->SetInt(PARAM_SOLDIER_TAKE_DOWN_INDEX, animIndex);
    Animator()->SetBool(PARAM_STRUGGLING, false);
    ChangeWeaponForTakeDown(animIndex);
    Animator()->SetInt(PARAM_TAKE_DOWN_INDEX, animIndex);
}

void HumanCompanionBehaviour::EndLastChanceAttacking()
{
    // Ignores the lock, or a locked animator would stay in the takedown.
    SetAnimationTrigger(TRIGGER_RESET, true);
    m_characterController->SetEnabled(true);
    ShowWeapon(m_equippedWeaponIndex);
    Respawn();
    RestartRunning();

    const auto game = GameContext::Instance();
    PlayerProfile& profile = *game->PlayerProfile;
    // Respawning and running on are done before this return, so they happen in every game mode;
    // only events count the save.
    if (profile.GetCurrentGameMode() != GameMode::Event)
        return;
    profile.IncrementValue(ExtensionMethods::EventSquadSavesThisJourneyKey(game->SurvivalEventManager->ActiveTrack()),
                           1, IncrementContext::NotRelevant);
    profile.Flush();
}
