/*
 * Shows the round count on the weapon's model by playing an event whose name is formatted from
 * that count. Without an event registor nothing is shown.
 */
#include "weapons/ammo/AmmoDisplayComponent.h"

#include "core/text/StringUtils.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/models/AnimationEventRegistor.h"

void AmmoDisplayComponent::Describe(engine::TypeBuilder<AmmoDisplayComponent>& type)
{
    type.Field("m_eventFormatString", &AmmoDisplayComponent::m_eventFormatString);
}

void AmmoDisplayComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_eventRegistor = GetComponent<AnimationEventRegistor>();
}

void AmmoDisplayComponent::UpdateAmmo(int ammo)
{
    if (m_eventRegistor)
        m_eventRegistor->PlayEvent(StringUtils::Format(m_eventFormatString, ammo));
}

/// A model forgets what it showed while it is put away.
void AmmoDisplayComponent::OnEquip()
{
    UpdateAmmo(m_weapon->AmmoCount());
}

void AmmoDisplayComponent::TargetSelected(engine::SceneObject&, int)
{
    UpdateAmmo(m_weapon->AmmoCount());
}

void AmmoDisplayComponent::ActionMissed()
{
    UpdateAmmo(m_weapon->AmmoCount());
}

void AmmoDisplayComponent::ReloadFinished()
{
    // Right only before the ammo component charges its reserve for this reload: with 14 in reserve
    // and clips of 10 this shows 10, but afterwards it would show 4.
    UpdateAmmo(m_weapon->AmmoComponent()->AmmoInNextClip());
}
