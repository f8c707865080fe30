/*
 * Turns input and trigger names into changes of screen or popup, and answers which of them is
 * current. A trigger passes through OnTriggerOverride, is looked up in the flow graph, and starts
 * a routine that does the actual change. The back button either follows a trigger of the current
 * node or is handled by the popup or screen that is open. A flag set in Trigger and cleared in
 * OnLateUpdate lets one call of Trigger per frame through.
 */
#include "ui/UIManager.h"

#include "core/log/Log.h"
#include "core/log/LogID.h"
#include "engine/input/Input.h"
#include "engine/log/Log.h"
#include "game/GameContext.h"
#include "online/CloudSaveManager.h"
#include "ui/DeepLinkHelper.h"
#include "ui/ScreenNames.h"
#include "ui/UICamera.h"
#include "ui/UIFlowNodes.h"
#include "ui/UIPopup.h"
#include "ui/background/UIBackground.h"
#include "ui/hud/UIHUD.h"
#include "ui/tabbar/FrameScreen.h"

#include <algorithm>

using engine::SceneObject;

namespace
{

constexpr std::string_view BackButtonTriggerName = "OnBackButtonHit";
constexpr engine::Key GamepadBack = engine::JoystickButton(0, 1);

/// Then the gamepad's buttons belong to the run.
bool IsInPlay(const UIManager& ui)
{
    const engine::Ref<UIHUD> display = GameContext::Instance()->HUD;
    return display && !display->IsPaused() && !ui.IsCurrentStatePopup();
}

} // namespace

void UIManager::OnCreate()
{
    // Registered before the event is raised, so that a listener can already reach the manager
    // through GameContext.
    if (const auto game = GameContext::Instance())
        game->UIManager = this;
    OnInitialised.Raise();
}

void UIManager::OnUpdate()
{
    // Escape counts at any time, the gamepad's button only outside a run: with an unpaused HUD and
    // no popup open the press is left to the game.
    if (engine::Input::Down(engine::Key::Escape) || (engine::Input::Down(GamepadBack) && !IsInPlay(*this)))
        OnBackButtonHit();
    EndForgottenOutros();
}

void UIManager::OnLateUpdate()
{
    m_triggerProcessed = false;
}

void UIManager::Trigger(std::string_view triggerName)
{
    // The flag is set before the lookup, so a first trigger that leads nowhere still uses up the
    // frame.
    if (std::exchange(m_triggerProcessed, true))
    {
        // A trigger fired while a screen is being entered is put off; any other latecomer is
        // dropped.
        if (m_enteringScreen) // this frame's led there
            StartRoutine(TriggerInNextFrame(std::string(triggerName)));
        return;
    }
    // Listeners may rewrite the name. The lookups and the warning below use what they leave in
    // value, not triggerName.
    TriggerValue value{std::string(triggerName)};
    OnTriggerOverride.Raise(value);

    const UIFlowNode* node = CurrentFlowNode();
    if (!node)
        return;
    const UIPopupDefinition* popup = CurrentUIPopupDefinition();
    // The lists are tried until one starts a change. A popup's trigger without a target counts as
    // not followed, so the node's and then the global ones still get their chance.
    if ((popup && FollowTrigger(popup->m_triggers, value.Trigger)) || FollowTrigger(node->m_triggers, value.Trigger) ||
        FollowTrigger(m_flowNodes->m_globalTriggers, value.Trigger))
        return;
    Brenzo::Core::Logging::Log::Warning(Brenzo::Core::LogID::CORE(),
                                        "Trigger " + value.Trigger + " fired with no effect");
}

engine::Routine UIManager::TriggerInNextFrame(std::string triggerName)
{
    // Relies on OnLateUpdate having cleared m_triggerProcessed by then; otherwise the call would
    // be refused again.
    co_await engine::EndOfFrame();
    Trigger(triggerName);
}

bool UIManager::FollowTrigger(const std::vector<UIFlowNodeTrigger>& triggers, std::string_view name)
{
    const auto trigger = std::ranges::find(triggers, name, &UIFlowNodeTrigger::m_trigger);
    if (trigger == triggers.end())
        return false;
    if (trigger->m_targetFlowNode.empty())
    {
        engine::Log::Error("Trigger with no target flow node: " + std::string(name));
        return false;
    }
    // Popups are looked up first, so a popup hides a node of the same name. True means that a
    // routine was started, not that the target was reached.
    if (const UIPopupDefinition* popup = m_flowNodes->FindPopup(trigger->m_targetFlowNode))
        StartRoutine(LaunchPopup(popup));
    else
        StartRoutine(ChangeFlowNode(trigger->m_targetFlowNode));
    return true;
}

