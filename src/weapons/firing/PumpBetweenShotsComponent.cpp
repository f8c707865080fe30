/*
 * Divides the clip into increments of rounds and lengthens the wait after the shot that completes
 * one. WeaponCooldown decides this from the rounds spent and hands the answer to ShowPump, which
 * sets up the animator to match. AtFullAmmo and ForceClipToFUll use the same count of spent
 * rounds.
 */
#include "weapons/firing/PumpBetweenShotsComponent.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "player/running/PlayerAnimation.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/AmmoComponent.h"

void PumpBetweenShotsComponent::Describe(engine::TypeBuilder<PumpBetweenShotsComponent>& type)
{
    type.Field("m_ammoIncrement", &PumpBetweenShotsComponent::m_ammoIncrement)
        .Field("m_timeBetweenShotMultiplier", &PumpBetweenShotsComponent::m_timeBetweenShotMultiplier);
}

bool PumpBetweenShotsComponent::IsWholeIncrement(int rounds) const
{
    // An increment of 0 cannot be a divisor, so only a count of 0 passes then. With −1 the
    // remainder is 0 whatever the count, so each shot pumps.
    return m_ammoIncrement == 0 ? rounds == 0 : rounds % m_ammoIncrement == 0;
}

int PumpBetweenShotsComponent::SpentRounds() const
{
    const AmmoComponent& ammo = *m_weapon->AmmoComponent();
    return ammo.AmmoPerClip() - ammo.AmmoCount();
}

bool PumpBetweenShotsComponent::AtFullAmmo() const
{
    return IsWholeIncrement(SpentRounds());
}

void PumpBetweenShotsComponent::ForceClipToFUll()
{
    AmmoComponent& ammo = *m_weapon->AmmoComponent();
    // With an increment of 2 and 5 of 8 rounds left, 3 are spent and the remainder is 1: the clip
    // drops to 4 and the reserve gains 1. The total stays the same.
    const int rounds = m_ammoIncrement == 0 ? 0 : SpentRounds() % m_ammoIncrement;
    ammo.SetAmmoCount(ammo.AmmoCount() - rounds);
    ammo.SetAmmoStored(ammo.AmmoStored() + rounds);
    ammo.RefreshAmmoUI();
}

void PumpBetweenShotsComponent::WeaponCooldown(float& seconds)
{
    // The wait begins before the shot takes its rounds.
    const int usage = m_weapon->AmmoComponent()->AmmoUsagePerShot();
    // With an increment of 2, one round spent and a usage of 1, the sum is 2 and this shot pumps.
    const bool pump = IsWholeIncrement(SpentRounds() + usage);
    if (pump)
        seconds *= m_timeBetweenShotMultiplier;
    ShowPump(pump);
}

void PumpBetweenShotsComponent::ShowPump(bool pump)
{
    engine::Animator* animator = m_weapon->WeaponAnimator.get();
    if (!animator)
        return;
    const float cooldown = m_weapon->LevelDefinition().m_cooldownLength;
    // The pump gets just the extra wait: a multiplier of 1.5 on a cooldown of 0.8 leaves 0.4
    // seconds, so a clip of 0.6 plays at speed 1.5. A multiplier of 1 leaves none, and the speed
    // falls back to 1.
    const float pumpTime = m_timeBetweenShotMultiplier * cooldown - cooldown;
    const float clipLength = GameContext::Instance()->PlayerAnimation->GetClipLength("_pump");
    animator->SetBool("Cock", pump && m_weapon->AmmoCount() > 1);
    animator->SetBool("LastPump", m_weapon->AmmoCount() < 2);
    animator->SetFloat("PumpSpeed", pumpTime != 0.0f ? clipLength / pumpTime : 1.0f);
}
