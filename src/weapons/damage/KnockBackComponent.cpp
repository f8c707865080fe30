#include "weapons/damage/KnockBackComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void KnockBackData::Describe(engine::TypeBuilder<KnockBackData>& type)
{
    type.Field("m_knockbackAmount", &KnockBackData::m_knockbackAmount)
        .Field("m_knockbackDuration", &KnockBackData::m_knockbackDuration)
        .Field("m_applyTo", &KnockBackData::m_applyTo)
        .Field("canPinToProp", &KnockBackData::canPinToProp)
        .Field("m_pinMaxTravelDistance", &KnockBackData::m_pinMaxTravelDistance)
        .Field("m_canPinToGround", &KnockBackData::m_canPinToGround);
}

const engine::Type& KnockBackData::GetComponentType() const
{
    return KnockBackComponent::StaticType();
}

void KnockBackComponent::Describe(engine::TypeBuilder<KnockBackComponent>& type)
{
    type.Field("DefaultData", &KnockBackComponent::DefaultData);
}

void KnockBackComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    const bool own = DefaultData.ShouldCreateComponent() || !m_data;
    const KnockBackData& data = own ? DefaultData : static_cast<const KnockBackData&>(*m_data);
    engine::Vector3 away = target.Transform().Position() - m_weapon->PlayerPhysics->Transform().Position();
    away.y = 0.0f;
    damage.knockbackInfo = {
        .ApplyTo = data.m_applyTo,
        .Displacement = away.Normalised() * data.m_knockbackAmount,
        .Duration = data.m_knockbackDuration,
        .CanPinToProp = data.canPinToProp,
        .CanPinToGround = data.m_canPinToGround,
        .PinMaxTravelDistance = data.m_pinMaxTravelDistance,
    };
}
