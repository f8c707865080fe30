#pragma once

#include "companions/LevelSquadData.h"
#include "companions/behaviour/CompanionState.h"
#include "content/companions/CompanionSkills.h"
#include "engine/animation/NameHash.h"
#include "engine/maths/Vector.h"
#include "engine/objects/Component.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "utils/random/WeightedOption.h"
#include "utils/timing/Timers.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Animator;
class CharacterCapsule;
} // namespace engine
class CompanionDefinition;
class CompanionDropBackZoneData;
class CompanionLevelData;
class DestructibleProp;
class GameModeManager;
class LevelDefinitionHeader;
class PlayerAttack;
class PlayerDeath;
class PlayerMovement;
class Squad;
class SquadAbility;
class ZombieBehaviour;
class ZombieManager;
struct CompanionData;

/// Who runs beside the player: keeps ahead of them, where it is seen without being in the way, chooses zombies, brings
/// them down, and comes to help when one gets hold of the player.
///
/// WorldManager makes it, calls OnBeforeInit at once and Init when the player is off. It lies on the object that bears
/// the companion's capsule, above its model. The run goes towards +Z; metres, seconds, degrees.
class CompanionBehaviour : public engine::Component
{
    ENGINE_TYPE(CompanionBehaviour, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using Vector3 = engine::Vector3;
    using Targets = std::vector<engine::Ref<SceneObject>>; // they may go while they are listed

    static constexpr float TimeToTopOfLeap = 0.3f; // seconds, and as many down again

    // What animators of companions know. Parameters that one lacks are harmless.
    static constexpr engine::NameHash STATE_STRUGGLE01 = "struggle01";
    static constexpr engine::NameHash STATE_JUMP01 = "jump01";
    static constexpr engine::NameHash STATE_COVER01 = "cover01";
    static constexpr engine::NameHash PARAM_SPEED = "Speed";
    static constexpr engine::NameHash PARAM_STRUGGLING = "Struggling";
    static constexpr engine::NameHash PARAM_TAKE_COVER = "TakeCover";
    static constexpr engine::NameHash PARAM_HEAD_LOOK = "HeadLook"; // −1 left, 1 right
    static constexpr engine::NameHash PARAM_ALERTING = "Alerting";
    static constexpr engine::NameHash PARAM_TAKE_DOWN_INDEX = "TakeDownIndex";
    static constexpr engine::NameHash PARAM_MAULING = "Mauling";
    static constexpr engine::NameHash PARAM_ATTACK_INDEX = "AttackIndex";
    static constexpr engine::NameHash PARAM_AIMING = "Aiming";
    static constexpr engine::NameHash TRIGGER_JUMP = "Jump";
    static constexpr engine::NameHash TRIGGER_TAIL_TWITCH = "TailTwitch";
    static constexpr engine::NameHash TRIGGER_TAKE_DOWN = "TakeDown";
    static constexpr engine::NameHash TRIGGER_DODGE_LEFT = "DodgeLeft";
    static constexpr engine::NameHash TRIGGER_DODGE_RIGHT = "DodgeRight";
    static constexpr engine::NameHash TRIGGER_START_RUNNING = "StartRunning";
    static constexpr engine::NameHash TRIGGER_ATTACK = "Attack";
    static constexpr engine::NameHash TRIGGER_END_OF_LEVEL = "EndOfLevel";

    /// The gaits, as the animator's "Speed" knows them: standing, walk, trot, canter, run, sprint.
    static constexpr std::array<float, 6> SpeedParameterValues = {0.0f, 0.95f, 2.8f, 6.2f, 8.12f, 13.4f};

    // The start of a run

    virtual void OnBeforeInit(LevelDefinitionHeader& header, CompanionDefinition& definition);
    void Init();

    // Who it is

    const CompanionDefinition* Definition() const { return m_companionDefinition.get(); }
    const CompanionData& Data() const;
    /// At its level, unless an ability lends it another record for a while.
    const CompanionLevelData& CurrentLevelData() const;
    void SetCompanionLevelDataOverride(const CompanionLevelData* data) { m_companionLevelDataOverride = data; }
    engine::Animator* Animator() const { return m_animator.get(); }
    SceneObject* ModelNode() const; // with the animator
    /// Of the level; none where the player runs without one.
    ::Squad* Squad() const;
    /// What the level says about it as a member of the squad; none for the player's own companion.
    std::optional<LevelSquadData::SquadMemberLevelData> SquadMemberData;
    virtual bool HasWeapon() const { return false; }

    // What it does

    CompanionState State() const { return m_state; }
    virtual void SetState(CompanionState state) { m_state = state; }
    bool IsRunning() const { return State() == CompanionState::Running; }
    bool IsInCutscene() const;
    float ForwardSpeed() const { return m_currentZVel; } // metres per second
    bool IsDodging() const { return Utils::IsTimerRunning(m_dodgeCooldown); }
    bool IsInDropBackZone() const { return m_dropBackData != nullptr; }
    virtual float AttackRadius() const;
    virtual float TargetDistanceAhead() const;
    virtual float XDistanceMinimum() const; // its lane beside the player

    // Its target: a zombie, or part of a boss

    ZombieBehaviour* ZombieAttackTarget() const;
    bool HasAttackTarget() const;
    bool IsAttackTargetAlive() const;
    SceneObject* AttackTargetObject() const;

    // Orders

    /// To its place beside the player.
    void Respawn();
    /// Whoever runs through a wreck may be pushed below the ground, which holds nobody from there. Where there is none,
    /// as beside what is left of a bridge, it runs on at its height.
    void StayAboveGround(float heightBefore);
    /// From whatever it did. It turns as it runs.
    void RestartRunning();
    void StopAttacking();
    /// Leaves the ammunition that it found.
    void EndErrand();
    /// Either of them, if that is what it is at.
    void LeaveOff();
    /// Its own state goes on where it stopped.
    void SetCompanionPaused(bool pause) { m_pauseUpdate = pause; }
    void OnCompanionDropBackZoneEnter(bool entered, const CompanionDropBackZoneData* data);
    virtual void KillZombie(ZombieBehaviour* zombie, int animIndex);
    /// The lock keeps animations of soldiers from being cut short.
    virtual void SetAnimationTrigger(engine::NameHash trigger, bool ignoreLock = false);

    // Saves at the last moment. The player's struggle leads them.

    bool CanSavePlayerFromDeath() const { return m_canSavePlayerFromDeath; }
    void SetCanSavePlayerFromDeath(bool can) { m_canSavePlayerFromDeath = can; }
    virtual bool CanSavePlayerNow(bool hasSavedThisRun) const;
    void StartLastChanceAttacking();
    int NextTakeDownAnimIndex() const; // from 1
    virtual void TriggerTakeDownAnims(engine::Animator* unarmedAnimator, engine::Animator* cameraAnimator,
                                      int animIndex);
    virtual void EndLastChanceAttacking();

    // For abilities of the squad

    /// The last one that took it over moves it, and wakes it in the end.
    void Obey(const SquadAbility& ability) { m_master = &ability; }
    bool Obeys(const SquadAbility& ability) const { return m_master == &ability; }
    float AbilityCooldownReduction() const { return m_abilityCooldownReduction; } // seconds
    float AbilityDurationIncrease() const { return m_abilityDurationIncrease; }   // seconds
    bool PlaysEndOfRunAnims() const { return m_playsEndOfRunAnims; }

    // Told by what it runs into, and by its animations

    void OnJumpableCollision();
    void OnZombieCollision(const SceneObject& zombie);
    void OnAlertStateEntered();
    void PlayScreenEffect();
    void PlayBloodEffect();

    // Sounds

    void PlayStartAudio();
    void PlaySpecialAudio();
    /// The format has a place for the companion's own part of the name.
    virtual std::string GetAudioEventString(std::string_view format) const;

    /// Set by the definition when it makes the companion.
    engine::Ref<CompanionDefinition> m_companionDefinition;

protected:
    static constexpr float SlowestRun = 2.0f; // metres per second, outside cutscenes
    static constexpr float FullRun = 8.12f;   // gait

    // Steps of its life that other kinds take in their own way

    virtual void OnInit();
    virtual void AddSkill(const CompanionSkill* skill);
    virtual void UpdateTimers();
    virtual bool ShouldRespawn() const;

    virtual uint32_t GetCollisionLayers() const { return ObstacleLayers; } // that it runs round
    virtual bool DoesStruggleAndCover() const { return false; }            // where it finds no way round
    virtual bool AllowRotationUpdate() const { return true; }
    virtual bool ResetSpeedUponRestartRunning() const { return true; }
    virtual void OnRestartRunning() {}
    virtual void OnUpdateRunning();
    virtual void UpdateRunningTargetPosition(float distanceFromPlayer);
    /// Turns aside where something lies in the way. What bars all ways; nothing while there is one.
    virtual const SceneObject* AvoidObstacles();
    virtual void UpdateVelocity();
    virtual float TrimHorizontalMovement(float x) const; // to its side of the player
    /// Where the way between two places meets a wall or a fence along the road; nowhere if the first lies in it.
    virtual std::optional<float> FindWallAlong(const Vector3& from, const Vector3& to) const;
    virtual void UpdateRotation();

    virtual void CheckForRetreat();
    virtual void StartRetreating();
    virtual bool MustRestartRunning();
    virtual void UpdateStandby();

    virtual bool CanPickNextTarget();
    virtual Targets SelectPossibleTargets();
    /// Begins the attack and tells on whom; none when no zombie will do.
    virtual SceneObject* CheckForZombieTarget(const Targets& candidates);
    /// Whether nothing stands between that it would have to run through.
    virtual bool HasWayTo(const ZombieBehaviour& zombie) const;
    virtual void OnBeginAttacking();
    virtual bool CheckIfKeepsTarget() const;
    virtual void UpdateMoveToAttackTarget();
    /// Near enough to the position it begins its attack, and tells so.
    virtual bool CheckIfMustAttack(const Vector3& targetPosition);
    virtual void OnStartAttackAnim(int attackIndex);
    virtual void UpdateAttackingZombie();

    void OnEnable() override;
    void OnUpdate() override;

    // For them to build upon

    void UpdateMoveToTargetPosition();
    static bool IsPassable(const SceneObject& obstacle);
    void KeepToPlanks();
    void RunAtTargetPosition();     // straight, until it is near enough to attack
    float CorrectXVelocity() const; // the sideways speed that brings it to its lane
    void AccelerateTowardsTargetXVelocity(float velocity);
    void UpdateZVelocity();
    void ApplyVelocityAndGravity();
    void TurnTowards(const Vector3& direction); // by what it can turn in this frame
    void FaceAhead();
    void TakeGait(float gait); // at once
    void BeginAttackingZombie(ZombieBehaviour& zombie);
    void BeginAttackingProp(DestructibleProp& prop);
    void LeapTo(const Vector3& place); // to bite there
    void StartAttackAnim();
    void ForgetThoseOutOfReach(Targets& targets) const;
    void ClearTargets();
    Vector3 PlayerPosition() const;
    Vector3 Position() const;

    // Wired by the template
    engine::Ref<engine::CharacterCapsule> m_characterController;
    engine::Ref<engine::Animator> m_animator;
    ParticleEffectPool m_bloodpool;
    ParticleEffectPool m_screenEffectPool; // before the player's eyes
    float m_avoidanceDistance = 10.0f;
    float m_minPantSFXDelay = 6.0f;
    float m_maxPantSFXDelay = 12.0f;

    // The world around it
    engine::Ref<PlayerMovement> m_playerMovement;
    engine::Ref<PlayerDeath> m_playerDeath;
    engine::Ref<PlayerAttack> m_playerAttack;
    engine::Ref<ZombieManager> m_zombieManager;
    engine::Ref<GameModeManager> m_gameModeManager;

    // Movement
    Vector3 m_targetPos; // where it is heading
    float m_currentXVel = 0.0f;
    float m_currentZVel = 0.0f;
    float m_laneShare = 1.0f;                            // how far to its side it runs: 0 is right before the player
    bool m_staysDry = false;                             // over water, as the player does
    bool m_leapsWall = false;                            // one along the road, and is not above it yet
    float m_gravity = 0.0f;                              // its speed upwards
    float m_targetAnimSpeed = 0.0f;                      // gait; the one shown follows
    float m_currentAnimSpeed = 0.0f;                     // gait
    float m_noAccelerationDelay = Utils::NoTimerRunning; // in the first cutscene of a squad

    // Attacks
    engine::Ref<ZombieBehaviour> m_zombieAttackTarget;
    engine::Ref<DestructibleProp> m_propAttackTarget;
    float m_attackCurrentVelocity = 0.0f;
    float m_attackCooldown = Utils::NoTimerRunning;
    float m_findTargetsCooldown = Utils::NoTimerRunning;
    Vector3 m_zombieAttackStartPos; // of the leap
    Vector3 m_zombieAttackTargetPos;

    // Skills
    int m_currentLevel = 0;
    std::vector<CompanionSkill> m_skills;
    bool m_canSavePlayerFromDeath = false;
    float m_abilityCooldownReduction = 0.0f;
    float m_abilityDurationIncrease = 0.0f;

    bool m_mustStayBackUntilEnd = false; // near the end of the level

private:
    static constexpr uint32_t ObstacleLayers = 0x9800; // what can be shot, what zombies walk on, props
    static constexpr float PounceLength = 0.5f;        // seconds

    // Start
    int GetLevel() const;
    void LoadSkills();
    void CustomStart();
    void KeepOutOfTheWay() const;
    void BindSquadMemberData();
    void AttachFlashlightLighting();
    Vector3 GetRespawnPosition() const;

    // Running
    void UpdateState();
    void UpdateRunning();
    void UpdateLocalAvoidance();
    bool MayAvoidObstacles() const;
    std::optional<float> FindFreeLane(uint32_t layers) const;
    Vector3 WayAhead() const;
    void KeepOffWalls();
    /// Where the player can get to from a place beyond the edge of the road, and with room to it: metres aside.
    static std::optional<float> BeforeEdge(const engine::Vector3& place, float room);
    void LeapWallOrTurn();
    void UpdateStayBackRunning();
    engine::Routine FollowGait();
    void UpdateHeadLook();
    engine::Routine LookAtPlayer(float side);

    // Attacks
    void CheckForAttackTarget();
    void CheckForPropTarget(const Targets& candidates);
    ZombieBehaviour* PreferredZombie(ZombieBehaviour& chosen, ZombieBehaviour& other) const;
    void BeginAttacking(ZombieBehaviour* zombie, DestructibleProp* prop);
    int ChooseAttackAnim() const;
    std::vector<WeightedIntOption> ValidWeightedAttackAnims() const;
    void PlayAttackAudio(int attackIndex) const;

    // Skills
    void UpdateSkills();
    void UpdateSpawningAmmo();
    bool DropAmmo();

    // The end of the level
    void CheckEndOfLevelProximity();
    void OnRunCompleted();
    Vector3 GetRunCompletedTargetPos() const;
    void UpdateEndOfLevel();

    // Sounds
    void OnPlayerDeath();
    void UpdatePanting();
    void PlayEvent(std::string_view format) const;

    const CompanionLevelData* m_companionLevelData = nullptr;
    const CompanionLevelData* m_companionLevelDataOverride = nullptr;
    const CompanionDropBackZoneData* m_dropBackData = nullptr; // of the zone that holds it
    const SquadAbility* m_master = nullptr;                    // only to compare
    CompanionState m_state = CompanionState::Running;
    bool m_loaded = false;
    bool m_pauseUpdate = false;
    bool m_playerDead = false;
    bool m_playsEndOfRunAnims = false;
    bool m_wasInitialSpawnPosUsed = false;
    Vector3 m_endOfRunInitialPosition;

    float m_zombieAttackPounceTimer = Utils::NoTimerRunning;
    int m_numZombiesToEatInARow = 0; // left of this streak
    float m_dodgeCooldown = Utils::NoTimerRunning;
    float m_headLookCooldown = Utils::NoTimerRunning;
    float m_skillFindAmmoTimer = Utils::NoTimerRunning;
    float m_skillFindMultiplier = 0.0f;
    float m_pantSFXTimer = 1.0f;
};
