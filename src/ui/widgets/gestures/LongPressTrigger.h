/*
 * Schedules a call when a finger goes down and cancels it if the finger lifts or leaves, or the
 * component is disabled, before the time is up.
 */
#pragma once

#include "engine/controls/Pointer.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// Answers to a finger that rests on its control.
class LongPressTrigger : public engine::Component,
                         public engine::PointerDownHandler,
                         public engine::PointerUpHandler,
                         public engine::PointerExitHandler
{
    ENGINE_TYPE(LongPressTrigger, engine::Component)

public:
    // With the default of 0.5 seconds, a finger lifted after 0.3 cancels the call and nothing is
    // raised.
    void PointerDown(const engine::PointerEvent&) override { CallLater(&LongPressTrigger::Held, m_seconds); }
    void PointerUp(const engine::PointerEvent&) override { CancelCalls(); }
    void PointerExited(const engine::PointerEvent&) override { CancelCalls(); }

protected:
    void OnDisable() override { CancelCalls(); }

private:
    void Held() { m_onHeld.Raise(); }

    float m_seconds = 0.5f;
    engine::BindingList m_onHeld;
};
