/*
 * Turns one finger or the mouse into a stick deflection. Each update first reads the touches,
 * which may begin, move or end the hold, and then works out the deflection if a finger still holds
 * the stick. The finger's id marks the stick as active, so other touches are ignored until that
 * one ends.
 */
#include "player/input/OnscreenJoystick.h"

#include "core/application/ScreenUtils.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

using engine::Input;
using engine::Screen;
using engine::TouchPhase;
using engine::Vector2;

void OnscreenJoystick::Describe(engine::TypeBuilder<OnscreenJoystick>& type)
{
    type.Field("m_inputAreaLeft", &OnscreenJoystick::m_inputAreaLeft)
        .Field("m_inputAreaRight", &OnscreenJoystick::m_inputAreaRight)
        .Field("m_inputAreaBottom", &OnscreenJoystick::m_inputAreaBottom)
        .Field("m_inputAreaTop", &OnscreenJoystick::m_inputAreaTop)
        .Field("m_analogDistance", &OnscreenJoystick::m_analogDistance)
        .Field("m_centreDrag", &OnscreenJoystick::m_centreDrag)
        .Field("m_followsMouse", &OnscreenJoystick::m_followsMouse)
        .ExecutionOrder(-100); // whoever steers by it does so in the same frame
}

void OnscreenJoystick::OnStart()
{
    const float density = Brenzo::Core::ScreenUtils::DPI();
    // At 400 dots per inch, 0.45 inches are 180 pixels, or about 0.17 of a screen 1080 pixels
    // wide.
    m_analogSize = density * m_analogDistance / static_cast<float>(Screen::Width());
    // Deflect divides by this, so it must not be zero.
    if (m_analogSize == 0.0f)
        m_analogSize = 0.01f;
}

void OnscreenJoystick::OnUpdate()
{
    m_tapped = false;
    ReadTouches();
    if (JoystickActive())
        Deflect();
}

void OnscreenJoystick::ReadTouches()
{
    for (const engine::Touch& touch : Input::Touches())
    {
        const Vector2 position = PixelCoordToScreenFraction(touch.position.x, touch.position.y);
        if (!JoystickActive())
        {
            if (touch.phase == TouchPhase::Began && (m_followsMouse || !touch.isMouse))
                Begin(position, touch.finger);
            continue;
        }
        if (touch.finger != m_joystickFingerID)
            continue;
        // Reset also zeroes the deflection, because Deflect is skipped once no finger holds the
        // stick.
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled)
            Reset();
        else
            m_currentPosition = position;
        break;
    }
}

void OnscreenJoystick::Begin(Vector2 position, int finger)
{
    if (position.x < m_inputAreaLeft || position.x > m_inputAreaRight || position.y < m_inputAreaBottom ||
        position.y > m_inputAreaTop)
        return;
    // Both start at the finger, so the first deflection is zero wherever it lands.
    m_initialPosition = m_currentPosition = position;
    m_joystickFingerID = finger;
    m_tapped = true;
}

void OnscreenJoystick::Deflect()
{
    const Vector2 deflection = (m_currentPosition - m_initialPosition) / m_analogSize;
    const Vector2 held(std::clamp(deflection.x, -1.0f, 1.0f), std::clamp(deflection.y, -1.0f, 1.0f));
    // Pulls the middle along so that the finger is never beyond full deflection: at 1.5 sizes to
    // the right the middle moves half a size, and turning back takes effect at once.
    if (m_centreDrag)
        m_initialPosition = m_currentPosition - held * m_analogSize;
    // Taken from the deflection before clamping, so a finger that drags the middle along still
    // reports its movement: 1.5 after a held 1 gives 0.5.
    m_positionChangeLastFrame = deflection - m_currentJoystickPosition;
    m_currentJoystickPosition = held;
}

void OnscreenJoystick::Reset()
{
    m_joystickFingerID = NoFinger;
    m_currentJoystickPosition = {};
    m_positionChangeLastFrame = {};
}

Vector2 OnscreenJoystick::PixelCoordToScreenFraction(float x, float y)
{
    return {x / static_cast<float>(Screen::Width()), y / static_cast<float>(Screen::Height())};
}
