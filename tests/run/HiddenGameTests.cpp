#include "engine/assets/Assets.h"
#include "engine/input/InputScript.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/minigame/TinyInvaders.h"
#include "player/attacking/PlayerAttack.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "support/Fields.h"
#include "support/StartedRun.h"

#include <gmock/gmock.h>

using engine::Colour;
using State = TinyInvaders::State;

namespace
{

/// A run with the machine that still works, and a finger on a screen of 1280 × 720.
class HiddenGameTest : public StartedRunTest
{
protected:
    void SetUp() override
    {
        StartMenus();
        EnterRun("Level01");
        const auto* cabinet = engine::Assets::Load<engine::SceneObject>("level_environment", "Props/WorkingCabinet");
        m_machine = engine::Instantiate(*cabinet, {8, 0, 0}, {})->GetComponentInChildren<TinyInvaders>();
    }
    void Rest(float x, float y, float seconds)
    {
        engine::InputScript input(base::Format("0 touch 0 began {0} {1}\n{2} touch 0 ended {0} {1}", x, y, seconds));
        for (float now = 0.0f; now < seconds + 0.1f; now += 0.02f)
        {
            input.Play(now);
            Step();
        }
    }
    void Wait(float seconds) { Step(static_cast<int>(seconds / 0.02f)); }
    void BeginGame()
    {
        Rest(740, 90, 3.1f);
        Wait(2.2f);
        ASSERT_EQ(m_machine->GameState(), State::Playing);
    }
    int LitPixels(const Colour& colour) const
    {
        int count = 0;
        for (int y = 0; y < m_machine->Picture()->Height(); ++y)
            for (int x = 0; x < m_machine->Picture()->Width(); ++x)
                count += m_machine->Picture()->At(x, y) == colour;
        return count;
    }

    engine::Ref<TinyInvaders> m_machine;
};

TEST_F(HiddenGameTest, StopsTheRunAndGivesItBack)
{
    GameContext& game = *GameContext::Instance();
    Rest(740, 90, 2.0f);
    EXPECT_EQ(game.PlayerMovement->SpeedOverride(), -1.0f);
    BeginGame(); // the seconds before still count
    const auto& collisions = *game.PlayerMovement->GetComponent<PlayerCollisionHandler>();
    EXPECT_EQ(engine::Time::Scale(), 0.0f);
    EXPECT_TRUE(collisions.Invincible());
    EXPECT_FALSE(game.PlayerAttack->AttackingEnabled());
    EXPECT_EQ(LitPixels({0.1254f, 1, 0.1254f, 1}), 24 * 6);
    EXPECT_EQ(LitPixels({1, 0.11f, 0.11f, 1}), 8);

    Rest(640, 600, 0.1f);
    EXPECT_EQ(m_machine->GameState(), State::Idle);
    EXPECT_EQ(engine::Time::Scale(), 1.0f);
    EXPECT_FALSE(collisions.Invincible());
    EXPECT_TRUE(game.PlayerAttack->AttackingEnabled());
    const float before = game.PlayerMovement->Transform().Position().z;
    Wait(1.0f);
    EXPECT_GT(game.PlayerMovement->Transform().Position().z, before + 2.0f);
}

TEST_F(HiddenGameTest, ShotsTakeInvadersAndTheLastRowLoses)
{
    SetField(*m_machine, "m_tickFrequency", 0.5f);
    BeginGame();
    Rest(640, 90, 8.0f);
    EXPECT_LT(m_machine->Invaders().size(), 24u);
    EXPECT_GT(m_machine->Invaders().size(), 0u);
    // Beyond the right edge the ship is drawn as far as there is a picture.
    Rest(1200, 90, 12.0f);
    EXPECT_GT(m_machine->Ship().x, TinyInvaders::SCREEN_WIDTH);
    SetField(*m_machine, "m_tickFrequency", 0.05f);
    EXPECT_TRUE(StepUntil([&] { return m_machine->GameState() == State::Lost; }));
    Wait(4.0f);
    EXPECT_EQ(m_machine->GameState(), State::Idle);
}

} // namespace
