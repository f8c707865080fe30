/*
 * Scorches each zombie that is hit, lays the current material over it if there is one, and stuns
 * it if it survived.
 */
#include "weapons/damage/FlamethrowerConeComponent.h"

#include "engine/picture/Material.h"
#include "weapons/damage/DamageData.h"
#include "zombies/ZombieBehaviour.h"

void FlamethrowerConeComponent::PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo)
{
    auto* zombie = target.GetComponent<ZombieBehaviour>();
    if (!zombie)
        return;
    Scorch(*zombie);
    // Unlike in the electric arc, no routine is started to take this instance off again.
    if (m_floatingCurrentMaterial)
        zombie->AddMaterialInstance(*m_floatingCurrentMaterial);
    if (!damageInfo.fatal)
        Stun(*zombie, DataAs<FlamethrowerConeData>().m_flameStunTime, !Enabled());
}
