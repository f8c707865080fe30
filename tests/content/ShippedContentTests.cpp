// What the code looks for by name, and what content has to keep to beyond what the packer can see.

#include "content/GameBalanceCatalogue.h"
#include "content/RegisterTypes.h"
#include "content/StoryChaptersDefinition.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/companions/CompanionDefinition.h"
#include "content/economy/GachaDefinitions.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieNames.h"
#include "engine/Engine.h"
#include "engine/assets/AssetBundle.h"
#include "game/RegisterTypes.h"
#include "game/world/TileDefinition.h"
#include "support/Folders.h"

#include <gmock/gmock.h>

#include <map>
#include <optional>
#include <set>

using namespace testing;

namespace
{

class ShippedContent : public Test
{
protected:
    static void SetUpTestSuite()
    {
        RegisterContentTypes();
        RegisterRunTypes();
        engine::EngineSettings settings;
        settings.contentFolder = (BuildRoot() / "content").string();
        s_engine.emplace(settings);
        for (const char* bundle : {"definitions", "weapons", "level_environment", "level_zombies", "level_definitions"})
            ASSERT_NE(engine::AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle), nullptr);
    }
    static void TearDownTestSuite() { s_engine.reset(); }

    template <typename T>
    static T& Load(const char* bundle, const std::string& path)
    {
        T* asset = engine::AssetBundle::Find(bundle)->Load<T>(path);
        if (!asset)
            throw std::runtime_error(path + " is missing");
        return *asset;
    }
    static const GameBalanceCatalogue& Catalogue()
    {
        return Load<GameBalanceCatalogue>("definitions", "GameBalancingData");
    }

    static std::optional<engine::Engine> s_engine;
};

std::optional<engine::Engine> ShippedContent::s_engine;

TEST_F(ShippedContent, HasTheEquipmentThatCodeRefersTo)
{
    std::map<int, const WeaponDefinition*> weapons;
    for (const auto& weapon : Catalogue().m_weaponDefinitions)
        EXPECT_TRUE(weapons.emplace(weapon->m_weaponIndex, weapon.get()).second) << weapon->Name();
    ASSERT_THAT(weapons, AllOf(Contains(Key(0)), Contains(Key(13)), Contains(Key(36))));
    EXPECT_EQ(weapons[0]->Name(), "Unarmed");
    int owned = 0;
    for (const auto& [index, weapon] : weapons)
    {
        EXPECT_GE(weapon->NumWeaponLevels(), index == 0 ? 1 : 3) << weapon->Name();
        owned += weapon->m_equippable && weapon->m_initialOwnState == WeaponInitialOwnState::OWNED ? 1 : 0;
    }
    EXPECT_EQ(owned, 2) << "one for each hand";

    std::set<int> companions;
    for (const auto& companion : Catalogue().m_companionDefinitions)
    {
        EXPECT_TRUE(companions.insert(companion->m_companionIndex).second) << companion->Name();
        EXPECT_GE(companion->NumCompanionLevels(), 3) << companion->Name();
    }
    EXPECT_TRUE(companions.contains(0));

    const GachaBox* crate = Catalogue().m_gachaDefinitions->FindGachaBox("ItemLockboxSmall");
    ASSERT_NE(crate, nullptr);
    ASSERT_NE(crate->Gachas()[0], nullptr);
    EXPECT_THAT(crate->Gachas()[0]->m_options, Contains(Field(&GachaOption::m_item, GachaItem::PREMIUM_CURRENCY)));
}

