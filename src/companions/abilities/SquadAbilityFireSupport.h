#pragma once

#include "companions/abilities/SquadAbility.h"
#include "content/bundles/BundledObject.h"
#include "engine/maths/Vector.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "zombies/DismemberType.h"

/// Metres, seconds and degrees; places relative to the player, chances from 0 to 1.
class SquadAbilityDataFireSupport : public SquadAbilityData
{
    ENGINE_TYPE(SquadAbilityDataFireSupport, SquadAbilityData)

public:
    OwnedAbility Create() override;

    std::string m_audioTriggerShot;
    float m_attackConeAngle = 0.0f; // full opening
    float m_attackConeRange = 0.0f;
    engine::Vector3 m_attackConeCenter;
    engine::Vector3 m_attackSourceOffset; // where the marksman seems to be
    PrefabResource m_particleEffect;
    ParticleEffectPoolData m_effectPool; // how many, and how long
    std::string m_deathAnimation;
    float m_dismemberChance = 0.0f;
    DismemberType m_dismemberType = DismemberType::None;
    float m_maxCooldown = 0.0f; // the shortest is that after use
    std::string m_quipTrigger;  // what the marksman says to it
    float m_quipChance = 1.0f;
    float m_stopDistance = -1.0f; // along the run; negative: never
};

/// An unseen marksman, who now and then fells a zombie ahead of the player.
class SquadAbilityFireSupport : public SquadAbility
{
public:
    explicit SquadAbilityFireSupport(SquadAbilityDataFireSupport& data);
    ~SquadAbilityFireSupport() override;

    float CooldownAfterUse() const override { return m_cooldown; }

protected:
    void Apply() override;

private:
    const SquadAbilityDataFireSupport& Data() const
    {
        return static_cast<const SquadAbilityDataFireSupport&>(AbilityData());
    }
    void OnSquadInitialized();
    engine::Routine CoWaitToTrigger();
    static bool IsPlayerBeingSaved();
    engine::SceneObject* FindTarget() const;
    void ShowShot(engine::SceneObject& target);
    void Hit(engine::SceneObject& target) const;
    void PlayQuip() const;

    engine::Ref<engine::SceneObject> m_imaginaryCompanion; // stands where the shot comes from
    PrefabResource m_particleEffect;
    ParticleEffectPool m_effects;
    float m_cooldown = 0.0f; // of this shot, seconds
};
