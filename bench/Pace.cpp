// How the stages of the story play: a scripted beginner and one who knows the game try each several times, with what
// most players have by then. For whoever tunes spawn sections, weapons and crates. A third leaves the road at the
// start, then only shoots whoever is straight ahead: beside the road that may bring them a quarter farther than on it,
// no more. With "aside" only that one plays.
//
//     bench_Pace [tries [elite|aside] [level]]
#include "Equipment.h"
#include "StrayPlayer.h"
#include "Tries.h"

#include <cstdlib>

namespace
{

constexpr double FartherAside = 1.25;

void TryAside(SteppedGame& game, const std::string& what, int tries, const std::function<void()>& enter)
{
    Tally road, left, right;
    for (int run = 0; run < tries; ++run)
        for (const auto& [side, tally] : {std::pair(0, &road), {-1, &left}, {1, &right}})
        {
            engine::Random::Seed(run);
            enter();
            Play(game, StrayPlayer(side), *tally);
        }
    const auto percent = [&](const Tally& tally) { return 100 * tally.way / tries; };
    std::printf("%s: who never steers again gets to %.0f %% on the road, %.0f %% left of it, %.0f %% right of it%s",
                what.c_str(), percent(road), percent(left), percent(right),
                std::max(left.way, right.way) > road.way * FartherAside ? " TOO FAR" : "");
    PrintDeaths("on the left they", left);
    PrintDeaths("on the right they", right);
    std::printf("\n");
    std::fflush(stdout);
}

} // namespace

int main(int count, char** arguments)
{
    SteppedGame game({.frame = PhoneFrame});
    game.StartMenus();
    const int tries = count > 1 ? std::max(std::atoi(arguments[1]), 1) : 10;
    const std::string_view kind = count > 2 ? arguments[2] : "";
    const bool elite = kind == "elite";
    for (const std::string& level : LevelsToPlay(arguments[count - 1]))
    {
        const std::string weapon = WeaponForStage(*StoryStage::OfLevel(level), elite).Name();
        const std::string what = level + (elite ? " elite" : "") + " with " + weapon;
        const auto enter = [&] { EnterStage(game, level, elite); };
        if (kind != "aside")
            TryWithBoth(game, what, tries, enter);
        if (!elite)
            TryAside(game, what, tries, enter);
    }
}
