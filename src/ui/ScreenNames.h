#pragma once

#include <string_view>

/// What the interface calls its phases, flow nodes, screens and scenes.
namespace Constants
{

// Phases of the interface
inline constexpr std::string_view GamePhaseName = "Game";
inline constexpr std::string_view MenuPhaseName = "Menu";
inline constexpr std::string_view ReloadPhaseName = "Reload";

// Flow nodes
inline constexpr std::string_view PreRunEquipFlowNodeName = "PreRunEquip";
inline constexpr std::string_view CompanionSelectFlowNodeName = "PreRunEquipCompanionSelect";
inline constexpr std::string_view ArmoryWeaponDetailsFlowNodeName = "ArmoryWeaponDetails";

// Screens and popups
inline constexpr std::string_view FrameScreenName = "Frame";
inline constexpr std::string_view GachaRewardsScreenName = "GachaRewards";
inline constexpr std::string_view StageSelectScreenName = "StageSelect";
inline constexpr std::string_view PreRunEquipScreenName = "PreRunEquip";
inline constexpr std::string_view StageChallengeResultsScreenName = "StageChallengeResults";
inline constexpr std::string_view LootBagScreenName = "LootBags";
inline constexpr std::string_view GachaLockboxInfoScreenName = "GachaLockboxInfoPopup";
inline constexpr std::string_view BootScreenName = "BootScreen";
inline constexpr std::string_view PlayerHubScreenName = "Hub";
inline constexpr std::string_view ArmoryWeaponSelectScreenName = "ArmoryWeaponSelectScreen";
inline constexpr std::string_view ArmoryWeaponDetailsScreenName = "ArmoryWeaponDetailsScreen";
inline constexpr std::string_view ArmoryCompanionDetailsScreenName = "ArmoryCompanionDetailsScreen";
inline constexpr std::string_view StageDetailsScreenName = "StageDetails";
inline constexpr std::string_view DailyModeScreenName = "DailyMode";
inline constexpr std::string_view ChapterUnlockedPopupScreenName = "ChapterUnlockedPopup";
inline constexpr std::string_view EventSelectScreenName = "EventSelect";
inline constexpr std::string_view EventStageSelectScreenName = "EventStageSelect";
inline constexpr std::string_view CompanionNameEntryScreenName = "CompanionNameEntryPopup";
inline constexpr std::string_view DailyUpsellPopupScreenName = "DailyUpsell";
inline constexpr std::string_view GenericRewardPopupName = "GenericRewardPopup";
inline constexpr std::string_view GameScreenName = "GameScreen";
inline constexpr std::string_view EventStageResultsScreenName = "EventStageResults";
inline constexpr std::string_view CompanionDetailsScreenName = "ArmoryCompanionDetailsScreen";
inline constexpr std::string_view BonusIVIScreenName = "BonusIVI";
inline constexpr std::string_view DailyModeResultsScreenName = "DailyModeResults";
inline constexpr std::string_view IngameNotificationScreenName = "IngameNotifications";
inline constexpr std::string_view EventLeaderboardScreenName = "EventLeaderBoardPopup";
inline constexpr std::string_view SubscriptionOfferScreenName = "SubscriptionOfferPopup";
inline constexpr std::string_view StoryRewardsLadderPopupScreenName = "StoryRewardsLadderPopup";

// Scenes
inline constexpr std::string_view FrameSceneName = "Frame";
inline constexpr std::string_view LoadingSceneName = "Loading";
inline constexpr std::string_view GameSceneName = "Game";
inline constexpr std::string_view BootSceneName = "Boot";
inline constexpr std::string_view UIBackgroundSceneName = "UIBackground";
inline constexpr std::string_view LootBagSceneName = "LootBags";
inline constexpr std::string_view StageSelectSceneName = "StageSelect";
inline constexpr std::string_view PreRunEquipSceneName = "PreRunEquip";
inline constexpr std::string_view GachaLockboxInfoSceneName = "GachaLockboxInfoPopup";
inline constexpr std::string_view ArmoryWeaponSelectSceneName = "ArmoryWeaponSelect";
inline constexpr std::string_view ArmoryWeaponDetailsSceneName = "ArmoryWeaponDetails";
inline constexpr std::string_view GachaRewardsSceneName = "GachaRewards";
inline constexpr std::string_view CompanionNameEntrySceneName = "CompanionNameEntryPopup";
inline constexpr std::string_view DailyUpsellPopupSceneName = "DailyUpsellPopup";
inline constexpr std::string_view DailyModeSceneName = "DailyMode";
inline constexpr std::string_view ConnectingPopupSceneName = "ConnectingPopup";
inline constexpr std::string_view ProfileConflictPopupName = "ProfileConflictPopup";
inline constexpr std::string_view EventEndedPopupSceneName = "EventEndedPopup";
inline constexpr std::string_view HamburgerMenuSceneName = "HamburgerMenu";
inline constexpr std::string_view WeaponShareSceneName = "WeaponSharePopup";
inline constexpr std::string_view SideStorySceneName = "SideStorySelect";
inline constexpr std::string_view HUBSceneName = "Hub";

} // namespace Constants
