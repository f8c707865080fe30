/*
 * Handles the tab that leads to the player hub: it shows one of two nodes, depending on whether
 * the hub is on top, and sends presses to the frame screen.
 */
#include "ui/tabbar/FrameRunButtonUI.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/tabbar/FrameScreen.h"

void FrameRunButtonUI::Describe(engine::TypeBuilder<FrameRunButtonUI>& type)
{
    // Both registered method names lead to GoToHub, so a button wired to ToggleRunTabOut opens the
    // hub as well.
    type.Field("m_activeNode", &FrameRunButtonUI::m_activeNode)
        .Field("m_inactiveNode", &FrameRunButtonUI::m_inactiveNode)
        .Field("m_animator", &FrameRunButtonUI::m_animator)
        .Field("m_frameAnimator", &FrameRunButtonUI::m_frameAnimator)
        .Field("m_frameScreen", &FrameRunButtonUI::m_frameScreen)
        .Field("m_runTabIsOut", &FrameRunButtonUI::m_runTabIsOut)
        .Method("GoToHub", &FrameRunButtonUI::GoToHub)
        .Method("ToggleRunTabOut", &FrameRunButtonUI::GoToHub);
}

void FrameRunButtonUI::RefreshUI()
{
    // Asked anew at each refresh; nothing is remembered between them.
    const bool isOnHub = Utils::IsOnTop(Constants::PlayerHubScreenName);
    m_activeNode->SetActive(isOnHub);
    m_inactiveNode->SetActive(!isOnHub);
}

void FrameRunButtonUI::GoToHub()
{
    m_frameScreen->GotoTab(FrameButton::PlayerHub);
}
