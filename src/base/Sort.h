#pragma once

#include <algorithm>
#include <cstddef>
#include <iterator>
#include <utility>
#include <vector>

namespace base
{

/// Stable merge sort. Several of the game's comparisons are no strict order, which std::sort answers with a crash;
/// this one always ends, with every element present.
template <typename T, typename Less>
void StableSort(std::vector<T>& items, Less less)
{
    std::vector<T> merged;
    merged.reserve(items.size());
    for (size_t width = 1; width < items.size(); width *= 2)
    {
        merged.clear();
        for (size_t start = 0; start < items.size(); start += 2 * width)
        {
            const size_t middle = std::min(start + width, items.size());
            const size_t end = std::min(start + 2 * width, items.size());
            size_t left = start, right = middle;
            while (left < middle && right < end)
                merged.push_back(std::move(less(items[right], items[left]) ? items[right++] : items[left++]));
            std::move(items.begin() + left, items.begin() + middle, std::back_inserter(merged));
            std::move(items.begin() + right, items.begin() + end, std::back_inserter(merged));
        }
        items.swap(merged);
    }
}

template <typename T>
void StableSort(std::vector<T>& items)
{
    StableSort(items, [](const T& a, const T& b) { return a < b; });
}

} // namespace base
