#pragma once

#include "engine/controls/Graphic.h"
#include "engine/events/Event.h"
#include "screens/events/info/EventInfoHubTabUI.h"
#include "ui/UIPopup.h"

#include <memory>
#include <string_view>
#include <vector>

class EventDefinition;
class EventProgress;
class EventTypeDefinition;

/// All about an event, on three pages: what it is, what its points bring, and who leads.
class EventLeaderboardPopup : public UIPopup
{
    ENGINE_TYPE(EventLeaderboardPopup, UIPopup)

public:
    using Tabs = EventInfoHubTabUI::Tabs;

    static constexpr const char* OpenedBy = "LaunchEventLeaderboards";
    /// Without an event, the running one of the active track.
    static void SetContents(std::shared_ptr<const EventDefinition> event = nullptr, bool isCurrent = true,
                            Tabs tab = Tabs::Overview);

    static const std::shared_ptr<const EventDefinition>& CurrentEventDef();
    static inline bool IsCurrentEvent = true;              // else it is still to come
    static inline Tabs LaunchTabOverride = Tabs::Overview; // which stands for: the last that has something to say
    /// Of the active track.
    static ::EventProgress& EventProgress();
    /// The kind of event that is shown. None without content for it.
    static ::EventTypeDefinition* EventTypeDefinition();

    static inline engine::Event<> AOnPopupExit;
    /// For analytics: the tab's name.
    static inline engine::Event<std::string_view, bool> OnEventInfoPopupTabConversion;

    /// None while it is closed.
    static EventLeaderboardPopup* Instance() { return s_instance.get(); }
    /// When it fails, the screens below check again, and say why.
    static bool CheckConnectivity();

    void OnTabOpened(EventInfoHubTabUI& opened);

    void OnPopupEnter() override;
    void OnFocusLost() override;
    void OnFocusRegained() override;
    void OnOutroAnimStarted() override;
    void OnPopupExit() override;
    void OnBackButtonPressed() override;

protected:
    void OnUpdate() override;

private:
    void ShowHeader() const;
    Tabs ChooseTab() const;
    void LaunchTab(Tabs tab, bool isStartingTab);
    void ShowTimeLeft() const;

    static inline std::shared_ptr<const EventDefinition> s_currentEventDef;
    static inline engine::Ref<EventLeaderboardPopup> s_instance;

    std::vector<engine::Ref<EventInfoHubTabUI>> m_eventInfoHubTabUIs;
    engine::Ref<engine::Graphic> m_eventNameText;
    engine::Ref<engine::Graphic> m_eventDescriptionText;
    engine::Ref<engine::Graphic> m_eventTimeString; // optional
    engine::Ref<engine::Graphic> m_eventStartTimeString;
    engine::Ref<engine::Graphic> m_score;
    engine::Ref<engine::SceneObject> m_tabsParent;

    int m_lastCheckedSecond = -1;
};
