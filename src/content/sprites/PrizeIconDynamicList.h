#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"
#include "profile/prizes/Prize.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// Icons of prizes, for the screen that holds the list.
class PrizeIconDynamicList : public engine::DataAsset
{
    ENGINE_TYPE(PrizeIconDynamicList, engine::DataAsset)

public:
    struct PrizeIcon
    {
        ENGINE_RECORD(PrizeIcon)

        PrizeType m_prizeType = PrizeType::SoftCurrency;
        engine::Ref<engine::Sprite> m_sprite;
    };

    /// None when the list has none for it.
    engine::Sprite* GetSprite(PrizeType prize) const;

    std::vector<PrizeIcon> m_prizeIcons;
};
