#pragma once

#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <vector>

class CompanionDefinition;
class CompanionSkills;
class DailyModeDefinitions;
class GachaDefinitions;
class GameBalanceCatalogue;
class RecommendedWeaponLevelDefinitions;
class RewardsDatabase;
class WeaponDefinition;

/// Holds the balance that is in force: copies of what the last catalogue brought, shipped or from the web. Who keeps a
/// pointer to a part goes on with that part when a new one comes.
class GameBalancingManager : public engine::Component
{
    ENGINE_TYPE_PLAIN(GameBalancingManager, engine::Component)

public:
    /// Parts that the catalogue lacks stay as they are.
    void ApplyNewConfig(const GameBalanceCatalogue& catalogue);

    // None before the first catalogue.
    ::GachaDefinitions* GachaDefinitions() const { return m_gachaDefinitions.get(); }
    ::DailyModeDefinitions* DailyModeDefinitions() const { return m_dailyModeDefinitions.get(); }
    const std::vector<engine::Ref<WeaponDefinition>>& WeaponDefinitions() const { return m_weaponDefinitions; }
    const std::vector<engine::Ref<CompanionDefinition>>& CompanionDefinitions() const { return m_companionDefinitions; }
    ::CompanionSkills* CompanionSkills() const { return m_companionSkills.get(); }
    RewardsDatabase* Rewards() const { return m_rewardsDatabase.get(); }
    ::RecommendedWeaponLevelDefinitions* RecommendedWeaponLevelDefinitions() const
    {
        return m_recommendedWeaponLevelsDefinitions.get();
    }

    engine::Event<> OnNewConfigApplied;

private:
    engine::Ref<::GachaDefinitions> m_gachaDefinitions;
    engine::Ref<::DailyModeDefinitions> m_dailyModeDefinitions;
    std::vector<engine::Ref<WeaponDefinition>> m_weaponDefinitions;
    std::vector<engine::Ref<CompanionDefinition>> m_companionDefinitions;
    engine::Ref<::CompanionSkills> m_companionSkills;
    engine::Ref<RewardsDatabase> m_rewardsDatabase;
    engine::Ref<::RecommendedWeaponLevelDefinitions> m_recommendedWeaponLevelsDefinitions;
};