void UIManager::OnBackButtonHit()
{
    if (!BackButtonEnabled || CloudSaveManager::IsDisplayingProfileConflictPopup() ||
        (m_inputShield && m_inputShield->IsInputShieldEnabled()))
        return;
    // The exit question has its own reference beside the popup stack, so it is closed before the
    // stack is consulted.
    if (m_exitGamePopup && m_exitGamePopup->ActiveSelf())
    {
        m_exitGamePopup->SetActive(false);
        return;
    }
    // An open popup takes the press even if none of its flags is set; the node below is not asked.
    if (const UIPopupDefinition* popup = CurrentUIPopupDefinition())
    {
        if (popup->m_backButtonExitsApp)
            ShowExitGamePopup();
        else if (popup->m_backButtonAltBehaviour)
            GetTopMostPopup()->OnBackButtonPressed();
        else if (popup->m_dismissable)
            ClosePopup(false, false);
    }
    else if (const UIFlowNode* node = CurrentFlowNode())
    {
        // A forced back button goes straight to FollowTrigger: no override event, no use of the
        // frame's one trigger, and no search of the global list.
        if (node->m_backButtonExitsApp)
            ShowExitGamePopup();
        else if (node->m_backButtonForcedToNode)
            FollowTrigger(node->m_triggers, BackButtonTriggerName);
        else if (node->m_canHitBack)
            ReturnToPreviousFlowNode();
        else if (m_currentScreen.Screen)
            m_currentScreen.Screen->OnBackButtonHit();
    }
}

UIFlowNode* UIManager::CurrentFlowNode() const
{
    return m_flowNodes ? m_currentFlowNode : nullptr;
}

std::string UIManager::CurrentFlowID() const
{
    const UIFlowNode* node = CurrentFlowNode();
    return node ? node->m_flowNodeName : "";
}

UIFlowNode* UIManager::CurrentScreenFlowNode() const
{
    // Searched by scene, so where several nodes share one this gives the first in the graph, which
    // may differ from CurrentFlowNode.
    return m_currentScreen.Screen ? GetFlowNode(m_currentScreen.SceneName) : nullptr;
}

UIFlowNode* UIManager::GetFlowNode(std::string_view sceneName) const
{
    return m_flowNodes ? m_flowNodes->FindNodeOfScene(sceneName) : nullptr;
}

UIScreen* UIManager::CurrentScreen() const
{
    return m_currentScreen.Screen.get();
}

UIScreen* UIManager::GetUIScreen(std::string_view sceneName) const
{
    const auto found = std::ranges::find(m_screens, sceneName, &UIScreenObject::SceneName);
    return found == m_screens.end() ? nullptr : found->Screen.get();
}

SceneObject* UIManager::CurrentScreenOrPopup() const
{
    if (const UIPopup* popup = GetTopMostPopup())
        return popup->GetObject();
    return m_currentScreen.Screen ? m_currentScreen.Screen->GetObject() : nullptr;
}

std::string UIManager::GetScreenOrPopupUnderCurrent() const
{
    // With three popups open this takes index 1, the one below the top. With one or none the
    // answer is the screen.
    if (m_activePopupStack.size() > 1)
        return m_activePopupStack[m_activePopupStack.size() - 2]->PopupDefinition->m_popupName;
    return m_currentScreen.Screen ? m_currentScreen.Screen->Name() : "";
}

UIManager::IntendedPhase UIManager::GetIntendedPhase() const
{
    // During a change the phase being entered wins over that of the node still current: on the way
    // from a level to the menu this already says Menus.
    std::string_view phase = m_newPhase;
    if (const UIFlowNode* node = CurrentFlowNode(); node && phase.empty())
        phase = node->m_phase;
    return phase == Constants::MenuPhaseName   ? IntendedPhase::Menus
           : phase == Constants::GamePhaseName ? IntendedPhase::Game
                                               : IntendedPhase::Unset;
}

FrameScreen* UIManager::Frame()
{
    // Looked up on first use and kept until UnloadScenes clears it, so that the next phase finds
    // its own frame.
    if (!m_frame)
        if (const UIScreen* screen = GetUIScreen(Constants::FrameSceneName))
            m_frame = screen->GetComponent<FrameScreen>();
    return m_frame.get();
}

void UIManager::RefreshFrame()
{
    // Does no lookup of its own: as long as no frame has been found, nothing is refreshed.
    if (m_frame)
        m_frame->RefreshUI();
}

void UIManager::SetUIBackgroundRender(bool render)
{
    for (const engine::Ref<engine::Camera>& camera : m_perfCullCameras)
        if (camera)
            camera->SetEnabled(render);
}
