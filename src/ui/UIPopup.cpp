/*
 * Connects popups with the rest of the game: OnCreate fetches the player's data and prepares the
 * button sounds, while triggers and closing are passed on to the UIManager of GameContext.
 */
#include "ui/UIPopup.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "ui/UIManager.h"

void UIPopup::Describe(engine::TypeBuilder<UIPopup>& type)
{
    type.Method("Trigger", &UIPopup::Trigger).Method("ClosePopup", &UIPopup::ClosePopup);
}

void UIPopup::OnCreate()
{
    if (!GameContext::Instance()) // any scene can be the first
        GameContext::Initialise();
    m_playerProfile = GameContext::Instance()->PlayerProfile;
    m_currencyHandler = GameContext::Instance()->CurrencyHandler;
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
}

void UIPopup::Trigger(std::string triggerName)
{
    GameContext::Instance()->UIManager->Trigger(triggerName);
}

void UIPopup::ClosePopup()
{
    // With both flags off, what lies below regains the focus, and the outro plays unless the
    // definition ignores animations.
    ClosePopupWithParams(false, false);
}

void UIPopup::ClosePopupWithParams(bool suppressFocusRegainedEvent, bool skipAnims)
{
    GameContext::Instance()->UIManager->ClosePopup(suppressFocusRegainedEvent, skipAnims);
}
