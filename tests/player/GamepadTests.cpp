/*
 * Plugs gamepads in and out by queued events and checks which one the manager goes by and what
 * notice the player sees. An empty name stands for unplugging the slot. Events are taken in when
 * the game steps, so a Step lies between a Plug and its checks.
 */
#include "content/input/GamepadMappingDefinition.h"
#include "player/GamepadManager.h"
#include "player/input/GamepadConnectionUI.h"
#include "support/StartedGame.h"

#include "engine/input/InputEvents.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace
{

class Gamepads : public StartedGameTest
{
protected:
    static void Plug(int slot, std::string name)
    {
        engine::InputQueue::Add(engine::GamepadEvent{slot, std::move(name)});
    }
    static GamepadManager& Manager() { return *GameContext::Instance()->GamepadManager; }
    /// What the player reads; empty while there is no notice.
    static std::string Notice()
    {
        // The notice is read by the name of the text object that is active under Panel, not by its
        // wording; the first active one counts.
        const engine::SceneObject& notice = *Manager().ConnectionUI()->GetObject();
        if (notice.ActiveSelf())
            for (const engine::SceneObject* text : notice.FindChild("Panel")->Children())
                if (text->ActiveSelf())
                    return text->Name();
        return {};
    }
};

TEST_F(Gamepads, AreNoticedAndTold)
{
    StartMenus();
    EXPECT_EQ(Manager().CurrentGamePadMapping(), Manager().DefaultMappingDefinition());
    EXPECT_EQ(Notice(), "");

    Plug(0, "Wheel");
    Plug(1, "Xbox One Controller");
    Step(2);
    EXPECT_EQ(Manager().CurrentGamePadType(), GamePadType::Generic) << "only the first counts";
    EXPECT_EQ(Notice(), "Connected");
    Step(200);
    EXPECT_EQ(Notice(), "") << "it goes by itself";

    Plug(0, "");
    // With slot 0 empty, the pad in slot 1 takes over without being plugged in again.
    Step(2);
    EXPECT_EQ(Manager().CurrentGamePadType(), GamePadType::Xbox);
    Plug(1, "");
    Step(2);
    EXPECT_FALSE(Manager().GamepadConnected());
    EXPECT_EQ(Notice(), "Disconnected");
    EXPECT_THAT(m_errors, IsEmpty());
}

TEST(GamepadMappingDefinition, BeginsWithTheNamesOfItsInputs)
{
    GamepadMappingDefinition mapping;
    EXPECT_TRUE(mapping.PopulateMappings());
    // A list that is filled already is left as it is, so the count stays at 10.
    EXPECT_FALSE(mapping.PopulateMappings());
    std::string axes;
    for (const GamepadMappingDefinition::GamepadMapping& input : mapping.m_gamepadMappings)
        axes += input.m_isAxis ? input.m_actionID + " " : "";
    EXPECT_EQ(mapping.m_gamepadMappings.size(), 10u);
    EXPECT_EQ(axes, "Attack Horizontal Vertical ");
}

} // namespace
