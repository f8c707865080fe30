/*
 * Plays real runs frame by frame to check what the abilities of each dog do to the dog itself, the
 * zombies, the player and the spawning. A typical test starts a run with one dog, waits until an
 * ability is ready, places zombies or obstacles, sets the ability off and steps until something
 * holds. WaitForEnd then checks that the dog is back under its usual control and that nothing
 * global is left overridden. RetrieverTest adds a way to delay the dog's return until a chosen
 * moment.
 */
#include "SquadDog.h"

#include "companions/CompanionLevelData.h"
#include "companions/abilities/SquadAbilityAdjustZombieSpawns.h"
#include "companions/behaviour/SupportCompanionBehaviour.h"
#include "companions/behaviour/SupportCompanionFollowLeaderBehaviour.h"
#include "content/spawning/ZombieSpawnSection.h"
#include "content/zombies/ZombieAnimationSet.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/physics/CharacterCapsule.h"
#include "engine/picture/Camera.h"
#include "game/GameModeManager.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerLastChance.h"
#include "support/HeldKeys.h"
#include "utils/scene/SceneExtensions.h"
#include "weapons/WeaponBehaviour.h"
#include "weapons/crates/WeaponCrateManager.h"
#include "weapons/projectiles/GrenadeAttack.h"

#include <algorithm>
#include <functional>
#include <tuple>
#include <utility>

namespace
{

/// What each dog can do besides biting.
class DogAbilityTest : public SquadDogTest
{
protected:
    // The search result is dereferenced at once, first to the list element and then to the ability
    // it points to. The name must therefore belong to an ability of the current run.
    static SquadAbility& AbilityNamed(std::string_view name)
    {
        return **std::ranges::find_if(Squad().Abilities, [&](const auto& ability) { return ability->Name() == name; });
    }
    /// By its button: the key sets off all that are ready.
    SquadAbility& Use(std::string_view name)
    {
        SquadAbility& ability = AbilityNamed(name);
        EXPECT_TRUE(StepUntil([&] { return ability.IsReady(); }));
        // The button's object is named after the ability, as in "Fetch(Clone)".
        Click(base::Format("{0}(Clone)", name));
        EXPECT_TRUE(ability.IsActive());
        return ability;
    }
    // This returns nothing because ASSERT_TRUE leaves the function with a plain return. Use has a
    // result to give back and so has to make do with EXPECT_TRUE.
    void WaitForEnd(const SquadAbility& ability)
    {
        ASSERT_TRUE(StepUntil([&] { return !ability.IsActive(); }));
        EXPECT_TRUE(Dog().Enabled());
        EXPECT_FALSE(ZombieSpawnDefinition::TempOverride);
        EXPECT_FALSE(Game().ZombieManager->GlobalTargetOverride);
    }
    /// Its height; levels begin at 0.
    float LowestWhileFetching()
    {
        const SquadAbility& hunt = Use("Fetch");
        // Starting from 0 means that the result is never positive: a dog that stays above the
        // ground yields 0.
        float lowest = 0.0f;
        EXPECT_TRUE(StepUntil([&] {
            lowest = std::min(lowest, Dog().Transform().Position().y);
            return !hunt.IsActive();
        }));
        return lowest;
    }
    // The zombies stand two metres apart in the dog's own lane: a row of 4 from 28 on stands at
    // 28, 30, 32 and 34. The sideways offset is counted from the player, hence the subtraction.
    static std::vector<engine::Ref<ZombieBehaviour>> CallRow(float ahead, int count)
    {
        std::vector<engine::Ref<ZombieBehaviour>> row;
        for (int i = 0; i < count; ++i)
            row.emplace_back(&Call(ahead + 2.0f * static_cast<float>(i), Dog().Transform().Position().x - Player().x));
        return row;
    }
    static bool Lies() { return Poses("LieDown"); }
    /// Only the player passes.
    static void Block(const engine::Vector3& place, float width)
    {
        StandProp(place, {width, 8.0f, 1.0f})
            .IgnoreContacts(*Game().PlayerMovement->GetComponent<engine::CharacterCapsule>());
    }
    /// So broad that the dog finds no way round it.
    static void BlockTheRoad(float ahead) { Block(Player() + engine::Vector3(0.0f, 0.0f, ahead), 60.0f); }
    static std::ptrdiff_t CountDead(const std::vector<engine::Ref<ZombieBehaviour>>& zombies)
    {
        return std::ranges::count_if(zombies, [](const auto& zombie) { return zombie->IsDead(); });
    }
};

TEST_F(DogAbilityTest, ShinesWhileItDoesWhatThePlayerWantsAndNotWhileTheBandDoes)
{
    Run({"FireTogether"}, {"Mason", "Shaw", "Cutter"}, "Bandstand", "GermanShepherd");
    const engine::SceneObject& sign = *ExtensionMethods::FindInChildren(*World()->m_companion, "AtWork");
    const SquadAbility& fire = Use("FireTogether");
    Step(2);
    EXPECT_FALSE(sign.ActiveSelf());
    // The Band's ability has to be over first, so that a sign lit afterwards can only come from
    // the dog's own.
    ASSERT_TRUE(StepUntil([&] { return !fire.IsActive(); }));
    Use("Rage");
    Step(2);
    EXPECT_TRUE(sign.ActiveSelf());
}

TEST_F(DogAbilityTest, ThePupDoesNotShineWhileTheRetrieverFetches)
{
    RunWith("Retriever");
    const auto shines = [](const CompanionBehaviour& dog) {
        return ExtensionMethods::FindInChildren(*dog.GetObject(), "AtWork")->ActiveSelf();
    };
    const auto* pup = Squad().FirstMember<SupportCompanionFollowLeaderBehaviour>();
    ASSERT_TRUE(pup);
    Use("Fetch");
    Step(2);
    EXPECT_TRUE(shines(Dog()));
    EXPECT_FALSE(shines(*pup));
}

TEST_F(DogAbilityTest, TheShepherdRages)
{
    RunWith("GermanShepherd");
    const SquadAbility& rage = Use("Rage");
    // The raised value has to be read while the rage lasts; after WaitForEnd the usual one
    // applies, and the two are compared.
    const float raging = Dog().CurrentLevelData().AttackVelocity;
    WaitForEnd(rage);
    EXPECT_GT(raging, Dog().CurrentLevelData().AttackVelocity);
}

TEST_F(DogAbilityTest, TheMastiffChargesByItselfThroughARow)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Charge").IsReady(); }));
    const auto row = CallRow(28.0f, 4);
    // Nothing sets the charge off here, the zombies alone must. The wait also ends once the player
    // has passed the last of them, so a charge that fails is reported by the count below.
    ASSERT_TRUE(StepUntil([&] { return CountDead(row) >= 3 || Player().z > row.back()->Transform().Position().z; }));
    EXPECT_GE(CountDead(row), 3);
}

