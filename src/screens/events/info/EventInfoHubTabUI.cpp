#include "screens/events/info/EventInfoHubTabUI.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "liveops/events/SurvivalEventManager.h"
#include "screens/events/EventLeaderboardPopup.h"
#include "ui/widgets/buttons/TabButton.h"

void EventInfoHubTabUI::Describe(engine::TypeBuilder<EventInfoHubTabUI>& type)
{
    type.Field("m_tab", &EventInfoHubTabUI::m_tab)
        .Field("m_tabButton", &EventInfoHubTabUI::m_tabButton)
        .Field("m_tabButtonNode", &EventInfoHubTabUI::m_tabButtonNode)
        .Method("TabOnClick", &EventInfoHubTabUI::TabOnClick);
}

void EventInfoHubTabUI::TabOnClick()
{
    if (EventLeaderboardPopup* hub = EventLeaderboardPopup::Instance())
        hub->OnTabOpened(*this);
}

void EventInfoHubTabUI::ShowTab(bool show, bool showTab, bool isStartingTab)
{
    GetObject()->SetActive(show && showTab);
    m_tabButtonNode->SetActive(show || showTab);
    if (show || showTab)
        TellOfConversion(true);
    if (show)
        OnTabOpened(isStartingTab);
    else
        OnOtherTabOpened();
}

void EventInfoHubTabUI::TellOfConversion(bool value) const
{
    if (GameContext::Instance()->SurvivalEventManager->IsCommonEvent())
        EventLeaderboardPopup::OnEventInfoPopupTabConversion.Raise(base::EnumToText(m_tab), value);
}

void EventInfoHubTabUI::OnTabOpened(bool isStartingTab)
{
    if (!EventLeaderboardPopup::CheckConnectivity())
    {
        if (EventLeaderboardPopup* hub = EventLeaderboardPopup::Instance())
            hub->ClosePopup();
        return;
    }
    m_tabButton->Press(true);
    EventLeaderboardPopup::OnEventInfoPopupTabConversion.Raise(base::EnumToText(m_tab), isStartingTab);
}

void EventInfoHubTabUI::OnOtherTabOpened()
{
    m_tabButton->Press(false);
}
