// How a zombie moves, what it hears, and what it does when it has reached the player.

#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/log/Log.h"
#include "engine/maths/Numbers.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "game/StaticGameEventHub.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "utils/maths/Angles.h"
#include "utils/maths/NumberExtensions.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <cmath>

using engine::Quaternion;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{
// Compared with a squared distance on the ground plane, so height does not matter and no root is
// needed.
constexpr float WaypointRadiusSq = 1.0f;
constexpr float HeadTurningSpeed = 3.0f;  // radians per second
constexpr float LevelWithPlayer = 0.666f; // share of the lead for a zombie straight ahead of the player
constexpr float AttackFade = 0.5f;
constexpr float ShankScaleTime = 1.0f; // seconds

// With any override but the default, a zombie on the ground neither turns to its target nor kills
// the player.
bool GetsUpSpecially()
{
    return Utils::GetZombieStandUpOverride() != ZombieAnimationOverrides::Default;
}
} // namespace

// Speed

const ZombieMovementDefinition* ZombieBehaviour::MovementIdle() const
{
    // Must not be null in the end, because Movement falls back on it and dereferences it. The
    // alert counterpart below may be null.
    return MovementOverride ? MovementOverride.get() : m_zombieDefinition->m_movementDefintion.get();
}

const ZombieMovementDefinition* ZombieBehaviour::MovementAlert() const
{
    return MovementOverrideAlert ? MovementOverrideAlert.get() : m_zombieDefinition->m_alertMovementDefintion.get();
}

const ZombieMovementDefinition& ZombieBehaviour::Movement() const
{
    // The alert movement counts just in these two states. Getting up, for instance, still goes by
    // the idle one, so the order of SetState and a speed draw matters.
    const bool hunts = m_state == ZombieState::ALERT || m_state == ZombieState::ATTACKING;
    const ZombieMovementDefinition* alert = hunts ? MovementAlert() : nullptr;
    return alert ? *alert : *MovementIdle();
}

bool ZombieBehaviour::InAlertWindow() const
{
    // A start at 10 s with a duration of 2 s keeps the window open until just before 12 s of real
    // time. Leaving ALERT closes it at once, even for an attack.
    return m_state == ZombieState::ALERT &&
           Time::Real() < m_alertAccelerationStartTime + double{ZombieManager->AlertAccelerationDuration()};
}

float ZombieBehaviour::MaxSpeed() const
{
    // A limit of −1 means there is none. Otherwise it replaces the definition's maximum while the
    // window is open, rather than being combined with it.
    const float limit = ZombieManager->AlertTransitionSpeed();
    return limit > -1.0f && InAlertWindow() ? limit : Movement().m_zombieSpeedMax;
}

float ZombieBehaviour::MaxTurningSpeed() const
{
    // In degrees per second; UpdateFacing converts it. Movements with free rotation are exempt
    // from the limit.
    const float limit = ZombieManager->AlertTurningSpeed();
    const bool isLimited = !Movement().m_freeRotationWhileAlert && limit > -1.0f && InAlertWindow();
    return isLimited ? limit : Movement().m_maxRotation;
}

float ZombieBehaviour::GetMovementSpeed() const
{
    // Here the turn flag stands for hunting, while Movement goes by the state. A zombie can thus
    // have noticed the player and still draw from its idle movement.
    return DrawSpeed(Movement(), m_turnToFaceTarget);
}

float ZombieBehaviour::GetStartingSpeed(bool alert) const
{
    return DrawSpeed(alert && MovementAlert() ? *MovementAlert() : *MovementIdle(), alert);
}

/// Whoever does not hunt never runs.
float ZombieBehaviour::DrawSpeed(const ZombieMovementDefinition& movement, bool hunts) const
{
    // The y threshold is where jogging begins, so a calm zombie gets it as the top of its range:
    // with y at 2 it draws up to 2, which still counts below a jog. A y of 0 or less lifts that
    // cap.
    const float calm = movement.m_zombieSpeedThresholds.y;
    const float fastest = !hunts && calm > 0.0f ? calm : MaxSpeed();
    return ExtensionMethods::GetRandomValue(movement.m_zombieSpeedCurve, movement.m_zombieSpeedMin, fastest);
}