TEST_F(DogAbilityTest, AChargeLeavesWhoeverHoldsThePlayerToTheirKnife)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Charge").IsReady(); }));
    CallRow(28.0f, 4);
    // A dog that is not enabled is in the hands of its ability, so the charge has begun.
    ASSERT_TRUE(StepUntil([] { return !Dog().Enabled(); }));
    ZombieBehaviour& zombie = Call(1.5f);
    Game().PlayerLastChance->StartLastChance(zombie);
    // Placed on the player, the charging dog is right beside the zombie that holds them, and still
    // must not bring it down.
    Dog().Transform().SetPosition(Player());
    Step(30);
    EXPECT_EQ(zombie.State(), ZombieState::ATTACKING);
}

TEST_F(DogAbilityTest, ABiteLeavesThemToo)
{
    RunWith("GermanShepherd");
    // Otherwise the dog could come to the rescue, which would also end the zombie's attack and
    // blur what the bite does.
    Dog().SetCanSavePlayerFromDeath(false);
    ASSERT_TRUE(StepUntil(RunsAhead));
    ZombieBehaviour& zombie = Call(20.0f, Dog().Transform().Position().x - Player().x);
    // The struggle must start while the dog is already on its way to this very zombie, since a
    // bite begun earlier is the case in question.
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::AttackingZombieMoving; }));
    Game().PlayerLastChance->StartLastChance(zombie);
    Step(40);
    EXPECT_EQ(zombie.State(), ZombieState::ATTACKING);
}

TEST_F(DogAbilityTest, AChargeEndsBeforeABarrier)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Charge").IsReady(); }));
    const auto row = CallRow(28.0f, 4);
    // The barrier stands three metres behind the last zombie, which is at 34, so the charge meets
    // it after running through the row.
    BlockTheRoad(37.0f);
    ASSERT_TRUE(StepUntil([] { return !Dog().Enabled(); }));
    EXPECT_TRUE(StepUntil([] { return Dog().Enabled(); }));
}

/// The Band's abilities come first in the squad's list.
TEST_F(DogAbilityTest, TheMastiffLeavesOffChargingToDrawThemAwayAlsoBesideTheBand)
{
    Run({"FireTogether"}, {}, "Bandstand", "Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Decoy").IsReady(); }));
    const auto row = CallRow(28.0f, 4);
    ASSERT_TRUE(StepUntil([] { return Poses("Charge"); }));
    Use("Decoy");
    // Counted at the moment the decoy takes over: if the charge went on underneath, more of the
    // row would be dead after 1.5 seconds.
    const std::ptrdiff_t dead = CountDead(row);
    Wait(1.5f);
    EXPECT_EQ(CountDead(row), dead);
}

