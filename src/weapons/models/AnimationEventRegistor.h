#pragma once

#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Things that a model can do, by name: content says which, animations and the game ask for them.
class AnimationEventRegistor : public engine::Component
{
    ENGINE_TYPE(AnimationEventRegistor, engine::Component)

public:
    struct EventEntry
    {
        ENGINE_RECORD(EventEntry)

        std::string m_id;
        engine::BindingList m_event;
    };

    /// None when there is no such event, which is logged.
    const engine::BindingList* GetEvent(const std::string& id) const;
    void PlayEvent(std::string id);

private:
    std::vector<EventEntry> m_entries;
};
