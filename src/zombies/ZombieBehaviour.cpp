// The life of a zombie: from its pool, through its states, and back.

#include "zombies/ZombieBehaviour.h"

#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/log/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/Camera.h"
#include "engine/picture/LodGroup.h"
#include "engine/picture/Material.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/RunState.h"
#include "game/StaticGameEventHub.h"
#include "game/props/SlantedCorners.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "player/dying/PlayerLastChance.h"
#include "player/running/PlayerMovement.h"
#include "utils/random/RNGUtils.h"
#include "zombies/WalkedAround.h"
#include "zombies/ZombieManager.h"
#include "zombies/gore/ZombieWoundController.h"

#include <cmath>

using engine::Quaternion;
using engine::Rigidbody;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{
// Squared metres, compared with a squared length: the reach is switched on within about 2.24 m.
constexpr float DeathColliderRadiusSq = 5.0f;
constexpr float FallingSpeed = -2.0f;   // metres per second; faster down is a fall
constexpr float LeastFallHeight = 1.0f; // metres above the ground
constexpr float LandedSpeed = -0.05f;
constexpr float StandingSlope = 0.7f; // of a normal upwards; steeper is a wall
constexpr float NoticeDelay = 1.0f;   // seconds until a runner sees the player
constexpr float AlertFade = 0.5f;
constexpr float ImpactFade = 0.1f;
constexpr float BangPropFade = 0.5f;
constexpr float RunnerSpeed = 1.0f;
constexpr float FrictionAtRest = 0.6f;
constexpr std::string_view FallingClip = "falling01";
constexpr std::string_view GroundImpactClip = "groundImpact01";

/// How far aside the reach of its hands lies, for a model turned by `yaw` degrees; a share from −1 to 1.
float SlideAt(float yaw)
{
    // The right half mirrors the left, so yaw is expected from 0 to 360. A yaw of 20 gives −0.44,
    // 90 gives −1, 340 gives 0.44; straight ahead and straight back give 0.
    if (yaw > 180.0f)
        return -SlideAt(360.0f - yaw);
    return -std::min({yaw / 45.0f, (180.0f - yaw) / 45.0f, 1.0f});
}

/// On its way up with nothing below it: runners would fly on past the upper end of a slope.
bool IsThrownUp(const Vector3& place, float rise)
{
    constexpr float LeastRise = 0.5f; // metres per second
    constexpr float Foot = 0.3f, Above = 1.0f, Gap = 0.05f;
    // The sphere starts 1 m up and travels 0.75 m, so its lowest point ends 5 cm below the feet.
    // Ground within that gap still counts as standing.
    return rise > LeastRise && !engine::Physics::CastSphere(place + Above * Vector3::Up(), Foot, -Vector3::Up(),
                                                            Above - Foot + Gap, Utils::GroundMask);
}

/// Whether the ground is a step higher there. A slope is none.
bool IsStepUp(Vector3 place, float ground)
{
    constexpr float LeastKerb = 0.1f, HighestKerb = 0.3f; // metres
    place.y = ground + HighestKerb;
    // The ray runs from 0.3 m down to 0.1 m above the ground, so lower bumps and higher walls are
    // both missed. The nearly upright normal then rules out slopes.
    const auto hit = engine::Physics::CastRay(place, -Vector3::Up(), HighestKerb - LeastKerb, Utils::GroundMask);
    return hit && hit->normal.y > 0.999f;
}

/// Back over the kerb into which the head would sink. Most run along the road; where planks begin, one crosses it.
Vector3 WayOffKerb(const Vector3& head, const Vector3& hips, float ground)
{
    constexpr float LowHead = 0.6f; // metres
    if (head.y > ground + LowHead || !IsStepUp(head, ground))
        return {};
    // Probes beside the hips at the head's x. If the step is there too, the edge lies between them
    // in x, and the body is pushed along x; otherwise along z. With the hips at x 0 and the head
    // at x 1 over a kerb along the road, the push is −1 in x, back towards the hips.
    const bool runsAlong = IsStepUp({head.x, ground, hips.z}, ground);
    return runsAlong ? Vector3(std::copysign(1.0f, hips.x - head.x), 0.0f, 0.0f)
                     : Vector3(0.0f, 0.0f, std::copysign(1.0f, hips.z - head.z));
}
} // namespace

