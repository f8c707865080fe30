/*
 * Gathers references to the separate balance assets in one asset, which
 * GameBalancingManager::ApplyNewConfig copies part by part.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/objects/Ref.h"

#include <vector>

class CompanionDefinition;
class CompanionSkills;
class DailyModeDefinitions;
class GachaDefinitions;
class RecommendedWeaponLevelDefinitions;
class RewardsDatabase;
class WeaponDefinition;

/// The numbers that balance the game. Only GameBalancingManager reads it; everybody else asks there.
class GameBalanceCatalogue : public engine::DataAsset
{
    ENGINE_TYPE(GameBalanceCatalogue, engine::DataAsset)

public:
    engine::Ref<GachaDefinitions> m_gachaDefinitions;
    engine::Ref<DailyModeDefinitions> m_dailyModeDefinitions;
    // An empty list leaves the weapons in force alone, while one with entries replaces them all; a
    // catalogue can't change a single weapon by listing just that one.
    std::vector<engine::Ref<WeaponDefinition>> m_weaponDefinitions;
    std::vector<engine::Ref<CompanionDefinition>> m_companionDefinitions;
    engine::Ref<CompanionSkills> m_companionSkills;
    engine::Ref<RewardsDatabase> m_rewardsDatabase;
    engine::Ref<RecommendedWeaponLevelDefinitions> m_recommendedWeaponLevelDefinitions;
};
