/*
 * Runs a player into zombies, volumes, walls and death zones and checks what follows. Run starts
 * the game and hangs listeners on the collision handler, movement, last chance and death, which
 * add short phrases through Tell. Told hands the phrases over and empties the list, so an
 * expectation covers just what happened since the one before. Meet brings a standing player and
 * one zombie together and returns the phrases, which makes a zombie case a single line.
 */
#include "PlayerFixture.h"

#include "content/zombies/ZombieDefinition.h"
#include "content/zombies/ZombieMovementDefinition.h"
#include "engine/picture/Picture.h"
#include "game/StaticGameEventHub.h"
#include "game/props/FootstepSurface.h"
#include "game/triggers/PlayerCollisionTrigger.h"
#include "game/triggers/PropCollisionTrigger.h"
#include "game/world/Tags.h"
#include "graphics/lighting/LightingVolume.h"
#include "player/dying/PlayerDeathZone.h"
#include "player/dying/PlayerLastChance.h"
#include "support/Fields.h"
#include "zombies/ZombieBehaviour.h"

#include <gmock/gmock.h>

using engine::SceneObject;
using engine::Vector3;
using testing::ElementsAre;
using testing::IsEmpty;

namespace
{

/// What happens to a player who runs into things, told in short words.
class Contacts : public PlayerTest
{
protected:
    Contacts()
    {
        m_walker.m_movementDefintion = &m_slow;
        m_runner.m_movementDefintion = &m_fast;
        m_fast.m_zombieSpeedMin = 4.0f;
        // This is the 2 in the expected "left 2"; glancing off a plain volume gives 1.
        m_walker.m_glancePower = m_runner.m_glancePower = 2;
    }

    void Run()
    {
        StartRun();
        Handler().OnZombieCollisionEvent.Add(m_player.get(), [this] { Tell("zombie"); });
        Handler().OnPlayerImpact.Add(
            m_player.get(), [this](ImpactMaterial::WeightType weight) { Tell("impact " + base::EnumToText(weight)); });
        // Side is negative for a push to the left, which comes from something on the right, where
        // x is greater; zero would be told as right.
        m_movement->OnPlayerStumble.Add(m_player.get(), [this](float side, ZombieBehaviour*, int force) {
            Tell((side < 0 ? "left " : "right ") + std::to_string(force));
        });
        m_movement->OnPlayerJump.Add(m_player.get(), [this] { Tell("jump"); });
        m_game->PlayerLastChance->OnLastChanceStruggleBegin.Add(m_player.get(), [this] { Tell("grabbed"); });
        m_game->PlayerDeath->OnPlayerBeginDeath.Add(m_player.get(),
                                                    [this](ZombieBehaviour*, int, PlayerDeath::PlayerDeathType type) {
                                                        Tell("death " + base::EnumToText(type));
                                                    });
    }
    void Tell(std::string what) { m_told.push_back(std::move(what)); }
    std::vector<std::string> Told() { return std::exchange(m_told, {}); }
    PlayerCollisionHandler& Handler() const { return *m_movement->GetComponent<PlayerCollisionHandler>(); }

    SceneObject* AddVolume(std::string_view tag, const Vector3& place, SceneObject* parent = nullptr)
    {
        SceneObject* volume = SceneObject::Create("Volume", parent);
        volume->SetTag(tag);
        volume->Transform().SetPosition(place);
        auto* box = volume->AddComponent<engine::BoxCollider>();
        box->SetBox({0.0f, 1.0f, 0.0f}, {0.6f, 2.0f, 0.6f});
        box->SetTrigger(true);
        return volume;
    }
    /// Beside the player, so near that they touch within a moment.
    ZombieBehaviour* AddZombie(const ZombieDefinition& definition, const Vector3& offset, float yaw = 0.0f)
    {
        SceneObject* object = SceneObject::Create("Zombie");
        // The object stays inactive until definition and rotate node are set, so the behaviour
        // does not wake up half furnished.
        object->SetActive(false);
        object->Transform().SetPositionAndRotation(Place() + offset, engine::Quaternion::Euler(0, yaw, 0));
        auto* zombie = object->AddComponent<ZombieBehaviour>();
        zombie->SetZombieDefinition(&definition);
        // The node is reached by its name through reflection; renaming the field, or making it
        // something other than a Ref to a SceneObject, breaks this without a compile error.
        const engine::Field& model = *ZombieBehaviour::StaticType().FindField("m_rotateNode");
        *static_cast<engine::Ref<SceneObject>*>(model.In(zombie)) = object;
        object->SetActive(true);
        AddVolume(Constants::TagZombie, Place() + offset, object);
        return zombie;
    }
    std::vector<std::string> Meet(const ZombieDefinition& definition, const Vector3& offset, float yaw = 0.0f)
    {
        // Standing still keeps the offset from the zombie as given. The override stays in force
        // afterwards, so a test that calls this has a standing player from then on.
        m_movement->SetSpeedOverride(0.0f);
        const engine::Ref<ZombieBehaviour> zombie = AddZombie(definition, offset, yaw);
        Play("", 0.2f);
        engine::DestroyNow(zombie->GetObject());
        Play("", 0.1f);
        return Told();
    }

