#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

namespace engine
{
class Sprite;
}

/// The badges of the tiers that leaderboards divide their players into.
class LeaderboardTierIcons : public engine::DataAsset
{
    ENGINE_TYPE(LeaderboardTierIcons, engine::DataAsset)

public:
    /// Tiers count from 0. The last icon, and an error in the log, for a tier beyond it; none below 0, which is no
    /// tier.
    engine::Sprite* GetTierIcon(int tier) const;

    std::vector<engine::Ref<engine::Sprite>> m_sprites;
};
