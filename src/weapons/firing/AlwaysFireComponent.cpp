/*
 * Pulls the trigger by itself on equip, passing the kills gathered from that to the player's
 * attack.
 */
#include "weapons/firing/AlwaysFireComponent.h"

#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"

void AlwaysFireComponent::OnEquip()
{
    PlayerAttack& attack = *m_weapon->PlayerAttack;
    attack.OnZombieKilledByWeapon(m_weapon.get(), attack.GatherKills([this] { m_weapon->Trigger(true); }));
}

bool AlwaysFireComponent::CanReleaseTrigger()
{
    // Refusing the release while rounds are left is what keeps the weapon firing.
    return m_weapon->AmmoCount() == 0;
}

void AlwaysFireComponent::OnPutAwayWeapon()
{
    GameContext::Instance()->PlayerAnimation->SetParameter(PlayerAnimation::PARAM_FIRING, false);
}
