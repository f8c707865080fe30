// What the code looks for by name, and what content has to keep to beyond what the packer can see.

#include "content/GameBalanceCatalogue.h"
#include "content/RegisterTypes.h"
#include "content/StoryChaptersDefinition.h"
#include "content/challenges/ChallengeDefinition.h"
#include "content/companions/CompanionDefinition.h"
#include "content/companions/CompanionSpriteDefinitions.h"
#include "content/economy/GachaDefinitions.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "content/levels/LevelGenerator.h"
#include "content/spawning/WeaponCrateSpawnDefinition.h"
#include "content/spawning/ZombieSpawnDefinition.h"
#include "content/sprites/ChallengeSpriteDefinition.h"
#include "content/sprites/ChapterFinaleSpriteDefinitions.h"
#include "content/sprites/StageImageSpriteDefinitions.h"
#include "content/sprites/UIOrdering.h"
#include "content/sprites/WeaponPerkSpritesDefinitions.h"
#include "content/sprites/WeaponSpriteDefinitions.h"
#include "content/weapons/WeaponDefinition.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "content/zombies/ZombieNames.h"
#include "engine/Engine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AnimatorController.h"
#include "engine/assets/AssetBundle.h"
#include "engine/objects/Objects.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Light.h"
#include "engine/picture/ShaderSet.h"
#include "engine/picture/drawing/RenderWorld.h"
#include "engine/sound/SoundSet.h"
#include "game/RegisterTypes.h"
#include "game/props/FootstepSurface.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "game/world/TileDefinition.h"
#include "support/Folders.h"
#include "text/LocalisedAssetManager.h"
#include "text/RegisterTypes.h"
#include "utils/scene/AnimatorExtensions.h"
#include "weapons/RegisterTypes.h"
#include "weapons/WeaponLevelDefinition.h"
#include "weapons/models/WeaponAnimations.h"

#include <gmock/gmock.h>

#include <cmath>
#include <map>
#include <optional>
#include <set>

using namespace testing;

namespace
{

// Runs against the built content instead of JSON made up for a test. One engine with its bundles
// serves the whole suite, so the costly loading happens once, and the tests read definitions,
// prefabs and levels through Load. A new test that needs another bundle has to have it added to
// the list in SetUpTestSuite.
class ShippedContent : public Test
{
protected:
    static void SetUpTestSuite()
    {
        // The types are registered before the first bundle is loaded, since its objects are then
        // asked for by these types.
        RegisterContentTypes();
        RegisterRunTypes();
        RegisterTextTypes();
        RegisterWeaponTypes();
        engine::EngineSettings settings;
        settings.contentFolder = (BuildRoot() / "content").string();
        s_engine.emplace(settings);
        for (const char* bundle : {"definitions", "weapons", "level_environment", "level_props", "level_zombies",
                                   "shader", "level_definitions", "level_weapons", "ui", "menu_ui"})
            ASSERT_NE(engine::AssetBundle::LoadFromFile(BuildRoot() / "content/AssetBundles" / bundle), nullptr);
    }
    // Takes the engine down after the last test instead of leaving it to the end of the program,
    // where the order among statics of different sources is not fixed.
    static void TearDownTestSuite() { s_engine.reset(); }

    // Returns a reference, so callers need no check for null: a missing asset throws, and
    // GoogleTest reports that as a failure of the running test with the path in it. The bundle
    // itself has to be loaded already, because the result of Find is used directly.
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

