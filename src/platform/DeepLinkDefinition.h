#pragma once

#include "engine/types/Type.h"
#include "ui/tabbar/FrameButton.h"

#include <string>

/// A link from outside the game to a place in its menus.
struct DeepLinkDefinition
{
    ENGINE_RECORD(DeepLinkDefinition)

    /// Whether the place lies over the screens.
    bool IsPopup() const
    {
        return m_frameDestination == FrameButton::Hamburger || m_frameDestination == FrameButton::Armoury;
    }

    std::string m_urlSuffix;           // the link's text
    std::string m_bootFlowNodeTrigger; // leads there from the boot screen
    FrameButton m_frameDestination = FrameButton::Story;
    int m_tabIndex = -1; // −1: none
    int m_subTabIndex = -1;
};
