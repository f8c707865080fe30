#include "companions/CompanionQueries.h"
#include "content/Definitions.h"
#include "content/GameBalancingManager.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieNames.h"
#include "core/config/Links.h"
#include "game/GameContext.h"
#include "liveops/EventTracks.h"
#include "liveops/events/SurvivalEventManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "profile/prizes/GachaManager.h"
#include "profile/prizes/UnopenedCrates.h"
#include "profile/skins/WeaponSkinsDefinition.h"
#include "utils/Constants.h"

namespace
{

using Values = PlayerProfile::Values;

struct Default
{
    std::string_view key;
    PlayerProfile::Value value;
};

void Add(Values& defaults, std::initializer_list<Default> added)
{
    for (const Default& entry : added)
        defaults.Set(std::string(entry.key), entry.value);
}

void AddSettings(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{MusicMuted, false},
                   {SFXMuted, false},
                   {MusicVolume, 1.0f},
                   {SFXVolume, 1.0f},
                   {NotificationsEnabled, false},
                   {InputScheme, 1},
                   {InputSwipeBased, false},
                   {LiveStreamCamera, false},
                   {LiveStreamMicrophone, false},
                   {PreferedFramerate, 30},
                   {CurrentMode, static_cast<int>(GameMode::Story)},
                   {ZQ1EDaily, false},
                   {PreviousZQ1ESelectedWeapons, ""}});
}

void AddRunSetup(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{RunLevelSelected, "Level01"},
                   {RunLevelHeaderSelected, "Level01Header"},
                   {RunLevelZombieSpawnDefOverride, Constants::EventOverrideNone},
                   {RunLevelLightingOverride, Constants::EventOverrideNone},
                   {RunLevelWeaponSpawnDefOverride, Constants::EventOverrideNone},
                   {RunLevelZombieProxyOverride, Constants::EventOverrideNone},
                   {RunChapterIndex, -1},
                   {RunPrevChapterIndex, -1},
                   {RunStageChapterIndex, -1},
                   {RunPrevStageChapterIndex, -1},
                   {RunStageIndex, -1},
                   {RunEventStageIndex, -1},
                   {RunSideStoryStageIndex, -1},
                   {RunReplayingStage, false},
                   {RunPlayingNewestLevel, false},
                   {RunPlayingEliteMode, false},
                   {RunSoftCurrencyMultiplier, 1.0f},
                   {RunShowIntroCutscene, false},
                   {RunEndGameCutsceneNumToShow, -1},
                   {RunDailyModeKills, true},
                   {RunDailyModeIndex, -1},
                   {RunDailyModeWeaponLevel, -1},
                   {RunDailyModeWeaponPowerLevel, -1},
                   {RunCompanionOverrideLevel, -1},
                   {RunCompanion, -1}});
}

void AddRunResults(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{RunResult, 1},
                   {RunZombiesKilled, 0},
                   {RunZombiesKilledByWeapon(0), 0},
                   {RunZombiesKilledByWeapon(1), 0},
                   {RunZombiesKilledByDog, 0},
                   {RunDistanceRun, 0},
                   {RunGoldEarnt, 0},
                   {RunChallengeBonusPoints, 0}});
}

void AddMenus(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{UIArmorySelectedWeapon, 1},
                   {UIWeaponDetailsViewedFromArmory, true},
                   {UISelectedCompanion, -1},
                   {UISelectedCompanionDetails, 0},
                   {UIChapterIndex, 0},
                   {UIStageChapterIndex, 0},
                   {UIChapterCompleted, -1},
                   {UIStageUnlocked, false},
                   {UIEliteChapterUnlocked, -1},
                   {UIEndingUnlocked, -1},
                   {UILastStoryStagePlayed, -1},
                   {UINextSideStoryCTA, -1},
                   {UIRenamingCompanionID, 0},
                   {UISharingCompanionID, 0},
                   {UISharingWeaponID, 0},
                   {UINavigateToWeaponDetails, false},
                   {UINavigateToLockbox, false},
                   {FromRetryNavigateToLockbox, false},
                   {FromRetryNavigateToWeaponDetails, false},
                   {BlankValue, 0}});
}

