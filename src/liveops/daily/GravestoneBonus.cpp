/*
 * Gives a player who runs into a gravestone extra rounds for their primary weapon. The trigger
 * callback passes a collider that carries a PlayerMovement to CollectBonus, which sizes the gift
 * from that weapon's small ammo crate and hands it to PlayerAttack. Both the attack component and
 * the audio manager are reached through GameContext, so its instance has to exist by then.
 */
#include "liveops/daily/GravestoneBonus.h"

#include "content/weapons/WeaponDefinition.h"
#include "engine/log/Log.h"
#include "engine/physics/Collider.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerMovement.h"
#include "presentation/sound/CrateAudioManager.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/crates/WeaponCrateManager.h"

#include <cmath>

void GravestoneBonus::Describe(engine::TypeBuilder<GravestoneBonus>& type)
{
    type.Field("m_currentCrateContents", &GravestoneBonus::m_currentCrateContents);
}

const CrateAudioManager* GravestoneBonus::Audio()
{
    return GameContext::Instance()->WeaponCrateManager->Audio();
}

void GravestoneBonus::AddToPlay(const engine::Vector3& position)
{
    Transform().SetPosition(position);
    m_inPlay = true;
    GetObject()->SetActive(true);
}

void GravestoneBonus::OnTriggerEnter(engine::Collider& other)
{
    engine::Log::Plain(other.GetObject()->Name() + " entered GravestoneBonus Trigger");
    if (const auto* player = other.GetComponent<PlayerMovement>())
        CollectBonus(*player);
}

void GravestoneBonus::CollectBonus(const PlayerMovement&)
{
    PlayerAttack& player = *GameContext::Instance()->PlayerAttack;
    const WeaponBehaviour* weapon = player.PrimaryWeapon();
    if (!weapon)
        return;
    // The gift is a share of the weapon's own small crate, rounded up. A share of 0.25 and a crate
    // of 30 give ceil(7.5) = 8 rounds.
    const int smallCrate = weapon->LevelDefinition().m_componentLoader.m_ammoData.m_crateAmountSmall;
    const float share = m_currentCrateContents.m_extraAmmoOnGrenadePickupWeaponOne;
    const CrateContents rounds(CrateItem::AmmoSmall,
                               static_cast<int>(std::ceil(share * static_cast<float>(smallCrate))));
    // Without an audio manager the rounds are still handed over, only silently.
    if (const CrateAudioManager* audio = Audio())
        audio->PlayAudio(CrateItem::AmmoSmall, *GetObject());
    player.CratePickedUp(&rounds, weapon->Definition().Name(), false);
}
