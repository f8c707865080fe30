#include "presentation/CutsceneManager.h"

#include "game/GameContext.h"
#include "game/GameModeManager.h"
#include "game/StaticGameEventHub.h"
#include "game/WorldManager.h"
#include "player/PlayerAttack.h"
#include "player/PlayerMovement.h"
#include "profile/PlayerProfile.h"
#include "profile/ProfileKeys.h"
#include "ui/hud/IntroFade.h"
#include "ui/hud/UIHUD.h"
#include "utils/WeaponQueries.h"
#include "zombies/ZombieManager.h"

namespace
{

constexpr float ControlsDelay = 1.0f; // seconds, in which the weapon comes to hand
constexpr int RunWon = 0;

} // namespace

void CutsceneManager::OnCreate()
{
    if (const auto game = GameContext::Instance())
        game->CutsceneManager = this;
}

void CutsceneManager::OnStart()
{
    const auto game = GameContext::Instance();
    game->GameModeManager->OnRunCompleted.Add(this, &CutsceneManager::OnRunOver);
    game->GameModeManager->OnTimeOut.Add(this, &CutsceneManager::OnRunOver);
    WorldManager::WorldManagerLoaded.Add(this, &CutsceneManager::OnWorldManagerLoaded);
    if (const UIHUD* display = game->HUD.get(); display && display->IntroFade())
        display->IntroFade()->CoverScreen();
}

void CutsceneManager::OnWorldManagerLoaded()
{
    if (const UIHUD* display = GameContext::Instance()->HUD.get(); display && display->IntroFade())
        display->IntroFade()->RemoveScreenCover();
    GiveControls();
    StaticGameEventHub::InvokeIntroCutsceneFinished();
}

void CutsceneManager::GiveControls() const
{
    const auto game = GameContext::Instance();
    game->PlayerMovement->SetDisableFlatWallDeath(false);
    game->PlayerMovement->SetHorizontalMovementEnabled(true);
    game->PlayerMovement->ResetSpeed();
    if (UIHUD* display = game->HUD.get())
    {
        if (display->UINode())
            display->UINode()->SetActive(true);
        display->ShowPauseButton(true);
        display->SetInputState(true, ControlsDelay);
    }
    game->PlayerAttack->EquipWeapon(Utils::SupressStartWeapons() ? PlayerAttack::UnarmedWeaponListIndex
                                                                 : PlayerAttack::PrimaryWeaponListIndex,
                                    true);
}

void CutsceneManager::OnRunOver()
{
    StartRoutine(StartOutro());
}

engine::Routine CutsceneManager::StartOutro()
{
    co_await WaitForOutroGoAhead.Process();
    const auto game = GameContext::Instance();
    if (game->ZombieManager)
        game->ZombieManager->RemoveAllZombies();
    game->PlayerMovement->SetHorizontalMovementEnabled(false);
    game->PlayerMovement->SetDisableFlatWallDeath(true);
    if (UIHUD* display = game->HUD.get())
    {
        if (display->UINode())
            display->UINode()->SetActive(false);
        display->ShowPauseButton(false);
        display->FadeAndExitGame(game->PlayerProfile->GetValue(ProfileKeys::RunResult).ToInt32() == RunWon, false);
    }
    StaticGameEventHub::InvokeOutroCutsceneFinished();
}
