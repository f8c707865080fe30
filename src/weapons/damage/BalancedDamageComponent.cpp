/*
 * Makes a weapon's hits worth a set share of the health of the zombies around it, whatever the
 * weapon's own damage is. OnEquip works out the amount from the spawn section ahead and stores it
 * in m_damageOverride, and TargetDamaged puts it into each hit. The amount is not worked out again
 * until the next equip.
 */
#include "weapons/damage/BalancedDamageComponent.h"

#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "content/zombies/ZombieDefinition.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/DamageInfo.h"
#include "zombies/ZombieManager.h"

#include <algorithm>
#include <numeric>

void BalancedDamageComponent::Describe(engine::TypeBuilder<BalancedDamageComponent>& type)
{
    type.Field("m_Zombietype", &BalancedDamageComponent::m_Zombietype)
        .Field("m_damagePercentage", &BalancedDamageComponent::m_damagePercentage);
}

// The percentage is a plain factor: a health of 200 and 0.5 give 100 for each hit.
void BalancedDamageComponent::OnEquip()
{
    m_damageOverride = GetZombieHealth() * m_damagePercentage;
}

// Looks ahead to zombies still to come, then falls back on the level's first section. Null when
// the level has none.
const ZombieSpawnSection* BalancedDamageComponent::SectionAhead() const
{
    constexpr float Ahead = 100.0f; // metres
    const auto* placement = m_weapon->ZombieManager->GetSectionContainingZPos(Transform().Position().z + Ahead);
    if (placement)
        return placement->Section();
    const auto& level = GameContext::Instance()->WorldManager->m_levelDefinition->m_zombieSpawnDefinition;
    return level && !level->m_ZombieSpawnSections.empty() ? level->m_ZombieSpawnSections.front().Section() : nullptr;
}

float BalancedDamageComponent::GetZombieHealth() const
{
    const ZombieSpawnSection* section = SectionAhead();
    // No health makes the override 0, which TargetDamaged takes as none.
    if (!section || section->m_zombieDefinitions.empty())
        return 0.0f;
    std::vector<float> healths;
    for (const ZombieChoice& choice : section->m_zombieDefinitions)
    {
        const ZombieDefinition* zombie = choice.m_zombieDefinition.get();
        if (!zombie && choice.m_zombieProxy != ZombieProxy::Undefined)
            zombie = m_weapon->ZombieManager->ChooseZombieDefinitionFromProxy(choice.m_zombieProxy);
        // A choice that leads to no definition still counts, with a health of 0.
        healths.push_back(zombie ? zombie->m_health : 0.0f);
    }
    // Healths of 100, 200 and 600 give 600, 100 or an average of 300. The list has at least one
    // entry here, so the iterators can be read and the division is by at least 1.
    switch (m_Zombietype)
    {
    case BalanceType::Strongest:
        return std::max(*std::ranges::max_element(healths), 0.0f);
    case BalanceType::Weakest:
        return *std::ranges::min_element(healths);
    case BalanceType::Average:
        break;
    }
    return std::accumulate(healths.begin(), healths.end(), 0.0f) / static_cast<float>(healths.size());
}

void BalancedDamageComponent::TargetDamaged(engine::SceneObject&, DamageInfo& damage)
{
    // Holds even when there is no override and the damage keeps its own amount.
    damage.ignoreArmour = true;
    if (m_damageOverride != 0.0f)
        damage.damageAmount = m_damageOverride;
}
