#pragma once

#include "content/GachaItem.h"
#include "core/json/JsonValue.h"
#include "utils/random/WeightedOption.h"

#include <string>
#include <string_view>
#include <vector>

/// Something that a prize crate may give.
class GachaOption : public WeightedOption
{
    ENGINE_RECORD(GachaOption, WeightedOption)

public:
    /// False, and nothing changes, for an item that nobody knows.
    bool LoadFromDictionary(const Brenzo::Core::JsonMap& option);
    bool IsWeapon() const { return m_item <= GachaItem::WEAPON_PART_RARE; }
    /// What it is and how likely, in the player's language, where the weight is a share: "coins 12.50%".
    std::string Description() const;
    /// Whether a list of chances names it first: the likelier one, else by the alphabet.
    bool DisplaySort(const GachaOption& other) const;

    GachaItem m_item = GachaItem::NOTHING;
    int m_minQuantity = 1;
    int m_maxQuantity = -1; // not reached; negative: always the least quantity
    int m_data01 = -1;      // which weapon, companion or ammunition; negative: any
    int m_data02 = -1;      // which type of ammunition
};

/// A table that crates draw from.
class GachaDefinition
{
    ENGINE_RECORD(GachaDefinition)

public:
    static constexpr std::string_view None = "None"; // the name of no table

    void LoadFromDictionary(std::string name, const Brenzo::Core::JsonMap& gacha);
    /// Each kind of item that it holds, once.
    std::vector<GachaItem> GetItemList() const;

    std::string m_gachaName = "Gacha";
    std::vector<GachaOption> m_options;
};