TEST_F(DogAbilityTest, TheMastiffDrawsThemAwayFromThePlayer)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Decoy").IsReady(); }));
    ZombieBehaviour& zombie = Call(40.0f, 3.0f);
    // It is given a speed of its own so that the zero further down shows that the lure has stopped
    // it.
    zombie.SetSpeed(3.0f);
    const SquadAbility& decoy = Use("Decoy");
    EXPECT_EQ(Game().ZombieManager->GlobalTargetOverride, Dog().GetObject());
    EXPECT_TRUE(zombie.GetObject()->FindChild("Lured(Clone)"));
    Wait(2.5f);
    EXPECT_EQ(zombie.Speed(), 0.0f);
    // Any one of its idle clips will do. The speed alone is not enough, as a zombie could stand in
    // place while its walking clip goes on.
    EXPECT_TRUE(std::ranges::any_of(zombie.ZombieAnimations()->m_idleAnims, [&](const std::string& clip) {
        return zombie.AnimationComponent()->IsPlaying(clip);
    })) << "it treads on the spot";
    EXPECT_GT(Dog().Transform().Position().z, Player().z) << "out of the player's sight";
    WaitForEnd(decoy);
}

TEST_F(DogAbilityTest, AGamepadDrawsThemAwayThoughTheChargeComesFirst)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Decoy").IsReady(); }));
    // The gamepad is connected at once and its button pressed a tenth of a second later.
    Press("0 gamepad 0 Xbox One Controller\n0.1 press Joystick1Button9");
    EXPECT_TRUE(AbilityNamed("Decoy").IsActive());
}

TEST_F(DogAbilityTest, NobodyComesWhileTheMastiffLies)
{
    RunWith("Mastiff");
    const SquadAbility& rest = Use("LieDown");
    // An override that holds no definitions means that nobody spawns. It must exist before the
    // next line looks into it, hence the assertion.
    ASSERT_TRUE(ZombieSpawnDefinition::TempOverride);
    EXPECT_TRUE(ZombieSpawnDefinition::TempOverride->m_zombieDefinitions.empty());
    Wait(3.5f);
    EXPECT_FALSE(Dog().Enabled());
    EXPECT_GT(Dog().Transform().Position().z, Player().z) << "out of the player's sight";
    WaitForEnd(rest);
    // The player has run on all the while, so the dog has to catch up before the ability counts as
    // over.
    EXPECT_LT(Distance(Dog().Transform().Position(), Player()), 10.0f);
}

TEST_F(DogAbilityTest, TheMastiffLiesStillBeforeABarrier)
{
    RunWith("Mastiff");
    KeepRoadEmpty();
    Use("LieDown");
    ASSERT_TRUE(StepUntil(Lies));
    Step(2);
    // The barrier appears two metres ahead of a dog that already lies, where a running one would
    // leap.
    StandBarrier(Dog().Transform().Position() + engine::Vector3(0.0f, 0.0f, 2.0f));
    Wait(1.0f);
    EXPECT_TRUE(Lies());
    ASSERT_TRUE(StepUntil([] { return Dog().Enabled(); }));
    EXPECT_TRUE(StepUntil(RunsAhead)) << "and it runs on afterwards";
}

TEST_F(DogAbilityTest, TheMastiffLiesDownThoughItWasAboutToLeap)
{
    RunWith("Mastiff");
    KeepRoadEmpty();
    Use("LieDown");
    ASSERT_TRUE(StepUntil([] {
        // The pose is read before the leap is asked for, so the request is repeated in each frame
        // up to the one before the dog is seen lying. The two steps afterwards give a belated leap
        // the time to show.
        const bool lies = Lies();
        if (!lies)
            Dog().OnJumpableCollision(); // also in the frame in which it arrives
        return lies;
    }));
    Step(2);
    EXPECT_TRUE(Lies());
}

/// As the key has it, which sets off all that are ready.
TEST_F(DogAbilityTest, TheMastiffLiesStillThoughItHasToBarkToo)
{
    RunWith("Mastiff");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("LieDown").IsReady(); }));
    KeepRoadEmpty();
    Press("0 press Q");
    ASSERT_TRUE(AbilityNamed("Decoy").IsActive());
    // Both abilities are running and either may set the pose, so lying and barking both count as
    // resting.
    const auto rests = [] { return Lies() || Poses("Roar"); };
    ASSERT_TRUE(StepUntil(rests));
    Step();
    // The place is taken only after the dog has come to rest; from there it may drift less than
    // half a metre in three seconds.
    const engine::Vector3 place = Dog().Transform().Position();
    Wait(3.0f);
    EXPECT_LT(Distance(Dog().Transform().Position(), place), 0.5f);
    EXPECT_TRUE(rests());
}

TEST_F(DogAbilityTest, TheMastiffGetsUpToBarkElsewhere)
{
    RunWith("Mastiff");
    KeepRoadEmpty();
    Use("LieDown");
    ASSERT_TRUE(StepUntil(Lies));
    // Meanwhile the player runs on, so the dog has to leave its place to bark where it is of use.
    Wait(2.5f);
    Use("Decoy");
    Step(2);
    EXPECT_FALSE(Lies());
}

