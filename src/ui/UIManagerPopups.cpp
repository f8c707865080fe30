/*
 * Opens, stacks and closes popups. LaunchPopup finds a loaded record or has its scene loaded, then
 * OpenPopup pushes that record on m_activePopupStack, whose back is the popup with the focus.
 * ClosePopup pops the back and either ends it at once through FinishPopup or leaves it active
 * until its outro is over. The stack shares its records with m_popups, so a popup can be loaded
 * without being open. Handlers called on the way may open or close popups themselves, which is why
 * OpenPopup and FinishPopup ask the stack again after calling them.
 */
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"
#include "telemetry/CrashTracking.h"
#include "ui/Tell.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/transitions/Transitions.h"

#include <algorithm>

const UIPopupDefinition* UIManager::CurrentUIPopupDefinition() const
{
    return m_activePopupStack.empty() ? nullptr : m_activePopupStack.back()->PopupDefinition;
}

UIPopup* UIManager::GetTopMostPopup() const
{
    return m_activePopupStack.empty() ? nullptr : m_activePopupStack.back()->Popup.get();
}

std::string UIManager::GetTopmostPopupName() const
{
    const UIPopupDefinition* definition = CurrentUIPopupDefinition();
    return definition ? definition->m_popupName : "";
}

UIPopup* UIManager::GetUIPopup(std::string_view name, bool bySceneName) const
{
    for (const auto& popup : m_popups)
        if (popup->Popup && (bySceneName ? popup->PopupDefinition->m_sceneName : popup->Popup->Name()) == name)
            return popup->Popup.get();
    return nullptr;
}

std::shared_ptr<UIPopupObject> UIManager::FindLoadedPopup(const UIPopupDefinition& definition) const
{
    // Compares names, not addresses, and skips records whose popup object is gone.
    for (const auto& popup : m_popups)
        if (popup->Popup && popup->PopupDefinition->m_popupName == definition.m_popupName)
            return popup;
    return nullptr;
}

bool UIManager::IsOpen(const UIPopup& popup) const
{
    return std::ranges::any_of(m_activePopupStack, [&](const auto& open) { return open->Popup.get() == &popup; });
}

void UIManager::ReportMissingPopup(const std::string& sceneName)
{
    engine::Log::Error("Couldn't find UIPopup script on any root node in scene: " + sceneName +
                       ". Ignore whatever random popup has launched instead.");
}

engine::Routine UIManager::LaunchPopup(const UIPopupDefinition* definition)
{
    CrashTracking::LogMessage("UIManager::LaunchPopup(" + definition->m_sceneName + ")");
    // Lives in the routine's frame, so the shield stays up during the load and comes down however
    // the routine ends.
    const RaisedShield shield(*this);
    auto popup = FindLoadedPopup(*definition);
    if (!popup)
    {
        const engine::RoutineHandle load = LoadScene(definition->m_sceneName, definition);
        m_loadingCoroutine = load;
        co_await load;
        // The load hands back no popup, so the record is looked up again; null means that the load
        // failed or registered nothing.
        popup = FindLoadedPopup(*definition);
    }
    if (popup)
        OpenPopup(popup);
    else
        ReportMissingPopup(definition->m_sceneName);
}

void UIManager::OpenPopup(const std::shared_ptr<UIPopupObject>& opened)
{
    // Only the popup on top is refused. One further down is pushed again: with A below B,
    // launching A gives A, B, A.
    if (!m_activePopupStack.empty() && m_activePopupStack.back() == opened)
        return;
    const auto under = m_activePopupStack.empty() ? nullptr : m_activePopupStack.back();
    UIPopup& popup = *opened->Popup;
    const UIPopupDefinition& definition = *opened->PopupDefinition;
    popup.GetObject()->SetActive(true);
    Transitions::SetTakesPresses(popup, true);
    m_activePopupStack.push_back(opened);
    // It may still be in the outro of its last closing, and a wait left over would later send
    // OnPopupExit to the open popup.
    StopWaitingForOutro(popup);

    if (!Tell(popup, &UIPopup::OnPopupEnter))
    {
        // What lies below was not told of it yet.
        std::erase(m_activePopupStack, opened);
        // The erase took out each entry of this record, a lower one included, so FinishPopup finds
        // it closed and switches it off.
        FinishPopup(popup);
        return;
    }
    OnPopupEnterEvent.Raise(popup.Name());
    if (!IsOpen(popup)) // closed at once
        return;

    std::string underScene;
    if (under)
    {
        underScene = under->PopupDefinition->m_sceneName;
        Tell(*under->Popup, &UIPopup::OnFocusLost);
        Transitions::LaunchedOver(*under->Popup, definition.m_sceneName, underScene);
    }
    else if (m_currentScreen.Screen)
    {
        underScene = m_currentScreen.SceneName;
        Tell(*m_currentScreen.Screen, &UIScreen::OnPopupLaunchedOver, popup);
        if (!definition.m_ignoreAnimations)
            Transitions::LaunchedOver(*m_currentScreen.Screen, definition.m_sceneName, underScene);
    }
    if (!definition.m_ignoreAnimations)
    {
        Transitions::Intro(popup, underScene);
        MoveBackground(underScene, definition.m_sceneName, true, false);
    }
    LoadFlowNodesOnEnter(definition.m_flowNodesToLoadOnEnter);
}

