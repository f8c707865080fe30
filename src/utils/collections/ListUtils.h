#pragma once

#include "utils/random/RNGUtils.h"

#include <algorithm>
#include <concepts>
#include <memory>
#include <ranges>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

/// What the whole game does with lists. "Fast" operations do not keep the order: the last item moves into the gap, so
/// their cost does not depend on the length. An empty list gives the default value: none, 0.
namespace ListUtils
{

template <typename List>
using ItemOf = std::ranges::range_value_t<List>;

template <typename List>
int CountOf(const List& list)
{
    return static_cast<int>(std::ranges::size(list));
}

// Random choice. An empty list makes no draw.

/// One draw among the items from `startIndex` on.
template <typename List>
ItemOf<List> RandomItem(const List& list, int startIndex = 0)
{
    if (startIndex >= CountOf(list))
        return {};
    return list[static_cast<size_t>(RNGUtils::Range(startIndex, CountOf(list)))];
}

/// From the end, each item changes places with one drawn from it and those before: a list of n items makes n − 1 draws.
template <typename List>
void Shuffle(List&& list)
{
    for (int count = CountOf(list); count > 1; --count)
    {
        using std::swap;
        swap(list[static_cast<size_t>(RNGUtils::Next(count))], list[static_cast<size_t>(count - 1)]);
    }
}

// Adding and removing

template <typename T>
void FastErase(std::vector<T>& list, int index)
{
    list[static_cast<size_t>(index)] = std::move(list.back());
    list.pop_back();
}

/// The first that equals the item; nothing when there is none.
template <typename T>
    requires(!std::integral<T>) // a number is an index
void FastErase(std::vector<T>& list, const std::type_identity_t<T>& item)
{
    const auto found = std::ranges::find(list, item);
    if (found != list.end())
        FastErase(list, static_cast<int>(found - list.begin()));
}

/// Nothing when there is no such index.
template <typename T>
void FastEraseAt(std::vector<T>& list, int index)
{
    if (index >= 0 && index < CountOf(list))
        FastErase(list, index);
}

template <typename T>
T RandomAndRemove(std::vector<T>& list)
{
    if (list.empty())
        return {};
    const int index = RNGUtils::Range(0, CountOf(list));
    T item = std::move(list[static_cast<size_t>(index)]);
    FastErase(list, index);
    return item;
}

/// The list must not be empty.
template <typename T>
T PopLast(std::vector<T>& list)
{
    T item = std::move(list.back());
    list.pop_back();
    return item;
}

template <typename List>
ItemOf<List> First(const List& list)
{
    return std::ranges::empty(list) ? ItemOf<List>() : list[0];
}

template <typename List>
ItemOf<List> Last(const List& list)
{
    return std::ranges::empty(list) ? ItemOf<List>() : list[std::ranges::size(list) - 1];
}

template <typename T>
void AddIfNotExist(std::vector<T>& list, std::type_identity_t<T> item)
{
    if (std::ranges::find(list, item) == list.end())
        list.push_back(std::move(item));
}

/// Removes all items that the other list holds.
template <typename T, typename Exclusions>
void Exclude(std::vector<T>& list, const Exclusions& exclusionList)
{
    std::erase_if(
        list, [&](const T& item) { return std::ranges::find(exclusionList, item) != std::ranges::end(exclusionList); });
}

template <typename T, typename Exclusions>
void FastExclude(std::vector<T>& list, const Exclusions& exclusionList)
{
    for (int index = 0; index < CountOf(list);)
        if (std::ranges::find(exclusionList, list[static_cast<size_t>(index)]) != std::ranges::end(exclusionList))
            FastErase(list, index);
        else
            ++index;
}

/// Walks a list from its end and drops items on the way. The list is cut to the kept ones at the end of the scope.
///
///     ListUtils::FastRemoveScope scope(loads);
///     while (Load* load = scope.GetNext())
///         if (load->Ended())
///             scope.RemoveCurrent();
template <typename T>
class FastRemoveScope
{
public:
    explicit FastRemoveScope(std::vector<T>& list) : m_list(list), m_index(list.size()), m_finalCount(list.size()) {}
    FastRemoveScope(const FastRemoveScope&) = delete;
    FastRemoveScope& operator=(const FastRemoveScope&) = delete;
    ~FastRemoveScope() { m_list.erase(m_list.begin() + static_cast<std::ptrdiff_t>(m_finalCount), m_list.end()); }

