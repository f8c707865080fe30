/*
 * Checks weapon crates from planning to pickup: what they contain, where they may stand, what they
 * show when reused and how many weapon models a level needs. Contents are tested by planning the
 * level again with a chosen number of crates and collecting them one by one. Places are tested by
 * asking the manager for a free spot near a wall, and then along the roads of all story levels.
 * Most tests change the profile or the manager first and read the result after, so the order
 * within a test matters.
 */
#include "ArmedRun.h"

#include "companions/CompanionQueries.h"
#include "content/StoryChaptersDefinition.h"
#include "content/levels/LevelDefinition.h"
#include "content/levels/LevelDefinitionHeader.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "game/world/Layers.h"
#include "game/world/Tags.h"
#include "liveops/ChapterProgress.h"
#include "liveops/daily/CompetitiveEndgameModeManager.h"
#include "liveops/daily/GravestoneBonus.h"
#include "support/Fields.h"
#include "utils/Constants.h"
#include "weapons/WeaponQueries.h"
#include "weapons/ammo/AmmoComponent.h"
#include "weapons/crates/WeaponCrate.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/models/WeaponModelCache.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <memory>
#include <set>

using engine::SceneObject;
using engine::Vector3;
using testing::ElementsAre;
using testing::FloatNear;
using testing::IsEmpty;

namespace
{

class CrateTest : public ArmedRunTest
{
protected:
    static WeaponCrateManager& Crates() { return *Game().WeaponCrateManager; }

    /// Plans the level again, with so many crates far ahead.
    void Plan(int crates)
    {
        // Read before Init replaces the plan, as the new plan needs the same prefab for Collect to
        // spawn.
        const auto prefab = Crates().SpawnDefinition()->m_prefab;
        // The fixture owns the plan, so it stays alive after this function returns. A second call
        // destroys the former plan, and the Init below then hands over the new one.
        m_plan = std::make_unique<WeaponCrateSpawnDefinition>();
        m_plan->m_prefab = prefab;
        auto& section = m_plan->m_WeaponCrateSpawnSections.emplace_back();
        section.m_firstZPosMin = section.m_firstZPosMax = 300.0f;
        section.m_zDistance = {1.0f};
        // Crates stand one metre apart from 300 on, and the limit falls half a metre behind the
        // last. With 2 crates they are at 300 and 301 and the limit is 301.5, so the one at 302 no
        // longer fits.
        const float last = 300.0f + static_cast<float>(crates) - 0.5f;
        const LevelDefinitionHeader& header = *World()->m_levelDefinitionHeader;
        // The manager measures this from the end of the level, so the limit is turned into a
        // distance from the target. Both fields must be set before Init plans the crates.
        SetField(Crates(), "m_noCratesEndOfLevelDistance", static_cast<float>(header.m_targetDistance) - last);
        SetField(Crates(), "m_numCratesToOverrideForNewWeapon", 2);
        Crates().Init(*World()->m_levelDefinition, header, *m_plan);
    }
    static void SetNew(std::string_view weapon, bool isNew)
    {
        // A weapon counts as new as long as no zombie was killed with it; one kill is enough to
        // make it old.
        const int index = Utils::GetWeaponDefinitionFromName(weapon)->m_weaponIndex;
        Profile().SetValue(ProfileKeys::StatZombiesKilledBy(index), isNew ? 0 : 1);
    }
    /// What the next crate gives: 'G'renades, rounds for the 'P'rimary or 'S'econdary weapon, or nothing.
    static char Collect()
    {
        // With both stocks at zero, any stored round afterwards must come from this crate.
        for (const WeaponBehaviour* weapon : {Attack().PrimaryWeapon(), Attack().SecondaryWeapon()})
            weapon->GetComponent<AmmoComponent>()->SetAmmoStored(0);
        const int grenades = Game().GrenadeAttack->Grenades();
        SceneObject* crate = World()->SpawnProp(*Crates().SpawnDefinition()->m_prefab, {0, 0, 20}, {}, false);
        Crates().CollectWeaponCrate(*crate->GetComponentInChildren<engine::Collider>());
        // Grenades are asked for first because such a crate brings rounds too; the other way round
        // it would pass for a 'P' or 'S'.
        return Game().GrenadeAttack->Grenades() > grenades    ? 'G'
               : Attack().PrimaryWeapon()->AmmoStored() > 0   ? 'P'
               : Attack().SecondaryWeapon()->AmmoStored() > 0 ? 'S'
                                                              : '-';
    }

