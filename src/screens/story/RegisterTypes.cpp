/*
 * Adds the component types of the story map, its stage screens and its unlock popups to the
 * engine's type registry. It only lists them: how each one behaves and which fields it has is
 * settled in its own class.
 */
#include "screens/RegisterTypes.h"

#include "screens/story/ChapterChallengeItemUI.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/FlashLightStageDetails.h"
#include "screens/story/MapCameraScroller.h"
#include "screens/story/MapLand.h"
#include "screens/story/StageDetailsChallengeUI.h"
#include "screens/story/StageDetailsScreen.h"
#include "screens/story/StageNodeAnimationEvents.h"
#include "screens/story/StageNodeButton.h"
#include "screens/story/StageNodeUI.h"
#include "screens/story/StageSelectScreen.h"
#include "screens/story/StarTrail.h"
#include "screens/story/StoryMapView.h"
#include "screens/story/StoryRecapNode.h"
#include "screens/story/unlocks/ChapterChallengeGachaUI.h"
#include "screens/story/unlocks/ChapterUnlockedPopup.h"
#include "screens/story/unlocks/FinalePopups.h"
#include "screens/story/unlocks/PopupEndingUnlocked.h"
#include "screens/story/unlocks/StoryRewardsLadderPopup.h"
#include "screens/story/unlocks/UnlockableUIDisplay.h"

// The list is alphabetical by type, which makes a missing one easy to spot. A new type needs its
// header above and a line here.
void RegisterStoryScreenTypes()
{
    engine::TypeRegistry::Add<ChapterChallengeGachaUI>();
    engine::TypeRegistry::Add<ChapterChallengeItemUI>();
    // This type, ChapterUnlockedAudio and EliteChapterUnlockedPopup have no header of their own
    // name above; they come in through the others.
    engine::TypeRegistry::Add<ChapterFinaleUnlockedPopup>();
    engine::TypeRegistry::Add<ChapterMapUI>();
    engine::TypeRegistry::Add<ChapterUnlockedAudio>();
    engine::TypeRegistry::Add<ChapterUnlockedPopup>();
    engine::TypeRegistry::Add<EliteChapterUnlockedPopup>();
    engine::TypeRegistry::Add<FlashLightStageDetails>();
    engine::TypeRegistry::Add<MapCameraScroller>();
    // A graphic that draws itself is added in the same way as the screens and plain components.
    engine::TypeRegistry::Add<MapLand>();
    engine::TypeRegistry::Add<PopupEndingUnlocked>();
    engine::TypeRegistry::Add<StageDetailsChallengeUI>();
    engine::TypeRegistry::Add<StageDetailsScreen>();
    engine::TypeRegistry::Add<StageNodeAnimationEvents>();
    engine::TypeRegistry::Add<StageNodeButton>();
    engine::TypeRegistry::Add<StageNodeUI>();
    engine::TypeRegistry::Add<StageSelectScreen>();
    engine::TypeRegistry::Add<StarTrail>();
    engine::TypeRegistry::Add<StoryMapView>();
    engine::TypeRegistry::Add<StoryRecapNode>();
    engine::TypeRegistry::Add<StoryRewardsLadderPopup>();
    engine::TypeRegistry::Add<UnlockableUIDisplay>();
}
