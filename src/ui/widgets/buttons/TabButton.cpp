#include "ui/widgets/buttons/TabButton.h"

#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"

void TabButton::Describe(engine::TypeBuilder<TabButton>& type)
{
    type.Field("m_animator", &TabButton::m_animator)
        .Field("m_notificaiton", &TabButton::m_notificaiton)
        .Method("Press", &TabButton::Press)
        .Method("Held", &TabButton::Held);
}

void TabButton::OnEnable()
{
    ShowPressed(m_pressed);
}

void TabButton::Press(bool press)
{
    if (press == m_pressed)
        return;
    if (GetObject()->ActiveInHierarchy())
        StartRoutine(ChangePressAnimation(press));
    m_pressed = press;
}

/// A frame later: a tab that has just been switched on still shows its old look until then.
engine::Routine TabButton::ChangePressAnimation(bool press)
{
    co_await engine::NextFrame();
    ShowPressed(press);
}

void TabButton::ShowPressed(bool pressed) const
{
    if (!m_animator)
        return;
    m_animator->ResetTrigger(pressed ? "Normal" : "Pressed"); // one that has just been set may still wait
    m_animator->SetTrigger(pressed ? "Pressed" : "Normal");
}

void TabButton::Held(bool held)
{
    if (!m_pressed && !IsLocked() && m_animator)
        m_animator->SetTrigger(held ? "HeldStart" : "HeldEnd");
}

void TabButton::SetNotificationState(bool active)
{
    if (m_notificaiton)
        m_notificaiton->SetActive(active);
}
