#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

namespace engine
{
class Sprite;
}

/// What the armory tells of a weapon's special ability.
class WeaponAdditionalDetails : public engine::DataAsset
{
    ENGINE_TYPE(WeaponAdditionalDetails, engine::DataAsset)

public:
    std::string m_abilityStringKey;
    engine::Ref<engine::Sprite> m_abilityIcon;
};
