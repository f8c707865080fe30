/*
 * Moves the game from one flow node to the next and sees the screens in and out. ChangeFlowNode
 * closes the popups, lets ChangeScene load and switch the screen, and only then records the new
 * node and tells the screen about it. SwitchTo starts the outro of the old screen, and
 * FinishScreen ends it: at once if there is no outro, else through OnOutroAnimFinished or, when
 * that does not come, EndForgottenOutros. The list m_outros holds those still waited for, popups
 * as well as screens.
 */
#include "engine/animation/Animator.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scene.h"
#include "engine/time/Time.h"
#include "telemetry/CrashTracking.h"
#include "ui/ScreenNames.h"
#include "ui/Tell.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/background/UIBackground.h"
#include "ui/tabbar/FrameScreen.h"
#include "ui/transitions/Transitions.h"

#include <algorithm>

namespace
{

/// Far longer than any outro: seconds until one is taken for over.
constexpr float LongestOutro = 3.0f;

void ReportMissingScreen(const UIFlowNode& node)
{
    engine::Log::Error("The screen of " + node.m_flowNodeName + " is missing: the player stays on the last one");
}

/// The old ones of its phase are gone, and the new ones still to come.
bool AreScreensMissing(const UIManager& ui, const UIFlowNode& node)
{
    const UIFlowNode* current = ui.CurrentFlowNode();
    return ui.IsChangingPhase() && !ui.CurrentScreen() && current && current->m_phase == node.m_phase;
}

} // namespace

UIManager::RaisedShield::RaisedShield(UIManager& manager) : m_manager(&manager)
{
    if (manager.m_inputShield)
        manager.m_inputShield->EnableInputShield(true, false);
}

// The shield is looked up anew, since a whole scene load can lie between raising and lowering it.
UIManager::RaisedShield::~RaisedShield()
{
    if (m_manager && m_manager->m_inputShield)
        m_manager->m_inputShield->EnableInputShield(false, false);
}

void UIManager::ReturnToPreviousFlowNode()
{
    if (const UIFlowNode* node = CurrentFlowNode();
        node && node->m_previousFlowNode && !AreScreensMissing(*this, *node->m_previousFlowNode))
        StartRoutine(ChangeFlowNode(node->m_previousFlowNode, true));
}

engine::Routine UIManager::ChangeFlowNode(std::string nodeName)
{
    CrashTracking::LogMessage("UIManager::ChangeFlowNode(" + nodeName + ")");
    UIFlowNode* node = m_flowNodes->FindNode(nodeName);
    // An unknown name and the node already entered are ignored. The overload below does not test
    // for null, so this check has to come first.
    if (node && node != CurrentFlowNode() && !AreScreensMissing(*this, *node))
        co_await ChangeFlowNode(node, false);
}

engine::Routine UIManager::ChangeFlowNode(UIFlowNode* newNode, bool goingBack)
{
    const RaisedShield shield(*this);
    const UIFlowNode* current = CurrentFlowNode();
    // Without a current node this is false, so the very first node goes through ChangeScene.
    const bool changesPhase = current && current->m_phase != newNode->m_phase;
    if (current && !changesPhase && IsChangingPhase() && current->m_phase != m_newPhase)
        co_return; // the screens of this phase are going, with all that they need
    // Tested before any popup is closed, so a refused change leaves everything as it was.
    if (changesPhase && !engine::Scenes::CanLoad(newNode->m_sceneName)) // there would be no way back
    {
        ReportMissingScreen(*newNode);
        co_return;
    }
    // Asked before the popups close. They close without a focus event, so if the screen then fails
    // to load, the old one must be given its focus explicitly.
    const bool hadPopups = IsCurrentStatePopup();
    CloseAllPopups(true);
    if (changesPhase)
    {
        co_await ChangePhase(newNode->m_phase, newNode->m_sceneName);
        co_return;
    }

    co_await ChangeScene(newNode);
    // ChangeScene returns no result, so the current screen tells whether it worked. A node with an
    // empty scene name keeps the screen that is there.
    if (!newNode->m_sceneName.empty() && m_currentScreen.SceneName != newNode->m_sceneName)
    {
        ReportMissingScreen(*newNode);
        if (hadPopups)
            GiveFocusBack();
        co_return;
    }
    // Read again after the waits, during which the current node may have changed.
    UIFlowNode* previous = CurrentFlowNode();
    // Going from A to B makes A the previous node of B. On the way back A keeps its own previous
    // node; otherwise A and B would lead to each other for ever.
    if (!goingBack)
        newNode->m_previousFlowNode = previous;
    m_currentFlowNode = newNode;
    if (UIScreen* screen = CurrentScreen())
        Tell(*screen, &UIScreen::OnFlowNodeChanged, *newNode, previous);
    if (newNode->m_phase == Constants::MenuPhaseName)
        EnableFrame(newNode->m_showFrame);
    // Asked a second time, because the handlers called above may have changed the screen.
    if (UIScreen* screen = CurrentScreen())
        EnterScreen(*screen);
    LoadFlowNodesOnEnter(newNode->m_flowNodesToLoadOnEnter);
}

