/*
 * Rides the vehicles of several levels and checks boarding, steering, shooting, stopping, crashing
 * and quitting. Board enters the level named by the test parameter and steps until the player is
 * on the vehicle; from there each test holds keys or steps frames and reads positions, the camera
 * and the equipped weapon. The derived fixtures add nothing of their own; they only let some tests
 * run on fewer levels. The instantiations at the end decide which level goes with which fixture.
 */
#include "engine/physics/Collider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/LineRenderer.h"
#include "engine/time/Time.h"
#include "game/GameModeManager.h"
#include "game/world/PropDespawnVehicle.h"
#include "graphics/lines/LineTracer.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/dying/PlayerDeath.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/vehicles/Vehicle.h"
#include "player/vehicles/VehicleCrashSequence.h"
#include "player/vehicles/VehicleStopChecker.h"
#include "support/Fields.h"
#include "support/HeldKeys.h"
#include "support/PlayedRun.h"
#include "weapons/WeaponBehaviour.h"
#include "zombies/ZombieBehaviour.h"
#include "zombies/ZombieManager.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

/// Each vehicle on its own road.
class VehicleTest : public PlayedRunTest, public testing::WithParamInterface<const char*>
{
protected:
    void TearDown() override { EXPECT_THAT(m_errors, IsEmpty()); }

    // Returns once the player is aboard. The protection is needed for the way there, which is run
    // without steering.
    void Board()
    {
        EnterRun(GetParam());
        World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        World()->m_playerMovement->SetDisableFlatWallDeath(true);
        ASSERT_TRUE(StepUntil([] { return World()->m_playerMovement->OnVehicle(); }));
    }
    static std::string InHand()
    {
        const WeaponBehaviour* weapon = GameContext::Instance()->PlayerAttack->EquippedWeapon();
        return weapon ? weapon->Definition().Name() : "";
    }
    /// Up or down from the middle of the player's view, as a share of how far ahead it is.
    static float GunInView()
    {
        const engine::Transform& eyes = engine::Camera::Main()->Transform();
        const engine::SceneObject* gun =
            GameContext::Instance()->PlayerAttack->EquippedWeapon()->WeaponModel->FindChild("Aim/Model");
        // The inverse rotation turns the offset into the camera's own axes, where z points ahead
        // and y up. A gun 0.5 below and 1.25 ahead gives -0.4, the lowest that the ride allows.
        const engine::Vector3 place = eyes.Rotation().Inverse() * (gun->Transform().Position() - eyes.Position());
        return place.y / place.z;
    }
    static float Way() { return World()->m_playerPhysics->Transform().Position().z; }
};

