/*
 * Supplies what screens have in common: access to the player's data, button sounds, the sound on
 * leaving, and methods that pass triggers and the way back to the UIManager of GameContext.
 */
#include "ui/UIScreen.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "presentation/sound/Audio.h"
#include "presentation/sound/ButtonAudioTrigger.h"
#include "profile/PlayerProfile.h"
#include "ui/UIManager.h"
#include "ui/popups/Popups.h"

#include <utility>

void UIScreen::Describe(engine::TypeBuilder<UIScreen>& type)
{
    type.Method("Trigger", &UIScreen::Trigger).Method("ReturnToPreviousFlowNode", &UIScreen::ReturnToPreviousFlowNode);
}

void UIScreen::OnCreate()
{
    if (!GameContext::Instance()) // any scene can be the first
        GameContext::Initialise();
}

engine::Routine UIScreen::OnInitialiseRoutine()
{
    if (const auto game = GameContext::Instance())
    {
        m_playerProfile = game->PlayerProfile;
        m_currencyHandler = game->CurrencyHandler;
    }
    // A derived screen that overrides this without calling it gets neither the button sounds nor
    // the two references above.
    ButtonAudioTrigger::AddButtonSoundsToHierarchy(*GetObject());
    // Nothing here has to be waited for, so the routine is empty.
    return {};
}

void UIScreen::OnScreenEnter()
{
    // The flag is static and so shared by all screens: the settings are applied at the first entry
    // of whichever screen comes first.
    if (std::exchange(s_muteSettingsApplied, true))
        return;
    Audio::ApplyCurrentMuteSettings();
}

void UIScreen::OnScreenExit()
{
    Audio::PlaySoundEvent(Audio::MenuTransition);
}

void UIScreen::Trigger(std::string triggerName)
{
    GameContext::Instance()->UIManager->Trigger(triggerName);
}

void UIScreen::ReturnToPreviousFlowNode()
{
    GameContext::Instance()->UIManager->ReturnToPreviousFlowNode();
}

void UIScreen::LaunchGeneralMessagePopup(const std::string& message, bool alreadyTranslated,
                                         const std::string& buttonText)
{
    Utils::LaunchGeneralMessagePopup(message, alreadyTranslated, buttonText);
}
