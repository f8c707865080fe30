#include "ui/RegisterTypes.h"

#include "ui/DeepLinkHelper.h"
#include "ui/ExitGamePopup.h"
#include "ui/FrameScreen.h"
#include "ui/InputShieldScreen.h"
#include "ui/LoadingScreen.h"
#include "ui/LoadingScreenTipManager.h"
#include "ui/PopupGeneralMessage.h"
#include "ui/PopupMessageWithOptions.h"
#include "ui/TransitionBehaviours.h"
#include "ui/UIBackground.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/hud/AlternativeFireUIIcons.h"
#include "ui/hud/AmmoCountUI.h"
#include "ui/hud/BossHealthUI.h"
#include "ui/hud/GameScreen.h"
#include "ui/hud/GrenadeUIIcons.h"
#include "ui/hud/InGameMessagePopup.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/LifesaverUIIcons.h"
#include "ui/hud/OutOfAmmoFeedback.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/SquadAbilityHUDButtons.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHUDBulletBar.h"
#include "ui/hud/UIHudNufNodes.h"
#include "ui/hud/UnpauseCountdownAnimationEvents.h"
#include "ui/layout/BzBracketedCanvasScaler.h"
#include "ui/layout/SafeAreaAnchorAdapter.h"
#include "ui/layout/SafeAreaCameraAdapter.h"
#include "ui/layout/SafeAreaDevices.h"
#include "ui/layout/SafeAreaHelper.h"
#include "ui/widgets/BrenzoButton.h"
#include "ui/widgets/HoldButton.h"
#include "ui/widgets/LoadingBarInstance.h"
#include "ui/widgets/PrizeIconUI.h"
#include "ui/widgets/SwipeRegisterComponent.h"
#include "ui/widgets/TabButton.h"
#include "ui/widgets/TextLerp.h"
#include "ui/widgets/TextList.h"
#include "ui/widgets/TimerTextUpdater.h"
#include "ui/widgets/UINodeEnableRules.h"
#include "ui/widgets/UIPerformanceDisabler.h"
#include "ui/widgets/UIStateRuleTargets.h"
#include "ui/widgets/UIStateRulesConditional.h"
#include "ui/widgets/UIStateRulesVariants.h"
#include "ui/widgets/UIStateTriggerBehaviour.h"

void RegisterUITypes()
{
    engine::TypeRegistry::Add<DeepLinkHelper, ExitGamePopup, FrameScreen, InputShieldScreen, LoadingScreen,
                              LoadingScreenTipManager, PopupGeneralMessage, PopupMessageWithOptions, UIBackground,
                              UICamera, UIFlowNodes, UIManager, UIPopup, UIScreen, UIStateRules, HoldButton>();
    engine::TypeRegistry::Add<ChangeFrameCoverState, ClosePopupBehaviour, HideLoadingScreenBehaviour,
                              HubToggleBehaviour, OutroAnimFinishedBehaviour>();
    // Parts of screens
    engine::TypeRegistry::Add<AspectRatioOverride, BrenzoButton, BzBracketedCanvasScaler, DisableOniPhoneX,
                              PointerEventTrigger, LoadingBarInstance, PrizeIconUI, SafeAreaAnchorAdapter,
                              SafeAreaCameraAdapter, SafeAreaHelper, SwipeRegisterComponent, TabButton, TextLerp,
                              TextList, TimerTextUpdater, UINodeEnableRules, UIPerformanceDisabler>();
    // The display of a run
    engine::TypeRegistry::Add<AlternativeFireUIIcons, AmmoCountUI, BossHealthUI, GameScreen, GameUI, GrenadeUIIcons,
                              InGameMessagePopup, IntroFade, LifesaverUIIcons, OutOfAmmoFeedback, RetryPopup,
                              SquadAbilityHUDButtons, UIHUD, UIHUDBulletBar, UIHUDBulletBarFill, UIHUDBulletBarHybrid,
                              UIHudNufNodes, UnpauseCountdownAnimationEvents>();
    // Looks of elements
    engine::TypeRegistry::Add<StateRulesAnimTrigger, UIStateRulesConditional, UIStateRulesDevice,
                              UIStateRulesEventDelegate, UIStateRulesGameMode, UIStateRulesLocal,
                              UIStateRulesNodeHelper, UIStateTriggerBehaviour>();
}
