/*
 * Holds the names of stored values as constants, so that writer and reader cannot drift apart in
 * spelling. Plain names are string views; names with a variable part are IndexedKey objects, which
 * build the full text when called with an index. PlayerProfile, PlayerStats and the debugging
 * functions hand these names to the profile or its storage. What counts there is the text in
 * quotes, which in some places differs from the constant's name, so a constant can be renamed but
 * its text cannot.
 */
#pragma once

#include "core/text/StringUtils.h"

#include <string>
#include <string_view>

/// The names under which the profile keeps everything. They stand in every save: a name that changes loses what the
/// player has.
namespace ProfileKeys
{

/// A name for each weapon, slot, chapter, …: WeaponLevel(7) is "WeaponLevel_07".
class IndexedKey
{
public:
    // Explicit, so that plain text is not taken for a format by accident; constexpr, so that the
    // keys below are constants.
    constexpr explicit IndexedKey(std::string_view format) : m_format(format) {}

    // Takes as many arguments as the format has places, in their order. They may be text as well
    // as numbers: StatZombieTypeKilled is called with a zombie's name.
    template <typename... Indices>
    std::string operator()(const Indices&... indices) const
    {
        // Each call builds a new string that the caller owns; a string_view of it is good only
        // while that string lives.
        return StringUtils::Format(m_format, indices...);
    }

private:
    // Does not own the format, which therefore has to outlive the key. The literals below last as
    // long as the program.
    std::string_view m_format;
};

/// Stored with the first defaults, and no part of them.
inline constexpr std::string_view ProfileInitialised = "ProfileInitialised";

// Settings
inline constexpr std::string_view MusicMuted = "MusicMuted";
// Separate from the volume, so muting loses no setting.
inline constexpr std::string_view SFXMuted = "SFXMuted";
inline constexpr std::string_view MusicVolume = "MusicVolume"; // 0 to 1
inline constexpr std::string_view SFXVolume = "SFXVolume";
inline constexpr std::string_view NotificationsEnabled = "NotificationsEnabled";
inline constexpr std::string_view InputScheme = "InputScheme";
inline constexpr std::string_view InputSwipeBased = "InputSwipeBased";
inline constexpr std::string_view LiveStreamCamera = "LiveStreamCamera";
inline constexpr std::string_view LiveStreamMicrophone = "LiveStreamMicrophone";
// The single r in the middle belongs to the stored name and has to stay.
inline constexpr std::string_view PreferedFramerate = "PreferedFramerate";

// The mode being played
inline constexpr std::string_view CurrentMode = "CurrentMode"; // see GameMode
inline constexpr std::string_view ZQ1EDaily = "ZQ1EDaily";     // the endgame variant of the daily mode
inline constexpr std::string_view PreviousZQ1ESelectedWeapons = "PreviousZQ1ESelectedWeapons";

// Money; see CurrencyHandler
inline constexpr std::string_view SoftCurrency = "SoftCurrency";
// After holding 500 and spending 200, SoftCurrency is 300 and this is still 500.
inline constexpr std::string_view SoftCurrencyMax = "SoftCurrencyMax"; // the most ever held
inline constexpr std::string_view PremiumCurrency = "PremiumCurrency";
inline constexpr std::string_view PremiumCurrencyMax = "PremiumCurrencyMax";
inline constexpr std::string_view ModPoints = "ModPoints";
inline constexpr std::string_view ModPointsMax = "ModPointsMax";

// The story, by chapter and stage; see ChapterProgress
inline constexpr IndexedKey HighestStageCompleted("HighestStageCompleted_{0,2:00}");
// The chapter comes first: (2, 5) gives \"ChapterStageChallenges_02_05\". Exchanged arguments give
// another valid name, so a mistake raises no error.
inline constexpr IndexedKey ChapterStageChallenges("ChapterStageChallenges_{0,2:00}_{1,2:00}");
// Elite results have names of their own, so they do not overwrite the ordinary ones of the same
// stage.
inline constexpr IndexedKey ChapterStageEliteChallenges("ChapterStageEliteChallenges_{0,2:00}_{1,2:00}");

// Weapons, by index. Levels: −3 undiscovered, −2 locked, −1 unlocked, from 0 on built.
inline constexpr IndexedKey WeaponLevel("WeaponLevel_{0,2:00}");
inline constexpr IndexedKey MaxWeaponLevel("MaxWeaponLevel_{0,2:00}");
// Padded to three digits where WeaponLevel has two: weapon 7 is \"_007\" here.
inline constexpr IndexedKey UISpecialAmmoSelected("UISpecialAmmoSelected_{0,3:000}");
// Reset for every defined weapon when a level is set up, not just for those in the slots.
inline constexpr IndexedKey RunSpecialAmmoEquipped("RunSpecialAmmoEquipped_{0,3:000}");
inline constexpr IndexedKey NotificationWeaponLastUpgradableLevelViewed(
    "NotificationWeaponLastUpgradableLevelViewed_{0, 2:00}");
// Without padding, so weapon 7 is \"StatZombiesKilledBy_7\". PlayerStats leaves it alone in the
// daily mode.
inline constexpr IndexedKey StatZombiesKilledBy("StatZombiesKilledBy_{0}");
// One text holds them all: \"1,4\" stands for skins 1 and 4.
inline constexpr IndexedKey WeaponSkins("WeaponSkins_{0,2:00}"); // numbers of the owned ones, with commas between
inline constexpr IndexedKey RunWeaponSkin("RunWeaponSkin_{0,3:000}");
// The weapon comes before the skin: (7, 2) gives \"Weapon_07_Skin_02_UnlockProgress\".
inline constexpr IndexedKey WeaponSkinUnlockProgress("Weapon_{0,2:00}_Skin_{1,2:00}_UnlockProgress");
// Takes its arguments in the same order as WeaponSkinUnlockProgress.
inline constexpr IndexedKey WeaponSkinSeenStatus("Weapon_{0,2:00}_Skin_{1,2:00}_SeenStatus");

// Companions, by index. Levels: −2 locked, −1 unlocked, from 0 on adopted.
inline constexpr IndexedKey CompanionLevel("CompanionLevel_{0,2:00}");
inline constexpr IndexedKey NotificationCompanionLastUpgradableLevelViewed(
    "NotificationCompanionLastUpgradableLevelViewed_{0, 2:00}");
// PlayerStats has a count only for equippable companions.
inline constexpr IndexedKey StatZombiesKilledByCompanion("StatZombiesKilledByCompanion_{0}");
inline constexpr IndexedKey CompanionName("CompanionName_{0,2:00}"); // as the player calls it
// A switch of its own beside the levels: SkipNUF sets it and also gives companion 0 a level.
inline constexpr std::string_view CompanionsUnlocked = "CompanionsUnlocked";
// The stored text has \"Key\" before the underscore, which the constant's name lacks.
inline constexpr IndexedKey AmmoUnlockSeen("AmmoUnlockSeenKey_{0}"); // by its place among the crates' ammunition

// What menus choose for a run
inline constexpr std::string_view RunLevelSelected = "RunLevelSelected";
inline constexpr std::string_view RunLevelHeaderSelected = "RunLevelHeaderSelected";
// This and the other three overrides are cleared together when a level is set up, so they have to
// be chosen after that.
inline constexpr std::string_view RunLevelZombieSpawnDefOverride = "RunLevelZombieSpawnDefOverride";
inline constexpr std::string_view RunLevelLightingOverride = "RunLevelLightingOverride";
inline constexpr std::string_view RunLevelWeaponSpawnDefOverride = "RunLevelWeaponSpawnDefOverride";
inline constexpr std::string_view RunLevelZombieProxyOverride = "RunLevelZombieProxyOverride";
// Neither the level setup nor the end of a run resets the chapter and stage indices, so they last
// until they are written again.
inline constexpr std::string_view RunChapterIndex = "RunChapterIndex";
inline constexpr std::string_view RunPrevChapterIndex = "RunPrevChapterIndex";
// Not interchangeable with RunStageIndex, which goes on counting across chapters.
inline constexpr std::string_view RunStageChapterIndex = "RunStageChapterIndex"; // within the chapter
inline constexpr std::string_view RunPrevStageChapterIndex = "RunPrevStageChapterIndex";
inline constexpr std::string_view RunStageIndex = "RunStageIndex"; // within the story
inline constexpr std::string_view RunEventStageIndex = "RunEventStageIndex";
inline constexpr std::string_view RunSideStoryStageIndex = "RunSideStoryStageIndex";
inline constexpr std::string_view RunReplayingStage = "RunReplayingStage";
inline constexpr std::string_view RunPlayingNewestLevel = "RunPlayingNewestLevel";
inline constexpr std::string_view RunPlayingEliteMode = "RunPlayingEliteMode";
// The level setup does not reset this but takes it from the GachaManager, so a value written
// earlier is lost.
inline constexpr std::string_view RunSoftCurrencyMultiplier = "RunSoftCurrencyMultiplier";
// SkipNUF sets it to false, but the next level setup puts the default back.
inline constexpr std::string_view RunShowIntroCutscene = "RunShowIntroCutscene";
inline constexpr std::string_view RunEndGameCutsceneNumToShow = "RunEndGameCutsceneNumToShow";
inline constexpr std::string_view RunDailyModeKills = "RunDailyModeKills"; // today's goals count kills, else distance
inline constexpr std::string_view RunDailyModeIndex = "RunDailyModeIndex";
// Cleared at the level setup and again at the end of a run, as is the power level, so neither is
// left for a run in another mode.
inline constexpr std::string_view RunDailyModeWeaponLevel = "RunDailyModeWeaponLevel"; // plus 1
inline constexpr std::string_view RunDailyModeWeaponPowerLevel = "RunDailyModeWeaponPowerLevel";
inline constexpr std::string_view RunCompanionOverrideLevel = "RunCompanionOverrideLevel"; // plus 1
inline constexpr std::string_view RunCompanion = "RunCompanion";
inline constexpr std::string_view RunCompanionSlotForced = "RunCompanionSlotForced"; // takes the place of RunCompanion
inline constexpr std::string_view RunPrimaryWeaponAmmoOverride = "RunPrimaryWeaponAmmoOverride";
// Slots count from 0, so the first is \"RunWeaponSlotContents_00\". It holds a name, while the
// weapon keys above are numbered by index.
inline constexpr IndexedKey RunWeaponSlotContents("RunWeaponSlotContents_{0,2:00}"); // a weapon's name
inline constexpr IndexedKey RunWeaponSlotForced("RunWeaponSlotForced_{0,2:00}");
// Cleared at the end of a run and on leaving the game but not by the level setup, so a trial
// chosen before the setup remains.
inline constexpr IndexedKey RunWeaponSlotTrial("RunWeaponSlotTrial_{0,2:00}"); // lent for one run

// What came of a run
inline constexpr std::string_view RunResult = "RunResultKey"; // 0 won, 1 lost, 2 left
// The last run's number, written when the player leaves it; the total over all runs is
// StatZombiesKilled.
inline constexpr std::string_view RunZombiesKilled = "RunZombiesKilled";
// No underscore and no padding: slot 0 is \"RunZombiesKilledByWeapon0\".
inline constexpr IndexedKey RunZombiesKilledByWeapon("RunZombiesKilledByWeapon{0}"); // by slot
// Holds the kills of whichever companion is selected, not of one certain companion.
inline constexpr std::string_view RunZombiesKilledByDog = "RunZombiesKilledByDog";
// Rounded to whole metres before it is stored.
inline constexpr std::string_view RunDistanceRun = "RunDistanceRun"; // metres
// Cleared by the level setup and not at the end of a run, so it can still be read between the two.
inline constexpr std::string_view RunGoldEarnt = "RunGoldEarnt";
inline constexpr std::string_view RunChallengeBonusPoints = "RunChallengeBonusPoints";
// A number rather than a flag, so test it against zero. Both the level setup and the end of a run
// clear it.
inline constexpr IndexedKey RunChallengeComplete("RunChallengeComplete_{0,2:00}"); // how often
// Stays through the end of a run, when RunChallengeComplete is cleared; only the level setup
// resets it.
inline constexpr IndexedKey RunChallengePrevComplete("RunChallengePrevComplete_{0,2:00}");
inline constexpr IndexedKey RunChallengeProgress("RunChallengeProgress_{0,2:00}");
// Like RunChallengePrevComplete, cleared by the level setup alone.
inline constexpr IndexedKey RunChallengeTarget("RunChallengeTarget_{0,2:00}");
// Numbered 0 to 2. The four keys for chapter challenges are cleared together, at the level setup
// and at the end of a run.
inline constexpr IndexedKey RunChapterChallengeComplete("RunChapterChallengeComplete_{0,2:00}");
inline constexpr IndexedKey RunChapterChallengePrevComplete("RunChapterChallengePrevComplete_{0,2:00}");
inline constexpr IndexedKey RunChapterChallengeProgress("RunChapterChallengeProgress_{0,2:00}");
inline constexpr IndexedKey RunChapterChallengePrevProgress("RunChapterChallengePrevProgress_{0,2:00}");

// What one screen tells the next
inline constexpr std::string_view UIArmorySelectedWeapon = "UIArmorySelectedWeapon";
inline constexpr std::string_view UIWeaponDetailsViewedFromArmory = "UIWeaponDetailsViewedFromArmory";
inline constexpr std::string_view UISelectedCompanion = "UISelectedCompanion";
inline constexpr std::string_view UISelectedCompanionDetails = "UISelectedCompanionDetails";
inline constexpr std::string_view UIChapterIndex = "UIChapterIndex";
inline constexpr std::string_view UIStageChapterIndex = "UIStageChapterIndex";
inline constexpr std::string_view UIChapterCompleted = "UIChapterCompleted";
// Reset with the end-of-run values although it belongs to the screens, so it has to be read before
// that.
inline constexpr std::string_view UIStageUnlocked = "UIStageUnlocked";
inline constexpr std::string_view UIEliteChapterUnlocked = "UIEliteChapterUnlocked"; // until its card was closed
inline constexpr std::string_view UIEndingUnlocked = "UIEndingUnlocked";             // likewise
inline constexpr std::string_view UILastStoryStagePlayed = "UILastStoryStagePlayed";
inline constexpr std::string_view UINextSideStoryCTA = "UINextSideStoryCTA";
inline constexpr std::string_view UIRenamingCompanionID = "UIRenamingCompanionID";
inline constexpr std::string_view UISharingCompanionID = "UISharingCompanionID";
inline constexpr std::string_view UISharingWeaponID = "UISharingWeaponID";
inline constexpr std::string_view UINavigateToWeaponDetails = "UINavigateToWeaponDetails";
inline constexpr std::string_view UINavigateToLockbox = "UINavigateToLockbox";
inline constexpr std::string_view FromRetryNavigateToLockbox = "FromRetryNavigateToLockbox";
inline constexpr std::string_view FromRetryNavigateToWeaponDetails = "FromRetryNavigateToWeaponDetails";
// Survives the level setup, which empties RunWeaponSlotContents.
inline constexpr IndexedKey UILastWeaponSlotContents("UILastWeaponSlotContents_{0,2:00}");
inline constexpr IndexedKey UILastAmmoSlotContents("UILastAmmoSlotContents_{0,2:00}");

// Live events; for what each track has of its own see EventTracks.h
inline constexpr std::string_view EventFirstPlayedDateString = "EventFirstPlayedDateString";
inline constexpr std::string_view EventLastPlayedDateString = "EventLastPlayedDateString";
// The ten names from here to EventRunAmmoKills form pairs of points and kills, so a new source of
// points needs two names.
inline constexpr std::string_view EventRunPointsOtherKills = "EventRunPointsOtherKills";
inline constexpr std::string_view EventRunOtherKillsCount = "EventRunOtherKillsCount";
// The 01 is part of a fixed name, not an index that a call fills in.
inline constexpr std::string_view EventRunPointsWeapon01 = "EventRunPointsWeapon01";
inline constexpr std::string_view EventRunWeapon01Kills = "EventRunWeapon01Kills";
inline constexpr std::string_view EventRunPointsWeapon02 = "EventRunPointsWeapon02";
inline constexpr std::string_view EventRunWeapon02Kills = "EventRunWeapon02Kills";
inline constexpr std::string_view EventRunPointsCompanion = "EventRunPointsCompanion";
inline constexpr std::string_view EventRunCompanionKills = "EventRunCompanionKills";
inline constexpr std::string_view EventRunPointsAmmo = "EventRunPointsAmmo";
inline constexpr std::string_view EventRunAmmoKills = "EventRunAmmoKills";
inline constexpr std::string_view EventLastScoreSubmissionError = "EventLastScoreSubmissionError";
inline constexpr std::string_view EventForceEquipNUFShown = "EventForceEquipNUFShown";
inline constexpr std::string_view UserNameDefined = "UserNameDefined";
// Numbered with two digits: 3 gives \"EventClaimedRewardMessageGUIDs_03\".
inline constexpr IndexedKey EventClaimedRewardMessageGUIDs("EventClaimedRewardMessageGUIDs_{0,2:00}");

inline constexpr std::string_view BlankValue = "BlankValue"; // where side stories keep what they do not count

// Side stories
inline constexpr IndexedKey SideStory("SideStory_{0}"); // by the text key of its title
// The underscore at the end belongs to the stored name, although no number follows it.
inline constexpr std::string_view LastSideStory = "LastSideStory_";
// Ends in an underscore as well, and is likewise used as it stands.
inline constexpr std::string_view NextSideStoryUnlockPopUpIndex = "NextSideStoryUnlockPopUpIndex_";
inline constexpr std::string_view WBRewardsCollected = "WBRewardsCollected";
inline constexpr std::string_view VEXILRewardsCollected = "VEXILRewardsCollected";
inline constexpr std::string_view LegacyRewardsCollected = "LegacyRewardsCollected";

// The daily mode
inline constexpr std::string_view DailyModePrevDefinition = "DailyModePrevDefinition";
inline constexpr std::string_view DailyModeProgress = "DailyModeProgress"; // goals reached today
inline constexpr std::string_view DailyModeGoalsEarned = "DailyModeGoalsEarned";
inline constexpr std::string_view DailyModeGoalsAwarded = "DailyModeGoalsAwarded";
inline constexpr std::string_view DailyModeWeeklyFinished = "DailyModeWeeklyFinished";
inline constexpr std::string_view DailyModeWeeklyFinishedTotal = "DailyModeWeeklyFinishedTotal";
inline constexpr std::string_view DailyModePrevProgress = "DailyModePrevProgress";
// A plain day number, so the distance between two days is a subtraction: 20000 and 20003 are three
// days apart.
inline constexpr std::string_view DailyModeEpochDay = "DailyModeEpochDay"; // last known day, from 1970-01-01
inline constexpr std::string_view DailyModeFirstDayEpoch = "DailyModeFirstDayEpoch";
inline constexpr std::string_view DailyModeFirstDaySeen = "DailyModeFirstDaySeen";
inline constexpr std::string_view DailyModeFirstDayActive = "DailyModeFirstDayActive";
inline constexpr std::string_view DailyModeNumAttempts = "DailyModeNumAttempts";
inline constexpr std::string_view DailyModeBeaten = "DailyModeBeaten";
// The stored text ends in \"Key\", unlike the constant's name.
inline constexpr std::string_view DailyModePrizeWeaponPartIndex = "DailyModePrizeWeaponPartIndexKey";
inline constexpr std::string_view DailyModeKillsHighScore = "DailyModeKillsHighScore";
inline constexpr std::string_view DailyModeDistanceHighScore = "DailyModeDistanceHighScore";
inline constexpr std::string_view DailyModeRunCompleted = "DailyModeRunCompleted";
inline constexpr std::string_view DailyModeUpsellBought = "DailyModeUpsellBought";
inline constexpr std::string_view DailyModeUpsellsShown = "DailyModeUpsellsShown";
inline constexpr std::string_view DailyModeEpochPrevDay = "DailyModeEpochPrevDay";
inline constexpr std::string_view DailyModeWeeklyMilestonesJSON = "DailyModeWeeklyMilestonesJSON";
inline constexpr std::string_view DailyModeRetriesLeft = "DailyModeRetriesLeft";
inline constexpr std::string_view DailyModeWeeklyFirstDaySeen = "DailyModeWeeklyFirstDaySeen";
inline constexpr std::string_view DailyModeLastLTEUsed = "DailyModeLastLTEUsed";
inline constexpr std::string_view DailyModeDeviceTimeCache = "DailyModeDeviceTimeCache";
inline constexpr std::string_view DailyModeLevelHeaderCache = "DailyModeLevelHeaderCache";
inline constexpr std::string_view DailyModeScreenNotVisited = "DailyModeScreenNotVisited";

// Statistics
inline constexpr std::string_view StatZombiesKilled = "StatZombiesKilled";
// Raised by one for each critical hit, whether or not the hit kills.
inline constexpr std::string_view StatCriticalHits = "StatCriticalHits";
// Counts uses; the zombie killed by one is counted separately under StatZombiesKilled.
inline constexpr std::string_view StatShanksUsed = "StatShanksUsed";
// Raised by a stumble that has a zombie as its cause.
inline constexpr std::string_view StatZombieGlances = "StatZombieGlances";
// Includes detonated projectiles, not bullets alone.
inline constexpr std::string_view StatBulletsFired = "StatBulletsFired";
inline constexpr std::string_view StatCratesPickedUp = "StatCratesPickedUp";
inline constexpr std::string_view StatDistanceRun = "StatDistanceRun";
inline constexpr std::string_view StatBarrelsExploded = "StatBarrelsExploded";
// Not among the names that PlayerStats counts during a run, so GetCurrentRunStat gives 0 for it;
// OnRunEnd raises it in the profile directly.
inline constexpr std::string_view StatTotalRuns = "StatTotalRuns";
// Thrown grenades only; kills by a grenade attached to a weapon go to that weapon.
inline constexpr std::string_view StatKillsByGrenade = "StatKillsByGrenade";
// Rises in addition to the weapon's class, for kills with ammunition other than STANDARD.
inline constexpr std::string_view StatKillsWithPerk = "StatKillsWithPerk";
// Begins with \"Stats\", not \"Stat\" as the names above do, and the difference is part of the
// stored name.
inline constexpr std::string_view StatsDailyModesComplete = "StatsDailyModesComplete";
inline constexpr std::string_view StatsWinsWithCompanions = "StatsWinsWithCompanions";
inline constexpr std::string_view StatCratesOpened = "StatCratesOpened";
// Kinds that the list does not have get no count, even though the total rises.
inline constexpr IndexedKey StatZombieTypeKilled("StatZombieTypeKilled_{0}"); // by a name of ZombieNames
// Takes the number of the WeaponClass, from 1 on. Reordering that enum would give the stored
// counts to other classes.
inline constexpr IndexedKey StatZombiesKilledByClass("StatZombiesKilledByClass_{0}");

// Tutorial, questions asked once, cutscenes
inline constexpr std::string_view NUFStep = "NUFStep";
// SkipNUF stores the current version together with the step, so the two are to be changed
// together.
inline constexpr std::string_view NUFVersion = "NUFVersion";
inline constexpr std::string_view ShouldSkipRateGame = "ShouldSkipRateGame";
inline constexpr std::string_view NumTimesSeenRateGame = "NumTimesSeenRateGame";
inline constexpr std::string_view AdaptiveDifficultyLosses = "AdaptiveDifficultyLosses";
inline constexpr std::string_view RetryDeathCounter = "RetryDeathCounter";
inline constexpr std::string_view ShowMoreEndingsPopup = "ShowMoreEndingsPopup";
// Counts from 1 and has no underscore: the first is \"HasSeenEndGameCutscene1\".
inline constexpr IndexedKey HasSeenEndGameCutscene("HasSeenEndGameCutscene{0}"); // 1 to 3
// Nothing separates the two parts: 1 and 2 give \"HubModeButtonLocked12\", so the names stay
// distinct as long as each part is one character long.
inline constexpr IndexedKey HubModeButtonLocked("HubModeButtonLocked{0}{1}");    // by mode and EventTrackType

// Online, inbox and the rest
inline constexpr std::string_view InboxMessageData = "InboxMessageDataKey"; // JSON
inline constexpr std::string_view GooglePlayLoginStatus = "GooglePlayLoginStatus";
inline constexpr std::string_view RestoredFromCloud = "RestoredFromCloud";
inline constexpr std::string_view CloudNotificationsAsk = "CloudNotificationsAsk";
// Parted by semicolons, where WeaponSkins has commas, so the two cannot share a separator when
// they are read.
inline constexpr std::string_view LastStoryStagesPlayed = "LastStoryStagesPlayed"; // up to four: "3;12;14"
// The number stands in the middle: 2 gives \"Page2PromoTime\".
inline constexpr IndexedKey PagePromoTime("Page{0}PromoTime");                     // seconds since 1970
// Built in the same way: 2 gives \"SharePost2Time\".
inline constexpr IndexedKey SharePostTime("SharePost{0}Time");
inline constexpr std::string_view MissionsMigratedFlag = "MissionsMigratedFlag";
inline constexpr std::string_view DebugURCEnvironment = "DebugURCEnvironment";
inline constexpr std::string_view ShouldShowCorvaneButton = "ShouldShowCorvaneButton";
inline constexpr std::string_view CachedOrbaltID = "CachedOrbaltID";
inline constexpr std::string_view DisableCheatDetection = "DisableCheatDetection";
inline constexpr std::string_view LootBagPaid = "LootBagPaid"; // gold, until the bag is open
// Has two digits, so 3 gives \"LootBagSetCountInShuffle_03\".
inline constexpr IndexedKey LootBagSetCountInShuffle("LootBagSetCountInShuffle_{0,2:00}");
inline constexpr IndexedKey LootBagDrawOrderCountInShuffle("LootBagDrawOrderCountInShuffle_{0,2:00}");

} // namespace ProfileKeys