void ZombieBehaviour::Describe(engine::TypeBuilder<ZombieBehaviour>& type)
{
    type.Field("m_deathCollider", &ZombieBehaviour::m_deathCollider)
        .Field("m_rotateNode", &ZombieBehaviour::m_rotateNode)
        .Field("m_shankExclusion", &ZombieBehaviour::m_shankExclusion)
        .Field("m_playerDeathAnimExclusion", &ZombieBehaviour::m_playerDeathAnimExclusion)
        .Field("m_zombieType", &ZombieBehaviour::m_zombieType)
        .Field("m_headRotationDisabled", &ZombieBehaviour::m_headRotationDisabled)
        .Method("StartMeleeDeath", &ZombieBehaviour::StartMeleeDeath);
}

void ZombieBehaviour::OnCreate()
{
    ZombieBody::OnCreate();
    if (m_deathCollider)
        m_deathCollider->GetObject()->SetLayer(Constants::LayerZombieContact);
    if (!m_rotateNode)
        engine::Log::Error("Rotate Node not assigned in Zombie prefab: " + GetObject()->Name() +
                           ". Should be set to the zombie model");
    if (const SceneObject* head = HeadTransform())
        m_currentHeadRotation = head->Transform().Forward();
    ::ZombieManager::OnZombieCreated.Raise(*this);
}

void ZombieBehaviour::OnDisable()
{
    CancelCalls();
}

// Begins a life on a body that may have had others. Speed is settled before the first state, which
// depends on it, and the state before the starting animation, which is chosen by it. The manager
// must have set its fields beforehand, since the timed calls read them.
void ZombieBehaviour::Init(ZombieAnimationSet& animations, const ::ZombieDefinition& definition, const Start& start)
{
    GetObject()->SetActive(true);
    m_rigidbody = GetComponent<Rigidbody>();
    m_collider = GetComponent<engine::Collider>();
    m_zombieAnimations = &animations;
    EnablePhysics(true);
    m_zombieDefinition = &definition;
    InitAudioEventPrefix();

    m_canZombiesDetectPlayer = start.canDetectPlayer;
    // One that can't detect the player isn't turned towards them either, whatever the start asks
    // for.
    m_turnToFaceTarget = start.facingPlayer && start.canDetectPlayer;
    m_speed = start.speed >= 0.0f ? start.speed : GetStartingSpeed(m_turnToFaceTarget);
    // Has to run before the new animation is picked: m_standingAnim still names the clip of the
    // last life, whose speed is put right here.
    ForgetLastLife();
    TakeStandUpDistance(start.standupDistance);
    EnterFirstState(start);

    // EnablePhysics has left the body kinematic while the state was set up; this lets it move. It
    // also switches the main collider off, so ToggleColliders must come after it.
    TogglePhysics(true);
    ToggleColliders(true);
    ToggleRenderers(true);
    if (m_lodGroup)
        m_lodGroup->SetEnabled(true);
    // Comes after TogglePhysics, which switches on the capsules among the children. The reach
    // stays off until ActivateDeathCollider finds the player or the companion near.
    if (m_deathCollider)
        m_deathCollider->SetEnabled(false);
    m_currentHealth = definition.m_health;
    PickStartingAnimation();
    FindLostLocators();
    m_cachedCamera = engine::Camera::Main();
    StartTimedCalls();
    RememberMeshes();
    ResetMaterials();
    if (auto* wounds = GetComponent<ZombieWoundController>())
        wounds->DisableAll();
    // Kept for OnDeactivated, which puts both scales back before the next life.
    m_originalScale = Transform().LocalScale();
    m_originalModelScale = m_animComponent->Transform().LocalScale();
    // Set last, as the update methods do nothing until it is true.
    m_initialised = true;
}

