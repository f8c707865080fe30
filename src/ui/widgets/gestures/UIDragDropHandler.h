#pragma once

#include "engine/controls/Pointer.h"
#include "engine/controls/RectTransform.h"
#include "engine/events/Event.h"

/// Lets the player drag a panel about.
class UIDragDropHandler : public engine::Component, public engine::DragHandler
{
    ENGINE_TYPE(UIDragDropHandler, engine::Component)

public:
    engine::Event<engine::Vector2> OnMovement; // the new anchored position

    void Dragged(const engine::PointerEvent& event) override;
    void TestFunction([[maybe_unused]] std::string text) {}

private:
    engine::Ref<engine::RectTransform> m_movementRoot;
};
