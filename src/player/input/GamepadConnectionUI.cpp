/*
 * Shows one of four messages in a shared popup. Both show methods switch the popup on and set all
 * four nodes, so a message that arrives while another is up replaces it instead of lying over it.
 * Hide switches off the whole popup and leaves the nodes as they are, which is fine because the
 * next message sets them again.
 */
#include "player/input/GamepadConnectionUI.h"

#include "engine/types/TypeBuilder.h"

void GamepadConnectionUI::Describe(engine::TypeBuilder<GamepadConnectionUI>& type)
{
    type.Field("m_connectedNode", &GamepadConnectionUI::m_connectedNode)
        .Field("m_disconnectedNode", &GamepadConnectionUI::m_disconnectedNode)
        .Field("m_offlineNode", &GamepadConnectionUI::m_offlineNode)
        .Field("m_onlineNode", &GamepadConnectionUI::m_onlineNode)
        .Method("Hide", &GamepadConnectionUI::Hide);
}

void GamepadConnectionUI::ShowGamepadConnectionStatus(bool connected)
{
    GetObject()->SetActive(true);
    m_connectedNode->SetActive(connected);
    m_disconnectedNode->SetActive(!connected);
    m_offlineNode->SetActive(false);
    m_onlineNode->SetActive(false);
}

void GamepadConnectionUI::ShowInternetState(bool connected)
{
    GetObject()->SetActive(true);
    m_onlineNode->SetActive(connected);
    m_offlineNode->SetActive(!connected);
    m_connectedNode->SetActive(false);
    m_disconnectedNode->SetActive(false);
}

void GamepadConnectionUI::Hide()
{
    GetObject()->SetActive(false);
}