TEST_P(VehicleTest, IsBoardedRiddenAndLeft)
{
    Board();
    EXPECT_EQ(InHand(), "MountedGun02");
    int kills = 0;
    GameContext::Instance()->ZombieManager->OnZombieKilled.Add(World().get(), [&](engine::SceneObject&) { ++kills; });
    const float start = Way();
    // Held as a Ref because the vehicle may be destroyed once the player is off; further down it
    // is tested before it is used.
    const engine::Ref vehicle = World()->m_playerMovement->Vehicle()->GetComponent<PropDespawnVehicle>();
    EXPECT_FALSE(vehicle->CanDespawn());
    HeldKeys keys;
    // Fire is held for the whole ride. Steering goes right and then left for the same time, so the
    // gun is not left turned to one side.
    keys.Hold(engine::Key::Space, true);
    keys.Hold(engine::Key::D, true);
    Step(60);
    EXPECT_GT(GameContext::Instance()->PlayerAttack->FreeAim()->CurrentAngle(), 20.0f) << "steering turns the gun";
    keys.Hold(engine::Key::D, false);
    keys.Hold(engine::Key::A, true);
    Step(60);
    keys.Hold(engine::Key::A, false);
    float lowestGun = 0.0f;
    float farthestAside = 0.0f;
    const float lane = World()->m_playerPhysics->Transform().Position().x;
    // The limit keeps a ride that nothing stops from running forever; the assertion after the loop
    // reports it.
    for (int frame = 0; frame < 3000 && World()->m_playerMovement->OnVehicle(); ++frame)
    {
        lowestGun = std::min(lowestGun, GunInView());
        farthestAside = std::max(farthestAside, std::abs(World()->m_playerPhysics->Transform().Position().x - lane));
        Step();
    }
    EXPECT_GT(lowestGun, -0.4f) << "the gun is seen, however near the dead are";
    EXPECT_LT(farthestAside, 2.0f) << "whatever it runs into";
    ASSERT_FALSE(World()->m_playerMovement->OnVehicle()) << "something stops every ride";
    EXPECT_GT(Way(), start + 200.0f);
    EXPECT_GT(kills, 5);

    EXPECT_TRUE(vehicle->CanDespawn());
    keys.LetGo();
    const float stop = Way();
    const float seat = World()->m_playerPhysics->Transform().Position().y;
    Step(20);
    // Only for vehicles with a high seat. The player has to keep that height while getting across,
    // so a fall through the body would show here.
    if (seat > 2.0f)
        EXPECT_NEAR(World()->m_playerPhysics->Transform().Position().y, seat, 0.5f) << "over its cab, not through it";
    Step(30);
    ASSERT_TRUE(vehicle && vehicle->GetObject()->ActiveInHierarchy()) << "it stays below whoever gets off";
    EXPECT_NEAR(vehicle->Transform().Position().z, stop, 5.0f);
    // By now the mounted gun has to be put away for the player's own weapon, and the player has to
    // run again without help.
    Step(100);
    EXPECT_EQ(InHand(), GameContext::Instance()->PlayerAttack->PrimaryWeapon()->Definition().Name());
    EXPECT_TRUE(World()->m_playerMovement->Enabled());
    const float end = Way();
    Step(100);
    EXPECT_GT(Way(), end + 8.0f);
    LeaveRun();
}

TEST_P(VehicleTest, StopsAlsoWhenAFrameTakesLongAtTheEndOfItsWay)
{
    Board();
    const engine::Ref nose = World()->m_playerMovement->Vehicle()->GetComponentInChildren<VehicleStopChecker>();
    const auto isNearTheEnd = [&] {
        constexpr float Near = 0.5f; // metres
        // The blocker may not exist yet early in the ride, so finding none counts as not near.
        const auto* blocker = engine::FindComponent<VehicleBlocker>();
        // The gap between the near face of the blocker and the front of the nose. With 100.4 and
        // 100.0 it is 0.4, which is below Near.
        return blocker && blocker->GetComponent<engine::Collider>()->Bounds().Min().z -
                                  nose->GetComponent<engine::Collider>()->Bounds().Max().z <
                              Near;
    };
    ASSERT_TRUE(StepUntil(isNearTheEnd));
    ASSERT_TRUE(World()->m_playerMovement->OnVehicle());
    // A single frame of a third of a second, in which the vehicle can move much further than the
    // gap that is left. The stop must not depend on the two touching at the end of a frame.
    m_engine->Step(1.0f / 3);
    Step(5);
    EXPECT_FALSE(World()->m_playerMovement->OnVehicle());
    LeaveRun();
}

TEST_P(VehicleTest, CarriesThePlayersEyesEvenly)
{
    Board();
    Step(100);
    // The start values lie beyond any real stride, so the first frame replaces both.
    float shortest = 1000.0f, longest = 0.0f; // metres from picture to picture
    for (int frame = 0; frame < 30; ++frame)
    {
        const float before = engine::Camera::Main()->Transform().Position().z;
        Step();
        const float stride = engine::Camera::Main()->Transform().Position().z - before;
        shortest = std::min(shortest, stride);
        longest = std::max(longest, stride);
    }
    // Strides of 0.20 and 0.29 pass, 0.20 and 0.31 do not. A frame in which the camera stands
    // still fails as well.
    EXPECT_LT(longest, 1.5f * shortest);
    LeaveRun();
}

