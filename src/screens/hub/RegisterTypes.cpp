#include "screens/RegisterTypes.h"

#include "screens/hub/BadgeNotificationController.h"
#include "screens/hub/HubModeButton.h"
#include "screens/hub/HubModeUIDefinitions.h"
#include "screens/hub/HubSpotlightDefinitions.h"
#include "screens/hub/HubSpotlightUI.h"
#include "screens/hub/HubSpotlightUIStory.h"
#include "screens/hub/HubSpotlightUIWeapon.h"
#include "screens/hub/ImageIdDatabase.h"
#include "screens/hub/PlayerHubScreen.h"
#include "screens/hub/SpotlightManager.h"
#include "screens/hub/SpotlightPrioritiesDefinition.h"

void RegisterHubScreenTypes()
{
    engine::TypeRegistry::Add<BadgeNotificationController>();
    engine::TypeRegistry::Add<HubModeButton>();
    engine::TypeRegistry::Add<HubModeUIDefinitions>();
    engine::TypeRegistry::Add<HubSpotlightDefinitions>();
    engine::TypeRegistry::Add<HubSpotlightUI>();
    engine::TypeRegistry::Add<HubSpotlightUIStory>();
    engine::TypeRegistry::Add<HubSpotlightUIWeapon>();
    engine::TypeRegistry::Add<ImageIdDatabase>();
    engine::TypeRegistry::Add<PlayerHubScreen>();
    engine::TypeRegistry::Add<SpotlightManager>();
    engine::TypeRegistry::Add<SpotlightPrioritiesDefinition>();
}
