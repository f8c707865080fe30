/*
 * Passes each of five pointer events on to a list of its own, without state or conditions. The
 * event itself is dropped, so the calls learn that something happened but not where.
 */
#pragma once

#include "engine/controls/Pointer.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// Lets content answer to fingers on any control: each event has a list of calls.
class PointerEventTrigger : public engine::Component,
                            public engine::PointerEnterHandler,
                            public engine::PointerExitHandler,
                            public engine::PointerDownHandler,
                            public engine::PointerUpHandler,
                            public engine::PointerClickHandler
{
    ENGINE_TYPE(PointerEventTrigger, engine::Component)

public:
    void PointerEntered(const engine::PointerEvent&) override { m_onPointerEnter.Raise(); }
    void PointerExited(const engine::PointerEvent&) override { m_onPointerExit.Raise(); }
    void PointerDown(const engine::PointerEvent&) override { m_onPointerDown.Raise(); }
    void PointerUp(const engine::PointerEvent&) override { m_onPointerUp.Raise(); }
    // A tap can raise this besides the down and up lists, so a call put into several of them may
    // run more than once for one tap.
    void PointerClicked(const engine::PointerEvent&) override { m_onPointerClick.Raise(); }

private:
    engine::BindingList m_onPointerEnter;
    engine::BindingList m_onPointerExit;
    engine::BindingList m_onPointerDown;
    engine::BindingList m_onPointerUp;
    engine::BindingList m_onPointerClick;
};
