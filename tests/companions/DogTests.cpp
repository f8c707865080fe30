/*
 * Plays whole runs with a dog beside the player, one step at a time, and checks how the dog hunts,
 * saves the player, finds ammunition, falls back and survives the end of a run. Most tests call
 * RunWith to choose a dog and wait for the level, then let StepUntil carry the game to a state
 * before they check it. The run itself is the shared state: the helpers look up world, player and
 * dog afresh on each call, so they need a loaded run. The target-choosing and parked-car tests
 * stand on other fixtures, where the zombies are called by hand.
 */
#include "SquadRun.h"

#include "companions/CompanionDropBackZone.h"
#include "companions/CompanionQueries.h"
#include "companions/Squad.h"
#include "companions/behaviour/CompanionBehaviour.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "game/GameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/dying/PlayerLastChance.h"
#include "presentation/cutscenes/CutsceneManager.h"
#include "presentation/sound/AudioTriggerer.h"
#include "profile/PlayerStats.h"
#include "support/Fields.h"
#include "support/HeldKeys.h"
#include "ui/hud/RetryPopup.h"
#include "weapons/ammo/AmmoPickup.h"
#include "zombies/ZombieFixture.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// The player runs with a dog, and their hands do nothing unless the test says so.
class DogTest : public StartedRunTest
{
protected:
    DogTest() { StartMenus(); }
    // Whatever has gathered in m_errors by the end fails the test, even when its own expectations
    // held.
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    static GameContext& Game() { return *GameContext::Instance(); }
    // The profile is written inside the callback given to EnterRun, and the dog is stored by its
    // index, not its name. The training level is kept under a key made from that same index.
    void RunWith(std::string_view name, const std::string& level = "Country", int trainedTo = 0)
    {
        EnterRun(level, [&] {
            const int index = Utils::GetCompanionDefinitionByName(name)->m_companionIndex;
            Profile().SetValue(ProfileKeys::RunCompanion, index);
            Profile().SetValue(ProfileKeys::CompanionLevel(index), trainedTo);
        });
        // Dog() dereferences m_companion without a check, so nothing may ask for the dog before
        // this wait is over.
        ASSERT_TRUE(StepUntil([] { return World()->m_companion && World()->m_loaded; }));
        Step(2);
    }
    // Two separate switches, one for collisions and one for running flat into a wall. Both act on
    // the player of the current run, so this comes after RunWith and again after each new run.
    static void LiveForEver()
    {
        Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        Game().PlayerMovement->SetDisableFlatWallDeath(true);
    }
    // Looked up on each call, because a retry or a new run brings another dog. Don't keep the
    // reference across one.
    static CompanionBehaviour& Dog() { return *World()->m_companion->GetComponentInChildren<CompanionBehaviour>(); }
    // Positive while the dog is ahead: a dog at z 25 and a player at z 20 give 5.
    static float Lead() { return Dog().Transform().Position().z - Game().PlayerMovement->Transform().Position().z; }
    bool WaitForState(CompanionState state)
    {
        return StepUntil([&] { return Dog().State() == state; });
    }
    static engine::Vector3 PlaceOfDog() { return Dog().Transform().Position(); }
};

class EachDogTest : public DogTest, public testing::WithParamInterface<const char*>
{};

TEST_P(EachDogTest, StaysInSightAndBringsTheDeadDown)
{
    RunWith(GetParam());
    LiveForEver();
    int kills = 0;
    // The handler counts only kills reported for this very dog; a kill by another companion adds
    // nothing.
    Game().ZombieDamage->OnZombieEatenByCompanion.Add(
        &Dog(), [&](engine::SceneObject&, CompanionBehaviour& by) { kills += &by == &Dog(); });
    int frames = 0;
    int framesAhead = 0;
    // Runs for at least 400 frames so that the share of frames ahead means something, then until
    // the first kill, but no longer than 2500. A kill in the 150th step still gives 400 frames;
    // one in the 900th ends the loop there.
    for (; frames < 2500 && (kills == 0 || frames < 400); ++frames)
    {
        Step();
        framesAhead += Lead() > 0.0f && Lead() < 20.0f;
    }
    EXPECT_GT(kills, 0);
    // After 400 frames the dog must have been less than 20 ahead in at least 201 of them.
    EXPECT_GT(framesAhead, frames / 2);
    const int index = Dog().Definition()->m_companionIndex;
    // The statistic is asked for only where the definition is equippable; the kill itself is
    // expected of each dog.
    if (Dog().Definition()->m_equippable)
        EXPECT_GE(
            engine::FindComponent<PlayerStats>()->GetCurrentRunStat(ProfileKeys::StatZombiesKilledByCompanion(index)),
            1.0f);
}

