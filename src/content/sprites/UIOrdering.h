#pragma once

#include "content/weapons/AmmoType.h"
#include "content/weapons/WeaponKinds.h"
#include "engine/assets/Asset.h"

#include <vector>

/// In which order the menus list classes of weapons and kinds of ammunition. What is missing here is not shown.
class UIOrdering : public engine::DataAsset
{
    ENGINE_TYPE(UIOrdering, engine::DataAsset)

public:
    std::vector<WeaponClass> m_weaponClassOrder;
    std::vector<AmmoType> m_ammoOrder;
};
