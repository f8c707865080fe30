/*
 * Keeps the button's state in step with its animator and decides what counts as a click.
 * RefreshState runs on creation, enabling, disabling and every update, and picks Normal or
 * Disabled by whether the button can be used. OnPressedStart and OnPressedEnd set Pressed and
 * Normal directly. Both ways end in SetState, which remembers the state and writes it to the
 * animator. Clicks follow the base button or, in click trigger mode, are judged when the finger
 * lifts.
 */
#include "ui/widgets/buttons/BrenzoButton.h"

#include "core/application/ScreenUtils.h"
#include "engine/animation/Animator.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "utils/scene/AnimatorExtensions.h"

using engine::PointerEvent;

void BrenzoButton::Describe(engine::TypeBuilder<BrenzoButton>& type)
{
    type.Field("m_animator", &BrenzoButton::m_animator)
        .Field("m_clickTriggerMode", &BrenzoButton::m_clickTriggerMode)
        .Field("m_DPIThreshold", &BrenzoButton::m_DPIThreshold)
        .Field("m_hoverObject", &BrenzoButton::m_hoverObject)
        .Method("OnPressedStart", &BrenzoButton::OnPressedStart)
        .Method("OnPressedEnd", &BrenzoButton::OnPressedEnd);
}

void BrenzoButton::OnCreate()
{
    ShowHover(false);
    // Has to come before RefreshState, which does nothing while this flag is false.
    m_animatorHasStateParam = ExtensionMethods::HasParameter(m_animator.get(), StateParameter);
    RefreshState();
}

void BrenzoButton::OnEnable()
{
    Button::OnEnable();
    RefreshState();
}

void BrenzoButton::OnDisable()
{
    Button::OnDisable();
    ShowHover(false);
    RefreshState();
}

void BrenzoButton::SetAnimator(engine::Animator* animator)
{
    m_animator = animator;
}

void BrenzoButton::OnPressedStart()
{
    if (ActiveAndEnabled() && IsInteractable())
        SetState(State::Pressed, false);
}

void BrenzoButton::OnPressedEnd()
{
    if (ActiveAndEnabled() && IsInteractable())
        SetState(State::Normal, false);
}

void BrenzoButton::SetState(State state, bool onlyIfNew)
{
    // Stored before the early return, so that a state set on an inactive object is still known to
    // the next RefreshState.
    m_state = state;
    if (!m_animatorHasStateParam || !m_animator || !GetObject()->ActiveInHierarchy())
        return;
    const auto value = static_cast<int>(state);
    if (!onlyIfNew || m_animator->GetInt(StateParameter) != value)
        m_animator->SetInt(StateParameter, value);
}

void BrenzoButton::RefreshState()
{
    // Pressed is left alone, or the refresh of the next update would overwrite it at once.
    if (m_animatorHasStateParam && m_state != State::Pressed)
        SetState(ActiveAndEnabled() && IsInteractable() ? State::Normal : State::Disabled, true);
}

void BrenzoButton::ShowHover(bool hovered) const
{
    if (m_hoverObject)
        m_hoverObject->SetActive(hovered);
}

void BrenzoButton::PointerEntered(const PointerEvent& event)
{
    Button::PointerEntered(event);
    if (GameContext::IsAndroidPC())
        ShowHover(true);
}

void BrenzoButton::PointerExited(const PointerEvent& event)
{
    Button::PointerExited(event);
    if (GameContext::IsAndroidPC())
        ShowHover(false);
}

void BrenzoButton::PointerDown(const PointerEvent& event)
{
    Button::PointerDown(event);
    m_mouseDownPos = event.position;
}

void BrenzoButton::PointerUp(const PointerEvent& event)
{
    Button::PointerUp(event);
    // Pixels divided by dots per inch give inches. With the default of 2 at 160 DPI, a finger that
    // moved 300 pixels (1.875 inches) clicks, and one that moved 320 does not.
    if (m_clickTriggerMode &&
        Distance(event.position, m_mouseDownPos) / Brenzo::Core::ScreenUtils::DPI() < m_DPIThreshold)
        Submitted();
}

void BrenzoButton::PointerClicked(const PointerEvent& event)
{
    if (!m_clickTriggerMode) // else lifting the finger was the click already
        Button::PointerClicked(event);
}
