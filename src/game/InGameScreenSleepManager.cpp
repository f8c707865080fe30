#include "game/InGameScreenSleepManager.h"

#include "engine/device/Screen.h"
#include "game/GameContext.h"
#include "ui/hud/UIHUD.h"

using engine::Screen;

void InGameScreenSleepManager::OnStart()
{
    if (UIHUD* display = GameContext::Instance()->HUD.get())
        display->OnPauseMenuShown.Add(this, &InGameScreenSleepManager::OnPauseMenuShown);
    Screen::SetKeepsAwake(true);
}

void InGameScreenSleepManager::OnPauseMenuShown(bool shown)
{
    Screen::SetKeepsAwake(!shown);
}

void InGameScreenSleepManager::OnDestroy()
{
    Screen::SetKeepsAwake(false);
}