engine::Routine UIManager::ChangeScene(const UIFlowNode* newNode)
{
    const std::string& sceneName = newNode->m_sceneName;
    // Two nodes can share a scene: nothing is switched then, but ChangeFlowNode still sends
    // OnFlowNodeChanged and OnScreenEnter.
    if (sceneName.empty() || (m_currentScreen.Screen && m_currentScreen.SceneName == sceneName))
        co_return;
    if (UIScreen* loaded = GetUIScreen(sceneName))
    {
        SwitchTo({loaded, sceneName});
        co_return;
    }
    co_await LoadScene(sceneName, nullptr);
    // Searched from the back, so of several records for this scene the one registered last is
    // taken.
    const auto added = std::ranges::find(m_screens.rbegin(), m_screens.rend(), sceneName, &UIScreenObject::SceneName);
    if (added != m_screens.rend() && added->Screen)
        SwitchTo(*added);
}

void UIManager::SwitchTo(UIScreenObject screen)
{
    // The new screen has to be current before FinishScreen runs below, as that leaves the current
    // screen alone.
    const UIScreenObject previous = std::exchange(m_currentScreen, std::move(screen));
    UIScreen& current = *m_currentScreen.Screen;
    // Its OnScreenExit was still due at the end of the outro; it is sent now, ahead of the next
    // OnScreenEnter.
    if (StopWaitingForOutro(current)) // back before it was gone
        Tell(current, &UIScreen::OnScreenExit);
    current.GetObject()->SetActive(true);
    Transitions::SetTakesPresses(current, true);
    if (previous.Screen)
    {
        Transitions::SetTakesPresses(*previous.Screen, false);
        if (Transitions::Outro(*previous.Screen, m_currentScreen.SceneName))
            WaitForOutro(*previous.Screen);
        else
            FinishScreen(*previous.Screen);
    }
    Transitions::Intro(current, previous.SceneName);
    MoveBackground(previous.SceneName, m_currentScreen.SceneName, false, false);
}

void UIManager::EnterScreen(UIScreen& screen)
{
    const bool wasEntering = std::exchange(m_enteringScreen, true);
    Tell(screen, &UIScreen::OnScreenEnter);
    OnScreenEnterEvent.Raise(screen.Name());
    // Restores the earlier value and not false, so that a nested call does not clear the flag for
    // the outer one.
    m_enteringScreen = wasEntering;
}

void UIManager::FinishScreen(UIScreen& screen)
{
    StopWaitingForOutro(screen);
    if (&screen == CurrentScreen())
        return;
    Tell(screen, &UIScreen::OnScreenExit);
    screen.GetObject()->SetActive(false);
    const auto loaded = std::ranges::find(m_screens, &screen, [](const auto& record) { return record.Screen.get(); });
    if (loaded == m_screens.end())
        return;
    // One node that asks for it is enough to unload a scene shared by several.
    const bool unload = std::ranges::any_of(m_flowNodes->m_flowNodes, [&](const UIFlowNode& node) {
        return node.m_sceneName == loaded->SceneName && node.m_unloadOnExit;
    });
    if (unload)
    {
        m_screens.erase(loaded);
        engine::Scenes::Unload(*screen.GetObject()->Scene());
    }
}

void UIManager::OnOutroAnimFinished(engine::Animator& animator)
{
    if (UIScreen* screen = animator.GetComponent<UIScreen>())
        FinishScreen(*screen);
    else if (UIPopup* popup = animator.GetComponent<UIPopup>())
        FinishPopup(*popup);
}

void UIManager::WaitForOutro(engine::Component& owner)
{
    StopWaitingForOutro(owner);
    // Each entry gets the same span and goes to the back, so the front ends first, which
    // EndForgottenOutros relies on. An outro begun at 10.0 ends by 13.0.
    m_outros.push_back({&owner, engine::Time::UnscaledGame() + LongestOutro});
}

bool UIManager::StopWaitingForOutro(const engine::Component& owner)
{
    return std::erase_if(m_outros, [&](const Outro& outro) { return outro.owner.get() == &owner; }) > 0;
}

void UIManager::EndForgottenOutros()
{
    while (!m_outros.empty() && m_outros.front().endsBy < engine::Time::UnscaledGame())
    {
        const engine::Ref<engine::Component> owner = m_outros.front().owner;
        // Removed before the owner is finished, because handlers may change m_outros. The loop
        // then reads the front afresh.
        m_outros.erase(m_outros.begin());
        if (!owner)
            continue;
        engine::Log::Error("The outro of " + owner->Name() + " does not end by itself");
        if (UIScreen* screen = owner->GetComponent<UIScreen>())
            FinishScreen(*screen);
        else if (UIPopup* popup = owner->GetComponent<UIPopup>())
            FinishPopup(*popup);
    }
}

void UIManager::MoveBackground(const std::string& previousScene, const std::string& newScene, bool newIsPopup,
                               bool closingPopup)
{
    // Callers have already pushed or popped: closing the upper of two popups gives 1.
    const int depth = static_cast<int>(m_activePopupStack.size());
    if (m_background)
        m_background->PlayTransitionAnim(previousScene, newScene, newIsPopup, closingPopup, depth);
    if (m_uiCameraComponent)
        m_uiCameraComponent->PlayTransitionAnim(previousScene, newScene, newIsPopup, closingPopup, depth);
}

void UIManager::EnableFrame(bool enable)
{
    if (!m_frame)
        return;
    m_frame->GetObject()->SetActive(enable);
    // Sent on each menu node that shows the frame, even if it was showing before.
    if (enable)
        EnterScreen(*m_frame);
    else
        Tell(*m_frame, &UIScreen::OnScreenExit);
}
