#include "screens/hub/HubModeUIDefinitions.h"

#include "engine/controls/Sprite.h"

#include <algorithm>

void HubModeUIDefinitionTemplate::Describe(engine::TypeBuilder<HubModeUIDefinitionTemplate>& type)
{
    type.Field("ID", &HubModeUIDefinitionTemplate::ID)
        .Field("m_backingImage", &HubModeUIDefinitionTemplate::m_backingImage)
        .Field("m_vIPBackingImage", &HubModeUIDefinitionTemplate::m_vIPBackingImage)
        .Field("m_dailyBackingImage", &HubModeUIDefinitionTemplate::m_dailyBackingImage)
        .Field("m_frontImage", &HubModeUIDefinitionTemplate::m_frontImage)
        .Field("ForegroundPositioning", &HubModeUIDefinitionTemplate::ForegroundPositioning);
}

void HubModeUIDefinitionTemplate::UnloadObjects()
{
    for (SpriteResource* image : {&m_backingImage, &m_vIPBackingImage, &m_dailyBackingImage, &m_frontImage})
        if (image->IsLoaded())
            image->Unload();
}

void HubModeUIDefinitions::Describe(engine::TypeBuilder<HubModeUIDefinitions>& type)
{
    type.Field("m_eventModeTemplates", &HubModeUIDefinitions::m_eventModeTemplates)
        .Field("m_sideStoryModeTemplates", &HubModeUIDefinitions::m_sideStoryModeTemplates)
        .Field("m_storyModeTemplates", &HubModeUIDefinitions::m_storyModeTemplates);
}

HubModeUIDefinitionTemplate* HubModeUIDefinitions::GetWithID(Templates& list, std::string_view id)
{
    const auto found = std::ranges::find(list, id, &HubModeUIDefinitionTemplate::ID);
    return found != list.end() ? &*found : nullptr;
}
