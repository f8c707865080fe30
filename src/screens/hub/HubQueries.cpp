#include "screens/hub/HubQueries.h"

#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "utils/apps/AppVersion.h"

const EventDefinition* HubQueries::EventOn(EventTrackType track)
{
    const auto game = GameContext::Instance();
    return game && game->SurvivalEventManager ? game->SurvivalEventManager->GetEvent(track).EventDefinition.get()
                                              : nullptr;
}

bool HubQueries::NeedsNewerGame(EventTrackType track)
{
    const EventDefinition* event = EventOn(track);
    return event && !Utils::IsAppVersionHigherOrEqual(event->m_minimumAppVersion);
}

std::string HubQueries::AnalyticsName(FrameButton mode, const std::string& assetID)
{
    const int nextStage = GameContext::Instance()->PlayerProfile->GetNumStoryStagesCompleted() + 1;
    return base::EnumToText(mode) + "_" + (mode == FrameButton::Story ? std::to_string(nextStage) : assetID);
}