    std::unique_ptr<WeaponCrateSpawnDefinition> m_plan;
};

TEST_F(CrateTest, FavourANewWeaponAndBeginWithIt)
{
    const struct
    {
        int chapter, crates;
        bool primaryIsNew, secondaryIsNew;
        // Both together must be as long as the number of crates, and the rest must be written in
        // alphabetical order, since the found letters are sorted before comparing.
        std::string first, rest; // the rest in any order
    } cases[] = {
        {1, 2, false, false, "", "GP"},   {1, 10, false, true, "SS", "GPPPSSSS"}, {1, 10, true, true, "", "GPPPPPSSSS"},
        {0, 4, false, false, "", "PPSS"}, {0, 2, true, false, "PP", ""}, // nothing is left for the bag
    };
    StartRun();
    for (const auto& given : cases)
    {
        // The chapter must be set before Plan. The cases in chapter 0 expect no grenades, those in
        // chapter 1 exactly one.
        Profile().SetValue(ProfileKeys::RunChapterIndex, given.chapter);
        SetNew(Pistol, given.primaryIsNew);
        SetNew(Rifle, given.secondaryIsNew);
        Plan(given.crates);
        std::string found;
        std::generate_n(std::back_inserter(found), given.crates, Collect);
        // Sorts only behind the fixed beginning. For "SS" and ten crates the first two letters
        // keep their order and the other eight become GPPPSSSS; with "PP" and two crates there is
        // nothing left to sort.
        std::sort(found.begin() + std::ssize(given.first), found.end());
        EXPECT_EQ(found, given.first + given.rest);
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateTest, BringRoundsWithGrenadesAlsoForALoneWeapon)
{
    // The same rifle alone, once in the primary and once in the secondary slot.
    const std::pair<std::string_view, std::string_view> slots[] = {{Rifle, Constants::WeaponSlotNone},
                                                                   {Constants::WeaponSlotNone, Rifle}};
    StartMenus();
    for (const auto& [primary, secondary] : slots)
    {
        JoinRun(primary, secondary);
        for (int crate = 0; crate < 10; ++crate)
        {
            // Emptied before each crate, so every single one has to bring rounds and not just the
            // first.
            Attack().EquippedWeapon()->GetComponent<AmmoComponent>()->SetAmmoStored(0);
            // Awards a grenade directly instead of drawing one, which makes all ten crates grenade
            // crates.
            Crates().AwardCrateContents({CrateItem::Grenade, 1}, 0);
            EXPECT_GT(Attack().AmmoStored(), 0) << "they are painted on every crate";
        }
        LeaveRun();
    }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateTest, StepAsideTowardsThePlayer)
{
    StartRun();
    Wait(0.5f);
    // Puts the player to one side and a wall across the wanted spot at x 0, z 30, then returns the
    // x and z the manager settles on.
    const auto place = [](float playerX, std::string_view tag) {
        Game().PlayerMovement->Transform().SetPosition({playerX, 0, 0});
        SceneObject* wall = SceneObject::Create("Wall");
        wall->SetLayer(Constants::LayerProp);
        wall->SetTag(tag);
        wall->Transform().SetPosition({0, 0.5f, 30});
        wall->AddComponent<engine::BoxCollider>(); // a metre each way
        Vector3 found(0, WeaponCrateManager::AboveAll, 30);
        // The vector is both the wish and the answer: the manager overwrites it with the place
        // found.
        EXPECT_TRUE(Crates().FindSpawnPosNear(found));
        // Destroyed at once, because a wall left standing would block the next call as well.
        engine::DestroyNow(wall);
        return std::vector{found.x, found.z};
    };
    // The wall reaches half a metre to each side, and the crate moves to 1.5 on the side of the
    // player. A jumpable wall is not passed sideways: the crate stays in the middle and moves on
    // ten metres, from 30 to 40.
    EXPECT_THAT(place(2, "Impact"), ElementsAre(FloatNear(1.5f, 0.1f), 30));
    EXPECT_THAT(place(-2, "Impact"), ElementsAre(FloatNear(-1.5f, 0.1f), 30));
    EXPECT_THAT(place(2, Constants::TagJumpable), ElementsAre(0, 40)) << "nobody can collect it in a jump";
}

TEST_F(CrateTest, StandOnFreeRoad)
{
    StartRun();
    Wait(0.5f);
    // The wish stays at z 30 and only the wall moves, so the results show how much room a crate
    // needs before and behind an obstacle.
    const auto place = [](float wallZ) {
        SceneObject* wall = SceneObject::Create("Wall");
        wall->SetLayer(Constants::LayerProp);
        wall->Transform().SetPosition({0, 0.5f, wallZ});
        wall->AddComponent<engine::BoxCollider>(); // a metre each way
        Game().PlayerMovement->Transform().SetPosition({2, 0, 0});
        Vector3 found(0, WeaponCrateManager::AboveAll, 30);
        EXPECT_TRUE(Crates().FindSpawnPosFrom(found));
        engine::DestroyNow(wall);
        return std::vector{found.x, found.z};
    };
    // A wall six metres further on sends the crate beside that wall, at z 36. A wall four metres
    // before the spot leaves x at 0 but pushes the crate to z 36, ten metres behind it.
    EXPECT_THAT(place(36), ElementsAre(FloatNear(1.5f, 0.1f), 36)) << "not right before the wall";
    EXPECT_THAT(place(26), ElementsAre(0, 36)) << "nor hidden right behind it";
}

TEST_F(CrateTest, ShowWhatWaitsInThemEachTimeTheyAreUsedAgain)
{
    using Type = WeaponCrate::CrateTypeEnum;
    StartRun();
    Profile().SetValue(ProfileKeys::ZQ1EDaily, true);
    auto& endgame = *CompetitiveEndgameModeManager::Instance();
    endgame.m_selectedCompanions = {Utils::GetCompanionDefinitionByName("Mongrel")};
    // With one companion selected and a fraction of 1, companions and weapons alternate from crate
    // to crate.
    endgame.m_companionsAsFractionOfWeapons = 1.0f; // they take turns
    const std::string companion = endgame.m_companionCrateVisualsPrefab->Name() + "(Clone)";
    std::set<Type> seen;
    for (int round = 0; round < 4; ++round)
    {
        std::vector<SceneObject*> crates;
        // Three is an odd number: when the types alternate, a round of weapon, companion, weapon
        // is followed by the opposite one, so a reused crate may have to change its looks.
        for (int i = 0; i < 3; ++i)
            crates.push_back(World()->SpawnProp(*Crates().SpawnDefinition()->m_prefab, {0, 0, 20}, {}, false));
        // The crates need a step to settle on what they show before it can be checked.
        Step();
        for (SceneObject* crate : crates)
        {
            const Type type = crate->GetComponent<WeaponCrate>()->CrateType();
            seen.insert(type);
            // Checked in both directions, so a companion left over from an earlier use fails the
            // test just like a missing one.
            EXPECT_EQ(crate->FindChild(companion) != nullptr, type == Type::Companion);
            EXPECT_EQ(crate->FindChild("Crate/Model")->ActiveSelf(), type == Type::Weapon);
            World()->RemoveProp(*crate);
        }
    }
    // Both types must have come up, or the checks above would have proved only half.
    EXPECT_EQ(seen.size(), 2u);
}

/// Bare hands, the radio and two weapons fill the cache: a level has no room for a weapon in a crate.
TEST_F(CrateTest, NeedNoMoreModelsOnAnyLevelThanTheCacheShouldHold)
{
    StartMenus();
    for (const ChapterProgress& chapter : Profile().ChapterProgress())
        for (const std::string& level : chapter.ChapterDefinition().m_stageNames)
        {
            SCOPED_TRACE(level);
            EnterRun(level, [] {
                Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), std::string(Shotgun));
                Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string(Rifle));
            });
            EXPECT_LE(Attack().WeaponModelCache()->NumEntries(),
                      5); // bare hands, the radio, two weapons, one from crates
            UI().Trigger("ExitGameLose");
            // The old world must be gone and the phase change over before the next level is
            // entered.
            ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
        }
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(CrateTest, ALampWhereARunEndedHoldsRounds)
{
    StartRun(Rifle);
    const auto* lamp = engine::Resources::Load<SceneObject>("Daily/Gravestone");
    const int before = Attack().PrimaryWeapon()->AmmoStored();
    engine::Instantiate(*lamp)->GetComponent<GravestoneBonus>()->AddToPlay(
        Game().PlayerMovement->Transform().Position() + Vector3(0.0f, 0.0f, 8.0f));
    // Nothing collects the lamp by a call: it lies eight metres ahead, and the player has to run
    // into it.
    EXPECT_TRUE(StepUntil([&] { return Attack().PrimaryWeapon()->AmmoStored() > before; }));
}

