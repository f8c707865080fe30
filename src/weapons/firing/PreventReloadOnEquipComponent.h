#pragma once

#include "weapons/WeaponComponent.h"

namespace engine
{
class Animator;
}

/// A reload that begins while the weapon is taken out is not shown.
class PreventReloadOnEquipComponent : public WeaponComponent
{
    ENGINE_TYPE(PreventReloadOnEquipComponent, WeaponComponent)

public:
    void OnEquip() override;

private:
    engine::Routine ForgetReload();

    engine::Ref<engine::Animator> m_animator; // of the weapon's model
};
