#include "support/WholeGame.h"

#include <gmock/gmock.h>

/// The rest of it takes `bench_WholeGame` several minutes.
TEST(LongWholeGame, TheFirstEveningIsPlayedByInputAloneAndFoundOnAnotherDevice)
{
    WholeGame game({});
    game.PlayFirstEvening();
    game.GoOnWithEarlyCopy();
    EXPECT_THAT(game.Errors(), testing::IsEmpty());
}
