/*
 * Adds the component, popup and screen types of the event screens to the engine's type registry,
 * in one function without conditions. The includes above supply the types that its calls name, and
 * one header may supply several of them. The function keeps no state of its own and passes nothing
 * from one call to the next; all it leaves behind is in the registry.
 */
#include "screens/RegisterTypes.h"

#include "screens/events/EventChallengeUI.h"
#include "screens/events/EventDifficultySelectScreen.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "screens/events/EventMapUI.h"
#include "screens/events/EventNUFPopup.h"
#include "screens/events/EventPrizeItem.h"
#include "screens/events/EventSelectScreen.h"
#include "screens/events/EventStageNodeUI.h"
#include "screens/events/EventStageSelect.h"
#include "screens/events/cards/EventSelectEventItemUI.h"
#include "screens/events/cards/GenericEventSelectItemUI.h"
#include "screens/events/info/EventInfoHubLeaderboardUI.h"
#include "screens/events/info/EventInfoHubPrizeLadderUI.h"
#include "screens/events/info/EventInfoHubTypeUI.h"
#include "screens/events/info/EventLeaderboardEntry.h"
#include "screens/events/info/EventPrizeLadder.h"
#include "screens/events/info/RewardTierUI.h"
#include "screens/events/results/EventEndedPopup.h"
#include "screens/events/results/EventStageResultsParts.h"
#include "screens/events/results/LeaderboardNewBestReveal.h"
#include "screens/events/results/PopupEventJourneyComplete.h"
#include "screens/events/results/TierReveal.h"
#include "screens/events/sidestories/SideStoriesItemUI.h"
#include "screens/events/sidestories/SideStoriesScrollSnap.h"
#include "screens/events/sidestories/SideStoriesSelectScreen.h"
#include "screens/events/sidestories/SideStoryUnlockPopup.h"

// The calls stand in alphabetical order, ignoring case, which makes a missing or doubled type easy
// to spot. A new type needs its header among the includes and one line here. No call uses the
// result of another.
void RegisterEventScreenTypes()
{
    engine::TypeRegistry::Add<DifficultySelectItem>();
    engine::TypeRegistry::Add<EventChallengeIconUI>();
    engine::TypeRegistry::Add<EventChallengeItemUI>();
    engine::TypeRegistry::Add<EventDifficultyPopup>();
    engine::TypeRegistry::Add<EventDifficultySelectScreen>();
    engine::TypeRegistry::Add<EventEndedPopup>();
    engine::TypeRegistry::Add<EventInfoHubLeaderboardUI>();
    engine::TypeRegistry::Add<EventInfoHubPrizeLadderUI>();
    engine::TypeRegistry::Add<EventInfoHubTypeUI>();
    engine::TypeRegistry::Add<EventLeaderboardEntry>();
    engine::TypeRegistry::Add<EventLeaderboardPopup>();
    engine::TypeRegistry::Add<EventMapUI>();
    engine::TypeRegistry::Add<EventNUFPopup>();
    engine::TypeRegistry::Add<EventPrizeItem>();
    engine::TypeRegistry::Add<EventPrizeLadderBar>();
    engine::TypeRegistry::Add<EventPrizeLadderScoreScrollRect>();
    engine::TypeRegistry::Add<EventPrizeLadderScoreText>();
    engine::TypeRegistry::Add<EventPrizeLadderStaticPrize>();
    // The card of a single event, which is handed its EventSelectScreen in Init and calls back to
    // it when the player enters.
    engine::TypeRegistry::Add<EventSelectEventItemUI>();
    engine::TypeRegistry::Add<EventSelectScreen>();
    engine::TypeRegistry::Add<EventStageNodeUI>();
    engine::TypeRegistry::Add<EventStageResultsItemUI>();
    engine::TypeRegistry::Add<EventStageResultsScreen>();
    engine::TypeRegistry::Add<EventStageResultsScreenAnimation>();
    engine::TypeRegistry::Add<EventStageResultsScreenAnimEvents>();
    engine::TypeRegistry::Add<EventStageResultsScreenAudio>();
    // Its LeaderboardDisplay has no line of its own here: it is a record that the screen holds by
    // value, not a component.
    engine::TypeRegistry::Add<EventStageSelect>();
    engine::TypeRegistry::Add<GenericEventSelectItemUI>();
    engine::TypeRegistry::Add<GenericEventUIDefinitions>();
    engine::TypeRegistry::Add<LeaderboardNewBestReveal>();
    engine::TypeRegistry::Add<LeaderboardNewBestRevealAudio>();
    engine::TypeRegistry::Add<PopupEventJourneyComplete>();
    engine::TypeRegistry::Add<PrizeLadderStepPrefabUI>();
    engine::TypeRegistry::Add<RewardTierUI>();
    engine::TypeRegistry::Add<SideStoriesItemUI>();
    engine::TypeRegistry::Add<SideStoriesScrollSnap>();
    // Registered like the others, though all it does so far is to lead back to the hub on the back
    // button.
    engine::TypeRegistry::Add<SideStoriesSelectScreen>();
    engine::TypeRegistry::Add<SideStoryUnlockPopup>();
    engine::TypeRegistry::Add<TierReveal>();
}