/// A crate that finds no room is lost, and an error in the log.
class LongCrateRoomTest : public StartedRunTest
{
protected:
    // Tries every start position the section allows at this z, on both sides of the road. A failed
    // ASSERT leaves only this function, so the calling loop goes on to the next place.
    static void ExpectRoomAt(float z)
    {
        constexpr float Step = 0.25f;    // metres
        constexpr float InReach = 10.0f; // from the middle: not behind the houses of a street
        const WeaponCrateManager& crates = *GameContext::Instance()->WeaponCrateManager;
        if (!crates.GetSectionAtZPos(z))
            return; // the level places its own
        const auto& section = *crates.GetSectionAtZPos(z);
        // The range is only known in advance if x is measured from the road; relative to the
        // player it would shift with each position tried.
        ASSERT_TRUE(section.m_xAbsolute) << "beside the player may be anywhere";
        for (float aside = section.m_xDistance.min.start; aside <= section.m_xDistance.max.start; aside += Step)
            for (const float x : {-aside, aside})
            {
                // Made anew for each try, because the search moves the vector it is given.
                Vector3 place(x, WeaponCrateManager::AboveAll, z);
                ASSERT_TRUE(crates.FindSpawnPosFrom(place)) << x << ", " << z;
                ASSERT_LT(std::abs(place.x), InReach) << x << ", " << z;
            }
    }
};

