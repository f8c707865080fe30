// A picture of a tip of the tutorial, where it belongs. bench_Tutorial shows its steps.
//
//     bench_Tips FOLDER TIP

#include "engine/picture/Picture.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "player/running/PlayerCollisionHandler.h"
#include "player/running/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "screens/story/StageSelectScreen.h"
#include "support/MenuTour.h"
#include "support/SteppedGame.h"
#include "tutorial/NUFManager.h"
#include "tutorial/tips/NUFContextualStepBase.h"
#include "ui/hud/UIHUD.h"
#include "ui/hud/UIHudNufNodes.h"

#include <cstdio>
#include <stdexcept>

namespace
{

// A tip that shows up during a run. The entries below name only what differs from these defaults.
struct RunTip
{
    // Serves three times: as TIP on the command line, as the child of the tips' node to switch on,
    // and as the name of the picture.
    std::string panel;
    std::string level;
    std::string weapon = "Pistol01";
    // Written to the profile as it stands, so an entry without a companion stores -1.
    int companion = -1;
    // Turned into steps at 50 a second: 4.0 gives 200 steps, 12.0 gives 600.
    float seconds = 4.0f; // into the run
    // Decides whether "Continue" is shown along with the panel.
    bool canBeClosed = true;
};

const RunTip RunTips[] = {
    {.panel = "ZombieHit", .level = "Level02"},
    {.panel = "ZombieMultipleHit", .level = "Level02", .seconds = 8.0f},
    {.panel = "Knife", .level = "Level03", .seconds = 8.0f},
    {.panel = "MountedGun", .level = "Level05"},
    {.panel = "SwitchFireMode", .level = "Level12", .weapon = "AssaultRifle06"},
    {.panel = "HoldToFire", .level = "Level18", .weapon = "Thresher"},
    {.panel = "Bayonet", .level = "HouseCalls2", .weapon = "Rifle04"},
    {.panel = "WolfPack",
     .level = "HouseCalls3",
     .weapon = "Rifle04",
     .companion = 7,
     .seconds = 12.0f,
     .canBeClosed = false},
    {.panel = "Dreadhounds", .level = "WrensTale1", .companion = 13, .seconds = 12.0f},
    {.panel = "Gloomer", .level = "WrensTale2", .companion = 14, .seconds = 12.0f},
};

// A tip of the menus. It is not switched on by hand as those of a run are: the profile is set up
// so that the game shows it by itself once the way has been walked.
struct MenuTip
{
    std::string name;
    int stagesWon;
    std::vector<std::string> way; // from the hub on: controls, "Enter" the main one, "News" until the map is at rest
    std::string place;            // the screen or popup that it is on
    // Stored the other way round, as whether that step is done. Where it is false the skin tip
    // counts as seen and does not get in the way of the one wanted.
    bool teachesSkin = false;     // else that is over
    int stars = 1;                // of each stage
};

// For "Ladder", six stages are won with one star each, then the story is opened from the hub, its
// news is sat through, the reward is clicked, and "StoryRewardsLadder" must come up. The names
// differ from those of the runs' tips, so a TIP matches in one table at most.
const MenuTip MenuTips[] = {
    {"Daily", 8, {"Hub/Daily"}, "DailyInfoPopup"},
    {"SideStories", 4, {"Hub/SideStories"}, "SideStoriesInfoPopup"},
    {"Events", 5, {"Hub/EventEasy", "Enter"}, "EventNUFPopup"},
    {"Upgrade", 3, {"Frame/Weapons"}, "ArmoryWeaponSelect"},
    {"UpgradeWeapon", 3, {"Frame/Weapons", "Cards/Pistol01"}, "ArmoryWeaponDetails"},
    {"LadderOnMap", 6, {"Hub/Story", "News"}, "StageSelect"},
    {"Ladder", 6, {"Hub/Story", "News", "Reward/Ladder"}, "StoryRewardsLadder"},
    {"Ammunition",
     6,
     {"Hub/Story", "News", "Chapter02/Stage1", "StageDetails/Next", "Weapons/Card[1]"},
     "PreRunEquip",
     false,
     3},
    {"Skins", 6, {"Hub/Story", "News"}, "SkinsInfoPopup", true},
    {"Skin", 6, {"Hub/Story", "News", "SkinsInfoPopup/Content/Panel/Buttons/First"}, "ArmoryWeaponDetails", true},
};

// Ends at the skins' popup, which is itself a place to go on from, or at the map once it no longer
// moves. StageSelectScreen::Instance is only touched when the map is on top.
void SitThroughNews(SteppedGame& game)
{
    for (int wait = 0; SteppedGame::TopScreen() != "SkinsInfoPopup" &&
                       (SteppedGame::TopScreen() != "StageSelect" || StageSelectScreen::Instance->IsAnimating());
         ++wait)
    {
        // Rounds 0 to 100 may pass, which is 2525 frames at 25 each. After that an exception names
        // the screen in the way, rather than waiting forever.
        if (wait > 100)
            throw std::runtime_error("stuck on " + SteppedGame::TopScreen());
        // On the map itself there is only its animation to wait for. Any other screen here is a
        // piece of news that has to be agreed to.
        if (SteppedGame::TopScreen() != "StageSelect")
            game.Agree();
        game.Step(25);
    }
}

// Writes the profile that makes the tip due, restarts the game with it, walks the way and saves
// the picture.
void Show(SteppedGame& game, const MenuTip& tip, const std::filesystem::path& folder)
{
    constexpr int SkinTip = 16;
    PlayerProfile& profile = SteppedGame::Profile();
    MenuTour::WinStages(tip.stagesWon, tip.stars);
    // All of these steps are set to not done, so that what an earlier session has shown can come
    // again.
    for (const auto& each : GameContext::Instance()->NUFManager->ContextualNUFSteps())
        profile.SetValue(each->GetProfileKey(), false);
    // Has to follow the loop, which would otherwise set this step back to not done if it is among
    // them.
    profile.SetValue(NUFContextualStepBase::ProfileKeyContextualStepDoneFormat(SkinTip), !tip.teachesSkin);
    profile.SetValue(ProfileKeys::NUFStep, static_cast<int>(NUFStep::Complete));
    profile.SetValue(ProfileKeys::NUFVersion, NUFManager::NUFVersion);
    profile.SetValue(ProfileKeys::UserNameDefined, true);
    profile.SetValue(ProfileKeys::StatZombiesKilledBy(1), 200);
    profile.SetValue(ProfileKeys::WeaponLevel(1), 1);
    profile.SetValue(ProfileKeys::PremiumCurrency, 500);
    profile.SetValue("HubModeButtonLockedDailyCommon", false);
    profile.SetValue("HubModeButtonLockedEventEasy", false);
    // Before the restart, so that the game which starts anew finds all of the values above.
    profile.Flush();
    game.Restart();
    game.Step(50);
    // "News" and "Enter" are words of the table; everything else is the path of a control to
    // click. An entry with such a name could not be clicked.
    for (const std::string& control : tip.way)
        if (control == "News")
            SitThroughNews(game);
        else if (control == "Enter")
        {
            // Gives the screen time to come in before the key is pressed.
            game.Step(100);
            game.Hit({engine::Key::Return});
        }
        else
            game.Click(control);
    game.WaitForScreen(tip.place);
    // Nothing is drawn on the way here. The 150 frames from now on are, so the popup has settled
    // by the time the picture is saved.
    engine::Picture::SetDrawing(true);
    game.Step(150);
    SteppedGame::SavePicture(folder / (tip.name + ".png"));
    engine::Picture::SetDrawing(false);
}

// The parent of the panels and of "Continue". It belongs to the HUD of the current run, so it is
// fetched anew for each use and must not be asked for outside of a run.
const engine::SceneObject& Nodes()
{
    return *GameContext::Instance()->HUD->NUFNodes()->NUFNode();
}

} // namespace