/// The pool may take a zombie back in the middle of anything.
void ZombieBehaviour::ForgetLastLife()
{
    m_ceaseFacing = m_movementPaused = m_standsPaused = m_targetWaypoint = m_huntsWhenUp = false;
    m_hasIncreasedSpeedFromDamage = m_recentlyDamaged = false;
    m_beingKnockedBack = m_isPinning = m_stunned = false;
    m_canKillPlayer = m_knockbackAllowed = true;
    m_animComponent->SetClipSpeed(m_standingAnim, 1.0f); // it may have lain on its first frame
    m_deathAnim.clear();
    m_explodeAnim.clear();
    SetAside(0.0f);
    SetLift(0.0f);
}

void ZombieBehaviour::TakeStandUpDistance(float distance)
{
    // A positive distance counts as given. A negative one, or zero without a stand-up override,
    // falls back to the definition's aware radius. UpdateStateEating uses the flag to choose
    // between hearing and plain nearness.
    m_standUpDistanceDefined =
        distance > 0.0f || (distance == 0.0f && Utils::GetZombieStandUpOverride() != ZombieAnimationOverrides::Default);
    if (!m_standUpDistanceDefined)
        m_standUpDistance = m_zombieDefinition->m_awareRadius;
    else if (distance > 0.0f)
        m_standUpDistance = distance;
}

void ZombieBehaviour::EnterFirstState(const Start& start)
{
    // Hunts at once if it faces the player, is on its feet and has some speed; otherwise it idles.
    // Lying down is handled last and so wins over eating when a start asks for both.
    SetState(m_turnToFaceTarget && !start.lyingDown && m_speed > 0.0f ? ZombieState::ALERT : ZombieState::IDLE);
    if (start.eating && m_zombieDefinition->m_eatingEnabled)
    {
        SetState(ZombieState::EATING);
        m_speed = 0.0f;
    }
    if (start.lyingDown)
    {
        SetState(ZombieState::LYING_DOWN);
        m_speed = 0.0f;
    }
}

/// A death by a blow forgets the head.
void ZombieBehaviour::FindLostLocators()
{
    const bool hadHead = HeadTransform() != nullptr;
    FindLocators();
    if (!hadHead && HeadTransform())
        m_currentHeadRotation = HeadTransform()->Transform().Forward();
}

void ZombieBehaviour::StartTimedCalls()
{
    // PlayerPhysics may be unset, and then no movement is remembered. The manager is needed in any
    // case, for the audio settings below.
    m_playerMovement = PlayerPhysics ? PlayerPhysics->GetComponent<PlayerMovement>() : nullptr;
    UpdatePlayerHeading();
    const float lookEvery = Movement().m_playerFacingUpdateFreq;
    CallEvery(&ZombieBehaviour::UpdatePlayerHeading, lookEvery, lookEvery);
    const auto& audio = ZombieManager->AudioConfig();
    CallEvery(&ZombieBehaviour::UpdateAmbientGroans, audio.m_groanStartVariance, audio.m_groanCheckFrequency);
}

void ZombieBehaviour::PickStartingAnimation()
{
    m_movementSpeed = GetMovementStateBySpeed(m_speed);
    switch (m_state)
    {
    case ZombieState::LYING_DOWN:
        m_standingAnim = m_zombieAnimations->GetGetUpAnim();
        m_animComponent->Play(m_standingAnim);
        // Holds the get-up clip on its first frame, which serves as the lying pose. SetState lets
        // it run again when the zombie leaves LYING_DOWN alive.
        m_animComponent->SetClipSpeed(m_standingAnim, 0.0f);
        break;
    case ZombieState::EATING:
    {
        const std::string& clip = m_zombieAnimations->GetEatingAnim();
        m_animComponent->Play(clip);
        // Starts somewhere at random within the clip, so that several eating together don't move
        // as one.
        m_animComponent->SetClipTime(clip, RNGUtils::Range(0.0f, m_animComponent->ClipLength(clip)));
        break;
    }
    case ZombieState::GETTING_UP:
        m_standingAnim = m_zombieAnimations->GetGetUpAnim();
        m_animComponent->Play(m_standingAnim);
        m_animComponent->Queue(m_zombieAnimations->GetWalkAnim(m_zombieType));
        break;
    default:
        PickDefaultStartingAnim();
        break;
    }
}

