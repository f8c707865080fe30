/*
 * Lends the squad's members the level data of this ability for its duration, then withdraws it.
 * The members are those in SquadMembers, where the constructor puts the player's own companion and
 * Squad adds the others. It can also start by itself, along with an ability that the player has a
 * button for.
 */
#include "companions/abilities/SquadAbilityAdjustCompanionStats.h"

#include "companions/abilities/AbilityActors.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "zombies/ZombieManager.h"

void SquadAbilityAdjustCompanionStatsData::Describe(engine::TypeBuilder<SquadAbilityAdjustCompanionStatsData>& type)
{
    type.Field("m_triggerWithOtherAbility", &SquadAbilityAdjustCompanionStatsData::m_triggerWithOtherAbility)
        .Field("m_companionLevelDataOverride", &SquadAbilityAdjustCompanionStatsData::m_companionLevelDataOverride);
}

OwnedAbility SquadAbilityAdjustCompanionStatsData::Create()
{
    return MakeAbility<SquadAbilityAdjustCompanionStats>(*this);
}

SquadAbilityAdjustCompanionStats::SquadAbilityAdjustCompanionStats(SquadAbilityAdjustCompanionStatsData& data)
    : SquadAbility(data)
{
    // Looked up just this once, so the player's companion has to exist before the ability is made.
    if (auto* own = AbilityActors::OfPlayer<CompanionBehaviour>())
        SquadMembers.emplace_back(own);
    if (data.m_triggerWithOtherAbility)
        OnSquadAbilityActivated.Add(this, &SquadAbilityAdjustCompanionStats::OnOtherAbilityActivated);
}

void SquadAbilityAdjustCompanionStats::OnOtherAbilityActivated(SquadAbility& other)
{
    // The event also reports this ability's own use, but by then it is active, and Trigger turns
    // it down.
    if (other.AbilityData().m_isHandledByPlayer)
        Trigger();
}

void SquadAbilityAdjustCompanionStats::LendLevelData(const CompanionLevelData* data) const
{
    // A member may be gone by the time the data is withdrawn.
    for (const auto& member : SquadMembers)
        if (member)
            member->SetCompanionLevelDataOverride(data);
}

void SquadAbilityAdjustCompanionStats::Apply()
{
    GameContext::Instance()->ZombieManager->ResetNextZombieTimer();
    LendLevelData(
        &static_cast<const SquadAbilityAdjustCompanionStatsData&>(AbilityData()).m_companionLevelDataOverride);
}

engine::Routine SquadAbilityAdjustCompanionStats::CoWaitToStop()
{
    co_await engine::Seconds(Duration());
    ZombieSpawnDefinition::TempOverride = nullptr;
    // The cooldown counts from here, not from the trigger.
    Finish();
    LendLevelData(nullptr);
}
