#pragma once

#include "engine/objects/Component.h"
#include "graphics/particles/ParticleEffectPool.h"
#include "weapons/damage/ImpactForce.h"

#include <vector>

/// Throws the pieces of zombies that an explosion tears apart.
class GibletManager : public engine::Component
{
    ENGINE_TYPE(GibletManager, engine::Component)

public:
    /// What happens at one distance from the middle of an explosion.
    struct GibForceDefinition
    {
        ENGINE_RECORD(GibForceDefinition)

        bool ShouldGib() const;
        int GibCount() const;
        // For one piece; drawn anew with each call.
        float Force() const;
        engine::Vector3 GetForce(const engine::Vector3& direction) const;

        ImpactForce m_type = ImpactForce::LowImpact;
        float m_forceMin = 0.0f; // newtons, for one physics step
        float m_forceMax = 0.0f;
        float m_verticalForce = 0.0f;           // on top of that
        float m_forceDirectionVariation = 0.0f; // degrees
        float m_rotationalForce = 0.0f;         // newton metres
        int m_gibCountMin = 0;
        int m_gibCountMax = 0; // never reached, unless it is the least too
        float m_Chance = 0.0f; // 0 to 1
    };

    void Init();
    /// Tells whether the zombie went to pieces, even if none were left to throw. A chance of −1 is that of the force.
    bool SpawnGibs(engine::SceneObject& location, const engine::Vector3& direction, ImpactForce force,
                   float gibChanceOverride);
    const GibForceDefinition* GetGibDefinition(ImpactForce force) const;

protected:
    void OnDestroy() override;

private:
    void ThrowPieces(engine::SceneObject& location, const engine::Vector3& direction,
                     const GibForceDefinition& definition);

    std::vector<GibForceDefinition> gibForceDefinitions; // a force that has none never tears anybody apart
    ParticleEffectPool m_gibPool;                        // pieces, each with a body
    ParticleEffectPool m_paritcleEffect;                 // once for each zombie
    std::vector<engine::SceneObject*> m_gibSpawnList;    // only during a call
};