TEST_F(DogAbilityTest, TheMastiffRunsOnAfterTwoAbilitiesAtOnce)
{
    for (const auto& [first, second, delay] :
         {std::tuple("Decoy", "LieDown", 3.0f), std::tuple("LieDown", "Decoy", 6.0f)})
    {
        RunWith("Mastiff");
        ASSERT_TRUE(StepUntil([] { return AbilityNamed("LieDown").IsReady(); }));
        Use(first);
        Wait(delay);
        // WaitForEnd also expects both global overrides to be gone, so the first ability must have
        // cleaned up after itself by the time the second one ends.
        WaitForEnd(Use(second));
        EXPECT_TRUE(StepUntil(RunsAhead)) << second;
        LeaveRun();
    }
}

TEST_F(DogAbilityTest, TheMastiffSitsDownWhenItHasBarkedBeyondTheEndOfTheRun)
{
    RunWith("Mastiff");
    Use("Decoy");
    Wait(2.0f);
    // The run ends two seconds into the barking. When the dog gets its control back it has missed
    // that moment, and must sit down all the same.
    Game().GameModeManager->OnRunCompleted.Raise();
    ASSERT_TRUE(StepUntil([] { return Dog().Enabled(); }));
    Step(2);
    EXPECT_TRUE(Poses("Sit"));
}

/// The key still works while the player runs out.
TEST_F(DogAbilityTest, TheRetrieverDoesNotSlideAlongAsItSitsAtTheEndOfTheRun)
{
    RunWith("Retriever");
    KeepRoadEmpty();
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Fetch").IsReady(); }));
    Game().GameModeManager->OnRunCompleted.Raise();
    const auto sits = [] { return Poses("Sit"); };
    ASSERT_TRUE(StepUntil(sits));
    Press("0 press Q");
    ASSERT_TRUE(AbilityNamed("Fetch").IsActive());
    EXPECT_FALSE(sits());
}

TEST_F(DogAbilityTest, ThePupBitesWhomTheRetrieverBringsDown)
{
    RunWith("Retriever");
    const auto* pup = Squad().FirstMember<SupportCompanionFollowLeaderBehaviour>();
    ASSERT_TRUE(StepUntil(RunsAhead));
    Call(25.0f, Dog().Transform().Position().x - Player().x);
    // The pup is sent to the zombie that the retriever has attacked, and gets 0.8 seconds to
    // arrive and bite.
    ASSERT_TRUE(StepUntil([&] { return pup->State() == CompanionState::AttackingZombie; }));
    Wait(0.8f);
    EXPECT_TRUE(pup->Animator()->CurrentState().Is("Maul"));
    EXPECT_LT(Distance(pup->Transform().Position(), Dog().Transform().Position()), 1.5f);
}

TEST_F(DogAbilityTest, TheRetrieverComesBackWithSomething)
{
    RunWith("Retriever");
    int finds = 0;
    Game().WeaponCrateManager->OnWeaponCrateCollected.Add(World().get(), [&] { ++finds; });
    const SquadAbility& hunt = Use("Fetch");
    EXPECT_FALSE(Dog().CanSavePlayerFromDeath());
    int findsOnTheWay = 0; // the player runs into crates
    ASSERT_TRUE(StepUntil([&] {
        // This keeps the count from the last frame in which the hunt was still on. The dog's own
        // find is added in the frame that ends it, so exactly one more must show, however many
        // crates the player ran into before.
        if (hunt.IsActive())
            findsOnTheWay = finds;
        return !hunt.IsActive();
    }));
    EXPECT_EQ(finds, findsOnTheWay + 1);
}

TEST_F(DogAbilityTest, TheRetrieverStopsBarkingAtItsFindToFetchMore)
{
    RunWith("Retriever");
    const auto barks = [] { return Poses("Alert"); };
    ASSERT_TRUE(StepUntil([] { return Dog().State() == CompanionState::SpawningAmmo; }));
    // Both have to be true in the same frame, or the new hunt would not interrupt any barking.
    ASSERT_TRUE(StepUntil([&] { return AbilityNamed("Fetch").IsReady() && barks(); }));
    Use("Fetch");
    Step(2);
    EXPECT_FALSE(barks());
}

TEST_F(DogAbilityTest, TheRetrieverLeapsAlsoOnItsWayBack)
{
    RunWith("Retriever");
    KeepRoadEmpty();
    const SquadAbility& hunt = Use("Fetch");
    float farthest = 0.0f;
    ASSERT_TRUE(StepUntil([&] {
        const float place = Dog().Transform().Position().z;
        // The dog has turned round once it is more than a metre short of its farthest point: after
        // reaching 50, a place of 48.9 counts as coming back.
        farthest = std::max(farthest, place);
        return !hunt.IsActive() || place < farthest - 1.0f;
    }));
    const engine::Vector3 place = Dog().Transform().Position() - engine::Vector3(0.0f, 0.0f, 8.0f);
    StandBarrier(place);
    // Passing the barrier's place ends the wait as well, so a dog that gets by without a leap
    // fails the next check.
    ASSERT_TRUE(StepUntil([&] { return IsLeaping() || Dog().Transform().Position().z < place.z; }));
    EXPECT_TRUE(IsLeaping());
}