    // Optional, because the engine can be made only once the content folder is known. It is
    // shared, so what a test changes in a loaded asset can be seen by tests that run after it.
    static std::optional<engine::Engine> s_engine;
};

std::optional<engine::Engine> ShippedContent::s_engine;

TEST_F(ShippedContent, HasTheEquipmentThatCodeRefersTo)
{
    // Keyed by index, so that emplace refuses a second weapon with the same number and the failure
    // names it.
    std::map<int, const WeaponDefinition*> weapons;
    for (const auto& weapon : Catalogue().m_weaponDefinitions)
        EXPECT_TRUE(weapons.emplace(weapon->m_weaponIndex, weapon.get()).second) << weapon->Name();
    // Has to stop the test on failure: weapons[0] would otherwise insert a null pointer and the
    // next line would follow it.
    ASSERT_THAT(weapons, AllOf(Contains(Key(0)), Contains(Key(13)), Contains(Key(36))));
    EXPECT_EQ(weapons[0]->Name(), "Unarmed");
    int owned = 0;
    for (const auto& [index, weapon] : weapons)
    {
        // Weapons that a player can equip need four levels, the others only one.
        EXPECT_GE(weapon->NumWeaponLevels(), weapon->m_equippable ? 4 : 1) << weapon->Name();
        // The condition covers the whole conjunction, so a weapon adds 1 only if it is both
        // equippable and owned from the start.
        owned += weapon->m_equippable && weapon->m_initialOwnState == WeaponInitialOwnState::OWNED ? 1 : 0;
    }
    EXPECT_EQ(owned, 1) << "the others are won";

    std::set<int> companions;
    for (const auto& companion : Catalogue().m_companionDefinitions)
    {
        // The set refuses a repeated index in the same way as the map of weapons does.
        EXPECT_TRUE(companions.insert(companion->m_companionIndex).second) << companion->Name();
        EXPECT_GE(companion->NumCompanionLevels(), 3) << companion->Name();
    }
    EXPECT_TRUE(companions.contains(0));

    const GachaBox* crate = Catalogue().m_gachaDefinitions->FindGachaBox("ItemLockboxSmall");
    ASSERT_NE(crate, nullptr);
    // The box may exist while its first table does not, as a slot with an unknown table gives
    // null. Both are checked before the options are read.
    ASSERT_NE(crate->Gachas()[0], nullptr);
    EXPECT_THAT(crate->Gachas()[0]->m_options, Contains(Field(&GachaOption::m_item, GachaItem::PREMIUM_CURRENCY)));
}

TEST_F(ShippedContent, HasALevelForEveryStageOfTheStory)
{
    const auto& challenges = Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    int stages = 0;
    // A reference into the loaded asset, not a copy. The comparisons of addresses below depend on
    // that.
    const auto& chapters = Load<StoryChaptersDefinition>("definitions", "StoryChapters").m_chapters;
    for (const ChapterDefinition& chapter : chapters)
    {
        EXPECT_LE(chapter.NumStages(), 10);
        EXPECT_EQ(chapter.m_stageNodeIndices.size(), chapter.m_stageNames.size());
        for (const std::string& name : chapter.m_stageNames)
        {
            // Adds the stage's name to each failure in this pass of the loop, including those
            // without a message of their own.
            SCOPED_TRACE(name);
            ++stages;
            const auto& header =
                Load<LevelDefinitionHeader>("definitions", "LevelDefinitions/Headers/" + name + "Header");
            // Compares addresses, not texts, so only the last entry of the last chapter counts,
            // even if its name were used twice.
            const bool isFinal = &name == &chapters.back().m_stageNames.back();
            for (const auto& list : {header.m_challenges, header.m_challengesElite})
                for (const int challenge : list)
                    EXPECT_EQ(challenges.GetChallenge(challenge) == nullptr, isFinal) << challenge;

            // Rows of tiles are told apart by exactly equal places.
            const auto& level = Load<LevelDefinition>("level_definitions", "LevelDefinitions/" + name);
            // Follows the far edge of the ground. With tiles 20 and 30 deep, the next ones must
            // stand at exactly 20 and 50. No tolerance is given, so gaps, overlaps and rounding in
            // the stored places all fail.
            float end = 0;
            for (const PendingTile& tile : level.m_pendingTiles)
            {
                EXPECT_EQ(tile.m_spawnPos.z, end);
                end += tile.m_tileDefinition->m_groundTileDefinition->m_tileDepth;
                for (const PendingPropData* prop : tile.AllProps())
                    EXPECT_TRUE(prop->m_prefab && prop->m_scale.x > 0);
            }
            // The ground has to reach 100 beyond the target distance: a target of 500 needs tiles
            // up to at least 600.
            EXPECT_GE(end, static_cast<float>(header.m_targetDistance) + 100.0f);
            EXPECT_TRUE(engine::AssetBundle::Find("level_environment")
                            ->Contains(level.m_levelLightingDefinitionResource.ResourcePath));
            EXPECT_TRUE(level.m_startCutsceneContainer.IsValid()) << "somebody speaks";
            // An end cutscene is required only of the last stage in each chapter, again told by
            // its address. The start cutscene above is required of all.
            EXPECT_TRUE(level.m_endCutsceneContainer.IsValid() || &name != &chapter.m_stageNames.back());
        }
    }
    EXPECT_GE(stages, 8) << "the daily mode opens after the eighth";
}

/// Whatever stands further behind the player is put away, and nobody leaves what is not there.
TEST_F(ShippedContent, GivesTheLightBackBehindEveryPlaceThatHasItsOwn)
{
    constexpr float PutAwayBehind = 50.0f; // metres
    int left = 0;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(LevelDefinition::StaticType()))
    {
        // The type may be cast without a check, because LoadAll was asked for this type only.
        const auto& tiles = static_cast<LevelDefinition&>(*object).m_pendingTiles;
        for (const PendingTile& tile : tiles)
            for (const PendingPropData* prop : tile.AllProps())
            {
                if (!prop->m_prefab || prop->m_prefab->Tag() != Constants::TagLightingVolume)
                    continue;
                const auto* box = prop->m_prefab->GetComponent<engine::BoxCollider>();
                // The far edge of the volume, measured from the prop's own place. With a centre at
                // 5, a size of 20 and a scale of 2 it is (5 + 10) * 2 = 30 metres ahead.
                const float behindPlace = (box->Centre().z + box->Size().z / 2) * prop->m_scale.z;
                // A volume that reaches the start of the last tile is not left before the level is
                // over.
                if (prop->m_spawnPos.z + behindPlace >= tiles.back().m_spawnPos.z)
                    continue; // the run ends in it
                ++left;
                // Keeps ten metres in hand, so the edge has to lie less than 40 metres from the
                // place: the 30 of the example pass, 45 would not.
                EXPECT_LT(behindPlace, PutAwayBehind - 10) << object->Name() << ", " << prop->m_prefab->Name();
            }
    }
    // Guards against a test that passes because nothing was found, for instance after the tag was
    // renamed.
    EXPECT_GE(left, 5);
}

