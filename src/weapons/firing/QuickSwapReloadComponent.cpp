#include "weapons/firing/QuickSwapReloadComponent.h"

#include "game/GameContext.h"
#include "player/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void QuickSwapReloadComponent::OnEquip()
{
    if (m_weapon->AmmoCount() == 0)
        GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::QUICK_RELOAD, true);
}