TEST_F(DogAbilityTest, TheRetrieverComesOutOfTheGroundIntoWhichAWreckPressedIt)
{
    RunWith("Retriever");
    Use("Fetch");
    const engine::Vector3 place = Dog().Transform().Position();
    // Pressed in by 0.6 metres, a dog that stays stuck remains below the limit of 0.5 and fails.
    Dog().Transform().SetPosition(place - engine::Vector3(0.0f, 0.6f, 0.0f));
    Wait(0.5f);
    EXPECT_GT(Dog().Transform().Position().y, place.y - 0.5f);
}

TEST_F(DogAbilityTest, TheRetrieverStaysOnTheRoadWhenWrecksAreInItsWay)
{
    Run({}, {}, "Level14", "Retriever"); // through a tunnel full of vans
    EXPECT_GT(LowestWhileFetching(), -2.0f);
}

TEST_F(DogAbilityTest, TheRetrieverStaysOnTheGroundWhenItIsBackInAWreck)
{
    RunWith("Retriever");
    const SquadAbility& hunt = Use("Fetch");
    // It must first be far ahead, because at the start it is close to the player and the next
    // condition would hold at once.
    ASSERT_TRUE(StepUntil([] { return Dog().Transform().Position().z > Player().z + 20.0f; }));
    ASSERT_TRUE(StepUntil([] { return Dog().Transform().Position().z < Player().z + 1.0f; }));
    const float ground = Dog().Transform().Position().y;
    Place("Props/Wagon", Dog().Transform().Position());
    ASSERT_TRUE(StepUntil([&] { return !hunt.IsActive(); }));
    // The hunt is over by now, so these fifty frames check the usual running, in which the dog
    // could still sink through the ground.
    for (int frame = 0; frame < 50; ++frame, Step())
        ASSERT_GT(Dog().Transform().Position().y, ground - 0.5f);
}

TEST_F(DogAbilityTest, TheRetrieverDoesNotFallOffWhatIsLeftOfTheViaduct)
{
    constexpr float BeforeItsGaps = 417.0f, OnTheRight = 2.0f; // metres
    Run({}, {}, "Level15", "Retriever");
    HeldKeys keys;
    while (Player().z < BeforeItsGaps)
    {
        // The player keeps to the left until 20 metres before the gaps, at 397, and then changes
        // to the right.
        const float lane = Player().z < BeforeItsGaps - 20.0f ? -OnTheRight : OnTheRight;
        // Neither key is held within half a metre of the lane, so the player does not swing from
        // side to side: for a lane at 2, D is held at 1.4 and let go at 1.6.
        keys.Hold(engine::Key::A, Player().x > lane + 0.5f);
        keys.Hold(engine::Key::D, Player().x < lane - 0.5f);
        Step();
    }
    keys.LetGo();
    EXPECT_GT(LowestWhileFetching(), -1.0f);
}

/// Keys and gamepads reach the abilities during the struggle too.
TEST_F(DogAbilityTest, NoneLeavesWhileItSavesThePlayer)
{
    for (const auto& [dog, name] :
         {std::pair("Retriever", "Fetch"), std::pair("ChurchGrim", "Howl"), std::pair("Mastiff", "Decoy"),
          std::pair("Mastiff", "LieDown"), std::pair("Draught", "RunWild")})
    {
        RunWith(dog);
        ASSERT_TRUE(StepUntil([name] { return AbilityNamed(name).IsReady(); }));
        Dog().StartLastChanceAttacking();
        Press("0 press Q");
        EXPECT_FALSE(AbilityNamed(name).IsActive()) << name;
        Dog().EndLastChanceAttacking();
        // The same key works as soon as the rescue is over, which shows that the rescue held the
        // ability back and not a missing cooldown.
        Press("0 press Q");
        EXPECT_TRUE(AbilityNamed(name).IsActive()) << name;
        LeaveRun();
    }
}

/// Hands that are busy stay free of weapons, whatever the dog finds for them.
class RetrieverTest : public DogAbilityTest
{
protected:
    static PlayerAttack& Attack() { return *Game().PlayerAttack; }
    static std::string InHand() { return Attack().EquippedWeapon()->Definition().Name(); }
    void RunOn(const char* level)
    {
        Run({}, {}, level, "Retriever");
        while (!Game().GrenadeAttack->IsAtMaxGrenades()) // who has a knife too lacks only ammunition
            Game().GrenadeAttack->IncrementGrenadeCount(1, false);
    }
    /// It finds something, and arrives with it once this is so.
    void LetItArrive(const std::function<bool()>& when)
    {
        const SquadAbility& hunt = Use("Fetch");
        // Facing against the direction of the run means that it is on its way back with its find.
        ASSERT_TRUE(StepUntil([] { return Dog().Transform().Forward().z < 0.0f; }));
        ASSERT_TRUE(StepUntil([&] {
            // Put back to 30 metres ahead in every frame, the dog cannot arrive early. The
            // condition is asked once a frame and may itself set things going, as the test of the
            // struggle does.
            Dog().Transform().SetPosition(Player() + engine::Vector3(0.0f, 0.0f, 30.0f));
            return when();
        }));
        Dog().Transform().SetPosition(Player());
        Step(2);
        EXPECT_FALSE(hunt.IsActive());
    }
};

