#pragma once

#include "game/pools/GameObjectPool.h"
#include "weapons/WeaponComponent.h"

#include <string>

/// Leaves a round in the dead now and then, for the player to take back.
class AmmoRecoveryComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(AmmoRecoveryComponent, WeaponComponent)

public:
    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnDestroy() override;

private:
    std::string m_pickUpSound;
    GameObjectPool m_arrowPool;
};
