/*
 * Adds the content types to the engine's type registry, one call for each class. There is no
 * condition, no result and no state of its own: the function runs straight through the list. The
 * classes come from the headers above, mostly data assets such as CharacterData and
 * PoolDefinitions, along with a few managers. What fields a type has isn't said here; for the
 * assets that is the work of their Describe functions.
 */
#include "content/RegisterTypes.h"

#include "content/CharacterData.h"
#include "content/EventDefinitions.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/GraphicsDeviceTierData.h"
#include "content/PoolDefinitions.h"
#include "content/ProfilePreset.h"
#include "content/StoryChaptersDefinition.h"
#include "content/analytics/FunnelData.h"
#include "content/bundles/AssetBundleLoader.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/colours/MasterColourItem.h"
#include "content/companions/CompanionSkills.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/companions/FreeRoamingCompanionDefinition.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "content/companions/SquadLeaderCompanionDefinition.h"
#include "content/companions/SupportCompanionDefinition.h"
#include "content/conditions/AppConditions.h"
#include "content/conditions/ConditionWithContext.h"
#include "content/conditions/MultipleConditions.h"
#include "content/conditions/PlayerConditions.h"
#include "content/conditions/SituationConditions.h"
#include "content/conditions/WeaponConditions.h"
#include "content/cutscenes/CutsceneDefinition.h"
#include "content/dailymode/DailyDifficultyMultiplierDefinition.h"
#include "content/dailymode/DailyModeDefinitions.h"
#include "content/dailymode/DailyModeWeeklyMilestoneList.h"
#include "content/economy/GachaDefinitions.h"
#include "content/economy/RewardsDatabase.h"
#include "content/input/GamepadMappingDefinition.h"
#include "content/levels/LevelAssetBundlesHeader.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/levels/LevelGenerator.h"
#include "content/progression/LevelingCondition.h"
#include "content/progression/UnlockCondition.h"
#include "content/social/SocialGoalDatabase.h"
#include "content/spawning/PickupSpawnDefinition.h"
#include "content/spawning/ProxyZombiesTable.h"
#include "content/spawning/StoryProxyZombies.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "content/sprites/ChapterFinaleSpriteDefinitions.h"
#include "content/sprites/LeaderboardTierIcons.h"
#include "content/sprites/LoadingScreenTipList.h"
#include "content/sprites/PrizeIconDynamicList.h"
#include "content/sprites/SpritesDefinitionManager.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "content/sprites/UIOrdering.h"
#include "content/sprites/WeaponPerkSpritesDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/AmmoDefinition.h"
#include "content/weapons/ArmVisualOverrideData.h"
#include "content/weapons/GlobalWeaponComponentList.h"
#include "content/weapons/WeaponAdditionalDetails.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/weapons/WeaponFireModeUIDefinition.h"
#include "content/zombies/CustomAnimationSet.h"
#include "content/zombies/GhostZombieDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "content/zombies/ZombieNames.h"
#include "profile/RecommendedWeaponLevelDefinitions.h"
#include "profile/skins/WeaponSkinsDefinition.h"

