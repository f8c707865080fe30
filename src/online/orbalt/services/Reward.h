#pragma once

#include "core/json/JsonValue.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Brenzo::Orbalt::Services
{

/// Something that the backend gives a player, perhaps for a band of ranks on a board.
class Reward
{
public:
    struct Item
    {
        static Item CreateFromDataTree(const Core::JsonMap& record);
        Core::JsonMap ToDataTree() const;

        int64_t Type = 0;
        int64_t Quantity = 0;
        std::string Data;
    };

    static Reward CreateFromDataTree(const Core::JsonMap& record);
    Core::JsonMap ToDataTree() const;

    void AddItem(const Core::JsonMap& record) { m_items.push_back(Item::CreateFromDataTree(record)); }
    const std::vector<Item>& Items() const { return m_items; }

    std::optional<int32_t> MinRank;
    std::optional<int32_t> MaxRank;
    std::optional<int32_t> Partition;
    std::string GUID;

private:
    std::vector<Item> m_items;
};

} // namespace Brenzo::Orbalt::Services
