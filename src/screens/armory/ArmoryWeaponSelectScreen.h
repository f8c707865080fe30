#pragma once

#include "base/StandIn.h"
#include "ui/ArmoryTab.h"
#include "ui/UIPopup.h"

#include <utility>

/// The armory's lists of weapons, companions and boosts. They are empty yet.
STAND_IN class ArmoryWeaponSelectScreen : public UIPopup
{
    ENGINE_TYPE_PLAIN(ArmoryWeaponSelectScreen, UIPopup)

public:
    ArmoryTab CurrentTab() const { return m_currentTab; }
    void GoToTab(ArmoryTab tab) { m_currentTab = tab; }

    void OnPopupEnter() override
    {
        if (m_defaultTabOverride != ArmoryTab::None)
            GoToTab(std::exchange(m_defaultTabOverride, ArmoryTab::None));
    }

    ArmoryTab m_defaultTabOverride = ArmoryTab::None; // for the next time that it opens

private:
    ArmoryTab m_currentTab = ArmoryTab::Weapon;
};
