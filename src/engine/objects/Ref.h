#pragma once

#include <cstddef>
#include <cstdint>
#include <type_traits>

namespace engine
{

class Object;

/// Where a reference finds its target: one slot for each living object, used again under a new generation.
struct ObjectSlot
{
    Object* object = nullptr;
    uint32_t generation = 0;
    uint32_t nextFree = 0;
};

/// The bits of a reference, whatever its type: slot, generation, and how far into the object the named type lies.
struct ObjectHandle
{
    static constexpr uint32_t SlotBits = 22;
    static constexpr uint32_t GenerationBits = 26;

    uint64_t slot : SlotBits = 0;
    uint64_t generation : GenerationBits = 0;
    uint64_t offset : 16 = 0; // bytes

    uint64_t Bits() const { return slot | uint64_t(generation) << SlotBits | uint64_t(offset) << 48; }
};

// Room for all slots. As an array of ObjectSlot it would take the compiler seconds to write out its millions of zeros.
extern unsigned char g_objectSlots[];

inline ObjectSlot& SlotAt(uint64_t index)
{
    return reinterpret_cast<ObjectSlot*>(g_objectSlots)[index];
}

ObjectHandle HandleOf(const Object* object, const void* part);
[[noreturn]] void ThrowMissingReference();
/// The object that a plain interface is a part of.
template <typename T>
const Object* ObjectOfInterface(T* part);

/// A checked reference: it reads as empty from the moment its target is destroyed. `T` may be a plain interface, and
/// only forward-declared where the reference is just held.
template <typename T>
class Ref
{
public:
    constexpr Ref() = default;
    constexpr Ref(std::nullptr_t) {}
    Ref(T* object)
    {
        if (!object)
            return;
        if constexpr (std::is_base_of_v<Object, std::remove_cv_t<T>>)
            m_handle = HandleOf(static_cast<const Object*>(object), object);
        else
            m_handle = HandleOf(ObjectOfInterface(object), object);
    }
    template <typename U>
        requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.get()))
    {}

    T* get() const
    {
        const ObjectSlot& slot = SlotAt(m_handle.slot);
        if (slot.generation != m_handle.generation || !slot.object)
            return nullptr;
        return reinterpret_cast<T*>(reinterpret_cast<char*>(slot.object) + m_handle.offset);
    }
    T* operator->() const
    {
        if (T* object = get()) [[likely]]
            return object;
        ThrowMissingReference();
    }
    T& operator*() const { return *operator->(); }
    explicit operator bool() const { return get() != nullptr; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return a.get() == nullptr; }

    /// Tells references apart even after their targets are gone.
    uint64_t Bits() const { return m_handle.Bits(); }

private:
    ObjectHandle m_handle;
};

static_assert(sizeof(Ref<Object>) == 8 && std::is_trivially_copyable_v<Ref<Object>>);

} // namespace engine
