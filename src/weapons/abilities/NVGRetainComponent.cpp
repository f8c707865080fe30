/*
 * Hands the night vision state of the last starting weapon over to this one: OnEquip reads it from
 * NVGToggleComponent, and putting the weapon away or unequipping it switches the view off.
 */
#include "weapons/abilities/NVGRetainComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/sight/PlayerCamera.h"
#include "weapons/abilities/NVGToggleComponent.h"

void NVGRetainComponent::Describe(engine::TypeBuilder<NVGRetainComponent>& type)
{
    type.Method("SetNightVisionOn", &NVGRetainComponent::SetNightVisionOn);
}

void NVGRetainComponent::SetNightVisionOn(bool on)
{
    if (const auto& eyes = GameContext::Instance()->PlayerCamera)
        eyes->SetNightVisionOn(on);
}

void NVGRetainComponent::OnEquip()
{
    SetNightVisionOn(NVGToggleComponent::IsOnForStartingWeapon());
}
