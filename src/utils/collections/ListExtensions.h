#pragma once

#include "base/Errors.h"
#include "utils/collections/ListUtils.h"

#include <algorithm>
#include <vector>

/// More that the game does with lists; see also ListUtils.
namespace ExtensionMethods
{

using ListUtils::Shuffle;

/// For lists that may be missing, such as those found by key.
template <typename List>
bool EmptyOrNull(const List* list)
{
    return !list || list->empty();
}

/// The last item; the default when there is none.
template <typename List>
auto Back(const List& list)
{
    return ListUtils::Last(list);
}

/// Takes the last item off the list; the default when there is none.
template <typename T>
T Pop(std::vector<T>& list)
{
    return list.empty() ? T() : ListUtils::PopLast(list);
}

/// Any item, by one draw. An empty list is an OutOfRangeError; ListUtils::RandomItem gives the default.
template <typename List>
auto GetRandomItem(const List& list)
{
    const int index = RNGUtils::Range(0, ListUtils::CountOf(list));
    if (index >= ListUtils::CountOf(list))
        throw base::OutOfRangeError("An item was drawn from an empty list.");
    return ListUtils::ItemOf<List>(list[static_cast<size_t>(index)]);
}

/// Appends the item so many times; 0 and less append nothing.
template <typename T>
void Add(std::vector<T>& list, const std::type_identity_t<T>& item, int count)
{
    list.insert(list.end(), static_cast<size_t>(std::max(count, 0)), item);
}

/// Grows by copies of the last item, or of a new one.
template <typename T>
void ResizeValueTypeList(std::vector<T>& list, int newSize)
{
    list.resize(static_cast<size_t>(std::max(newSize, 0)), ListUtils::Last(list));
}

/// The same for a list of smart pointers: each new one gets an object of its own.
template <typename Pointer>
void ResizeCloneableItemList(std::vector<Pointer>& list, int newSize)
{
    using Item = typename Pointer::element_type;
    const Item original = list.empty() ? Item() : *list.back();
    const auto size = static_cast<size_t>(std::max(newSize, 0));
    list.resize(std::min(size, list.size()));
    while (list.size() < size)
        list.emplace_back(new Item(original));
}

} // namespace ExtensionMethods