void ZombieBehaviour::PickDefaultStartingAnim()
{
    const std::string& clip = GetRandomAnimationBySpeed(m_movementSpeed);
    m_animComponent->CrossFade(clip); // from the pool it has no pose yet, and takes this one at once
    m_animComponent->SetClipTime(clip, ZombieManager->DrawStep() * m_animComponent->ClipLength(clip));
    // Those who start at a jog or a run notice the player after a second without having to hear
    // them. Disabling the zombie cancels the call.
    if (m_movementSpeed == MovementState::JOG || m_movementSpeed == MovementState::RUN)
        CallLater(&ZombieBehaviour::NoticePlayer, NoticeDelay);
}

void ZombieBehaviour::OnActivated()
{
    m_activated = true;
    GetObject()->SetActive(true);
}

void ZombieBehaviour::OnDeactivated()
{
    // Without a first Init there are no remembered scales to put back, so it is just hidden.
    if (!m_initialised)
    {
        GetObject()->SetActive(false);
        return;
    }
    // Routines and calls end first, or a fall or a timed call could go on working on a body that
    // waits in the pool.
    StopAllRoutines();
    CancelCalls();
    m_animComponent->Stop();
    EnablePhysics(false);
    m_activated = false;
    GetObject()->SetActive(false);
    Transform().SetLocalRotation(Quaternion::Identity()); // a pin turns all of it, and the reach of its hands along
    Transform().SetLocalScale(m_originalScale);
    m_animComponent->Transform().SetLocalScale(m_originalModelScale);
    RestoreBody();
    ResetMaterials(); // hundreds wait in the pool, each with what burnt it
}

// What it is

const std::string& ZombieBehaviour::Name() const
{
    return m_rotateNode ? m_rotateNode->Name() : ZombieBody::Name();
}

bool ZombieBehaviour::IsArmoured() const
{
    return m_zombieDefinition->m_bodyArmour;
}

bool ZombieBehaviour::IsHelmeted() const
{
    return m_zombieDefinition->m_helmet;
}

bool ZombieBehaviour::IsRunningZombie() const
{
    // Goes by the slowest speed of the definition, not by the present speed or a movement
    // override.
    return m_zombieDefinition->m_movementDefintion->m_zombieSpeedMin > RunnerSpeed;
}

bool ZombieBehaviour::CanInteractWith() const
{
    // Under the falling override it can't be touched for the first ZombieFallTime seconds on the
    // ground. Each SetState restarts that clock, so getting up begins it anew.
    if (IsOnGround() && m_timeInState < ZombieAnimationSet::ZombieFallTime &&
        Utils::GetZombieStandUpOverride() == ZombieAnimationOverrides::Falling)
        return false;
    return !IsDead();
}

// States

void ZombieBehaviour::SetState(ZombieState state)
{
    const ZombieState old = m_state;
    // Listeners are told before the change, so State() still gives them the old one.
    StaticGameEventHub::InvokeZombieStateChanged(*this, SoundSource(), old, state);
    if (state == ZombieState::ALERT && old != ZombieState::ALERT)
        m_alertAccelerationStartTime = Time::Real();
    if (old == ZombieState::LYING_DOWN && state != ZombieState::DEAD) // it lay on the first frame
        m_animComponent->SetClipSpeed(m_standingAnim, 1.0f);
    m_state = state;
    m_timeInState = 0.0f;
    if (auto* way = GetComponent<WalkedAround>())
        way->SetEnabled(IsBentDown());
    LetOthersPass();
    ChooseFriction();
    UpdateDebugState();
    if (state == ZombieState::ALERT && MovementAlert())
    {
        // Hunting has its own speed, drawn anew on each entry. While it stands paused or stunned
        // the speed is kept but no gait is shown, since it would tread on the spot.
        m_speed = GetMovementSpeed();
        if (m_standsPaused || m_stunned)
            return;
        m_movementSpeed = GetMovementStateBySpeed(m_speed);
        m_animComponent->CrossFadeInStep(GetRandomAnimationBySpeed(m_movementSpeed), AlertFade);
    }
}

