#pragma once

#include "base/Enum.h"
#include "content/spawning/ZombieProxy.h"
#include "content/zombies/ZombieDefinition.h"
#include "player/running/PlayerCollisionHandler.h"
#include "zombies/DismemberType.h"
#include "zombies/KnockBackInfo.h"
#include "zombies/ZombieBody.h"
#include "zombies/ZombieMovementState.h"
#include "zombies/ZombieState.h"
#include "zombies/ZombieType.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Camera;
class Collider;
class Contact;
class Rigidbody;
} // namespace engine
class CompanionBehaviour;
class CompanionDefinition;
class PlayerMovement;
class ZombieAnimationSet;
class ZombieManager;
class ZombieMovementDefinition;
enum class ImpactForce : int32_t;

/// A zombie: it stands about, lies or eats until it hears the player, then comes for them, and falls when it is shot.
/// ZombieManager takes it from its pool and calls Init for each of its lives.
///
/// It moves along the negated forward axis of its rotate node, which is turned towards the target's far side: Forward
/// points away from the player. Metres, seconds, degrees.
class ZombieBehaviour : public ZombieBody
{
    ENGINE_TYPE(ZombieBehaviour, ZombieBody)

public:
    enum class DeathEffect : int32_t
    {
        None,
        Explosion,
        Companion,
    };
    ENUM_NAMES_IN_CLASS(DeathEffect, None, Explosion, Companion)

    /// How a life begins.
    struct Start
    {
        float speed = -1.0f; // negative: as it likes
        bool facingPlayer = false;
        bool lyingDown = false;
        float standupDistance = -1.0f; // from which it hears the player while it lies or eats
        bool eating = false;
        bool canDetectPlayer = true;
    };
    /// How one ends.
    struct Death
    {
        std::string animation = "Default"; // a group of the animation set
        bool isCriticalHit = false;
        DismemberType dismemberType = DismemberType::None;
        bool skipAnimation = false;
        engine::Ref<CompanionBehaviour> companion{}; // that killed it
        int animIndex = -1;                          // of the companion's
        DeathEffect effect = DeathEffect::None;
    };

    // Written by the manager before Init

    engine::Ref<SceneObject> PlayerPhysics; // stands where the player is
    engine::Ref<::ZombieManager> ZombieManager;
    engine::Ref<SceneObject> CompanionForwardCollider; // none without a companion
    ::ZombieProxy ZombieProxy = ::ZombieProxy::Undefined;
    engine::Ref<ZombieMovementDefinition> MovementOverride; // in place of the definition's
    engine::Ref<ZombieMovementDefinition> MovementOverrideAlert;

    virtual void Init(ZombieAnimationSet& animations, const ::ZombieDefinition& definition, const Start& start);
    void OnActivated() override;
    void OnDeactivated() override;

    // What it is

    const ::ZombieDefinition* ZombieDefinition() const { return m_zombieDefinition.get(); }
    void SetZombieDefinition(const ::ZombieDefinition* definition) { m_zombieDefinition = definition; }
    ZombieAnimationSet* ZombieAnimations() const { return m_zombieAnimations.get(); }
    const std::string& Name() const override; // of its model
    bool IsArmoured() const;
    bool IsHelmeted() const;
    bool IsRunningZombie() const;
    const std::vector<int>& ShankExclusions() const { return m_shankExclusion; }
    const std::vector<int>& PlayerDeathExclusions() const { return m_playerDeathAnimExclusion; }

    // How it is

    ZombieState State() const { return m_state; }
    bool IsDead() const { return m_state == ZombieState::DEAD; }
    /// Off its feet by an explosion that killed it.
    bool IsBlownAway() const { return !m_explodeAnim.empty(); }
    bool IsActivated() const { return m_activated; }
    float CurrentHealth() const { return m_currentHealth; }
    /// For half a second after a hit that it survived.
    bool RecentlyDamaged() const { return m_recentlyDamaged; }
    bool BeingKnockedBack() const { return m_beingKnockedBack || m_isPinning; }
    bool Stunned() const { return m_stunned; }
    /// Whether weapons and companions may touch it now.
    bool CanInteractWith() const;
    /// Then only the struggle decides about it.
    bool HoldsPlayer() const;

    // Where it is turned. Setting the rotation moves the reach of its hands along.

    engine::Vector3 Forward() const;
    engine::Quaternion Rotation() const;
    void SetRotation(const engine::Quaternion& rotation);
    engine::Vector3 ScaleFactor() const; // of its model

    /// Shows the state by its colour; for developers.
    engine::Material* DebugStateMaterial() const { return m_debugStateMaterial.get(); }
    void SetDebugStateMaterial(engine::Material* material);