TEST_F(RetrieverTest, BringsAmmunitionToWhoeverClimbsThePlough)
{
    RunOn("Level20");
    // The player has no control over attacks and nothing in hand, which is the state in which a
    // new weapon must not appear.
    LetItArrive([] { return !Attack().Enabled() && Attack().IsUnarmed(); });
    EXPECT_TRUE(Attack().IsUnarmed());
    EXPECT_TRUE(StepUntil([] { return Game().PlayerMovement->OnVehicle(); }));
}

TEST_F(RetrieverTest, BringsAmmunitionToWhoeverFightsForTheirLife)
{
    RunOn("Bandstand");
    const std::string before = InHand();
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    bool isCalled = false;
    bool canTap = false;
    struggle.OnZombieStruggle.Add(&struggle, [&](ZombieBehaviour*, int) { canTap = true; });
    LetItArrive([&] {
        // The exchange lets this happen only the first time the condition is asked, when the dog
        // is already coming back. One zombie is called, and the player becomes vulnerable so that
        // it can take hold.
        if (!std::exchange(isCalled, true))
        {
            Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(false);
            Call(5.0f);
        }
        return canTap;
    });
    EXPECT_TRUE(Attack().IsUnarmed());
    // The ammunition has arrived in the middle of the struggle; now the player fights free, and
    // must then hold the same weapon as before.
    Press("0 hold Space\n0.25 release Space");
    ASSERT_TRUE(StepUntil([&] { return !struggle.IsShanking(); }));
    EXPECT_TRUE(struggle.ShankUsed());
    EXPECT_EQ(InHand(), before);
}

TEST_F(RetrieverTest, BringsNoWeaponWhereThereIsNone)
{
    RunOn("Level21");
    // The condition holds at once, so the dog arrives without further delay.
    LetItArrive([] { return true; });
    Wait(1.5f);
    EXPECT_EQ(InHand(), "Unarmed");
    EXPECT_TRUE(Dog().Enabled());
}

TEST_F(DogAbilityTest, ABarrierDoesNotKeepTheRetriever)
{
    RunWith("Retriever");
    const SquadAbility& hunt = Use("Fetch");
    BlockTheRoad(30.0f);
    Wait(0.5f); // it may start behind the player
    // Falling more than a metre behind the player counts as being held up by the barrier.
    const auto isOvertaken = [] { return Dog().Transform().Position().z < Player().z - 1.0f; };
    EXPECT_TRUE(StepUntil([&] { return !hunt.IsActive() || isOvertaken(); }));
    EXPECT_FALSE(isOvertaken());
}

TEST_F(DogAbilityTest, TheSledTeamKillsAndMaySaveForAMoment)
{
    RunWith("LeadHusky");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("SledTeam").IsReady(); }));
    const auto row = CallRow(22.0f, 3);
    const SquadAbility& call = Use("SledTeam");
    // The team can step in for the player only at the beginning. After 4.5 seconds nobody is found
    // for it, though the ability may still be running.
    EXPECT_TRUE(Squad().PickSquadMemberForLastChance(true));
    Wait(4.5f);
    EXPECT_FALSE(Squad().PickSquadMemberForLastChance(true));
    EXPECT_EQ(CountDead(row), 3);
    WaitForEnd(call);
}

TEST_F(DogAbilityTest, TheSledTeamSavesThePlayer)
{
    RunWith("LeadHusky");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("SledTeam").IsReady(); }));
    Game().PlayerMovement->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(false);
    Use("SledTeam");
    Call(6.0f);
    PlayerLastChance& struggle = *Game().PlayerLastChance;
    ASSERT_TRUE(StepUntil([&] { return struggle.IsShanking(); }));
    // Who will save the player is settled while the struggle is still going on; at its end the
    // knife must be unused.
    EXPECT_TRUE(struggle.NonShankSave());
    ASSERT_TRUE(StepUntil([&] { return !struggle.IsShanking(); }));
    EXPECT_FALSE(struggle.ShankUsed());
}

TEST_F(DogAbilityTest, TheSledTeamRunsRoundWhatIsInItsWay)
{
    RunWith("LeadHusky");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("SledTeam").IsReady(); }));
    const ZombieBehaviour& zombie = Call(30.0f);
    const SquadAbility& call = Use("SledTeam");
    const auto team = engine::FindComponents<SupportCompanionBehaviour>();
    // The member pointer serves as the test itself: the first dog with a target that is not null
    // is the one that was sent.
    const auto sent = std::ranges::find_if(team, &CompanionBehaviour::AttackTargetObject);
    ASSERT_NE(sent, team.end());
    // Halfway between dog and zombie, four metres broad, the block bars the straight way but
    // leaves room to either side.
    Block((zombie.Transform().Position() + (*sent)->Transform().Position()) * 0.5f, 4.0f);
    EXPECT_TRUE(StepUntil([&] { return zombie.IsDead() || !call.IsActive(); }));
    EXPECT_TRUE(zombie.IsDead());
}

