/*
 * When a hit kills a zombie, rolls against a chance and, if it succeeds, attaches a pickup of one
 * round from a small pool to the body. Init prepares the pool and the sound name, and
 * PostZombieDamaged rolls, fills in the pickup and hands the pool's reference to the zombie.
 */
#include "weapons/ammo/AmmoRecoveryComponent.h"

#include "core/text/StringUtils.h"
#include "engine/maths/Random.h"
#include "engine/types/TypeBuilder.h"
#include "player/attacking/PlayerAttack.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/ammo/AmmoPickup.h"
#include "weapons/ammo/AmmoRecoverData.h"
#include "zombies/ZombieBehaviour.h"

void AmmoRecoverData::Describe(engine::TypeBuilder<AmmoRecoverData>& type)
{
    type.Field("m_chanceToRecoverAmmo", &AmmoRecoverData::m_chanceToRecoverAmmo);
}

const engine::Type& AmmoRecoverData::GetComponentType() const
{
    return AmmoRecoveryComponent::StaticType();
}

void AmmoRecoveryComponent::Init(WeaponBehaviour* weapon, const WeaponComponentData* data)
{
    constexpr int MostAtOnce = 5;
    Super::Init(weapon, data);
    m_pickUpSound = StringUtils::Format("SFX/Weapon/{0}/CollectAmmo", m_weapon->Definition().Name());
    // A prefab that is set means that the pool is built already, so another Init renews only the
    // sound name.
    if (m_arrowPool.m_prefab)
        return;
    m_arrowPool.m_prefab = m_weapon->PlayerAttack->AmmoPickupPrefab();
    if (m_arrowPool.m_prefab)
        m_arrowPool.Initialise(MostAtOnce);
}

void AmmoRecoveryComponent::OnDestroy()
{
    m_arrowPool.Destroy();
}

void AmmoRecoveryComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    ZombieBehaviour* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie || !damageInfo.fatal)
        return;
    // The roll lies between 0 and 1, so a chance of −1 fails every time and a chance of 1 succeeds
    // every time.
    if (engine::Random::Range(0.0f, 1.0f) > DataAs<AmmoRecoverData>().m_chanceToRecoverAmmo)
        return;
    const GameObjectPoolReference reference = m_arrowPool.AllocateGameObject();
    if (!reference.IsValid())
        return;
    engine::SceneObject& object = *reference.Instance();
    object.Transform().SetPosition(target.Transform().Position());
    object.SetParent(&target);
    if (AmmoPickup* pickup = object.GetComponentInChildren<AmmoPickup>())
    {
        // An object from the pool may have been used before, so all four fields are written again.
        pickup->m_amount = 1;
        pickup->m_weapon = const_cast<WeaponDefinition*>(&m_weapon->Definition());
        pickup->m_allowBonusPickup = false;
        pickup->m_sound = m_pickUpSound;
    }
    zombie->AddProp(reference);
}
