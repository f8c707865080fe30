#pragma once

#include "content/challenges/ChallengeDefinition.h"
#include "engine/events/Event.h"
#include "engine/maths/Geometry.h"
#include "engine/objects/Component.h"
#include "weapons/damage/ImpactForce.h"
#include "zombies/DamageInfo.h"

#include <memory>
#include <string>
#include <vector>

namespace engine
{
class ParticleSystem;
class SphereCollider;
} // namespace engine
class ExplosionGroupData;
class WeaponBehaviour;
class ZombieBehaviour;

/// Kills or hurts all zombies within its sphere, sets off barrels there, and shows and sounds so. The distance only
/// decides how far it throws them. One that content places or a barrel leaves goes off by itself; those that are marked
/// as recycled wait for whoever carries them.
class Explosion : public engine::Component
{
    ENGINE_TYPE(Explosion, engine::Component)

public:
    using SceneObject = engine::SceneObject;
    using DamageSource = ChallengeDefinition::ChallengeDamageSource;
    using TargetList = std::vector<engine::Ref<SceneObject>>;

    /// What is seen of it.
    struct ExplosionEffect
    {
        ENGINE_RECORD(ExplosionEffect)

        bool IsValid() const { return static_cast<bool>(m_prefab); }
        /// What is recycled keeps the size of its first time; the others come as they were made.
        void ApplyEffect(const engine::Vector3& position, float sizeMultiplier, bool recycle);

        engine::Ref<SceneObject> m_prefab;
        float m_duration = 1.0f; // seconds

    private:
        void Keep(SceneObject& effect, float sizeMultiplier);
        void Replay(const engine::Vector3& position) const;

        engine::Ref<SceneObject> m_explosion; // kept for the next time
        std::vector<engine::Ref<engine::ParticleSystem>> m_particles;
    };

    engine::Event<> OnFollowTargetSet;

    /// Goes off now.
    void ApplyExplosion();
    /// Moves there before it goes off.
    void SetFollowTarget(SceneObject* target);
    SceneObject* FollowTarget() const { return m_followTarget.get(); }
    /// −1: the usual one.
    virtual float GetGibChanceForTarget(const SceneObject& target) const;
    bool ShouldSpawnWaterExplosion() const;
    ExplosionEffect& CurrentEffect() { return ShouldSpawnWaterExplosion() ? m_waterEffect : m_regularEffect; }

    float Duration() const { return m_duration; }
    float ExplosionDelay() const { return m_explosionDelay; }
    void SetExplosionDelay(float seconds) { m_explosionDelay = seconds; }
    float Damage() const { return m_damage; }
    void SetDamage(float damage) { m_damage = damage; }
    float BaseRadius() const { return m_baseRadius; }
    void SetRadiusOverride(float radius) { m_radiusOverride = radius; }
    void SetParticleSizeMultiplier(float multiplier) { m_particleSizeMultiplier = multiplier; }
    DamageSource ExplosionSource() const { return m_explosionSource; }
    WeaponBehaviour* WeaponDamageSource() const;
    void SetWeaponDamageSource(WeaponBehaviour* weapon);
    const std::string& AudioEffectId() const { return m_audioEffectID; }
    bool Recycled() const { return m_recycled; }
    void SetRecycled(bool recycled) { m_recycled = recycled; }

    engine::Ref<SceneObject> PrimaryTarget; // whom the shot itself hit
    ::DamageInfo DamageInfo;                // of that shot
    std::shared_ptr<ExplosionGroupData> ExplosionGroup;
    bool DontRaiseEvents = false;
    TargetList Targets; // afterwards: the zombies it killed, and the things it hit
    bool HitAnyone = false;

protected:
    void OnCreate() override;
    void OnStart() override;

    engine::Ref<engine::SphereCollider> m_sphere;

private:
    engine::Routine GoOff();
    float Radius() const;
    engine::Bounds EnclosingBox() const;
    engine::Vector3 EffectPosition() const;
    void ApplyDamage();
    void FindTargets();
    void KillZombie(ZombieBehaviour& zombie);
    ImpactForce GetImpactForce(const SceneObject& target) const;
    void ShakePlayer() const;

    ExplosionEffect m_regularEffect;
    ExplosionEffect m_waterEffect;
    engine::Ref<SceneObject> m_firePrefab; // burns on those it killed
    float m_duration = 2.0f;               // seconds until whoever carries it may be used again
    bool m_spawnOnGround = true;
    std::string m_playerShakeTrigger;
    float m_damage = 10000.0f;
    float highImpactZone = 0.25f; // shares of the radius
    float midImpactZone = 0.5f;
    float lowImpactZone = 0.75f;
    float m_primaryTargetGibChanceOverride = -1.0f;
    float m_otherTargetGibChanceOverride = -1.0f;
    float m_explosionDelay = 0.0f; // seconds
    float m_radiusOverride = -1.0f;
    float m_particleSizeMultiplier = 1.0f;
    DamageSource m_explosionSource = DamageSource::NONE;
    bool m_recycled = false;
    uint32_t m_effectCollisonLayerMask = 0; // ground on which the effect lies
    std::string m_audioEffectID;
    bool m_playKnockbackAnimation = true;

    engine::Ref<WeaponBehaviour> m_weaponDamageSource;
    engine::Ref<SceneObject> m_followTarget;
    float m_baseRadius = 1.0f;
};
