/*
 * Decides each frame whether the cursor shows: while a menu is open, while the mouse is the last
 * device used, or shortly after the mouse has moved.
 */
#include "ui/hud/RunCursor.h"

#include "engine/device/Window.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <utility>

void RunCursor::Describe(engine::TypeBuilder<RunCursor>& type)
{
    type.Field("m_menus", &RunCursor::m_menus);
}

void RunCursor::OnEnable()
{
    // Taken afresh, so that movement while this was disabled does not count as a move.
    m_mousePosition = engine::Input::MousePosition();
}

void RunCursor::OnUpdate()
{
    constexpr float lingerSeconds = 1.5f;
    const float now = engine::Time::UnscaledGame();
    const engine::InputDevice device = engine::Input::LastDevice();
    const engine::Vector2 position = engine::Input::MousePosition();
    // A move at time 10 keeps the cursor until 11.5; a further move pushes that on.
    if (Distance(std::exchange(m_mousePosition, position), position) > 0.0f)
        m_shownUntil = now + lingerSeconds;
    const bool inMenu = std::ranges::any_of(m_menus, [](const auto& menu) { return menu->ActiveSelf(); });
    engine::Window::SetShowsCursor(inMenu || device == engine::InputDevice::Mouse || now < m_shownUntil);
}

void RunCursor::OnDisable()
{
    // With no more updates, a hidden cursor would otherwise stay hidden.
    engine::Window::SetShowsCursor(true);
}
