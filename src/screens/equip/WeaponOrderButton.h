#pragma once

#include "engine/controls/Graphic.h"
#include "screens/equip/PreRunEquipScreen.h"

/// Says by what the weapons are sorted, and sorts them by something else when it is pressed.
class WeaponOrderButton : public engine::Component
{
    ENGINE_TYPE(WeaponOrderButton, engine::Component)

public:
    void Show(PreRunEquipScreen::SortPriority order);
    void OnPressed();

private:
    engine::Ref<PreRunEquipScreen> m_screen;
    engine::Ref<engine::Graphic> m_orderText;

    PreRunEquipScreen::SortPriority m_order = PreRunEquipScreen::SortPriority::Level;
};
