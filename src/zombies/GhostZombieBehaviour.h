#pragma once

#include "zombies/ZombieBehaviour.h"

class GhostZombieDefinition;

/// One that floats. It swoops in, sinks more than it falls, and bursts only when it has finished dying.
class GhostZombieBehaviour : public ZombieBehaviour
{
    ENGINE_TYPE_PLAIN(GhostZombieBehaviour, ZombieBehaviour)

public:
    void Init(ZombieAnimationSet& animations, const ::ZombieDefinition& definition, const Start& start) override;
    void OnActivated() override;
    void OnDeactivated() override;
    /// Who fights hand to hand with it meets it on the ground.
    void PrePlayerInteraction() override { ResetModelPosition(); }

    void EnableSkinnedMeshRenderers(bool enable);
    void ResetModelPosition();
    bool PlayingDeathAnim() const { return !m_deathAnim.empty(); }

protected:
    void OnPhysicsStep() override;

    void InitAudioEventPrefix() override;
    void PickDefaultStartingAnim() override;
    void StateUpdate() override;
    void UpdateFalling() override;
    void UpdateStateDead() override;
    void PostExplosion() override {}
    void BeginDeath(const Death& death) override;
    void StartDeathEffect(DeathEffect effect) override { m_effectOnDeath = effect; }
    void EnablePhysics(bool enable) override;
    void StartFalling(engine::Rigidbody& body) override;
    engine::Routine FallingCoroutine(engine::Ref<engine::Rigidbody> body) override;
    engine::Routine PlayGroan(ZombieSound sound, float delay) override;

private:
    void ApplyGravity() const;
    void Vanish(DeathEffect effect);

    engine::Ref<const GhostZombieDefinition> m_ghostDefinition;
    float m_floatHeight = 0.0f; // metres, of the model above the ground; 0 when it stands there
    bool m_applyManualGravity = true;
    bool m_isHere = false; // it swoops in only once
    std::string m_swoopAnim;
    DeathEffect m_effectOnDeath = DeathEffect::Explosion;
    ZombieState m_stateBeforeFalling = ZombieState::ALERT;
    engine::RoutineHandle m_fall;
};

/// Hides a ghost that has got hold of the player. Called by clips.
class DisableGhostRenderers final : public engine::Component
{
    ENGINE_TYPE(DisableGhostRenderers, engine::Component)

public:
    void DisableRenderers();
};
