/*
 * Makes one point on the screen out of stick and mouse, and from it a share of the screen. A stick
 * that is moved wins over the mouse.
 */
#include "app/road/Pointer.h"

#include "engine/device/Screen.h"
#include "engine/input/Input.h"

#include <algorithm>

using namespace engine;

namespace road
{

Vector2 Pointer()
{
    // With a width of 1920, a stick at 0.5 gives 960 * 1.5 = 1440, which PointerFromMiddle turns
    // back into 0.5.
    const Vector2 middle = Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) / 2.0f;
    const Vector2 stick(Input::AxisRaw("LookAside"), Input::AxisRaw("LookUp"));
    if (stick != Vector2())
        return {middle.x * (1.0f + stick.x), middle.y * (1.0f + stick.y)};
    // Until it first moves, the mouse is reported in the corner.
    const Vector2 mouse = Input::MousePosition();
    return mouse == Vector2() ? middle : mouse;
}

Vector2 PointerFromMiddle()
{
    const Vector2 pixel = Pointer();
    return {std::clamp(2.0f * pixel.x / static_cast<float>(Screen::Width()) - 1.0f, -1.0f, 1.0f),
            std::clamp(2.0f * pixel.y / static_cast<float>(Screen::Height()) - 1.0f, -1.0f, 1.0f)};
}

} // namespace road
