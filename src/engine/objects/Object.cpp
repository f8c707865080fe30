/*
 * Keeps the table of slots through which references find living objects, and the graveyard that
 * holds dead ones until their memory may go. A constructor takes a slot. Burying gives it back
 * under a new generation, so old handles stop matching at once, while the memory waits for a sweep
 * that finds no pins. Free slots form a queue threaded through nextFree.
 */
#include "engine/objects/Object.h"

#include "base/Errors.h"
#include "engine/objects/EveryObject.h"

#include <vector>

namespace engine
{

alignas(ObjectSlot) unsigned char g_objectSlots[sizeof(ObjectSlot) << ObjectHandle::SlotBits];

namespace
{

// Slots are used again in the order they were freed, and rest for a while before: it keeps generations from running
// out.
constexpr uint32_t RestingSlots = 1u << 16;
uint32_t g_firstFree = 0;
uint32_t g_lastFree = 0;
uint32_t g_freeCount = 0;
uint32_t g_slotCount = 1; // slot 0 stands for "none"
int32_t g_lastInstanceId = 0;
std::vector<Object*>& Graves()
{
    static std::vector<Object*> graves;
    return graves;
}

uint32_t TakeSlot()
{
    // Hands out fresh slots until 65536 are resting, then the one freed longest ago. Once all
    // 4194303 usable slots have been handed out, even a short queue is drawn on.
    if (g_freeCount < RestingSlots && g_slotCount < 1u << ObjectHandle::SlotBits)
        return g_slotCount++;
    if (!g_firstFree)
        throw base::InvalidOperationError("Too many objects are alive.");
    const uint32_t slot = g_firstFree;
    g_firstFree = SlotAt(slot).nextFree;
    if (!g_firstFree)
        g_lastFree = 0;
    --g_freeCount;
    return slot;
}

} // namespace

ObjectHandle HandleOf(const Object* object, const void* part)
{
    ObjectHandle handle;
    // A destroyed object has slot 0, so it yields the empty handle: slot 0 holds no object and
    // reads as null.
    if (!object || !object->m_slot)
        return handle;
    handle.slot = object->m_slot;
    handle.generation = SlotAt(object->m_slot).generation;
    handle.offset = static_cast<uint64_t>(static_cast<const char*>(part) - reinterpret_cast<const char*>(object));
    return handle;
}

void ThrowMissingReference()
{
    throw base::NullReferenceError("The object that this reference names is missing or was destroyed.");
}

Object::Object() : m_slot(TakeSlot()), m_instanceId(++g_lastInstanceId)
{
    SlotAt(m_slot).object = this;
}

Object::~Object()
{
    // Does nothing for a buried object, whose slot is 0 by then.
    ReleaseReferences();
}

const Type& Object::StaticType()
{
    static const Type type({.name = "Object", .fullName = "engine::Object"});
    return type;
}

void Object::ReleaseReferences()
{
    if (!m_slot)
        return;
    ObjectSlot& slot = SlotAt(m_slot);
    slot.object = nullptr;
    slot.generation = (slot.generation + 1) & ((1u << ObjectHandle::GenerationBits) - 1);
    slot.nextFree = 0;
    (g_lastFree ? SlotAt(g_lastFree).nextFree : g_firstFree) = m_slot;
    g_lastFree = m_slot;
    ++g_freeCount;
    m_slot = 0;
}

std::vector<Object*> EveryObject(const Type& type)
{
    std::vector<Object*> found;
    for (uint32_t slot = 1; slot < g_slotCount; ++slot)
        if (Object* object = SlotAt(slot).object; object && object->GetType().IsOrDerivesFrom(type))
            found.push_back(object);
    return found;
}

void Graveyard::Bury(Object* object)
{
    // References go empty now, the memory goes later. An object may be buried only once, since
    // Sweep deletes each entry it finds unpinned.
    object->ReleaseReferences();
    Graves().push_back(object);
}

void Graveyard::Sweep()
{
    // Destructors may bury more, so the list is taken out while it is walked.
    std::vector<Object*> graves;
    graves.swap(Graves());
    for (Object* object : graves)
    {
        if (object->m_pins > 0)
            Graves().push_back(object);
        else
            delete object;
    }
}

} // namespace engine
