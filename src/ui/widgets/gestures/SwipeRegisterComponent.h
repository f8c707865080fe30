#pragma once

#include "engine/events/Event.h"
#include "ui/widgets/gestures/PointerEventTrigger.h"

/// Turns each drag over a control into one step to a side.
class SwipeRegisterComponent : public PointerEventTrigger,
                               public engine::BeginDragHandler,
                               public engine::DragHandler,
                               public engine::EndDragHandler
{
    ENGINE_TYPE_PLAIN(SwipeRegisterComponent, PointerEventTrigger)

public:
    engine::Event<int> OnSwiped; // 1 towards the right, −1 towards the left

    void DragBegan(const engine::PointerEvent& event) override { m_pointer = event.position; }
    void Dragged(const engine::PointerEvent&) override {}
    void DragEnded(const engine::PointerEvent& event) override
    {
        OnSwiped.Raise(event.position.x >= m_pointer.x ? 1 : -1);
    }

private:
    engine::Vector2 m_pointer; // where the drag began
};
