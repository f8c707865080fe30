#pragma once

#include "weapons/WeaponComponent.h"

#include <string>

/// After the last round in the clip nothing has to be cocked: the wait is as short as the shot itself.
class QuickLastShotComponenent : public WeaponComponent
{
    ENGINE_TYPE(QuickLastShotComponenent, WeaponComponent)

public:
    void WeaponCooldown(float& seconds) override;

private:
    std::string m_animationNameOverride; // part of the name of the clip that shows the shot
};
