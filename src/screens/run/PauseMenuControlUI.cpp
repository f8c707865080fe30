#include "screens/run/PauseMenuControlUI.h"

#include "engine/types/TypeBuilder.h"
#include "player/input/PlayerInputManager.h"

void PauseMenuControlUI::Describe(engine::TypeBuilder<PauseMenuControlUI>& type)
{
    type.Field("m_playerInputManager", &PauseMenuControlUI::m_playerInputManager);
}

void PauseMenuControlUI::RefreshUI()
{
    MenuControlUI::RefreshUI();
    m_playerInputManager->OnInputSchemeChanged.Add(this, &PauseMenuControlUI::OnInputSchemeChanged);
}

void PauseMenuControlUI::OnDismiss()
{
    MenuControlUI::OnDismiss();
    m_playerInputManager->OnInputSchemeChanged.Remove(this, &PauseMenuControlUI::OnInputSchemeChanged);
}

void PauseMenuControlUI::SelectInputScheme(int index)
{
    m_playerInputManager->SelectInputScheme(index);
}