TEST_P(VehicleTest, ItsShotsLeaveTheMuzzleWhileAllOfItMoves)
{
    Board();
    HeldKeys keys;
    keys.Hold(engine::Key::Space, true);
    keys.Hold(engine::Key::D, true);
    const engine::SceneObject* muzzle =
        GameContext::Instance()->PlayerAttack->EquippedWeapon()->WeaponModel->FindBelowByTag("MuzzleFlashLocater");
    int traced = 0;
    for (int frame = 0; frame < 120; ++frame)
    {
        // Remembers the tracers that exist already, so that only new ones are measured. An older
        // one began where the muzzle was some frames ago.
        const std::vector<LineTracer*> before = engine::FindComponents<LineTracer>();
        Step();
        for (LineTracer* tracer : engine::FindComponents<LineTracer>())
            if (std::ranges::count(before, tracer) == 0)
            {
                ++traced;
                const engine::Vector3 start = tracer->GetComponent<engine::LineRenderer>()->Point(0);
                EXPECT_LT(engine::Distance(start, muzzle->Transform().Position()), 0.01f);
            }
    }
    // Without this the test would also pass if no shot had been traced at all.
    EXPECT_GT(traced, 3);
    keys.LetGo();
    LeaveRun();
}

TEST_P(VehicleTest, ThrowsAsideWhoeverStandsInItsWay)
{
    Board();
    Step(30); // until it drives
    ZombieManager& zombies = *GameContext::Instance()->ZombieManager;
    ZombieSpawnData wanted;
    wanted.NewZombiePos = World()->m_playerPhysics->Transform().Position() + engine::Vector3(0.0f, 0.0f, 30.0f);
    wanted.NewZombieSpeed = 0.0f;
    wanted.ZombieProx = ZombieProxy::Easy;
    // Neither lying, eating nor alerted, and with no speed: it stays upright on the spot until the
    // vehicle comes.
    wanted.LyingDownChanceOverride = wanted.EatingChanceOverride = wanted.AlertOverride = 0.0f;
    const engine::Ref zombie = zombies.SpawnZombie(wanted)->GetComponent<ZombieBehaviour>();
    const float place = zombie->Transform().Position().z;
    // Ends also when the vehicle has passed or the zombie is gone, so that a miss is reported by
    // the next line instead of by waiting.
    ASSERT_TRUE(StepUntil([&] { return !zombie || zombie->IsDead() || Way() > place; }));
    ASSERT_TRUE(zombie && zombie->IsDead()) << "it drove through them";
    Step(40);
    // Measured from where it stood before the hit, along the direction of travel.
    EXPECT_GT(zombie->Transform().Position().z, place + 3.0f);
    LeaveRun();
}

TEST_P(VehicleTest, WhoeverQuitsOnTheWayStartsTheNextRunOnFoot)
{
    Board();
    Step(100);
    // A pause on the way must not end the ride. Only leaving the run does, and the next run must
    // know neither the vehicle nor its way of aiming.
    Hit({engine::Key::Escape});
    Click("PauseMenu/Resume");
    ASSERT_TRUE(StepUntil([] { return engine::Time::Scale() == 1.0f; }));
    EXPECT_TRUE(World()->m_playerMovement->OnVehicle());
    LeaveRun();

    EnterRun("Country");
    Step(100);
    EXPECT_FALSE(World()->m_playerMovement->OnVehicle());
    EXPECT_FALSE(GameContext::Instance()->PlayerAttack->FreeAim()->IsActive());
    EXPECT_GT(Way(), 5.0f);
    LeaveRun();
}

// A fixture of its own, so that its test runs only on the levels listed for it below.
class RailTest : public VehicleTest
{};

