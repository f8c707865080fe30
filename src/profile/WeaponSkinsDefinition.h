#pragma once

#include "base/StandIn.h"
#include "content/weapons/AmmoType.h"
#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// The skins of one weapon.
STAND_IN class WeaponSkinsDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponSkinsDefinition, engine::DataAsset)

public:
    struct WeaponSkinData
    {
        ENGINE_RECORD(WeaponSkinData)

        int m_id = -1; // within the weapon; the profile stores it
        engine::Ref<engine::Sprite> m_skinIcon;
        AmmoType m_ammoType = AmmoType::STANDARD;
    };

    std::vector<WeaponSkinData> m_skins;
};
