/*
 * Plays frames of 0.02 seconds and watches how LampTurns changes the four lamps chosen for one
 * item. Light passes in the wanted numbers and returns what Soften made of them. Numbers count
 * from one in the order of m_world.lights, and 0 is an empty place. What is returned depends on
 * all calls before, so the number of frames in each loop matters.
 */
#include "engine/picture/drawing/LampTurns.h"

#include "engine/Engine.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace
{

/// Five lamps that reach one thing, which four can light.
class LampTurnsTest : public testing::Test
{
protected:
    LampTurnsTest()
    {
        for (RenderLight& lamp : m_lamps)
            m_world.lights.push_back(&lamp);
        for (int frame = 0; frame < 100; ++frame) // a lamp, then, and no flash
            Light({1, 2, 3, 4});
    }

    // Time and frame number go on together before Begin, as in a running game. Soften changes the
    // lamps in place.
    std::array<uint8_t, 4> Light(const std::array<uint8_t, 4>& wanted)
    {
        m_engine.Step(0.02f);
        ++m_world.frame;
        m_turns.Begin(m_world);
        MeshInstance instance;
        instance.lamps = wanted;
        m_turns.Soften(m_street, m_world.lights, instance);
        return instance.lamps;
    }

    Engine m_engine{{.title = {}, .contentFolder = "/nowhere", .dataFolder = {}}};
    std::array<RenderLight, 5> m_lamps;
    RenderLight m_shot;
    RenderItem m_street;
    RenderWorld m_world;
    LampTurns m_turns;
};

TEST_F(LampTurnsTest, OneFadesBeforeTheNextShines)
{
    EXPECT_THAT(Light({1, 2, 3, 4}), ElementsAre(1, 2, 3, 4));
    // A number above 16 carries a dimming in its upper part and the lamp in the remainder: 36 is 2
    // * 16 + 4, lamp 4 dimmed. A plain 4 is the lamp at full strength.
    const auto dimmed = [](int lamp) {
        return testing::AllOf(testing::Gt(16), testing::ResultOf([](int number) { return number % 16; }, lamp));
    };
    for (int frame = 0; frame < 10; ++frame)
        Light({1, 2, 3, 5});
    // After 11 frames, 0.22 seconds, lamp 4 still holds the place though no longer wanted. After
    // 32 lamp 5 is rising in it, and after 53 it is fully lit.
    EXPECT_THAT(Light({1, 2, 3, 5}), ElementsAre(1, 2, 3, dimmed(4)));
    for (int frame = 0; frame < 20; ++frame)
        Light({1, 2, 3, 5});
    EXPECT_THAT(Light({1, 2, 3, 5}), ElementsAre(1, 2, 3, dimmed(5)));
    for (int frame = 0; frame < 20; ++frame)
        Light({1, 2, 3, 5});
    EXPECT_THAT(Light({1, 2, 3, 5}), ElementsAre(1, 2, 3, 5));
}

TEST_F(LampTurnsTest, AShotFlashesAtOnce)
{
    // Becomes number 6. It was not there in the frames before, so it must not wait for a fade.
    m_world.lights.push_back(&m_shot);
    EXPECT_EQ(Light({6, 1, 2, 3})[0], 6);
}

TEST_F(LampTurnsTest, ANewLampStaysLitWhileAnotherFades)
{
    m_world.lights.push_back(&m_shot);
    // Leaves the last two places at 0, so lamps 2 to 4 have no claim left when lamp 1 is dropped
    // as well.
    for (int frame = 0; frame < 50; ++frame)
        Light({6, 1});
    // A plain 6 is asked for in every frame, so a dimmed one fails; its place among the four may
    // change.
    for (int frame = 0; frame < 50; ++frame)
        EXPECT_THAT(Light({6}), testing::Contains(6)) << frame;
}

TEST_F(LampTurnsTest, AFireStaysLitWhileThePauseCoversIt)
{
    m_world.lights.push_back(&m_shot);
    for (int frame = 0; frame < 20; ++frame)
        Light({6});
    // The frame number jumps while LampTurns is not called and the engine's clock stands still.
    // The gap must not make the lit lamp start again from dark.
    m_world.frame += 100; // which showed a still
    for (int frame = 0; frame < 100; ++frame)
        EXPECT_THAT(Light({6}), testing::Contains(6)) << frame;
}

} // namespace
