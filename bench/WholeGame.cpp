// One player plays it all, as WholeGame tells, and says when they got what, how many hours it took on the game's own
// clock, and where they were stuck longest. A "beginner" never learns more than to shoot and to step aside. With a
// folder, saves a picture of every few seconds there.
//
//     bench_WholeGame [beginner] [FOLDER [SECONDS]]

#include "support/WholeGame.h"

#include <cstdio>
#include <cstdlib>

int main(int count, char** arguments)
{
    WholeGame::Settings settings;
    std::vector<std::string> words(arguments + 1, arguments + count);
    if (!words.empty() && words.front() == "beginner")
    {
        settings.learns = false;
        words.erase(words.begin());
    }
    if (!words.empty())
        settings.folder = words.front();
    if (words.size() > 1)
        settings.secondsBetweenPictures = std::atof(words[1].c_str());

    WholeGame game(settings);
    game.PlayFirstEvening();
    game.PlayOnToFirstEnding();
    std::printf("\nThe first ending: %s\n", game.Report().c_str());
    game.PlayEliteStage();
    game.GoOnWithEarlyCopy();
    std::printf("\nAll in all: %s", game.Report().c_str());
    for (const std::string& error : game.Errors())
        std::printf("error: %s\n", error.c_str());
    return game.Errors().empty() ? 0 : 1;
}