int main(int count, char** arguments)
{
    // The program's own name counts too, so FOLDER and TIP make three.
    if (count < 3)
    {
        std::puts("bench_Tips FOLDER TIP");
        return 2;
    }
    const std::filesystem::path folder = arguments[1];
    SteppedGame game({.display = engine::EngineSettings::Display::OffScreen, .online = true});
    engine::Picture::SetDrawing(false);
    game.StartMenus();
    for (const RunTip& tip : RunTips)
    {
        if (tip.panel != arguments[2])
            continue;
        MenuTour::WinStages(18, 3);
        game.EnterRun(tip.level, [&] {
            SteppedGame::Profile().SetValue(ProfileKeys::RunWeaponSlotContents(0), tip.weapon);
            SteppedGame::Profile().SetValue(ProfileKeys::RunWeaponSlotContents(1), std::string("Shotgun01"));
            SteppedGame::Profile().SetValue(ProfileKeys::RunCompanion, tip.companion);
        });
        PlayerMovement& player = *GameContext::Instance()->PlayerMovement;
        // Nobody steers in the 4 to 12 seconds that follow. A player who could be hurt might die
        // before the picture is taken.
        player.GetComponent<PlayerCollisionHandler>()->SetDebugInvincible(true);
        // Starts this one far along the level, so that the four seconds of running end near the
        // place that the tip is about.
        if (tip.panel == "MountedGun")
            player.Transform().SetPosition({0.0f, player.Transform().Position().y + 2.0f, 296.0f});
        game.Step(static_cast<int>(tip.seconds * 50.0f));
        // Switched on directly, without waiting for the game to find the occasion for it.
        Nodes().FindChild(tip.panel)->SetActive(true);
        Nodes().FindChild("Continue")->SetActive(tip.canBeClosed);
        // The panel needs a few drawn frames, but the scene should hardly move in them: three
        // steps pass as less than a tenth of one. The scale goes back to 1 before the run is left,
        // or the next steps would crawl too.
        engine::Time::SetScale(0.03f);
        engine::Picture::SetDrawing(true);
        game.Step(3);
        SteppedGame::SavePicture(folder / (tip.panel + ".png"));
        engine::Picture::SetDrawing(false);
        engine::Time::SetScale(1.0f);
        game.LeaveRun();
    }
    // Only now, as the runs above are played without the tutorial and the tips of the menus come
    // from it.
    game.HaveTutorial(true);
    for (const MenuTip& tip : MenuTips)
        if (tip.name == arguments[2])
            Show(game, tip, folder);
}