void UIManager::ClosePopup(bool suppressFocusRegainedEvent, bool skipAnims)
{
    if (m_activePopupStack.empty())
        return;
    // This copy keeps the record alive after the pop, and also when FinishPopup takes it out of
    // m_popups.
    const auto closed = m_activePopupStack.back();
    m_activePopupStack.pop_back();
    CrashTracking::LogMessage("UIManager::ClosePopup - " + closed->PopupDefinition->m_sceneName + ")");
    // Comes after the pop, so that the focus goes to what lay below the closed popup.
    if (!suppressFocusRegainedEvent)
        GiveFocusBack();
    if (!closed->Popup)
        return;

    const UIPopupDefinition& definition = *closed->PopupDefinition;
    if (skipAnims || definition.m_ignoreAnimations)
    {
        FinishPopup(*closed->Popup);
        return;
    }
    std::string newTop;
    if (!m_activePopupStack.empty())
    {
        newTop = m_activePopupStack.back()->PopupDefinition->m_sceneName;
        Transitions::ClosedOver(*m_activePopupStack.back()->Popup, definition.m_sceneName, newTop);
    }
    else if (m_currentScreen.Screen)
    {
        newTop = m_currentScreen.SceneName;
        Transitions::ClosedOver(*m_currentScreen.Screen, definition.m_sceneName, newTop);
    }
    MoveBackground(definition.m_sceneName, newTop, !m_activePopupStack.empty(), true);

    // One that is open a second time further down stays on the screen.
    if (IsOpen(*closed->Popup) || !Transitions::Outro(*closed->Popup, newTop))
    {
        FinishPopup(*closed->Popup);
        return;
    }
    // The popup stays active during its outro, and a press on its close button would now close
    // whichever popup is on top.
    Transitions::SetTakesPresses(*closed->Popup, false);
    WaitForOutro(*closed->Popup);
    Tell(*closed->Popup, &UIPopup::OnOutroAnimStarted);
}

void UIManager::CloseAllPopups(bool suppressFocusRegained)
{
    if (m_activePopupStack.empty())
        return;
    // Focus is suppressed for each single closing: with three popups open, the lower two hear
    // nothing of a focus they would lose at once, and the screen gets one call at the end.
    while (!m_activePopupStack.empty())
        ClosePopup(true, true);
    if (!suppressFocusRegained)
        GiveFocusBack();
}

void UIManager::GiveFocusBack()
{
    if (UIPopup* popup = GetTopMostPopup())
    {
        Tell(*popup, &UIPopup::OnFocusRegained);
        OnFocusRegainedEvent.Raise(popup->Name());
    }
    else if (UIScreen* screen = CurrentScreen())
    {
        Tell(*screen, &UIScreen::OnFocusRegained);
        OnFocusRegainedEvent.Raise(screen->Name());
    }
}

void UIManager::FinishPopup(UIPopup& popup)
{
    StopWaitingForOutro(popup);
    Tell(popup, &UIPopup::OnPopupExit);
    if (IsOpen(popup)) // twice, or again
        return;
    popup.GetObject()->SetActive(false);
    const auto loaded = std::ranges::find(m_popups, &popup, [](const auto& record) { return record->Popup.get(); });
    if (loaded != m_popups.end() && (*loaded)->PopupDefinition->m_unloadOnExit)
    {
        // The record goes before the scene, so no lookup finds a popup that is being unloaded, and
        // the next launch loads it afresh.
        m_popups.erase(loaded);
        engine::Scenes::Unload(*popup.GetObject()->Scene());
    }
}

void UIManager::ShowExitGamePopup()
{
    if (!m_exitGamePopup)
        if (const UIPopup* popup = GetUIPopup("ExitGamePopup", true))
            m_exitGamePopup = popup->GetObject();
    // Switched on directly, without an entry on the stack: ClosePopup and IsOpen know nothing of
    // it. If its scene is not loaded, nothing happens.
    if (m_exitGamePopup)
        m_exitGamePopup->SetActive(true);
}
