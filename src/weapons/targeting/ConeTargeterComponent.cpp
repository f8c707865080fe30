/*
 * Fills the results with the zombies in a wedge that opens from the player's position along the
 * model's forward direction, limited by the cone's angle and height and the targeter's range.
 */
#include "weapons/targeting/ConeTargeterComponent.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/targeting/TargeterData.h"
#include "zombies/ZombieManager.h"

void ConeTargeterComponent::FindPossibleTargets(WeaponTargets& results)
{
    const ConeTargeterData& cone = Data().m_coneTargeterData;
    m_weapon->ZombieManager->GetZombiesInWedgeNonAlloc(results, m_weapon->PlayerPhysics->Transform().Position(),
                                                       m_weapon->WeaponModel->Transform().Forward(), cone.m_coneAngle,
                                                       Data().Range(), cone.m_coneHeight);
}
