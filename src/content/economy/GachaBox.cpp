/*
 * Reads a crate from JSON, links its slots to their tables and answers which table a weighted draw
 * picks and how many items are certain. m_slots and m_gachas go together by index, and
 * ProcessLoadedData fills the second from the names in the first. It must therefore run after the
 * slots are loaded or changed and before a table is asked for. The crate only borrows the tables,
 * so their containers must outlive it and must not move them.
 */
#include "content/economy/GachaBox.h"

#include "content/economy/JsonReads.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <limits>
#include <utility>

using engine::TypeBuilder;

void GachaBox::Slot::Describe(TypeBuilder<Slot>& type)
{
    type.Field("gacha", &Slot::gacha).Field("quantity", &Slot::quantity);
}

void GachaBox::Describe(TypeBuilder<GachaBox>& type)
{
    type.Field("m_gachaBoxName", &GachaBox::m_gachaBoxName)
        .Field("m_useSoftCurrencyMultiplier", &GachaBox::m_useSoftCurrencyMultiplier)
        .Field("m_usePartsMultiplier", &GachaBox::m_usePartsMultiplier)
        .Field("m_boxPrefabName", &GachaBox::m_boxPrefabName)
        .Field("m_spriteName", &GachaBox::m_spriteName)
        .Field("m_backgroundType", &GachaBox::m_backgroundType)
        .Field("m_itemStringID", &GachaBox::m_itemStringID)
        .Field("m_doubleUpProduct", &GachaBox::m_doubleUpProduct)
        .Field("m_slots", &GachaBox::m_slots);
}

namespace
{

template <typename Tables>
const GachaDefinition* FindTable(const Tables& tables, std::string_view name)
{
    const auto found = std::ranges::find(tables, name, &GachaDefinition::m_gachaName);
    return found != tables.end() ? &*found : nullptr;
}

// The smallest minimum among the options, since a draw may land on any of them; 0 for an empty
// table.
int LeastQuantity(const GachaDefinition& table)
{
    return table.m_options.empty()
               ? 0
               : std::ranges::min_element(table.m_options, {}, &GachaOption::m_minQuantity)->m_minQuantity;
}

} // namespace

void GachaBox::LoadFromDictionary(std::string name, const Brenzo::Core::JsonMap& box)
{
    m_gachaBoxName = std::move(name);
    m_doubleUpProduct = ReadText(box, "doubleUpProduct", "None");
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        // Keys count from 01, so the first slot reads "gacha01" and "gachaQuantity01".
        const std::string number = "0" + std::to_string(i + 1);
        m_slots[i].gacha = ReadText(box, "gacha" + number, GachaDefinition::None);
        // 5000 draws become 1000, and −7 becomes −1, an unused slot.
        m_slots[i].quantity = std::clamp(ReadInteger(box, "gachaQuantity" + number, -1), -1, MostDraws);
    }
}

void GachaBox::ProcessLoadedData(const std::vector<GachaDefinition>& shipped, const std::deque<GachaDefinition>& remote)
{
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        const GachaDefinition* table = FindTable(remote, m_slots[i].gacha);
        // A remote table hides a shipped one of the same name; a name found in neither leaves
        // null.
        m_gachas[i] = table ? table : FindTable(shipped, m_slots[i].gacha);
    }
}

int GachaBox::TotalStacks() const
{
    int stacks = 0;
    for (const Slot& slot : m_slots)
        stacks += slot.quantity == -1 ? 0 : slot.quantity;
    return stacks;
}

const GachaDefinition* GachaBox::GetWeightedOption() const
{
    int left = RNGUtils::Range(0, TotalStacks());
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        // Each slot takes its draws off the roll, and the one that brings it below zero wins. With
        // draws 3, −1, 2 a roll of 3 goes to 0, stays 0, then −2: the third slot. Unused slots
        // take nothing and so cannot win.
        left -= std::max(m_slots[i].quantity, 0);
        if (left < 0)
            return m_gachas[i];
    }
    // Reached when no slot has draws; this table, like the others, may be null.
    return m_gachas[0];
}

// Adds up draws times the least quantity of each table: 3 draws from a table with minimums 2 and 5
// count 6, and a multiplier of 1.5 makes that 9. Fractions are cut off. The sum is kept in 64
// bits, so that large quantities are clamped at the end instead of overflowing.
int GachaBox::GetMinRewardCount(float partsMultiplier) const
{
    int64_t count = 0;
    for (size_t i = 0; i < m_slots.size(); ++i)
        if (m_slots[i].quantity != -1 && m_gachas[i])
            count += int64_t(LeastQuantity(*m_gachas[i])) * m_slots[i].quantity;
    if (m_usePartsMultiplier)
        count = static_cast<int64_t>(static_cast<float>(count) * partsMultiplier);
    return static_cast<int>(std::clamp<int64_t>(count, 0, std::numeric_limits<int>::max()));
}
