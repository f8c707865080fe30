#pragma once

#include "content/weapons/AmmoType.h"
#include "game/pools/GameObjectPool.h"
#include "weapons/WeaponComponent.h"

#include <memory>
#include <vector>

/// Arrows that stick in whom they hit, until that one is gone. Heads stay on for them.
class ArrowAttachingComponent : public WeaponComponent
{
    ENGINE_TYPE(ArrowAttachingComponent, WeaponComponent)

public:
    struct ArrowPoolDefintion
    {
        ENGINE_RECORD(ArrowPoolDefintion)

        ::AmmoType AmmoType = ::AmmoType::STANDARD;
        GameObjectPool Arrowpool;
    };

    /// Where an arrow goes; none when the target has no such place.
    static engine::SceneObject* GetArrowLocator(engine::SceneObject& target, bool isCrit);
    engine::Vector3 GetRandomOffset(bool headshot) const;

    void Init(WeaponBehaviour* weapon, const WeaponComponentData* data) override;
    void PostZombieDamaged(engine::SceneObject& target, const DamageInfo& damageInfo) override;

protected:
    void OnDestroy() override;

private:
    GameObjectPool m_arrowPool;
    std::vector<std::unique_ptr<ArrowPoolDefintion>> m_ammoSpecificPoolOptions;
    engine::Vector3 m_bodyShotVariance; // metres
    engine::Vector3 m_headShotVariance;
    int m_poolCount = 10;

    GameObjectPool* m_poolInUse = nullptr; // one of the above
};
