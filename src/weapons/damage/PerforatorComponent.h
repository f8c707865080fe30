#pragma once

#include "graphics/particles/ParticleEffectPool.h"
#include "utils/values/MinMaxCurve.h"
#include "weapons/WeaponComponent.h"
#include "weapons/damage/WoundSettingsData.h"
#include "zombies/KnockBackInfo.h"

#include <string>
#include <vector>

/// Opens wounds on those who are far enough away; those who are not are thrown by the hit.
class PerforatorComponent : public WeaponComponent
{
    ENGINE_TYPE(PerforatorComponent, WeaponComponent)

public:
    struct DeathAnimData
    {
        ENGINE_RECORD(DeathAnimData)

        std::string AnimationSetName;
        KnockBackInfo KnockbackInfo;
    };

    void SetValidToActivate(bool valid) { m_isValidToActivate = valid; }

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnDestroy() override { m_impactEffectPool.Cleanup(); }

private:
    /// Metres along the run.
    float DistanceTo(const engine::SceneObject& target) const;

    std::vector<WoundSettingsData> m_woundSettings;
    ParticleEffectPool m_impactEffectPool; // sprays from a wound
    float m_bloodEffectChance = 0.5f;
    MinMaxCurve m_distributionOverDistance; // share of a group's wounds; the lower curve begins where wounds do
    bool m_isValidToActivate = true;
    std::vector<DeathAnimData> m_pointBlankDeathAnims;
    float m_minDistance = 0.0f; // metres
};