/// All that is drawn in the light of a torch has other shaders. Compiled in a run, each holds the picture up.
TEST_F(ShippedContent, PreparesTheShadersOfATorchWhereverOneIsCarried)
{
    const auto& shaders = Load<engine::ShaderSet>("shader", "TorchShaderVariants");
    // A prefab can hold other kinds of light too, and only torches ask for these shaders.
    const auto isTorch = [](const engine::Light* light) { return light->Kind() == engine::LightKind::Torch; };
    int carried = 0;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(LevelDefinition::StaticType()))
    {
        // Header and level belong together by name only: a level called X has its header at
        // XHeader.
        const std::string header = "LevelDefinitions/Headers/" + object->Name() + "Header";
        if (!engine::AssetBundle::Find("definitions")->Contains(header))
            continue; // others are built on it
        const std::string& parts = Load<LevelDefinitionHeader>("definitions", header).m_externalWeaponComponentsName;
        const std::string path = "Weapons/Prefabs/ExternalWeaponComponents/" + parts;
        // The empty name has to be tested first. Without parts the path would lead to no prefab,
        // and Load would throw instead of skipping the level.
        if (parts.empty() ||
            std::ranges::none_of(
                Load<engine::SceneObject>("level_weapons", path).GetComponentsInChildren<engine::Light>(), isTorch))
            continue;
        ++carried;
        // Looks for the very same loaded object by its address; another set with equal contents
        // would not do.
        EXPECT_THAT(static_cast<LevelDefinition&>(*object).m_preloadedShaders,
                    Contains(Property(&engine::Ref<engine::ShaderSet>::get, &shaders)))
            << object->Name();
    }
    EXPECT_GE(carried, 5);
}

/// For somebody who plays only the story, and leaves two of the five stars of most stages.
TEST_F(ShippedContent, AsksForNoWeaponThatTheStoryHasNotGivenYet)
{
    // Only progress in the story counts. A weapon that unlocks by kills or events is treated as
    // not won, however many stars there are.
    const auto isWon = [](const ProgressionConditionData& unlock, int stars) {
        return unlock.ProgressionType == ProgressionConditionData::ProgressType::StoryChallenges &&
               unlock.ProgressionTarget <= stars;
    };
    // Standard ammunition needs no prize. Any other type needs a prize for just this weapon class
    // whose own unlock is reached with the same stars.
    const auto hasAmmo = [&](WeaponClass weaponClass, AmmoType type, int stars) {
        const auto& prizes = Catalogue().m_gachaDefinitions->m_AmmoDefinitions;
        return type == AmmoType::STANDARD || std::ranges::any_of(prizes, [&](const GachaAmmoDefinition& ammo) {
                   return ammo.m_weaponClass == weaponClass && ammo.m_ammoType == type &&
                          isWon(ammo.m_unlockData, stars);
               });
    };
    const auto hasWeapon = [&](const ChallengeDefinition& challenge, int stars) {
        const WeaponClass wanted = challenge.m_weaponClass;
        const WeaponWeight weight = challenge.m_weaponWeight;
        // A challenge that names a weapon, or wants a mounted one, is taken to be met by what the
        // level offers, so the player's own weapons are not looked at.
        const bool liesOnTheRoad = challenge.m_weapon != "Any" || wanted == WeaponClass::MOUNTED;
        return liesOnTheRoad || std::ranges::any_of(Catalogue().m_weaponDefinitions, [&](const auto& weapon) {
                   // One single weapon has to meet all of this at once: equippable, open from the
                   // start or won, of the wanted class and weight, and with the ammunition. NONE
                   // means that the challenge does not care about class or weight.
                   return weapon->m_equippable &&
                          (weapon->m_initialOwnState != WeaponInitialOwnState::LOCKED ||
                           isWon(weapon->GetWeaponLevel(0).m_unlockData, stars)) &&
                          (wanted == WeaponClass::NONE || weapon->m_class == wanted) &&
                          (weight == WeaponWeight::NONE || weapon->m_weight == weight) &&
                          hasAmmo(weapon->m_class, challenge.m_ammoType, stars);
               });
    };
    const auto& challenges = Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions");
    int stars = 0;
    for (const ChapterDefinition& chapter : Load<StoryChaptersDefinition>("definitions", "StoryChapters").m_chapters)
    {
        // Elite stages are judged with all five stars of the chapter's stages, on top of what was
        // held when the chapter began. With eight stages in each, the first chapter gives 0 + 40,
        // and the second 24 + 40 = 64.
        const int starsForElite = stars + 5 * chapter.NumStages();
        for (const std::string& name : chapter.m_stageNames)
        {
            const std::string path = "LevelDefinitions/Headers/" + name + "Header";
            const auto& header = Load<LevelDefinitionHeader>("definitions", path);
            for (const int number : header.m_challenges)
                if (const ChallengeDefinition* challenge = challenges.GetChallenge(number))
                    EXPECT_TRUE(hasWeapon(*challenge, stars)) << name << ", " << challenge->m_stringKey;
            for (const int number : header.m_challengesElite)
                if (const ChallengeDefinition* challenge = challenges.GetChallenge(number))
                    EXPECT_TRUE(hasWeapon(*challenge, starsForElite)) << name << " elite, " << challenge->m_stringKey;
            // Added after the checks, so a stage is judged only by the stars from those before it:
            // the third stage of the story is tried with 6.
            stars += 3;
        }
    }
}

