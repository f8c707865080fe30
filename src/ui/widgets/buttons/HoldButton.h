#pragma once

#include "engine/controls/Selectable.h"

/// A control that matters for as long as a finger holds it. Each finger presses it; the last to leave lets go.
class HoldButton : public engine::Selectable
{
    ENGINE_TYPE(HoldButton, engine::Selectable)

public:
    void PointerDown(const engine::PointerEvent& event) override;
    void PointerUp(const engine::PointerEvent& event) override;

protected:
    /// Lets go: nobody would hear the finger leave.
    void OnDisable() override;

private:
    engine::BindingList m_onPress;
    engine::BindingList m_onRelease;
    int m_fingers = 0; // that hold it
};
