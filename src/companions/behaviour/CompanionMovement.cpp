// How companions keep up with the player, and where they rest after the run.

#include "companions/CompanionData.h"
#include "companions/CompanionLevelData.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/levels/LevelDefinition.h"
#include "engine/animation/Animator.h"
#include "engine/maths/Numbers.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/WorldManager.h"
#include "game/triggers/JumpAcross.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

using engine::Physics;
using engine::Quaternion;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{

// Zero counts as positive, so the result is never 0 and can be used as a side to multiply by.
constexpr float SignOf(float value)
{
    return value >= 0.0f ? 1.0f : -1.0f;
}

} // namespace

// Where to

void CompanionBehaviour::UpdateRunningTargetPosition(float distanceFromPlayer)
{
    constexpr float CutsceneLead = 10.0f;
    constexpr float OffsetFromVehicle = 4.0f;
    if (IsInCutscene())
    {
        // The target moves along with the companion, always the same way ahead, so it is never
        // reached during a cutscene.
        m_targetPos = Position() + Vector3(0.0f, 0.0f, CutsceneLead);
        return;
    }
    // Has to come first: it settles the share of the lane and whether to stay dry before a target
    // is chosen.
    KeepToPlanks();
    const CompanionData& data = Data();
    // A slow sway makes the lead vary. With a variance of 2 and a duration of 8 seconds it is 2
    // ahead at second 2, 0 at 4 and 2 behind at 6.
    const float swing = data.TargetDistanceAheadVariance *
                        std::sin(Time::Level() * 2.0f * engine::Pi / data.TargetDistanceAheadVarianceDuration);
    const float aside = XDistanceMinimum() + (m_playerMovement->OnVehicle() ? OffsetFromVehicle : 0.0f);
    m_targetPos = PlayerPosition() + Vector3(aside, 0.0f, distanceFromPlayer + swing);
    // Comes last because it corrects the x just chosen.
    KeepOffWalls();
}

/// Over water it runs as close to the player as the planks are narrow, and beside them only where the player does.
/// There it swims clear of their posts.
void CompanionBehaviour::KeepToPlanks()
{
    // Ordered from wide to narrow, so the first share that fits is the widest.
    constexpr std::array<float, 4> Shares = {1.0f, 0.75f, 0.5f, 0.25f};
    constexpr float ShareBesidePosts = 0.6f;
    constexpr float FromPosts = 0.4f;  // metres
    constexpr float LookAhead = 10.0f; // where planks begin, it has to be on them already
    if (!GameContext::Instance()->WorldManager->m_levelDefinition->m_containsWater)
        return;
    const float lane = Data().XDistanceMinimum;
    // It takes the sign of the lane and so always points away from the player: a lane of -2 with
    // an allowance of 0.5 is tested at -2.5.
    const float allowance = std::copysign(Data().XDistanceAllowance, lane); // so far aside of its lane it may stay
    // Sideways and in height it measures from the player, but along the road from the companion,
    // which may be well ahead.
    const auto isFirm = [this](float aside, float ahead) {
        return !Utils::IsGroundUnderwater({PlayerPosition().x + aside, PlayerPosition().y, Position().z + ahead});
    };
    m_staysDry = isFirm(0.0f, 0.0f);
    const auto widest = std::ranges::find_if(Shares, [&](float share) {
        const float aside = lane * share + allowance;
        // Planks must be there both now and ten metres on. With a lane of 2 and an allowance of
        // 0.5, planks that reach out to 1.7 fail at 2.5 and 2, hold at 1.5, and give a share of
        // 0.5.
        return isFirm(aside, 0.0f) && isFirm(aside, LookAhead);
    });
    if (widest != Shares.end())
        m_laneShare = *widest;
    else if (m_staysDry)
        m_laneShare = 0.0f;
    else
        m_laneShare = isFirm(lane + std::copysign(FromPosts, lane), 0.0f) ? ShareBesidePosts : 1.0f;
}

