#pragma once

#include "base/StandIn.h"
#include "engine/objects/Component.h"

#include <vector>

class GachaAmmoDefinition;

/// Prize crates. So far it only knows what they hold; none can be opened.
STAND_IN class GachaManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GachaManager, engine::Component)

public:
    const std::vector<GachaAmmoDefinition>& GetGachaAmmoDefinitions() const;
    /// What soft currency is worth more with every complete chapter; 0 where nothing is said.
    float GetSoftCurrencyStoryMultiplier() const;
};