ZombieMovementState ZombieBehaviour::GetMovementStateBySpeed(float speed) const
{
    const Vector3& thresholds = Movement().m_zombieSpeedThresholds;
    // The thresholds are expected to rise from x to z, and a speed exactly on one belongs to the
    // slower gait. With 1, 2 and 4, a speed of 1 walks, 2 wogs, 3 jogs and 5 runs. If x is not
    // positive, everything that moves walks.
    if (speed <= 0.0f)
        return MovementState::STILL;
    if (thresholds.x <= 0.0f)
        return MovementState::WALK;
    if (speed > thresholds.z)
        return MovementState::RUN;
    if (speed > thresholds.y)
        return MovementState::JOG;
    return speed > thresholds.x ? MovementState::WOG : MovementState::WALK;
}

const std::string& ZombieBehaviour::GetRandomAnimationBySpeed(MovementState state) const
{
    if (m_state == ZombieState::STAND_STILL) // whatever came between, it goes on beating
        return m_zombieAnimations->GetBangPropAnim();
    switch (state)
    {
    case MovementState::STILL:
        return m_zombieAnimations->GetIdleAnim();
    case MovementState::WOG:
        return m_zombieAnimations->GetWogAnim();
    case MovementState::JOG:
        return m_zombieAnimations->GetJogAnim();
    case MovementState::RUN:
        return m_zombieAnimations->GetRunAnim();
    case MovementState::WALK:
        break;
    default:
        // An unknown state is logged and then walks, like WALK itself, so the caller gets an
        // animation in any case.
        engine::Log::Plain("Trying to get a movement animation in an invalid state");
    }
    return m_zombieAnimations->GetWalkAnim(m_zombieType);
}

void ZombieBehaviour::FollowSpeed()
{
    // One frame's gain is the measure: at an acceleration of 2 and a frame of 0.02 s, a speed up
    // to 0.04 counts as standing.
    const bool isHeld = m_speed <= Movement().m_acceleration * Time::Delta(); // by a dog: each frame it would set out
    const MovementState state = isHeld ? MovementState::STILL : GetMovementStateBySpeed(m_speed);
    // While paused or stunned the old gait is kept on record, so the change is caught up with at
    // the first call afterwards. The comparison also keeps a running animation from being started
    // again each frame.
    if (m_standsPaused || m_stunned || state == m_movementSpeed)
        return;
    m_movementSpeed = state;
    m_animComponent->CrossFadeInStep(GetRandomAnimationBySpeed(state));
}

Vector3 ZombieBehaviour::Velocity() const
{
    // Zombies move against their forward axis. AwayFromTarget is built to match, and turning one
    // sign without the other would send them backwards.
    return MovementPaused() ? Vector3::Zero() : -Forward() * (m_speed * m_speedFactor);
}

/// Whoever lies, gets up, eats or is in the air would be on its feet at once.
void ZombieBehaviour::StopMovement()
{
    // The speed is dropped in any case, before the test that may leave state and animation alone.
    m_speed = 0.0f;
    if (IsBentDown() || IsInAir())
        return;
    SetState(ZombieState::IDLE);
    PickStartingAnimation();
}

// Facing

void ZombieBehaviour::UpdatePlayerHeading()
{
    // Without a movement component the last known heading stays in use.
    if (m_playerMovement)
        m_playerHeading = m_playerMovement->PlayerHeading();
}

