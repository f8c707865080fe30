/*
 * Checks the things beside the road that react to the player: triggers for distance, time,
 * collisions and free aim, and whole props such as crows, a falling tree, walls and a dam. For the
 * triggers, Place builds one with a listener on its event, and m_calls counts how often that
 * fired. Tests then move the player or the trigger, step some frames and compare the count. The
 * props are loaded from the level's assets and judged by where their parts, the player or the
 * zombies end up.
 */
#include "engine/Probe.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/picture/Camera.h"
#include "game/props/CrowsProp.h"
#include "game/props/Flock.h"
#include "game/triggers/FreeAimTrigger.h"
#include "game/triggers/IsBehindPlayerTrigger.h"
#include "game/triggers/PlayerLookAtTrigger.h"
#include "game/triggers/PropCollisionTrigger.h"
#include "game/triggers/ProximityTrigger.h"
#include "game/triggers/TriggerAfterTime.h"
#include "game/triggers/TriggerBehaviour.h"
#include "game/triggers/VehicleCollisionTrigger.h"
#include "player/attacking/FreeAimingModeNoSnapping.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerAnimation.h"
#include "support/Fields.h"
#include "zombies/ZombieFixture.h"

namespace
{

/// Things beside the road that wait for the player.
class TriggerTest : public ZombieTest
{
protected:
    /// Switches its lamp on, whatever kind of trigger it is.
    template <typename Trigger>
    Trigger& Place(float z, std::string_view event)
    {
        // The event is set by the name of its field, as the triggers do not share one name for it.
        // The counter belongs to the fixture and is not reset here.
        engine::SceneObject* object = engine::SceneObject::Create("Trigger");
        object->Transform().SetPosition({0.0f, 0.0f, z});
        m_lamp = engine::SceneObject::Create("Lamp");
        auto* trigger = object->AddComponent<Trigger>();
        engine::BindingList list;
        list.AddListener(m_lamp.get(), [this](const engine::Argument&) { ++m_calls; });
        SetField(*trigger, event, list);
        return *trigger;
    }

    static FreeAimingModeNoSnapping& GiveFreeAim()
    {
        const auto game = GameContext::Instance();
        // Uses the attack the game already has, or makes one, so it works whether or not the
        // fixture came with a player who can attack.
        PlayerAttack* attack = game->PlayerAttack ? game->PlayerAttack.get()
                                                  : engine::SceneObject::Create("Attack")->AddComponent<PlayerAttack>();
        // Switched off so that the attack does not run its own updates; the tests only need it to
        // lead the triggers to the free aim mode.
        attack->SetEnabled(false);
        auto* freeAim = attack->GetObject()->AddComponent<FreeAimingModeNoSnapping>();
        SetField(*attack, "m_freeAim", engine::Ref(freeAim));
        return *freeAim;
    }