void AddEvents(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{EventFirstPlayedDateString, ""},
                   {EventLastPlayedDateString, ""},
                   {EventRunPointsOtherKills, 0},
                   {EventRunOtherKillsCount, 0},
                   {EventRunPointsWeapon01, 0},
                   {EventRunWeapon01Kills, 0},
                   {EventRunPointsWeapon02, 0},
                   {EventRunWeapon02Kills, 0},
                   {EventRunPointsCompanion, 0},
                   {EventRunCompanionKills, 0},
                   {EventRunPointsAmmo, 0},
                   {EventRunAmmoKills, 0},
                   {EventLastScoreSubmissionError, 0},
                   {EventForceEquipNUFShown, false},
                   {UserNameDefined, false}});
    for (int reward = 0; reward < Constants::NumClaimedRewardsToStore; ++reward)
        defaults.Set(EventClaimedRewardMessageGUIDs(reward), "");
    using enum EventTrackType;
    for (const EventTrackType track : {Common, SideStory, Easy, Medium, Hard, EasyMedium})
        PlayerProfile::ApplyDefaultEventMode(track, defaults);
}

void AddDailyMode(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{DailyModePrevDefinition, ""},
                   {DailyModeProgress, 0},
                   {DailyModeGoalsEarned, 0},
                   {DailyModeGoalsAwarded, 0},
                   {DailyModeWeeklyFinished, false},
                   {DailyModeWeeklyFinishedTotal, 0},
                   {DailyModePrevProgress, 0},
                   {DailyModeEpochDay, -1},
                   {DailyModeFirstDayEpoch, -1},
                   {DailyModeFirstDaySeen, false},
                   {DailyModeFirstDayActive, true},
                   {DailyModeNumAttempts, 0},
                   {DailyModeBeaten, 0},
                   {DailyModePrizeWeaponPartIndex, 36},
                   {DailyModeKillsHighScore, 0},
                   {DailyModeDistanceHighScore, 0},
                   {DailyModeRunCompleted, false},
                   {DailyModeUpsellBought, false},
                   {DailyModeUpsellsShown, 0},
                   {DailyModeEpochPrevDay, -1},
                   {DailyModeWeeklyMilestonesJSON, ""},
                   {DailyModeRetriesLeft, 0},
                   {DailyModeWeeklyFirstDaySeen, -1},
                   {DailyModeLastLTEUsed, -1},
                   {DailyModeDeviceTimeCache, int64_t(-1)},
                   {DailyModeLevelHeaderCache, ""},
                   {DailyModeScreenNotVisited, true}});
}

void AddStatistics(Values& defaults)
{
    using namespace ProfileKeys;
    for (const std::string_view key :
         {StatZombiesKilled, StatCriticalHits, StatShanksUsed, StatZombieGlances, StatBulletsFired, StatCratesPickedUp,
          StatDistanceRun, StatBarrelsExploded, StatTotalRuns, StatKillsByGrenade, StatKillsWithPerk,
          StatsDailyModesComplete, StatsWinsWithCompanions, StatCratesOpened})
        defaults.Set(std::string(key), 0);
}

void AddTutorial(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{NUFStep, 0},
                   {NUFVersion, -1},
                   {ShouldSkipRateGame, false},
                   {NumTimesSeenRateGame, 0},
                   {AdaptiveDifficultyLosses, 0},
                   {RetryDeathCounter, 0},
                   {ShowMoreEndingsPopup, false}});
    for (int ending = 1; ending <= Constants::NumEndGameCutscenes; ++ending)
        defaults.Set(HasSeenEndGameCutscene(ending), false);
}