/// Those who walk into whoever lies, eats or stands would push it over the ground.
void ZombieBehaviour::LetOthersPass()
{
    // Speed and pauses change without SetState, so OnPhysicsStep asks again at each step. The
    // layers are written only when they differ.
    const bool stands = m_state == ZombieState::IDLE && (MovementPaused() || m_speed * m_speedFactor <= 0.0f);
    const uint32_t others = stands || IsBentDown() ? 1u << Constants::LayerNoPlayerCollision : 0u;
    if (m_rigidbody && m_rigidbody->ExcludedLayers() != others)
        m_rigidbody->SetExcludedLayers(others);
}

/// None on its way, or it would tread on the spot behind what it can slide past. At rest it would creep downhill.
void ZombieBehaviour::ChooseFriction()
{
    // The smaller friction of the two surfaces counts: 0 on the way makes every ground slippery,
    // while 0.6 at rest still gives way to a smoother ground.
    const bool rests = m_state == ZombieState::STAND_STILL || Velocity() == Vector3::Zero();
    if (m_collider)
        m_collider->SetFriction(rests ? FrictionAtRest : 0.0f, engine::FrictionCombine::Minimum);
}

void ZombieBehaviour::SetDebugStateMaterial(engine::Material* material)
{
    m_debugStateMaterial = material;
    UpdateDebugState();
}

void ZombieBehaviour::UpdateDebugState() const
{
    if (!m_debugStateMaterial)
        return;
    engine::Colour colour = engine::Colour::White();
    if (m_state == ZombieState::IDLE)
        colour = {0.0f, 1.0f, 0.0f, 1.0f};
    else if (m_state == ZombieState::ALERT)
        colour = {1.0f, 0.92156863f, 0.015686275f, 1.0f};
    else if (m_state == ZombieState::ATTACKING)
        colour = {1.0f, 0.0f, 0.0f, 1.0f};
    else if (m_state == ZombieState::DEAD)
        colour = {0.0f, 0.0f, 0.0f, 1.0f};
    m_debugStateMaterial->Values().Set("_Color", colour);
}

void ZombieBehaviour::OnUpdate()
{
    if (!m_initialised || !m_activated)
        return;
    StateUpdate();
    if (!m_ceaseFacing)
        UpdateFacing();
}

void ZombieBehaviour::StateUpdate()
{
    // States without a case below, such as STAND_STILL, just let this clock run.
    m_timeInState += Time::Delta();
    switch (m_state)
    {
    case ZombieState::FALLING:
        UpdateFalling();
        break;
    case ZombieState::LYING_DOWN:
        ProcessPlayerNoise(0.0f);
        break;
    case ZombieState::IDLE:
        StandWhilePaused();
        ProcessPlayerNoise(0.0f);
        break;
    case ZombieState::EATING:
        UpdateStateEating();
        break;
    case ZombieState::GETTING_UP:
        UpdateGettingUp();
        break;
    case ZombieState::ALERT:
        StandWhilePaused();
        UpdateStateAlert();
        break;
    case ZombieState::DEAD:
        UpdateStateDead();
        break;
    default:
        break;
    }
}

