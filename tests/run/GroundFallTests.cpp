/*
 * Checks what happens to a player who gets below the ground, runs through a dip or jumps off
 * something. Two guards, switched by a value in the remote configuration, lift a fallen player
 * back or report the fall as an error line. The tests set that value before the run begins, move
 * the player or the scenery by hand, and then judge by height and by the lines in m_errors.
 */
#include "engine/animation/Animator.h"
#include "engine/objects/Objects.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "game/world/Layers.h"
#include "game/world/Raycasts.h"
#include "game/world/Tags.h"
#include "online/RemoteKeyValueConfig.h"
#include "player/running/GroundFallCounteractor.h"
#include "player/running/PlayerCollisionHandler.h"
#include "support/StartedRun.h"

#include <gmock/gmock.h>

namespace
{

class GroundFallTest : public StartedRunTest
{
protected:
    /// A run in which the backend says this of the guards; nothing with an empty text.
    void EnterRunWith(const std::string& value)
    {
        RemoteKeyValueConfig::Table config;
        if (!value.empty())
            config[std::string(GroundFallCounteractor::ConfigKey)] = value;
        GameContext::Instance()->RemoteKeyValueConfig->SetKeyValues(config);
        EnterRun("Level01");
        StandStill();
    }
    /// Where somebody ends who fell that deep.
    float HeightAfterFall(float depth)
    {
        engine::Transform& player = World()->m_playerPhysics->Transform();
        // An absolute height, with the road taken to lie near 0; x and z stay as they are.
        player.SetPosition({player.Position().x, -depth, player.Position().z});
        Step(40); // more than ten steps of physics
        return player.Position().y;
    }
    int Reports() const
    {
        return static_cast<int>(std::ranges::count_if(m_errors, [](const std::string& line) {
            return line.find("### Fallen Through Ground Event ###") != line.npos;
        }));
    }
};

} // namespace

TEST_F(GroundFallTest, EachGuardHasAWordOfItsOwn)
{
    StartMenus();
    EnterRunWith("");
    EXPECT_LT(HeightAfterFall(5), -4.0f) << "nobody asked for guards";
    LeaveRun();

    EnterRunWith("1");
    // With "1" the player is held and no line is logged. With "true" falls of 5 and 30 are both
    // undone, yet the two together leave a single report. m_errors is not cleared between the
    // runs, so the count of 0 here is what makes the later 1 belong to the last run.
    EXPECT_GT(HeightAfterFall(0.5f), -0.1f);
    EXPECT_EQ(Reports(), 0) << "one guard holds the player, the other would tell";
    LeaveRun();

    EnterRunWith("true");
    EXPECT_GT(HeightAfterFall(5), -0.1f);
    EXPECT_GT(HeightAfterFall(30), -0.1f);
    EXPECT_EQ(Reports(), 1) << "once a level";
    EXPECT_THAT(m_errors.back(), testing::HasSubstr("[Position]: "));
}

TEST_F(GroundFallTest, NobodyFloatsOverADip)
{
    StartMenus();
    EnterRunWith("1");
    GameContext::Instance()->PlayerMovement->SetEnabled(true);
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
    GameContext::Instance()->PlayerMovement->SetDisableFlatWallDeath(true);
    const auto runsTo = [this](float way) {
        return StepUntil([&] {
            const engine::Vector3& player = World()->m_playerPhysics->Transform().Position();
            // Steers against the sideways offset to keep to the middle: at x = 2 the input is
            // -0.6.
            GameContext::Instance()->PlayerMovement->SetHorizontalInputOverride(-0.3f * player.x); // the dead push
            // The ray starts a metre above the player, so it still meets the ground when the feet
            // are level with it or slightly below.
            const auto ground = engine::Physics::CastRay(player + engine::Vector3::Up(), -engine::Vector3::Up(),
                                                         engine::Physics::Unlimited, Utils::GroundMask);
            EXPECT_LT(player.y - ground.value().point.y, 0.5f) << "after " << player.z << " m";
            return player.z > way || player.y < -2.0f || HasFailure();
        });
    };
    ASSERT_TRUE(runsTo(150.0f) && runsTo(300.0f));
    // Without a real dip on the way the check for floating would have had nothing to find.
    EXPECT_LT(World()->m_playerPhysics->Transform().Position().y, -2.0f) << "the road has lost its dip";
}

TEST_F(GroundFallTest, WhoeverJumpsOffSomethingLands)
{
    StartMenus();
    EnterRun("Country");
    World()->m_playerPhysics->GetComponent<PlayerCollisionHandler>()->SetInvincible(true);
    engine::Transform& player = World()->m_playerPhysics->Transform();
    const auto addBox = [&](engine::Vector3 ahead, engine::Vector3 size) {
        engine::SceneObject* const object = engine::SceneObject::Create("Box");
        object->Transform().SetPosition(player.Position() + ahead);
        object->Transform().SetLocalScale(size);
        return object->AddComponent<engine::BoxCollider>(); // a metre each way
    };
    const auto isFalling = [] {
        return std::ranges::any_of(engine::FindComponents<engine::Animator>(),
                                   [](const auto& animator) { return animator->CurrentState().Is("Fall"); });
    };
    // The box is 1.2 high with its centre at 0.6, so its top is at 1.2, and it reaches from 2
    // behind the player to 14 ahead. The trigger covers the last stretch, 13.4 to 14. Both are
    // placed relative to the player, so they must be added before the player is lifted to 1.4.
    addBox({0, 0.6f, 6}, {20, 1.2f, 16})->GetObject()->SetLayer(Constants::LayerGround);
    engine::BoxCollider& edge = *addBox({0, 2, 13.7f}, {20, 2, 0.6f});
    edge.SetTrigger(true);
    edge.GetObject()->SetTag(Constants::TagJumpOff);
    player.SetPosition(player.Position() + engine::Vector3(0, 1.4f, 0));
    StepUntil(isFalling);
    StepUntil([&] { return !isFalling(); });
    EXPECT_LT(player.Position().y, 0.5f);
}
