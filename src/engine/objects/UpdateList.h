#pragma once

#include "engine/objects/Component.h"

#include <cstdint>
#include <vector>

namespace engine
{

/// The components that one step of the frame calls, by execution order, then age. It may change while it is walked:
/// what is removed is not called any more, what is added waits for the next walk.
class UpdateList
{
public:
    void Add(Component& component, uint64_t order);
    void Remove(uint64_t order);
    void Clear();

    template <typename Call>
    void Run(Call&& call)
    {
        Merge();
        // By index: a call may remove entries, but never moves them.
        for (size_t i = 0; i < m_entries.size(); ++i)
            if (Component* component = m_entries[i].component)
                call(*component);
    }

    /// Calls what was added since that walk began, and still waits.
    template <typename Call>
    void RunAdded(Call&& call)
    {
        const size_t count = m_added.size(); // what these bring waits in any case
        for (size_t i = 0; i < count; ++i)
            if (Component* component = m_added[i].component)
                call(*component);
    }

private:
    struct Entry
    {
        uint64_t order;
        Component* component; // none once removed
    };
    static Entry* FindIn(std::vector<Entry>& entries, uint64_t order);
    void Merge();

    std::vector<Entry> m_entries; // by order
    std::vector<Entry> m_added;   // since the last walk, in order of addition
    bool m_addedInOrder = true;
    size_t m_holes = 0;
};

} // namespace engine
