/*
 * Shows developers the history of visited screens and lets them feed a typed link to the game. The
 * history is copied into the label when the page is enabled or UpdateDisplay is called, so it does
 * not follow later moves by itself. The link goes to NotificationsManager, which decides what it
 * opens.
 */
#include "devtools/pages/DebugScreenHistory.h"

#include "devtools/menu/DebugTexts.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/NotificationsManager.h"
#include "telemetry/ScreenHistory.h"

void DebugScreenHistory::Describe(engine::TypeBuilder<DebugScreenHistory>& type)
{
    type.Field("m_displayText", &DebugScreenHistory::m_displayText)
        .Method("UpdateDisplay", &DebugScreenHistory::UpdateDisplay);
}

void DebugScreenHistory::UpdateDisplay()
{
    DebugTexts::Show(m_displayText, ScreenHistory::Instance().GetHistory());
}

void DebugDeepLinkUI::Describe(engine::TypeBuilder<DebugDeepLinkUI>& type)
{
    type.Field("m_suffixInputField", &DebugDeepLinkUI::m_suffixInputField)
        .Method("OnDeepLinkTriggered", &DebugDeepLinkUI::OnDeepLinkTriggered)
        .Method("BuildNotificationWithUrl", &DebugDeepLinkUI::BuildNotificationWithUrl)
        .Method("TestLaunchURL", &DebugDeepLinkUI::TestLaunchURL);
}

void DebugDeepLinkUI::OnDeepLinkTriggered()
{
    // The text is passed on exactly as typed; nothing is put before it or checked here.
    GameContext::Instance()->NotificationsManager->OnOpenURL(m_suffixInputField->GetText());
}
