#pragma once

#include "engine/objects/Component.h"
#include "graphics/particles/ParticleEffectPool.h"

#include <memory>

/// On the template of a kind that does not bleed like the others: what weapons and deaths show in place of their own
/// effects. All zombies of the kind share one set of pools.
class ZombieParticleEffectOverride : public engine::Component
{
    ENGINE_TYPE(ZombieParticleEffectOverride, engine::Component)

public:
    using Pool = std::shared_ptr<ParticleEffectPool>;

    void InitialisePools(engine::SceneObject* parent);
    /// None when the data names no effect.
    static Pool InitialisePool(const ParticleEffectPoolData& data, engine::SceneObject* parent);
    void CopyPoolReferences(const ZombieParticleEffectOverride& other);
    /// Ends the pools for all who share them.
    void Cleanup();

    /// Only both or neither.
    bool OverridesWeaponEffects() const { return m_nonFatalWeaponEffects.HasData() && m_fatalWeaponEffects.HasData(); }
    bool OverridesExplosionEffects() const { return m_explosionEffects.HasData(); }
    bool OverridesCameraSplatterEffects() const { return m_cameraSplatterEffects.HasData(); }

    Pool NonFatalWeaponEffectsPool;
    Pool FatalWeaponEffectsPool;
    Pool ExplosionEffectsPool;
    Pool CameraSplatterEffectsPool;

protected:
    void OnDestroy() override { Cleanup(); }

private:
    ParticleEffectPoolData m_nonFatalWeaponEffects;
    ParticleEffectPoolData m_fatalWeaponEffects;
    ParticleEffectPoolData m_explosionEffects;
    ParticleEffectPoolData m_cameraSplatterEffects;
};
