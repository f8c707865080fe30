#include "support/Monkey.h"

#include "support/SteppedGame.h"

#include <gtest/gtest.h>

namespace
{

/// The short form of bench/Monkey.cpp, where a seed begins with the same presses.
using MonkeyInTheMenus = testing::TestWithParam<unsigned>;

TEST_P(MonkeyInTheMenus, FindsNoFaultAndNoDeadEnd)
{
    SteppedGame game({.frame = Monkey::Frame});
    Monkey(game, GetParam()).Play(500);
}

INSTANTIATE_TEST_SUITE_P(Seed, MonkeyInTheMenus, testing::Range(0u, 4u));

} // namespace