/// Puts up a level as far as a runner meets it, and takes it down again.
class BuiltLevel
{
public:
    // Tiles and props from the level's list go up first, at their stored places. A level with a
    // generator also gets ground laid from 0 to 600. Crates and zombies are left out, so only what
    // belongs to the level itself can be in the way.
    explicit BuiltLevel(const LevelDefinition& level)
    {
        for (const PendingTile& tile : level.m_pendingTiles)
        {
            Put(*tile.m_tileDefinition->m_groundTileDefinition->m_groundPrefab, tile.m_spawnPos, {});
            for (const PendingPropData* prop : tile.AllProps())
                Put(*prop->m_prefab, prop->m_spawnPos, prop->m_spawnRotation);
        }
        // The 600 lie beyond the 500 up to which the tests look. The loop ends only because each
        // tile moves z on, so a generated tile needs a depth above zero.
        for (float z = 0; level.m_levelGenerator && z < 600;)
        {
            const GroundTileDefinition& ground =
                *level.m_levelGenerator->GetRandomTileDefinition(z)->m_groundTileDefinition;
            // Generated ground is shifted by half its width to lie evenly about x = 0: a tile 12
            // wide is put at -6. Listed tiles carry their full place already.
            Put(*ground.m_groundPrefab, {-ground.m_tileWidth / 2, 0, z}, {});
            z += ground.m_tileDepth;
        }
    }
    // The destructor destroys the objects, so a copy would destroy them a second time.
    BuiltLevel(const BuiltLevel&) = delete;
    BuiltLevel& operator=(const BuiltLevel&) = delete;
    ~BuiltLevel()
    {
        // Destroyed at once, not at some later point, so that the colliders of one level are gone
        // before the next is built at the same place.
        for (engine::SceneObject* object : m_objects)
            engine::DestroyNow(object);
    }

private:
    void Put(const engine::SceneObject& prefab, const engine::Vector3& place, const engine::Quaternion& turn)
    {
        m_objects.push_back(engine::Instantiate(prefab, place, turn));
    }

    // Owned by this object from Put until the destructor.
    std::vector<engine::SceneObject*> m_objects;
};

TEST_F(ShippedContent, LeavesAWayThroughEveryLevel)
{
    using engine::Physics;
    const engine::Vector3 down(0, -1, 0), ahead(0, 0, 1);
    constexpr float Steepest = 1.3f; // metres up or down in two ahead
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(LevelDefinition::StaticType()))
    {
        // Lives for one pass of the outer loop, so there is only one level in the world while rays
        // are cast.
        const BuiltLevel built(static_cast<LevelDefinition&>(*object));
        float height = 0.0f;
        // Walks the level in steps of 2, and carries the height of the ground along from one step
        // to the next.
        for (float z = 0; z < 500; z += 2)
        {
            // The ray starts 2 above the last height and is 4 long, so from a height of 1 it
            // covers 3 down to -1. It has to reach further than Steepest, or a step that is too
            // high would be reported as missing ground.
            const auto ground = Physics::CastRay({0.3f, height + 2, z}, down, 4, engine::Layers::Mask({"Ground"}));
            // Stops the test, because the hit is read just below and each further step starts from
            // its height.
            ASSERT_TRUE(ground && ground->Object()->GetComponent<FootstepSurface>()) << object->Name() << " at " << z;
            // The first step has no earlier one to compare with.
            if (z > 0)
                EXPECT_NEAR(ground->point.y, height, Steepest) << object->Name() << " at " << z;
            height = ground->point.y;
            bool isFree = false;
            // One open lane of five is enough. Each ball has its centre 1 above the ground and a
            // radius of 0.5, so props lower than half a metre do not block it, and its path of 2
            // ends where the next step begins.
            for (const float x : {-3.0f, -1.5f, 0.0f, 1.5f, 3.0f})
                isFree |= !Physics::CastSphere({x, height + 1, z}, 0.5f, ahead, 2, engine::Layers::Mask({"Prop"}));
            EXPECT_TRUE(isFree) << object->Name() << " is blocked at " << z;
        }
    }
}

