/*
 * Declares a tab whose type, nodes and exemption from the tutorial's lock come from the scene,
 * while its two blocking states live only at run time. Callers refresh it when the screen changes
 * and lock it through SetInteractableNUF.
 */
#pragma once

#include "engine/controls/Selectable.h"
#include "tutorial/NUFStep.h"
#include "ui/tabbar/FrameButton.h"
#include "ui/widgets/buttons/PressAnimation.h"

#include <vector>

class FrameScreen;

/// One tab of the tab bar.
class FrameButtonUI : public engine::Component
{
    ENGINE_TYPE(FrameButtonUI, engine::Component)

public:
    FrameButton ButtonType() const { return m_buttonType; }
    engine::Animator* Animator() const { return m_animator.get(); }
    // Asks the button itself, so it gives the outcome of both blocks together.
    bool IsInteractable() const { return m_button->Interactable(); }
    bool DisabledByNuf() const { return m_disabledByNUF; }

    // Leaves the active and inactive nodes alone. Being at the top level does not block the tab
    // here; only the tutorial's lock does.
    void RefreshUI() { RefreshInteractable(true); }
    void RefreshUI(FrameButton currentTab, bool runTabOut);
    /// The tutorial locks and frees it.
    void SetInteractableNUF(bool interactable, bool updateDisabledState);
    void GetFrameReference();

    void ButtonOnClick();
    void PointerDown();
    void PointerUp();

protected:
    void OnCreate() override { GetFrameReference(); }

private:
    void RefreshInteractable(bool runTabOut);

    engine::Ref<FrameScreen> m_frameScreen;
    FrameButton m_buttonType = FrameButton::Story;
    // Keeps the tab pressable while the tutorial locks the others.
    bool m_interactableWhenNUFLocked = false;
    engine::Ref<engine::SceneObject> m_activeNode; // shown while it is the current tab
    engine::Ref<engine::SceneObject> m_inactiveNode;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::Button> m_button;
    // Shown while the tutorial locks the tab; those below are shown while it does not.
    std::vector<engine::Ref<engine::SceneObject>> m_NUFLockedItems;
    std::vector<engine::Ref<engine::SceneObject>> m_NUFUnlockedItems;
    NUFStep m_nufStepToUnlock = NUFStep::PlayFirstStage;
    int m_stageToUnlock = -1;

    // Written by each refresh and reused when the tutorial's lock changes.
    bool m_isInTopLevelOfTab = false; // the player is where it would lead
    bool m_disabledByNUF = false;
    PressAnimation m_press;
};