/// Where a wall or a fence runs along the road, it stays on the player's side.
void CompanionBehaviour::KeepOffWalls()
{
    constexpr float Room = 0.4f;      // metres
    constexpr float LookAhead = 6.0f; // where a wall begins, it has to be beside it already
    const float side = SignOf(m_targetPos.x - PlayerPosition().x);
    // The second look starts from the x that the first has already corrected, so the tighter of
    // the two places wins.
    for (const float ahead : {0.0f, LookAhead})
    {
        // The ray starts in line with the player but level with the companion, so it finds a wall
        // that stands between the two.
        const Vector3 middle(PlayerPosition().x, Position().y, Position().z + ahead);
        const Vector3 lane(m_targetPos.x + side * Room, middle.y, middle.z);
        // The side makes this work both ways: a wall at 3 gives 2.6, one at -3 gives -2.6.
        if (const auto wall = FindWallAlong(middle, lane))
            m_targetPos.x = *wall - side * Room;
        else if (!DoesStruggleAndCover()) // people keep their formation
        {
            // If the companion itself is already over the edge, the target goes further in by the
            // allowance, because CorrectXVelocity may take a smaller offset as near enough.
            const float way =
                BeforeEdge(Position(), 0.0f) ? Data().XDistanceAllowance : 0.0f; // or it would not turn back
            m_targetPos.x = BeforeEdge(lane, Room + way).value_or(m_targetPos.x);
        }
    }
}

std::optional<float> CompanionBehaviour::BeforeEdge(const Vector3& place, float room)
{
    const Vector3 chest = place + Vector3::Up();
    // Cast from x 0 outwards, so the edge is found only if it lies between the middle of the road
    // and the place. No result means that the place is still inside.
    const auto edge = Physics::CastLine({0.0f, chest.y, chest.z}, chest, 1u << Constants::LayerRoadEdge);
    return edge ? std::optional(edge->point.x - SignOf(place.x) * room) : std::nullopt;
}

// The order matters: avoidance may change the target, the sideways speed and the state, velocity
// works from these, and rotation faces the velocity that comes out.
void CompanionBehaviour::UpdateMoveToTargetPosition()
{
    UpdateLocalAvoidance();
    UpdateVelocity();
    if (AllowRotationUpdate())
        UpdateRotation();
}

// Round obstacles

/// What the player passes through, it passes too, and it leaps over what can be leapt over.
bool CompanionBehaviour::IsPassable(const SceneObject& obstacle)
{
    // Zombies share the layer that the player passes through, so they have to be told apart by
    // their tag.
    return (obstacle.Layer() == Constants::LayerNoPlayerCollision && !obstacle.HasTag(Constants::TagZombie)) ||
           obstacle.HasTag(Constants::TagJumpable);
}

std::optional<float> CompanionBehaviour::FindWallAlong(const Vector3& from, const Vector3& to) const
{
    constexpr uint32_t Layers = 1u; // they are on no layer of their own
    constexpr float Knee = 0.5f;    // metres
    std::array<engine::PhysicsHit, 16> buffer;
    const int count = Physics::CastRay(buffer, from + Knee * Vector3::Up(), to - from, Distance(from, to), Layers);
    // Only the first entries of the buffer were filled by this cast; the rest must not be looked
    // at.
    const std::span hits(buffer.data(), static_cast<size_t>(count));
    // Other things on this layer are hit as well; a wall to leap is known by its JumpAcross
    // component.
    const auto wall = std::ranges::find_if(
        hits, [](const engine::PhysicsHit& hit) { return hit.Object()->GetComponent<JumpAcross>() != nullptr; });
    return wall == hits.end() ? std::nullopt : std::optional(wall->point.x);
}

