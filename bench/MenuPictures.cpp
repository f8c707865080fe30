// A picture of every screen and popup, to look through or to put into docs/pictures/menus.
//
//     bench_MenuPictures FOLDER [LANGUAGE [SCREEN [SHAPE]]]
//
// SCREEN is part of a name, "" for all; SHAPE is 16to9, 4to3 or 21to9.

#include "engine/picture/Picture.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"

#include <algorithm>
#include <cstdio>

int main(int count, char** arguments)
{
    if (count < 2)
    {
        std::puts("bench_MenuPictures FOLDER [LANGUAGE [SCREEN [SHAPE]]]");
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    const std::string_view wanted = count > 4 ? arguments[4] : MenuTour::Shapes[0].name;
    const auto* shape = std::ranges::find(MenuTour::Shapes, wanted, &MenuTour::Shape::name);
    if (shape == std::end(MenuTour::Shapes))
        return 2;
    SteppedGame game({.display = engine::EngineSettings::Display::OffScreen,
                      .width = shape->width,
                      .height = shape->height,
                      .online = true});
    engine::Picture::SetDrawing(false);
    game.StartMenus();
    if (count > 2)
        MenuTour::Use(arguments[2]);
    MenuTour::Use(*shape);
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