    ZombieDefinition m_walker, m_runner;
    ZombieMovementDefinition m_slow, m_fast;

private:
    std::vector<std::string> m_told;
};

TEST_F(Contacts, ZombiesShoveFromAsideAndKillFromAhead)
{
    Run();
    EXPECT_THAT(Meet(m_walker, {0.55f, 0.0f, 0.1f}), ElementsAre("zombie", "left 2"));
    // With both limits at 0.01, an offset of 0.5 is too wide for a shove as well as for a grab, so
    // the touch alone is told.
    m_walker.m_collisionMaxXGlanceDistance = m_walker.m_collisionMaxXDeathDistance = 0.01f;
    EXPECT_THAT(Meet(m_walker, {-0.5f, 0.0f, 0.0f}), ElementsAre("zombie")) << "too far to the side";
    // 0.1 to the side now lies within the 0.5 for a grab but still beyond the 0.01 for a shove.
    m_walker.m_collisionMaxXDeathDistance = 0.5f;
    EXPECT_THAT(Meet(m_walker, {-0.1f, 0.0f, -0.4f}), ElementsAre("zombie", "grabbed")) << "slow: any side";
}

TEST_F(Contacts, RunnersWhoComeFromBehindOnlyShove)
{
    Run();
    constexpr float RunningAhead = 180.0f; // models face backwards
    EXPECT_THAT(Meet(m_runner, {0.1f, 0.0f, -0.5f}, RunningAhead), ElementsAre("zombie", "left 2"));
    EXPECT_THAT(Meet(m_runner, {0.1f, 0.0f, 0.5f}, RunningAhead), ElementsAre("zombie", "grabbed"));
}

TEST_F(Contacts, WhoCannotBeKilledStumbles)
{
    Run();
    const Vector3 ahead(0.1f, 0.0f, 0.5f);
    Handler().StartPostMeleeInvincibility(0.25f);
    // Had this call counted, the player would still be invincible after the meeting. The 0.25
    // seconds cover the touch and run out within the 0.3 that Meet plays.
    Handler().StartPostMeleeInvincibility(100.0f);
    EXPECT_THAT(Meet(m_walker, ahead), ElementsAre("zombie", "left 2"));
    EXPECT_FALSE(Handler().Invincible()) << "the second wish came while the first held";

    Handler().SetInvincible(true);
    // The span ends during the meeting, while the flag set by SetInvincible must outlast it.
    Handler().StartPostMeleeInvincibility(0.1f);
    Handler().SetPreventStumbles(true);
    EXPECT_THAT(Meet(m_walker, ahead), ElementsAre("zombie"));
    EXPECT_TRUE(Handler().Invincible()) << "a span of time takes nothing from others";
    Handler().SetInvincible(false);
    EXPECT_FALSE(Handler().Invincible());

    // The bonus is static and so outlives this player; it has to be switched off again before
    // another test runs.
    PlayerCollisionHandler::SetBonusInvincible(true);
    Handler().SetPreventStumbles(false);
    EXPECT_THAT(Meet(m_walker, ahead), ElementsAre("zombie", "left 2"));
    PlayerCollisionHandler::SetBonusInvincible(false);
    EXPECT_THAT(Meet(m_walker, ahead), ElementsAre("zombie", "grabbed"));
}

TEST_F(Contacts, VolumesMakeThePlayerJumpFallAndSwerve)
{
    Run();
    // Laid out along z in the order the player reaches them. The edge at 12 adds no second "jump"
    // to the list.
    AddVolume(Constants::TagJumpable, {0, 0, 6});
    AddVolume(Constants::TagGlanceable, {0.1f, 0, 9});
    SceneObject* edge = AddVolume(Constants::TagJumpOff, {0, 0, 12});
    int triggered = 0;
    SceneObject* trigger = AddVolume("Untagged", {0, 0, 14});
    auto* probe = MakeProbe("Probe");
    probe->m_onUpdate = [&](engine::test::Probe&) {
        // Counts frames in which the trigger is found disabled, not touches, hence the check for
        // more than zero. The component is added after this lambda is set but before a frame is
        // played, so the lookup finds it.
        triggered += trigger->GetComponent<PlayerCollisionTrigger>()->Enabled() ? 0 : 1;
    };
    trigger->AddComponent<PlayerCollisionTrigger>();
    Play("", 1.5f);
    EXPECT_THAT(Told(), ElementsAre("jump", "left 1"));
    EXPECT_FALSE(edge->GetComponent<engine::BoxCollider>()->Enabled()) << "once is enough";
    EXPECT_GT(triggered, 0);
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(Contacts, RidersStillComeIntoOtherLight)
{
    Run();
    auto* light = AddVolume(Constants::TagLightingVolume, Place() + Vector3(0, 0, 4))->AddComponent<LightingVolume>();
    LightingVolume::LightingVolumeData values;
    values.FogEndDistance = 50.0f;
    SetField(*light, "m_targetValues", values);
    SetField(*light, "m_lerpInTime", 0.1f);
    Step();
    m_movement->MountVehicle(*SceneObject::Create("Vehicle"));
    m_movement->SetEnabled(false); // the vehicle moves them
    m_movement->Transform().SetPosition(light->Transform().Position());
    Play("", 0.2f);
    EXPECT_FLOAT_EQ(engine::Picture::Look().fogEnd, 50.0f);
    // The look is shared by the whole program, so the fog would otherwise carry over into later
    // tests.
    engine::Picture::Look() = {};
}

TEST_F(Contacts, WallsAreHeardOnceForEachTouch)
{
    Run();
    std::vector<PropCollisionType> collisions;
    const auto subscription = StaticGameEventHub::OnPropCollision.Add(
        [&](SceneObject&, SceneObject& hit, ImpactMaterial* material, PropCollisionType type) {
            EXPECT_EQ(&hit, m_movement->GetObject());
            EXPECT_NE(material, nullptr);
            collisions.push_back(type);
        });
    // The fence is 0.2 wide around x = 1, so its near face stands at 0.9; along z it runs from -10
    // to 50, long enough to slide along.
    SceneObject* fence = AddBox({1.0f, 1.0f, 20.0f}, {0.2f, 2.0f, 60.0f});
    fence->AddComponent<ImpactMaterial>();
    fence->AddComponent<PropCollisionTrigger>();
    Play("0 hold D", 0.6f);
    EXPECT_THAT(Told(), ElementsAre("impact Moderate")) << "however long they slide along";
    // Steering away for 0.1 seconds breaks the contact, so coming back counts as a new touch.
    Play("0 release D\n0 hold A\n0.1 release A\n0.1 hold D", 0.4f);
    EXPECT_THAT(Told(), ElementsAre("impact Moderate"));
    EXPECT_THAT(collisions, ElementsAre(PropCollisionType::Graze, PropCollisionType::Graze));

    fence->AddComponent<FootstepSurface>();
    Play("0 release D\n0 hold A\n0.1 release A\n0.1 hold D", 0.2f);
    EXPECT_THAT(Told(), IsEmpty()) << "that is ground";
}

TEST_F(Contacts, DeathZonesKillWhoStaysInThem)
{
    Run();
    m_movement->SetSpeedOverride(0.0f);
    const auto addZone = [this](const Vector3& place) {
        SceneObject* zone = AddVolume("Untagged", place);
        auto* death = zone->AddComponent<PlayerDeathZone>();
        // Death comes after 0.5 seconds in the zone; the values go in as JSON, the type by its
        // enum name.
        engine::OverwriteFromJson(R"({"m_secondsUntilDeath": 0.5, "m_deathType": "Bullets"})", *death);
        return zone;
    };
    Handler().SetInvincible(true);
    SceneObject* zone = addZone(Place());
    Play("", 0.2f);
    Handler().SetInvincible(false);
    Play("", 1.0f);
    EXPECT_THAT(Told(), IsEmpty()) << "who could not be killed when they came in is safe there";
    engine::DestroyNow(zone);

    addZone(Place());
    // 0.4 seconds fall short of the 0.5, and 0.3 more go past it.
    Play("", 0.4f);
    EXPECT_THAT(Told(), IsEmpty());
    Play("", 0.3f);
    EXPECT_THAT(Told(), ElementsAre("death Bullets"));
}

} // namespace