void AddWeapon(const WeaponDefinition& weapon, Values& defaults)
{
    using namespace ProfileKeys;
    const int index = weapon.m_weaponIndex;
    const int level = static_cast<int>(weapon.m_initialOwnState) - static_cast<int>(WeaponInitialOwnState::OWNED);
    Add(defaults, {{WeaponLevel(index), level},
                   {MaxWeaponLevel(index), Constants::WeaponLevelLocked},
                   {UISpecialAmmoSelected(index), 0},
                   {RunSpecialAmmoEquipped(index), 0},
                   {NotificationWeaponLastUpgradableLevelViewed(index), Constants::WeaponLevelLocked},
                   {StatZombiesKilledBy(index), 0},
                   {WeaponSkins(index), ""},
                   {RunWeaponSkin(index), -1}});
    if (!weapon.m_skinsDefinition)
        return;
    for (const auto& skin : weapon.m_skinsDefinition->m_skins)
        Add(defaults, {{WeaponSkinUnlockProgress(index, skin.m_id), -1}, {WeaponSkinSeenStatus(index, skin.m_id), 0}});
}

void AddSlots(Values& defaults)
{
    using namespace ProfileKeys;
    for (int slot = 0; slot < Constants::NumWeaponSlots; ++slot)
        Add(defaults, {{RunWeaponSlotContents(slot), Constants::WeaponSlotNone},
                       {RunWeaponSlotForced(slot), -1},
                       {RunWeaponSlotTrial(slot), -1},
                       {UILastWeaponSlotContents(slot), -1},
                       {UILastAmmoSlotContents(slot), 0}});
    Add(defaults, {{RunPrimaryWeaponAmmoOverride, -1}, {RunCompanionSlotForced, -1}});
}

void AddChallenges(Values& defaults)
{
    using namespace ProfileKeys;
    for (int challenge = 0; challenge < Constants::ChallengesPerStage; ++challenge)
        Add(defaults, {{RunChallengeComplete(challenge), 0},
                       {RunChallengePrevComplete(challenge), false},
                       {RunChallengeProgress(challenge), 0},
                       {RunChallengeTarget(challenge), 1},
                       {RunChapterChallengePrevComplete(challenge), false},
                       {RunChapterChallengeComplete(challenge), false},
                       {RunChapterChallengePrevProgress(challenge), -1},
                       {RunChapterChallengeProgress(challenge), -1}});
}

void AddCompanion(const CompanionDefinition& companion, Values& defaults)
{
    using namespace ProfileKeys;
    using enum CompanionDefinition::InitialOwnState;
    const int index = companion.m_companionIndex;
    Add(defaults, {{CompanionLevel(index), static_cast<int>(companion.m_initialState) - static_cast<int>(OWNED)},
                   {NotificationCompanionLastUpgradableLevelViewed(index), Constants::CompanionLevelLocked},
                   {StatZombiesKilledByCompanion(index), 0},
                   {ProfileKeys::CompanionName(index), ""}});
}

void AddCrates(const GachaDefinitions& crates, Values& defaults)
{
    using namespace ProfileKeys;
    defaults.Set(std::string(LootBagPaid), 0);
    defaults.Set(std::string(UnopenedCrates::Key), "");
    defaults.Set(std::string(UnopenedCrates::PrizeGold), 0);
    for (const LootBagSet& set : crates.m_lootBagSets)
        defaults.Set(LootBagSetCountInShuffle(set.m_lootBagSetIndex), 0);
    for (size_t order = 0; order < crates.m_lootBagDrawOrders.size(); ++order)
        defaults.Set(LootBagDrawOrderCountInShuffle(order), 0);
    for (size_t ammo = 0; ammo < crates.m_AmmoDefinitions.size(); ++ammo)
        defaults.Set(AmmoUnlockSeen(ammo), false);
}

void AddContent(const std::vector<engine::Ref<WeaponDefinition>>& weapons, const std::vector<ChapterProgress>& chapters,
                Values& defaults)
{
    using namespace ProfileKeys;
    if (const auto* names = Utils::GetZombieNames())
        for (const std::string& name : names->ZombieNameList)
            defaults.Set(StatZombieTypeKilled(name), 0);
    for (const auto& weapon : weapons)
        AddWeapon(*weapon, defaults);
    for (int weaponClass = 1; weaponClass < static_cast<int>(WeaponClass::NUM_CLASSES); ++weaponClass)
        defaults.Set(StatZombiesKilledByClass(weaponClass), 0);
    AddSlots(defaults);
    for (const ChapterProgress& chapter : chapters)
        for (const auto& [key, value] : chapter.GetDictionaryDescription())
            defaults.Set(key, value);
    AddChallenges(defaults);
    for (const auto& companion : Utils::GetCompanionList())
        if (companion->m_equippable)
            AddCompanion(*companion, defaults);
    const auto game = GameContext::Instance();
    if (const auto* crates = game && game->BalancingManager ? game->BalancingManager->GachaDefinitions() : nullptr)
        AddCrates(*crates, defaults);
}

