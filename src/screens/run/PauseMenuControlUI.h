#pragma once

#include "screens/menu/options/MenuControlUI.h"

class PlayerInputManager;

/// Ways to play, to be changed in the middle of a run.
class PauseMenuControlUI : public MenuControlUI
{
    ENGINE_TYPE(PauseMenuControlUI, MenuControlUI)

public:
    void SelectInputScheme(int index) override;

private:
    engine::Event<int>& SchemeChanges() const override;

    engine::Ref<PlayerInputManager> m_playerInputManager;
};
