#include "player/input/TouchControls.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/input/Input.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

void TouchControls::Describe(engine::TypeBuilder<TouchControls>& type)
{
    type.Field("m_canvas", &TouchControls::m_canvas);
}

void TouchControls::OnEnable()
{
    FollowHands();
    m_opacity = m_inUse ? 1.0f : 0.0f;
}

void TouchControls::OnUpdate()
{
    constexpr float fadeSeconds = 0.2f;
    FollowHands();
    m_opacity = engine::MoveTowards(m_opacity, m_inUse ? 1.0f : 0.0f, engine::Time::UnscaledDelta() / fadeSeconds);
}

void TouchControls::FollowHands()
{
    constexpr float patienceSeconds = 5.0f; // no flicker for one hand on the keys and one on the mouse
    const engine::InputDevice device = engine::Input::LastDevice();
    const float now = engine::Time::UnscaledGame();
    if (device == engine::InputDevice::Touch || IsMouseOnControls())
    {
        m_inUse = true;
        m_lastUse = now;
    }
    else if (device != engine::InputDevice::Mouse && now > m_lastUse + patienceSeconds)
        m_inUse = false;
}

/// A click in a menu says nothing about how somebody runs. The stick takes what falls on no graphic at all.
bool TouchControls::IsMouseOnControls() const
{
    if (!engine::Input::MouseButton(0) || !engine::CanvasGroup::Above(*m_canvas).interactable)
        return false;
    const std::vector<engine::Graphic*> under = engine::EventSystem::GraphicsAt(engine::Input::MousePosition());
    return under.empty() || under.front()->GetCanvas() == engine::Canvas::Of(*m_canvas);
}
