// Plays the game's first minutes as a new player does, and saves a picture of everything that the tutorial says.
//
//     bench_Tutorial FOLDER [STEP [FROM [gamepad|touch]]]
//
// It ends when the first step has begun, and starts with a save made when the other one did.

#include "base/Format.h"
#include "engine/controls/Aim.h"
#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "profile/PlayerProfile.h"
#include "support/NewPlayer.h"
#include "support/SteppedGame.h"
#include "tutorial/NUFManager.h"

#include <cstdio>

// 150 seconds at 50 frames each, 7500 in all.
constexpr int LongestRun = 50 * 150; // frames; whoever sees nothing new for longer is stuck

// Returns 0 once the wanted step has begun, 1 when nothing new happened for too long, and 2
// without a folder.
int main(int count, char** arguments)
{
    if (count < 2)
    {
        std::puts("bench_Tutorial FOLDER [STEP [FROM [gamepad|touch]]]");
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    const NUFStep last = count > 2 ? base::EnumFromName<NUFStep>(arguments[2]).value() : NUFStep::UnlockCompanion;

    // Any other word than "gamepad" or "touch" means the keys.
    const std::string_view hands = count > 4 ? arguments[4] : "keys";
    const auto device = hands == "gamepad" ? NewPlayer::Device::Gamepad
                        : hands == "touch" ? NewPlayer::Device::Touch
                                           : NewPlayer::Device::Keys;

    SteppedGame game({.display = engine::EngineSettings::Display::OffScreen, .tutorial = true});
    engine::Picture::SetDrawing(false);
    if (count > 3)
        NewPlayer::BeginAt(game, base::EnumFromName<NUFStep>(arguments[3]).value());
    else
        game.StartGame();
    NewPlayer player(game, device);
    int pictures = 0;
    int frames = 0;
    // Called with each text that the player reads, and by the loop below for questions. The 30
    // steps in here do not add to the frames, so the printed seconds are those of play alone.
    player.OnRead = [&](const std::string& words) {
        engine::Picture::SetDrawing(true);
        game.Step(30); // with the prompt's way in
        // Counted up before use: the first picture is 01.png, and the line printed below carries
        // the same number.
        game.SavePicture(folder / base::Format("{0:00}.png", ++pictures));
        engine::Picture::SetDrawing(false);
        std::printf("%4d s  %2d  %s\n", frames / 50, pictures, words.c_str());
        std::fflush(stdout);
    };
    // Starts as Complete so that the first real step counts as a change. The check at the end of
    // the loop leaves Complete out for the same reason, or it could stop before the tutorial has
    // begun.
    NUFStep step = NUFStep::Complete;
    std::string screen;
    int lastNews = 0;
    bool wasAsked = false;
    // The limit runs from the last news, a new step or a new screen, and not from the start. A
    // long tutorial may go on as long as something changes.
    for (; frames - lastNews < LongestRun; ++frames)
    {
        player.Play();
        // The frame still counts, so a start that never gets as far as a context ends as stuck
        // too.
        if (!GameContext::Initialised())
            continue;
        if (const NUFStep now = GameContext::Instance()->NUFManager->CurrentNUFStep(); now != step)
        {
            step = now;
            lastNews = frames;
            std::printf("%4d s  %s\n", frames / 50, base::EnumToText(step).c_str());
        }
        // Time that stands still during a run, with controls to choose from, means that the game
        // waits for an answer.
        const bool isAsked =
            SteppedGame::World() && engine::Time::Scale() == 0.0f && !engine::Aim::ControlsInReach().empty();
        // Only when the question appears: it stays for many frames, and each would make a picture
        // of its own.
        if (isAsked && !wasAsked)
            player.OnRead("a question, such as for the dog's name");
        wasAsked = isAsked;
        if (SteppedGame::TopScreen() != screen)
        {
            screen = SteppedGame::TopScreen();
            lastNews = frames;
            std::printf("%4d s      %s\n", frames / 50, screen.c_str());
        }
        std::fflush(stdout);
        // Not only the step itself but any later one will do, in case the wanted one came and went
        // between two looks.
        if (step != NUFStep::Complete && step >= last)
            return 0;
    }
    // Leaves a picture and the paths of the controls in reach, to show what the player was stuck
    // at.
    engine::Picture::SetDrawing(true);
    game.Step(3);
    game.SavePicture(folder / "stuck.png");
    for (const engine::SceneObject* control : engine::Aim::ControlsInReach())
        std::puts(control->Path().c_str());
    return 1;
}