TEST_P(RailTest, ThePlayerLooksAheadWhereTheLineEnds)
{
    Board();
    HeldKeys keys;
    keys.Hold(engine::Key::D, true);
    float angle = 0.0f;
    float widest = 0.0f;
    while (World()->m_playerMovement->OnVehicle())
    {
        // Read before the step, so the last value belongs to the last frame on the vehicle and not
        // to the time after it.
        angle = GameContext::Instance()->PlayerAttack->FreeAim()->CurrentAngle();
        widest = std::max(widest, angle);
        Step();
    }
    EXPECT_GT(widest, 40.0f);
    // The key is still held here, so it is the game that turned the view back from more than 40
    // degrees.
    EXPECT_LT(angle, 10.0f);
    LeaveRun();
}

class CrashTest : public VehicleTest
{};

TEST_P(CrashTest, SlowsTimeDownAndLeavesThePlayerOnTheRoad)
{
    const auto crash = [] {
        engine::SceneObject& vehicle = *World()->m_playerMovement->Vehicle();
        auto* sequence = vehicle.AddComponent<VehicleCrashSequence>();
        // The sequence is added by hand, so it has to be given its vehicle before it starts.
        SetField(*sequence, "m_vehiclebase", engine::Ref(vehicle.GetComponent<Vehicle>()));
        sequence->StartCrashSequence();
    };
    Board();
    crash();
    Step(25);
    EXPECT_NEAR(engine::Time::Scale(), 0.75f, 0.03f);
    // Left while time is still slowed, which is the state that must not outlive the run.
    LeaveRun();
    Step(100);
    EXPECT_EQ(engine::Time::Scale(), 1.0f) << "for whoever quits";

    Board();
    crash();
    Step(240); // a second each to slow down, to turn black, to stay black, to come back
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    const float end = Way();
    Step(50);
    EXPECT_NEAR(Way(), end, 1.0f) << "the ride is over";
    LeaveRun();
}

class LadderTest : public VehicleTest
{};

TEST_P(LadderTest, IsClimbedOutOfReachOfTheDead)
{
    EnterRun(GetParam());
    auto* collisions = World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>();
    collisions->SetDebugInvincible(true);
    const engine::Ref vehicle = engine::FindComponent<Vehicle>();
    ASSERT_TRUE(vehicle);
    ASSERT_TRUE(StepUntil([&] { return vehicle->CurrentState() == Vehicle::VEHICLE_STATE::MOVING_TO; }));
    // From here on the debug protection is off, so only what the climb itself provides can keep
    // the player alive.
    collisions->SetDebugInvincible(false);
    float highestEyes = 0.0f;
    while (!World()->m_playerMovement->OnVehicle())
    {
        ASSERT_TRUE(collisions->CannotBeKilled() && collisions->PreventStumbles());
        // The eyes must have reached their full height during the climb. Ten frames after boarding
        // they may differ from it by 0.3 at most, so there is no jump at the end.
        highestEyes = std::max(highestEyes, engine::Camera::Main()->Transform().Position().y);
        Step();
    }
    EXPECT_FALSE(collisions->CannotBeKilled());
    Step(10);
    EXPECT_NEAR(engine::Camera::Main()->Transform().Position().y, highestEyes, 0.3f) << "they are up there already";
    LeaveRun();
}

INSTANTIATE_TEST_SUITE_P(Line, RailTest, testing::Values("Trolley"));
INSTANTIATE_TEST_SUITE_P(Pass, LadderTest, testing::Values("Plough"));
INSTANTIATE_TEST_SUITE_P(Pass, CrashTest, testing::Values("Plough"));
// Three levels make three cases of each test written for VehicleTest. Those tests are not repeated
// for the derived fixtures, which have only their own.
INSTANTIATE_TEST_SUITE_P(Roads, VehicleTest, testing::Values("Trolley", "Plough", "FireEngine"));

} // namespace
