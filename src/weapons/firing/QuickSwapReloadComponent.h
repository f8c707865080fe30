#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

/// A weapon that is taken out empty is reloaded on the way up.
class QuickSwapReloadComponent : public WeaponComponent
{
    ENGINE_TYPE(QuickSwapReloadComponent, WeaponComponent)

public:
    void OnEquip() override;

private:
    std::string m_animationNameOverride; // a note for animators: the controller chooses the clip
};