/// Where planks or a deck are missing, something unseen carries whoever leaps, and would carry a crate, too.
TEST_F(ShippedContent, StandsNoCrateOverAGap)
{
    constexpr float Gap = 4.5f; // metres from where one leaps, with half a crate
    int gaps = 0;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(LevelDefinition::StaticType()))
    {
        const auto& level = static_cast<LevelDefinition&>(*object);
        for (const PendingTile& tile : level.m_pendingTiles)
        {
            // The gap is marked by a tag inside the ground's prefab, so tiles without that tag are
            // passed over.
            const auto& ground = tile.m_tileDefinition->m_groundTileDefinition->m_groundPrefab;
            const engine::SceneObject* edge = ground->FindBelowByTag(Constants::TagGapJump);
            if (!edge)
                continue;
            ++gaps;
            // The edge's place in the prefab is added to that of the tile, as the level is not
            // built here.
            const float begin = tile.m_spawnPos.z + edge->Transform().Position().z;
            // Looks at the zones of all tiles, because one from a neighbouring tile can reach over
            // this gap.
            for (const PendingTile& other : level.m_pendingTiles)
                for (const PendingWeaponCrateZoneData& zone : other.m_pendingWeaponCrateZones)
                    EXPECT_GE(std::abs(zone.m_spawnPos.z - begin - Gap / 2), (zone.m_scale.z + Gap) / 2)
                        << level.Name() << " at " << zone.m_spawnPos.z;
        }
    }
    // At least one gap has to be found, or the comparison above would never have run.
    EXPECT_GT(gaps, 0);
}

/// A crate whose place is taken steps aside: here behind the racks of nets, or into the water.
TEST_F(ShippedContent, LeavesRoomForTheCratesOfTheMarsh)
{
    constexpr float HalfWidth = 0.7f, HalfLength = 2.5f; // of the room that a crate looks for
    // Both layers count as obstacles here, ground as well as props.
    const uint32_t inTheWay = engine::Layers::Mask({"Ground", "Prop"});
    for (const std::string name : {"Level10", "Level11", "Level12"})
    {
        const auto& level = Load<LevelDefinition>("level_definitions", "LevelDefinitions/" + name);
        // The level has to stand before the question can be asked, since the answer depends on its
        // colliders.
        const BuiltLevel built(level);
        for (const PendingTile& tile : level.m_pendingTiles)
            for (const PendingWeaponCrateZoneData& zone : tile.m_pendingWeaponCrateZones)
                for (const float x : {-0.5f, 0.5f})
                    for (float z = -0.5f; z <= 0.5f; z += 0.05f)
                    {
                        // The fractions run over the zone from edge to edge, along both sides and
                        // in twentieths of its length. A zone at x = 1 with a scale of 4 is tried
                        // at x = -1 and x = 3.
                        const engine::Vector3 place(zone.m_spawnPos.x + x * zone.m_scale.x, 20,
                                                    zone.m_spawnPos.z + z * zone.m_scale.z);
                        // The call wants somewhere to put its hit; only its yes or no matters
                        // here.
                        engine::PhysicsHit hit;
                        EXPECT_TRUE(Utils::CanWeaponCrateBeSpawnedAtPos(place, HalfWidth, HalfLength, hit, inTheWay))
                            << name << " at " << place.z;
                    }
    }
}

TEST_F(ShippedContent, StandsNoCrateBesideTheMarshsPlanks)
{
    using engine::Physics;
    constexpr float HalfACrate = 0.4f;
    // Looks from a height of 6 down to -6. Where there is no ground, or ground without a
    // FootstepSurface, the answer is no.
    const auto isOnWood = [](float x, float z) {
        const auto ground = Physics::CastRay({x, 6, z}, {0, -1, 0}, 12, engine::Layers::Mask({"Ground"}));
        const auto* surface = ground ? ground->Object()->GetComponent<FootstepSurface>() : nullptr;
        return surface && surface->Surface() == FootstepSurface::SurfaceType::FSWood;
    };
    int places = 0;
    for (const std::string name : {"WetFeet", "WetFeetSexton"})
    {
        const auto& level = Load<LevelDefinition>("level_definitions", "LevelDefinitions/" + name);
        const BuiltLevel built(level);
        for (const auto& section : level.m_weaponCrateSpawnDefinition->m_WeaponCrateSpawnSections)
            for (float z = section.m_firstZPosMin; z < 500; z += 5)
            {
                // The furthest that a crate can stand from the middle at the start of the section,
                // with half a crate added. A distance of 1.2 gives 1.6, and both sides are tried.
                const float aside = section.m_xDistance.max.start + HalfACrate;
                // Counts the places where the middle is wood, with true adding 1, so that the
                // check after the loops can tell whether planks were met at all.
                places += isOnWood(0, z);
                // Places whose middle is not wood pass. Where it is, the wood has to reach out to
                // both edges.
                EXPECT_TRUE(!isOnWood(0, z) || (isOnWood(-aside, z) && isOnWood(aside, z))) << name << " at " << z;
            }
    }
    EXPECT_GT(places, 0);
}

