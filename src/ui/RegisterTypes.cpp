/*
 * Hands the classes of the interface to the engine's type registry, one call for each, in a single
 * function without branches or state of its own. A class needs two things here: a header that
 * declares it and a line in the function. The includes are grouped by folder and the calls run
 * roughly by class name, so the two lists cannot be compared line by line.
 */
#include "ui/RegisterTypes.h"

#include "ui/DeepLinkHelper.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/background/CameraAdjusters.h"
#include "ui/background/CameraPositionalOverride.h"
#include "ui/background/MenuBackdrop.h"
#include "ui/background/SoftFocus.h"
#include "ui/background/StaticBackground.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/background/UIBackground.h"
#include "ui/background/WorldBehindPopup.h"
#include "ui/effects/CameraFacingBillboard.h"
#include "ui/effects/MaterialDrivers.h"
#include "ui/effects/MissionClipPreview.h"
#include "ui/effects/ParticleMultiBurst.h"
#include "ui/effects/SkewSprite.h"
#include "ui/hud/BossHealthUI.h"
#include "ui/hud/DailyProgressUI.h"
#include "ui/hud/GameScreen.h"
#include "ui/hud/HUDAbilityButton.h"
#include "ui/hud/HudOverrideEnabler.h"
#include "ui/hud/InGameCompanionNameEntryUI.h"
#include "ui/hud/InGameMessagePopup.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/RunCursor.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/hud/UnpauseCountdownAnimationEvents.h"
#include "ui/hud/weapons/AlternativeFireUIIcons.h"
#include "ui/hud/weapons/AmmoCountUI.h"
#include "ui/hud/weapons/GrenadeUIIcons.h"
#include "ui/hud/weapons/LentWeaponUI.h"
#include "ui/hud/weapons/LifesaverUIIcons.h"
#include "ui/hud/weapons/OutOfAmmoFeedback.h"
#include "ui/hud/weapons/ReticleManager.h"
#include "ui/hud/weapons/SwapKeyUI.h"
#include "ui/hud/weapons/UIHUDBulletBar.h"
#include "ui/layout/AutoScrollController.h"
#include "ui/layout/BzBracketedCanvasScaler.h"
#include "ui/layout/DisableContentOutsideView.h"
#include "ui/layout/EventPlacements.h"
#include "ui/layout/LocalisationModification.h"
#include "ui/layout/RectTransformListData.h"
#include "ui/layout/SafeAreaAnchorAdapter.h"
#include "ui/layout/SafeAreaCameraAdapter.h"
#include "ui/layout/SafeAreaDevices.h"
#include "ui/layout/SafeAreaHelper.h"
#include "ui/layout/SimpleGridLayout.h"
#include "ui/layout/TabletPlace.h"
#include "ui/layout/WeaponLocatorListData.h"
#include "ui/layout/WindowSizer.h"
#include "ui/loading/LoadingBarInstance.h"
#include "ui/loading/LoadingScreen.h"
#include "ui/loading/LoadingScreenTipManager.h"
#include "ui/popups/ConfirmationPopup.h"
#include "ui/popups/ConnectingPopup.h"
#include "ui/popups/ExitGamePopup.h"
#include "ui/popups/PopupGeneralMessage.h"
#include "ui/popups/PopupMessageWithOptions.h"
#include "ui/popups/TextEntryPopup.h"
#include "ui/shield/InputShieldScreen.h"
#include "ui/tabbar/FrameButtonUI.h"
#include "ui/tabbar/FrameRunButtonUI.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/tabbar/FrameScreenNotifications.h"
#include "ui/transitions/TransitionBehaviours.h"
#include "ui/widgets/Breadcrumbs.h"
#include "ui/widgets/ScrollDots.h"
#include "ui/widgets/UIImageFillHandler.h"
#include "ui/widgets/VisualContent.h"
#include "ui/widgets/animation/AnimatorDrivers.h"
#include "ui/widgets/animation/CurrencyTrailEvent.h"
#include "ui/widgets/animation/SendScreenShake.h"
#include "ui/widgets/animation/UIAnimatorDisabler.h"
#include "ui/widgets/animation/UIPerformanceDisabler.h"
#include "ui/widgets/buttons/BrenzoButton.h"
#include "ui/widgets/buttons/ClickTrigger.h"
#include "ui/widgets/buttons/HoldButton.h"
#include "ui/widgets/buttons/HoldableButton.h"
#include "ui/widgets/buttons/JoinDiscussionTrigger.h"
#include "ui/widgets/buttons/TabButton.h"
#include "ui/widgets/gestures/LongPressTrigger.h"
#include "ui/widgets/gestures/RapidClickActivator.h"
#include "ui/widgets/gestures/SwipeRegisterComponent.h"
#include "ui/widgets/gestures/UIDragDropHandler.h"
#include "ui/widgets/states/LabelledObjectEnabler.h"
#include "ui/widgets/states/UINodeEnableRules.h"
#include "ui/widgets/states/UIStateRuleTargets.h"
#include "ui/widgets/states/UIStateRulesConditional.h"
#include "ui/widgets/states/UIStateRulesVariants.h"
#include "ui/widgets/states/UIStateTriggerBehaviour.h"
#include "ui/widgets/texts/SubtitleSetter.h"
#include "ui/widgets/texts/TextLerp.h"
#include "ui/widgets/texts/TextList.h"
#include "ui/widgets/texts/TimerTextUpdater.h"
#include "ui/widgets/texts/WeeklyTimer.h"

