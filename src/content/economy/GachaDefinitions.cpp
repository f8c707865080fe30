/*
 * Holds the shipped crates, tables, ammunition and loot bags, and finds crates and tables by name.
 * OnAfterLoad links the crates to the tables and reports loot bag sets that share an index. The
 * lookups return pointers into the lists, which hold only as long as those lists are not changed.
 */
#include "content/economy/GachaDefinitions.h"

#include "base/Parse.h"
#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void GachaDefinitions::Describe(TypeBuilder<GachaDefinitions>& type)
{
    type.Field("m_definitions", &GachaDefinitions::m_definitions)
        .Field("m_boxDefinitions", &GachaDefinitions::m_boxDefinitions)
        .Field("m_AmmoDefinitions", &GachaDefinitions::m_AmmoDefinitions)
        .Field("m_lootBagSets", &GachaDefinitions::m_lootBagSets)
        .Field("m_lootBagDrawOrders", &GachaDefinitions::m_lootBagDrawOrders)
        .Field("m_storyProgressSoftCurrencyMultipliers", &GachaDefinitions::m_storyProgressSoftCurrencyMultipliers)
        .Field("m_storyProgressWeaponPartMultipliers", &GachaDefinitions::m_storyProgressWeaponPartMultipliers)
        .Field("m_partsToSilverConversionRate", &GachaDefinitions::m_partsToSilverConversionRate);
}

const GachaBox* GachaDefinitions::FindGachaBox(std::string_view boxName) const
{
    const auto found = std::ranges::find(m_boxDefinitions, boxName, &GachaBox::m_gachaBoxName);
    if (found != m_boxDefinitions.end())
        return &*found;
    // The name goes first, so a crate called "2" wins over the one at place 2. Places count from
    // 0: "2" is otherwise the third crate, while "-1" or a number past the end finds none.
    int index = -1;
    const bool isNumber = base::TryParse(boxName, index);
    const bool isPlace = isNumber && index >= 0 && index < static_cast<int>(m_boxDefinitions.size());
    return isPlace ? &m_boxDefinitions[static_cast<size_t>(index)] : nullptr;
}

const GachaDefinition* GachaDefinitions::FindGachaDefinition(std::string_view name) const
{
    const auto found = std::ranges::find(m_definitions, name, &GachaDefinition::m_gachaName);
    return found != m_definitions.end() ? &*found : nullptr;
}

void GachaDefinitions::OnAfterLoad()
{
    // The crates keep pointers into m_definitions; after a change to that list they must be linked
    // again.
    for (GachaBox& box : m_boxDefinitions)
        box.ProcessLoadedData(m_definitions);
    // Compares each pair once and only logs, so all sets stay; three sets with one index give
    // three messages.
    for (size_t i = 0; i < m_lootBagSets.size(); ++i)
        for (size_t other = i + 1; other < m_lootBagSets.size(); ++other)
            if (m_lootBagSets[i].m_lootBagSetIndex == m_lootBagSets[other].m_lootBagSetIndex)
                engine::Log::Error("2 LootBagSets share the same index: " +
                                   std::to_string(m_lootBagSets[i].m_lootBagSetIndex));
}
