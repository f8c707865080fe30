#pragma once

#include "base/Errors.h"
#include "base/OrderedMap.h"

#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <limits>
#include <optional>
#include <ranges>
#include <type_traits>
#include <utility>
#include <vector>

/// Questions to anything that a `for` can go through: lists, maps, and the sequences of Sequences.h. Each walks it once
/// and no further than needed. Items come back as copies, since lists hold references or small records; "or default"
/// stands for none or 0.
///
///     Any(zombies, [](const Ref<ZombieBehaviour>& zombie) { return zombie->IsDead(); })
///     FirstOrDefault(weapons | Where(&WeaponDefinition::IsMounted))
namespace ExtensionMethods
{

template <typename Range>
using ItemOf = std::remove_cvref_t<decltype(*std::begin(std::declval<Range&>()))>;

struct Everything
{
    constexpr bool operator()(const auto&) const { return true; }
};

// Is there one, how many are there

template <typename Range, typename Predicate = Everything>
bool Any(Range&& range, Predicate predicate = {})
{
    for (auto&& item : range)
        if (std::invoke(predicate, item))
            return true;
    return false;
}

/// True when there are no items.
template <typename Range, typename Predicate>
bool All(Range&& range, Predicate predicate)
{
    return !Any(range, [&](auto&& item) { return !std::invoke(predicate, item); });
}

template <typename Range, typename Item>
    requires std::equality_comparable_with<ItemOf<Range>, Item>
bool Contains(Range&& range, const Item& wanted)
{
    return Any(range, [&](auto&& item) { return item == wanted; });
}

/// `equals` gets the item of the range first.
template <typename Range, typename Item, typename Equals>
bool Contains(Range&& range, const Item& wanted, Equals equals)
{
    return Any(range, [&](auto&& item) { return equals(item, wanted); });
}

template <typename Range, typename Predicate = Everything>
int64_t LongCount(Range&& range, Predicate predicate = {})
{
    int64_t count = 0;
    for (auto&& item : range)
        count += std::invoke(predicate, item) ? 1 : 0;
    return count;
}

template <typename Range, typename Predicate = Everything>
int Count(Range&& range, Predicate predicate = {})
{
    return static_cast<int>(LongCount(range, predicate));
}

// Numbers that a selector takes from the items

/// Wraps around on overflow.
template <typename Range, typename Selector>
int Sum(Range&& range, Selector selector)
{
    uint32_t sum = 0;
    for (auto&& item : range)
        sum += static_cast<uint32_t>(std::invoke(selector, item));
    return static_cast<int>(sum);
}

/// The largest number there is when there are no items.
template <typename Range, typename Selector>
int Min(Range&& range, Selector selector)
{
    int smallest = std::numeric_limits<int>::max();
    for (auto&& item : range)
        smallest = std::min<int>(smallest, std::invoke(selector, item));
    return smallest;
}

/// The smallest number there is when there are no items.
template <typename Range, typename Selector>
int Max(Range&& range, Selector selector)
{
    int largest = std::numeric_limits<int>::min();
    for (auto&& item : range)
        largest = std::max<int>(largest, std::invoke(selector, item));
    return largest;
}

/// Joins the items from the first on: fold(fold(a, b), c). A single one is the result, and the default when there is
/// none: texts joined by commas come out right in every case.
template <typename Range, typename Fold>
ItemOf<Range> Aggregate(Range&& range, Fold fold)
{
    std::optional<ItemOf<Range>> result;
    for (auto&& item : range)
        if (result)
            result = fold(std::move(*result), item);
        else
            result = item;
    return result ? std::move(*result) : ItemOf<Range>();
}

// One item. Where there is none, those without "OrDefault" raise an InvalidOperationError.

template <typename Item>
Item Required(std::optional<Item> item)
{
    if (!item)
        throw base::InvalidOperationError("There is no such item, or more than one.");
    return std::move(*item);
}

template <typename Range, typename Predicate>
std::optional<ItemOf<Range>> FindFirst(Range& range, Predicate& predicate)
{
    for (auto&& item : range)
        if (std::invoke(predicate, item))
            return item;
    return std::nullopt;
}

template <typename Range, typename Predicate>
std::optional<ItemOf<Range>> FindLast(Range& range, Predicate& predicate)
{
    std::optional<ItemOf<Range>> last;
    for (auto&& item : range)
        if (std::invoke(predicate, item))
            last = item;
    return last;
}

/// None when there are several; the walk ends at the second.
template <typename Range, typename Predicate>
std::optional<ItemOf<Range>> FindSingle(Range& range, Predicate& predicate)
{
    std::optional<ItemOf<Range>> single;
    for (auto&& item : range)
        if (std::invoke(predicate, item))
        {
            if (single)
                return std::nullopt;
            single = item;
        }
    return single;
}

template <typename Range, typename Predicate = Everything>
ItemOf<Range> First(Range&& range, Predicate predicate = {})
{
    return Required(FindFirst(range, predicate));
}

template <typename Range, typename Predicate = Everything>
ItemOf<Range> FirstOrDefault(Range&& range, Predicate predicate = {})
{
    return FindFirst(range, predicate).value_or(ItemOf<Range>());
}

template <typename Range, typename Predicate = Everything>
ItemOf<Range> Last(Range&& range, Predicate predicate = {})
{
    return Required(FindLast(range, predicate));
}

template <typename Range, typename Predicate = Everything>
ItemOf<Range> LastOrDefault(Range&& range, Predicate predicate = {})
{
    return FindLast(range, predicate).value_or(ItemOf<Range>());
}

/// Several are as wrong as none.
template <typename Range, typename Predicate>
ItemOf<Range> Single(Range&& range, Predicate predicate)
{
    return Required(FindSingle(range, predicate));
}

template <typename Range, typename Predicate>
ItemOf<Range> SingleOrDefault(Range&& range, Predicate predicate)
{
    return FindSingle(range, predicate).value_or(ItemOf<Range>());
}

/// A position outside the range is an OutOfRangeError.
template <typename Range>
ItemOf<Range> ElementAt(Range&& range, int position)
{
    for (auto&& item : range)
        if (position-- == 0)
            return item;
    throw base::OutOfRangeError("There are not that many items.");
}

// Copies

template <typename Range>
std::vector<ItemOf<Range>> ToList(Range&& range)
{
    std::vector<ItemOf<Range>> list;
    if constexpr (std::ranges::sized_range<Range>)
        list.reserve(std::ranges::size(range));
    for (auto&& item : range)
        list.push_back(std::forward<decltype(item)>(item));
    return list;
}

/// The same as ToList, for what keeps its length.
template <typename Range>
std::vector<ItemOf<Range>> ToArray(Range&& range)
{
    std::vector<ItemOf<Range>> array = ToList(range);
    array.shrink_to_fit();
    return array;
}

/// Two items with the same key are a DuplicateKeyError.
template <typename Range, typename KeySelector>
auto ToDictionary(Range&& range, KeySelector keySelector)
{
    using Key = std::remove_cvref_t<std::invoke_result_t<KeySelector&, ItemOf<Range>&>>;
    base::OrderedMap<Key, ItemOf<Range>> dictionary;
    if constexpr (std::ranges::sized_range<Range>)
        dictionary.Reserve(std::ranges::size(range));
    for (auto&& item : range)
        dictionary.Add(std::invoke(keySelector, item), item);
    return dictionary;
}

} // namespace ExtensionMethods
