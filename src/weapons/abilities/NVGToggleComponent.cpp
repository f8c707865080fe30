/*
 * Keeps a night vision switch in m_isOn and passes it to the player's camera while the weapon is
 * in hand. Putting the weapon away switches the view off but leaves m_isOn as it was, so the next
 * OnEquip brings it back; OnWeaponRemoved clears it.
 */
#include "weapons/abilities/NVGToggleComponent.h"

#include "content/weapons/WeaponFireModeUIDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "player/sight/PlayerCamera.h"
#include "weapons/WeaponBehaviour.h"

void NVGToggleComponent::Describe(engine::TypeBuilder<NVGToggleComponent>& type)
{
    type.Field("m_fireModeUIDefinition", &NVGToggleComponent::m_fireModeUIDefinition)
        .Method("SetNightVisionOn", &NVGToggleComponent::SetNightVisionOn);
}

bool NVGToggleComponent::IsOnForStartingWeapon()
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->LastEquippedStartingWeapon();
    const auto* toggle = weapon ? weapon->GetComponent<NVGToggleComponent>() : nullptr;
    // False too where that weapon has no toggle or there is no such weapon.
    return toggle && toggle->IsOn();
}

void NVGToggleComponent::SetNightVisionOn(bool on)
{
    if (const auto& eyes = GameContext::Instance()->PlayerCamera)
        eyes->SetNightVisionOn(on);
}

void NVGToggleComponent::TriggerSecondaryFire()
{
    // The base method is not called, so the charge is not spent and the switch stays available.
    m_isOn = !m_isOn;
    GameContext::Instance()->PlayerAnimation->SetTriggers(
        m_isOn ? PlayerAnimation::PARAM_SWITCH_AUTO : PlayerAnimation::PARAM_SWITCH_SINGLESHOT, true, -1.0f);
    PoseForMode(m_isOn);
    ShowMode(m_isOn);
    SetNightVisionOn(m_isOn);
}

void NVGToggleComponent::OnEquip()
{
    Super::OnEquip();
    PoseForMode(m_isOn);
    DressModeSwitch(m_fireModeUIDefinition.get(), m_isOn);
    // The starting weapon's switch can turn this one on but not off.
    m_isOn |= IsOnForStartingWeapon();
    SetNightVisionOn(m_isOn);
}

void NVGToggleComponent::OnUnequip()
{
    Super::OnUnequip();
    SetNightVisionOn(false);
}

void NVGToggleComponent::OnWeaponRemoved()
{
    m_isOn = false;
    ShowMode(false);
}
