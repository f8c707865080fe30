// Leaves the whole game to the monkey for hours of its own clock: menus and runs, with pauses, other windows, sizes,
// languages, qualities and players, and without a connection at times. Tells what it found, and what memory the game
// had in use from beginning to end, always at the hub after a new start. Several games go side by side, each with a
// seed of its own.
//
//     bench_MonkeyHours [hours [games [first seed]]]
#include "LongGame.h"
#include "Processes.h"

#include "engine/assets/Assets.h"
#include "support/MenuTour.h"
#include "support/Monkey.h"
#include "support/Shipped.h"

#include <cstdio>
#include <cstdlib>

namespace
{

constexpr int PressesBetweenLooks = 1000; // at the memory

/// After a new start, in one language and with nothing that can be read again: only what piles up makes it grow. Each
/// start itself leaves 0.15 MB, which a player's process would take along when it ends.
double MemoryAtHub(SteppedGame& game)
{
    MenuTour::Use(ShippedLanguages().front()); // each has letters of its own
    game.Restart();
    engine::Assets::UnloadUnused(); // keeps what was needed lately
    engine::Assets::UnloadUnused();
    return MemoryInUse();
}

void Play(double hours, int seed)
{
    LongGame game({.frame = Monkey::Frame, .online = true, .players = true});
    Monkey monkey(game, static_cast<unsigned>(seed), Monkey::Ground::WholeGame);
    while (monkey.Hours() < hours)
    {
        monkey.Play(PressesBetweenLooks);
        game.TakeComplaints();
        std::printf("seed %d: after %.2f hours %.1f MB in use\n", seed, monkey.Hours(), MemoryAtHub(game));
        std::fflush(stdout);
    }
    int presses = 0;
    for (const auto& [place, times] : monkey.Presses())
        presses += times;
    std::printf("seed %d: %d presses on %zu screens in %.2f hours\n", seed, presses, monkey.Presses().size(),
                monkey.Hours());
}

} // namespace

int main(int count, char** arguments)
{
    const double hours = count > 1 ? std::atof(arguments[1]) : 2;
    const int games = count > 2 ? std::atoi(arguments[2]) : 3;
    const int first = count > 3 ? std::atoi(arguments[3]) : 0;
    if (games == 1)
        return EndOf(first, [&] { Play(hours, first); });

    std::vector<std::vector<std::string>> argumentLists;
    for (int seed = first; seed < first + games; ++seed)
        argumentLists.push_back({std::to_string(hours), "1", std::to_string(seed)});
    return RunAgainWith(argumentLists, argumentLists.size()) == 0 ? EXIT_SUCCESS : EXIT_FAILURE;
}