bool CompanionBehaviour::MayAvoidObstacles() const
{
    // Behind the player it does not swerve, nor while it walks to its resting place or is in a
    // cutscene.
    if (GameContext::Instance()->WorldManager->m_levelDefinition->m_disableCompanionLocalAvoidance ||
        Position().z < PlayerPosition().z || State() == CompanionState::EndOfLevelMoving || IsInCutscene())
        return false;
    // These animations carry on for some time, and steering aside would pull the companion out of
    // them.
    const engine::AnimatorState busy = m_animator->CurrentState();
    return !busy.Is(STATE_STRUGGLE01) && !busy.Is(STATE_JUMP01) && !busy.Is(STATE_COVER01);
}

void CompanionBehaviour::UpdateLocalAvoidance()
{
    // Even without an obstacle in return, this call may have steered the companion: it hands back
    // only what it found no way round.
    const SceneObject* obstacle = MayAvoidObstacles() ? AvoidObstacles() : nullptr;
    const CompanionBehaviour* rescuer = GameContext::Instance()->PlayerLastChance->Companion();
    // Only those that struggle and cover stop here, and not while another companion is busy with
    // the player's last chance.
    if (!obstacle || !DoesStruggleAndCover() || (rescuer && rescuer != this))
        return;
    // IsPassable has let everything else on this layer through, so what is left on it is a zombie
    // to struggle with. Anything else is used as cover.
    const bool crowd = obstacle->Layer() == Constants::LayerNoPlayerCollision;
    m_animator->SetBool(crowd ? PARAM_STRUGGLING : PARAM_TAKE_COVER, true);
    SetState(CompanionState::StandBy);
}

/// Planks lead straight on between their posts: whoever looked aside would swerve from one row into the other.
Vector3 CompanionBehaviour::WayAhead() const
{
    return m_staysDry ? Vector3::Forward() : Transform().Forward();
}

const SceneObject* CompanionBehaviour::AvoidObstacles()
{
    constexpr float PushAway = 10.0f;
    const uint32_t layers = GetCollisionLayers();
    const Vector3 ahead = WayAhead();
    // The ray starts at chest height and half a metre ahead of the companion's own middle.
    const auto hit = Physics::CastRay(Position() + Vector3::Up() + 0.5f * ahead, ahead, m_avoidanceDistance, layers);
    if (!hit || IsPassable(*hit->Object()))
        return nullptr;
    // An obstacle met head on pushes the target back along the road. UpdateZVelocity then sees the
    // companion too far ahead and slows it, even if x is replaced by a free lane below.
    m_targetPos += PushAway * hit->normal;

    const std::optional<float> lane = FindFreeLane(layers);
    if (lane)
        m_targetPos.x = *lane;
    constexpr float NearEnough = 0.1f;
    // The lane found may lie too close to the player, so it is limited once more.
    m_targetPos.x = TrimHorizontalMovement(m_targetPos.x);
    const float aside = m_targetPos.x - Position().x;
    constexpr float Swerve = 40.0f; // or it would shake between two obstacles that it sees by turns
    // A chase may already have made it faster than its usual limit, and that speed is kept while
    // it swerves.
    const float wanted = std::abs(aside) < NearEnough
                             ? 0.0f
                             : SignOf(aside) * std::max(CurrentLevelData().MaxVelocity.x, std::abs(m_currentXVel));
    // Between posts there is no room for a gentle change, so on planks the speed is taken at once.
    // Elsewhere it shifts by at most 0.8 in a frame of 0.02 seconds.
    m_currentXVel = m_staysDry ? wanted : engine::MoveTowards(m_currentXVel, wanted, Swerve * Time::Delta());
    return lane ? nullptr : hit->Object();
}

