#pragma once

#include "engine/events/Event.h"
#include "ui/UIScreen.h"

#include <string>

class LocaliseText;

/// Lies over the whole screen and keeps touches from what is below while the interface changes, and carries what the
/// tutorial points with.
class InputShieldScreen : public UIScreen
{
    ENGINE_TYPE(InputShieldScreen, UIScreen)

public:
    /// While the shield is locked, nothing happens.
    void EnableInputShield(bool enable, bool lockShield);
    bool IsInputShieldEnabled() const;
    bool IsInputShieldLocked() const { return m_shieldLocked; }
    void SetLockOnInputShield(bool locked) { m_shieldLocked = locked; }

    /// Sets a flag of the tutorial's animator. Taking one back hides all that the tutorial shows.
    void EnableNUFUI(const std::string& animatorFlag, bool enable);
    /// The panel tagged "NUF/Info/" and the postfix.
    void EnableNUFInstructions(const std::string& instructionsPostfix, bool enable);
    void EnableFullScreenButton(bool enable);
    engine::SceneObject* NufTapToContinueObj() const { return m_nufTapToContinueObj.get(); }
    /// How many stars the tutorial counts.
    LocaliseText* LadderStarsText() const { return m_ladderStarsText.get(); }

    engine::Event<> OnFullScreenButtonClick;

protected:
    void OnCreate() override;

private:
    void FullScreenButtonClicked() { OnFullScreenButtonClick.Raise(); }
    void HideTutorial();

    engine::Ref<engine::SceneObject> m_inputShield;
    engine::Ref<engine::SceneObject> m_nufDarkenator;
    engine::Ref<engine::SceneObject> m_nufHolesParent;
    engine::Ref<engine::SceneObject> m_nufFingersParent;
    engine::Ref<engine::SceneObject> m_nufInstructionsParent;
    engine::Ref<engine::SceneObject> m_nufTapToContinueObj;
    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_fullScreenButton;
    engine::Ref<LocaliseText> m_ladderStarsText;
    bool m_shieldLocked = false;
};
