#pragma once

#include "weapons/WeaponComponent.h"
#include "zombies/DamageInfo.h"

/// The damage of a soldier's shots: so much that a zombie of any kind falls after the same number of them.
class CompanionDamageComponent : public WeaponComponent
{
    ENGINE_TYPE(CompanionDamageComponent, WeaponComponent)

public:
    void TargetSelected(engine::SceneObject& target, int targetIndex) override;

protected:
    virtual void DamageZombie(engine::SceneObject& target, int targetIndex);
    void DamageZombie(engine::SceneObject& target, float damage);
    float DamageOf(const engine::SceneObject& target) const; // of one shot

private:
    std::string m_zombieDeathAnim = "Default";
    DamageInfo m_damageInfo;
};