std::optional<float> CompanionBehaviour::FindFreeLane(uint32_t layers) const
{
    const Vector3 ahead = WayAhead();
    std::optional<float> worse; // in water, or behind a wall: there it only leans on it
    // Near places are tried before far ones, and at equal distance the lower x first: -1, 1, -2,
    // 2, -3, 3.
    for (const float step : {1.0f, 2.0f, 3.0f})
        for (const float aside : {-step, step})
        {
            const Vector3 beside = Position() + Vector3(aside, 1.0f, 0.0f) + ahead;
            if (Physics::CastRay(beside, ahead, m_avoidanceDistance, layers))
                continue;
            // The way ahead is free, but the place must also be reachable without a prop in
            // between and, on planks, must not be in water.
            if (!Physics::CastLine(Position() + Vector3::Up(), beside, 1u << Constants::LayerProp) &&
                !(m_staysDry && Utils::IsGroundUnderwater({beside.x, PlayerPosition().y, beside.z})))
                return Position().x + aside;
            // Only the first of these is remembered, which is also the nearest.
            if (!worse)
                worse = Position().x + aside;
        }
    // Empty only if the way ahead is blocked at all six places.
    return worse;
}

float CompanionBehaviour::TrimHorizontalMovement(float x) const
{
    const float line = PlayerPosition().x + XDistanceMinimum();
    // Nearer to the player than the line is not allowed, further out is. With a minimum of -1.5
    // and the player at 0, a wish of -0.5 becomes -1.5, while -2.5 stays.
    return XDistanceMinimum() < 0.0f ? std::min(x, line) : std::max(x, line);
}

// How fast

void CompanionBehaviour::UpdateVelocity()
{
    // LeapWallOrTurn comes after this because it overrules the speed, and moving comes last so
    // that it uses the final values.
    AccelerateTowardsTargetXVelocity(CorrectXVelocity());
    LeapWallOrTurn();
    UpdateZVelocity();
    ApplyVelocityAndGravity();
}

/// It is highest above the middle of a wall along the road, and turns before one when its way leads elsewhere.
void CompanionBehaviour::LeapWallOrTurn()
{
    constexpr float ToMiddle = 0.7f; // metres from where the player would leap
    constexpr float Nearest = 0.2f;  // metres
    if (m_currentXVel == 0.0f)
        return;
    const float side = SignOf(m_currentXVel);
    const float speed = std::max(std::abs(m_currentXVel), CurrentLevelData().MaxVelocity.x);
    // The faster it goes, the earlier it has to leap to be at the top over the wall. At a speed of
    // 4 and 0.4 seconds to the top, that is 1.6 less 0.7, so 0.9 metres before it.
    const float reach = std::max(speed * TimeToTopOfLeap - ToMiddle, Nearest);
    const auto wall = FindWallAlong(Position(), Position() + side * reach * Vector3::Right());
    // Multiplying by the side lets one test serve both directions: it leaps only if the target
    // lies beyond the wall.
    const bool leaps = wall && (m_targetPos.x - *wall) * side > 0.0f;
    if (wall)
        m_currentXVel = leaps ? side * speed : 0.0f;
    // The wall stays in reach for several frames, and the jump may be triggered only in the first
    // of them.
    if (leaps && !m_leapsWall)
        OnJumpableCollision();
    m_leapsWall = leaps;
}

float CompanionBehaviour::CorrectXVelocity() const
{
    if (State() == CompanionState::EndOfLevelMoving)
        return 0.0f;
    const float fastest = CurrentLevelData().MaxVelocity.x;
    const float aside = m_targetPos.x - Position().x;
    // Far from the target it goes at full speed towards it, whichever side that is.
    if (std::abs(aside) > Data().XDistanceAllowance)
        return SignOf(aside) * fastest;
    const float lane = XDistanceMinimum();
    const float way = IsInCutscene() ? PlayerPosition().x + lane - Position().x : aside; // there it heads straight on
    // Within the allowance it still moves outwards until it reaches its lane, but is not drawn
    // back in. With a lane and target of 2, at 1.7 it goes on, and at 2.1 it lets itself drift to
    // a stop.
    const bool beforeLane = SignOf(way) == SignOf(lane);
    return lane != 0.0f && beforeLane ? SignOf(lane) * fastest : 0.0f;
}

