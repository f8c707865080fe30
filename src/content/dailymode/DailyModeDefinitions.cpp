/*
 * Keeps the days of the daily mode, resolves rotations of stage names into lists of days, and
 * prices missing parts and currency. The lists for everybody and for new users are each built on
 * first request and then cached. They hold pointers into m_definitions, so that vector must not be
 * resized or reordered once a list exists. ForceUpdateRotationDefinitions swaps in other rotations
 * and rebuilds their caches.
 */
#include "content/dailymode/DailyModeDefinitions.h"

#include "base/Errors.h"
#include "content/GameBalancingManager.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"

#include <algorithm>
#include <utility>

using engine::TypeBuilder;

void DailyModeDefinitions::CostPerWeaponPart::Describe(TypeBuilder<CostPerWeaponPart>& type)
{
    type.Field("WeaponCostTier", &CostPerWeaponPart::WeaponCostTier)
        .Field("CostPerPart", &CostPerWeaponPart::CostPerPart);
}

void DailyModeDefinitions::Describe(TypeBuilder<DailyModeDefinitions>& type)
{
    type.Field("m_definitions", &DailyModeDefinitions::m_definitions)
        .Field("m_ordering", &DailyModeDefinitions::m_ordering)
        .Field("m_newUserLevelOverride", &DailyModeDefinitions::m_newUserLevelOverride)
        .Field("m_upsellData", &DailyModeDefinitions::m_upsellData)
        .Field("m_costPerPartDefinitions", &DailyModeDefinitions::m_costPerPartDefinitions)
        .Field("m_removalList", &DailyModeDefinitions::m_removalList)
        .Field("m_bonusPercentage", &DailyModeDefinitions::m_bonusPercentage);
}

const DailyModeDefinitions::Days& DailyModeDefinitions::ActiveDailyMissions() const
{
    // An empty optional means not built yet, while an empty list is a valid result and is not
    // built again. Later edits to the rotation or to m_enabled do not show in the cached list.
    if (!m_activeDefinitions)
        m_activeDefinitions = UpdateActiveStagesOrdering(m_ordering.get());
    return *m_activeDefinitions;
}

const DailyModeDefinitions::Days& DailyModeDefinitions::NewUserActiveDailyMissions() const
{
    if (!m_newUserActiveDefinitions)
        m_newUserActiveDefinitions = UpdateActiveStagesOrdering(m_newUserLevelOverride.get());
    return *m_newUserActiveDefinitions;
}

DailyModeDefinitions::Days DailyModeDefinitions::UpdateActiveStagesOrdering(
    const DailyModeRotationDefinition* rotation) const
{
    Days days;
    if (!rotation)
        return days;
    // The rotation sets the order and may repeat a day: A, B, A with B switched off gives A, A.
    for (const std::string& stageName : rotation->m_dailyModeOrder)
    {
        const auto day = std::ranges::find(m_definitions, stageName, &DailyModeDefinition::m_stageName);
        if (day != m_definitions.end() && day->m_enabled)
            days.push_back(&*day);
    }
    return days;
}

const DailyModeDefinition* DailyModeDefinitions::GetDay(int index) const
{
    // Matches the day's own m_Index, not its position in the vector, and finds switched-off days
    // too.
    const auto day = std::ranges::find(m_definitions, index, &DailyModeDefinition::m_Index);
    return day != m_definitions.end() ? &*day : nullptr;
}

DailyModeDefinition* DailyModeDefinitions::GetDay(int index)
{
    // as_const selects the const overload; without it this would call itself forever. Casting
    // const away is allowed because this object is not const here.
    return const_cast<DailyModeDefinition*>(std::as_const(*this).GetDay(index));
}

DailyModeDefinition* DailyModeDefinitions::DayOfRun()
{
    const auto game = GameContext::Instance();
    return game->BalancingManager->DailyModeDefinitions()->GetDay(
        game->PlayerProfile->GetValue(ProfileKeys::RunDailyModeIndex));
}

int DailyModeDefinitions::GetUpsellCost(int parts, int softCurrency, WeaponPartCostTier costTier) const
{
    // The price is looked up even for zero parts, so a missing Tier1 entry throws here too.
    const float partsCost = CostPerPart(costTier) * static_cast<float>(parts);
    const int cost =
        static_cast<int>(partsCost + m_upsellData.m_costPerSoftCurrency * static_cast<float>(softCurrency));
    const int rounding = m_upsellData.m_rounding;
    if (rounding <= 0 || cost % rounding == 0)
        return cost;
    // Rounds up to the next multiple. With 3 parts at 2.5 and 24 soft currency at 0.5 the sum is
    // 19.5, cut to 19; a rounding of 5 then gives (19 / 5 + 1) * 5 = 20. Exact multiples have
    // already returned, or they would rise by a full step.
    return (cost / rounding + 1) * rounding;
}

float DailyModeDefinitions::CostPerPart(WeaponPartCostTier costTier) const
{
    const auto costOf = [this](WeaponPartCostTier tier) {
        return std::ranges::find(m_costPerPartDefinitions, tier, &CostPerWeaponPart::WeaponCostTier);
    };
    auto cost = costOf(costTier);
    if (cost == m_costPerPartDefinitions.end())
    {
        engine::Log::Error("Couldn't find cost type to calculate upsell cost, using Tier1.");
        // An unknown tier is logged and priced as Tier1; only when that is missing as well does
        // the call throw.
        cost = costOf(WeaponPartCostTier::Tier1);
    }
    if (cost == m_costPerPartDefinitions.end())
        throw base::InvalidOperationError(
            "Cost per part definitions lacks a default ('Normal') value, cannot calculate upsell cost.");
    return cost->CostPerPart;
}

void DailyModeDefinitions::ForceUpdateRotationDefinitions(DailyModeRotationDefinition* everybody,
                                                          DailyModeRotationDefinition* newUsers)
{
    // Each rotation is judged by itself, so one can change while the other stays. Only an empty
    // order is refused: one that names nothing but unknown days still replaces the list, with an
    // empty one.
    if (everybody && !everybody->m_dailyModeOrder.empty())
    {
        m_ordering = everybody;
        // Rebuilt at once, since an already filled cache would go on serving the old order.
        // Iterators into the earlier list do not survive this.
        m_activeDefinitions = UpdateActiveStagesOrdering(everybody);
    }
    if (newUsers && !newUsers->m_dailyModeOrder.empty())
    {
        m_newUserLevelOverride = newUsers;
        m_newUserActiveDefinitions = UpdateActiveStagesOrdering(newUsers);
    }
}
