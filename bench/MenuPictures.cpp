// A picture of every screen and popup, to hold beside the design or to put into docs/pictures/menus.
//
//     bench_MenuPictures FOLDER [LANGUAGE [SCREEN]]

#include "engine/picture/Picture.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"

#include <cstdio>

int main(int count, char** arguments)
{
    if (count < 2)
    {
        std::puts("bench_MenuPictures FOLDER [LANGUAGE [SCREEN]]");
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    SteppedGame game({.display = engine::EngineSettings::Display::OffScreen, .online = true});
    engine::Picture::SetDrawing(false);
    game.StartMenus();
    if (count > 2)
        MenuTour::Use(arguments[2]);
    MenuTour tour(game);
    for (const MenuTour::Stop& stop : tour.Stops())
    {
        if (count > 3 && stop.name.find(arguments[3]) == std::string::npos)
            continue;
        tour.Approach(stop);
        engine::Picture::SetDrawing(true); // it may keep a still of what it covers
        game.Step(2);
        stop.open();
        game.Step(3);
        engine::Picture::SetDrawing(false);
        tour.Rest();
        game.Step(210); // texts write themselves out, numbers run in, medals land
        engine::Picture::SetDrawing(true);
        game.Step(3);
        SteppedGame::SavePicture(folder / (stop.name + ".png"));
        engine::Picture::SetDrawing(false);
    }
}
