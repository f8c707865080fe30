#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

/// Has the model play one of its named events when the weapon is taken in hand.
class OnEquipAnimTriggerComponent : public WeaponComponent
{
    ENGINE_TYPE(OnEquipAnimTriggerComponent, WeaponComponent)

public:
    void OnEquip() override;

private:
    std::string m_animationEvent;
};