// The list is kept by hand. A class that is left out causes no compile error here, so a new
// component has to be added deliberately. Nothing but the type is passed on: what a class says of
// its fields and methods stands in its own Describe, as with UICamera, and a new field there needs
// no change here.
void RegisterUITypes()
{
    engine::TypeRegistry::Add<AlternativeFireUIIcons>();
    engine::TypeRegistry::Add<AmmoCountUI>();
    // No include bears the name of this class, so it comes in through a header that is named
    // otherwise. Before removing an include because its name is missing from the calls, look at
    // which classes it declares.
    engine::TypeRegistry::Add<AnimatorOptimizer>();
    engine::TypeRegistry::Add<AspectRatioFOVAdapter>();
    engine::TypeRegistry::Add<AspectRatioOverride>();
    engine::TypeRegistry::Add<AutoScrollController>();
    engine::TypeRegistry::Add<BossHealthUI>();
    // The four breadcrumb classes have no headers of their own names either. Each still needs its
    // own call, since registering one class says nothing of its neighbours.
    engine::TypeRegistry::Add<BreadcrumbManager>();
    engine::TypeRegistry::Add<BreadcrumbPage>();
    engine::TypeRegistry::Add<BreadcrumbUI>();
    engine::TypeRegistry::Add<BreadcrumbUIPage>();
    engine::TypeRegistry::Add<BrenzoButton>();
    engine::TypeRegistry::Add<ButtonAnimatorHoldState>();
    engine::TypeRegistry::Add<BzBracketedCanvasScaler>();
    // Capitals sort before small letters here: the O of CameraFOVAdjuster comes before the a of
    // CameraFacingBillboard. A search that ignores case would expect them the other way round.
    engine::TypeRegistry::Add<CameraFOVAdjuster>();
    engine::TypeRegistry::Add<CameraFacingBillboard>();
    engine::TypeRegistry::Add<CameraPositionalOverride>();
    engine::TypeRegistry::Add<CanvasCameraFixer>();
    engine::TypeRegistry::Add<CanvasUICameraAssigner>();
    engine::TypeRegistry::Add<ChangeFrameCoverState>();
    engine::TypeRegistry::Add<ClickTrigger>();
    engine::TypeRegistry::Add<ClosePopupBehaviour>();
    engine::TypeRegistry::Add<ConfirmationPopup>();
    engine::TypeRegistry::Add<ConnectingPopup>();
    engine::TypeRegistry::Add<CurrencyTrailEvent>();
    engine::TypeRegistry::Add<DeepLinkHelper>();
    engine::TypeRegistry::Add<DisableContentOutsideView>();
    engine::TypeRegistry::Add<DisableOniPhoneX>();
    // This class and the next have no include of their own name, and the same is true of
    // InGameDailyProgressHandler and KillsGameProgress further down. Renaming or splitting a
    // header of the HUD can therefore break lines that do not resemble its name.
    engine::TypeRegistry::Add<DistanceGameProgress>();
    engine::TypeRegistry::Add<DodozererevUzuviruInGameProgress>();
    engine::TypeRegistry::Add<ExitGamePopup>();
    engine::TypeRegistry::Add<FrameButtonUI>();
    engine::TypeRegistry::Add<FrameRunButtonUI>();
    engine::TypeRegistry::Add<FrameScreen>();
    engine::TypeRegistry::Add<FrameScreenNotifications>();
    // The class happens to be spelled like the text of Constants::GameScreenName, but nothing here
    // ties the two together. Renaming one does not rename the other, and code that looks a screen
    // up by its text goes on using the old one.
    engine::TypeRegistry::Add<GameScreen>();
    engine::TypeRegistry::Add<GameUI>();
    engine::TypeRegistry::Add<GrenadeUIIcons>();
    engine::TypeRegistry::Add<HUDAbilityButton>();
    engine::TypeRegistry::Add<HideLoadingScreenBehaviour>();
    // This pair is sorted without regard to case, a before B, unlike the two camera classes
    // further up. Look for both places before concluding that a class is missing, or it may be
    // added twice.
    engine::TypeRegistry::Add<HoldableButton>();
    engine::TypeRegistry::Add<HoldButton>();
    engine::TypeRegistry::Add<HubToggleBehaviour>();
    engine::TypeRegistry::Add<HudOverrideEnabler>();
    // Out of order by name: this one would follow InGameCompanionNameEntryUI, as D follows C.
    engine::TypeRegistry::Add<InGameDailyProgressHandler>();
    engine::TypeRegistry::Add<InGameCompanionNameEntryUI>();
    engine::TypeRegistry::Add<InGameMessagePopup>();
    engine::TypeRegistry::Add<InputShieldScreen>();
    engine::TypeRegistry::Add<IntroFade>();
    engine::TypeRegistry::Add<JoinDiscussionTrigger>();
    engine::TypeRegistry::Add<KillsGameProgress>();
    engine::TypeRegistry::Add<LabelledObject>();
    engine::TypeRegistry::Add<LabelledObjectEnabler>();
    engine::TypeRegistry::Add<LentWeaponUI>();
    engine::TypeRegistry::Add<LifesaverUIIcons>();
    engine::TypeRegistry::Add<LoadingBarInstance>();
    engine::TypeRegistry::Add<LoadingScreen>();
    // Only the manager is listed. LoadingScreenTip and LoadingScreenTipImages, which describe
    // themselves in LoadingScreenTip.cpp, have no call in this function.
    engine::TypeRegistry::Add<LoadingScreenTipManager>();
    engine::TypeRegistry::Add<LocalisationModification>();
    engine::TypeRegistry::Add<LocatorDataExtractor>();
    engine::TypeRegistry::Add<LongPressTrigger>();
    engine::TypeRegistry::Add<MenuBackdrop>();
    engine::TypeRegistry::Add<MissionClipPreview>();
    engine::TypeRegistry::Add<OpacityValueDriver>();
    engine::TypeRegistry::Add<OutOfAmmoFeedback>();
    engine::TypeRegistry::Add<OutroAnimFinishedBehaviour>();
    engine::TypeRegistry::Add<ParticleMultiBurst>();
    engine::TypeRegistry::Add<PointerEventTrigger>();
    // PopupGeneralMessage derives from UIPopup, yet its call comes well before that of its base.
    // The calls follow the names and not the inheritance, so a base class does not have to be
    // moved up for the sake of its children.
    engine::TypeRegistry::Add<PopupGeneralMessage>();
    engine::TypeRegistry::Add<PopupMessageWithOptions>();
    engine::TypeRegistry::Add<RapidClickActivator>();
    engine::TypeRegistry::Add<RectTransformDataExtractor>();
    engine::TypeRegistry::Add<RectTransformListData>();
    engine::TypeRegistry::Add<ResetTriggersOnEnterAnimatorBehaviour>();
    engine::TypeRegistry::Add<ReticleManager>();
    engine::TypeRegistry::Add<RetryPopup>();
    engine::TypeRegistry::Add<RunCursor>();
    engine::TypeRegistry::Add<SafeAreaAnchorAdapter>();
    engine::TypeRegistry::Add<SafeAreaCameraAdapter>();
    engine::TypeRegistry::Add<SafeAreaHelper>();
    engine::TypeRegistry::Add<ScrollDot>();
    engine::TypeRegistry::Add<ScrollDots>();
    engine::TypeRegistry::Add<ScrollingTexture>();
    engine::TypeRegistry::Add<SendScreenShake>();
    engine::TypeRegistry::Add<SimpleGridLayout>();
    engine::TypeRegistry::Add<SkewSprite>();
    engine::TypeRegistry::Add<SoftFocus>();
    engine::TypeRegistry::Add<SpriteUVToShader>();
    engine::TypeRegistry::Add<SquadAbilityHUDButtons>();
    // Sorted by its own name and so far from the UIStateRules classes below; whoever changes that
    // family has to look here as well.
    engine::TypeRegistry::Add<StateRulesAnimTrigger>();
    engine::TypeRegistry::Add<StaticBackgroundBehaviour>();
    engine::TypeRegistry::Add<StaticBackgroundGODisabler>();
    engine::TypeRegistry::Add<StaticBackgroundRenderManager>();
    engine::TypeRegistry::Add<StaticBackgroundRenderer>();
    engine::TypeRegistry::Add<SubtitleSetter>();
    engine::TypeRegistry::Add<SwapKeyUI>();
    engine::TypeRegistry::Add<SwipeRegisterComponent>();
    engine::TypeRegistry::Add<TabButton>();
    engine::TypeRegistry::Add<TabletPlace>();
    engine::TypeRegistry::Add<TextEntryPopup>();
    engine::TypeRegistry::Add<TextLerp>();
    engine::TypeRegistry::Add<TextList>();
    engine::TypeRegistry::Add<TimerTextUpdater>();
    engine::TypeRegistry::Add<UIAnimatorDisabler>();
    // Another child ahead of its base: UIBackground derives from UIScreen, which follows further
    // down.
    engine::TypeRegistry::Add<UIBackground>();
    engine::TypeRegistry::Add<UICamera>();
    // UICameraRegistor shares a header with UICamera and describes no fields or methods in
    // UICamera.cpp. It has a call all the same: having nothing to describe does not excuse a
    // component from the list.
    engine::TypeRegistry::Add<UICameraRegistor>();
    engine::TypeRegistry::Add<UIDragDropHandler>();
    // The nodes, triggers and popup definitions that UIFlowNodes holds have Describe functions
    // too, but no calls here. The same goes for the CameraLayers records inside UICamera.
    engine::TypeRegistry::Add<UIFlowNodes>();
    engine::TypeRegistry::Add<UIHUD>();
    engine::TypeRegistry::Add<UIHUDBulletBar>();
    engine::TypeRegistry::Add<UIHUDBulletBarFill>();
    engine::TypeRegistry::Add<UIHUDBulletBarHybrid>();
    // It follows the UIHUD classes because the capital D sorts before the small d.
    engine::TypeRegistry::Add<UIHudNufNodes>();
    engine::TypeRegistry::Add<UIImageFillHandler>();
    engine::TypeRegistry::Add<UIManager>();
    engine::TypeRegistry::Add<UINodeEnableRules>();
    engine::TypeRegistry::Add<UIPerformanceDisabler>();
    engine::TypeRegistry::Add<UIPopup>();
    // No include names UIScreen. Its definition has to arrive with the header of a class that
    // derives from it, since a base must be complete there.
    engine::TypeRegistry::Add<UIScreen>();
    // Of the classes that begin with UIStateRules, UIStateRulesConditional alone has an include of
    // exactly its name. The others, this one among them, rely on headers with different names.
    engine::TypeRegistry::Add<UIStateRules>();
    engine::TypeRegistry::Add<UIStateRulesConditional>();
    engine::TypeRegistry::Add<UIStateRulesEventDelegate>();
    engine::TypeRegistry::Add<UIStateRulesGameMode>();
    engine::TypeRegistry::Add<UIStateRulesLocal>();
    engine::TypeRegistry::Add<UIStateRulesNodeHelper>();
    engine::TypeRegistry::Add<UIStateTriggerBehaviour>();
    engine::TypeRegistry::Add<UnpauseCountdownAnimationEvents>();
    engine::TypeRegistry::Add<VisualContent>();
    engine::TypeRegistry::Add<WeaponLocatorListData>();
    engine::TypeRegistry::Add<WeeklyTimer>();
    engine::TypeRegistry::Add<WindowSizer>();
    engine::TypeRegistry::Add<WorldBehindPopup>();
}
