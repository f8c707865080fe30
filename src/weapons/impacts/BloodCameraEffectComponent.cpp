#include "weapons/impacts/BloodCameraEffectComponent.h"

#include "engine/picture/Camera.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/PlayerCamera.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

void BloodCameraEffectComponent::Describe(engine::TypeBuilder<BloodCameraEffectComponent>& type)
{
    type.Field("m_maxRange", &BloodCameraEffectComponent::m_maxRange)
        .Field("m_effectPool", &BloodCameraEffectComponent::m_effectPool);
}

void BloodCameraEffectComponent::OnCreate()
{
    m_effectPool.Initialise(GetObject());
}

void BloodCameraEffectComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    if (weapon && m_maxRange == -1.0f)
        m_maxRange = weapon->LevelDefinition().m_componentLoader.m_pointBlankData.m_pointBlankRange;
}

bool BloodCameraEffectComponent::WithinRange(const engine::SceneObject& target) const
{
    return m_maxRange == -1.0f ||
           target.Transform().Position().z - m_weapon->PlayerPhysics->Transform().Position().z <= m_maxRange;
}

void BloodCameraEffectComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    const auto& camera = GameContext::Instance()->PlayerCamera;
    if (m_weapon && camera && camera->Camera() && damageInfo.fatal && target.GetComponent<ZombieBehaviour>() &&
        WithinRange(target))
        m_effectPool.PlayEffect(*camera->Camera()->GetObject(), ParticleEffectPool::AttachmentType::PARENTED);
}
