#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <string>

namespace engine
{
class Sprite;
}

/// How the display shows the two ways in which a weapon fires. Texts are keys.
class WeaponFireModeUIDefinition : public engine::DataAsset
{
    ENGINE_TYPE(WeaponFireModeUIDefinition, engine::DataAsset)

public:
    engine::Ref<engine::Sprite> m_primarySprite;
    std::string m_primaryTextKey;
    engine::Ref<engine::Sprite> m_alternativeSprite;
    std::string m_alternativeTextKey;
};
