#pragma once

#include "engine/objects/Component.h"

#include <memory>
#include <vector>

namespace engine
{
class TextAsset;
}
class EventDefinition;

/// The side stories that come with the game.
class SideStoryEventLoader : public engine::Component
{
    ENGINE_TYPE(SideStoryEventLoader, engine::Component)

public:
    /// The place of each in the list is its id.
    std::vector<std::shared_ptr<EventDefinition>> LoadEvents() const;

    std::vector<engine::Ref<engine::TextAsset>> m_activeEvents; // each an event as JSON
};