TEST_F(DogAbilityTest, TheSledTeamStandsStillWhereItWaits)
{
    RunWith("LeadHusky");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("SledTeam").IsReady(); }));
    KeepRoadEmpty();
    Use("SledTeam");
    const auto team = engine::FindComponents<SupportCompanionBehaviour>();
    const auto waits = [](const auto* dog) { return dog->State() == CompanionState::StandBy; };
    ASSERT_TRUE(StepUntil([&] { return std::ranges::any_of(team, waits); }));
    const auto* dog = *std::ranges::find_if(team, waits);
    // Waiting dogs must also tell their animator that they stand, or they would run on the spot.
    EXPECT_EQ(dog->Animator()->GetFloat(CompanionBehaviour::PARAM_SPEED), 0.0f);
}

TEST_F(DogAbilityTest, TheSledTeamComesOverTheGroundAlsoBesideARoadThatClimbs)
{
    Run({}, {}, "Level19", "LeadHusky");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("SledTeam").IsReady(); }));
    Use("SledTeam");
    Wait(2.0f);
    for (const auto* dog : engine::FindComponents<SupportCompanionBehaviour>())
        EXPECT_GT(dog->Transform().Position().y, Player().y - 3.0f);
}

TEST_F(DogAbilityTest, OnlyTheSlowComeWhenTheGrimHowls)
{
    RunWith("ChurchGrim");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("Howl").IsReady() && !Dog().IsInDropBackZone(); }));
    // Starting five metres behind the player, the dog has to overtake them before it howls.
    Dog().Transform().SetPosition(Player() + engine::Vector3(1.8f, 0.0f, -5.0f));
    const SquadAbility& howl = Use("Howl");
    ASSERT_TRUE(ZombieSpawnDefinition::TempOverride);
    EXPECT_LT(ZombieSpawnDefinition::TempOverride->m_speedMaxOverride, 1.0f);
    ASSERT_TRUE(StepUntil([] { return Dog().GetObject()->FindChild("Chill")->ActiveSelf(); }));
    EXPECT_GT(Dog().Transform().Position().z, Player().z + 2.0f) << "it howls behind the player's back";

    // The limit on speed is below 1, so of these two only the one at 0.6 belongs to those the howl
    // lets come, and only it carries the mark.
    ZombieBehaviour &slow = Call(40.0f, 0.0f, 0.6f), &usual = Call(40.0f, 3.0f, 2.0f);
    EXPECT_TRUE(slow.GetObject()->FindChild("Slowed(Clone)"));
    EXPECT_FALSE(usual.GetObject()->FindChild("Slowed(Clone)"));
    ZombieBehaviour& near = Call(14.0f, -3.0f, 0.6f);
    ASSERT_TRUE(near.GetObject()->FindChild("Slowed(Clone)"));
    ASSERT_TRUE(StepUntil([&] { return near.State() == ZombieState::ALERT; }));
    Step(2);
    EXPECT_FALSE(near.GetObject()->FindChild("Slowed(Clone)")) << "it hurries to the player";
    Game().ZombieManager->DestroyZombie(*slow.GetObject());
    Step(2);
    EXPECT_FALSE(slow.GetObject()->FindChild("Slowed(Clone)")) << "it will come again as another";

    ZombieBehaviour& left = Call(40.0f, 0.0f, 0.6f);
    // Destroyed zombies are used again, so the loop destroys and calls until the very same object
    // returns, now at a speed of 2. No step lies in between: the mark must go although the zombie
    // was never seen as gone at the end of a frame.
    const ZombieBehaviour* risen = &left;
    do // until it comes as one of the same looks
        Game().ZombieManager->DestroyZombie(*risen->GetObject());
    while ((risen = &Call(40.0f, 0.0f, 2.0f)) != &left);
    Step(2);
    EXPECT_FALSE(left.GetObject()->FindChild("Slowed(Clone)")) << "it rose in the frame in which it was left behind";
    WaitForEnd(howl);
}

TEST_F(DogAbilityTest, TheGrimHowlsFromBehindWhereTheRoadIsNarrow)
{
    RunWith("ChurchGrim");
    const auto lead = [] { return Dog().Transform().Position().z - Player().z; };
    // Within this zone the dog stays behind the player, and the howl must not make it push past.
    ASSERT_TRUE(StepUntil([&] { return AbilityNamed("Howl").IsReady() && Dog().IsInDropBackZone() && lead() < 0.0f; }));
    Use("Howl");
    ASSERT_TRUE(StepUntil([] { return Dog().GetObject()->FindChild("Chill")->ActiveSelf(); }));
    EXPECT_LT(lead(), 0.0f);
}