/// Whoever may not walk on stands, and doesn't tread on the spot.
void ZombieBehaviour::StandWhilePaused()
{
    // Acts only when the pause has changed, so the fade starts once and not in every frame. A
    // change during a stun is left alone and caught up with afterwards.
    if (m_stunned || m_standsPaused == m_movementPaused)
        return;
    m_standsPaused = m_movementPaused;
    m_movementSpeed = m_standsPaused ? MovementState::STILL : GetMovementStateBySpeed(m_speed);
    m_animComponent->CrossFadeInStep(GetRandomAnimationBySpeed(m_movementSpeed));
}

void ZombieBehaviour::UpdateStateEating()
{
    const float alertRadius = m_zombieDefinition->m_alertRadius;
    // A negative alert radius means that it eats on, whatever the player does.
    if (!PlayerPhysics || alertRadius < 0.0f)
        return;
    // The modifier scales the radius before squaring: a radius of 4 with a modifier of 0.5 makes
    // it rise within 2 m, tested as 4 square metres.
    const float near = alertRadius * ZombieManager->EatingAlertModifier();
    if (m_standUpDistanceDefined)
        ProcessPlayerNoise(0.0f);
    else if (DistanceSqToPlayer() < near * near)
        RiseFromMeal();
}

void ZombieBehaviour::UpdateGettingUp()
{
    // The clip's end is what brings it to its feet, so whoever enters GETTING_UP has to start
    // m_standingAnim first.
    if (m_animComponent->IsPlaying(m_standingAnim))
        return;
    Stand();
    if (m_stunned) // its gait would tread on the spot
        m_animComponent->CrossFade(m_zombieAnimations->GetStunnedAnim(false));
}

void ZombieBehaviour::Stand()
{
    SetState(ZombieState::IDLE);
    // Lying, eating and falling leave the speed at zero, so it needs a new one before it can walk.
    m_speed = GetMovementSpeed();
    if (!m_animComponent->IsPlaying())
    {
        m_movementSpeed = GetMovementStateBySpeed(m_speed); // or it would glide along in its last pose
        m_animComponent->CrossFade(GetRandomAnimationBySpeed(m_movementSpeed));
    }
    if (m_huntsWhenUp)
        NoticePlayer();
}

// Falling and standing

void ZombieBehaviour::OnPhysicsStep()
{
    // The dead and those standing still are left to whatever else moves them. For the rest, each
    // step replaces the sideways velocity by that of the walk and keeps the vertical one, so
    // gravity goes on working.
    if (!m_initialised || !m_activated || m_state == ZombieState::DEAD || m_state == ZombieState::STAND_STILL)
        return;
    ActivateDeathCollider();
    if (!m_rigidbody)
        return;
    LetOthersPass();
    ChooseFriction();
    const float fall = m_rigidbody->Velocity().y;
    // Speed alone doesn't make a fall, as running down a slope can be just as fast. At −3 m/s and
    // 1.5 m above the ground it falls; at 0.4 m it runs on. Where no ground is found, no fall
    // begins.
    if (m_state != ZombieState::FALLING && fall < FallingSpeed)
    {
        bool hitGround = false;
        const Vector3 place = Transform().Position();
        const Vector3 ground = Utils::RaycastToGround(place, true, hitGround);
        if (hitGround && place.y - ground.y >= LeastFallHeight)
            StartFalling(*m_rigidbody);
    }
    // Read after StartFalling, which sets the speed to zero. Upward speed is dropped when nothing
    // is underfoot.
    const Vector3 velocity = Velocity();
    m_rigidbody->SetVelocity({velocity.x, IsThrownUp(Transform().Position(), fall) ? 0.0f : fall, velocity.z});
}

void ZombieBehaviour::ActivateDeathCollider()
{
    // Once the reach is on, it isn't checked or switched off here again.
    if (!m_deathCollider || m_deathCollider->Enabled())
        return;
    const Vector3 place = Transform().Position();
    const auto isNear = [&place](const engine::Ref<SceneObject>& object) {
        return object && (object->Transform().Position() - place).LengthSquared() < DeathColliderRadiusSq;
    };
    if (isNear(PlayerPhysics) || isNear(CompanionForwardCollider))
        m_deathCollider->SetEnabled(true);
}