TEST_F(ShippedContent, AlwaysHasSomebodyToSend)
{
    // Collects each proxy that zombie sections or crate guards can ask for, once each, before any
    // resource is searched for them.
    std::set<ZombieProxy> wanted;
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(ZombieSpawnDefinition::StaticType()))
    {
        auto& definition = static_cast<ZombieSpawnDefinition&>(*object);
        // The sections are read only after Init. It changes the loaded definition itself, so this
        // one cannot be const.
        definition.Init(500, true);
        // The first section has to begin at 0, or the start of the run would have none.
        EXPECT_EQ(definition.m_ZombieSpawnSections.front().m_zPosStart, 0) << definition.Name();
        for (const auto& placement : definition.m_ZombieSpawnSections)
            for (const ZombieChoice& choice : placement.Section()->m_zombieDefinitions)
                wanted.insert(choice.m_zombieProxy);
    }
    for (engine::Object* object :
         engine::AssetBundle::Find("level_definitions")->LoadAll(WeaponCrateSpawnDefinition::StaticType()))
    {
        const auto& crates = static_cast<WeaponCrateSpawnDefinition&>(*object);
        EXPECT_TRUE(crates.m_prefab && crates.m_prefab->FindBelowByTag("WeaponCrate")) << crates.Name();
        for (const auto& section : crates.m_WeaponCrateSpawnSections)
            for (const ZombieChoice& guard : section.m_guardOptions)
                wanted.insert(guard.m_zombieProxy);
    }
    // With nothing collected, the loops below would pass without a single check.
    ASSERT_FALSE(wanted.empty());

    const std::vector<std::string>& counted = Load<ZombieNames>("definitions", "ZombieNames").ZombieNameList;
    // Each section of each resource has to know all wanted proxies, so a new proxy in one level
    // must be added to all of them.
    for (engine::Object* object :
         engine::AssetBundle::Find("level_zombies")->LoadAll(ProxyZombiesResource::StaticType()))
        for (const SectionProxyZombies& section : static_cast<ProxyZombiesResource&>(*object).m_proxyZombies)
            for (const ZombieProxy proxy : wanted)
            {
                // A null pointer means that the section does not know the proxy. The test stops
                // there, because the list is followed right after.
                const std::vector<ProxyZombieOption>* options = section.GetProxyZombies(proxy);
                ASSERT_NE(options, nullptr) << object->Name() << " lacks " << base::EnumToText(proxy);
                for (const ProxyZombieOption& option : *options)
                {
                    const auto& zombie = Load<ZombieDefinition>("level_zombies", option.m_zombieDefinition.m_assetPath);
                    ASSERT_TRUE(zombie.m_zombiePrefab) << zombie.Name();
                    // These tags have to be somewhere below the prefab's root, and each missing
                    // one is reported by itself.
                    for (const char* place : {"Zombie", "ZombieAlert", "LocatorBloodSplatter", "LocatorTargetHead",
                                              "LocatorTargetChest", "LocatorTargetLeftArm", "LocatorTargetRightArm",
                                              "LocatorTargetLeftLeg", "LocatorTargetRightLeg"})
                        EXPECT_TRUE(zombie.m_zombiePrefab->FindBelowByTag(place)) << zombie.Name() << " " << place;
                    // A zombie that can be sent also needs its name in the ZombieNames list, so
                    // both have to be changed together.
                    EXPECT_THAT(counted, Contains(zombie.Name()));
                }
            }
}

TEST_F(ShippedContent, HasTheAnimationsThatZombiesAskFor)
{
    const auto& set = Load<ZombieAnimationSet>("level_zombies", "ZombieAnimationSets/Dead");
    // Pointers to the lists, so that none is copied. A new list of names in ZombieAnimationSet is
    // not checked until it is added here. Of the death animations only the first group is looked
    // at.
    for (const ZombieAnimationSet::Names* names :
         {&set.m_walkAnims, &set.m_fatWalkAnims, &set.m_swatWalkAnims, &set.m_idleAnims, &set.m_jogAnims,
          &set.m_runAnims, &set.m_getUpAnims, &set.m_eatingAnims, &set.m_alertAnims, &set.m_knockbackAnims,
          &set.m_tripAnims, &set.m_HighestExplosionAnims, &set.m_LowExplosionAnims,
          &set.m_deathAnimations.front().m_animations})
    {
        // An empty list would pass the loop below unnoticed, so it is refused first.
        EXPECT_FALSE(names->empty());
        for (const std::string& name : *names)
            EXPECT_TRUE(set.HasAnimation(name)) << name;
    }
}

