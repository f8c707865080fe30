#pragma once

#include "engine/controls/Pointer.h"
#include "engine/events/Binding.h"
#include "engine/objects/Component.h"

/// Tells a tap from a hold. What lies between the two is neither.
class HoldableButton : public engine::Component, public engine::PointerDownHandler, public engine::PointerUpHandler
{
    ENGINE_TYPE(HoldableButton, engine::Component)

public:
    engine::BindingList& OnTapped() { return m_onTapped; }
    engine::BindingList& OnHeld() { return m_onHeld; }
    float HeldTime() const; // real seconds since it was pressed

    void PointerDown(const engine::PointerEvent& event) override;
    void PointerUp(const engine::PointerEvent& event) override;

protected:
    void OnEnable() override { m_heldTimer = NotPressed; }
    void OnUpdate() override;

private:
    static constexpr double NotPressed = -1.0;

    float m_holdTime = 0.5f;      // seconds
    float m_maxTapLength = 0.15f; // seconds
    double m_heldTimer = NotPressed;
    engine::BindingList m_onTapped;
    engine::BindingList m_onHeld;
};