// The dog's name becomes the end of the test's name, so it may hold only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Run, EachDogTest,
                         testing::Values("Mongrel", "BorderCollie", "GermanShepherd", "Mastiff", "Retriever",
                                         "LeadHusky", "ChurchGrim", "Draught"),
                         [](const auto& dog) { return std::string(dog.param); });

TEST_F(DogTest, TearsOneOffThePlayerOnceAndThenTheKnifeIsNeeded)
{
    // LiveForEver is left out, because the test depends on a zombie getting hold of the player.
    RunWith("Mongrel", "Country", 2);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    int saves = 0;
    struggle.OnLastChanceResumeRunning.Add(&struggle, [&] { ++saves; });
    Step(60);
    Hit({engine::Key::Space}); // the flash of a shot stays at the hands
    ASSERT_TRUE(Game().PlayerAttack->EquippedWeaponParent()->FindBelowByName("Flash(Clone)"));
    ASSERT_TRUE(StepUntil([&] { return struggle.IsShanking(); }));
    EXPECT_TRUE(struggle.NonShankSave());
    ASSERT_TRUE(StepUntil([&] { return Dog().State() == CompanionState::LastChanceAttacking; }));
    Step(60);
    // Sixty steps into the dog's attack the player must still be held; the save may only be
    // counted after that.
    EXPECT_EQ(saves, 0) << "over before anybody saw it";
    ASSERT_TRUE(StepUntil([&] { return saves == 1; }));
    EXPECT_TRUE(Game().PlayerDeath->IsAlive());
    // Being saved by the dog must not use up the knife, which is still there for the second
    // struggle.
    EXPECT_FALSE(struggle.ShankUsed());
    EXPECT_EQ(World()->m_companion->Transform().LocalScale(), engine::Vector3::One());
    EXPECT_TRUE(Dog().IsRunning());

    // The dog's help is good for one struggle in a run, so the second one must not offer it.
    ASSERT_TRUE(StepUntil([&] { return struggle.IsShanking(); }));
    EXPECT_FALSE(struggle.NonShankSave());
}

TEST_F(DogTest, LooksForNoAmmunitionWhereThereAreNoWeapons)
{
    RunWith("BorderCollie", "Level21", 2);
    LiveForEver();
    // Passes only when the wait runs out without the state being seen, so the player has to stay
    // alive throughout.
    EXPECT_FALSE(WaitForState(CompanionState::SpawningAmmo));
}

TEST_F(DogTest, RunsAheadToFindAmmunitionAndWaitsBesideIt)
{
    RunWith("BorderCollie", "Country", 2);
    LiveForEver();
    const auto found = [] { return Dog().State() == CompanionState::SpawnedAmmo; };
    // World() is asked before found(), since found() reads the dog out of the world and the run
    // might end first.
    for (int frame = 0; frame < 4000 && World() && !found(); ++frame)
        Step();
    ASSERT_TRUE(World() && found());
    EXPECT_GT(Lead(), 20.0f);
    EXPECT_TRUE(Dog().Animator()->GetBool(CompanionBehaviour::PARAM_ALERTING));
    EXPECT_EQ(engine::FindComponents<AmmoPickup>().size(), 1u);
    ASSERT_TRUE(StepUntil([] { return Dog().IsRunning(); }));
}

