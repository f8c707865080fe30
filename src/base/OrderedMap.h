/*
 * Keeps entries in a vector of slots whose order is the order of iteration, and finds keys by a
 * plain scan while there are few slots or through a hash index once there are more. The index
 * stores slot numbers and not entries, so it can be rebuilt without moving anything. A removal
 * empties a slot and notes it in the free list, and the next insertion fills it, so the other
 * entries stay where they are. Lookups and changes first take a hash, then a place from PlaceOf,
 * and new keys go through Insert. Bulk loading skips all this with Append and needs one Settle
 * before any other use.
 */
#pragma once

#include "base/Errors.h"

#include <algorithm>
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace base
{

/// Spreads every bit of a number over the whole result.
constexpr uint64_t MixBits(uint64_t value)
{
    __extension__ using Wide = unsigned __int128;
    // A product carries low bits only upwards. Folding its high half onto the low one brings them
    // back down, where the index takes its bucket number from.
    const Wide product = static_cast<Wide>(value ^ 0x9E3779B97F4A7C15u) * 0xD6E8FEB86659FD93u;
    return static_cast<uint64_t>(product) ^ static_cast<uint64_t>(product >> 64);
}

/// Finds text keys by any kind of text without making a string first.
struct TextHash
{
    using is_transparent = void;
    size_t operator()(std::string_view text) const
    {
        // Starting with the length keeps apart texts whose last bytes pack into the same number,
        // such as "a" and a zero byte followed by "a".
        uint64_t hash = text.size();
        uint64_t bytes;
        for (; text.size() >= sizeof(bytes); text.remove_prefix(sizeof(bytes)))
        {
            // Copied, because the text may start at any address and a direct read would need an
            // aligned one. A text of 11 characters takes one such step and leaves three for the
            // tail.
            std::memcpy(&bytes, text.data(), sizeof(bytes));
            hash = MixBits(hash ^ bytes);
        }
        bytes = 0;
        // The cast to unsigned matters: a negative char would be widened with ones and overwrite
        // the characters packed before it.
        for (const char c : text)
            bytes = bytes << 8 | static_cast<unsigned char>(c);
        return MixBits(hash ^ bytes);
    }
};

/// A map that remembers the order of insertion: a key set again keeps its place, and a key added after a removal takes
/// the place freed last. Saved and signed texts are written in this order.
template <typename Key, typename Value,
          typename Hash = std::conditional_t<std::is_same_v<Key, std::string>, TextHash, std::hash<Key>>>
class OrderedMap
{
public:
    struct Entry : std::pair<const Key, Value>
    {
        template <typename K = Key, typename V = Value>
        Entry(K&& key, V&& value) : std::pair<const Key, Value>(std::forward<K>(key), std::forward<V>(value))
        {}
        // Has to be declared, since the move constructor below would otherwise delete it.
        Entry(const Entry&) = default;
        /// The constant key moves too: a growing map would copy every one of its keys otherwise.
        Entry(Entry&& other) noexcept
            : std::pair<const Key, Value>(std::move(const_cast<Key&>(other.first)), std::move(other.second))
        {}
    };

    // Walks the slots by index and passes over the empty ones. Since it holds no pointer to an
    // entry, it outlives a growth of the slots, and after the removal of its own entry it can
    // still be advanced, though not read. Clear, by contrast, leaves it with nothing to point at.
    template <bool Const>
    class Iterator
    {
    public:
        using Slots =
            std::conditional_t<Const, const std::vector<std::optional<Entry>>, std::vector<std::optional<Entry>>>;
        using value_type = Entry;
        using difference_type = std::ptrdiff_t;
        using reference = std::conditional_t<Const, const Entry&, Entry&>;
        using pointer = std::conditional_t<Const, const Entry*, Entry*>;
        using iterator_category = std::forward_iterator_tag;

        Iterator() = default;
        Iterator(Slots* slots, size_t index) : m_slots(slots), m_index(index) { SkipFree(); }
        reference operator*() const { return *(*m_slots)[m_index]; }
        pointer operator->() const { return &*(*m_slots)[m_index]; }
        Iterator& operator++()
        {
            ++m_index;
            SkipFree();
            return *this;
        }
        Iterator operator++(int)
        {
            Iterator before = *this;
            ++*this;
            return before;
        }
        // Compares positions alone, so both iterators must belong to the same map.
        bool operator==(const Iterator& other) const { return m_index == other.m_index; }

    private:
        void SkipFree()
        {
            // Stops at the number of slots, which is also the index of end(), so a map whose slots
            // are all empty has begin() equal to end().
            while (m_index < m_slots->size() && !(*m_slots)[m_index])
                ++m_index;
        }
        Slots* m_slots = nullptr;
        size_t m_index = 0;
    };
    using iterator = Iterator<false>;
    using const_iterator = Iterator<true>;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<Entry> entries)
    {
        for (const Entry& entry : entries)
            Set(entry.first, entry.second);
    }
    OrderedMap(const OrderedMap&) = default;
    OrderedMap(OrderedMap&&) noexcept = default;
    OrderedMap& operator=(const OrderedMap& other)
    {
        // Entries have a constant key and cannot be assigned, so the vectors cannot be copied over
        // existing ones. A full copy is built and then moved in, which also leaves this map
        // unchanged if copying throws.
        OrderedMap copy(other);
        return *this = std::move(copy);
    }
    OrderedMap& operator=(OrderedMap&&) noexcept = default;

    // Holds because each empty slot is listed in m_free exactly once.
    size_t size() const { return m_slots.size() - m_free.size(); }
    bool empty() const { return size() == 0; }
    iterator begin() { return iterator(&m_slots, 0); }
    iterator end() { return iterator(&m_slots, m_slots.size()); }
    const_iterator begin() const { return const_iterator(&m_slots, 0); }
    const_iterator end() const { return const_iterator(&m_slots, m_slots.size()); }

    template <typename K>
    bool Contains(const K& key) const
    {
        return Find(key) != nullptr;
    }
    template <typename K>
    Value* Find(const K& key)
    {
        const size_t place = PlaceOf(key, HashIfNeeded(key));
        return place == NoPlace ? nullptr : &m_slots[place]->second;
    }
    template <typename K>
    const Value* Find(const K& key) const
    {
        return const_cast<OrderedMap*>(this)->Find(key);
    }
    /// A missing key is a KeyNotFoundError.
    template <typename K>
    Value& At(const K& key)
    {
        if (Value* value = Find(key))
            return *value;
        throw KeyNotFoundError("The given key was not present in the dictionary.");
    }
    template <typename K>
    const Value& At(const K& key) const
    {
        return const_cast<OrderedMap*>(this)->At(key);
    }

    /// The value under the key, made when missing.
    template <typename K = Key>
    Value& operator[](K&& key)
    {
        // Hashed before the key may be moved into the new entry. The returned reference, like
        // those of Find and At, lasts until the slots grow or the entry is removed.
        const uint32_t hash = HashIfNeeded(key);
        const size_t place = PlaceOf(key, hash);
        return place != NoPlace ? m_slots[place]->second : Insert(std::forward<K>(key), Value(), hash);
    }
    template <typename K = Key>
    void Set(K&& key, Value value)
    {
        const uint32_t hash = HashIfNeeded(key);
        const size_t place = PlaceOf(key, hash);
        if (place != NoPlace)
            m_slots[place]->second = std::move(value);
        else
            Insert(std::forward<K>(key), std::move(value), hash);
    }
    /// A key that is there already is a DuplicateKeyError.
    template <typename K = Key>
    void Add(K&& key, Value value)
    {
        const uint32_t hash = HashIfNeeded(key);
        // Checked before anything changes, so a duplicate leaves the map and the old value as they
        // were.
        if (PlaceOf(key, hash) != NoPlace)
            throw DuplicateKeyError("An item with the same key has already been added.");
        Insert(std::forward<K>(key), std::move(value), hash);
    }
    template <typename K>
    bool Remove(const K& key)
    {
        const size_t place = PlaceOf(key, HashIfNeeded(key));
        if (place == NoPlace)
            return false;
        // The index goes first, because it needs the key that is still in the slot.
        if (!m_index.empty())
            RemoveFromIndex(place);
        // With a, b and c in slots 0 to 2, removing a and then b and adding d and then e puts d
        // into slot 1 and e into slot 0, so the order becomes e, d, c.
        m_free.push_back(static_cast<uint32_t>(place));
        m_slots[place].reset();
        return true;
    }
    void Clear()
    {
        m_slots.clear();
        m_free.clear();
        m_index.clear();
    }
    void Reserve(size_t count) { m_slots.reserve(count); }

    /// For readers of large documents: adds an entry without a look at the others. After the last one, and before
    /// anything else, Settle joins entries of one key: the latest value in the first one's place.
    template <typename K>
    Value& Append(K&& key)
    {
        // Room grows 4, 8, 16 and so on. References handed out earlier become invalid at each of
        // these steps.
        if (m_slots.size() == m_slots.capacity())
            m_slots.reserve(std::max<size_t>(4, 2 * m_slots.size()));
        return m_slots.emplace_back(std::in_place, std::forward<K>(key), Value())->second;
    }
    // Moves the first entry of each key to the front, in order, and gives it the value of later
    // ones. It reads each slot unchecked and fills the index from nothing, so it expects a map
    // filled by Append alone. With the keys a, b, a, c the second a hands its value to slot 0, c
    // moves from slot 3 to slot 2, and three slots remain.
    void Settle()
    {
        // Sized for all slots before duplicates are known, so it is at most half full: 9 slots ask
        // for 18 buckets and get 32.
        if (m_slots.size() > MostWithoutIndex)
            m_index.resize(std::bit_ceil(2 * m_slots.size()));
        size_t count = 0;
        for (size_t place = 0; place < m_slots.size(); ++place)
        {
            Entry& entry = *m_slots[place];
            const uint32_t hash = HashIfNeeded(entry.first);
            // The search ends at `count`, since slots from there on are not settled yet and the
            // scan would find the entry itself.
            const size_t earlier = PlaceOf(entry.first, hash, count);
            if (earlier != NoPlace)
            {
                m_slots[earlier]->second = std::move(entry.second);
                continue;
            }
            // Skipped when the entry is in its place already, because emplace destroys the old
            // content before it reads the new.
            if (count != place)
                m_slots[count].emplace(std::move(entry));
            ++count;
            // `count` has grown by now, so it is the settled place counted from 1, as buckets want
            // it.
            if (!m_index.empty())
                PutIntoIndex({hash, static_cast<uint32_t>(count)});
        }
        m_slots.resize(count);
    }

private:
    static constexpr size_t NoPlace = ~size_t();
    static constexpr size_t MostWithoutIndex = 8; // comparing so few keys is quicker than hashing one

    /// Open addressing with linear probing; `place` counts from 1, 0 is a free bucket.
    struct Bucket
    {
        // Kept so that a bucket can be moved without hashing its key again, and so that most
        // unequal keys are told apart without comparing them.
        uint32_t hash = 0;
        uint32_t place = 0;
    };

    /// Mixed, since the standard hash of a number is the number.
    template <typename K>
    static uint32_t HashOf(const K& key)
    {
        return static_cast<uint32_t>(MixBits(Hash()(key)));
    }
    // The mask wraps the last bucket round to the first, which works only because the size is a
    // power of two.
    size_t NextBucket(size_t bucket) const { return (bucket + 1) & (m_index.size() - 1); }
    size_t HomeBucket(uint32_t hash) const { return hash & (m_index.size() - 1); }

    template <typename K>
    uint32_t HashIfNeeded(const K& key) const
    {
        // The 0 is never looked at: without an index PlaceOf scans the slots, and Insert either
        // needs no hash or has MakeIndex compute them all.
        return m_index.empty() ? 0 : HashOf(key);
    }

    template <typename K>
    size_t PlaceOf(const K& key, uint32_t hash) const
    {
        return PlaceOf(key, hash, m_slots.size());
    }
    template <typename K>
    size_t PlaceOf(const K& key, uint32_t hash, size_t end) const
    {
        // `end` limits this scan only. Searches through the index see whatever has been put into
        // it.
        if (m_index.empty())
        {
            for (size_t place = 0; place < end; ++place)
                if (m_slots[place] && m_slots[place]->first == key)
                    return place;
            return NoPlace;
        }
        // A free bucket ends the search, and there is always one because at most half of them are
        // taken. Slots need no check for being empty here, since Remove takes their buckets out.
        for (size_t bucket = HomeBucket(hash); m_index[bucket].place != 0; bucket = NextBucket(bucket))
            if (m_index[bucket].hash == hash && m_slots[m_index[bucket].place - 1]->first == key)
                return m_index[bucket].place - 1;
        return NoPlace;
    }

    // The key must be missing and `hash` must come from HashIfNeeded with the index as it is now.
    // A second entry for a key would be hidden behind the first.
    template <typename K>
    Value& Insert(K&& key, Value&& value, uint32_t hash)
    {
        size_t place = m_slots.size();
        if (m_free.empty())
        {
            if (m_slots.size() == m_slots.capacity())
                m_slots.reserve(std::max<size_t>(4, 2 * m_slots.size()));
            m_slots.emplace_back(std::in_place, std::forward<K>(key), std::move(value));
        }
        else
        {
            place = m_free.back();
            m_free.pop_back();
            // Constructed in place, since an entry's constant key rules out assignment.
            m_slots[place].emplace(std::forward<K>(key), std::move(value));
        }
        // Slots are counted here and not entries, so the ninth slot brings the index. MakeIndex
        // then also takes in the entry just added.
        if (!m_index.empty())
            AddToIndex({hash, static_cast<uint32_t>(place + 1)});
        else if (m_slots.size() > MostWithoutIndex)
            MakeIndex();
        return m_slots[place]->second;
    }

    void MakeIndex()
    {
        m_index.resize(4 * MostWithoutIndex);
        for (size_t place = 0; place < m_slots.size(); ++place)
            if (m_slots[place])
                PutIntoIndex({HashOf(m_slots[place]->first), static_cast<uint32_t>(place + 1)});
    }

    void AddToIndex(Bucket added)
    {
        // The slot for the new entry is counted already. One doubling is enough, as slots are
        // added one at a time: the 17th turns 32 buckets into 64.
        if (m_index.size() < 2 * m_slots.size())
        {
            std::vector<Bucket> before(2 * m_index.size());
            before.swap(m_index);
            // Buckets must be placed anew, because the larger mask gives many of them another
            // home.
            for (const Bucket& bucket : before)
                if (bucket.place != 0)
                    PutIntoIndex(bucket);
        }
        PutIntoIndex(added);
    }

    void PutIntoIndex(Bucket entry)
    {
        size_t bucket = HomeBucket(entry.hash);
        while (m_index[bucket].place != 0)
            bucket = NextBucket(bucket);
        m_index[bucket] = entry;
    }

    /// Moves later entries of the same run back into the gap, so that no search ends there too early.
    void RemoveFromIndex(size_t place)
    {
        size_t gap = HomeBucket(HashOf(m_slots[place]->first));
        // Looks for the slot number and not the key. The loop ends only because the entry is sure
        // to be in the index.
        while (m_index[gap].place != place + 1)
            gap = NextBucket(gap);
        for (size_t next = NextBucket(gap); m_index[next].place != 0; next = NextBucket(next))
        {
            const size_t mask = m_index.size() - 1;
            const size_t home = HomeBucket(m_index[next].hash);
            // An entry may fill the gap only if its home is not after the gap on the way to it.
            // The mask makes both distances right across the end: with 32 buckets, gap 31 and an
            // entry in bucket 0 with home 30, they are 2 and 1, so it moves.
            if (((next - home) & mask) >= ((next - gap) & mask))
            {
                m_index[gap] = m_index[next];
                // The bucket just emptied is the new gap, and the rest of the run is checked
                // against it.
                gap = next;
            }
        }
        m_index[gap] = Bucket();
    }

    // Empty slots stay until they are filled again, or until Clear, so a place remains valid as
    // long as its entry lives.
    std::vector<std::optional<Entry>> m_slots;
    std::vector<uint32_t> m_free; // the place freed last is taken first
    std::vector<Bucket> m_index;  // none while there are few entries; its size is a power of two
};

} // namespace base