void CompanionBehaviour::AccelerateTowardsTargetXVelocity(float velocity)
{
    constexpr float Brake = 40.0f; // after a chase that led aside
    // A speed above the limit is braked hard first; below it, slowing to a halt and speeding up
    // have rates of their own.
    const float rate = std::abs(m_currentXVel) > CurrentLevelData().MaxVelocity.x ? Brake
                       : velocity == 0.0f                                         ? Data().XDecceleration
                                                                                  : Data().XAcceleration;
    m_currentXVel = engine::MoveTowards(m_currentXVel, velocity, rate * Time::Delta());
}

void CompanionBehaviour::UpdateZVelocity()
{
    const float change = Data().ZAcceleration * Time::Delta();
    if (State() == CompanionState::EndOfLevelMoving)
    {
        constexpr float Slowest = 1.5f;
        constexpr float ShareOfWay = 0.95f; // it never quite stands before it has arrived
        m_currentZVel = std::max(m_currentZVel - change, Slowest);
        // The gait follows the share of the way covered since OnRunCompleted: halfway along, it is
        // midway between the fastest and the slowest value.
        const float share = engine::InverseLerp(m_endOfRunInitialPosition.z, m_targetPos.z, Position().z);
        m_targetAnimSpeed =
            engine::Lerp(SpeedParameterValues.back(), SpeedParameterValues.front(), std::min(share, ShareOfWay));
        return;
    }
    // Positive when it is ahead of its target and so has to slow down.
    const float lead = Position().z - m_targetPos.z;
    const float player = m_playerMovement->Speed();
    if (std::abs(lead) <= Data().ZDistanceAllowance && !IsInCutscene())
    {
        // Near enough, it takes the player's speed outright, or it would keep overtaking and
        // falling back.
        m_currentZVel = player;
        return;
    }
    if (Utils::IsTimerRunning(m_noAccelerationDelay) && IsInCutscene())
    {
        m_currentZVel = m_targetAnimSpeed;
        return;
    }
    m_currentZVel -= SignOf(lead) * (State() == CompanionState::StayBack ? 2.0f * change : change);
    // It stays between half and twice the player's speed, so 3 to 12 for a player at 6, but never
    // falls below the slowest run.
    if (!IsInCutscene())
        m_currentZVel = std::max(std::clamp(m_currentZVel, 0.5f * player, 2.0f * player), SlowestRun);
    // Takes the next gait above the speed, which needs the values in rising order. Of 2, 4 and 6,
    // a speed of 4.5 gives 6. Below the first value the gait stays as it was.
    const auto faster = std::ranges::upper_bound(SpeedParameterValues, m_currentZVel);
    if (faster != SpeedParameterValues.begin())
        m_targetAnimSpeed = faster == SpeedParameterValues.end() ? SpeedParameterValues.back() : *faster;
}

void CompanionBehaviour::ApplyVelocityAndGravity()
{
    const float time = Time::Delta();
    const float height = Position().y;
    if (!m_characterController->Grounded())
    {
        // This is the falling speed, which grows from frame to frame until the ground is reached.
        m_gravity += Physics::Gravity().y * time;
        m_characterController->Move(Vector3(m_currentXVel, m_gravity, m_currentZVel) * time);
    }
    else
    {
        m_gravity = 0.0f;
        m_characterController->Move(Vector3(m_currentXVel, 0.0f, m_currentZVel) * time);
        // As far down as it went forward, which keeps it on slopes of up to 45 degrees; otherwise
        // it would step off into the air and fall in small hops.
        m_characterController->Move({0.0f, std::min(0.0f, -m_currentZVel * time), 0.0f}); // down the slope
    }
    // Needs the height from before the moves, since they may have carried it through the ground.
    StayAboveGround(height);
}

void CompanionBehaviour::StayAboveGround(float heightBefore)
{
    constexpr float LeapHeight = 1.0f;
    const Vector3 place = Position();
    // The search starts from the higher of both heights, so that it begins above ground the
    // companion has already sunk through.
    const Vector3 start(place.x, std::max(heightBefore, place.y), place.z);
    bool hitGround = false;
    const Vector3 ground = Utils::RaycastToGround(start + LeapHeight * Vector3::Up(), true, hitGround);
    // Without any ground below, the companion is held at this height instead of dropping out of
    // the world.
    const float lowest = hitGround ? ground.y : start.y;
    if (lowest <= place.y)
        return;
    Transform().SetPosition({place.x, lowest, place.z});
    // Otherwise the speed gathered while falling would push it straight down again.
    m_gravity = 0.0f;
}

