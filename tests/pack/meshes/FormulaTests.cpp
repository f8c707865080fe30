/*
 * Checks that texts given to Evaluate come out as the right number or colour or are refused with a
 * FormatError, and that EvenNoise is smooth and spreads over its range. The formula tests share a
 * scope holding a number, a colour and two functions, so that texts can use names as well as
 * literals. The noise test calls its function directly.
 */
#include "base/Errors.h"
#include "engine/maths/Colour.h"
#include "pack/meshes/Formula.h"

#include <gtest/gtest.h>

using namespace pack;

namespace
{

class FormulaTest : public ::testing::Test
{
protected:
    FormulaTest() : scope(dice)
    {
        scope.Set("width", 4.0);
        scope.Set("red", engine::Vector3(1, 0, 0));
        scope.SetFunction("area", {{"x", "y"}, "x * y * width"});
        scope.SetFunction("endless", {{"x"}, "endless(x)"});
    }

    // Has to stay above scope: members are built in this order, and scope is built from dice.
    Dice dice{1};
    Scope scope;
};

} // namespace

TEST_F(FormulaTest, WorksOutNumbers)
{
    const struct
    {
        const char* text;
        double value;
    } cases[] = {{"2 + 3 * 4", 14},
                 {"(2 + 3) * 4", 20},
                 {"10 - 3 - 2", 5},
                 {"12 / 3 / 2", 2},
                 {"-2 * -width", 8},
                 {"-1 % 4", 3},
                 {"2 + 3 < 6", 1},
                 {"width = 5", 0},
                 {"if(width > 3, 0.5, 9)", 0.5},
                 {"smooth(0, 10, 5)", 0.5},
                 {"smooth(10, 0, 20)", 0},
                 {"sin(90) + cos(60)", 1.5},
                 {"area(2, 1 + 2)", 24},
                 {"max(1, min(width, 7))", 4}};
    for (const auto& [text, value] : cases)
        EXPECT_NEAR(std::get<double>(Evaluate(text, scope)), value, 1e-6) << text;
}

TEST_F(FormulaTest, MixesColoursInLinearLight)
{
    const auto grey = std::get<engine::Vector3>(Evaluate("mix(#000000, #ffffff, 0.5)", scope));
    // Half of linear white is 1.055 * 0.5^(1/2.4) - 0.055 = 0.7354 in sRGB; mixing the sRGB values
    // would give 0.5.
    EXPECT_NEAR(engine::Colour(grey.x, grey.y, grey.z).Srgb().r, 0.7354f, 1e-3);
    EXPECT_EQ(std::get<engine::Vector3>(Evaluate("0.5 * red", scope)), engine::Vector3(0.5f, 0, 0));
}

TEST_F(FormulaTest, RefusesWhatMakesNoSense)
{
    for (const char* text : {"", "2 +", "2 3", "(1", "widht", "area(1)", "volume(1)", "#12345", "#zzzzzz", "red + 1",
                             "mix(red, 2, 0.5)", "endless(1)", "1..2", "$"})
        EXPECT_THROW(Evaluate(text, scope), base::FormatError) << text;
    // Nesting this deep has to end in a FormatError, not in an exhausted stack.
    EXPECT_THROW(Evaluate(std::string(100000, '(') + "1", scope), base::FormatError);
}

TEST(EvenNoise, FillsItsRangeWithoutJumps)
{
    int low = 0;
    int high = 0;
    for (int i = 0; i < 5000; ++i)
    {
        // Runs from -400 to about 465, so negative places and the step over zero are covered.
        const double x = i * 0.173 - 400;
        const double value = EvenNoise(x, i * 0.031);
        ASSERT_TRUE(value >= 0 && value <= 1);
        ASSERT_NEAR(EvenNoise(x + 1e-4, i * 0.031), value, 1e-3);
        low += value < 0.3;
        high += value > 0.7;
    }
    EXPECT_GT(low, 600);
    EXPECT_GT(high, 600);
}
