/*
 * Registers the fields of loot bag sets and draw orders, and makes sure after loading that a draw
 * order is usable. OnAfterLoad relies on CheckValidIndices, which also logs the reason for a
 * refusal.
 */
#include "content/economy/LootBags.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::TypeBuilder;

void LootBagSet::Describe(TypeBuilder<LootBagSet>& type)
{
    type.Field("m_lootBagSetIndex", &LootBagSet::m_lootBagSetIndex)
        .Field("m_gachaBoxName", &LootBagSet::m_gachaBoxName)
        .Field("m_numShuffleBagEntries", &LootBagSet::m_numShuffleBagEntries);
}

void LootBagDrawOrder::Describe(TypeBuilder<LootBagDrawOrder>& type)
{
    type.Field("m_drawOrder", &LootBagDrawOrder::m_drawOrder)
        .Field("m_numShuffleBagEntries", &LootBagDrawOrder::m_numShuffleBagEntries);
}

bool LootBagDrawOrder::CheckValidIndices() const
{
    if (std::ranges::any_of(m_drawOrder, [](int item) { return item < 1 || item > 3; }))
    {
        engine::Log::Error("LootBagDrawOrder entry found with invalid index, must be 1, 2 and 3. Check your "
                           "GachaDefinitions data");
        return false;
    }
    // With the range checked above, three different values must be 1, 2 and 3 in some order; {1,
    // 1, 3} fails here.
    if (m_drawOrder[0] == m_drawOrder[1] || m_drawOrder[0] == m_drawOrder[2] || m_drawOrder[1] == m_drawOrder[2])
    {
        engine::Log::Error(
            "LootBagDrawOrder must have 1 selection each of 1, 2 and 3. Check your GachaDefinitions data");
        return false;
    }
    return true;
}

void LootBagDrawOrder::OnAfterLoad()
{
    // The order is replaced as a whole, not mended: {1, 1, 3} becomes {3, 2, 1}.
    if (!CheckValidIndices())
        m_drawOrder = {3, 2, 1};
}
