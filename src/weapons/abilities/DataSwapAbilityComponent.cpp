/*
 * Each press of the secondary trigger flips the weapon between its two component sets, then passes
 * the new mode on to the animation, the pose, the display and the weapon. The mode outlasts
 * putting the weapon away, so equipping applies its pose and switch again.
 */
#include "weapons/abilities/DataSwapAbilityComponent.h"

#include "content/weapons/WeaponFireModeUIDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void DataSwapAbilityComponent::Describe(engine::TypeBuilder<DataSwapAbilityComponent>& type)
{
    type.Field("m_fireModeUIDefinition", &DataSwapAbilityComponent::m_fireModeUIDefinition);
}

void DataSwapAbilityComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    Super::Init(weapon, data);
    m_reloading = false;
}

void DataSwapAbilityComponent::TriggerSecondaryFire()
{
    Super::TriggerSecondaryFire();
    SwapModes();
    GameContext::Instance()->PlayerAnimation->SetTriggers(
        m_swapped ? PlayerAnimation::PARAM_SWITCH_AUTO : PlayerAnimation::PARAM_SWITCH_SINGLESHOT, false, -1.0f);
    PoseForMode(m_swapped);
    ShowMode(m_swapped);
    m_weapon->OnModeSwapped(m_swapped);
}

void DataSwapAbilityComponent::OnEquip()
{
    Super::OnEquip();
    PoseForMode(m_swapped);
    DressModeSwitch(m_fireModeUIDefinition.get(), m_swapped);
}

void DataSwapAbilityComponent::OnWeaponRemoved()
{
    // Set directly, since SwapModes() would turn a weapon that is already in primary mode to the
    // secondary one.
    m_swapped = false;
    SetupComponents(true);
    if (IsInHand())
        ShowAvailability();
}
