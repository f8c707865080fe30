/*
 * Feeds one animator flag from the ammunition of the equipped weapon. OnUpdate() asks for the
 * weapon afresh each time, so a swap shows without any event.
 */
#include "ui/hud/weapons/SwapKeyUI.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoComponent.h"

void SwapKeyUI::Describe(engine::TypeBuilder<SwapKeyUI>& type)
{
    type.Field("m_animator", &SwapKeyUI::m_animator);
}

void SwapKeyUI::OnUpdate()
{
    const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->EquippedWeapon();
    // No weapon, or one without an AmmoComponent, clears the flag.
    const auto* ammo = weapon ? weapon->GetComponent<AmmoComponent>() : nullptr;
    m_animator->SetBool("Calls", ammo && ammo->OutOfAmmo());
}