TEST_F(LongCrateRoomTest, IsFoundAnywhereOnAllRoads)
{
    StartMenus();
    for (const ChapterProgress& chapter : Profile().ChapterProgress())
        for (const std::string& level : chapter.ChapterDefinition().m_stageNames)
        {
            SCOPED_TRACE(level);
            EnterRun(level);
            // The test moves the player itself, and the movement component would otherwise pull
            // against the positions set below.
            World()->m_playerMovement->SetEnabled(false);
            const float ahead = GameContext::Instance()->WeaponCrateManager->SpawnDefinition()->m_spawnAheadDistance;
            const auto end = static_cast<float>(World()->m_levelDefinitionHeader->m_targetDistance);
            for (float z = 50.0f; z < end; z += 0.4f)
            {
                // The middle comes last, so the steps after this loop continue from there and not
                // from the edge of the road.
                for (const float playerX : {-8.0f, 8.0f, 0.0f})
                {
                    // Puts the player where he would be when a crate at z is spawned, but never
                    // before the start: for z 50 and a distance ahead of 60, that is 0 and not
                    // -10.
                    World()->m_playerPhysics->Transform().SetPosition({playerX, 30, std::max(z - ahead, 0.0f)});
                    ExpectRoomAt(z);
                }
                // Gives the world two steps to follow the player along the road before the next
                // place is tried.
                Step(2);
            }
            UI().Trigger("ExitGameLose");
            ASSERT_TRUE(StepUntil([] { return !World() && !UI().IsChangingPhase(); }));
        }
    EXPECT_THAT(m_errors, IsEmpty());
}

} // namespace
