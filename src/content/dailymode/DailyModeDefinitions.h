#pragma once

#include "content/dailymode/DailyModeRotationDefinition.h"
#include "engine/objects/Ref.h"
#include "liveops/daily/DailyModeDefinition.h"

#include <optional>
#include <vector>

/// All days of the daily mode, and the order in which they are played.
class DailyModeDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(DailyModeDefinitions, engine::DataAsset)

public:
    using Days = std::vector<const DailyModeDefinition*>;

    struct CostPerWeaponPart
    {
        ENGINE_RECORD(CostPerWeaponPart)

        WeaponPartCostTier WeaponCostTier = WeaponPartCostTier::Tier1;
        float CostPerPart = 0.0f; // premium currency
    };

    /// Day by day; a day may come twice.
    const Days& ActiveDailyMissions() const;
    const Days& NewUserActiveDailyMissions() const;
    /// The days that a rotation names, without those that are unknown or switched off.
    Days UpdateActiveStagesOrdering(const DailyModeRotationDefinition* rotation) const;
    /// None when no day has this number.
    const DailyModeDefinition* GetDay(int index) const;
    DailyModeDefinition* GetDay(int index);
    /// The day that the player chose last; none when it is unknown.
    static DailyModeDefinition* DayOfRun();
    /// The one stored as today's, else that whose turn it is. None when there are no days.
    static const DailyModeDefinition* DayOfToday();
    /// From which a new player's own days count. Does nothing later, or while no day is known.
    static void BeginFirstDay();

    /// Premium currency for parts and soft currency that are missing.
    int GetUpsellCost(int parts, int softCurrency, WeaponPartCostTier costTier) const;
    float CostPerPart(WeaponPartCostTier costTier) const;

    /// From the remote configuration. Missing and empty rotations leave the present ones.
    void ForceUpdateRotationDefinitions(DailyModeRotationDefinition* everybody, DailyModeRotationDefinition* newUsers);

    std::vector<DailyModeDefinition> m_definitions;
    engine::Ref<DailyModeRotationDefinition> m_ordering;
    engine::Ref<DailyModeRotationDefinition> m_newUserLevelOverride;
    DailyModeUpsellData m_upsellData;
    std::vector<CostPerWeaponPart> m_costPerPartDefinitions; // with one for Tier1
    std::vector<int> m_removalList;                          // indices of weapons that come last as prizes
    float m_bonusPercentage = -1.0f;

private:
    const DailyModeDefinition* DefinitionForNewDay(base::DateTime date) const;

    mutable std::optional<Days> m_activeDefinitions; // made when first asked for
    mutable std::optional<Days> m_newUserActiveDefinitions;
};