    /// None when the front has been passed.
    T* GetNext() { return m_index == 0 ? nullptr : &m_list[--m_index]; }
    /// The item taken last. What moves into its place has been visited.
    void RemoveCurrent() { std::swap(m_list[m_index], m_list[--m_finalCount]); }

private:
    std::vector<T>& m_list;
    size_t m_index;
    size_t m_finalCount;
};

/// Asks once for each item, from the last to the first.
template <typename T, typename Predicate>
void FastRemoveAll(std::vector<T>& list, Predicate match)
{
    FastRemoveScope scope(list);
    while (T* item = scope.GetNext())
        if (match(std::as_const(*item)))
            scope.RemoveCurrent();
}

// Order and size

/// Stable, and quick for lists that are nearly in order. `comparison` gives more than 0 when its first argument belongs
/// behind the second.
template <typename List, typename Comparison>
void InsertionSort(List&& list, Comparison comparison)
{
    for (size_t i = 1; i < std::ranges::size(list); ++i)
    {
        auto item = std::move(list[i]);
        size_t place = i;
        for (; place > 0 && comparison(std::as_const(list[place - 1]), std::as_const(item)) > 0; --place)
            list[place] = std::move(list[place - 1]);
        list[place] = std::move(item);
    }
}

/// What is added is new: lists of smart pointers get new objects, never none.
template <typename T>
void Resize(std::vector<T>& list, int targetSize)
{
    const auto size = static_cast<size_t>(std::max(targetSize, 0));
    if constexpr (requires { T(new typename T::element_type()); })
    {
        list.resize(std::min(size, list.size()));
        while (list.size() < size)
            list.emplace_back(new typename T::element_type());
    }
    else
        list.resize(size);
}

/// Leaves new items as the memory holds them: for lists that are written anew all the time, such as vertices.
template <typename T>
    requires std::is_trivially_copyable_v<T>
struct LeftAsIs : std::allocator<T>
{
    template <typename U>
    struct rebind
    {
        using other = LeftAsIs<U>;
    };
    void construct(T*) noexcept {}
    template <typename... Arguments>
    void construct(T* at, Arguments&&... arguments)
    {
        std::construct_at(at, std::forward<Arguments>(arguments)...);
    }
};
template <typename T>
using RawList = std::vector<T, LeftAsIs<T>>;

template <typename List>
void EnsureCapacity(List& list, int minCapacity)
{
    const auto needed = static_cast<size_t>(std::max(minCapacity, 0));
    if (list.capacity() < needed)
        list.reserve(std::max({2 * list.capacity(), size_t(4), needed}));
}

/// Neither makes, clears nor copies items.
template <typename T>
void FastResize(RawList<T>& list, int size)
{
    EnsureCapacity(list, size);
    list.resize(static_cast<size_t>(size));
}

/// To write items in place.
template <typename T>
std::span<T> GetBackingArray(RawList<T>& list)
{
    return list;
}

// Lists of scene objects and components

/// Switches the objects, or those that carry the components. Missing and destroyed ones are skipped.
template <typename List>
void SetActive(const List& list, bool active)
{
    for (size_t i = 0; i < std::ranges::size(list); ++i) // callbacks may change the list
        if (auto item = list[i])
        {
            if constexpr (requires { item->GetObject(); })
                item->GetObject()->SetActive(active);
            else
                item->SetActive(active);
        }
}

/// The same items as references to their base.
template <typename Base, typename List>
std::vector<Base> CastDownToArray(const List& list)
{
    return std::vector<Base>(std::ranges::begin(list), std::ranges::end(list));
}

} // namespace ListUtils