/// Where the player will be when the zombie gets there. Whoever comes from the side to which the player moves only has
/// to wait.
Vector3 ZombieBehaviour::GetHomingTarget(const Vector3& player) const
{
    // The order is the priority: a waypoint beats the global target, and that beats the player.
    // The lead is worked out only when none of these has answered and leading is switched on.
    if (m_targetWaypoint)
        return m_waypoint;
    if (ZombieManager->GlobalTargetOverride)
        return ZombieManager->GlobalTargetOverride->Transform().Position();
    if (!ZombieManager->PlayerLeading())
        return player;
    const Vector3 own = Transform().Position();
    const Vector3& heading = m_playerHeading;
    // The lead grows with the distance: 20 units away with a leading of 0.2 looks 4 units along
    // the heading.
    const float lead = engine::Distance(own, player) * Movement().m_playerLeading;
    const float sideways = heading.x * lead;
    // Say the player is at x 0 and sideways is 2. A zombie at x 0 gets an offset of 1.332, so t is
    // 0.666 and it aims at x 1.332. One at x 2 gets t 0 and aims at x 0, letting the player come.
    // One at x −2 gets 1.332, clamped to 1, and aims at x 2.
    const float offset = (player.x + sideways - own.x) * LevelWithPlayer;
    float t = LevelWithPlayer;
    // A heading without a sideways part would divide by zero. The target's x is then the player's
    // own, and t decides just its height and how far ahead it lies.
    if (sideways != 0.0f)
        t = engine::Clamp01(offset / sideways);
    else if (offset != 0.0f)
        t = offset > 0.0f ? 1.0f : 0.0f;
    // The near end of the blend: straight ahead of the player by half the lead. The far end is the
    // full lead along the heading.
    const float ahead = player.z + 0.5f * lead;
    return {player.x + sideways * t, player.y + heading.y * lead * t,
            ahead + (player.z + heading.z * lead - ahead) * t};
}

Vector3 ZombieBehaviour::AwayFromTarget() const
{
    // Callers must have checked PlayerPhysics, which is read even when a waypoint is the target.
    // Dropping the height keeps the zombie upright on slopes and steps.
    Vector3 away = Transform().Position() - GetHomingTarget(PlayerPhysics->Transform().Position());
    away.y = 0.0f;
    return away.Normalised();
}

bool ZombieBehaviour::CanTurn() const
{
    // The state is one condition of several: UpdateFacing also asks for the turn flag and a
    // player.
    switch (m_state)
    {
    case ZombieState::DEAD:
    case ZombieState::STAND_STILL:
        return false;
    case ZombieState::ATTACKING:
        return Movement().m_freeRotationWhileAlert;
    case ZombieState::LYING_DOWN:
    case ZombieState::GETTING_UP:
        return !GetsUpSpecially();
    default:
        return true;
    }
}

void ZombieBehaviour::UpdateFacing()
{
    if (!m_turnToFaceTarget || !PlayerPhysics || !CanTurn())
        return;
    // At 90 degrees per second and a frame of 0.02 s this allows a turn of 1.8 degrees, about
    // 0.031 radians.
    const float radians = MaxTurningSpeed() * engine::DegreesToRadians * Time::Delta();
    SetRotation(Quaternion::LookRotation(engine::RotateTowards(Forward(), AwayFromTarget(), radians, 1.0f)));
}

void ZombieBehaviour::InstantFacePlayer()
{
    // Takes effect in any state and without a speed limit. It shares the homing target with
    // UpdateFacing, so the zombie may end up facing a waypoint.
    if (PlayerPhysics)
        SetRotation(Quaternion::LookRotation(AwayFromTarget()));
}

/// Whoever walks stares the player in the eyes.
void ZombieBehaviour::UpdateHeadRotation()
{
    const SceneObject* head = HeadTransform();
    if (m_headRotationDisabled || !head)
        return;
    const auto game = GameContext::Instance();
    const bool isOnItsFeet = m_state != ZombieState::FALLING && !IsOnGround() && !IsDead();
    const bool looks = !m_ceaseFacing && isOnItsFeet && m_movementSpeed != MovementState::STILL && game &&
                       game->PlayerDeath && game->PlayerDeath->IsAlive();
    // A global target takes the place of the camera, just as it replaces the player in
    // GetHomingTarget.
    const SceneObject* target = ZombieManager->GlobalTargetOverride.get();
    if (!target && m_cachedCamera)
        target = m_cachedCamera->GetObject();
    if (looks && target)
        RotateHeadTo((target->Transform().Position() - head->Transform().Position()).Normalised());
    else
        m_currentHeadRotation = head->Transform().Forward();
}

