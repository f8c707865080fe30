/*
 * Maps a tier to a badge by its index in m_sprites, clamping tiers that are too high.
 */
#include "content/sprites/LeaderboardTierIcons.h"

#include "engine/controls/Sprite.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <utility>

void LeaderboardTierIcons::Describe(engine::TypeBuilder<LeaderboardTierIcons>& type)
{
    type.Field("m_sprites", &LeaderboardTierIcons::m_sprites);
}

engine::Sprite* LeaderboardTierIcons::GetTierIcon(int tier) const
{
    if (tier < 0)
        return nullptr;
    if (std::cmp_less(tier, m_sprites.size()))
        return m_sprites[static_cast<size_t>(tier)].get();
    // With five sprites, tier 7 is logged and gets the one at index 4.
    engine::Log::Error("Requesting icon for more tiers than we have: " + std::to_string(tier));
    return m_sprites.empty() ? nullptr : m_sprites.back().get();
}
