/*
 * Sets up a frame with one lamp and checks whether PrepareStreaks gives that lamp a streak colour.
 */
#include "engine/picture/drawing/FrameValues.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Streaks, BelongToLampsThatShineOnTheWaterBeforeTheEye)
{
    struct Case
    {
        const char* lamp;
        Vector4 direction; // w: cosine of half its angle, 0 for all round
        bool isMirrored;
    };
    // From the lamp to the eye the way is about (0, -0.16, -0.99). Its dot product with the
    // headlight's direction is nearly 1, inside the cone of 0.9; with the searchlight's it is
    // about 0.03, outside.
    const Case cases[] = {
        {"a lantern", {0, 0, 1, 0}, true},
        {"a headlight that comes nearer", {0, -0.2f, -0.98f, 0.9f}, true},
        {"a searchlight turned aside", {-0.98f, -0.2f, 0, 0.9f}, false},
    };
    for (const Case& c : cases)
    {
        FrameValues frame{};
        frame.eye = {0, 1.7f, 0, 0};
        frame.eyeForward = {0, 0, 1, 0};
        frame.lightPlaces[0] = {0, 5, 20, 30};
        frame.lightColours[0] = {10, 10, 10, 0};
        frame.lightDirections[0] = c.direction;
        frame.PrepareStreaks();
        EXPECT_EQ(frame.streakColours[0].x > 0.1f, c.isMirrored) << c.lamp;
    }
}