void ZombieBehaviour::RotateHeadTo(const Vector3& direction)
{
    engine::Transform& head = HeadTransform()->Transform();
    const Vector3 up = HeadTransform()->Parent()->Transform().Up();
    // The head is first set to the full stare, because the limits apply to its local angles and
    // those can be read back only once it is turned. Unlike the body, it looks along its forward
    // axis.
    head.SetRotation(Quaternion::LookRotation(direction, up));
    const Vector3& limit = ZombieManager->HeadRestriction();
    head.SetLocalEulerAngles(Utils::ClampEularAngle(head.LocalEulerAngles(), limit.x, limit.y, limit.z));
    // The stored direction moves towards the limited one at 3 radians per second, about 3.4
    // degrees in a frame of 0.02 s. It has to be kept between frames, since the head itself was
    // just turned all the way.
    m_currentHeadRotation =
        engine::RotateTowards(m_currentHeadRotation, head.Forward(), HeadTurningSpeed * Time::Delta(), 0.0f);
    head.SetRotation(Quaternion::LookRotation(m_currentHeadRotation, up));
}

// Hearing

float ZombieBehaviour::DistanceSqToPlayer() const
{
    // Needs PlayerPhysics; both callers test it earlier in the same condition.
    return (PlayerPhysics->Transform().Position() - Transform().Position()).LengthSquared();
}

bool ZombieBehaviour::CanZombieHearPlayer(float alertDistance) const
{
    // A zombie that stands idle at speed 0 and has no alert movement stays deaf, whatever the
    // noise.
    const bool wasPlacedToStand = m_state == ZombieState::IDLE && m_speed == 0.0f && !MovementAlert();
    // The test for negative distances is needed because of the square, which would make −5 as good
    // as 5.
    return alertDistance >= 0.0f && PlayerPhysics && m_canZombiesDetectPlayer && !wasPlacedToStand &&
           DistanceSqToPlayer() < alertDistance * alertDistance;
}

void ZombieBehaviour::ProcessPlayerNoise(float noiseAddition)
{
    // Noise widens the radius: with 10 and a noise of 5, the player is heard at less than 15.
    // Zombies on the ground or at a meal use the stand-up distance instead. In the other states
    // noise changes nothing.
    switch (m_state)
    {
    case ZombieState::IDLE:
        if (CanZombieHearPlayer(m_zombieDefinition->m_alertRadius + noiseAddition))
            NoticePlayer();
        break;
    case ZombieState::EATING:
        if (CanZombieHearPlayer(m_standUpDistance + noiseAddition))
            RiseFromMeal();
        break;
    case ZombieState::LYING_DOWN:
        if (CanZombieHearPlayer(m_standUpDistance + noiseAddition))
            RiseFromGround();
        break;
    default:
        break;
    }
}

void ZombieBehaviour::RiseFromMeal()
{
    // The new state also shuts out further noise, which would otherwise start the rising again.
    SetState(ZombieState::GETTING_UP);
    m_standingAnim = m_zombieAnimations->GetEatingAlertAnim();
    m_animComponent->CrossFade(m_standingAnim);
}

void ZombieBehaviour::RiseFromGround()
{
    SetState(ZombieState::GETTING_UP);
    // The state is set first, since the draw goes by the movement of that state. The speed drawn
    // here picks the gait to follow and is not stored in m_speed. Recording the gait keeps
    // FollowSpeed from starting the same animation again.
    m_movementSpeed = GetMovementStateBySpeed(GetMovementSpeed());
    m_animComponent->Queue(GetRandomAnimationBySpeed(m_movementSpeed));
    StaticGameEventHub::InvokeZombieSound(*this, SoundSource(), ZombieSound::GET_UP);
}