TEST_F(ShippedContent, HasALevelForEveryStageOfTheStory)
{
    const auto& challenges = Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    int stages = 0;
    for (const ChapterDefinition& chapter : Load<StoryChaptersDefinition>("definitions", "StoryChapters").m_chapters)
    {
        EXPECT_LE(chapter.NumStages(), 10);
        EXPECT_EQ(chapter.m_stageNodeIndices.size(), chapter.m_stageNames.size());
        for (const std::string& name : chapter.m_stageNames)
        {
            SCOPED_TRACE(name);
            ++stages;
            const auto& header =
                Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + name + "Header");
            for (const auto& list : {header.m_challenges, header.m_challengesElite})
                for (const int challenge : list)
                    EXPECT_NE(challenges.GetChallenge(challenge), nullptr) << challenge;

            // Rows of tiles are told apart by exactly equal places.
            const auto& level = Load<LevelDefinition>("level_definitions", "LevelDefinitions/" + name);
            float end = 0;
            for (const PendingTile& tile : level.m_pendingTiles)
            {
                EXPECT_EQ(tile.m_spawnPos.z, end);
                end += tile.m_tileDefinition->m_groundTileDefinition->m_tileDepth;
                for (const PendingPropData* prop : tile.AllProps())
                    EXPECT_TRUE(prop->m_prefab && prop->m_scale.x > 0);
            }
            EXPECT_GE(end, static_cast<float>(header.m_targetDistance) + 100.0f);
            EXPECT_TRUE(engine::AssetBundle::Find("level_environment")
                            ->Contains(level.m_levelLightingDefinitionResource.ResourcePath));
        }
    }
    EXPECT_GE(stages, 8) << "the daily mode opens after the eighth";
}

TEST_F(ShippedContent, AlwaysHasSomebodyToSend)
{
    std::set<ZombieProxy> wanted;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(ZombieSpawnDefinition::StaticType()))
    {
        auto& definition = static_cast<ZombieSpawnDefinition&>(*object);
        definition.Init(500, true);
        EXPECT_EQ(definition.m_ZombieSpawnSections.front().m_zPosStart, 0) << definition.Name();
        for (const auto& placement : definition.m_ZombieSpawnSections)
            for (const ZombieChoice& choice : placement.Section()->m_zombieDefinitions)
                wanted.insert(choice.m_zombieProxy);
    }
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(WeaponCrateSpawnDefinition::StaticType()))
        for (const auto& section : static_cast<WeaponCrateSpawnDefinition&>(*object).m_WeaponCrateSpawnSections)
            for (const ZombieChoice& guard : section.m_guardOptions)
                wanted.insert(guard.m_zombieProxy);
    ASSERT_FALSE(wanted.empty());

    const std::vector<std::string>& counted = Load<ZombieNames>("definitions", "ZombieNames").ZombieNameList;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_zombies")->LoadAll(ProxyZombiesResource::StaticType()))
        for (const SectionProxyZombies& section : static_cast<ProxyZombiesResource&>(*object).m_proxyZombies)
            for (const ZombieProxy proxy : wanted)
            {
                const std::vector<ProxyZombieOption>* options = section.GetProxyZombies(proxy);
                ASSERT_NE(options, nullptr) << object->Name() << " lacks " << base::EnumToText(proxy);
                for (const ProxyZombieOption& option : *options)
                {
                    const auto& zombie = Load<ZombieDefinition>("level_zombies", option.m_zombieDefinition.m_assetPath);
                    EXPECT_NE(zombie.ZombiePrefabName(), "");
                    EXPECT_THAT(counted, Contains(zombie.Name()));
                }
            }
}

TEST_F(ShippedContent, HasTheAnimationsThatZombiesAskFor)
{
    const auto& set = Load<ZombieAnimationSet>("level_zombies", "ZombieAnimationSets/Animations_Default");
    for (const ZombieAnimationSet::Names* names :
         {&set.m_walkAnims, &set.m_fatWalkAnims, &set.m_swatWalkAnims, &set.m_idleAnims, &set.m_jogAnims,
          &set.m_runAnims, &set.m_getUpAnims, &set.m_eatingAnims, &set.m_alertAnims, &set.m_knockbackAnims,
          &set.m_tripAnims, &set.m_HighestExplosionAnims, &set.m_LowExplosionAnims,
          &set.m_deathAnimations.front().m_animations})
    {
        EXPECT_FALSE(names->empty());
        for (const std::string& name : *names)
            EXPECT_TRUE(set.HasAnimation(name)) << name;
    }
}

} // namespace
