#pragma once

#include "base/Enum.h"
#include "engine/controls/RectTransform.h"
#include "engine/controls/Selectable.h"

namespace engine
{

/// A value along a bar, dragged by a knob. Without a knob it only shows.
class Slider : public Selectable, public DragHandler, public RectListener
{
    ENGINE_TYPE(Slider, Selectable)

public:
    float Value() const { return m_value; }
    /// Held within its range; listeners hear only of a different value.
    void SetValue(float value);
    void SetValueSilently(float value);
    float MaxValue() const { return m_maxValue; }
    void SetRange(float min, float max);
    /// So many even places for the knob; 0: anywhere.
    void SetSteps(int steps);
    float Share() const;
    RectTransform* Fill() const { return m_fill.get(); }
    BindingList& OnValueChanged() { return m_onValueChanged; }

    bool Nudge(Vector2 direction) override;
    void PointerDown(const PointerEvent& event) override;
    void Dragged(const PointerEvent& event) override;
    void RectResized() override { Place(); }
    void OnFieldsAnimated() override;

protected:
    void OnEnable() override;

private:
    void Place() const;
    void MoveTo(const PointerEvent& event);
    float Fit(float value) const;

    float m_value = 0.0f;
    float m_minValue = 0.0f;
    float m_maxValue = 1.0f;
    bool m_wholeNumbers = false;
    int m_steps = 0;
    bool m_vertical = false;
    Ref<RectTransform> m_fill; // grows with the value
    Ref<RectTransform> m_knob; // travels along its parent
    BindingList m_onValueChanged;
};

} // namespace engine