/// Or it would slide along as it bites, and jump back there in the end.
TEST_F(DogAbilityTest, LetsGoOfItsPreyToRunAhead)
{
    for (const auto& [dog, name] : {std::pair("ChurchGrim", "Howl"), std::pair("Mastiff", "Decoy")})
    {
        RunWith(dog);
        ASSERT_TRUE(StepUntil([name] { return AbilityNamed(name).IsReady(); }));
        CallRow(25.0f, 1);
        // The dog is busy with its prey and the player has almost caught up, so it must let go and
        // run to get ahead again.
        ASSERT_TRUE(StepUntil([] {
            return Dog().State() == CompanionState::AttackingZombie &&
                   Dog().Transform().Position().z < Player().z + 3.0f;
        }));
        Use(name);
        Step(2);
        EXPECT_NE(Dog().Animator()->CurrentState().name, "Maul") << name;
        ASSERT_TRUE(StepUntil([] { return Dog().Enabled(); }));
        // A few frames after regaining control it must still be ahead; going back to the
        // interrupted bite would put it behind the player.
        Step(5);
        EXPECT_GT(Dog().Transform().Position().z, Player().z) << name;
        LeaveRun();
    }
}

TEST_F(DogAbilityTest, DraughtGoesThroughOneAfterTheOther)
{
    RunWith("Draught");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("RunWild").IsReady(); }));
    const auto row = CallRow(30.0f, 4);
    const SquadAbility& wild = Use("RunWild");
    WaitForEnd(wild);
    EXPECT_GE(CountDead(row), 2);
}

TEST_F(DogAbilityTest, DraughtLetsGoOfItsPreyToRunWild)
{
    RunWith("Draught");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("RunWild").IsReady(); }));
    CallRow(25.0f, 1);
    const auto bites = [] { return Poses("Maul"); };
    // The ability is set off in the middle of a bite, and two frames later the biting pose must be
    // gone.
    ASSERT_TRUE(StepUntil(bites));
    Use("RunWild");
    Step(2);
    EXPECT_FALSE(bites());
}

TEST_F(DogAbilityTest, DraughtComesAndGoesBesideThePicture)
{
    RunWith("Draught");
    ASSERT_TRUE(StepUntil([] { return AbilityNamed("RunWild").IsReady(); }));
    CallRow(30.0f, 4);
    const SquadAbility& wild = Use("RunWild");
    const auto isSeen = [](const engine::Vector3& place) {
        const engine::Vector3 share = engine::Camera::Main()->WorldToViewport(place);
        // Viewport places run from 0 to 1 across the picture, and a positive depth lies in front
        // of the camera. The height is left out, so places above or below the picture count as
        // seen.
        return share.z > 0.0f && share.x > 0.0f && share.x < 1.0f;
    };
    int leaps = 0;
    for (engine::Vector3 last = Dog().Transform().Position(); wild.IsActive();)
    {
        // This has to be asked before the step, because the camera moves along and the old place
        // must be judged by the picture in which the dog stood there.
        const bool wasSeen = isSeen(last);
        Step();
        const engine::Vector3 place = Dog().Transform().Position();
        // More than two metres in one frame is no running but a jump to another place, and both
        // its ends must be out of sight.
        if (Distance(place, last) > 2.0f)
        {
            ++leaps;
            EXPECT_FALSE(wasSeen);
            EXPECT_FALSE(isSeen(place));
        }
        last = place;
    }
    EXPECT_GT(leaps, 2);
}

TEST_F(DogAbilityTest, DraughtRunsWildWhereTheLevelBringsItToo)
{
    EnterRun("Bandstand", [] {
        Profile().SetValue(ProfileKeys::RunCompanion, -1);
        // The level's squad is emptied first, so that Draught is the only companion it brings and
        // exactly one ability can be expected.
        Header("Bandstand").m_levelSquadData = {};
        Header("Bandstand")
            .m_levelSquadData.m_companions.push_back(
                {.m_companionDefinition = Utils::GetCompanionDefinitionByName("Draught")});
    });
    ASSERT_TRUE(StepUntil([] { return !Squad().IsEmpty(); }));
    ASSERT_EQ(Squad().Abilities.size(), 1u);
    EXPECT_EQ(Ability().Name(), "RunWild");
}

/// Close to the end the road stays as it is, but the dog has called all the same.
TEST_F(DogAbilityTest, AHowlTooNearTheEndStillHasToCoolDown)
{
    // With a million metres demanded, what remains of the run is never enough. It is set before
    // the run starts, and the howl then leaves the spawning alone but still has to cool down.
    static_cast<SquadAbilityAdjustZombieSpawnsData&>(AbilityData("Howl")).m_minRemainingDistance = 1e6f;
    RunWith("ChurchGrim");
    const SquadAbility& howl = Use("Howl");
    EXPECT_FALSE(ZombieSpawnDefinition::TempOverride);
    WaitForEnd(howl);
    EXPECT_FALSE(howl.IsReady());
}

} // namespace