TEST_F(ShippedContent, HasAPictureOfWhateverMenusShow)
{
    const auto& weapons = Load<WeaponSpriteDefinitions>("ui", "WeaponSpriteDefinitions");
    const auto& order = Load<UIOrdering>("ui", "UIOrdering");
    for (const auto& weapon : Catalogue().m_weaponDefinitions)
    {
        SCOPED_TRACE(weapon->Name());
        // Pictures are found by the weapon's name, so renaming a weapon means renaming its entry
        // here as well.
        const WeaponSprites* sprites = weapons.FindByName(weapon->Name());
        ASSERT_NE(sprites, nullptr) << "name its pictures in ui/WeaponSpriteDefinitions";
        // These three are needed for each weapon. Those for parts, blueprint and logo further down
        // are asked only of weapons that can be equipped, as is a place of their class in the
        // menu's order.
        EXPECT_TRUE(sprites->DetailsSprite() && sprites->DetailsSpriteLocked() && sprites->HUDSprite());
        if (!weapon->m_equippable)
            continue;
        EXPECT_TRUE(sprites->PartsSprite() && sprites->BluePrintSprite());
        EXPECT_TRUE(sprites->LogoSmallSprite() && sprites->LogoDetailsSprite());
        EXPECT_THAT(order.m_weaponClassOrder, Contains(weapon->m_class));
    }
    const auto& companions = Load<CompanionSpriteDefinitions>("ui", "CompanionSpriteDefinition").m_definitions;
    for (const auto& companion : Catalogue().m_companionDefinitions)
    {
        SCOPED_TRACE(companion->Name());
        // The list is read by the companion's index, so its range is checked first. A negative
        // index becomes a huge number through the cast and fails here too.
        ASSERT_LT(static_cast<size_t>(companion->m_companionIndex), companions.size());
        const CompanionSprites& sprites = companions[static_cast<size_t>(companion->m_companionIndex)];
        // Order matters in this list: an entry put in between would shift the pictures of all
        // companions after it, and the name shows that.
        EXPECT_EQ(sprites.CompanionName, companion->Name());
        EXPECT_TRUE(sprites.BaseSprite() && sprites.LogoSprite() && sprites.TreatSprite() && sprites.ShareSprite());
    }
    const auto& ammunition = Load<WeaponPerkSpritesDefinitions>("ui", "WeaponPerkSpritesDefinitions");
    for (const GachaAmmoDefinition& ammo : Catalogue().m_gachaDefinitions->m_AmmoDefinitions)
    {
        const auto& sprites = ammunition.FindSpritesDefinition(ammo.m_weaponClass, ammo.m_ammoType);
        // The search returns a reference and so cannot say that it found nothing. The first entry
        // is taken as that answer, which means that it must not be the entry of a real prize.
        EXPECT_NE(&sprites, &ammunition.m_definitions.front()) << base::EnumToText(ammo.m_ammoType);
        EXPECT_TRUE(sprites.m_menuSprite && sprites.m_menuUnavailableSprite && sprites.m_hudSprite);
        EXPECT_THAT(order.m_ammoOrder, Contains(ammo.m_ammoType));
    }
    const auto& icons = Load<ChallengeSpriteDefinition>("ui", "UI/ChallengeSpriteDefinition");
    // Remembers for each picture the text key that first used it.
    std::map<const engine::Sprite*, std::string> kindOfIcon;
    for (const ChallengeDefinition& challenge :
         Load<ChallengeDefinitions>("definitions", "Challenges/ChapterChallengeDefinitions").m_challenges)
    {
        const ChallengeSprite* icon = icons.FindByChallenge(challenge);
        ASSERT_TRUE(icon && icon->m_challengeSprite) << challenge.m_stringKey;
        // For a picture already known, emplace changes nothing and gives the earlier entry.
        // Challenges with the same key may therefore share a picture, but the same picture under a
        // second key fails below.
        const auto first = kindOfIcon.emplace(icon->m_challengeSprite.get(), challenge.m_stringKey).first;
        EXPECT_EQ(first->second, challenge.m_stringKey) << "two kinds of challenge look alike";
    }
    const auto& stages = Load<StageImageSpriteDefinitions>("menu_ui", "StageImageSpriteDefinitions");
    const auto& chapters = Load<StoryChaptersDefinition>("definitions", "StoryChapters").m_chapters;
    // Chapters and stages are both asked for by number from 0, so the pictures have to follow the
    // order in StoryChapters.
    for (int chapter = 0; chapter < static_cast<int>(chapters.size()); ++chapter)
    {
        EXPECT_NE(ChapterFinaleSpriteDefinitions::GetChapterFinaleSprite(chapter), nullptr) << chapter;
        for (int stage = 0; stage < chapters[static_cast<size_t>(chapter)].NumStages(); ++stage)
            EXPECT_NE(stages.GetSprite(chapter, stage), nullptr) << chapter << ' ' << stage;
    }
}

} // namespace

TEST_F(ShippedContent, WeaponsHaveModelsThatMoveAsTheGameExpects)
{
    for (const auto& weapon : Catalogue().m_weaponDefinitions)
    {
        const std::string path = "Weapons/Prefabs/" + weapon->m_prefabName;
        engine::SceneObject& model = Load<engine::SceneObject>("level_weapons", path);
        const auto* animator = model.GetComponent<engine::Animator>();
        // The test stops here, since the animator is used further down for weapons that can be
        // equipped.
        ASSERT_TRUE(animator && animator->Controller()) << path;
        EXPECT_TRUE(model.GetComponent<WeaponAnimations>()) << path;
        EXPECT_TRUE(model.FindBelowByTag("WeaponLookatNode")) << path;
        // Shots go where the root points.
        EXPECT_EQ(model.Transform().LocalRotation(), engine::Quaternion::Identity()) << path;
        // What follows is needed only for weapons that a player can carry; the others need just
        // the model, its animator and the node to look at.
        if (!weapon->m_equippable)
            continue;
        EXPECT_TRUE(model.FindBelowByTag("MuzzleFlashLocater")) << path;
        // The parameter tells the two kinds of reloading apart, and each has its clip under
        // another ending.
        const char* reload = animator->HasParameter("ReloadCount") ? "reload02" : "_reload"; // round by round
        // Clips are found by how their names end, so the part before the ending is free for each
        // weapon.
        for (const char* ending : {"_attack", reload, "holster", "draw", "grenade"})
            EXPECT_TRUE(ExtensionMethods::GetClipEndsIn(*animator, ending)) << path << " has no " << ending;
    }
}

