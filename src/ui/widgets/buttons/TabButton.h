#pragma once

#include "engine/controls/Selectable.h"
#include "engine/objects/Component.h"

namespace engine
{
class Animator;
}

/// One of several tabs: it stays pressed while its page is shown, and may carry a badge.
class TabButton : public engine::Component
{
    ENGINE_TYPE(TabButton, engine::Component)

public:
    void Press(bool press);
    bool IsPressed() const { return m_pressed; }
    /// While a finger rests on it.
    void Held(bool held);
    bool IsLocked() const { return !m_button->Enabled(); }
    void SetLocked(bool locked) { m_button->SetEnabled(!locked); }
    void SetNotificationState(bool active);

protected:
    void OnCreate() override { m_button = GetComponent<engine::Button>(); }
    void OnEnable() override;

private:
    engine::Routine ChangePressAnimation(bool press);
    void ShowPressed(bool pressed) const;

    engine::Ref<engine::Animator> m_animator;
    engine::Ref<engine::SceneObject> m_notificaiton;
    engine::Ref<engine::Button> m_button;
    bool m_pressed = false;
};
