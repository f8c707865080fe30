#pragma once

#include "utils/collections/ListUtils.h"

#include <vector>

/// Hands out every item once before any comes again, in random order. T is a reference of some kind.
template <typename T>
class ShuffleBag
{
public:
    /// The same item may be added several times. One added during a cycle joins in the next.
    void AddItem(T item) { m_contents.push_back(std::move(item)); }
    bool Empty() const { return m_contents.empty(); }

    /// How many times each item enters a cycle; less than 1 counts as 1.
    int DuplicateCount() const { return m_duplicateCount; }
    void SetDuplicateCount(int count) { m_duplicateCount = count; }

    /// None when the bag is empty. Draws only when a cycle begins, and never for a single item.
    T GetNextItem()
    {
        if (m_contents.size() < 2)
            return ListUtils::First(m_contents);
        if (m_remainingIndices.empty())
            BeginCycle();
        return m_contents[ListUtils::PopLast(m_remainingIndices)];
    }

private:
    void BeginCycle()
    {
        for (size_t index = 0; index < m_contents.size(); ++index)
            m_remainingIndices.insert(m_remainingIndices.end(), static_cast<size_t>(std::max(m_duplicateCount, 1)),
                                      index);
        ListUtils::Shuffle(m_remainingIndices);
    }

    std::vector<T> m_contents;
    std::vector<size_t> m_remainingIndices; // still to come in this cycle, the next one last
    int m_duplicateCount = 1;
};
