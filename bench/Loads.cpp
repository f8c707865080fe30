// How long each level takes to load, from the menus until the player has the controls. The clock is scripted, so no
// wait counts.
//
//     bench_Loads [picture]     with the loading screen drawn at 1280 × 720 on the lowest quality tier
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"

#include <cstdio>

int main(int count, char**)
{
    const bool draws = count > 1;
    using Display = engine::EngineSettings::Display;
    SteppedGame game({.display = draws ? Display::OffScreen : Display::None, .frame = PhoneFrame});
    game.StartMenus();
    SteppedGame::SelectQuality(QualitySetting::Low);
    Worst worst;
    for (const std::string& level : LevelsToPlay(""))
    {
        const double load = Milliseconds([&] { game.EnterRun(level); });
        std::printf("%s: %4.0f ms\n", level.c_str(), load);
        worst.Add(level, load / 1000);
        game.LeaveRun();
    }
    worst.Tell(draws ? "a level loads, drawn" : "a level loads, nothing drawn", draws ? 2 : 1, "s");
}
