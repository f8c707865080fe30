/*
 * Adds the zombies around the first target to those a shot damages, for the player's weapons and
 * for companions' alike.
 */
#include "weapons/targeting/SplashComponent.h"

#include "companions/CompanionWeaponBehaviour.h"
#include "game/GameContext.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/targeting/ShotTargets.h"
#include "weapons/targeting/SplashData.h"
#include "zombies/ZombieManager.h"

bool SplashComponent::GetTargetsToDamageWithShot(WeaponTargets& targets)
{
    // Without m_weapon the companion's weapon is used unchecked, so one of the two must be set.
    const engine::SceneObject* primary =
        FirstTarget(m_weapon ? m_weapon->CurrentTargets() : m_companionWeapon->CurrentTargets);
    if (!primary)
        return false;
    const float multiplier = m_weapon ? m_weapon->Ammo->SplashRadiusMultiplier() : 1.0f;
    const float radius = DataAs<SplashData>().m_splashDamageRadius * multiplier;
    const ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
    // The default radius of −1 stays negative under a positive multiplier and means no splash; 2
    // metres times 1.5 reach 3.
    if (radius >= 0.0f)
        AddMissing(targets, zombies.GetZombiesInSphere(primary->Transform().Position(), radius, true));
    return false;
}
