/*
 * Chooses which parts of the screen show for the current event each time the screen is entered, by
 * handing a list of tags to the enable rules.
 */
#include "screens/story/FlashLightStageDetails.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/EventDefinition.h"
#include "liveops/events/SurvivalEventManager.h"
#include "ui/widgets/states/UINodeEnableRules.h"

void FlashLightStageDetails::Describe(engine::TypeBuilder<FlashLightStageDetails>& type)
{
    type.Field("m_nodeEnableRules", &FlashLightStageDetails::m_nodeEnableRules)
        .Method("NextOnClicked", &FlashLightStageDetails::NextOnClicked)
        .Method("OnBackButtonHit", &FlashLightStageDetails::OnBackButtonHit);
}

void FlashLightStageDetails::OnScreenEnter()
{
    UIScreen::OnScreenEnter();
    std::vector<std::string> tags;
    // The tags are copied, so those added below do not end up in the event's definition.
    if (const EventDefinition* event = GameContext::Instance()->SurvivalEventManager->CurrentEvent())
        tags = event->m_UINodeEnableTags;
    // No event and an event without tags are treated alike.
    if (tags.empty())
        tags.emplace_back("Normal");
    tags.emplace_back("Default");
    m_nodeEnableRules->ApplyRulesWithTag(tags);
}
