#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "graphics/quality/QualitySetting.h"
#include "weapons/WeaponComponent.h"

#include <string>
#include <vector>

namespace engine
{
class Material;
}
class AudioComponent;
class ZombieBehaviour;

/// What fire and current have in common: they spark, scorch, and root a survivor to the spot. All of it outlasts the
/// weapon's time in the hand.
class StunningComponent : public WeaponComponent
{
    ENGINE_TYPE(StunningComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;

protected:
    void OnDestroy() override;

    /// A spark on the chest; a burn with smoke unless it is stunned already.
    void Scorch(ZombieBehaviour& zombie);
    /// Of several stuns the first to run out ends them all.
    void Stun(ZombieBehaviour& zombie, float seconds, bool pushed);

    engine::Ref<AudioComponent> m_audioComponent;
    engine::Ref<engine::Material> m_floatingCurrentMaterial;

private:
    void PlaySpark(const ZombieBehaviour& zombie);
    void PlaySmokeEffect(const ZombieBehaviour& zombie);
    void PlayWaterEffect(const ZombieBehaviour& zombie);

    engine::Ref<engine::Material> m_burningSkinMaterial;
    float m_burningEffectDuration = 1.0f; // seconds
    ParticleEffectPool m_impactEffectPool;
    ParticleEffectPool m_waterImpactEffectPool;
    ParticleEffectPool m_smokeEffectPool;
    std::vector<std::string> m_surfaceTextures;           // of the ground, those that splash
    QualitySetting m_minQuality = QualitySetting::Medium; // for smoke
};