    // Movement

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }
    /// Shows the movement of the present speed.
    void FollowSpeed();
    engine::Vector3 Velocity() const;
    bool MovementPaused() const { return m_movementPaused || m_stunned; }
    void SetMovementPaused(bool paused) { m_movementPaused = paused; }
    bool CeaseFacing() const { return m_ceaseFacing; }
    bool TurnToFaceTarget() const { return m_turnToFaceTarget; }
    void SetTurnToFaceTarget(bool turn) { m_turnToFaceTarget = turn; }
    bool CanZombiesDetectPlayer() const { return m_canZombiesDetectPlayer; }
    void SetCanZombiesDetectPlayer(bool can) { m_canZombiesDetectPlayer = can; }
    /// Drawn anew with each call.
    float GetMovementSpeed() const;
    /// First walks there, then goes on hunting.
    void SetWaypoint(const engine::Vector3& waypoint);
    void StopMovement();
    void InstantFacePlayer();
    void UntargetPlayer() { m_ceaseFacing = true; }

    // What it hears

    void NoticePlayer();
    void OnBulletFired(float noiseDistance);
    void OnExplosion();
    void OnPlayerEnterAttackRadius();

    // The player within its reach

    using CollisionResult = PlayerCollisionHandler::COLLISION_RESULT;
    /// `xOffset` from the player to the zombie.
    CollisionResult GetCollisionResult(float xOffset) const;
    bool CanKillPlayer() const;
    void SetCanKillPlayer(bool can) { m_canKillPlayer = can; }
    /// To the left (−1), in the middle (0) or to the right (1); the index counts from 0.
    void KillPlayer(int direction, int deathIndex, bool flatDeath);
    static std::string GetKillAnimation(int direction, int deathIndex, bool flatDeath);
    virtual void PrePlayerInteraction() {}
    /// It has got hold of the player, who decides from now on where it is.
    void StartLastChance();
    void EndLastChance();
    /// The struggle has killed it and shown how; a late hit would stand it up again to die.
    void StayDead() { m_state = ZombieState::DEAD; }
    /// Brings the model to the size that shared animations with the player need.
    void ScaleToOne(float duration);

    // Hits. Those who hurt zombies go through ZombieDamage.

    /// Tells whether the hit kills. Damage and knockback of an explosion still to come decide whether it is thrown now.
    bool ApplyDamage(float damageAmount, const KnockBackInfo& knockback, float futureDamage = 0.0f,
                     const KnockBackInfo* futureKnockback = nullptr);
    void PlayStunnedAnimation(bool pushed);
    void ExitStunned();

    // Deaths

    void Die(const Death& death);
    void RunOver(const engine::Vector3& baseVelocity);
    void Explode(ImpactForce force, bool gibbed, bool playAnim);
    /// By a blow, whose animation is playing already.
    void StartMeleeDeath();
    void PlayDeathAnim(std::string_view id);

    // Sounds

    std::string GetAudioEventString(std::string_view suffix) const { return m_audioEventPrefix + std::string(suffix); }
    /// The manager lets it finish before it takes it away.
    bool SoundPlayedRecently() const;

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnUpdate() override;
    void OnPhysicsStep() override;
    void OnLateUpdate() override;
    void OnContact(const engine::Contact& contact) override;

    // What other kinds of zombies do in their own way.
    virtual void InitAudioEventPrefix();
    virtual void PickDefaultStartingAnim();
    virtual void StateUpdate();
    virtual void UpdateFalling();
    virtual void UpdateStateDead() {}
    virtual void PostExplosion();
    virtual void BeginDeath(const Death& death);
    virtual void StartDeathEffect(DeathEffect effect);
    virtual void OnShanked(SceneObject*) {}
    virtual void EnablePhysics(bool enable);
    virtual void StartFalling(engine::Rigidbody& body);
    virtual engine::Routine FallingCoroutine(engine::Ref<engine::Rigidbody> body);
    virtual engine::Routine PlayGroan(ZombieSound sound, float delay);

    void SetState(ZombieState state);

    // Only kinds with effects of their own show any.
    void PlayDeathEffect(DeathEffect effect) const;
    void PlayExplosionDeathEffect() const;
    void PlayCompanionDeathEffect() const;

    using MovementState = ZombieMovementState;
    const std::string& GetRandomAnimationBySpeed(MovementState state) const;

    engine::Ref<SceneObject> m_rotateNode; // wired by the template, like the type
    ZombieType m_zombieType = ZombieType::NORMAL;
    engine::Ref<ZombieAnimationSet> m_zombieAnimations;
    engine::Ref<engine::Rigidbody> m_rigidbody;
    bool m_initialised = false;
    MovementState m_movementSpeed = MovementState::STILL; // whose animation plays
    float m_speedFactor = 1.0f;                           // on the speed, for as long as it lasts
    std::string m_audioEventPrefix;
    std::string m_fallingAnim;
    std::string m_deathAnim; // that it began to play when it died
    std::string m_explodeAnim;

