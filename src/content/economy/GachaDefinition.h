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

    std::string m_gachaName = "Gacha";
    std::vector<GachaOption> m_options;
};
