/*
 * Sets the quick reload parameter of the player's animation when the weapon is equipped with no
 * ammunition; with rounds left, the parameter stays as it was.
 */
#include "weapons/firing/QuickSwapReloadComponent.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void QuickSwapReloadComponent::Describe(engine::TypeBuilder<QuickSwapReloadComponent>& type)
{
    type.Field("m_animationNameOverride", &QuickSwapReloadComponent::m_animationNameOverride);
}

void QuickSwapReloadComponent::OnEquip()
{
    if (m_weapon->AmmoCount() == 0)
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::QUICK_RELOAD, true);
}
