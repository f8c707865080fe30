#pragma once

#include "weapons/explosions/Explosion.h"

#include <memory>
#include <vector>

/// Explosions that follow from one shot, or from one barrel after the other. What they killed is told once, after the
/// last of them.
class ExplosionGroupData : public std::enable_shared_from_this<ExplosionGroupData>
{
public:
    using DamageSource = Explosion::DamageSource;

    ExplosionGroupData(DamageSource damageSourceType, WeaponBehaviour* weapon);

    /// The group that is under way for this source, whatever its weapon, or else a new one.
    static std::shared_ptr<ExplosionGroupData> GetInstance(DamageSource damageSourceType, WeaponBehaviour* weapon);
    /// With the level that they belong to.
    static void ForgetAll() { s_instances.clear(); }

    void AddExplosionInstance(Explosion& explosion);
    void ReportResult(Explosion& sender, const Explosion::TargetList& targets, const DamageInfo& damageInfo);

private:
    void PostResult(DamageInfo damageInfo) const;

    std::vector<engine::Ref<Explosion>> m_explosions; // still to report
    DamageSource m_damageSourceType;
    engine::Ref<WeaponBehaviour> m_weaponDamageSource;
    Explosion::TargetList m_targetsHit;
    bool m_hitAnyone = false;
    bool m_pointBlank = false;
    bool m_isWeaponProjectileDetonation;

    static inline std::vector<std::shared_ptr<ExplosionGroupData>> s_instances;
};
