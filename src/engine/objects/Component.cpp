/*
 * Connects a component with the parts of the engine that do its work. Name and transform come from
 * the scene object, routines go to RoutineScheduler, delayed calls to TimedCalls, and a change of
 * the enabled flag to ObjectLife. Path, SetEnabled and the destructor allow for a component
 * without an object; Name, SetName, Transform and, while enabled, ActiveAndEnabled need one.
 */
#include "engine/objects/Component.h"

#include "engine/objects/ObjectLife.h"
#include "engine/objects/TimedCalls.h"
#include "engine/routines/RoutineScheduler.h"
#include "engine/types/TypeBuilder.h"

namespace engine
{

const Type& Component::StaticType()
{
    static const Type type({.name = "Component",
                            .fullName = "engine::Component",
                            .base = &Object::StaticType(),
                            .describe = [](Type& described) {
                                TypeBuilder<Component> builder(described);
                                // One method under two names, so a lookup by either spelling finds
                                // it.
                                builder.Method("set_enabled", &Component::SetEnabled);
                                builder.Method("SetEnabled", &Component::SetEnabled);
                            }});
    return type;
}

// The entry in the object's list is erased only when the object is destroyed too. Unpin stays the
// last use of m_object.
Component::~Component()
{
    if (!m_object || !IsDestroyed())
        return;
    if (m_object->IsDestroyed())
        std::erase(m_object->m_components, this);
    m_object->Unpin();
}

engine::Transform& Component::Transform() const
{
    return m_object->Transform();
}

const std::string& Component::Name() const
{
    return m_object->Name();
}

// Renames the whole object, so its other components report the new name as well.
void Component::SetName(std::string name)
{
    m_object->SetName(std::move(name));
}

std::string Component::Path() const
{
    return m_object ? m_object->Path() + " (" + GetType().Name() + ")" : GetType().Name();
}

void Component::SetEnabled(bool enabled)
{
    if (m_enabled == enabled)
        return;
    // Set before ObjectLife is told, so that it sees the new value. Without an object the flag is
    // merely stored.
    m_enabled = enabled;
    if (m_object)
        ObjectLife::UpdateEnabled(*this);
}

bool Component::ActiveAndEnabled() const
{
    return m_enabled && m_object->ActiveInHierarchy();
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    return RoutineScheduler::Start(*this, std::move(routine));
}

// The handle alone decides what stops; this component plays no part.
void Component::StopRoutine(RoutineHandle handle)
{
    RoutineScheduler::Stop(handle);
}

void Component::StopAllRoutines()
{
    RoutineScheduler::StopAll(*this);
}

void Component::AddTimedCall(const TimedCall& call)
{
    // Lets the cancel functions skip the search for components that never asked for a timed call.
    m_hasTimedCalls = true;
    TimedCalls::Add(*this, call.method, call.seconds, call.interval);
}

void Component::CancelCalls()
{
    if (m_hasTimedCalls)
        TimedCalls::Cancel(*this);
}

void Component::CancelTimedCalls(void (Component::*method)())
{
    if (m_hasTimedCalls)
        TimedCalls::Cancel(*this, method);
}

} // namespace engine
