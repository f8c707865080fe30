/*
 * Polls the window each update and copies its state to the toggle, while a click on the toggle
 * goes the other way through Switch.
 */
#include "screens/menu/options/FullScreenToggle.h"

#include "engine/controls/Selectable.h"
#include "engine/device/Window.h"
#include "engine/types/TypeBuilder.h"

void FullScreenToggle::Describe(engine::TypeBuilder<FullScreenToggle>& type)
{
    type.Method("Switch", &FullScreenToggle::Switch);
}

void FullScreenToggle::OnUpdate()
{
    auto& toggle = *GetComponent<engine::Toggle>();
    // Silent, so that following the window does not call Switch in turn.
    if (toggle.IsOn() != engine::Window::IsFullScreen())
        toggle.SetIsOnSilently(engine::Window::IsFullScreen());
}

void FullScreenToggle::Switch(bool full)
{
    engine::Window::SetFullScreen(full);
}