void AddSideStories(Values& defaults)
{
    using namespace ProfileKeys;
    for (const std::string_view title : SurvivalEventManager::StoryEventNames)
        defaults.Set(SideStory(title), true);
    Add(defaults, {{LastSideStory, ""}, {NextSideStoryUnlockPopUpIndex, 0}});
}

void AddOnline(Values& defaults)
{
    using namespace ProfileKeys;
    Add(defaults, {{DebugURCEnvironment, "None"},
                   {RestoredFromCloud, false},
                   {CloudNotificationsAsk, false},
                   {DisableCheatDetection, false},
                   {LastStoryStagesPlayed, ""}});
    const int page = static_cast<int>(Brenzo::Core::Links::ExternalPageKey::Campaign);
    Add(defaults, {{PagePromoTime(page), -1}, {SharePostTime(page), -1}});
}

} // namespace

Values PlayerProfile::InitialiseDefaultValues(const std::vector<engine::Ref<WeaponDefinition>>& weapons,
                                              const std::vector<::ChapterProgress>& chapters)
{
    using namespace ProfileKeys;
    Values defaults;
    AddSettings(defaults);
    AddRunSetup(defaults);
    AddRunResults(defaults);
    AddMenus(defaults);
    AddEvents(defaults);
    Add(defaults, {{WBRewardsCollected, false}, {VEXILRewardsCollected, false}, {LegacyRewardsCollected, false}});
    AddDailyMode(defaults);
    AddStatistics(defaults);
    AddTutorial(defaults);
    Add(defaults, {{ProfileKeys::CompanionsUnlocked, false}, {InboxMessageData, "{}"}, {GooglePlayLoginStatus, -1}});
    AddContent(weapons, chapters, defaults);
    AddOnline(defaults);
    AddSideStories(defaults);
    OnDefaultsInitialised.Raise(defaults);
    Add(defaults, {{MissionsMigratedFlag, false},
                   {HubModeButtonLocked("Daily", EventTrackType::Common), true},
                   {HubModeButtonLocked("Event", EventTrackType::Easy), true},
                   {HubModeButtonLocked("Event", EventTrackType::Medium), true},
                   {ShouldShowCorvaneButton, true},
                   {CachedOrbaltID, -1}});
    return defaults;
}

void PlayerProfile::ApplyDefaultEventMode(EventTrackType track, Values& defaults)
{
    using namespace ProfileKeys;
    using namespace ExtensionMethods;
    const std::pair<const EventTrackKey&, Value> ofEachTrack[] = {{EventCurrentLevelIndexKey, -1},
                                                                  {EventMilestoneCratesOpenedKey, 0},
                                                                  {EventJourneyPointsKey, 0},
                                                                  {EventTotalPointsKey, 0},
                                                                  {EventJourneyKillsKey, 0},
                                                                  {EventLastPointsProcessedForRewardsKey, 0},
                                                                  {EventLastBestPointsProcessedForRewardsKey, 0},
                                                                  {EventBestJourneyPointsKey, 0},
                                                                  {EventCompletedJourneyPointsKey, 0},
                                                                  {EventCurrentIDKey, -1},
                                                                  {EventLastRunResultKey, 0},
                                                                  {EventHasPlayedCurrentKey, false},
                                                                  {EventHasSeenCurrentKey, false},
                                                                  {EventLastGoodSubmittedIDKey, 0},
                                                                  {EventScoreUnsentKey, false},
                                                                  {EventDifficultyTierKey, -1},
                                                                  {EventSquadSavesThisJourneyKey, 0},
                                                                  {EventDifficultyRewardsCollected, "[]"}};
    for (const auto& [key, value] : ofEachTrack)
        defaults.Set(GetModeBasedProfileValue(track, key.Value()), value);
}
