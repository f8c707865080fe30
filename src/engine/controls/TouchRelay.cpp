/*
 * Settles which object a touch ends up on: the relay that receives it, if there is one, names the
 * control at that position.
 */
#include "engine/controls/TouchRelay.h"

#include "engine/controls/EventSystem.h"
#include "engine/device/Screen.h"
#include "engine/maths/Geometry.h"

namespace engine
{

SceneObject* TouchRelay::Follow(SceneObject* touched, Vector2 screenPosition)
{
    const SceneObject* relay = EventSystem::ReceiverOf<TouchRelay>(touched);
    const Rect screen{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    // A position off the screen never reaches the relay.
    if (!relay || !screen.Contains(screenPosition))
        return touched;
    SceneObject* control = relay->GetComponent<TouchRelay>()->RelayedTo(screenPosition);
    return control ? control : touched;
}

} // namespace engine
