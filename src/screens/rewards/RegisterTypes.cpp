/*
 * Enters the popups, screens and widgets used around rewards into the engine's type registry, with
 * one call for each class.
 */
#include "screens/RegisterTypes.h"

#include "screens/rewards/GachaItemUI.h"
#include "screens/rewards/GachaRewardsCarousel.h"
#include "screens/rewards/GachaRewardsScreen.h"
#include "screens/rewards/GenericRewardRevealPopup.h"
#include "screens/rewards/LockBox3D.h"
#include "screens/rewards/LootBags3D.h"
#include "screens/rewards/LootBagsScreen.h"
#include "screens/rewards/PrizeIconUI.h"
#include "screens/rewards/RewardPopups.h"
#include "screens/rewards/RewardTiles.h"
#include "screens/rewards/StoreWidgets.h"

// The entries stand in alphabetical order and none is repeated, which makes a forgotten or doubled
// one easy to spot; put a new class in its place and include its header above. A derived class
// needs its own entry: PrizeIconUI and StatsRewardsDisplay are both listed although they share the
// base RewardDisplay, and PrizeIconDynamicUI is listed beside the PrizeIconUI that holds it.
void RegisterRewardScreenTypes()
{
    engine::TypeRegistry::Add<ChapterUnlockFreeLockboxPopup>();
    engine::TypeRegistry::Add<FreeGoldGiftPopup>();
    engine::TypeRegistry::Add<GachaItemUI>();
    engine::TypeRegistry::Add<GachaRewardsCarousel>();
    engine::TypeRegistry::Add<GachaRewardsScreen>();
    engine::TypeRegistry::Add<GenericRewardRevealPopup>();
    engine::TypeRegistry::Add<GetMoreFromGachaUI>();
    engine::TypeRegistry::Add<LockBox3D>();
    engine::TypeRegistry::Add<LockboxInfoPopup>();
    engine::TypeRegistry::Add<LootBag>();
    engine::TypeRegistry::Add<LootBagNotAllowed>();
    engine::TypeRegistry::Add<LootBags3D>();
    engine::TypeRegistry::Add<LootBagsScreen>();
    engine::TypeRegistry::Add<OfferTimerButton>();
    engine::TypeRegistry::Add<PrizeIconDynamicUI>();
    engine::TypeRegistry::Add<PrizeIconUI>();
    engine::TypeRegistry::Add<RewardOptionUI>();
    engine::TypeRegistry::Add<RewardPrizeUI>();
    engine::TypeRegistry::Add<ScrollingStoreSection>();
    engine::TypeRegistry::Add<ScrollingStoreSubsection>();
    engine::TypeRegistry::Add<StatsRewardsDisplay>();
    engine::TypeRegistry::Add<UIModels>();
}
