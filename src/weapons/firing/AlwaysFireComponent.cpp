#include "weapons/firing/AlwaysFireComponent.h"

#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void AlwaysFireComponent::OnEquip()
{
    m_weapon->Trigger(true);
    m_weapon->PlayerAttack->OnChainedHitEnd(m_weapon.get()); // no press of the trigger will tell of these kills
}

bool AlwaysFireComponent::CanReleaseTrigger()
{
    return m_weapon->AmmoCount() == 0;
}

void AlwaysFireComponent::OnPutAwayWeapon()
{
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_FIRING, false);
}
