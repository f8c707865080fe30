/*
 * Adds the armory's component, screen and popup types to the engine's type registry, one Add call
 * per type. RegisterArmoryScreenTypes keeps no state, takes no input and returns nothing, so the
 * calls are its whole effect. A type reaches the registry solely as a template argument, which is
 * why its header has to be included above, directly or through another header. A new component of
 * these screens needs both its include and its line in the list.
 */
#include "screens/RegisterTypes.h"

#include "screens/armory/ItemIcons.h"
#include "screens/armory/NotEnoughPremiumCurrencyPopup.h"
#include "screens/armory/SharePopup.h"
#include "screens/armory/SpecialAmmoCountUI.h"
#include "screens/armory/companions/ArmoryCompanionDetailsScreen.h"
#include "screens/armory/companions/CompanionNameHelper.h"
#include "screens/armory/companions/CompanionPopups.h"
#include "screens/armory/lists/ArmoryGroups.h"
#include "screens/armory/lists/ArmoryItems.h"
#include "screens/armory/lists/ArmoryWeaponSelectScreen.h"
#include "screens/armory/models/ArmoryModelView.h"
#include "screens/armory/models/ModelDisplay.h"
#include "screens/armory/models/ModelStage.h"
#include "screens/armory/stats/InformationComposite.h"
#include "screens/armory/stats/InformationViews.h"
#include "screens/armory/weapons/ArmoryWeaponDetailsScreen.h"
#include "screens/armory/weapons/ArmoryWeaponZoomScreen.h"
#include "screens/armory/weapons/SkinListItemUI.h"
#include "screens/armory/weapons/SkinUI.h"
#include "screens/armory/weapons/WeaponPopups.h"

// The calls run from top to bottom in alphabetical order of the type names, with capitals before
// small letters, so WeaponPartSourceComponent comes before WeaponPartsCostComponent. Keeping to
// that order makes a missing or doubled entry easy to spot. The order says nothing of which type
// builds on another.
void RegisterArmoryScreenTypes()
{
    engine::TypeRegistry::Add<ArmoryChapterUI>();
    engine::TypeRegistry::Add<ArmoryClassUI>();
    engine::TypeRegistry::Add<ArmoryCompanionDetailsScreen>();
    engine::TypeRegistry::Add<ArmoryCompanionItemUI>();
    engine::TypeRegistry::Add<ArmoryCompanionModelView>();
    engine::TypeRegistry::Add<ArmoryGroupUI>();
    engine::TypeRegistry::Add<ArmoryItemUI>();
    engine::TypeRegistry::Add<ArmoryModelView>();
    engine::TypeRegistry::Add<ArmoryWeaponDetailsScreen>();
    engine::TypeRegistry::Add<ArmoryWeaponItemUI>();
    engine::TypeRegistry::Add<ArmoryWeaponModelView>();
    engine::TypeRegistry::Add<ArmoryWeaponPerkClassUI>();
    engine::TypeRegistry::Add<ArmoryWeaponPerkItemUI>();
    engine::TypeRegistry::Add<ArmoryWeaponSelectScreen>();
    engine::TypeRegistry::Add<ArmoryWeaponZoomScreen>();
    engine::TypeRegistry::Add<BlueprintIconUI>();
    engine::TypeRegistry::Add<CentredModel>();
    engine::TypeRegistry::Add<CompanionClassUI>();
    engine::TypeRegistry::Add<CompanionInformationComposite>();
    engine::TypeRegistry::Add<CompanionLockDetailsComponent>();
    engine::TypeRegistry::Add<CompanionNameEntryPopup>();
    engine::TypeRegistry::Add<CompanionNameHelper>();
    engine::TypeRegistry::Add<CompanionPartAmountComponent>();
    engine::TypeRegistry::Add<CompanionPartsCostComponent>();
    engine::TypeRegistry::Add<CompanionRevealPopup>();
    engine::TypeRegistry::Add<CompanionRevealPopupAnimationEvents>();
    engine::TypeRegistry::Add<CompanionSharePopup>();
    engine::TypeRegistry::Add<CompanionStatComposite>();
    engine::TypeRegistry::Add<CompanionTypeComponent>();
    engine::TypeRegistry::Add<CompanionZombiePrefComposite>();
    engine::TypeRegistry::Add<ModelAnchor>();
    engine::TypeRegistry::Add<ModelDisplay>();
    engine::TypeRegistry::Add<NotEnoughPremiumCurrencyPopup>();
    engine::TypeRegistry::Add<PerkIconUI>();
    // Its own header is not among the includes above, so the declaration arrives through one of
    // the others. Removing an include that seems to be needless can therefore break this line.
    engine::TypeRegistry::Add<RewardDisplay>();
    engine::TypeRegistry::Add<SharePopup>();
    engine::TypeRegistry::Add<SkinListItemUI>();
    engine::TypeRegistry::Add<SkinUI>();
    // Added ahead of SpecialAmmoCountUINode although it has a field of that type: the list does
    // not put the types that are referred to first.
    engine::TypeRegistry::Add<SpecialAmmoCountUI>();
    engine::TypeRegistry::Add<SpecialAmmoCountUINode>();
    engine::TypeRegistry::Add<WeaponAbilityComponent>();
    engine::TypeRegistry::Add<WeaponBuildAnimationEvents>();
    engine::TypeRegistry::Add<WeaponBuildSequencePopup>();
    engine::TypeRegistry::Add<WeaponDetailsAudioTrigger>();
    engine::TypeRegistry::Add<WeaponInformationComposite>();
    engine::TypeRegistry::Add<WeaponNameComponent>();
    engine::TypeRegistry::Add<WeaponPartAmountComponent>();
    engine::TypeRegistry::Add<WeaponPartSourceComponent>();
    engine::TypeRegistry::Add<WeaponPartsCostComponent>();
    engine::TypeRegistry::Add<WeaponSharePopup>();
    engine::TypeRegistry::Add<WeaponStatComposite>();
    engine::TypeRegistry::Add<WeaponTypeComposite>();
    engine::TypeRegistry::Add<WeaponTypeImageComponent>();
}
