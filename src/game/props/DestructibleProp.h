#pragma once

#include "base/Enum.h"
#include "engine/maths/Vector.h"
#include "game/pools/PoolGameObjectBehaviour.h"

#include <cstdint>

class CompanionBehaviour;
class WeaponBehaviour;

/// Something that takes hits until it bursts: barrels and the like.
class DestructibleProp : public PoolGameObjectBehaviour
{
    ENGINE_TYPE(DestructibleProp, PoolGameObjectBehaviour)

public:
    enum class ExplosionAudioType : int32_t
    {
        Barrel,
        Grenade,
        Fireworks,
    };
    ENUM_NAMES_IN_CLASS(ExplosionAudioType, Barrel, Grenade, Fireworks)

    /// Tells whether that was too much. Whoever hits it goes through WorldManager::DamageProp, which takes it away
    /// then.
    virtual bool ApplyDamage(float amount, bool fromExplosion, CompanionBehaviour* companion, WeaponBehaviour* weapon);
    virtual bool CanBeAttackedByCompanion() const { return false; }

    float StartHealth() const { return m_startHealth; }
    float Health() const { return m_health; }
    /// Where to aim; none: at the object itself.
    engine::SceneObject* TargetSpot() const { return m_targetSpot.get(); }

    void OnActivated() override { m_health = m_startHealth; }

protected:
    float m_startHealth = 1.0f;

private:
    /// Outlives the prop, which is back in its pool by then.
    struct Burst
    {
        engine::Ref<engine::SceneObject> effect;
        engine::Vector3 place;
        engine::Quaternion rotation;
        float delay; // seconds
        ExplosionAudioType sound;
        engine::Ref<WeaponBehaviour> weapon; // that gets the credit
    };
    static engine::Routine Explode(Burst burst);

    float m_health = 0.0f;
    engine::Ref<engine::SceneObject> m_destructionEffectPrefab;
    engine::Vector3 m_destructionEffectOffset{0.0f, 0.0f, 0.0f};
    float m_explosionFromExplosionDelay = -1.0f; // seconds, when another explosion set it off
    engine::Ref<engine::SceneObject> m_targetSpot;
    ExplosionAudioType m_explosionAudioType = ExplosionAudioType::Barrel;
};
