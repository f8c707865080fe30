#include "tutorial/RegisterTypes.h"

#include "tutorial/NUFCondition.h"
#include "tutorial/NUFConditionalManager.h"
#include "tutorial/NUFManager.h"
#include "tutorial/NUFRemoteOverride.h"
#include "tutorial/prompts/ControlPointer.h"
#include "tutorial/prompts/ControlsText.h"
#include "tutorial/prompts/NUFPromptAudioLoopComponent.h"
#include "tutorial/prompts/PointingFinger.h"
#include "tutorial/prompts/PulsingPrompt.h"
#include "tutorial/steps/FirstStageNUFUI.h"
#include "tutorial/steps/NUFConditionalSteps.h"
#include "tutorial/steps/NUFFeatureSteps.h"
#include "tutorial/steps/NUFStepBlueprintsInfo.h"
#include "tutorial/steps/NUFStepBuyDogFoodFromFOMO.h"
#include "tutorial/steps/NUFStepCompleteLevel.h"
#include "tutorial/steps/NUFStepFirstPreRunEquip.h"
#include "tutorial/steps/NUFStepPlaySecondLevel.h"
#include "tutorial/steps/NUFStepPreRunEquipSelectDog.h"
#include "tutorial/steps/NUFStepUnlockCompanion.h"
#include "tutorial/steps/NUFStepUpgradeWeapon.h"
#include "tutorial/steps/NUFStepWeaponSwap.h"
#include "tutorial/tips/NUFContextualInfoTips.h"
#include "tutorial/tips/NUFContextualMapTips.h"
#include "tutorial/tips/NUFContextualMountedGun.h"
#include "tutorial/tips/NUFContextualPerkAvailable.h"
#include "tutorial/tips/NUFContextualSkins.h"
#include "tutorial/tips/NUFContextualSquadTips.h"
#include "tutorial/tips/NUFContextualWeaponTips.h"
#include "tutorial/tips/NUFContextualWeaponUpgrade.h"
#include "tutorial/tips/NUFContextualZombieTips.h"

void RegisterTutorialTypes()
{
    engine::TypeRegistry::Add<ControlPointer>();
    engine::TypeRegistry::Add<ControlsText>();
    engine::TypeRegistry::Add<NUFContextualARC11>();
    engine::TypeRegistry::Add<NUFContextualBayonet>();
    engine::TypeRegistry::Add<NUFContextualDailyInfo>();
    engine::TypeRegistry::Add<NUFContextualDreadhounds>();
    engine::TypeRegistry::Add<NUFContextualEventInfo>();
    engine::TypeRegistry::Add<NUFContextualFirstTimeOffer>();
    engine::TypeRegistry::Add<NUFContextualGloomer>();
    engine::TypeRegistry::Add<NUFContextualHoldToFire>();
    engine::TypeRegistry::Add<NUFContextualKnife>();
    engine::TypeRegistry::Add<NUFContextualLootBagOverride>();
    engine::TypeRegistry::Add<NUFContextualMountedGun>();
    engine::TypeRegistry::Add<NUFContextualMultipleHitZombie>();
    engine::TypeRegistry::Add<NUFContextualPerkAvailable>();
    engine::TypeRegistry::Add<NUFContextualRateGame>();
    engine::TypeRegistry::Add<NUFContextualSideStoriesInfo>();
    engine::TypeRegistry::Add<NUFContextualSkins>();
    engine::TypeRegistry::Add<NUFContextualStoryLadderInfo>();
    engine::TypeRegistry::Add<NUFContextualWeaponUpgrade>();
    engine::TypeRegistry::Add<NUFContextualWolfPack>();
    engine::TypeRegistry::Add<NUFContextualZQ1EDaily>();
    engine::TypeRegistry::Add<NUFContextualZombieHit>();
    engine::TypeRegistry::Add<FirstStageNUFUI>();
    engine::TypeRegistry::Add<NUFConditionalBuildShotgun>();
    engine::TypeRegistry::Add<NUFConditionalEquipSecondary>();
    engine::TypeRegistry::Add<NUFConditionalManager>();
    engine::TypeRegistry::Add<NUFConditionalPlayFirstLevel>();
    engine::TypeRegistry::Add<NUFManager>();
    engine::TypeRegistry::Add<NUFOnSceneCondition>();
    engine::TypeRegistry::Add<NUFPromptAudioLoopComponent>();
    engine::TypeRegistry::Add<NUFRemoteOverride>();
    engine::TypeRegistry::Add<NUFStepBuyDogFoodFromFOMO>();
    engine::TypeRegistry::Add<NUFStepEnableNotifications>();
    engine::TypeRegistry::Add<NUFStepFirstTimeOffer>();
    engine::TypeRegistry::Add<NUFStepLootBagOverride>();
    engine::TypeRegistry::Add<NUFStepPreRunEquipSelectDog>();
    engine::TypeRegistry::Add<NUFStepRateGame>();
    engine::TypeRegistry::Add<NUFStepShowDailyMode>();
    engine::TypeRegistry::Add<NUFStepShowEventMode>();
    engine::TypeRegistry::Add<NUFStepShowSideStory>();
    engine::TypeRegistry::Add<NUFStepStoreFreeLockBox>();
    engine::TypeRegistry::Add<NUFStepUnlockCompanion>();
    engine::TypeRegistry::Add<NUFStageCompleteCondition>();
    engine::TypeRegistry::Add<NUFStepBlueprintsInfo>();
    engine::TypeRegistry::Add<NUFStepBuildFirstWeapon>();
    engine::TypeRegistry::Add<NUFStepCompleteLevel>();
    engine::TypeRegistry::Add<NUFStepFirstPreRunEquip>();
    engine::TypeRegistry::Add<NUFStepPlayFirstLevel>();
    engine::TypeRegistry::Add<NUFStepPlaySecondLevel>();
    engine::TypeRegistry::Add<NUFStepUpgradeWeapon>();
    engine::TypeRegistry::Add<NUFStepWeaponSwap>();
    engine::TypeRegistry::Add<NUFWeaponCountCondition>();
    engine::TypeRegistry::Add<PointingFinger>();
    engine::TypeRegistry::Add<PulsingPrompt>();
}
