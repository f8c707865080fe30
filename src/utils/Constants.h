#pragma once

#include <array>
#include <string_view>

/// Names and numbers that scenes, content, stored values and several parts of the game share. A new constant goes
/// beside its user instead: much of the game is compiled again when this file changes.
namespace Constants
{

// Tags of scene objects
inline constexpr std::string_view TagGameContext = "GameContext";
inline constexpr std::string_view TagPlayerPhysics = "PlayerPhysics";
inline constexpr std::string_view TagZombie = "Zombie";
inline constexpr std::string_view TagZombieAlert = "ZombieAlert";
inline constexpr std::string_view TagCompanionPhysics = "CompanionPhysics";
inline constexpr std::string_view TagFlatWall = "FlatWall";
inline constexpr std::string_view TagZombieManager = "ZombieManager";
inline constexpr std::string_view TagWeaponCrate = "WeaponCrate";
inline constexpr std::string_view TagWaypoint = "Waypoint";
inline constexpr std::string_view TagPlayerModels = "PlayerModels";
inline constexpr std::string_view TagMelee = "Melee";
inline constexpr std::string_view TagGlanceable = "Glanceable";
inline constexpr std::string_view TagImpact = "Impact";
inline constexpr std::string_view TagJumpable = "Jumpable";
inline constexpr std::string_view TagJumpOff = "JumpOff";
inline constexpr std::string_view TagScramble = "Scramble";
inline constexpr std::string_view TagGround = "Ground";
inline constexpr std::string_view TagGapJump = "GapJump";
inline constexpr std::string_view TagFreeAimPoint = "FreeAimPoint";
inline constexpr std::string_view TagTerrain = "Terrain";
inline constexpr std::string_view TagDebugMenu = "DebugMenu";
inline constexpr std::string_view TagGrenadeDebugButton = "GrenadeDebugButton";
inline constexpr std::string_view TagGib = "Gib";
inline constexpr std::string_view TagEnterVehicle = "EnterVehicle";
inline constexpr std::string_view TagAmmoPickup = "AmmoPickup";
inline constexpr std::string_view TagSpawnBox = "SpawnBox";
inline constexpr std::string_view TagLightingPrefab = "LightingPrefab";
inline constexpr std::string_view TagLightingVolume = "LightingVolume";
inline constexpr std::string_view TagZombieBangProp = "ZombieBangProp";
inline constexpr std::string_view TagZombieSurface = "ZombieSurface";
inline constexpr std::string_view TagPropCluster = "PropCluster";
inline constexpr std::string_view TagPropPool = "PropPool";
inline constexpr std::string_view TagNoCollision = "NoCollison"; // as scenes spell it
inline constexpr std::string_view TagLocatorMuzzleFlash = "LocatorMuzzleFlash";
inline constexpr std::string_view TagLocatorBrassEjection = "LocatorBrassEjection";
inline constexpr std::string_view TagLocatorBloodSplatter = "LocatorBloodSplatter";
inline constexpr std::string_view TagLocatorTargetHead = "LocatorTargetHead";
inline constexpr std::string_view TagLocatorTargetChest = "LocatorTargetChest";
inline constexpr std::string_view TagLocatorTargetLeftArm = "LocatorTargetLeftArm";
inline constexpr std::string_view TagLocatorTargetRightArm = "LocatorTargetRightArm";
inline constexpr std::string_view TagLocatorTargetLeftLeg = "LocatorTargetLeftLeg";
inline constexpr std::string_view TagLocatorTargetRightLeg = "LocatorTargetRightLeg";
inline constexpr std::string_view TagLocatorCameraAttach = "LocatorCameraAttach";
inline constexpr std::string_view TagWeaponLookatNode = "WeaponLookatNode";
inline constexpr std::string_view TagGrenadeAttach = "GrenadeAttach";
inline constexpr std::string_view TagZombieMeleeAttach = "ZombieAttach";
inline constexpr std::string_view TagMainCamera = "MainCamera";
inline constexpr std::string_view TagUIPopupCamera = "UIPopupCamera";
inline constexpr std::string_view TagNoWeaponCrateSpawn = "NoWeaponCrateSpawn";
inline constexpr std::string_view TagDebugManager = "DebugManager";

// Physics and render layers
inline constexpr int LayerWater = 4;
inline constexpr int LayerGround = 8;
inline constexpr int LayerNoPlayerCollision = 10;
inline constexpr int LayerShootable = 11;
inline constexpr int LayerZombieSurface = 12;
inline constexpr int LayerProp = 15;
inline constexpr int LayerZombieContact = 21; // the reach of their hands
inline constexpr int LayerPopup = 26;
inline constexpr int LayerStandalone = 27;
inline constexpr int LayerAtmosSound = 28;

// Levels of weapons and companions as the profile stores them; from 0 on, the level they are built to
inline constexpr int WeaponLevelUndiscovered = -3;
inline constexpr int WeaponLevelLocked = -2;
inline constexpr int WeaponLevelUnlocked = -1;
inline constexpr int CompanionLevelLocked = -2;
inline constexpr int CompanionLevelUnlocked = -1;

// Weapons and companions by index
inline constexpr int UnarmedWeaponIndex = 0;
inline constexpr int BruteDoubleWeaponIndex = 13;
inline constexpr int CrossBreedCompanionIndex = 0;
inline constexpr int BorderCollieCompanionIndex = 1;
inline constexpr int GermanShepherdCompanionIndex = 2;
inline constexpr int BullMastiffCompanionIndex = 3;

// What a run and the story hold
inline constexpr int NumWeaponSlots = 2;
inline constexpr int NumCompanionSkillSlots = 3;
inline constexpr int MaxStagesPerChapter = 10;
inline constexpr int ChallengesPerStage = 5;
inline constexpr int ChallengesPerChapter = 3;
inline constexpr int NumStoryChallengesPerGacha = 10;
inline constexpr int NumEndGameCutscenes = 3;

// Story stages that open a part of the game
inline constexpr int EventSideStoriesUnlockStage = 0;
inline constexpr int CompanionsUnlockStage = 3;
inline constexpr int EventUnlockStage = 5;
inline constexpr int WeaponSkinsUnlockStage = 5;
inline constexpr int DailyModeUnlockStage = 8;

// Limits
inline constexpr int GrenadeLimitPerRun = 3;
inline constexpr int GrenadeLimit = 20;
inline constexpr int MaxSpecialAmmo = 20;
inline constexpr int CompanionMaxSkillLevel = 10;
inline constexpr int CompanionNameCharacterLimit = 18;
inline constexpr int BigPurchaseThreshhold = 300; // gold

// Events, daily mode and inbox
inline constexpr int EventMinsToWaitForRewards = 10;
inline constexpr int EventExpirationGracePeriodInDays = 10;
inline constexpr int NumClaimedRewardsToStore = 4;
inline constexpr int DailyModePrizesPerDay = 3;
inline constexpr int DailyModeUpsellFrequency = 3;
inline constexpr int DailyModeMaxUpsells = 3;
inline constexpr int InboxRefreshMinutesLimit = 5;
inline constexpr int NumAdsToWatchBeforeConsent = 0;
inline constexpr int SecondsPerMinute = 60;

// Negative: the ability keeps its own
inline constexpr float SquadAbilityCooldownDefault = -1.0f;
inline constexpr float SquadAbilityInitialCooldownDefault = -1.0f;
inline constexpr float SquadAbilityDurationDefault = -1.0f;

inline constexpr float InputBlockTime = 1.0f;          // seconds
inline constexpr float DefaultPlayerCameraFOV = 25.0f; // degrees

// Words that stand in weapon slots, options and filters
inline constexpr std::string_view WeaponSlotNone = "None";
inline constexpr std::string_view WeaponSlotAny = "Any";
inline constexpr std::string_view WeaponSlotEmpty = "Empty";
inline constexpr std::string_view ChallengeWeaponAny = "Any";
inline constexpr std::string_view EventOverrideNone = "None";
inline constexpr std::string_view EmptyCrate = "EmptyCrate";
inline constexpr std::string_view AnyManufacturer = "anymanufacturer";
inline constexpr std::string_view AnyPlatform = "anyplatform";

// Asset bundles
inline constexpr std::string_view ShaderAssetBundle = "shader";
inline constexpr std::string_view CommonAssetBundle = "common";
inline constexpr std::string_view AudioAssetBundle = "audio";
inline constexpr std::string_view LevelAudioAssetBundle = "level_audio";
inline constexpr std::string_view CompanionsAssetBundle = "companions";
inline constexpr std::string_view LevelCompanionsAssetBundle = "level_companions";
inline constexpr std::string_view MenuCompanionsAssetBundle = "menu_companions";
inline constexpr std::string_view WeaponsAssetBundle = "weapons";
inline constexpr std::string_view LevelWeaponsAssetBundle = "level_weapons";
inline constexpr std::string_view MenuWeaponsAssetBundle = "menu_weapons";
inline constexpr std::string_view UIAssetBundle = "ui";
inline constexpr std::string_view MenuUIAssetBundle = "menu_ui";
inline constexpr std::string_view DefinitionsAssetBundle = "definitions";
inline constexpr std::string_view LevelDefinitionsAssetBundle = "level_definitions";
inline constexpr std::string_view LevelPropsAssetBundle = "level_props";
inline constexpr std::string_view LevelEnvironmentAssetBundle = "level_environment";
inline constexpr std::string_view LevelCutscenesAssetBundle = "level_cutscenes";
inline constexpr std::string_view LevelZombiesAssetBundle = "level_zombies";
inline constexpr std::string_view QAAssetBundle = "qa";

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

// Formats of text-table keys, filled with an index
inline constexpr std::string_view SpecialAmmoNameKeyFormat = "SPECIAL_AMMO_TITLE_{0, 2:00}";
inline constexpr std::string_view SpecialAmmoDescKeyFormat = "SPECIAL_AMMO_DESC_{0, 2:00}";
inline constexpr std::string_view WeaponNameKeyFormat = "WEAPON_TITLE_{0, 2:00}";
inline constexpr std::string_view WeaponDescKeyFormat = "WEAPON_DESC_{0, 2:00}";
inline constexpr std::string_view CompanionShareStringKeyFormat = "COMPANION_SHARE_{0,2:00}";
inline constexpr std::string_view WeaponShareBuildStringKeyFormat = "WEAPON_SHARE_BUILD_{0,2:00}";
inline constexpr std::string_view WeaponShareDetailsStringKeyFormat = "WEAPON_SHARE_DETAILS_{0,2:00}";
inline constexpr std::string_view EventDifficultyNameKeyFormat = "EVENT_DIFF_TITLE_{0,2:00}";
inline constexpr std::string_view CompanionNameStringFormat = "COMPANION_NAME_{0, 2:00}";
inline constexpr std::string_view CompanionSkillDescStringFormat = "COMPANION_SKILL_DESC_{0, 2:00}";
inline constexpr std::string_view CompanionSkillTitleStringFormat = "COMPANION_FLAVOUR_{0, 2:00}";
inline constexpr std::string_view WeaponSkinNameKey = "SKIN_NAME_{0}_{1}";

// Text-table keys
inline constexpr std::string_view GeneralParts = "GENERAL_PARTS";
inline constexpr std::string_view GeneralTreats = "COMPANION_TREATS";
inline constexpr std::string_view GeneralUIStartsIn = "GENERAL_STARTS_IN";
inline constexpr std::string_view GeneralUIEndsIn = "UI_ENDS_IN";
inline constexpr std::string_view GeneralGold = "GENERAL_GOLD";
inline constexpr std::string_view GeneralGoOnlineKey = "GENERAL_GO_ONLINE";
inline constexpr std::string_view ModPointsGeneralKey = "GENERAL_MOD_POINTS";
inline constexpr std::string_view EventPrizeContentParts = "EVENT_CRATE_CONTENTS_PARTS";
inline constexpr std::string_view EventPrizeContentItems = "EVENT_CRATE_CONTENTS_ITEMS";
inline constexpr std::string_view EventPrizeContentTreats = "EVENT_CRATE_CONTENTS_TREATS";
inline constexpr std::string_view EventRewardContentParts = "EVENTS_REWARD_CRATE_CONTENTS_PARTS";
inline constexpr std::string_view EventRewardContentTreats = "EVENTS_REWARD_CRATE_CONTENTS_TREATS";
inline constexpr std::string_view EventCrateRewardsItems = "EVENT_CRATE_REWARDS_ITEMS";
inline constexpr std::string_view EventCrateRewardsParts = "EVENT_CRATE_REWARDS_PARTS";
inline constexpr std::string_view EventCrateRewardsTreats = "EVENT_CRATE_REWARDS_TREATS";
inline constexpr std::string_view EventDifficultyEasy = "EVENT_DIFFICULTY_EASY";
inline constexpr std::string_view EventDifficultyMedium = "EVENT_DIFFICULTY_MEDIUM";
inline constexpr std::string_view EventDifficultyHard = "EVENT_DIFFICULTY_HARD";
inline constexpr std::string_view SkinRarityCommonKey = "SKIN_QUALITY_BASIC";
inline constexpr std::string_view SkinRarityRareKey = "SKIN_QUALITY_ADVANCED";
inline constexpr std::string_view SkinRarityEpicKey = "SKIN_QUALITY_EPIC";
inline constexpr std::string_view SkinRarityLegendaryKey = "SKIN_QUALITY_LEGENDARY";

// Colours of weapon skins, by rarity
inline constexpr std::string_view SkinCommonColorId = "Common";
inline constexpr std::string_view SkinRareColorId = "Rare";
inline constexpr std::string_view SkinEpicColorId = "Epic";
inline constexpr std::string_view SkinLegendaryColorId = "Legendary";

// Keys of the remote configuration
inline constexpr std::string_view DailyCarnageFirstStageOverridePercentKey =
    "DailyCarnageFirstStageOverridePercentAndroid";
inline constexpr std::string_view DollarPerGoldRateKey = "USDPerGoldBase";

// Built-in resources, without ending
inline constexpr std::string_view UIWeaponModelFileFormat = "UI/Weapons/UI_weapon_model_{0, 2:00}";
inline constexpr std::string_view UIWeaponModelOffersFileFormat = "UI/ArmoryDetailsWeapons/{0}";
inline constexpr std::string_view UICompanionModelFileFormat = "Companions/UI/Details/{0}";
inline constexpr std::string_view LevelAssetBundleHeaderPathFormat =
    "LevelDefinitions/AssetBundleHeaders/{0}AssetBundles";
inline constexpr std::string_view StoryChaptersFilePath = "StoryChapterDefinitions/StoryChapters";
inline constexpr std::string_view CompanionSkillsFilePath = "Companions/Skills/CompanionSkills";
inline constexpr std::string_view UIFlowNodesFilePath = "UI/UIFlowNodes";
inline constexpr std::string_view GachaDefinitionsFilePath = "GachaDefinitions/GachaDefinitions";

// Assets in bundles
inline constexpr std::string_view ChallengesFilePath = "Assets/NotResources/Challenges/ChallengeDefinitions.asset";
inline constexpr std::string_view EventChallengesFilePath =
    "Assets/NotResources/Challenges/EventChallengeDefinitions.asset";
inline constexpr std::string_view DailyModeDefinitionsFilePath =
    "Assets/NotResources/DailyModeDefinitions/DailyModeDefinitions.asset";
inline constexpr std::string_view DailyModeBackgroundsFilePath =
    "Assets/NotResources/DailyModeDefinitions/Backgrounds/";
inline constexpr std::string_view LevelDefinitionPath = "Assets/NotResources/LevelDefinitions/{0}.asset";
inline constexpr std::string_view LevelHeaderPath = "Assets/NotResources/LevelDefinitions/Headers/{0}.asset";
inline constexpr std::string_view LevelHeaderSavePathFormat = "Assets/NotResources/LevelDefinitions/Headers/{0}.asset";
inline constexpr std::string_view LevelHeaderDefaultPostfix = "Header";
inline constexpr std::string_view LevelAssetBundleHeaderSavePathFormat =
    "Assets/NotResources/LevelDefinitions/AssetBundleHeaders/{0}AssetBundles.asset";
inline constexpr std::string_view ZombieSpawnDefinitionFilePath =
    "Assets/NotResources/ZombieSpawnDefinitions/{0}.asset";
inline constexpr std::string_view LightingDefinitionFilePath = "Assets/NotResources/LevelLightDefinitions/{0}.asset";
inline constexpr std::string_view WeaponCrateSpawnDefinitionFilePath =
    "Assets/NotResources/WeaponCrateSpawnDefinitions/{0}.asset";
inline constexpr std::string_view EventTypeDefinitionFilePath = "Assets/NotResources/EventTypeDefinitions/{0}.asset";
inline constexpr std::string_view ProxyZombiesResourceFilePath = "Assets/NotResources/ZombieProxyResources/{0}.asset";
inline constexpr std::string_view PropsFolderPath = "Assets/Prefabs/Props";
inline constexpr std::string_view ResourcePrefabFilePath = "Assets/NotResources/{0}.prefab";
inline constexpr std::string_view ResourceAssetFilePath = "Assets/NotResources/{0}.asset";
inline constexpr std::string_view CutsceneNonePath = "Assets/NotResources/Cutscenes/_Cutscene_None.asset";
inline constexpr std::string_view MenuShaderVariants = "Assets/NotResources/MenuShaderVariants.shadervariants";
inline constexpr std::string_view ZombieProxyDefaultFilePath =
    "Assets/NotResources/ZombieProxyResources/_PZR_Default.asset";

// Weapons that the game asks for by name
inline constexpr std::string_view UnarmedWeaponName = "Unarmed";
inline constexpr std::string_view RadioWeaponName = "UnarmedRadio";
inline constexpr std::string_view RadioWeaponGarciaName = "UnarmedRadioGarcia";
inline constexpr std::string_view RadioWeaponBenName = "UnarmedRadioBen";
inline constexpr std::string_view RadioWeaponRookieName = "UnarmedRadioRookie";
inline constexpr std::string_view RadioWeaponHectorName = "UnarmedRadioHector";
inline constexpr std::string_view RadioWeaponKaylaName = "UnarmedRadioKayla";
inline constexpr std::string_view RadioWeaponIssacName = "UnarmedRadioIssac";
inline constexpr std::string_view RadioWeaponFrostyZorozName = "UnarmedRadioFrostyZoroz";
inline constexpr std::string_view RadioWeaponWetZorozName = "UnarmedRadioWetZoroz";
inline constexpr std::string_view RadioWeaponMasonName = "UnarmedRadioMason";
inline constexpr std::string_view RadioWeaponKathyName = "UnarmedRadioKathy";
inline constexpr std::string_view RadioWeaponKathyInfection1Name = "UnarmedRadioKathyInfection1";
inline constexpr std::string_view RadioWeaponKathyInfection2Name = "UnarmedRadioKathyInfection2";
inline constexpr std::string_view RadioWeaponKathyInfection3Name = "UnarmedRadioKathyInfection3";
inline constexpr std::string_view RadioWeaponKathyInfection4Name = "UnarmedRadioKathyInfection4";
inline constexpr std::string_view MountedGunName = "MountedGun02";

// Links, all through our own link service, which knows where the pages live today
extern const std::string_view URLDetect; // the game's page in the store of this device
extern const std::string_view URLForSharing;
extern const std::string_view URLGooglePlayStore;
extern const std::string_view URLiTunesStore;
extern const std::string_view URLRateGame;
extern const std::string_view URLFAQ;
extern const std::string_view URLFacebook;
extern const std::string_view URLInstagram;
extern const std::string_view URLTwitter;
extern const std::string_view URLSubscribe; // to the newsletter
extern const std::string_view URLPrivacyPolicy;
extern const std::string_view URLTermsAndServices;
extern const std::string_view URLIOSManageSubscriptions;
extern const std::string_view URLWraithBaneRecap;
extern const std::string_view URLWraithBaneRecapChinese;
extern const std::string_view URLFeedBack;

// Links that open the game's pages inside other apps
extern const std::string_view URLFacebookAppOpenAndroid;
extern const std::string_view URLFacebookAppOpenIos;
extern const std::string_view URLInstagramAppOpenAndroid;
extern const std::string_view URLInstagramAppOpenIos;
inline constexpr std::string_view FacebookURLScheme = "fb://";
inline constexpr std::string_view InstagramURLScheme = "instagram://";
inline constexpr std::string_view FacebookPackageName = "com.facebook.katana";
inline constexpr std::string_view InstagramPackageName = "com.instagram.android";
inline constexpr int FacebookAppOpenVersion = 3002850; // the first that knows the link above

// Ground textures that mean standing in water
inline constexpr std::array<std::string_view, 1> UnderWaterGroundTextures = {"marsh_floor_dif"};

} // namespace Constants
