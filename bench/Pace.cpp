// How the stages of the story play: a scripted beginner and one who knows the game try each several times, with what
// most players have by then. For whoever tunes spawn sections, weapons and crates.
//
//     bench_Pace [tries [elite] [level]]
#include "Equipment.h"
#include "Tries.h"

#include <cstdlib>

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    const bool elite = count > 2 && std::string_view(arguments[2]) == "elite";
    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
    {
        const std::string weapon = WeaponForStage(*StoryStage::OfLevel(level), elite).Name();
        TryWithBoth(game, level + (elite ? " elite" : "") + " with " + weapon, tries,
                    [&] { EnterStage(game, level, elite); });
    }
}
