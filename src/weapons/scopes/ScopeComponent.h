#pragma once

#include "weapons/WeaponComponent.h"

/// Changes how the player sees their targets, while it is switched on.
class ScopeComponent : public WeaponComponent
{
    ENGINE_TYPE_PLAIN(ScopeComponent, WeaponComponent)

public:
    bool IsScopeEnabled() const { return m_isEnabled; }
    virtual void SetScopeEnabled(bool enabled) { m_isEnabled = enabled; }

protected:
    bool m_isEnabled = false;
};
