/*
 * Gathers the texts by which code refers to phases, screens, popups and scenes, so that a name is
 * spelled in one place. They are plain character pointers: comparing two of them with == compares
 * addresses, so one side has to be a std::string or std::string_view, as the name in
 * Utils::IsOnTop is. A screen and its scene may have the same text or different ones, so neither
 * can stand in for the other.
 */
#pragma once

/// What the interface calls its phases, flow nodes, screens and scenes.
namespace Constants
{

// Phases of the interface
inline constexpr const char* GamePhaseName = "Game";
// A phase's text is no key across the groups: "Game" is both a phase and a scene.
inline constexpr const char* MenuPhaseName = "Menu";
inline constexpr const char* ReloadPhaseName = "Reload";

// Screens and popups
inline constexpr const char* FrameScreenName = "Frame";
inline constexpr const char* GachaRewardsScreenName = "GachaRewards";
inline constexpr const char* StageSelectScreenName = "StageSelect";
inline constexpr const char* PreRunEquipScreenName = "PreRunEquip";
inline constexpr const char* StageChallengeResultsScreenName = "StageChallengeResults";
inline constexpr const char* LootBagScreenName = "LootBags";
// The screen is "BootScreen", while the scene is plain "Boot".
inline constexpr const char* BootScreenName = "BootScreen";
inline constexpr const char* PlayerHubScreenName = "Hub";
// The armory screens end in "Screen", but their scenes do not: "ArmoryWeaponSelectScreen" against
// "ArmoryWeaponSelect".
inline constexpr const char* ArmoryWeaponSelectScreenName = "ArmoryWeaponSelectScreen";
inline constexpr const char* ArmoryWeaponDetailsScreenName = "ArmoryWeaponDetailsScreen";
inline constexpr const char* ArmoryCompanionDetailsScreenName = "ArmoryCompanionDetailsScreen";
inline constexpr const char* StageDetailsScreenName = "StageDetails";
inline constexpr const char* DailyModeScreenName = "DailyMode";
inline constexpr const char* ChapterUnlockedPopupScreenName = "ChapterUnlockedPopup";
inline constexpr const char* EventSelectScreenName = "EventSelect";
inline constexpr const char* EventStageSelectScreenName = "EventStageSelect";
inline constexpr const char* GenericRewardPopupName = "GenericRewardPopup";
inline constexpr const char* GameScreenName = "GameScreen";
inline constexpr const char* EventStageResultsScreenName = "EventStageResults";
inline constexpr const char* BonusIVIScreenName = "BonusIVI";
inline constexpr const char* IngameNotificationScreenName = "IngameNotifications";
inline constexpr const char* StoryRewardsLadderPopupScreenName = "StoryRewardsLadderPopup";

// Scenes
inline constexpr const char* FrameSceneName = "Frame";
// Utils::IsLoadingCheck compares the name of the current object with this text, so changing it
// alone would change when the player counts as waiting.
inline constexpr const char* LoadingSceneName = "Loading";
inline constexpr const char* GameSceneName = "Game";
inline constexpr const char* BootSceneName = "Boot";
inline constexpr const char* UIBackgroundSceneName = "UIBackground";
inline constexpr const char* LootBagSceneName = "LootBags";
inline constexpr const char* StageSelectSceneName = "StageSelect";
inline constexpr const char* PreRunEquipSceneName = "PreRunEquip";
inline constexpr const char* ArmoryWeaponSelectSceneName = "ArmoryWeaponSelect";
inline constexpr const char* ArmoryWeaponDetailsSceneName = "ArmoryWeaponDetails";
inline constexpr const char* DailyModeSceneName = "DailyMode";
inline constexpr const char* ConnectingPopupSceneName = "ConnectingPopup";
// It stands among the scenes although its identifier lacks the word.
inline constexpr const char* ProfileConflictPopupName = "ProfileConflictPopup";
inline constexpr const char* EventEndedPopupSceneName = "EventEndedPopup";
inline constexpr const char* HamburgerMenuSceneName = "HamburgerMenu";
inline constexpr const char* WeaponShareSceneName = "WeaponSharePopup";
inline constexpr const char* SideStorySceneName = "SideStorySelect";
// The same text as PlayerHubScreenName, though the two are separate constants and have to be
// changed separately.
inline constexpr const char* HUBSceneName = "Hub";

} // namespace Constants
