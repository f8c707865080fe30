/*
 * Moves the panel with the drag and then reports its new position.
 */
#include "ui/widgets/gestures/UIDragDropHandler.h"

#include "engine/types/TypeBuilder.h"

void UIDragDropHandler::Describe(engine::TypeBuilder<UIDragDropHandler>& type)
{
    type.Field("m_movementRoot", &UIDragDropHandler::m_movementRoot)
        .Method("TestFunction", &UIDragDropHandler::TestFunction);
}

void UIDragDropHandler::Dragged(const engine::PointerEvent& event)
{
    // Adds the step instead of going to the pointer, so the panel does not jump when a drag
    // begins.
    m_movementRoot->SetAnchoredPosition(m_movementRoot->AnchoredPosition() + event.delta);
    OnMovement.Raise(m_movementRoot->AnchoredPosition());
}