TEST_F(DogTest, WaitsBesideAmmunitionOnThisSideOfAFenceThatLeadsThePlayerOnTheirWay)
{
    RunWith("BorderCollie", "Level10", 2);
    LiveForEver();
    HeldKeys keys;
    keys.Hold(engine::Key::A, true); // through the reeds
    while (Game().PlayerMovement->Transform().Position().z < 385.0f)
        Step();
    // The state is set by hand so that the search begins at this stretch of road and not wherever
    // the dog would have chosen.
    Dog().SetState(CompanionState::SpawningAmmo);
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::SpawnedAmmo; }));
    const auto tins = engine::FindComponents<AmmoPickup>();
    ASSERT_EQ(tins.size(), 1u);
    const engine::Vector3 tin = tins.front()->Transform().Position() + engine::Vector3::Up();
    // Casts from the middle of the road to a point one above the tin, at the same height and
    // depth, so the line runs straight sideways. The mask lets only the road edge stop it; a hit
    // means that the tin lies beyond the edge.
    EXPECT_FALSE(engine::Physics::CastLine({0.0f, tin.y, tin.z}, tin, 1u << Constants::LayerRoadEdge))
        << tin.x << ", " << tin.z;
}

TEST_F(DogTest, HasGroundUnderItWhereItBeginsBehindThePlayer)
{
    RunWith("Mongrel");
    // One to the side, one up and five behind the player. Without ground there the dog would have
    // fallen well below -0.2 after sixty steps.
    Dog().Transform().SetPosition(Game().PlayerMovement->Transform().Position() + engine::Vector3(1.0f, 1.0f, -5.0f));
    Step(60);
    EXPECT_GT(PlaceOfDog().y, -0.2f);
}

TEST_F(DogTest, IsThereWhenTheOpeningEnds)
{
    AskForRun("Level04", [] { Profile().SetValue(ProfileKeys::RunCompanion, 0); });
    WaitForOpening();
    const CutsceneManager& opening = *Game().CutsceneManager;
    ASSERT_TRUE(opening.IsPlayingCutscene());
    ASSERT_TRUE(StepUntil([&] { return !opening.IsPlayingCutscene(); }));
    Step(60);
    // Anything from 7 behind to 17 ahead of the player will do.
    EXPECT_NEAR(Lead(), 5.0f, 12.0f);
}

TEST_F(DogTest, WaitsOnTheGroundWhenItJumpedAtSomebodyAbove)
{
    RunWith("Mongrel");
    LiveForEver();
    ASSERT_TRUE(WaitForState(CompanionState::AttackingZombieMoving));
    engine::Transform& target = Dog().ZombieAttackTarget()->Transform();
    // The target is lifted while the dog is still on its way, so the leap goes up to a point one
    // above the ground it left.
    target.SetPosition(PlaceOfDog() + engine::Vector3(0.0f, 1.0f, 1.0f));
    ASSERT_TRUE(WaitForState(CompanionState::AttackingZombie));
    Step(42); // the leap is over
    EXPECT_LT(PlaceOfDog().y, 0.3f);
}

TEST_F(DogTest, LeapsOverWhatLiesAcrossTheWay)
{
    RunWith("Mongrel");
    LiveForEver();
    ASSERT_TRUE(WaitForState(CompanionState::Running));
    const auto trunk = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/FallenTrunk");
    // Twenty ahead of the dog, and turned by 90 degrees to lie across the road.
    engine::Instantiate(*trunk, PlaceOfDog() + engine::Vector3(0.0f, 0.0f, 20.0f),
                        engine::Quaternion::Euler(0.0f, 90.0f, 0.0f));
    EXPECT_TRUE(StepUntil([] { return Dog().Animator()->CurrentState().Is(CompanionBehaviour::STATE_JUMP01); }));
}

TEST_F(DogTest, NothingIsLeftOfAnAttackThatThePlayerQuits)
{
    RunWith("Mastiff");
    LiveForEver();
    // Counted before the attack and compared in the next run, where an ability left over would
    // raise the number.
    const size_t abilities = World()->m_levelSquad->Abilities.size();
    ASSERT_TRUE(WaitForState(CompanionState::AttackingZombie));
    Hit({engine::Key::Escape});
    const engine::Vector3 place = PlaceOfDog();
    Step(50);
    // The place was taken after Escape was pressed, so the dog must not move at all while the game
    // is halted.
    EXPECT_EQ(PlaceOfDog(), place);
    LeaveRun();

    // No dog is chosen for this run, and the one from the run before must not come back.
    EnterRun("Country");
    EXPECT_FALSE(World()->m_companion);
    EXPECT_EQ(engine::FindComponent<CompanionBehaviour>(), nullptr);
    LeaveRun();

    RunWith("Mastiff");
    EXPECT_TRUE(Dog().IsRunning());
    EXPECT_FALSE(Dog().HasAttackTarget());
    EXPECT_EQ(World()->m_levelSquad->Abilities.size(), abilities);
}

