// How long each level takes to load, from the menus until the player has the controls. The clock is scripted, so no
// wait counts.
//
//     bench_Loads [picture]     with the loading screen drawn at 1280 × 720 on the lowest quality tier. What the very
//                               first start takes longer is told apart: the driver keeps the shaders that it compiled.
#include "Stages.h"
#include "Stopwatch.h"
#include "Target.h"
#include "engine/picture/ShaderCompilers.h"
#include "support/ColdShaders.h"

#include <cstdio>
#include <string_view>

namespace
{

double Load(SteppedGame& game, const std::string& level)
{
    const double load = Milliseconds([&] { game.EnterRun(level); });
    std::printf("%s: %4.0f ms\n", level.c_str(), load);
    std::fflush(stdout);
    game.LeaveRun();
    return load;
}

/// This program with one more argument.
void StartAgain(const std::string& program, const char* which)
{
    std::printf("%s start:\n", which);
    std::fflush(stdout);
    if (std::system((program + " picture " + which).c_str()) != 0)
        std::exit(EXIT_FAILURE);
}

} // namespace

int main(int count, char** arguments)
{
    const bool draws = count > 1;
    const std::string_view start = count > 2 ? arguments[2] : "";
    if (draws && start.empty())
    {
        const ColdShaders shaders;
        StartAgain(arguments[0], "first");
        StartAgain(arguments[0], "second");
        return 0;
    }
    if (draws)
        engine::ShaderCompilers::SetProgram(BuildRoot() / "cold-mile");
    using Display = engine::EngineSettings::Display;
    SteppedGame game({.display = draws ? Display::OffScreen : Display::None, .frame = PhoneFrame});
    const double menus = Milliseconds([&] { game.StartMenus(); }) / 1000;
    if (!draws)
        TellTarget("the start into the menus, nothing drawn", menus, 2, "s");
    game.SelectQuality(QualitySetting::Low);
    Worst worst;
    for (const std::string& level : LevelsToPlay(""))
        worst.Add(level, Load(game, level) / 1000);
    if (!draws)
        worst.Tell("a level loads, nothing drawn", 1, "s");
    else if (start == "first")
        worst.Tell("a level loads on a new device, drawn", 5, "s");
    else
        worst.Tell("a level loads, drawn", 2, "s");
}
