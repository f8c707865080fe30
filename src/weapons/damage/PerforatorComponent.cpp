/*
 * Opens wounds in zombies that are far enough away and gives nearer ones a point-blank death
 * instead. TargetDamaged decides by distance and leaves the decision in the record as
 * CreateOpenWound; PostZombieDamaged reads it there once the damage is done and enables wounds
 * according to the distance curve. Neither acts unless m_isValidToActivate is set.
 */
#include "weapons/damage/PerforatorComponent.h"

#include "engine/types/TypeBuilder.h"
#include "utils/collections/ListUtils.h"
#include "utils/random/RNGUtils.h"
#include "zombies/DamageInfo.h"
#include "zombies/gore/ZombieWoundController.h"

void PerforatorComponent::DeathAnimData::Describe(engine::TypeBuilder<DeathAnimData>& type)
{
    type.Field("AnimationSetName", &DeathAnimData::AnimationSetName)
        .Field("KnockbackInfo", &DeathAnimData::KnockbackInfo);
}

void PerforatorComponent::Describe(engine::TypeBuilder<PerforatorComponent>& type)
{
    using Self = PerforatorComponent;
    type.Field("m_woundSettings", &Self::m_woundSettings)
        .Field("m_impactEffectPool", &Self::m_impactEffectPool)
        .Field("m_bloodEffectChance", &Self::m_bloodEffectChance)
        .Field("m_distributionOverDistance", &Self::m_distributionOverDistance)
        .Field("m_isValidToActivate", &Self::m_isValidToActivate)
        .Field("m_pointBlankDeathAnims", &Self::m_pointBlankDeathAnims)
        .Field("m_minDistance", &Self::m_minDistance);
}

void PerforatorComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_impactEffectPool.Initialise(nullptr);
    const MinMaxCurve& curve = m_distributionOverDistance;
    // Wounds begin where the lower curve does: with its first key at 3, a target at 3 is wounded
    // and one at 2.9 counts as point-blank. In modes not handled here, m_minDistance keeps its
    // configured value.
    if (curve.m_mode == MinMaxCurve::Mode::TwoCurves && curve.m_curveMin.HasKeys())
        m_minDistance = curve.m_curveMin.Keys().front().time;
    else if (curve.m_mode == MinMaxCurve::Mode::Constant)
        m_minDistance = 0.0f;
}

float PerforatorComponent::DistanceTo(const engine::SceneObject& target) const
{
    // Only depth along z counts: a target far to the side but level with the weapon is at distance
    // 0.
    return target.Transform().Position().z - Transform().Position().z;
}

void PerforatorComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    if (!m_isValidToActivate)
        return;
    damage.CreateOpenWound = DistanceTo(target) >= m_minDistance;
    if (damage.CreateOpenWound || m_pointBlankDeathAnims.empty())
        return;
    // Animation and knockback are drawn as a pair, so they fit each other, and replace what the
    // record held before.
    const DeathAnimData death = ListUtils::RandomItem(m_pointBlankDeathAnims);
    damage.deathAnimation = death.AnimationSetName;
    damage.knockbackInfo = death.KnockbackInfo;
}

void PerforatorComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    auto* wounds = target.GetComponent<ZombieWoundController>();
    if (!m_isValidToActivate || !wounds || !damageInfo.CreateOpenWound)
        return;
    std::vector<const WoundSettingsData*> allowed;
    // Survivors get only groups that are allowed for them, so the list can end up empty, and then
    // there is nothing to draw from.
    for (const WoundSettingsData& group : m_woundSettings)
        if (damageInfo.fatal || group.m_allowedForNonlethalDamage)
            allowed.push_back(&group);
    if (allowed.empty())
        return;
    const float share = m_distributionOverDistance.Evaluate(DistanceTo(target));
    // Blood is rolled separately for each wound that was enabled, so one hit may show several
    // effects or none.
    for (engine::SceneObject* wound :
         wounds->EnableRandomWound(ListUtils::RandomItem(allowed)->m_woundGroupName, share))
        if (wound && RNGUtils::RandomValue() <= m_bloodEffectChance && m_impactEffectPool.HasData())
            m_impactEffectPool.PlayEffect(*wound,
                                          ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
