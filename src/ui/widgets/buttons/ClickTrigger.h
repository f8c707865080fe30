#pragma once

#include "engine/controls/Selectable.h"

/// A tap that survives an unsteady finger, and shows no press.
class ClickTrigger : public engine::Selectable, public engine::SubmitHandler
{
    ENGINE_TYPE(ClickTrigger, engine::Selectable)

public:
    engine::BindingList& OnClick() { return m_onClick; }

    void PointerDown(const engine::PointerEvent& event) override { m_mouseDownPos = event.position; }
    void PointerUp(const engine::PointerEvent& event) override;
    void Submitted() override { m_onClick.Raise(); }

private:
    float m_DPIThreshold = 2.0f; // inches that the finger may travel
    engine::BindingList m_onClick;
    engine::Vector2 m_mouseDownPos;
};
