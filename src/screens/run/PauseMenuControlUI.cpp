/*
 * Connects the inherited control choice to PlayerInputManager: a selected scheme is passed on to
 * it, and its change event is what the base class receives from SchemeChanges.
 */
#include "screens/run/PauseMenuControlUI.h"

#include "engine/types/TypeBuilder.h"
#include "player/input/PlayerInputManager.h"

void PauseMenuControlUI::Describe(engine::TypeBuilder<PauseMenuControlUI>& type)
{
    type.Field("m_playerInputManager", &PauseMenuControlUI::m_playerInputManager);
}

engine::Event<int>& PauseMenuControlUI::SchemeChanges() const
{
    return m_playerInputManager->OnInputSchemeChanged;
}

void PauseMenuControlUI::SelectInputScheme(int index)
{
    m_playerInputManager->SelectInputScheme(index);
}
