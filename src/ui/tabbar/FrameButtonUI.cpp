/*
 * Runs one tab of the tab bar: which of its two nodes is shown, whether it can be pressed, and the
 * way to its section. Two things can block it, the tutorial's lock and the player being already
 * where it leads. Both are remembered, because refreshes and the tutorial come at different times
 * and each has to respect the other's last word.
 */
#include "ui/tabbar/FrameButtonUI.h"

#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "platform/MultiProfileManager.h"
#include "ui/OnScreen.h"
#include "ui/ScreenNames.h"
#include "ui/UIManager.h"
#include "ui/tabbar/FrameScreen.h"

void FrameButtonUI::Describe(engine::TypeBuilder<FrameButtonUI>& type)
{
    type.Field("m_frameScreen", &FrameButtonUI::m_frameScreen)
        .Field("m_buttonType", &FrameButtonUI::m_buttonType)
        .Field("m_interactableWhenNUFLocked", &FrameButtonUI::m_interactableWhenNUFLocked)
        .Field("m_activeNode", &FrameButtonUI::m_activeNode)
        .Field("m_inactiveNode", &FrameButtonUI::m_inactiveNode)
        .Field("m_animator", &FrameButtonUI::m_animator)
        .Field("m_button", &FrameButtonUI::m_button)
        .Field("m_NUFLockedItems", &FrameButtonUI::m_NUFLockedItems)
        .Field("m_NUFUnlockedItems", &FrameButtonUI::m_NUFUnlockedItems)
        .Field("m_nufStepToUnlock", &FrameButtonUI::m_nufStepToUnlock)
        .Field("m_stageToUnlock", &FrameButtonUI::m_stageToUnlock)
        .Method("ButtonOnClick", &FrameButtonUI::ButtonOnClick)
        .Method("PointerDown", &FrameButtonUI::PointerDown)
        .Method("PointerUp", &FrameButtonUI::PointerUp);
}

void FrameButtonUI::GetFrameReference()
{
    // A frame that is set already is kept. Otherwise it stays null until there is an interface.
    if (const auto game = GameContext::Instance(); !m_frameScreen && game && game->UIManager)
        m_frameScreen = game->UIManager->Frame();
}

void FrameButtonUI::RefreshUI(FrameButton currentTab, bool runTabOut)
{
    // A tab without an active node is left out entirely, its interactable state included.
    if (!m_activeNode)
        return;
    m_activeNode->SetActive(currentTab == m_buttonType);
    m_inactiveNode->SetActive(currentTab != m_buttonType);
    RefreshInteractable(runTabOut);
}

void FrameButtonUI::RefreshInteractable(bool runTabOut)
{
    // Only the armoury can be at its top level; for other tabs this is false.
    m_isInTopLevelOfTab =
        m_buttonType == FrameButton::Armoury && Utils::IsOnTop(Constants::ArmoryWeaponSelectScreenName);
    // With the weapon list on top, the armoury tab is dead if runTabOut is false and alive if it
    // is true. The tutorial's lock blocks it in both cases, unless the tab is exempt.
    m_button->SetInteractable((runTabOut || !m_isInTopLevelOfTab) && (!m_disabledByNUF || m_interactableWhenNUFLocked));
}

void FrameButtonUI::SetInteractableNUF(bool interactable, bool updateDisabledState)
{
    m_disabledByNUF = !interactable;
    // Uses the place found at the last refresh and does not look at the screen again.
    m_button->SetInteractable(!m_isInTopLevelOfTab && (interactable || m_interactableWhenNUFLocked));
    // Exempt tabs get no trigger, since they never look disabled, but their items always follow
    // the lock. For the others, a missing animator or updateDisabledState being false also leaves
    // the items as they were.
    if (!m_interactableWhenNUFLocked)
    {
        if (!m_animator || !updateDisabledState)
            return;
        m_animator->SetTrigger(interactable ? engine::NameHash("Normal") : engine::NameHash("Disabled"));
    }
    for (const auto& item : m_NUFLockedItems)
        if (item)
            item->SetActive(!interactable);
    for (const auto& item : m_NUFUnlockedItems)
        if (item)
            item->SetActive(interactable);
}

void FrameButtonUI::ButtonOnClick()
{
    if (!IsInteractable() || MultiProfileManager::CorvaneOverlayOpen)
        return;
    // Tried again, as there may have been no frame when the tab was created.
    GetFrameReference();
    m_frameScreen->GotoTab(m_buttonType);
    // After the change of tab, so that the bar shows the new one.
    GameContext::Instance()->UIManager->RefreshFrame();
}

void FrameButtonUI::PointerDown()
{
    if (IsInteractable())
        m_press.Down(m_animator.get());
}

void FrameButtonUI::PointerUp()
{
    if (IsInteractable())
        m_press.Up(m_animator.get());
}
