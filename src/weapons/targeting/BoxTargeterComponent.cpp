/*
 * Fills the results with the zombies in a box placed at the player's position but turned with the
 * weapon's model, sized by the box settings and the targeter's range.
 */
#include "weapons/targeting/BoxTargeterComponent.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/targeting/TargeterData.h"
#include "zombies/ZombieManager.h"

void BoxTargeterComponent::FindPossibleTargets(WeaponTargets& results)
{
    const BoxTargeterData& box = Data().m_boxTargeterData;
    m_weapon->ZombieManager->GetZombiesInBoxNonAlloc(
        results, m_weapon->PlayerPhysics->Transform().Position(), m_weapon->WeaponModel->Transform().Rotation(),
        box.m_targetsBoxWidth, Data().Range(), Data().m_minRangeZ, box.m_targetsBoxHeight, box.m_targetsInnerBoxWidth);
}
