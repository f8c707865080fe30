// A picture of each tip of the tutorial, where it belongs. bench_Tutorial shows its steps.
//
//     bench_Tips FOLDER [TIP]

#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "player/PlayerCollisionHandler.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"

#include <cstdio>

namespace
{

struct RunTip
{
    std::string panel;
    std::string level;
    std::string weapon = "Pistol01";
    int companion = -1;
    float seconds = 4.0f; // into the run
};

const RunTip RunTips[] = {
    {.panel = "ZombieHit", .level = "Level02"},
    {.panel = "ZombieMultipleHit", .level = "Level02", .seconds = 8.0f},
    {.panel = "Knife", .level = "Level03", .seconds = 8.0f},
    {.panel = "MountedGun", .level = "Level05"},
    {.panel = "SwitchFireMode", .level = "Level12", .weapon = "AssaultRifle06"},
    {.panel = "HoldToFire", .level = "Level18", .weapon = "Thresher"},
    {.panel = "Bayonet", .level = "HouseCalls2", .weapon = "Rifle04"},
    {.panel = "WolfPack", .level = "HouseCalls3", .weapon = "Rifle04", .companion = 7, .seconds = 12.0f},
    {.panel = "Dreadhounds", .level = "WrensTale1", .companion = 13, .seconds = 12.0f},
    {.panel = "Gloomer", .level = "WrensTale2", .companion = 14, .seconds = 12.0f},
};

const engine::SceneObject& Nodes()
{
    return *GameContext::Instance()->HUD->NUFNodes()->NUFNode();
}

} // namespace

int main(int count, char** arguments)
{
    if (count < 2)
    {
        std::puts("bench_Tips FOLDER [TIP]");
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    SteppedGame game({.display = engine::EngineSettings::Display::OffScreen});
    engine::Picture::SetDrawing(false);
    game.StartMenus();
    MenuTour::WinStages(18, 3);
    for (const RunTip& tip : RunTips)
    {
        if (count > 2 && tip.panel != arguments[2])
            continue;
        game.EnterRun(tip.level, [&] {
            SteppedGame::Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), tip.weapon);
            SteppedGame::Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string("Shotgun01"));
            SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, tip.companion);
        });
        PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
        player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        if (tip.panel == "MountedGun")
            player.Transform().SetPosition({0.0f, player.Transform().Position().y + 2.0f, 296.0f});
        game.Step(static_cast<int>(tip.seconds * 50.0f));
        Nodes().FindChild(tip.panel)->SetActive(true);
        Nodes().FindChild("Continue")->SetActive(true);
        engine::Time::SetScale(0.03f);
        engine::Picture::SetDrawing(true);
        game.Step(3);
        SteppedGame::SavePicture(folder / (tip.panel + ".png"));
        engine::Picture::SetDrawing(false);
        engine::Time::SetScale(1.0f);
        game.LeaveRun();
    }
}