    engine::Ref<engine::SceneObject> m_lamp;
    int m_calls = 0;
};

TEST_F(TriggerTest, FireOnceWhenThePlayerIsNear)
{
    auto& trigger = Place<ProximityTrigger>(100.0f, "m_event");
    trigger.m_distance = 40.0f;
    trigger.m_distanceVariance = 10.0f;
    trigger.OnActivated();
    // The two places bracket 35 to 45. At 54 the player is still 46 away, and at 65.1 only 34.9,
    // so the result does not hang on which distance in that range the variance gives.
    PutPlayer(54.0f);
    Step();
    EXPECT_EQ(m_calls, 0);
    PutPlayer(65.1f);
    Step(5);
    EXPECT_EQ(m_calls, 1);
    // The player has not moved and is still near, so a trigger that is armed again fires at once.
    trigger.OnActivated();
    Step(2);
    EXPECT_EQ(m_calls, 2) << "its prop was put up again";
}

TEST_F(TriggerTest, FireOnceBehindThePlayer)
{
    auto& trigger = Place<IsBehindPlayerTrigger>(-500.0f, "m_onBehindPlayerEvent");
    // The trigger lies far behind the player from the start and must stay silent there. Put at 20,
    // it is level with the player, which is not yet behind; 0.1 further is enough. Three more
    // frames must not fire it again.
    PutPlayer(20.0f);
    Step();
    trigger.Transform().SetPosition({0, 0, 20});
    Step();
    EXPECT_EQ(m_calls, 0) << "its prop had waited there to be put up";
    PutPlayer(20.1f);
    Step(3);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(TriggerTest, FireWhenTheTimeIsUp)
{
    auto& trigger = Place<TriggerAfterTime>(0.0f, "m_event");
    SetField(trigger, "m_secondsUntilTrigger", 0.5f);
    // Twice the set time passes without effect, because the clock runs only from StartTimer. After
    // that, 0.4 seconds are too short for 0.5, and 1.4 are plenty but still give a single call.
    Wait(1.0f);
    EXPECT_EQ(m_calls, 0);
    trigger.StartTimer();
    Wait(0.4f);
    EXPECT_EQ(m_calls, 0);
    Wait(1.0f);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(TriggerTest, SetTheTimeOfFreeAimWhateverTheirChance)
{
    const FreeAimingModeNoSnapping& freeAim = GiveFreeAim();
    auto& trigger = Place<FreeAimTrigger>(0.0f, "m_event");
    SetField(trigger, "m_freeAimTime", 4.0f);
    // With a chance below zero the trigger switches itself off. The collision is then reported
    // directly and has to set the time and fire all the same.
    trigger.SetTriggerChance(-1.0f);
    Step();
    ASSERT_FALSE(trigger.Enabled());
    trigger.OnPlayerCollision();
    EXPECT_EQ(freeAim.ModeLength(), 4.0f);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(TriggerTest, OpenTheConeOfFreeAimAlmostToTheirAngle)
{
    const FreeAimingModeNoSnapping& freeAim = GiveFreeAim();
    auto* trigger = engine::SceneObject::Create("Trigger")->AddComponent<PlayerLookAtTrigger>();
    SetField(*trigger, "m_tags", std::vector<std::string>{"Zombie"});
    SetField(*trigger, "m_targetValue", 30.0f);
    auto* body = engine::SceneObject::Create("Body")->AddComponent<engine::BoxCollider>();
    Step();
    trigger->OnTriggerEnter(*body);
    // The cone keeps the angle it had, since the body has no matching tag yet. With the tag, the
    // same call starts the opening from 0.
    EXPECT_EQ(freeAim.ConeAngle(), 100.0f) << "it is not for them";
    body->GetObject()->SetTag("Zombie");
    trigger->OnTriggerEnter(*body);
    EXPECT_EQ(freeAim.ConeAngle(), 0.0f);
    Wait(0.5f);
    EXPECT_NEAR(freeAim.ConeAngle(), 30.0f, 1.5f);
    // The cone heads for 60, twice the target value of 30. It is about half open after 0.5
    // seconds, and after 1.5 it has come within 2 degrees without reaching the end.
    Wait(1.0f);
    EXPECT_GT(freeAim.ConeAngle(), 58.0f);
    EXPECT_LT(freeAim.ConeAngle(), 60.0f);
}

TEST_F(TriggerTest, ThrowWhatAVehicleHitsAwayFromItsBumper)
{
    auto& trigger = Place<VehicleCollisionTrigger>(10.0f, "m_event");
    trigger.GetObject()->AddComponent<engine::BoxCollider>();
    auto* body = trigger.GetObject()->AddComponent<engine::Rigidbody>();
    SetField(trigger, "m_rigidBody", engine::Ref(body));
    SetField(trigger, "m_pushPower", 5.0f);
    SetField(trigger, "m_verticalPower", 2.0f);
    engine::SceneObject* bumper = engine::SceneObject::Create("Bumper");
    // Seen from above, the bumper is 3 to the left and 4 behind, so at a distance of 5. The
    // direction (0.6, 0.8) times the push of 5 gives 3 and 4, and the upward 2 comes from the
    // vertical power alone. The bumper's height of 9 plays no part.
    bumper->Transform().SetPosition({-3.0f, 9.0f, 6.0f});
    trigger.OnHitByVehicle(*bumper);
    EXPECT_EQ(body->Velocity(), engine::Vector3(3.0f, 2.0f, 4.0f));
    // Straight above there is no sideways direction left, and the push must cope with a length of
    // zero. The hit adds to the velocity: 2 + 2 = 4 upwards, the rest unchanged. No frame passes
    // in between, so gravity does not blur the numbers.
    bumper->Transform().SetPosition({0.0f, 9.0f, 10.0f});
    trigger.OnHitByVehicle(*bumper);
    EXPECT_EQ(body->Velocity(), engine::Vector3(3.0f, 4.0f, 4.0f)) << "from above only upwards";
    EXPECT_EQ(m_calls, 2);
}

TEST(PropCollision, IsAGrazeFromSixtyDegreesOn)
{
    using enum PropCollisionType;
    // The angle is measured against the line straight into the surface. A sideways 1.7 to 1 is
    // about 59.5 degrees and still full, the square root of 3 to 1 is 60 and grazes. The length
    // does not matter, and no movement at all counts as full.
    const std::pair<engine::Vector3, PropCollisionType> ways[] = {
        {{0, 0, 7}, Full}, {{1.7f, 0, 1}, Full}, {{std::sqrt(3.0f), 0, 1}, Graze}, {{1, 0, 0}, Graze}, {{}, Full}};
    for (const auto& [way, type] : ways)
        EXPECT_EQ(PropCollisionTrigger::GetCollisionType({0, 0, -1}, way), type) << way.x;
}

TEST_F(TriggerTest, CrowsFlyOffTogether)
{
    const auto* prefab = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/Crows");
    engine::SceneObject* prop = engine::Instantiate(*prefab);
    prop->Transform().SetPosition({0.0f, 0.0f, 60.0f});
    auto* crows = prop->GetComponent<CrowsProp>();
    crows->OnActivated();
    const auto birds = prop->GetComponentsInChildren<engine::ClipPlayer>();
    EXPECT_EQ(birds.size(), 9u);
    // At 30 the player is 30 away from the crows and they stay; at 45 only 15 are left and they
    // take off.
    PutPlayer(30.0f);
    Wait(1.0f);
    for (const auto* bird : birds)
        EXPECT_LT(bird->Transform().Position().y, 0.5f) << "they sit on the road";

    PutPlayer(45.0f);
    Wait(2.0f);
    for (const auto* bird : birds)
        EXPECT_GT(bird->Transform().Position().y, 3.0f);
    Wait(6.0f);
    EXPECT_TRUE(prop->GetComponentsInChildren<engine::ClipPlayer>().empty()) << "nobody sees them any more";
    // Putting the prop up again must bring back a full flock of nine. The children are asked for
    // anew, as birds still holds the pointers to the first flock.
    crows->OnActivated();
    EXPECT_EQ(prop->GetComponentsInChildren<engine::ClipPlayer>().size(), 9u);
}

TEST_F(TriggerTest, ATreeFallsBeforeWhoeverComesAndStandsAgainForTheNext)
{
    const auto* prefab = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/FallingPine");
    engine::SceneObject* prop = engine::Instantiate(*prefab);
    prop->Transform().SetPosition({-5.4f, 0.0f, 60.0f});
    // Imitates a prop that is taken out of use and put up again: off, on, and only then told that
    // it is active.
    const auto putUp = [prop] {
        prop->SetActive(false);
        prop->SetActive(true);
        engine::Send(*prop, "OnActivated");
    };
    // The upward part of the trunk's own up direction: 1 when it stands, 0 when it lies flat.
    // Above 0.99 means a lean of less than about 8 degrees.
    const auto slant = [prop] { return prop->FindChild("Pine")->Transform().Up().y; };
    const auto hasToBeJumped = [prop] { return prop->FindChild("Lying")->ActiveSelf(); };
    putUp();
    PutPlayer(10.0f);
    Wait(3.0f);
    EXPECT_GT(slant(), 0.99f);

    PutPlayer(30.0f);
    const auto* hands = GameContext::Instance()->PlayerAnimation->GetComponent<engine::Animator>();
    float hardestShake = 0.0f;
    // The shake is over by the time the tree lies still, so its peak has to be caught frame by
    // frame. Afterwards it must have gone back to exactly zero.
    for (int frame = 0; frame < 200; ++frame)
    {
        Step();
        hardestShake = std::max(hardestShake, hands->GetFloat("EventShake"));
    }
    EXPECT_NEAR(slant(), 0.0f, 0.05f);
    EXPECT_TRUE(hasToBeJumped());
    EXPECT_GT(hardestShake, 0.8f) << "it is felt";
    EXPECT_EQ(hands->GetFloat("EventShake"), 0.0f);

    // The player goes back first. Had the tree been put up with the player still near, it would
    // fall again at once.
    PutPlayer(0.0f);
    putUp();
    Wait(1.0f);
    EXPECT_GT(slant(), 0.99f);
    EXPECT_FALSE(hasToBeJumped());
}

TEST_F(TriggerTest, AWallIsJumpedOnceAndLeftOnItsOtherSide)
{
    PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    const float wall = 1.2f;
    auto* row = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/StoneWallRow");
    engine::Instantiate(*row)->Transform().SetPosition({wall, 0.0f, 1.0f});
    int jumps = 0;
    player.OnPlayerJump.Add(&player, [&] { ++jumps; });
    player.SetEnabled(true);
    for (int frame = 0; frame < 100; ++frame)
    {
        // Steers only until the first jump. After that the player is left alone, so a second jump
        // or a return to the near side would be the wall's doing.
        if (jumps == 0)
            player.SetHorizontalInputOverride(0.2f); // almost along it
        Step();
    }
    EXPECT_EQ(jumps, 1);
    EXPECT_GT(player.Transform().Position().x, wall + 0.6f);
}

TEST_F(TriggerTest, TheEyesPassWellAboveAWallThoughTheWeaponKicks)
{
    const float wall = 2.0f;
    PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
    auto* row = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/StoneWallRow");
    engine::Instantiate(*row)->Transform().SetPosition({wall, 0.0f, 0.0f});
    player.SetEnabled(true);
    std::vector<float> heights;
    for (int frame = 0; frame < 60; ++frame)
    {
        // Steering and attacking are renewed in each frame, so the weapon keeps kicking throughout
        // the crossing.
        player.SetHorizontalInputOverride(1.0f);
        GameContext::Instance()->PlayerAnimation->SetTriggers(PlayerAnimation::TRIGGER_ATTACK);
        Step();
        const Vector3 feet = player.Transform().Position();
        // Only the frames within 0.25 of the wall's middle count, and the height is taken from the
        // player's feet, not from the ground.
        if (std::abs(feet.x - wall) < 0.25f)
            heights.push_back(engine::Camera::Main()->Transform().Position().y - feet.y);
    }
    // Without this, a player who never got to the wall would leave the list empty, and there would
    // be no smallest element to read.
    ASSERT_FALSE(heights.empty());
    EXPECT_GT(*std::ranges::min_element(heights), 1.9f) << "1.7 is usual";
}

TEST_F(TriggerTest, TheDeadClimbOverAWall)
{
    const float wall = 2.0f;
    auto* row = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/StoneWallRow");
    engine::Instantiate(*row)->Transform().SetPosition({wall, 0.0f, 10.0f});
    ZombieBehaviour& zombie = Spawn(20.0f, {}, wall + 2.0f);
    // Puts the zombie at x without letting it walk off and gives it half a second to settle. The
    // result is how far its body is raised above its own position, which itself stays on the
    // ground.
    const auto heightAt = [&](float x) {
        zombie.SetMovementPaused(true);
        zombie.Transform().SetPosition({x, 0.0f, 20.0f});
        Wait(0.5f);
        return zombie.AnimationComponent()->Transform().Position().y - zombie.Transform().Position().y;
    };
    EXPECT_FLOAT_EQ(heightAt(wall + 2.0f), 0.0f);
    EXPECT_FLOAT_EQ(heightAt(wall + 0.1f), 1.0f);
    EXPECT_FLOAT_EQ(heightAt(wall - 2.0f), 0.0f);

    // The result is not needed; the call leaves the zombie raised on the wall just before it is
    // reused.
    heightAt(wall);
    Reuse(zombie);
    EXPECT_FLOAT_EQ(heightAt(wall + 4.0f), 0.0f) << "its next life begins on the ground";
}

TEST_F(TriggerTest, TheDeadStandOnADamWhereTheBedRisesToo)
{
    auto* climb = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/Marsh/DamClimb");
    engine::SceneObject& dam = *engine::Instantiate(*climb);
    ZombieBehaviour& zombie = Spawn(20.0f, {}, 2.0f);
    zombie.SetMovementPaused(true);
    // The higher place comes first, so the body has to come down again for the second. It should
    // stand 0.55 above the dam's own height: at 1.05 and then at 0.65.
    for (const float height : {0.5f, 0.1f}) // above the bed
    {
        dam.Transform().SetPosition({0.0f, height, 20.0f});
        Wait(0.5f);
        EXPECT_NEAR(zombie.AnimationComponent()->Transform().Position().y, height + 0.55f, 0.01f);
    }
}

TEST_F(TriggerTest, WhoeverDiesOnAWallFallsBesideIt)
{
    const float wall = 2.0f, halfWidth = 0.3f;
    auto* row = engine::Assets::Load<engine::SceneObject>("level_environment", "Tiles/StoneWallRow");
    engine::Instantiate(*row)->Transform().SetPosition({wall, 0.0f, 10.0f});
    // Goes from one side of the wall to the other, including its exact middle, where neither side
    // is nearer.
    for (const float aside : {-0.5f, -0.2f, 0.0f, 0.3f, 0.5f})
    {
        ZombieBehaviour& zombie = Spawn(20.0f, {}, wall + aside);
        // Gives the zombie time to get up onto the wall before it is killed there.
        Wait(0.3f);
        Damage().KillZombie(*zombie.GetObject());
        Wait(1.5f);
        ASSERT_TRUE(zombie.IsDead());
        // Either side will do, but it has to be the same one for the whole body. With the chest at
        // 2.6 the side is 1, and a leg at 1.9 then gives -0.1, which is not more than 0.3: a body
        // hanging over the wall fails.
        const float side = zombie.Chest()->Transform().Position().x > wall ? 1.0f : -1.0f;
        for (const auto* part : {zombie.HeadTransform(), zombie.Chest(), zombie.LeftLeg(), zombie.RightLeg()})
            EXPECT_GT(side * (part->Transform().Position().x - wall), halfWidth) << part->Name() << ", from " << aside;
    }
}

} // namespace
