/*
 * Lets animators steer the interface: entering or leaving a state ends an outro, closes a popup,
 * hides the loading screen, covers the tab bar or switches the hub. The calls go through UI(),
 * which can be null, so each behaviour checks it first.
 */
#include "ui/transitions/TransitionBehaviours.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "ui/UIManager.h"
#include "ui/UIPopup.h"
#include "ui/loading/LoadingBarContext.h"
#include "ui/tabbar/FrameScreen.h"

using engine::Animator;
using engine::AnimatorState;

namespace
{

/// None while the game starts.
UIManager* UI()
{
    const auto game = GameContext::Instance();
    return game ? game->UIManager.get() : nullptr;
}

// Does nothing while there is no UIManager or no tab bar.
void CoverFrame(bool covered)
{
    if (UIManager* ui = UI())
        if (FrameScreen* frame = ui->Frame())
            frame->SetCoveredState(covered);
}

} // namespace

void OutroAnimFinishedBehaviour::OnStateEnter(Animator& animator, const AnimatorState&)
{
    if (UIManager* ui = UI())
        ui->OnOutroAnimFinished(animator);
}

void ClosePopupBehaviour::OnStateEnter(Animator& animator, const AnimatorState&)
{
    UIManager* ui = UI();
    // ClosePopup takes no popup as argument, so a popup that isn't the current one must not call
    // it, or another would close in its place. It deactivates its own object instead, as happens
    // without a UIManager. An object without a UIPopup component may always ask for the close.
    if (ui && (!animator.GetComponent<UIPopup>() || ui->CurrentScreenOrPopup() == animator.GetObject()))
        ui->ClosePopup(false, false);
    else
        animator.GetObject()->SetActive(false);
}

void HideLoadingScreenBehaviour::OnStateExit(Animator&, const AnimatorState&)
{
    if (UIManager* ui = UI())
    {
        GameContext::Instance()->LoadingBarContext->ShowLoadingBar(false);
        ui->EnableLoadingScreen(false, false, false);
    }
}

void ChangeFrameCoverState::Describe(engine::TypeBuilder<ChangeFrameCoverState>& type)
{
    type.Field("StateIn", &ChangeFrameCoverState::StateIn).Field("StateOut", &ChangeFrameCoverState::StateOut);
}

void ChangeFrameCoverState::OnStateEnter(Animator&, const AnimatorState&)
{
    CoverFrame(StateIn);
}

void ChangeFrameCoverState::OnStateExit(Animator&, const AnimatorState&)
{
    CoverFrame(StateOut);
}

void HubToggleBehaviour::Describe(engine::TypeBuilder<HubToggleBehaviour>& type)
{
    type.Field("m_playerHub", &HubToggleBehaviour::m_playerHub)
        .Field("m_stateOnEntry", &HubToggleBehaviour::m_stateOnEntry)
        .Field("m_stateOnExit", &HubToggleBehaviour::m_stateOnExit);
}

void HubToggleBehaviour::OnStateEnter(Animator&, const AnimatorState&)
{
    ToggleHub(m_stateOnEntry);
}

void HubToggleBehaviour::OnStateExit(Animator&, const AnimatorState&)
{
    ToggleHub(m_stateOnExit);
}

void HubToggleBehaviour::ToggleHub(ToggleAction action)
{
    if (action == ToggleAction::None)
        return;
    const UIManager* ui = UI();
    // An empty reference is filled from the hub screen at first use and kept for later calls.
    if (!m_playerHub && ui && ui->PlayerHub())
        m_playerHub = ui->PlayerHub()->GetObject();
    // While another screen is current, the hub is switched neither on nor off. Without a UIManager
    // this is false, and a hub set beforehand is still switched.
    const bool isElsewhere = ui && ui->PlayerHub() != ui->CurrentScreen(); // and must not come up there
    if (m_playerHub && !isElsewhere)
        m_playerHub->SetActive(action == ToggleAction::On);
}