TEST_F(DogTest, NothingIsLeftOfAnAttackInWhichThePlayerDied)
{
    RunWith("Mastiff");
    const size_t abilities = World()->m_levelSquad->Abilities.size();
    ASSERT_TRUE(WaitForState(CompanionState::AttackingZombie));
    Game().PlayerDeath->BeginTriggeredDeath(PlayerDeath::PlayerDeathType::ZombieCollision);
    ASSERT_TRUE(StepUntil([] { return engine::FindComponent<RetryPopup>() != nullptr; }));
    Step(50);
    engine::FindComponent<RetryPopup>()->Retry();
    // The old world has to go first, or the waits below could be answered by the run that has just
    // ended.
    ASSERT_TRUE(StepUntil([] { return !World(); }));
    WaitForLevel();
    ASSERT_TRUE(StepUntil([] { return World()->m_companion && World()->m_loaded; }));
    Step(2);
    EXPECT_TRUE(Dog().IsRunning());
    EXPECT_FALSE(Dog().HasAttackTarget());
    EXPECT_EQ(World()->m_levelSquad->Abilities.size(), abilities);
}

TEST_F(DogTest, RestsWhereTheRunEndedAndCountsTheWinOnce)
{
    RunWith("Mongrel");
    LiveForEver();
    const auto wins = Profile().GetValue(ProfileKeys::StatsWinsWithCompanions).ToInt32();
    Step(100);
    // Twelve short of the goal: with a target distance of 1000 the player is put at 988.
    Game().PlayerMovement->Transform().SetPosition(
        {0.0f, 1.0f, static_cast<float>(Game().GameModeManager->TargetDistance()) - 12.0f});
    // Stops as well when the world is gone, so that Dog() is never called without one; the next
    // line tells the two endings apart.
    const bool rests = StepUntil([] { return !World() || Dog().State() == CompanionState::EndOfLevelStill; });
    ASSERT_TRUE(rests && World());
    EXPECT_EQ(Profile().GetValue(ProfileKeys::StatsWinsWithCompanions).ToInt32(), wins + 1);
}

/// A stretch of road on which companions stay behind the player.
CompanionDropBackZone& MakeZone(float z, float length)
{
    engine::SceneObject* object = engine::SceneObject::Create("Zone");
    // The box is centred on its object, hence the half length: z 100 and length 40 put the centre
    // at 120, and the zone reaches from 100 to 140.
    object->Transform().SetPosition({0.0f, 1.0f, z + length / 2.0f});
    object->Transform().SetLocalScale({12.0f, 6.0f, length});
    object->AddComponent<engine::BoxCollider>()->SetTrigger(true);
    return *object->AddComponent<CompanionDropBackZone>();
}

TEST_F(DogTest, FallsBackInNarrowPlacesUntilTheLastOfThemIsBehind)
{
    RunWith("BorderCollie", "Country");
    LiveForEver();
    Step(150);
    ASSERT_GT(Lead(), 2.0f);
    const float start = Game().PlayerMovement->Transform().Position().z + 20.0f;
    const CompanionDropBackZone& first = MakeZone(start, 40.0f);
    // The zones overlap: the first covers start to start + 40, the second start + 30 to start +
    // 60. Leaving the first must not release a dog that the second already holds.
    const CompanionDropBackZone& second = MakeZone(start + 30.0f, 30.0f);
    ASSERT_TRUE(StepUntil([&] { return first.HasCompanionsInZone(); }));
    ASSERT_TRUE(StepUntil([&] { return Lead() < -2.0f; }));
    ASSERT_TRUE(StepUntil([&] { return second.HasCompanionsInZone(); }));
    EXPECT_FALSE(first.HasCompanionsInZone());
    // At start + 45 the player is past the first zone and still inside the second.
    ASSERT_TRUE(StepUntil([&] { return Game().PlayerMovement->Transform().Position().z > start + 45.0f; }));
    EXPECT_TRUE(Dog().IsInDropBackZone()) << "the first zone let it go";
    ASSERT_TRUE(StepUntil([&] { return !Dog().IsInDropBackZone(); }));
    EXPECT_TRUE(StepUntil([&] { return Lead() > 2.0f; }));
}

