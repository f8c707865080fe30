#include "weapons/targeting/SplashComponent.h"

#include "weapons/Ammo.h"
#include "weapons/SplashData.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/targeting/ShotTargets.h"
#include "zombies/ZombieManager.h"

bool SplashComponent::GetTargetsToDamageWithShot(WeaponTargets& targets)
{
    const engine::SceneObject* primary = FirstTarget(*m_weapon);
    if (!primary)
        return false;
    const float radius =
        static_cast<const SplashData&>(*m_data).m_splashDamageRadius * m_weapon->Ammo->SplashRadiusMultiplier();
    AddMissing(targets, m_weapon->ZombieManager->GetZombiesInSphere(primary->Transform().Position(), radius, true));
    return false;
}