// A sound that is asked for and missing is only silence in the game.
TEST_F(ShippedContent, WeaponsHaveTheSoundsThatTheyAskFor)
{
    // All events of all sound sets go into one set of names first, because a sound may be in
    // another set than that of its weapon. A name that occurs twice is reported on the way.
    std::set<std::string> sounds;
    for (const engine::SoundSet* set : engine::AssetBundle::Find("weapons")->LoadAll<engine::SoundSet>())
        for (const auto& event : set->GetEvents())
            EXPECT_TRUE(sounds.insert(event->name).second) << event->name << " is there twice";

    for (const auto& weapon : Catalogue().m_weaponDefinitions)
    {
        // Only the first level's audio data is read; overrides in later levels are not looked at.
        const AudioData& audio = weapon->m_weaponLevels.front().m_componentLoader.m_weaponAudioData;
        if (weapon->m_class == WeaponClass::NONE)
            continue;
        // The folder comes from the override if there is one, otherwise from the weapon's name: a
        // weapon called Rifle without an override needs "SFX/Weapon/Rifle/Shot".
        const std::string own =
            "SFX/Weapon/" + (audio.m_audioIDOverride.empty() ? weapon->Name() : audio.m_audioIDOverride) + "/";
        const bool hasMotor = weapon->m_specialClass == WeaponSpecialClass::ENGINE_MELEE;
        // Weapons with a motor need LoadOn instead of Shot.
        std::set<std::string> wanted{own + "Pickup", own + (hasMotor ? "LoadOn" : "Shot")};
        // The last two go by the weapon's own name even where an override changes the folder of
        // the others.
        if (weapon->m_equippable)
            wanted.insert({own + "Equip", own + "OutOfAmmo", "SFX/WeaponShot/" + weapon->Name(),
                           "SFX/WeaponSelect/" + weapon->Name()});
        auto& model = Load<engine::SceneObject>("level_weapons", "Weapons/Prefabs/" + weapon->m_prefabName);
        // Animation clips can ask for sounds as well. An event with "TriggerAudio" and the
        // argument "ClipOut" adds ClipOut in the weapon's folder, so a new event in a clip needs
        // its sound, too.
        for (const auto& clip : model.GetComponent<engine::Animator>()->Controller()->Clips())
            for (const auto& event : clip->Events())
                if (event.method == "TriggerAudio")
                    wanted.insert(own + std::get<std::string>(event.argument));
        for (const std::string& sound : wanted)
            EXPECT_TRUE(sounds.contains(sound)) << sound << " is missing in weapons/Sounds";
    }
}

TEST_F(ShippedContent, ShowsNoRedBloodWhereTheLawForbidsIt)
{
    // Has to come before the effects are instantiated, so that the copies below are made from the
    // assets for this country.
    Load<LocalisedAssetManager>("definitions", "LocalisedAssetManager").ApplyLocalisedAssets("CN");
    for (const auto& [bundle, path] : {std::pair("level_weapons", "Weapons/Effects/BloodFatal"),
                                       {"level_weapons", "Weapons/Effects/BloodOnEyes"},
                                       {"level_zombies", "Gore/Burst"},
                                       {"level_zombies", "Gore/Cut"}})
    {
        engine::SceneObject* effect = engine::Instantiate(Load<engine::SceneObject>(bundle, path));
        for (engine::ParticleSystem* system : effect->GetComponentsInChildren<engine::ParticleSystem>())
        {
            // Lets a tenth of a second pass, so that there are particles to look at.
            system->Advance(0.1f);
            engine::RenderWorld world;
            system->AddTo(world);
            // Something has to be drawn, as items or as sprites. Otherwise the loops over colours
            // would have nothing to check and pass.
            ASSERT_FALSE(world.items.empty() && world.sprites.empty()) << path;
            // The lower 24 bits have to be zero, while the upper eight are free: 0xff000000 passes
            // and 0xff0000a0 does not. So this asks for black, not merely for another colour than
            // red.
            for (const engine::RenderItem* item : world.items)
                EXPECT_EQ(item->tint & 0xffffff, 0u) << path;
            for (const engine::RenderSprites* sprites : world.sprites)
                for (const engine::Billboard& sprite : sprites->sprites)
                    EXPECT_EQ(sprite.colour & 0xffffff, 0u) << path;
        }
        // The instance belongs to the test and is removed before the next effect is made.
        engine::DestroyNow(effect);
    }
}