/// Nobody comes but those whom the test calls.
class ChoosyDogTest : public ZombieTest
{};

TEST_F(ChoosyDogTest, GoesForWhomItLikesBest)
{
    using enum ZombieProxy;
    struct Case
    {
        const char* dog;
        ZombieProxy near;
        ZombieProxy far;
        bool takesFar;
    };
    for (const Case& choice :
         {Case{"BorderCollie", Easy, EasyRunning, true}, Case{"BorderCollie", EasyRunning, Easy, false},
          Case{"GermanShepherd", Easy, Armoured, true}, Case{"GermanShepherd", Armoured, Easy, false},
          Case{"Mongrel", Easy, Easy, true}}) // the second is measured, the first is not
    {
        SCOPED_TRACE(choice.dog);
        CompanionDefinition& definition = *Utils::GetCompanionDefinitionByName(choice.dog);
        engine::SceneObject* object = definition.InstantiateCompanionPrefab();
        auto& dog = *object->GetComponentInChildren<CompanionBehaviour>();
        // No run sets this dog up, so the test makes both calls itself, OnBeforeInit with the
        // level and definition before Init.
        dog.OnBeforeInit(*World()->m_levelDefinitionHeader, definition);
        dog.Init();
        dog.Transform().SetPosition({0.0f, 0.0f, 5.0f});
        ZombieBehaviour& near = Spawn(14.0f);
        ZombieBehaviour& far = Spawn(16.0f);
        // The kinds are set before the next step, so the dog makes its choice with them in place.
        near.ZombieProxy = choice.near;
        far.ZombieProxy = choice.far;
        ASSERT_TRUE(StepUntil([&] { return dog.HasAttackTarget(); }));
        EXPECT_EQ(dog.ZombieAttackTarget(), choice.takesFar ? &far : &near);
        // Dog and zombies go at once, so the next case starts with nobody left to choose or be
        // chosen.
        engine::DestroyNow(object);
        Manager().DestroyZombie(*near.GetObject());
        Manager().DestroyZombie(*far.GetObject());
    }
}

using DogOnEmptyRoadTest = SquadRunTest;

TEST_F(DogOnEmptyRoadTest, RunsThroughNoCarToBiteWhoStandsBehind)
{
    RunWith("Mongrel");
    ASSERT_TRUE(StepUntil([] { return World()->m_companion && World()->m_loaded; }));
    const auto& dog = *World()->m_companion->GetComponentInChildren<CompanionBehaviour>();
    const auto isAhead = [&] { return dog.IsRunning() && dog.Transform().Position().z > Player().z + 2.0f; };
    ASSERT_TRUE(StepUntil(isAhead));
    const engine::Vector3 place = dog.Transform().Position();
    // The car stands 12 ahead of the dog and the zombie 15 ahead in the same line, so the way to
    // it leads through the car.
    engine::BoxCollider& car = StandProp(place + engine::Vector3(0.0f, 0.75f, 12.0f), {4.5f, 1.5f, 1.8f});
    // Call is given distances from the player, so the dog's place is turned into one: dog at z 30
    // and player at 26 give 19.
    Call(place.z + 15.0f - Player().z, place.x - Player().x);
    Step(15);
    EXPECT_FALSE(dog.HasAttackTarget());
    // Only the car changes. That the dog now takes a target shows that the car had held it back.
    car.SetEnabled(false);
    EXPECT_TRUE(StepUntil([&] { return dog.HasAttackTarget(); }));
}

TEST_F(DogTest, ClipsLetItBeHeardByItsOwnName)
{
    RunWith("Mongrel");
    engine::SceneObject* const clip = engine::SceneObject::Create("Clip");
    auto* const trigger = clip->AddComponent<CompanionAudioTriggerer>();
    SetField(*trigger, "m_companion", engine::Ref(&Dog()));
    trigger->PlayAudio("SFX/Companion{0}/Attack");
    // For the Mongrel nothing takes the place of {0}, so the sound is looked for under the plain
    // companion path.
    EXPECT_TRUE(engine::Sound::IsActive("SFX/Companion/Attack", clip));
}

} // namespace