void ZombieBehaviour::OnBulletFired(float noiseDistance)
{
    ProcessPlayerNoise(noiseDistance);
}

void ZombieBehaviour::OnExplosion()
{
    // An explosion needs no hearing distance, but wakes idle zombies alone; those lying or eating
    // stay as they are.
    if (m_state == ZombieState::IDLE)
        NoticePlayer();
}

void ZombieBehaviour::NoticePlayer()
{
    // Calls can also be pending from earlier, so the zombie may have died in the meantime.
    if (IsDead())
        return;
    m_turnToFaceTarget = true;
    // This must be read before the branches below, as rising changes the state. In the air nothing
    // else happens now, and the flag alone remembers the hunt.
    m_huntsWhenUp = IsBentDown() || IsInAir(); // or it would be on its feet at once
    if (m_state == ZombieState::LYING_DOWN)
        RiseFromGround();
    else if (m_state == ZombieState::EATING)
        RiseFromMeal();
    else if (!m_huntsWhenUp)
        SetState(ZombieState::ALERT);
}

void ZombieBehaviour::SetWaypoint(const Vector3& waypoint)
{
    SetState(ZombieState::ALERT);
    m_waypoint = waypoint;
    // UpdateStateAlert clears the waypoint flag on arrival. Until then the zombie heads for this
    // point and does not test whether the player is within reach.
    m_targetWaypoint = m_turnToFaceTarget = true;
}

// The hunt

void ZombieBehaviour::UpdateStateAlert()
{
    // Undetectable players end the hunt even on the way to a waypoint, and before the test for a
    // pause.
    if (!m_canZombiesDetectPlayer)
    {
        StopMovement();
        return;
    }
    if (MovementPaused())
        return;
    if (m_targetWaypoint)
    {
        const Vector3 way = m_waypoint - Transform().Position();
        if (way.XZ().LengthSquared() < WaypointRadiusSq)
        {
            m_targetWaypoint = false;
            m_turnToFaceTarget = true;
        }
    }
    else if (m_zombieDefinition->m_attackRadius >= 0.0f && PlayerPhysics &&
             DistanceSqToPlayer() < m_zombieDefinition->AttackRadiusSq())
    {
        SetState(ZombieState::ATTACKING);
        OnPlayerEnterAttackRadius();
    }
    // MaxSpeed is asked anew each time, because it changes when the alert window ends. An attack
    // begun just above has already closed that window.
    m_speed = std::min(m_speed + Movement().m_acceleration * Time::Delta(), MaxSpeed());
    if (m_speed < MaxSpeed())
        FollowSpeed();
}

void ZombieBehaviour::OnPlayerEnterAttackRadius()
{
    if (!IsOffItsFeet() && !MovementPaused()) // it would be on its feet at once, or reach for whom it cannot see
        m_animComponent->CrossFadeInStep(m_zombieAnimations->GetAlertAnim(), AttackFade);
    // The groan has its own chance and may come even when the animation was held back.
    if (RNGUtils::RandomValue() < ZombieManager->AudioConfig().m_groanAttackChance)
        PlayDelayedGroan(ZombieSound::ATTACKING, 0.0f);
}

// The player within its reach

bool ZombieBehaviour::CanKillPlayer() const
{
    // In the default way of getting up, a zombie can kill from the ground; with an override it
    // cannot until it is up.
    return m_canKillPlayer && !m_stunned && !(IsOnGround() && GetsUpSpecially());
}

