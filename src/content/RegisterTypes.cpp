#include "content/RegisterTypes.h"

#include "content/CharacterData.h"
#include "content/EventDefinitions.h"
#include "content/GameBalanceCatalogue.h"
#include "content/GameBalancingManager.h"
#include "content/PoolDefinitions.h"
#include "content/StoryChaptersDefinition.h"
#include "content/analytics/FunnelData.h"
#include "content/bundles/AssetBundleLoader.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/challenges/ChallengeRewardDefinition.h"
#include "content/colours/MasterColourItem.h"
#include "content/companions/CompanionSkills.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/companions/HumanCompanionDefinition.h"
#include "content/companions/SupportCompanionDefinition.h"
#include "content/conditions/ConditionWithContext.h"
#include "content/conditions/MultipleConditions.h"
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
#include "profile/WeaponSkinsDefinition.h"

using engine::TypeRegistry;

void RegisterContentTypes()
{
    TypeRegistry::Add<AssetBundleLoader, AssetBundleManager>();
    TypeRegistry::Add<Condition, GenericIntCompareConditions, MultipleConditions>();
    TypeRegistry::Add<EventTypeDefinition, EventUIPayloadDefinition, RemoteEventCatalogue>();
    TypeRegistry::Add<CharacterData, FunnelData, GamepadMappingDefinition, PoolDefinitions>();
    TypeRegistry::Add<GameBalanceCatalogue, GameBalancingManager, StoryChaptersDefinition>();
    TypeRegistry::Add<ChallengeDefinitions, ChallengeRewardDefinition>();
    TypeRegistry::Add<CompanionDefinition, CompanionSkills, CompanionSpriteDefinitions, HumanCompanionDefinition,
                      SupportCompanionDefinition>();
    TypeRegistry::Add<DailyDifficultyMultiplierDefinition, DailyModeDefinitions, DailyModeRotationDefinition,
                      DailyModeWeeklyMilestoneList>();
    TypeRegistry::Add<GachaDefinitions, RecommendedWeaponLevelDefinitions, RewardsDatabase>();
    TypeRegistry::Add<MasterColourItem, MasterColourList>();
    TypeRegistry::Add<LevelAssetBundlesHeader, LevelDefinition, LevelDefinitionHeader, LevelGenerator,
                      LevelLightingDefinition>();
    TypeRegistry::Add<ChapterCompleteLevelingCondition, ChapterCompleteUnlockCondition, ClassKillsLevelingCondition,
                      CompanionKillsLevelingCondition, GrenadeKillsLevelingCondition, WeaponKillsLevelingCondition>();
    TypeRegistry::Add<PickupSpawnDefinition, ProxyZombiesResource, ProxyZombiesTable, StoryProxyZombies,
                      WeaponCrateSpawnDefinition, ZombieSpawnDefinition, ZombieSpawnSection>();
    TypeRegistry::Add<ChallengeSpriteDefinition, ChapterFinaleSpriteDefinitions, LeaderboardTierIcons,
                      LoadingScreenTipImages, LoadingScreenTipList, PrizeIconDynamicList, SpritesDefinitionManager,
                      StageImageSpriteDefinitions, UIOrdering, WeaponPerkSpritesDefinitions, WeaponSpriteDefinitions>();
    TypeRegistry::Add<SocialGoalDatabase, SocialQuestDatabase>();
    TypeRegistry::Add<AmmoDefinition, AmmoDefinitionList, ArmVisualOverrideData, GlobalWeaponComponentList,
                      WeaponAdditionalDetails, WeaponDefinition, WeaponFireModeUIDefinition, WeaponSkinsDefinition>();
    TypeRegistry::Add<CustomAnimationSet, GhostZombieDefinition, ZombieAnimationSet, ZombieDefinition,
                      ZombieMovementDefinition, ZombieNames>();
}
