#pragma once

#include "base/Errors.h"

#include <algorithm>
#include <cstddef>
#include <vector>

/// Makes all of its objects at once, then only hands them out and takes them back: what came back last goes out first.
/// T is how others hold an object: a pointer or a Ref. Subclasses say how objects are made and switched on and off.
template <typename T>
class ObjectPool
{
public:
    static constexpr int Unlimited = -1;

    ObjectPool() = default;
    ObjectPool(const ObjectPool&) = delete;
    ObjectPool& operator=(const ObjectPool&) = delete;
    virtual ~ObjectPool() = default;

    /// Once, before anything is taken. `createNewPrefab` is for pools that copy a template.
    virtual void Initialise(int maxSize, [[maybe_unused]] bool createNewPrefab = true)
    {
        m_poolObjects.assign(static_cast<size_t>(maxSize), T());
        m_isFree.assign(m_poolObjects.size(), false);
        m_freeSlots.reserve(m_poolObjects.size());
        for (int index = 0; index < maxSize; ++index)
        {
            T& object = ObjectIn(index);
            object = InstantiatePoolObject(index);
            if (!object)
                throw base::ArgumentError("Expected Object to be instantiated but got null instead");
            DeactivatePoolObject(index, object);
            AddFree(index);
        }
    }
    virtual void Destroy()
    {
        for (int index = 0; index < Size(); ++index)
            DestroyPoolObject(index, ObjectIn(index));
        m_poolObjects.clear();
        m_isFree.clear();
        m_freeSlots.clear();
    }

    /// None when no object is free or the spawn limit is used up.
    T Allocate()
    {
        if (m_spawnLimit == 0 || !HasFreeObject())
            return {};
        const int index = m_freeSlots.back();
        m_freeSlots.pop_back(); // now: what is switched on may take another, or give one back
        m_isFree[static_cast<size_t>(index)] = false;
        if (m_spawnLimit != Unlimited)
            --m_spawnLimit;
        ActivatePoolObject(index, ObjectIn(index));
        return ObjectIn(index);
    }
    /// Objects of others are ignored; one that is back already is a KeyNotFoundError.
    void Deallocate(const T& object)
    {
        const auto found = std::find(m_poolObjects.begin(), m_poolObjects.end(), object);
        if (!object || found == m_poolObjects.end())
            return;
        const int index = static_cast<int>(found - m_poolObjects.begin());
        if (m_isFree[static_cast<size_t>(index)])
            throw base::KeyNotFoundError("Attempt to return object to Pool but it's entry is marked as already free");
        AddFree(index);
        DeactivatePoolObject(index, *found);
    }

    bool HasFreeObject() const { return !m_freeSlots.empty(); } // whatever the spawn limit says
    int Size() const { return static_cast<int>(m_poolObjects.size()); }

    /// How many more times an object may go out. What comes back does not count.
    int SpawnLimit() const { return m_spawnLimit; }
    void SetSpawnLimit(int limit) { m_spawnLimit = limit; }

protected:
    virtual T InstantiatePoolObject(int index) = 0;
    virtual void DestroyPoolObject([[maybe_unused]] int index, [[maybe_unused]] const T& object) {}
    virtual void ActivatePoolObject([[maybe_unused]] int index, [[maybe_unused]] const T& object) {}
    virtual void DeactivatePoolObject([[maybe_unused]] int index, [[maybe_unused]] const T& object) {}

    T& ObjectIn(int index) { return m_poolObjects[static_cast<size_t>(index)]; }
    /// Only while one is free.
    T& NextObject() { return ObjectIn(m_freeSlots.back()); }

    std::vector<T> m_poolObjects; // by slot, for the whole life of the pool

private:
    void AddFree(int index)
    {
        m_freeSlots.push_back(index);
        m_isFree[static_cast<size_t>(index)] = true;
    }

    std::vector<int> m_freeSlots; // the next to go out last
    std::vector<bool> m_isFree;   // by slot
    int m_spawnLimit = Unlimited;
};
