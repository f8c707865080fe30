/*
 * Adds to a shot the zombies in a corridor that leads from the player through the weapon's first
 * target, provided there is piercing ammunition. The target gives the direction, the ammunition
 * the width and least length, and the targeting data the range and height limit.
 */
#include "weapons/targeting/PenetratingShotComponent.h"

#include "engine/maths/Quaternion.h"
#include "engine/types/TypeBuilder.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/ammo/Ammo.h"
#include "weapons/targeting/PenetratingShotData.h"
#include "weapons/targeting/ShotTargets.h"
#include "zombies/ZombieManager.h"

#include <algorithm>

using engine::Quaternion;
using engine::Vector3;

void PenetratingShotData::Describe(engine::TypeBuilder<PenetratingShotData>& type)
{
    type.Field("m_overideAmmo", &PenetratingShotData::m_overideAmmo);
}

const engine::Type& PenetratingShotData::GetComponentType() const
{
    return PenetratingShotComponent::StaticType();
}

bool PenetratingShotComponent::GetTargetsToDamageWithShot(WeaponTargets& targets)
{
    constexpr float NoInnerBox = -1.0f;
    const engine::SceneObject* first = FirstTarget(m_weapon->CurrentTargets());
    const AmmoDefinition* piercing = m_weapon->Ammo->GetAmmoOfType(AmmoType::PIERCING);
    if (!first || !piercing)
        return false;
    const TargeterData& targeting = m_weapon->LevelDefinition().m_componentLoader.m_targetingData;
    const Vector3 player = m_weapon->PlayerPhysics->Transform().Position();
    const Vector3 toFirst = first->Transform().Position() - player;
    // Height is dropped so that the corridor stays level: a target at (3, 2, 4) from the player
    // gives the direction (0.6, 0, 0.8).
    const Quaternion corridor = Quaternion::LookRotation(Vector3(toFirst.x, 0.0f, toFirst.z).Normalised());
    // The longer one counts: a range of 30 and a least range of 40 give 40.
    const float length = std::max(targeting.Range(), piercing->m_penetrationMinRange);
    // Targets already in the list are skipped, so the first one is not entered twice.
    AddMissing(targets,
               m_weapon->ZombieManager->GetZombiesInBox(player, corridor, piercing->m_penetrationWidth, length, 0.0f,
                                                        targeting.m_maxHeightVariation, NoInnerBox, false));
    return false;
}
