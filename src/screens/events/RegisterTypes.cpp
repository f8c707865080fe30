#include "screens/RegisterTypes.h"

#include "screens/events/EventChallengeUI.h"
#include "screens/events/EventEndedPopup.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventPrizeItem.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/events/EventStageSelect.h"
#include "screens/events/LeaderboardNewBestReveal.h"
#include "screens/events/PopupEventJourneyComplete.h"
#include "screens/events/SideStoriesSelectScreen.h"
#include "screens/events/TierReveal.h"
#include "screens/events/info/EventInfoHubLeaderboardUI.h"
#include "screens/events/info/EventInfoHubPrizeLadderUI.h"
#include "screens/events/info/EventInfoHubTypeUI.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "screens/events/info/EventPrizeLadder.h"
#include "screens/events/info/RewardTierUI.h"

void RegisterEventScreenTypes()
{
    engine::TypeRegistry::Add<EventChallengeIconUI>();
    engine::TypeRegistry::Add<EventChallengeItemUI>();
    engine::TypeRegistry::Add<EventEndedPopup>();
    engine::TypeRegistry::Add<EventInfoHubLeaderboardUI>();
    engine::TypeRegistry::Add<EventInfoHubPrizeLadderUI>();
    engine::TypeRegistry::Add<EventInfoHubTypeUI>();
    engine::TypeRegistry::Add<EventLeaderboardEntry>();
    engine::TypeRegistry::Add<EventLeaderboardPopup>();
    engine::TypeRegistry::Add<EventPrizeItem>();
    engine::TypeRegistry::Add<EventPrizeLadderBar>();
    engine::TypeRegistry::Add<EventPrizeLadderScoreScrollRect>();
    engine::TypeRegistry::Add<EventPrizeLadderScoreText>();
    engine::TypeRegistry::Add<EventPrizeLadderStaticPrize>();
    engine::TypeRegistry::Add<EventSelectScreen>();
    engine::TypeRegistry::Add<EventStageSelect>();
    engine::TypeRegistry::Add<LeaderboardNewBestReveal>();
    engine::TypeRegistry::Add<LeaderboardNewBestRevealAudio>();
    engine::TypeRegistry::Add<PopupEventJourneyComplete>();
    engine::TypeRegistry::Add<PrizeLadderStepPrefabUI>();
    engine::TypeRegistry::Add<RewardTierUI>();
    engine::TypeRegistry::Add<SideStoriesSelectScreen>();
    engine::TypeRegistry::Add<TierReveal>();
}
