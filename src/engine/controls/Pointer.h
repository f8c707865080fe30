#pragma once

#include "engine/maths/Vector.h"
#include "engine/objects/SceneObject.h"

namespace engine
{

/// What one finger or the mouse does to a control.
struct PointerEvent
{
    int finger = 0;
    Vector2 position;      // pixels of the screen
    Vector2 pressPosition; // where it went down
    Vector2 delta;         // since the last frame
    float scroll = 0.0f;   // lines
    bool dragging = false;
    Ref<SceneObject> target;  // what it is over
    Ref<SceneObject> pressed; // what it went down on
};

// What a component may answer to. An event goes to the nearest object at or above the one that was touched whose
// components want it.

class PointerEnterHandler
{
public:
    virtual ~PointerEnterHandler() = default;
    virtual void PointerEntered(const PointerEvent& event) = 0;
};
class PointerExitHandler
{
public:
    virtual ~PointerExitHandler() = default;
    virtual void PointerExited(const PointerEvent& event) = 0;
};
class PointerDownHandler
{
public:
    virtual ~PointerDownHandler() = default;
    virtual void PointerDown(const PointerEvent& event) = 0;
};
class PointerUpHandler
{
public:
    virtual ~PointerUpHandler() = default;
    virtual void PointerUp(const PointerEvent& event) = 0;
};
/// Down and up on the same control, with no drag between.
class PointerClickHandler
{
public:
    virtual ~PointerClickHandler() = default;
    virtual void PointerClicked(const PointerEvent& event) = 0;
};
class BeginDragHandler
{
public:
    virtual ~BeginDragHandler() = default;
    virtual void DragBegan(const PointerEvent& event) = 0;
};
class DragHandler
{
public:
    virtual ~DragHandler() = default;
    virtual void Dragged(const PointerEvent& event) = 0;
};
class EndDragHandler
{
public:
    virtual ~EndDragHandler() = default;
    virtual void DragEnded(const PointerEvent& event) = 0;
};
class ScrollHandler
{
public:
    virtual ~ScrollHandler() = default;
    virtual void Scrolled(const PointerEvent& event) = 0;
};
/// Pressed by key or gamepad while selected.
class SubmitHandler
{
public:
    virtual ~SubmitHandler() = default;
    virtual void Submitted() = 0;
};
class SelectHandler
{
public:
    virtual ~SelectHandler() = default;
    virtual void Selected() = 0;
    virtual void Deselected() = 0;
    /// Whether keys are for this control alone now, as while a text is written.
    virtual bool KeepsKeys() const { return false; }
};

} // namespace engine
