/*
 * Writes into the record of a hit a push that leads away from the player along the ground, with
 * its length and duration taken from the data.
 */
#include "weapons/damage/KnockBackComponent.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void KnockBackComponent::Describe(engine::TypeBuilder<KnockBackComponent>& type)
{
    type.Field("DefaultData", &KnockBackComponent::DefaultData);
}

void KnockBackComponent::TargetDamaged(engine::SceneObject& target, DamageInfo& damage)
{
    const KnockBackData& data = OwnDataOrLevels(DefaultData);
    engine::Vector3 away = target.Transform().Position() - m_weapon->PlayerPhysics->Transform().Position();
    // Height is dropped before normalising, so the push keeps its full length: 3 to the side and 4
    // ahead give (0.6, 0, 0.8).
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
