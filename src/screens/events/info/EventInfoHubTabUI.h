#pragma once

#include "base/Enum.h"
#include "engine/objects/Component.h"

#include <cstdint>

class TabButton;

/// One of the pages of all that there is to know about an event. It lies on the page's own object; the hub shows one at
/// a time.
class EventInfoHubTabUI : public engine::Component
{
    ENGINE_TYPE(EventInfoHubTabUI, engine::Component)

public:
    enum class Tabs : int32_t
    {
        Overview,
        PrizeLadder,
        Leaderboard,
    };
    ENUM_NAMES_IN_CLASS(Tabs, Overview, PrizeLadder, Leaderboard)

    // With the hub, also for pages that are not shown.
    virtual void OnPopupEnter() {}
    virtual void OnPopupExit() {}
    virtual void OnFocusLost() {}
    virtual void OnFocusRegained() {}
    virtual void OnOutroAnimStarted() {}

    /// The page is on top, as the first since the hub was opened or because the player chose it.
    virtual void OnTabOpened(bool isStartingTab);
    virtual void OnOtherTabOpened();
    /// Whether it has anything to say about the event.
    virtual bool ShouldDisplayTab() const { return true; }

    Tabs Tab() const { return m_tab; }
    bool IsTabType(Tabs tab) const { return m_tab == tab; }
    /// `show` opens the page, `showTab` says that it can be chosen.
    void ShowTab(bool show, bool showTab, bool isStartingTab);

private:
    void TabOnClick();
    void TellOfConversion(bool value) const;

    Tabs m_tab = Tabs::Overview;
    engine::Ref<TabButton> m_tabButton;
    engine::Ref<engine::SceneObject> m_tabButtonNode;
};