ZombieBehaviour::CollisionResult ZombieBehaviour::GetCollisionResult(float xOffset) const
{
    const float distance = std::abs(xOffset);
    if (IsDead())
        return CollisionResult::IGNORE;
    // With a death distance of 0.4 and a glance distance of 0.8, an offset of 0.3 kills, 0.6
    // glances and 1.0 passes. Negative offsets need the left arm and positive ones the right,
    // while 0 needs neither. A zombie that cannot kill still glances.
    if (distance <= m_zombieDefinition->m_collisionMaxXDeathDistance)
    {
        const bool lacksArm = (xOffset < 0.0f && m_amputatedLeft) || (xOffset > 0.0f && m_amputatedRight);
        return CanKillPlayer() && !lacksArm ? CollisionResult::DEATH : CollisionResult::GLANCE;
    }
    return distance <= m_zombieDefinition->m_collisionMaxXGlanceDistance ? CollisionResult::GLANCE
                                                                         : CollisionResult::IGNORE;
}

std::string ZombieBehaviour::GetKillAnimation(int direction, int deathIndex, bool flatDeath)
{
    // Every direction but −1 and 0 counts as right. The index starts at 0 and the clip numbers at
    // 1, so −1 with index 0 gives player_death_left01. The zero in front is fixed, so an index of
    // 9 would give 010.
    const std::string side = direction == -1 ? "left" : direction == 0 ? "middle" : "right";
    return (flatDeath ? "player_flatdeath_" : "player_death_") + side + "0" + std::to_string(deathIndex + 1);
}

void ZombieBehaviour::KillPlayer(int direction, int deathIndex, bool flatDeath)
{
    SetState(ZombieState::ATTACKING);
    CancelCalls(&ZombieBehaviour::NoticePlayer); // it came running, and would leave off to hunt
    SetAside(0.0f);
    m_animComponent->Play(GetKillAnimation(direction, deathIndex, flatDeath));
    TogglePhysics(false);
}

void ZombieBehaviour::StartLastChance()
{
    // An attack already under way is left alone instead of being entered again.
    if (m_state != ZombieState::ATTACKING) // or it would go on to rise and hunt, and lose its grip to those animations
        SetState(ZombieState::ATTACKING);
    CancelCalls(&ZombieBehaviour::NoticePlayer);
    ScaleToOne(ShankScaleTime);
    // It is pulled in from where it is seen.
    Transform().SetPosition(Transform().Position() + Vector3::Right() * Aside());
    SetAside(0.0f);
    // This flag stops the body from turning and the next one stops the stare, so neither works
    // against the grip.
    m_turnToFaceTarget = false;
    m_ceaseFacing = true;
    EnablePhysics(false);
    // A knockback still running could go on moving the zombie while it holds the player.
    StopRoutine(m_knockBackCoroutine);
    m_knockBackCoroutine = {};
    // EndLastChance takes this listener off again, so the two calls belong in pairs.
    GameContext::Instance()->PlayerLastChance->OnShankUsed.Add(this, &ZombieBehaviour::OnShanked);
}

void ZombieBehaviour::EndLastChance()
{
    GameContext::Instance()->PlayerLastChance->OnShankUsed.Remove(this, &ZombieBehaviour::OnShanked);
}

void ZombieBehaviour::ScaleToOne(float duration)
{
    // Returns at once; the growing goes on over the following frames beside whatever else the
    // caller does.
    StartRoutine(GrowToOne(duration));
}

engine::Routine ZombieBehaviour::GrowToOne(float duration)
{
    // It starts from the present scale: from 0.8, half the duration gives 0.9. A duration of 0
    // skips the loop, and with it the division.
    const Vector3 from = m_animComponent->Transform().LocalScale();
    for (float elapsed = 0.0f; elapsed < duration; elapsed += Time::Delta())
    {
        m_animComponent->Transform().SetLocalScale(engine::Lerp(from, Vector3::One(), elapsed / duration));
        co_await engine::NextFrame();
    }
    // The last step of the loop stops short of the full duration, so the exact size is set here.
    m_animComponent->Transform().SetLocalScale(Vector3::One());
}
