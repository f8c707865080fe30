/*
 * Fills the list of possible targets with zombies inside the weapon's trapezoids, placed at the
 * player but turned with the weapon model.
 */
#include "weapons/targeting/MultiTrapezoidAiming.h"

#include "weapons/WeaponBehaviour.h"
#include "weapons/targeting/TargeterData.h"
#include "zombies/ZombieManager.h"

void MultiTrapezoidAiming::FindPossibleTargets(WeaponTargets& results)
{
    const auto& shapes = Data().m_multiTrapezoidData.Shapes;
    if (shapes.empty())
        return;
    // The base class passes the same list each frame, so the last finds must go.
    results.clear();
    m_weapon->ZombieManager->GetZombiesInMultipleTrapezoidsNonAlloc(
        results, m_weapon->PlayerPhysics->Transform().Position(), m_weapon->WeaponModel->Transform().Rotation(),
        shapes);
}