void ZombieBehaviour::StartFalling(Rigidbody& body)
{
    // The state comes first: it keeps the next physics step from starting a second fall.
    SetState(ZombieState::FALLING);
    m_movementSpeed = MovementState::STILL;
    m_speed = 0.0f;
    m_fallingAnim = FallingClip;
    m_animComponent->CrossFade(m_fallingAnim);
    StartRoutine(FallingCoroutine(&body));
}

engine::Routine ZombieBehaviour::FallingCoroutine(engine::Ref<Rigidbody> body)
{
    // Waits at least one physics step, then until it sinks slower than 0.05 m/s. The body is asked
    // for again each time, as it may be gone by then.
    do
        co_await engine::PhysicsStep();
    while (body && body->Velocity().y < LandedSpeed);
    if (IsDead()) // shot on the way down
        co_return;
    m_movementSpeed = MovementState::STILL;
    m_speed = 0.0f;
    // UpdateFalling watches the clip named here. Changing the name makes it wait for the impact to
    // finish before the zombie gets up.
    m_fallingAnim = GroundImpactClip;
    m_animComponent->CrossFade(m_fallingAnim, ImpactFade);
}

void ZombieBehaviour::UpdateFalling()
{
    if (m_animComponent->IsPlaying(m_fallingAnim))
        return;
    // Neither falling nor impact plays any more. The get-up clip starts before the state changes,
    // or UpdateGettingUp would find it silent and stand the zombie up at once. The walk is queued
    // to follow without a gap.
    m_standingAnim = m_zombieAnimations->GetGetUpAnim(0);
    m_animComponent->Play(m_standingAnim);
    m_animComponent->Queue(m_zombieAnimations->GetWalkAnim(m_zombieType));
    SetState(ZombieState::GETTING_UP);
}

void ZombieBehaviour::OnLateUpdate()
{
    if (!m_initialised || !m_activated)
        return;
    HideRemovedLimbs();
    UpdateHeadRotation();
    if (HoldsPlayer())
        StandAtPlayersHeight();
    // Once the death clip has ended, the body stays where it is, and the ground isn't searched for
    // any longer.
    if (m_state == ZombieState::DEAD && m_animComponent->IsPlaying())
        StayOnGround();
}

bool ZombieBehaviour::HoldsPlayer() const
{
    const auto& lastChance = GameContext::Instance()->PlayerLastChance;
    return lastChance && lastChance->ZombieAttackerGameobject() == GetObject();
}

/// Animations shared with the player begin on common ground.
void ZombieBehaviour::StandAtPlayersHeight()
{
    // Done in each late update while it holds the player. Sideways offsets of the model are kept;
    // only its height goes back to zero.
    SetLift(0.0f);
    engine::Transform& model = m_animComponent->Transform();
    const Vector3& place = model.LocalPosition();
    model.SetLocalPosition({place.x, 0.0f, place.z});
}

/// The dead fall with their animation, also down a slope; those who die in the air are seen to drop first. Whose head
/// would sink into a pavement slides off it.
void ZombieBehaviour::StayOnGround()
{
    constexpr float SlideSpeed = 2.0f; // metres per second
    constexpr float LeastDrop = 0.2f;  // metres
    const SceneObject& hips = HipsRoot() ? *HipsRoot() : *GetObject();
    bool hitGround = false;
    // The animation carries the hips away from the object's origin, so on a slope the ground
    // beneath the hips counts. The lift is taken off, as it raises the model and not the place.
    const Vector3 unlifted = hips.Transform().Position() - Lift() * Vector3::Up();
    const Vector3 ground = Utils::RaycastToGround(unlifted, true, hitGround);
    if (!hitGround)
        return;
    Vector3 place = Transform().Position();
    // Standing at 3 m over ground at 1 m gives a drop of 2 m. While a lift remains, no second drop
    // begins; differences up to 0.2 m are simply levelled out.
    if (const float height = place.y + Lift() - ground.y; height > LeastDrop && Lift() <= 0.0f)
        DropFrom(height);
    place.y = ground.y;
    const Vector3 head = HeadTransform() ? HeadTransform()->Transform().Position() : unlifted;
    // At 50 frames a second this slides 4 cm a frame, and nothing when WayOffKerb returns zero.
    Transform().SetPosition(place + SlideSpeed * Time::Delta() * WayOffKerb(head, unlifted, ground.y));
}

