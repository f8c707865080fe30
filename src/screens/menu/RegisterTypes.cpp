/*
 * Enters the menu's popups, overlays, result screens and their smaller parts in the engine's type
 * registry, through one function that makes one Add call for each type. Add gets no arguments, so
 * whatever the registry learns comes from the type itself; the fields and handlers a class exposes
 * are set out in its own Describe, not here.
 */
#include "screens/RegisterTypes.h"

#include "screens/menu/CreditsPopup.h"
#include "screens/menu/InboxMessageRewardItemUI.h"
#include "screens/menu/InboxMessageUI.h"
#include "screens/menu/NameEntryPopup.h"
#include "screens/menu/ProfileConflictPopup.h"
#include "screens/menu/SettingsOverlay.h"
#include "screens/menu/ThanksForVotingPopup.h"
#include "screens/menu/UIConflictedCloudSave.h"
#include "screens/menu/UserPollFrame.h"
#include "screens/menu/UserPollResponseItem.h"
#include "screens/menu/options/AudioControlUI.h"
#include "screens/menu/options/ControlsOptionUI.h"
#include "screens/menu/options/FullScreenToggle.h"
#include "screens/menu/options/LanguageSelectPopup.h"
#include "screens/menu/options/MenuControlUI.h"
#include "screens/menu/options/PopupGFX.h"
#include "screens/menu/prompts/BroadcastOverlay.h"
#include "screens/menu/prompts/PopupEnableNotifications.h"
#include "screens/menu/prompts/RateGamePopup.h"
#include "screens/menu/results/ResultsChallengeItemUI.h"
#include "screens/menu/results/ResultsStatItem.h"
#include "screens/menu/results/StageChallengeResultsScreen.h"
#include "screens/menu/results/XPResultsContainer.h"
#include "screens/menu/results/XPResultsUINodeKinds.h"

// The calls are sorted by type name, not grouped by folder as the includes are, which makes a
// missing or doubled entry easy to spot. A new type needs both its header above and a line here.
// Not every type has a header of its own name: CreditsScreen, LanguageToggle and
// SettingsMenuControlUI, for example, have no include called after them, so an include that seems
// to match no entry may still be needed.
void RegisterMenuScreenTypes()
{
    engine::TypeRegistry::Add<AudioControlUI>();
    engine::TypeRegistry::Add<BroadcastOverlay>();
    engine::TypeRegistry::Add<ChallengeResultsScreen>();
    engine::TypeRegistry::Add<ControlsOptionUI>();
    engine::TypeRegistry::Add<CreditsPopup>();
    engine::TypeRegistry::Add<CreditsScreen>();
    engine::TypeRegistry::Add<FullScreenToggle>();
    engine::TypeRegistry::Add<InboxMessageRewardItemUI>();
    engine::TypeRegistry::Add<InboxMessageUI>();
    engine::TypeRegistry::Add<LanguageSelectPopup>();
    engine::TypeRegistry::Add<LanguageToggle>();
    engine::TypeRegistry::Add<NameEntryPopup>();
    engine::TypeRegistry::Add<PopupEnableNotifications>();
    engine::TypeRegistry::Add<PopupGFX>();
    engine::TypeRegistry::Add<ProfileConflictPopup>();
    engine::TypeRegistry::Add<RateGamePopup>();
    engine::TypeRegistry::Add<ResultsChallengeItemUI>();
    engine::TypeRegistry::Add<ResultsStatItem>();
    engine::TypeRegistry::Add<SettingsMenuControlUI>();
    engine::TypeRegistry::Add<SettingsOverlay>();
    engine::TypeRegistry::Add<StageChallengeResultsScreen>();
    engine::TypeRegistry::Add<ThanksForVotingPopup>();
    engine::TypeRegistry::Add<UIConflictedCloudSave>();
    engine::TypeRegistry::Add<UserPollFrame>();
    engine::TypeRegistry::Add<UserPollResponseItem>();
    engine::TypeRegistry::Add<XPResultsContainer>();
    engine::TypeRegistry::Add<XPResultsUINode>();
    engine::TypeRegistry::Add<XPResultsUINodeCompanion>();
    engine::TypeRegistry::Add<XPResultsUINodeWeapon>();
}
