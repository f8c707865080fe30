/*
 * Builds particle pools from the effect data for each kind of hit and lets several overrides share
 * them. InitialisePools makes them, CopyPoolReferences takes them over from another override, and
 * Cleanup ends them. A null pool means that its kind has no data. Copy only after the other has
 * made its pools, or nulls are taken over.
 */
#include "zombies/effects/ZombieParticleEffectOverride.h"

#include "engine/types/TypeBuilder.h"

#include <utility>

void ZombieParticleEffectOverride::Describe(engine::TypeBuilder<ZombieParticleEffectOverride>& type)
{
    type.Field("m_nonFatalWeaponEffects", &ZombieParticleEffectOverride::m_nonFatalWeaponEffects)
        .Field("m_fatalWeaponEffects", &ZombieParticleEffectOverride::m_fatalWeaponEffects)
        .Field("m_explosionEffects", &ZombieParticleEffectOverride::m_explosionEffects)
        .Field("m_cameraSplatterEffects", &ZombieParticleEffectOverride::m_cameraSplatterEffects);
}

void ZombieParticleEffectOverride::InitialisePools(engine::SceneObject* parent)
{
    // Assigning drops this override's hold on earlier pools without cleaning them, so call Cleanup
    // before doing this again.
    NonFatalWeaponEffectsPool = InitialisePool(m_nonFatalWeaponEffects, parent);
    FatalWeaponEffectsPool = InitialisePool(m_fatalWeaponEffects, parent);
    ExplosionEffectsPool = InitialisePool(m_explosionEffects, parent);
    CameraSplatterEffectsPool = InitialisePool(m_cameraSplatterEffects, parent);
}

ZombieParticleEffectOverride::Pool ZombieParticleEffectOverride::InitialisePool(const ParticleEffectPoolData& data,
                                                                                engine::SceneObject* parent)
{
    if (!data.HasData())
        return nullptr;
    const Pool pool = std::make_shared<ParticleEffectPool>();
    pool->Initialise(parent, &data);
    return pool;
}

void ZombieParticleEffectOverride::CopyPoolReferences(const ZombieParticleEffectOverride& other)
{
    // Shares the pools and makes none. Nulls are copied too, replacing what was held here.
    NonFatalWeaponEffectsPool = other.NonFatalWeaponEffectsPool;
    FatalWeaponEffectsPool = other.FatalWeaponEffectsPool;
    ExplosionEffectsPool = other.ExplosionEffectsPool;
    CameraSplatterEffectsPool = other.CameraSplatterEffectsPool;
}

void ZombieParticleEffectOverride::Cleanup()
{
    // The member is emptied before its pool is cleaned, so a second call finds null and does
    // nothing. Overrides that share the pool keep their pointers to it, though it has been cleaned
    // up by then.
    for (Pool* held :
         {&NonFatalWeaponEffectsPool, &FatalWeaponEffectsPool, &ExplosionEffectsPool, &CameraSplatterEffectsPool})
        if (const Pool pool = std::exchange(*held, nullptr))
            pool->Cleanup();
}
