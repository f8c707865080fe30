/*
 * Picks, as the popup opens, which tagged set of UI rules to apply from the active event track.
 */
#include "screens/events/EventNUFPopup.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameParts.h"
#include "liveops/events/SurvivalEventManager.h"
#include "ui/widgets/states/UIStateRules.h"

void EventNUFPopup::Describe(engine::TypeBuilder<EventNUFPopup>& type)
{
    type.Field("m_stateRules", &EventNUFPopup::m_stateRules);
}

void EventNUFPopup::OnPopupEnter()
{
    UIPopup::OnPopupEnter();
    using enum EventTrackType;
    // Four tracks lead to a tag. Others, such as Common or SideStory, apply none and leave the
    // states as they were.
    const EventTrackType track = Game::Events().ActiveTrack();
    if (track == Easy || track == EasyMedium)
        m_stateRules->ApplyRulesWithTag("NormalEvent");
    else if (track == Medium || track == Hard)
        m_stateRules->ApplyRulesWithTag("HardEvent");
}
