// Lets the monkey loose on the menus, a thousand presses for each seed, and tells what it found. Each seed has a
// process of its own, so that a crash ends only that one. A single seed runs in this process, for a debugger.
//
//     bench_Monkey [seeds [first seed [processes at a time]]]
#include "Processes.h"

#include "support/Monkey.h"
#include "support/SteppedGame.h"

#include <cstdio>
#include <cstdlib>

namespace
{

constexpr int PressesOfASeed = 1000;

void Play(int seed)
{
    SteppedGame game({.frame = Monkey::Frame});
    Monkey monkey(game, static_cast<unsigned>(seed));
    monkey.Play(PressesOfASeed);
    std::string places;
    for (const auto& [place, presses] : monkey.Presses())
        places += " " + place + " " + std::to_string(presses);
    std::printf("seed %d:%s\n", seed, places.c_str());
}

} // namespace

int main(int count, char** arguments)
{
    const auto argument = [&](int place, int usual) { return count > place ? std::atoi(arguments[place]) : usual; };
    const int seeds = argument(1, 100);
    const int first = argument(2, 0);
    const auto processes = static_cast<size_t>(argument(3, 3));
    if (seeds == 1)
        return EndOf(first, [&] { Play(first); });

    std::vector<std::vector<std::string>> argumentLists;
    for (int seed = first; seed < first + seeds; ++seed)
        argumentLists.push_back({"1", std::to_string(seed)});
    const int failed = RunAgainWith(argumentLists, processes);
    std::printf("%d of %d seeds failed, with %d presses each\n", failed, seeds, PressesOfASeed);
    return failed == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
