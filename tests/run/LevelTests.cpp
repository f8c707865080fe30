#include "engine/physics/Physics.h"
#include "engine/time/Time.h"
#include "game/StoryRun.h"
#include "game/WorldManager.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/StartedGame.h"
#include "utils/Raycasts.h"

#include <gmock/gmock.h>

using engine::Vector3;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace
{

/// Runs along the shipped levels, with a player who is put where the test wants.
class LevelTest : public StartedGameTest
{
protected:
    LevelTest() { StartMenus(); }

    static PlayerProfile& Profile() { return *GameContext::Instance()->PlayerProfile; }
    static engine::Ref<WorldManager> World() { return GameContext::Instance()->WorldManager; }

    static void EnterRun(const std::string& level)
    {
        HandOverStoryRun(Profile(), StoryStage::OfLevel(level).value_or(StoryStage()));
        Profile().SetValue(ProfileKeys::RunLevelSelected, level);
        UI().Trigger("ForceIntoGame");
    }
    bool WaitForLevel()
    {
        return StepUntil([] { return World() && World()->m_loaded; });
    }
    bool WaitForMenus()
    {
        return StepUntil([] { return !World() && UI().CurrentFlowID() == "StageSelect"; });
    }
};

TEST_F(LevelTest, KeepsGroundUnderThePlayerWhereverTheyRun)
{
    EnterRun("Level01");
    ASSERT_TRUE(WaitForLevel());
    engine::SceneObject& player = *World()->m_playerPhysics;
    size_t mostTiles = 0;
    for (float z = 0; z < 650; z += 2)
    {
        const Vector3 place(z * 0.4f, 30, z);
        player.Transform().SetPosition(place);
        Step();
        bool isOnGround = false;
        Utils::RaycastToGround(place, true, isOnGround);
        ASSERT_TRUE(isOnGround) << "at " << place.x << ", " << place.z;
        mostTiles = std::max(mostTiles, World()->m_groundTiles.size());
    }
    EXPECT_LE(mostTiles, 15u) << "what lies behind and aside goes";
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST_F(LevelTest, GivesTheGameBackWhenLeftWhileItLoads)
{
    EnterRun("Level02");
    ASSERT_TRUE(StepUntil([] { return World() && engine::Time::Scale() == 0.0f; }));
    UI().Trigger("ExitGameLose");
    ASSERT_TRUE(WaitForMenus());
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_TRUE(engine::Physics::Simulating());
    EXPECT_THAT(m_errors, IsEmpty());

    EnterRun("Level02");
    EXPECT_TRUE(WaitForLevel()) << "and can be entered again";
}

TEST_F(LevelTest, ReturnsFromALevelThatDoesNotExist)
{
    EnterRun("Nowhere");
    EXPECT_TRUE(WaitForMenus());
    EXPECT_THAT(m_errors, Contains(HasSubstr("There is no level \"Nowhere\"")));
    EXPECT_EQ(Profile().GetValue(ProfileKeys::RunResult).ToInt32(), 2);
}

} // namespace
