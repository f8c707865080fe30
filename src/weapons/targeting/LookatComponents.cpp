/*
 * Changes the weapon's WeaponLookat in OnEquip and puts it back in OnUnequip, one component for
 * the limits and one for the spring. The changed state sits in the lookat, so the two calls must
 * come in pairs.
 */
#include "weapons/targeting/LookatComponents.h"

#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void AimingRestrictionComponent::Describe(engine::TypeBuilder<AimingRestrictionComponent>& type)
{
    using Self = AimingRestrictionComponent;
    type.Field("m_disableAimingCompletetly", &Self::m_disableAimingCompletetly)
        .Field("m_maxHorizontalMovementDegrees", &Self::m_maxHorizontalMovementDegrees)
        .Field("m_minYHeight", &Self::m_minYHeight)
        .Field("m_maxYHeight", &Self::m_maxYHeight);
}

void AimingRestrictionComponent::OnEquip()
{
    WeaponLookat& lookat = *m_weapon->WeaponLookat;
    lookat.SetMaxHorizontalMovementDegrees(m_maxHorizontalMovementDegrees);
    lookat.SetMinYMovement(m_minYHeight);
    lookat.SetMaxYMovement(m_maxYHeight);
    // Only ever disables here, while OnUnequip enables again whatever the flag says.
    if (m_disableAimingCompletetly)
        lookat.SetLookAtDisabled(true);
}

void AimingRestrictionComponent::OnUnequip()
{
    WeaponLookat& lookat = *m_weapon->WeaponLookat;
    lookat.SetMaxHorizontalMovementDegrees(WeaponLookat::NoOverride);
    lookat.SetMinYMovement(WeaponLookat::NoOverride);
    lookat.SetMaxYMovement(WeaponLookat::NoOverride);
    lookat.SetLookAtDisabled(false);
}

void AimSpringComponent::Describe(engine::TypeBuilder<AimSpringComponent>& type)
{
    type.Field("m_springJoint", &AimSpringComponent::m_springJoint);
}

void AimSpringComponent::OnEquip()
{
    WeaponLookat& lookat = *m_weapon->WeaponLookat;
    // The value goes in before the spring is handed over, so that the aim carries on from where it
    // is and does not jump.
    m_springJoint.SetCurrentValue(lookat.LookAtSpring().CurrentValue());
    lookat.SetLookAtSpring(m_springJoint);
}

void AimSpringComponent::OnUnequip()
{
    WeaponLookat& lookat = *m_weapon->WeaponLookat;
    // Must be read before the reset below takes this spring out of use. Its value then goes into
    // the spring that LookAtSpring() returns after the reset.
    m_springJoint = lookat.LookAtSpring();
    lookat.SetLookAtSpring(std::nullopt);
    lookat.LookAtSpring().SetCurrentValue(m_springJoint.CurrentValue());
}