private:
    // Life
    void TakeStandUpDistance(float distance);
    void EnterFirstState(const Start& start);
    void LetOthersPass();
    void ChooseFriction();
    void ForgetLastLife();
    void FindLostLocators();
    void StartTimedCalls();
    void PickStartingAnimation();
    void TogglePhysics(bool enable);
    void ToggleColliders(bool enable);
    void PlaceDeathCollider();
    void ActivateDeathCollider();
    void StandWhilePaused();
    void UpdateStateEating();
    void UpdateGettingUp();
    void Stand();
    void UpdateDebugState() const;
    void StayOnGround();
    void StandAtPlayersHeight();
    bool IsOnGround() const { return m_state == ZombieState::LYING_DOWN || m_state == ZombieState::GETTING_UP; }
    bool IsBentDown() const { return IsOnGround() || m_state == ZombieState::EATING; }

    // Movement
    const ZombieMovementDefinition* MovementIdle() const;
    const ZombieMovementDefinition* MovementAlert() const;
    const ZombieMovementDefinition& Movement() const;
    bool InAlertWindow() const;
    float MaxSpeed() const;
    float MaxTurningSpeed() const;
    float GetStartingSpeed(bool alert) const;
    float DrawSpeed(const ZombieMovementDefinition& movement, bool hunts) const;
    MovementState GetMovementStateBySpeed(float speed) const;
    engine::Vector3 GetHomingTarget(const engine::Vector3& player) const;
    engine::Vector3 AwayFromTarget() const;
    bool CanTurn() const;
    void UpdateFacing();
    void UpdatePlayerHeading();
    void UpdateHeadRotation();
    void RotateHeadTo(const engine::Vector3& direction);

    // Hunt
    void ProcessPlayerNoise(float noiseAddition);
    bool CanZombieHearPlayer(float alertDistance) const;
    float DistanceSqToPlayer() const;
    void RiseFromMeal();
    void RiseFromGround();
    void UpdateStateAlert();
    engine::Routine GrowToOne(float duration);

    // Reactions
    bool IsOffItsFeet() const;
    bool IsInAir() const { return m_state == ZombieState::FALLING || m_state == ZombieState::SWOOP; }
    void FaceWhoeverShot();
    void PlayFlinch(std::string_view clip);
    void ProcessKnockback(const KnockBackInfo& knockback, std::string_view clipName);
    void PlayKnockBackAnimtation(const KnockBackInfo& knockback);
    void ResetKnockBackEffect() { m_knockbackAllowed = true; }
    bool TryPinningToSurface(const KnockBackInfo& knockback);
    engine::Routine KnockBack(engine::Vector3 displacement, float duration, std::string endClip);
    engine::Routine PinToSurface(engine::Vector3 point, engine::Vector3 normal, float speed);
    engine::Routine ForgetDamage();

    // Death
    const std::string* DeathClipOfWound(const Death& death) const;
    void PlayTakeDown(const CompanionDefinition& animal, int animIndex, bool wasOffItsFeet);
    void Collapse();
    float BlastFade() const;
    void DropFrom(float height);
    const std::string& GetDismemberLegAnim() const;

    // Sounds
    void UpdateAmbientGroans();
    void PlayDelayedGroan(ZombieSound sound, float delay);
    SceneObject& SoundSource() const;

    // Wired by the template
    engine::Ref<engine::Collider> m_deathCollider; // the reach of its hands
    std::vector<int> m_shankExclusion;             // of the knife's animations, those that do not fit it
    std::vector<int> m_playerDeathAnimExclusion;
    bool m_headRotationDisabled = false;

    engine::Ref<const ::ZombieDefinition> m_zombieDefinition;
    engine::Ref<engine::Collider> m_collider;
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<engine::Camera> m_cachedCamera; // the player's eyes
    bool m_activated = false;

    ZombieState m_state = ZombieState::FALLING;
    float m_timeInState = 0.0f;
    engine::Ref<engine::Material> m_debugStateMaterial;
    float m_currentHealth = 100.0f;
    std::string m_standingAnim; // with which it gets up

    float m_speed = 0.0f;
    bool m_movementPaused = false;
    bool m_standsPaused = false; // and shows it
    bool m_ceaseFacing = false;
    bool m_turnToFaceTarget = false;
    bool m_huntsWhenUp = false;
    bool m_canZombiesDetectPlayer = true;
    bool m_canKillPlayer = true;
    bool m_targetWaypoint = false;
    engine::Vector3 m_waypoint;
    engine::Vector3 m_playerHeading{0.0f, 0.0f, 1.0f}; // as it last looked
    engine::Vector3 m_currentHeadRotation;
    float m_standUpDistance = -1.0f;
    bool m_standUpDistanceDefined = false;
    double m_alertAccelerationStartTime = 0.0; // real time

    bool m_recentlyDamaged = false;
    bool m_hasIncreasedSpeedFromDamage = false;
    bool m_stunned = false;
    bool m_beingKnockedBack = false;
    bool m_isPinning = false;
    bool m_knockbackAllowed = true;
    engine::RoutineHandle m_recentlyDamagedCoroutine;
    engine::RoutineHandle m_knockBackCoroutine;

    engine::Vector3 m_originalScale; // of the zombie, and of its model
    engine::Vector3 m_originalModelScale;

    float m_lastSoundTime = -1000.0f;
};
