/*
 * Looks up lists of stored calls by name and raises them. PlayEvent, which is also open to stored
 * calls, goes through GetEvent, so an unknown name is logged and otherwise does nothing.
 */
#include "weapons/models/AnimationEventRegistor.h"

#include "engine/log/Log.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

void AnimationEventRegistor::EventEntry::Describe(engine::TypeBuilder<EventEntry>& type)
{
    type.Field("m_id", &EventEntry::m_id).Field("m_event", &EventEntry::m_event);
}

void AnimationEventRegistor::Describe(engine::TypeBuilder<AnimationEventRegistor>& type)
{
    type.Field("m_entries", &AnimationEventRegistor::m_entries).Method("PlayEvent", &AnimationEventRegistor::PlayEvent);
}

const engine::BindingList* AnimationEventRegistor::GetEvent(const std::string& id) const
{
    // The first entry with the name wins; a later one of the same name is never reached.
    const auto found = std::ranges::find(m_entries, id, &EventEntry::m_id);
    if (found != m_entries.end())
        return &found->m_event;
    engine::Log::Error("AnimationEventRegistor: Couldn't find event " + id);
    return nullptr;
}

void AnimationEventRegistor::PlayEvent(std::string id)
{
    if (const engine::BindingList* event = GetEvent(id))
        event->Raise();
}
