/*
 * Makes one event out of each text asset in the list, in the order of the list.
 */
#include "liveops/events/SideStoryEventLoader.h"

#include "engine/assets/TextAsset.h"
#include "engine/types/TypeBuilder.h"
#include "liveops/events/EventDefinition.h"

void SideStoryEventLoader::Describe(engine::TypeBuilder<SideStoryEventLoader>& type)
{
    type.Field("m_activeEvents", &SideStoryEventLoader::m_activeEvents);
}

std::vector<std::shared_ptr<EventDefinition>> SideStoryEventLoader::LoadEvents() const
{
    std::vector<std::shared_ptr<EventDefinition>> stories;
    for (const engine::Ref<engine::TextAsset>& text : m_activeEvents)
    {
        auto story = std::make_shared<EventDefinition>();
        // An empty reference still yields an event, from empty text, so the stories behind it keep
        // their ids.
        story->Load(text ? std::string_view(text->Text()) : std::string_view());
        // Taken before the story is added, so ids start at 0.
        story->m_IDOverride = static_cast<int>(stories.size());
        stories.push_back(std::move(story));
    }
    return stories;
}