void ZombieBehaviour::OnContact(const engine::Contact& contact)
{
    const SceneObject* other = contact.OtherObject();
    // Whoever walks off a roof would go on in the air, on slants that nobody sees.
    if (other && contact.points.front().normal.y > StandingSlope && SlantedCorners::Has(*other))
        return contact.own.IgnoreContacts(contact.other);
    // From here on, only a living zombie that touches something to bang on is of interest.
    if (!m_activated || IsDead() || !other || !other->HasTag(Constants::TagZombieBangProp))
        return;
    m_animComponent->CrossFade(m_zombieAnimations->GetBangPropAnim(), BangPropFade);
    SetState(ZombieState::STAND_STILL);
    // UpdateFacing would otherwise turn it back to the player in the next frame.
    m_ceaseFacing = true;
    // From the point of contact to the zombie, flattened to keep it upright. As it faces against
    // its forward axis, pointing that axis away from the prop makes it look at the prop.
    Vector3 away = Transform().Position() - contact.points.front().point;
    away.y = 0.0f;
    SetRotation(Quaternion::LookRotation(away.Normalised()));
}

// Physics

void ZombieBehaviour::EnablePhysics(bool enable)
{
    if (m_rigidbody)
    {
        m_rigidbody->SetVelocity(Vector3::Zero());
        m_rigidbody->SetUsesGravity(enable);
        m_rigidbody->SetInterpolates(true);
        m_rigidbody->SetKinematic(enable);
    }
    if (m_collider)
        m_collider->SetEnabled(enable);
}

void ZombieBehaviour::TogglePhysics(bool enable)
{
    if (m_rigidbody)
        m_rigidbody->SetKinematic(!enable);
    if (m_collider)
        m_collider->SetEnabled(false);
    // Inactive limbs are included, so one that is hidden now has the right setting when it is
    // shown again.
    for (auto* limb : GetObject()->GetComponentsInChildren<engine::CapsuleCollider>(engine::Inactive::Include))
        limb->SetEnabled(enable);
}

void ZombieBehaviour::ToggleColliders(bool enable)
{
    if (m_collider)
        m_collider->SetEnabled(enable);
}

// Where it is turned

Vector3 ZombieBehaviour::Forward() const
{
    return (m_rotateNode ? m_rotateNode->Transform() : Transform()).Forward();
}

Quaternion ZombieBehaviour::Rotation() const
{
    // Needs the rotate node to be wired, as SetRotation does; Forward alone of the turning methods
    // can do with the object itself.
    return m_rotateNode->Transform().Rotation();
}

Vector3 ZombieBehaviour::ScaleFactor() const
{
    return m_rotateNode->Transform().LocalScale();
}

void ZombieBehaviour::SetRotation(const Quaternion& rotation)
{
    m_rotateNode->Transform().SetRotation(rotation);
    // Before the first Init there is no definition, and so no greatest slide to place the reach
    // by.
    if (m_zombieDefinition && m_deathCollider)
        PlaceDeathCollider();
}

void ZombieBehaviour::PlaceDeathCollider()
{
    engine::Transform& reach = m_deathCollider->Transform();
    Vector3 place = reach.LocalPosition();
    // Only x changes. With a greatest slide of 0.4 m, a yaw of 90 puts the reach at −0.4, and
    // 202.5, mirrored to 157.5, at 0.2.
    place.x = SlideAt(m_rotateNode->Transform().EulerAngles().y) * m_zombieDefinition->m_deathColliderMaxSlide;
    reach.SetLocalPosition(place);
}
