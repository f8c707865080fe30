#include "screens/hub/HubSpotlightUIStory.h"

#include "screens/hub/HubSpotlightDefinitions.h"

void HubSpotlightUIStory::Describe(engine::TypeBuilder<HubSpotlightUIStory>& type)
{
    type.Field("m_canvas", &HubSpotlightUIStory::m_canvas).Field("m_background", &HubSpotlightUIStory::m_background);
}

bool HubSpotlightUIStory::Initalise(HubUITemplate& spotlight, engine::Camera* camera)
{
    m_canvas->SetCamera(camera);
    HubSpotlightUI::Initalise(spotlight, camera);
    return dynamic_cast<HubStoryTemplate*>(&spotlight) != nullptr;
}
