#pragma once

#include "content/weapons/WeaponKinds.h"
#include "weapons/crates/CrateContentChances.h"

#include <vector>

/// What a crate holds that stands where it was put by hand.
struct CrateContentsOverride
{
    ENGINE_RECORD(CrateContentsOverride)

    bool IsAmmoItem() const { return IsAmmo(m_contentsType); }

    bool m_overrideContents = false;
    CrateItem m_contentsType = CrateItem::AmmoSmall;
    std::vector<WeaponClass> m_weaponClasses;
    int m_nonAmmoQuantity = 1;
};
