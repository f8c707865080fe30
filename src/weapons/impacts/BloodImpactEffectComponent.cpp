#include "weapons/impacts/BloodImpactEffectComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

void BloodImpactEffectComponent::Describe(engine::TypeBuilder<BloodImpactEffectComponent>& type)
{
    type.Field("m_bloodpoolNonFatal", &BloodImpactEffectComponent::m_bloodpoolNonFatal)
        .Field("m_bloodpoolFatal", &BloodImpactEffectComponent::m_bloodpoolFatal);
}

void BloodImpactEffectComponent::OnCreate()
{
    m_bloodpoolNonFatal.Initialise(GetObject());
    m_bloodpoolFatal.Initialise(GetObject());
}

void BloodImpactEffectComponent::OnDestroy()
{
    m_bloodpoolNonFatal.Cleanup();
    m_bloodpoolFatal.Cleanup();
}

bool BloodImpactEffectComponent::IsCorrectWeapon(const DamageInfo&) const
{
    return m_weapon && m_weapon->PlayerAttack->EquippedWeapon() == m_weapon.get();
}

void BloodImpactEffectComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie || !zombie->BloodSplatterLocator() || damageInfo.dismemberType != DismemberType::None ||
        !IsCorrectWeapon(damageInfo))
        return;
    (damageInfo.fatal ? m_bloodpoolFatal : m_bloodpoolNonFatal)
        .PlayEffect(*zombie->BloodSplatterLocator(),
                    ParticleEffectPool::AttachmentType::MATCH_TRANSFORM_ON_FIRST_FRAME_ONLY);
}
