#pragma once

#include "engine/types/Type.h"
#include "ui/tabbar/ArmoryTab.h"
#include "ui/tabbar/FrameButton.h"

#include <vector>

/// The badges of the menus that stay hidden while a step of the tutorial runs.
struct BadgeSuppressions
{
    ENGINE_RECORD(BadgeSuppressions)

    bool ShouldSuppress(FrameButton button) const;
    bool ShouldSuppress(ArmoryTab tab) const;

    // By the running step. Single hints hide none.
    static bool ShouldSuppressBadging(FrameButton button);
    static bool ShouldSuppressBadging(ArmoryTab tab);
    static bool ShouldSuppressRunButtonBadge();

    bool m_supressAll = false; // but for the run button's
    std::vector<FrameButton> m_frameButtons;
    bool m_frameRunButton = false;
    std::vector<ArmoryTab> m_armoryTabs;
};
