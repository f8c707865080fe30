#pragma once

#include "base/Errors.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cstdint>
#include <vector>

namespace Brenzo::Core::Collections
{

/// One run of keys without a gap.
struct StaticCompactArraySpan
{
    ENGINE_RECORD(StaticCompactArraySpan)

    int32_t Start = 0;
    int32_t Count = 0;
    int32_t BufferIndex = 0; // where the item of the first key lies
};

/// A table from numbers to items that is built once and then only read, for keys in long runs with gaps between them:
/// gaps take no space, and a search goes over the runs.
template <typename T>
class StaticCompactGapArray
{
    ENGINE_RECORD(StaticCompactGapArray)

public:
    /// Collects the items and puts them into the table, in place of all earlier ones, when it ends.
    class PopulatorScope
    {
    public:
        explicit PopulatorScope(StaticCompactGapArray& array) : m_staticCompactGapArray(array) {}
        PopulatorScope(const PopulatorScope&) = delete;
        PopulatorScope& operator=(const PopulatorScope&) = delete;
        ~PopulatorScope()
        {
            m_staticCompactGapArray.m_arraySpans = std::move(m_tmpCompactArraySpans);
            m_staticCompactGapArray.m_array = std::move(m_tmpItemList);
        }

        /// Keys come in ascending order, each once.
        void AddItem(int32_t index, T item)
        {
            if (!m_tmpCompactArraySpans.empty() && index == m_validIndexStart)
                ++m_tmpCompactArraySpans.back().Count;
            else
                m_tmpCompactArraySpans.push_back({index, 1, static_cast<int32_t>(m_tmpItemList.size())});
            m_tmpItemList.push_back(std::move(item));
            m_validIndexStart = index + 1;
        }

    private:
        StaticCompactGapArray& m_staticCompactGapArray;
        std::vector<StaticCompactArraySpan> m_tmpCompactArraySpans;
        std::vector<T> m_tmpItemList;
        int32_t m_validIndexStart = 0; // the key that would go on with the last run
    };
    PopulatorScope GetPopulatorScope() { return PopulatorScope(*this); }

    /// A key in a gap is an OutOfRangeError.
    const T& operator[](int32_t key) const
    {
        if (const T* item = Find(key))
            return *item;
        throw base::OutOfRangeError("Index was outside the bounds of the array.");
    }
    /// A key in a gap gives the default item.
    bool TryGetValue(int32_t key, T& item) const
    {
        const T* found = Find(key);
        item = found ? *found : T();
        return found != nullptr;
    }

private:
    const T* Find(int32_t key) const
    {
        const auto next = std::ranges::upper_bound(m_arraySpans, key, {}, &StaticCompactArraySpan::Start);
        if (next == m_arraySpans.begin())
            return nullptr;
        const StaticCompactArraySpan& span = *(next - 1);
        return key - span.Start < span.Count ? &m_array[key - span.Start + span.BufferIndex] : nullptr;
    }

    std::vector<StaticCompactArraySpan> m_arraySpans; // by their starts
    std::vector<T> m_array;
};

inline void StaticCompactArraySpan::Describe(engine::TypeBuilder<StaticCompactArraySpan>& type)
{
    type.Field("Start", &StaticCompactArraySpan::Start)
        .Field("Count", &StaticCompactArraySpan::Count)
        .Field("BufferIndex", &StaticCompactArraySpan::BufferIndex);
}

template <typename T>
void StaticCompactGapArray<T>::Describe(engine::TypeBuilder<StaticCompactGapArray>& type)
{
    type.Field("m_arraySpans", &StaticCompactGapArray::m_arraySpans).Field("m_array", &StaticCompactGapArray::m_array);
}

} // namespace Brenzo::Core::Collections
