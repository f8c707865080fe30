#pragma once

#include "engine/objects/Ref.h"
#include "engine/types/Type.h"

#include <cstdint>
#include <string>

namespace engine
{

/// Whatever a reference can outlive: scene objects, components, assets. Its memory stays until the frame in which it
/// was destroyed and its own last routine have ended, so `this` is safe in both. So does the memory of what carries it:
/// a component's object, an object's parents.
class Object
{
public:
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object();

    static const Type& StaticType();
    virtual const Type& GetType() const = 0;

    /// Unique while the game runs, and never used again.
    int32_t InstanceId() const { return m_instanceId; }

    virtual const std::string& Name() const = 0;
    virtual void SetName(std::string name) = 0;
    /// For log lines: where the object is to be found.
    virtual std::string Path() const { return Name(); }

    bool IsDestroyed() const { return m_slot == 0; }

    /// Running code that needs this memory (routines) pins it.
    void Pin() const { ++m_pins; }
    void Unpin() const { --m_pins; }

protected:
    Object();

    /// From here on every reference to this object reads as empty.
    void ReleaseReferences();

private:
    friend ObjectHandle HandleOf(const Object* object, const void* part);
    friend class Graveyard;
    friend class CopyContext;
    friend class ObjectLife;

    uint32_t m_slot = 0;
    int32_t m_instanceId;
    mutable int32_t m_pins = 0;
    Object* m_copy = nullptr; // while a tree that holds this object is being copied
};

template <typename T>
const Object* ObjectOfInterface(T* part)
{
    return dynamic_cast<const Object*>(part);
}

/// Objects that were destroyed and whose memory may still be in use.
class Graveyard
{
public:
    static void Bury(Object* object);
    /// Frees what nothing pins any more; at the end of a frame.
    static void Sweep();
};

} // namespace engine
