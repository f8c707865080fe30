/*
 * Turns a killing hit into a cut: it drops hits that should not slice, draws a random height and
 * tilt, and hands both to the slicer effect.
 */
#include "weapons/slicing/SlicerWeaponComponent.h"

#include "engine/types/TypeBuilder.h"
#include "utils/random/RNGUtils.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/Ammo.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieBehaviour.h"

#include <cmath>

using engine::Vector3;

void SlicerWeaponComponent::Describe(engine::TypeBuilder<SlicerWeaponComponent>& type)
{
    type.Field("m_slicerEffect", &SlicerWeaponComponent::m_slicerEffect)
        .Field("m_angleVariance", &SlicerWeaponComponent::m_angleVariance);
}

void SlicerWeaponComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    const auto* zombie = target.GetComponent<ZombieBehaviour>();
    // A zombie that survives the hit stays whole, as does one killed with explosive ammunition.
    if (!zombie || !damageInfo.fatal || m_weapon->Ammo->AmmoHasType(AmmoType::EXPLOSIVE, true))
        return;
    const Vector3 hit = GetHit(*zombie);
    m_slicerEffect.HandleContact(target, hit, GetSliceUp());
}

Vector3 SlicerWeaponComponent::GetHit(const ZombieBehaviour& zombie) const
{
    Vector3 hit = zombie.Chest() ? zombie.Chest()->Transform().Position() - zombie.Transform().Position() : Vector3();
    // With the default shares 0.1 and 1.0, a zombie 2 units tall is cut between 0.2 and 2.0 above
    // its origin.
    hit.y = RNGUtils::Range(m_slicerEffect.YPosMIn() * zombie.Height(), m_slicerEffect.YPosMax() * zombie.Height());
    return hit;
}

Vector3 SlicerWeaponComponent::GetSliceUp() const
{
    // The absolute value keeps the bounds in order: -15 and 15 both give a tilt from -15 to 15.
    const float tilt = RNGUtils::Range(-std::abs(m_angleVariance), std::abs(m_angleVariance));
    return engine::Quaternion::Euler(0.0f, 0.0f, tilt) * Vector3::Up();
}
