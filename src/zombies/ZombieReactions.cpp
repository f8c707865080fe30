// What a hit does to a zombie, how it dies, and what can be heard of it.

#include "companions/behaviour/HumanCompanionBehaviour.h"
#include "content/companions/CompanionDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/maths/Numbers.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "engine/time/Time.h"
#include "game/StaticGameEventHub.h"
#include "game/props/SlantedCorners.h"
#include "utils/random/RNGUtils.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"
#include "zombies/effects/ZombieParticleEffectOverride.h"

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <utility>

using engine::Quaternion;
using engine::SceneObject;
using engine::Time;
using engine::Vector3;

namespace
{
constexpr std::string_view ShotClip = "shot01";
constexpr float RecentTime = 0.5f; // seconds
constexpr float FlinchFade = 0.1f;
constexpr float TakeDownFade = 0.5f;
constexpr float CollapseFade = 0.35f;
constexpr float LiftFade = 0.15f;    // of a blast, from the ground
constexpr float CollapseFrom = 0.5f; // share of a fall after which the body is near the ground
constexpr float DownHeight = 1.1f;   // metres, of the head
constexpr float LyingHeight = 0.65f;
constexpr float AboveHeight = 3.0f;     // where some wait to drop
constexpr float JoltShare = 0.15f;      // of an upright clip, in the pose of one that is down
constexpr float JoltTime = 0.4f;        // seconds
constexpr float PinSpeed = 4.0f;        // per metre of the shove
constexpr float PinReachedSq = 0.1f;    // metres²
constexpr float PinHeight = 1.25f;      // of the hips' height
constexpr float RecentSoundTime = 1.5f; // seconds

/// The effect stays where it began.
void PlayAt(SceneObject* locator, ParticleEffectPool& effects)
{
    if (locator)
        effects.PlayEffect(*locator, ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}

/// The next thing in the way, as it is seen. The slants that lead the player past it are not.
std::optional<engine::PhysicsHit> FindObstacle(const Vector3& start, const Vector3& way, float length, uint32_t layers)
{
    std::array<engine::PhysicsHit, 16> buffer;
    const int count = engine::Physics::CastRay(buffer, start, way, length, layers);
    std::optional<engine::PhysicsHit> nearest;
    for (const engine::PhysicsHit& hit : std::span(buffer).first(static_cast<size_t>(count)))
        if (!SlantedCorners::Has(*hit.Object()) && (!nearest || hit.distance < nearest->distance))
            nearest = hit;
    return nearest;
}

/// What is thrown is above the ground, and falls where something stands in its way.
engine::Routine FlyAndSlide(engine::Ref<ZombieBehaviour> body, Vector3 velocity, float height = 0.0f)
{
    constexpr float Friction = 18.0f; // metres per second, each second
    constexpr float HalfWidth = 0.5f; // metres
    constexpr float ChestHeight = 1.0f;
    float rising = velocity.y;
    velocity.y = 0.0f;
    while (body && (velocity != Vector3::Zero() || height > 0.0f))
    {
        rising += engine::Physics::Gravity().y * Time::Delta();
        height = std::max(height + rising * Time::Delta(), 0.0f);
        body->SetLift(height);
        if (height == 0.0f)
            velocity = engine::MoveTowards(velocity, Vector3::Zero(), Friction * Time::Delta());

        const Vector3 place = body->Transform().Position();
        const Vector3 step = velocity * Time::Delta();
        if (FindObstacle(place + Vector3::Up() * ChestHeight, velocity, step.Length() + HalfWidth,
                         body->ZombieManager->PinnableSurfacesLayers()))
            velocity = Vector3::Zero();
        else
            body->Transform().SetPosition(place + step);
        co_await engine::NextFrame();
    }
}
} // namespace

// Hits

bool ZombieBehaviour::ApplyDamage(float damageAmount, const KnockBackInfo& knockback, float futureDamage,
                                  const KnockBackInfo* futureKnockback)
{
    m_turnToFaceTarget = true;
    if (m_state == ZombieState::IDLE && m_canZombiesDetectPlayer) // or it would stand calmly at once
        SetState(ZombieState::ALERT);
    PlayFlinch(ShotClip);
    m_currentHealth -= damageAmount;
    if (m_currentHealth <= 0.0f)
    {
        FaceWhoeverShot();
        ProcessKnockback(knockback, ShotClip);
        ZombieManager->RegisterZombieDamaged(*this, true);
        return true;
    }
    if (futureKnockback && m_currentHealth - futureDamage <= 0.0f)
    {
        FaceWhoeverShot();
        ProcessKnockback(*futureKnockback, ShotClip);
    }
    if (m_state == ZombieState::GETTING_UP && !IsOffItsFeet())
    {
        Stand(); // the flinch has cut that short: it goes on at its speed, and not as one that stands
        m_movementSpeed = GetMovementStateBySpeed(m_speed);
    }
    if (!m_hasIncreasedSpeedFromDamage)
    {
        m_hasIncreasedSpeedFromDamage = true;
        m_speed *= Movement().m_zombieSpeedWhenShotMultiplier;
        if (!IsOffItsFeet()) // it takes up its gait when it stands
            FollowSpeed();
    }
    if (knockback.AppliesToSurvivors())
        PlayKnockBackAnimtation(knockback);
    if (!IsOffItsFeet())
        m_animComponent->Queue(m_stunned ? m_zombieAnimations->GetStunnedAnim(false)
                                         : GetRandomAnimationBySpeed(m_movementSpeed)); // shoved or not, it walks on
    StopRoutine(m_recentlyDamagedCoroutine);
    m_recentlyDamagedCoroutine = StartRoutine(ForgetDamage());
    ZombieManager->RegisterZombieDamaged(*this, false);
    return false;
}

/// To fall away from them. Whoever lies, eats or is in the air would be seen to spin round.
void ZombieBehaviour::FaceWhoeverShot()
{
    if (!IsBentDown() && !IsInAir())
        InstantFacePlayer();
}

/// Flinches and falls begin upright: played on one that lies or kneels, they would snap it to its feet. In the air they
/// would end its fall or swoop.
bool ZombieBehaviour::IsOffItsFeet() const
{
    return IsInAir() || (IsBentDown() && (Height() < DownHeight || Height() > AboveHeight));
}

/// One that is down is jolted, and goes on lying, eating or getting up.
void ZombieBehaviour::PlayFlinch(std::string_view clip)
{
    if (IsOffItsFeet())
        m_animComponent->PlayOver(clip, JoltShare, JoltTime);
    else
        m_animComponent->CrossFade(clip, FlinchFade);
}

engine::Routine ZombieBehaviour::ForgetDamage()
{
    m_recentlyDamaged = true;
    co_await engine::Seconds(RecentTime);
    m_recentlyDamaged = false;
}

/// The shove of a hit that kills.
void ZombieBehaviour::ProcessKnockback(const KnockBackInfo& knockback, std::string_view clipName)
{
    const bool canPin = !IsOffItsFeet(); // it would stand up for it
    if (!knockback.AppliesToDead() || (canPin && knockback.CanPinToProp && TryPinningToSurface(knockback)))
        return;
    float duration = knockback.Duration;
    if (duration <= 0.0f && m_animComponent->HasClip(clipName))
        duration = m_animComponent->ClipLength(clipName);
    std::string endClip;
    if (canPin && knockback.CanPinToGround)
    {
        m_isPinning = true;
        ZombieAnimationSet::PinnedAnimations clips = m_zombieAnimations->GetPinnedToGroundAnim();
        m_animComponent->CrossFade(clips.impaled, FlinchFade);
        endClip = std::move(clips.pinned);
    }
    StartRoutine(KnockBack(knockback.Displacement, duration, std::move(endClip)));
}

/// The flinch of a hit that it survives.
void ZombieBehaviour::PlayKnockBackAnimtation(const KnockBackInfo& knockback)
{
    if (!m_knockbackAllowed)
        return;
    const std::string& clip = m_zombieAnimations->GetKnockbackAnim();
    if (!m_animComponent->HasClip(clip))
        return;
    PlayFlinch(clip);
    StopRoutine(m_knockBackCoroutine);
    const float duration = knockback.Duration > 0.0f ? knockback.Duration : m_animComponent->ClipLength(clip);
    m_knockBackCoroutine = StartRoutine(KnockBack(knockback.Displacement, duration, {}));
    StaticGameEventHub::InvokeZombieKnockback(*this, SoundSource());
    m_knockbackAllowed = false;
    CallLater(&ZombieBehaviour::ResetKnockBackEffect, ZombieManager->MinKnockbackSeparation());
}

engine::Routine ZombieBehaviour::KnockBack(Vector3 displacement, float duration, std::string endClip)
{
    m_beingKnockedBack = m_ceaseFacing = true;
    for (float time = 0.0f; time < duration;)
    {
        time += Time::Delta();
        const float pace = 1.5f - engine::Clamp01(time / duration); // fast at first
        if (m_state != ZombieState::FALLING)                        // moved by hand, it would hang in the air
            Transform().SetPosition(Transform().Position() + displacement * (Time::Delta() / duration * pace));
        UpdateFacing();
        co_await engine::NextFrame();
    }
    m_ceaseFacing = m_beingKnockedBack = false;
    if (!endClip.empty())
        m_animComponent->CrossFade(endClip, FlinchFade);
    m_isPinning = false;
}

bool ZombieBehaviour::TryPinningToSurface(const KnockBackInfo& knockback)
{
    const float speed = knockback.Displacement.Length() * PinSpeed;
    if (speed <= 0.0f || !HipsRoot())
        return false;
    const Vector3 place = Transform().Position();
    const Vector3 start = place + (HipsRoot()->Transform().Position() - place) * PinHeight;
    const auto hit = FindObstacle(start, knockback.Displacement, knockback.PinMaxTravelDistance,
                                  ZombieManager->PinnableSurfacesLayers());
    if (hit)
        StartRoutine(PinToSurface(hit->point, hit->normal, speed));
    return hit.has_value();
}

engine::Routine ZombieBehaviour::PinToSurface(Vector3 point, Vector3 normal, float speed)
{
    m_isPinning = true;
    m_animComponent->CrossFade(m_zombieAnimations->GetPinToPropAnim(ZombieAnimationSet::ZOMBIE_THROWN_ONTO_PROP_STAGE),
                               FlinchFade);
    const Quaternion intoSurface = Quaternion::LookRotation(-normal);
    const Quaternion initial = Transform().Rotation();
    const auto distanceSq = [this, &point] {
        const Vector3 place = Transform().Position();
        return (Vector3(point.x, place.y, point.z) - place).LengthSquared();
    };
    const float whole = distanceSq();
    for (float left = whole;;)
    {
        co_await engine::NextFrame();
        const Vector3 place = Transform().Position();
        Transform().SetPosition(engine::MoveTowards(place, {point.x, place.y, point.z}, speed * Time::Delta()));
        Transform().SetRotation(engine::Lerp(initial, intoSurface, engine::Lerp(whole, PinReachedSq, left)));
        left = distanceSq();
        if (left <= PinReachedSq)
            break;
    }
    Transform().SetRotation(intoSurface); // a short way does not turn it far enough
    const std::string& clip = m_zombieAnimations->GetPinToPropAnim(ZombieAnimationSet::ZOMBIE_PINNING_TO_PROP);
    m_animComponent->CrossFade(clip, FlinchFade);
    co_await engine::Seconds(m_animComponent->ClipLength(clip));
    m_isPinning = false;
}

void ZombieBehaviour::PlayStunnedAnimation(bool pushed)
{
    if (HoldsPlayer()) // lightning may jump to it after the grab, and would loosen its grip
        return;
    m_stunned = true;
    PlayFlinch(m_zombieAnimations->GetStunnedAnim(pushed));
}

/// Whoever stands walks on, or it would glide along in the pose of the shock; whoever gets up does so to the end. Of
/// several shocks the first to run out ends them all; by the time of the others it may have got hold of the player.
void ZombieBehaviour::ExitStunned()
{
    if (!std::exchange(m_stunned, false) || IsOffItsFeet() || m_state == ZombieState::GETTING_UP)
        return;
    if (!m_movementPaused)
        m_movementSpeed = GetMovementStateBySpeed(m_speed);
    m_animComponent->CrossFade(GetRandomAnimationBySpeed(m_movementSpeed));
}

// Deaths

void ZombieBehaviour::Die(const Death& death)
{
    TogglePhysics(false);
    BeginDeath(death);
}

void ZombieBehaviour::BeginDeath(const Death& death)
{
    const bool wasOffItsFeet = IsOffItsFeet();
    SetState(ZombieState::DEAD);
    if (death.skipAnimation || m_isPinning)
        return;
    const std::string* ofWound = DeathClipOfWound(death);
    const CompanionBehaviour* companion = death.companion.get();
    if (!ofWound && companion && !dynamic_cast<const HumanCompanionBehaviour*>(companion))
        PlayTakeDown(*companion->Definition(), death.animIndex, wasOffItsFeet);
    else
    {
        m_deathAnim = ofWound ? *ofWound : m_zombieAnimations->GetDeathAnim(death.animation);
        if (wasOffItsFeet)
            Collapse();
        else
            m_animComponent->CrossFade(m_deathAnim, FlinchFade);
    }
    if (death.effect != DeathEffect::None)
        StartDeathEffect(death.effect);
}

/// None where the wound leaves it to the killer how it falls.
const std::string* ZombieBehaviour::DeathClipOfWound(const Death& death) const
{
    if (death.isCriticalHit)
        return &m_zombieAnimations->GetHeadShotAnim();
    switch (death.dismemberType)
    {
    case DismemberType::Knees:
    case DismemberType::Hips:
        return &GetDismemberLegAnim();
    case DismemberType::Torso:
    case DismemberType::Head:
        return &m_zombieAnimations->GetHeadShotAnim();
    default:
        return nullptr;
    }
}

void ZombieBehaviour::PlayTakeDown(const CompanionDefinition& animal, int animIndex, bool wasOffItsFeet)
{
    SetAside(0.0f); // the animal leaps at its place
    const bool isAny = animal.m_randomZombieDeathAnim;
    m_deathAnim = m_zombieAnimations->GetDeathAnim(animal.m_attackZombieAnimGroup, isAny ? -1 : animIndex);
    if (wasOffItsFeet)
        Collapse();
    else
        m_animComponent->CrossFade(m_deathAnim, isAny ? FlinchFade : TakeDownFade);
}

/// One that kneels joins its fall half way down. One that lies could get to the fall's end only by standing up: it is
/// jolted by it, and sinks onto its face.
void ZombieBehaviour::Collapse()
{
    const bool lies = Height() < LyingHeight && !m_zombieAnimations->m_tripAnims.empty();
    if (lies)
        m_animComponent->PlayOver(m_deathAnim, JoltShare, JoltTime);
    const std::string& fall = lies ? m_zombieAnimations->GetTripAnim() : m_deathAnim;
    m_animComponent->CrossFade(fall, CollapseFade);
    m_animComponent->SetClipTime(fall, m_animComponent->ClipLength(fall) * CollapseFrom);
}

const std::string& ZombieBehaviour::GetDismemberLegAnim() const
{
    if (m_zeroJoints.empty())
        return m_zombieAnimations->GetDeathAnim();
    return m_zombieAnimations->GetCriticalLegAnim(m_zeroJoints.back()->Name().ends_with("_L"));
}

void ZombieBehaviour::StartDeathEffect(DeathEffect effect)
{
    PlayDeathEffect(effect);
}

void ZombieBehaviour::PostExplosion()
{
    PlayExplosionDeathEffect();
}

void ZombieBehaviour::PlayDeathEffect(DeathEffect effect) const
{
    if (effect == DeathEffect::Explosion)
        PlayExplosionDeathEffect();
    else if (effect == DeathEffect::Companion)
        PlayCompanionDeathEffect();
}

void ZombieBehaviour::PlayExplosionDeathEffect() const
{
    if (const auto* own = GetComponent<ZombieParticleEffectOverride>(); own && own->OverridesExplosionEffects())
        PlayAt(BloodSplatterLocator(), *own->ExplosionEffectsPool);
}

void ZombieBehaviour::PlayCompanionDeathEffect() const
{
    if (const auto* own = GetComponent<ZombieParticleEffectOverride>(); own && own->OverridesWeaponEffects())
        PlayAt(BloodSplatterLocator(), *own->FatalWeaponEffectsPool);
}

void ZombieBehaviour::PlayDeathAnim(std::string_view id)
{
    m_animComponent->CrossFade(m_zombieAnimations->GetDeathAnim(id), BlastFade());
}

/// Of those who are thrown: up from the ground it takes longer.
float ZombieBehaviour::BlastFade() const
{
    return Height() < DownHeight ? LiftFade : FlinchFade;
}

void ZombieBehaviour::RunOver(const Vector3& baseVelocity)
{
    ToggleColliders(false);
    if (m_deathCollider)
        m_deathCollider->SetEnabled(false);
    TogglePhysics(false);
    BeginDeath({.animation = "RunOver"});
    StartRoutine(FlyAndSlide(this, baseVelocity));
}

void ZombieBehaviour::DropFrom(float height)
{
    constexpr float Falling = -3.0f; // metres per second; mostly it was
    StartRoutine(FlyAndSlide(this, {0.0f, Falling, 0.0f}, height));
}

void ZombieBehaviour::Explode(ImpactForce force, bool gibbed, bool playAnim)
{
    if (gibbed)
    {
        TogglePhysics(false);
        BeginDeath({.skipAnimation = true});
        GetObject()->SetActive(false);
        return;
    }
    if (playAnim)
    {
        m_explodeAnim = m_zombieAnimations->GetExplosionAnim(force);
        m_animComponent->CrossFade(m_explodeAnim, BlastFade());
    }
    TogglePhysics(false);
    m_state = ZombieState::DEAD; // what exploded whole is counted by others
    PostExplosion();
}

void ZombieBehaviour::StartMeleeDeath()
{
    SetState(ZombieState::DEAD);
    m_ceaseFacing = true;
    ForgetHead();
}

// Sounds

void ZombieBehaviour::InitAudioEventPrefix()
{
    m_audioEventPrefix = "SFX/Zombie/";
}

SceneObject& ZombieBehaviour::SoundSource() const
{
    return HeadTransform() ? *HeadTransform() : *GetObject();
}

void ZombieBehaviour::UpdateAmbientGroans()
{
    const auto& audio = ZombieManager->AudioConfig();
    if (!PlayerPhysics || DistanceSqToPlayer() >= audio.m_groanMinDistance * audio.m_groanMinDistance)
        return;
    const float drawn = RNGUtils::RandomValue();
    if (drawn < audio.m_groanIdleChance)
        PlayDelayedGroan(ZombieSound::IDLE, -1.0f);
    else if (drawn < audio.m_groanIdleChance + audio.m_groanAlertChance)
        PlayDelayedGroan(ZombieSound::ALERT, -1.0f);
}

void ZombieBehaviour::PlayDelayedGroan(ZombieSound sound, float delay)
{
    if (delay < 0.0f)
        delay = RNGUtils::RandomValue() * ZombieManager->AudioConfig().m_groanStartVariance;
    StartRoutine(PlayGroan(sound, delay));
}

engine::Routine ZombieBehaviour::PlayGroan(ZombieSound sound, float delay)
{
    co_await engine::Seconds(delay);
    if (IsDead() || Time::Game() - m_lastSoundTime < ZombieManager->AudioConfig().m_soundCooldown)
        co_return;
    if (StaticGameEventHub::InvokeZombieSound(*this, SoundSource(), sound))
        m_lastSoundTime = Time::Game();
}

bool ZombieBehaviour::SoundPlayedRecently() const
{
    return Time::Game() - m_lastSoundTime < RecentSoundTime;
}
