#pragma once

#include "base/Enum.h"
#include "weapons/WeaponComponent.h"

#include <cstdint>

class ZombieSpawnSection;

/// Hits as hard as the zombies of this part of the level need, whatever the weapon's own damage.
class BalancedDamageComponent : public WeaponComponent
{
    ENGINE_TYPE(BalancedDamageComponent, WeaponComponent)

public:
    /// Whose health counts.
    enum class BalanceType : int32_t
    {
        Average,
        Strongest,
        Weakest,
    };
    ENUM_NAMES_IN_CLASS(BalanceType, Average, Strongest, Weakest)

    void OnEquip() override;
    void TargetDamaged(engine::SceneObject& target, DamageInfo& damage) override;

private:
    const ZombieSpawnSection* SectionAhead() const;
    float GetZombieHealth() const;

    BalanceType m_Zombietype = BalanceType::Average;
    float m_damagePercentage = 1.0f; // share of that health
    float m_damageOverride = 0.0f;   // 0: the weapon's own damage
};
