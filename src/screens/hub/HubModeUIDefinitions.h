#pragma once

#include "engine/assets/Asset.h"
#include "ui/OnScreen.h"

#include <string>
#include <string_view>
#include <vector>

/// The pictures of a mode button while its mode has a certain content.
struct HubModeUIDefinitionTemplate
{
    ENGINE_RECORD(HubModeUIDefinitionTemplate)

    void UnloadObjects();

    std::string ID;
    SpriteResource m_backingImage;
    SpriteResource m_vIPBackingImage;
    SpriteResource m_dailyBackingImage; // in place of the backing image, on the daily run's button
    SpriteResource m_frontImage;
    std::string ForegroundPositioning; // of the front image, in the button's list of places
};

/// The pictures of the hub's mode buttons. Each list has one called "default".
class HubModeUIDefinitions : public engine::DataAsset
{
    ENGINE_TYPE(HubModeUIDefinitions, engine::DataAsset)

public:
    using Templates = std::vector<HubModeUIDefinitionTemplate>;

    // The first of that name, or none.
    static HubModeUIDefinitionTemplate* GetWithID(Templates& list, std::string_view id);
    HubModeUIDefinitionTemplate* GetStoryTemplate(std::string_view id) { return GetWithID(m_storyModeTemplates, id); }
    HubModeUIDefinitionTemplate* GetEventTemplate(std::string_view id) { return GetWithID(m_eventModeTemplates, id); }
    HubModeUIDefinitionTemplate* GetSideStoryTemplate(std::string_view id)
    {
        return GetWithID(m_sideStoryModeTemplates, id);
    }

    Templates m_eventModeTemplates; // also those of the daily run
    Templates m_sideStoryModeTemplates;
    Templates m_storyModeTemplates;
};
