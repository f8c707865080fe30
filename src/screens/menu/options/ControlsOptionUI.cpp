/*
 * Keeps one control scheme button in step with the chosen scheme. It can work with an input
 * manager, a settings screen or both: it listens to whichever is set, and a click passes its index
 * to the same ones.
 */
#include "screens/menu/options/ControlsOptionUI.h"

#include "engine/types/TypeBuilder.h"
#include "player/input/PlayerInputManager.h"
#include "screens/menu/SettingsOverlay.h"

void ControlsOptionUI::Describe(engine::TypeBuilder<ControlsOptionUI>& type)
{
    type.Field("m_onImage", &ControlsOptionUI::m_onImage)
        .Field("m_offImage", &ControlsOptionUI::m_offImage)
        .Field("m_controlsOptionIndex", &ControlsOptionUI::m_controlsOptionIndex)
        .Field("m_inputManager", &ControlsOptionUI::m_inputManager)
        .Field("m_settingsScreen", &ControlsOptionUI::m_settingsScreen)
        .Method("ButtonOnClicked", &ControlsOptionUI::ButtonOnClicked);
}

void ControlsOptionUI::OnCreate()
{
    if (m_settingsScreen)
        m_settingsScreen->OnInputSchemeChanged.Add(this, &ControlsOptionUI::OnInputSchemeChanged);
    // Without an input manager there is no current index to read here, so the button keeps its
    // look until Init or an event sets it.
    if (!m_inputManager)
        return;
    m_inputManager->OnInputSchemeChanged.Add(this, &ControlsOptionUI::OnInputSchemeChanged);
    OnInputSchemeChanged(m_inputManager->SelectedInputSchemeIndex());
}

void ControlsOptionUI::OfferIfUsable() const
{
    // UsableScheme gives back the index to use in place of the one asked for. If that is the same
    // index, the scheme is usable and the button shows; if asking for 4 gave 1, button 4 would be
    // hidden.
    GetObject()->SetActive(PlayerInputManager::UsableScheme(m_controlsOptionIndex) == m_controlsOptionIndex);
}

void ControlsOptionUI::ButtonOnClicked()
{
    if (m_inputManager)
        m_inputManager->SelectInputScheme(m_controlsOptionIndex);
    if (m_settingsScreen)
        m_settingsScreen->SelectInputScheme(m_controlsOptionIndex);
    // Lights this button at once, without relying on an event. The other buttons go dark through
    // their own OnInputSchemeChanged.
    Init(true);
}

void ControlsOptionUI::Init(bool on)
{
    m_onImage->SetActive(on);
    m_offImage->SetActive(!on);
}