// Runs without end and eases the shown gait towards the wanted one after each frame, so that
// sudden changes of target do not jerk the animation.
engine::Routine CompanionBehaviour::FollowGait()
{
    constexpr float ChangePerFrame = 0.1f;
    for (;;)
    {
        co_await engine::EndOfFrame();
        const float change = m_targetAnimSpeed - m_currentAnimSpeed;
        // A difference smaller than one step is left alone, or the gait would swing to and fro
        // around its target.
        if (std::abs(change) <= ChangePerFrame)
            continue;
        m_currentAnimSpeed += SignOf(change) * ChangePerFrame;
        m_animator->SetFloat(PARAM_SPEED, m_currentAnimSpeed);
    }
}

// Sets the wanted and the shown gait together, so FollowGait finds nothing left to ease.
void CompanionBehaviour::TakeGait(float gait)
{
    m_targetAnimSpeed = m_currentAnimSpeed = gait;
    m_animator->SetFloat(PARAM_SPEED, gait);
}

void CompanionBehaviour::UpdateRotation()
{
    TurnTowards({m_currentXVel, 0.0f, m_currentZVel});
}

void CompanionBehaviour::TurnTowards(const Vector3& direction)
{
    // The turn is limited by time: at 360 degrees per second, a frame of 0.02 seconds allows 7.2
    // degrees.
    Transform().SetRotation(RotateTowards(Transform().Rotation(), Quaternion::LookRotation(direction),
                                          Data().RotationDegreesPerSecond * Time::Delta()));
}

// After the run

void CompanionBehaviour::OnRunCompleted()
{
    if (m_playsEndOfRunAnims || !Enabled())
        return SetState(CompanionState::EndOfLevelStill);
    LeaveOff(); // or it would slide along as it bites
    // The new state is set only after this, as restarting the run would otherwise undo it.
    RestartRunning();
    m_targetPos = GetRunCompletedTargetPos();
    // UpdateZVelocity measures the share of the way from here, so it has to be noted before the
    // first step.
    m_endOfRunInitialPosition = Position();
    SetState(CompanionState::EndOfLevelMoving);
    GameContext::Instance()->PlayerProfile->IncrementValue(ProfileKeys::StatsWinsWithCompanions, 1,
                                                           IncrementContext::NotRelevant);
}

Vector3 CompanionBehaviour::GetRunCompletedTargetPos() const
{
    constexpr float SpaceBeforeObstacle = 2.5f;
    const Vector3 goal = PlayerPosition() + Data().EndOfLevelSeparationFromPlayer;
    const Vector3 from = Position() + Vector3::Up();
    const Vector3 way = goal + Vector3::Up() - from;
    std::array<engine::PhysicsHit, 1> hit;
    if (Physics::CastRay(hit, from, way, way.Length(), Physics::AllLayers) == 0)
        return goal;
    // It stops short of whatever is in the way: with an obstacle 6 metres off, it rests after 3.5.
    return hit.front().point - way.Normalised() * SpaceBeforeObstacle;
}

void CompanionBehaviour::UpdateEndOfLevel()
{
    constexpr float NearEnough = 0.5f;
    if (State() != CompanionState::EndOfLevelMoving)
        return;
    // Only the way along the road counts, so a target beside or behind it is taken as reached at
    // once.
    if (m_targetPos.z - Position().z > NearEnough)
        return UpdateMoveToTargetPosition();
    SetState(CompanionState::EndOfLevelStill);
    m_animator->ResetTrigger(TRIGGER_START_RUNNING); // or it would get up at once
    SetAnimationTrigger(TRIGGER_END_OF_LEVEL, true);
}
