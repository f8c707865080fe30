#include "online/orbalt/services/Reward.h"

#include "online/orbalt/Helpers.h"

namespace Brenzo::Orbalt::Services
{

using Core::JsonList;
using Core::JsonMap;
using Core::JsonValue;

Reward::Item Reward::Item::CreateFromDataTree(const JsonMap& record)
{
    return {Helpers::TryGetTypedValue<int64_t>(record, "type").value_or(0),
            Helpers::TryGetTypedValue<int64_t>(record, "amount").value_or(0), Helpers::TextOf(record, "data")};
}

JsonMap Reward::Item::ToDataTree() const
{
    return {{"type", Type}, {"amount", Quantity}, {"data", Data}};
}

Reward Reward::CreateFromDataTree(const JsonMap& record)
{
    Reward reward;
    if (const auto* items = Helpers::TryGetTypedValue<JsonList>(record, "items"))
        for (const JsonValue& element : *items)
            if (const auto* item = element.As<JsonMap>())
                reward.AddItem(*item);
    reward.MinRank = Helpers::TryGetNumericValue<int32_t>(record, "lb_min_rank");
    reward.MaxRank = Helpers::TryGetNumericValue<int32_t>(record, "lb_max_rank");
    reward.Partition = Helpers::TryGetNumericValue<int32_t>(record, "lb_partition");
    reward.GUID = Helpers::TextOf(record, "guid");
    return reward;
}

JsonMap Reward::ToDataTree() const
{
    JsonMap record;
    if (MinRank)
        record.Set("lb_min_rank", *MinRank);
    if (MaxRank)
        record.Set("lb_max_rank", *MaxRank);
    if (Partition)
        record.Set("lb_partition", *Partition);
    JsonList items;
    for (const Item& item : m_items)
        items.push_back(item.ToDataTree());
    record.Set("items", std::move(items));
    return record;
}

} // namespace Brenzo::Orbalt::Services
