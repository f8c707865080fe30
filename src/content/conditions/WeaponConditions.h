#pragma once

#include "content/conditions/ConditionWithContext.h"
#include "weapons/WeaponBehaviour.h"

// Conditions about the weapon of a run that they are asked about.

class WeaponIsClassCondition : public ConditionWithContext<WeaponBehaviour>
{
    ENGINE_TYPE(WeaponIsClassCondition, ConditionWithContext<WeaponBehaviour>)

public:
    WeaponClass m_weaponClass = WeaponClass::PISTOL;

protected:
    bool CheckCondition(WeaponBehaviour& weapon) const override;
};

/// In the mode that it is in.
class WeaponHasFiringTypeCondition : public ConditionWithContext<WeaponBehaviour>
{
    ENGINE_TYPE(WeaponHasFiringTypeCondition, ConditionWithContext<WeaponBehaviour>)

public:
    WeaponFireType m_firingType = WeaponFireType::SINGLE;

protected:
    bool CheckCondition(WeaponBehaviour& weapon) const override;
};

class WeaponLevelCondition : public ConditionWithContext<WeaponBehaviour>
{
    ENGINE_TYPE(WeaponLevelCondition, ConditionWithContext<WeaponBehaviour>)

public:
    ComparableCondition m_levelCompare;

protected:
    bool CheckCondition(WeaponBehaviour& weapon) const override;
};

/// By name, so that a copy counts too.
class WeaponIsDefintionCondition : public ConditionWithContext<WeaponBehaviour>
{
    ENGINE_TYPE(WeaponIsDefintionCondition, ConditionWithContext<WeaponBehaviour>)

public:
    engine::Ref<WeaponDefinition> m_weaponDefinition;

protected:
    bool CheckCondition(WeaponBehaviour& weapon) const override;
};

/// Its own, chosen for the run, or brought by its skin.
class WeaponHasAmmoTypeCondition : public ConditionWithContext<WeaponBehaviour>
{
    ENGINE_TYPE(WeaponHasAmmoTypeCondition, ConditionWithContext<WeaponBehaviour>)

public:
    AmmoType m_ammoType = AmmoType::INCENDIARY;

protected:
    bool CheckCondition(WeaponBehaviour& weapon) const override;
};
