/*
 * Sends the weapon's model a PlayEvent message with the configured name at each equip, so the
 * model must exist by then.
 */
#include "weapons/feel/OnEquipAnimTriggerComponent.h"

#include "engine/objects/Objects.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"

void OnEquipAnimTriggerComponent::Describe(engine::TypeBuilder<OnEquipAnimTriggerComponent>& type)
{
    type.Field("m_animationEvent", &OnEquipAnimTriggerComponent::m_animationEvent);
}

void OnEquipAnimTriggerComponent::OnEquip()
{
    engine::Send(*m_weapon->WeaponModel, "PlayEvent", m_animationEvent);
}
