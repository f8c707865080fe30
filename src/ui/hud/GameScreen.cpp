/*
 * Sends the back button to the retry popup while that is active and otherwise tries to pause,
 * doing nothing without a HUD; GameUI adds the button sounds once, on creation.
 */
#include "ui/hud/GameScreen.h"

#include "game/GameContext.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "ui/hud/RetryPopup.h"
#include "ui/hud/UIHUD.h"

void GameScreen::OnBackButtonHit()
{
    UIHUD* display = GameContext::Instance()->HUD.get();
    if (display && display->RetryPopup()->GetObject()->ActiveSelf())
        display->RetryPopup()->OnBackButtonHit();
    else if (display)
        display->AttemptToPause();
}

void GameUI::OnCreate()
{
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}