// A new content class needs both its header above and a line in here. Keep one line for each type,
// so that it is easy to see whether a class is already on the list.
void RegisterContentTypes()
{
    // The order follows the alphabet, more or less, and not which type needs which:
    // GameBalanceCatalogue comes before RewardsDatabase and WeaponDefinition, though it holds
    // references to both.
    engine::TypeRegistry::Add<AmmoDefinition>();
    engine::TypeRegistry::Add<AmmoDefinitionList>();
    engine::TypeRegistry::Add<AppAndroidCondition>();
    engine::TypeRegistry::Add<AppDebugCondition>();
    engine::TypeRegistry::Add<AppEditorCondition>();
    engine::TypeRegistry::Add<AppIosCondition>();
    engine::TypeRegistry::Add<AppVersionCondition>();
    engine::TypeRegistry::Add<ArmVisualOverrideData>();
    engine::TypeRegistry::Add<AssetBundleLoader>();
    // CharacterDataManager loads its heroes through this manager, whereas the getters in Utils go
    // to Assets directly.
    engine::TypeRegistry::Add<AssetBundleManager>();
    // The type of the whole set, which Utils::GetChallengesDefinition loads as one asset.
    engine::TypeRegistry::Add<ChallengeDefinitions>();
    engine::TypeRegistry::Add<ChallengeRewardDefinition>();
    // The game can't do without an asset of this type: Utils::GetChallengeSpritesDefinition throws
    // when it finds none.
    engine::TypeRegistry::Add<ChallengeSpriteDefinition>();
    engine::TypeRegistry::Add<ChapterCompleteLevelingCondition>();
    engine::TypeRegistry::Add<ChapterCompleteUnlockCondition>();
    engine::TypeRegistry::Add<ChapterFinaleSpriteDefinitions>();
    // One asset of this type exists for a hero, found by the hero's name; CharacterDataManager
    // holds the one in use.
    engine::TypeRegistry::Add<CharacterData>();
    engine::TypeRegistry::Add<ClassKillsLevelingCondition>();
    // The balance catalogue lists companions by this type. The free roaming, human, squad leader
    // and support definitions have lines of their own further down.
    engine::TypeRegistry::Add<CompanionDefinition>();
    engine::TypeRegistry::Add<CompanionEquippedCondition>();
    engine::TypeRegistry::Add<CompanionKillsLevelingCondition>();
    engine::TypeRegistry::Add<CompanionSkills>();
    engine::TypeRegistry::Add<CompanionSpriteDefinitions>();
    engine::TypeRegistry::Add<CompanionUnlockedCondtion>();
    // Stands here under its own name, in addition to the many specific conditions around it, which
    // are each added separately.
    engine::TypeRegistry::Add<Condition>();
    engine::TypeRegistry::Add<ConfigValueCompareIntCondition>();
    engine::TypeRegistry::Add<ConfigValueEnabledCondition>();
    engine::TypeRegistry::Add<ConfigValueEqualsCondition>();
    engine::TypeRegistry::Add<CustomAnimationSet>();
    engine::TypeRegistry::Add<CutsceneDefinition>();
    engine::TypeRegistry::Add<DailyDifficultyMultiplierDefinition>();
    // Reaches the game as a copy: GameBalancingManager clones the catalogue's part, and takes over
    // a new one only when a catalogue brings it.
    engine::TypeRegistry::Add<DailyModeDefinitions>();
    engine::TypeRegistry::Add<DailyModeRotationDefinition>();
    engine::TypeRegistry::Add<DailyModeWeeklyMilestoneList>();
    engine::TypeRegistry::Add<EventCurrentTrackCondition>();
    engine::TypeRegistry::Add<EventTypeDefinition>();
    // RemoteEventCatalogue, further down, refers to assets of this type; both are described in
    // EventDefinitions.cpp.
    engine::TypeRegistry::Add<EventUIPayloadDefinition>();
    engine::TypeRegistry::Add<FunnelData>();
    engine::TypeRegistry::Add<FreeRoamingCompanionDefinition>();
    engine::TypeRegistry::Add<GachaDefinitions>();
    // Its parts are assets in their own right, so the type of each one has a separate line:
    // companions, daily mode and gacha above, recommended levels, rewards and weapons below.
    engine::TypeRegistry::Add<GameBalanceCatalogue>();
    // A component and not a data asset, so the list isn't confined to data. It is declared with
    // ENGINE_TYPE_PLAIN and takes its contents from a GameBalanceCatalogue while the game runs.
    engine::TypeRegistry::Add<GameBalancingManager>();
    engine::TypeRegistry::Add<GameModeCondition>();
    engine::TypeRegistry::Add<GamepadMappingDefinition>();
    engine::TypeRegistry::Add<GenericIntCompareConditions>();
    engine::TypeRegistry::Add<GhostZombieDefinition>();
    engine::TypeRegistry::Add<GlobalWeaponComponentList>();
    // The tiers and devices inside it are records, declared with ENGINE_RECORD. They have Describe
    // functions too but no lines here; only the asset around them is added.
    engine::TypeRegistry::Add<GraphicsDeviceTierData>();
    // An asset apart from the tiers: Initialise reads the thresholds and scores from it and writes
    // the result into a GraphicsDeviceTierData.
    engine::TypeRegistry::Add<GraphicsDeviceTierSettings>();
    engine::TypeRegistry::Add<GrenadeKillsLevelingCondition>();
    engine::TypeRegistry::Add<HumanCompanionDefinition>();
    engine::TypeRegistry::Add<LeaderboardTierIcons>();
    engine::TypeRegistry::Add<LevelAssetBundlesHeader>();
    engine::TypeRegistry::Add<LevelContainsWaterCondition>();
    engine::TypeRegistry::Add<LevelDefinition>();
    // A type separate from LevelDefinition, so that Utils::GetLevelHeader can load what the menus
    // need without asking for the level's definition.
    engine::TypeRegistry::Add<LevelDefinitionHeader>();
    engine::TypeRegistry::Add<LevelGenerator>();
    engine::TypeRegistry::Add<LevelIsDefinitionCondition>();
    engine::TypeRegistry::Add<LevelIsFlashLightCondition>();
    engine::TypeRegistry::Add<LevelLightingDefinition>();
    engine::TypeRegistry::Add<LoadingScreenTipImages>();
    engine::TypeRegistry::Add<LoadingScreenTipList>();
    engine::TypeRegistry::Add<LocalCurrentLanguageCondition>();
    engine::TypeRegistry::Add<LocalCurrentLanguageStringCondition>();
    engine::TypeRegistry::Add<MasterColourItem>();
    engine::TypeRegistry::Add<MasterColourList>();
    engine::TypeRegistry::Add<MultipleConditions>();
    engine::TypeRegistry::Add<NetworkCurrentStateCondition>();
    engine::TypeRegistry::Add<NufStepActiveCondition>();
    engine::TypeRegistry::Add<NufStepCompleteCondition>();
    engine::TypeRegistry::Add<NufStepCondition>();
    engine::TypeRegistry::Add<PickupSpawnDefinition>();
    // Only the asset with the list; a single PoolDefinition is a record within it and isn't added
    // by itself.
    engine::TypeRegistry::Add<PoolDefinitions>();
    engine::TypeRegistry::Add<PrizeIconDynamicList>();
    // Likewise without its entries: ProfilePresetValue is a record that lives inside the preset's
    // list.
    engine::TypeRegistry::Add<ProfilePreset>();
    engine::TypeRegistry::Add<ProfileValueCompareIntCondition>();
    engine::TypeRegistry::Add<ProfileValueCondition>();
    engine::TypeRegistry::Add<ProxyZombiesResource>();
    // Utils::GetEquivalentProxyZombieResource loads an asset of this type for a single question,
    // and makes an empty one itself if the load gives nothing.
    engine::TypeRegistry::Add<ProxyZombiesTable>();
    engine::TypeRegistry::Add<QualitySettingCondition>();
    engine::TypeRegistry::Add<QualitySettingIsCondition>();
    engine::TypeRegistry::Add<QualitySettingMaxCondition>();
    engine::TypeRegistry::Add<QualitySettingMinCondition>();
    engine::TypeRegistry::Add<RandomPercentChanceCondition>();
    // Declared under profile, not content, but added here because GameBalanceCatalogue refers to
    // it. WeaponSkinsDefinition, further down, also comes from there.
    engine::TypeRegistry::Add<RecommendedWeaponLevelDefinitions>();
    engine::TypeRegistry::Add<RemoteEventCatalogue>();
    engine::TypeRegistry::Add<RewardsDatabase>();
    engine::TypeRegistry::Add<RunCompleteCondition>();
    engine::TypeRegistry::Add<RunDistanceRemainingCondition>();
    engine::TypeRegistry::Add<RunDistanceTraveledCondition>();
    engine::TypeRegistry::Add<SocialGoalDatabase>();
    engine::TypeRegistry::Add<SocialQuestDatabase>();
    engine::TypeRegistry::Add<SpritesDefinitionManager>();
    engine::TypeRegistry::Add<SquadLeaderCompanionDefinition>();
    engine::TypeRegistry::Add<StageImageSpriteDefinitions>();
    engine::TypeRegistry::Add<StoryChapterCompleteCondition>();
    // Loaded by Utils::GetStoryChaptersDefinition from one fixed path, so the whole story shares a
    // single asset of this type.
    engine::TypeRegistry::Add<StoryChaptersDefinition>();
    engine::TypeRegistry::Add<StoryEliteModeUnlockedCondition>();
    engine::TypeRegistry::Add<StoryFinalCompletedCondition>();
    engine::TypeRegistry::Add<StoryProxyZombies>();
    engine::TypeRegistry::Add<StoryStageCompleteCondition>();
    engine::TypeRegistry::Add<StoryStagesCompleteCondition>();
    engine::TypeRegistry::Add<SupportCompanionDefinition>();
    engine::TypeRegistry::Add<UIOrdering>();
    engine::TypeRegistry::Add<UiCurrentFlowNodeCondition>();
    engine::TypeRegistry::Add<UiCurrentScreenOrPopupCondition>();
    engine::TypeRegistry::Add<UiIsPopupActive>();
    engine::TypeRegistry::Add<UserDaysPlayedCondition>();
    engine::TypeRegistry::Add<UserSessionsPlayedCondition>();
    engine::TypeRegistry::Add<WeaponAdditionalDetails>();
    engine::TypeRegistry::Add<WeaponCrateSpawnDefinition>();
    // Weapons are looked up by name, which is why GameBalancingManager gives each clone of such an
    // asset the name of its original.
    engine::TypeRegistry::Add<WeaponDefinition>();
    engine::TypeRegistry::Add<WeaponFireModeUIDefinition>();
    engine::TypeRegistry::Add<WeaponHasAmmoTypeCondition>();
    engine::TypeRegistry::Add<WeaponHasFiringTypeCondition>();
    engine::TypeRegistry::Add<WeaponIsClassCondition>();
    engine::TypeRegistry::Add<WeaponIsDefintionCondition>();
    engine::TypeRegistry::Add<WeaponKillsLevelingCondition>();
    engine::TypeRegistry::Add<WeaponLevelCondition>();
    engine::TypeRegistry::Add<WeaponPerkSpritesDefinitions>();
    engine::TypeRegistry::Add<WeaponSkinsDefinition>();
    // Utils::GetWeaponSpritesDefinition gets this one from SpritesDefinitionManager, itself added
    // above, and not by a path of its own.
    engine::TypeRegistry::Add<WeaponSpriteDefinitions>();
    engine::TypeRegistry::Add<ZombieAnimationSet>();
    engine::TypeRegistry::Add<ZombieDefinition>();
    engine::TypeRegistry::Add<ZombieMovementDefinition>();
    engine::TypeRegistry::Add<ZombieNames>();
    engine::TypeRegistry::Add<ZombieSpawnDefinition>();
    engine::TypeRegistry::Add<ZombieSpawnSection>();
}
