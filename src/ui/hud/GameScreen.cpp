#include "ui/hud/GameScreen.h"

#include "game/GameContext.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "ui/hud/UIHUD.h"

void GameScreen::OnBackButtonHit()
{
    if (UIHUD* display = GameContext::Instance()->HUD.get())
        display->AttemptToPause();
}

void GameUI::OnCreate()
{
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}
