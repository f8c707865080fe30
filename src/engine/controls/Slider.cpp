#include "engine/controls/Slider.h"

#include "base/Math.h"
#include "engine/controls/Canvas.h"
#include "engine/maths/Numbers.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>

namespace engine
{

namespace
{

constexpr int NudgesFromEndToEnd = 10; // where it has no steps of its own

} // namespace

void Slider::Describe(TypeBuilder<Slider>& type)
{
    type.Field("minValue", &Slider::m_minValue)
        .Field("maxValue", &Slider::m_maxValue)
        .Field("value", &Slider::m_value)
        .Field("wholeNumbers", &Slider::m_wholeNumbers)
        .Field("steps", &Slider::m_steps)
        .Field("vertical", &Slider::m_vertical)
        .Field("fill", &Slider::m_fill)
        .Field("knob", &Slider::m_knob)
        .Field("onValueChanged", &Slider::m_onValueChanged)
        .Method("set_value", &Slider::SetValue);
}

void Slider::OnEnable()
{
    Selectable::OnEnable();
    m_value = Fit(m_value);
    Place();
}

void Slider::OnFieldsAnimated()
{
    Selectable::OnFieldsAnimated();
    m_value = Fit(m_value);
    Place();
}

float Slider::Fit(float value) const
{
    value = std::clamp(value, std::min(m_minValue, m_maxValue), std::max(m_minValue, m_maxValue));
    if (const auto gaps = static_cast<float>(m_steps - 1); gaps > 0.0f)
        value =
            Lerp(m_minValue, m_maxValue, base::RoundHalfEven(InverseLerp(m_minValue, m_maxValue, value) * gaps) / gaps);
    return m_wholeNumbers ? base::RoundHalfEven(value) : value;
}

void Slider::SetValue(float value)
{
    value = Fit(value);
    if (value == m_value)
        return;
    SetValueSilently(value);
    m_onValueChanged.Raise(m_value);
}

void Slider::SetValueSilently(float value)
{
    m_value = Fit(value);
    Place();
}

void Slider::SetRange(float min, float max)
{
    m_minValue = min;
    m_maxValue = max;
    SetValue(m_value);
    Place();
}

void Slider::SetSteps(int steps)
{
    m_steps = steps;
    SetValue(m_value);
}

float Slider::Share() const
{
    return InverseLerp(m_minValue, m_maxValue, m_value);
}

void Slider::Place() const
{
    const float share = Share();
    if (RectTransform* fill = m_fill.get())
        fill->SetAnchors({0, 0}, m_vertical ? Vector2(1, share) : Vector2(share, 1));
    if (RectTransform* knob = m_knob.get())
    {
        const Vector2 anchor = m_vertical ? Vector2(0.5f, share) : Vector2(share, 0.5f);
        knob->SetAnchors(anchor, anchor);
    }
}

void Slider::MoveTo(const PointerEvent& event)
{
    const RectTransform* track = m_knob ? m_knob->ParentRect() : nullptr;
    const auto point = track && IsInteractable() ? Canvas::PointIn(*track, event.position) : std::nullopt;
    if (!point)
        return;
    const engine::Rect rect = track->GetRect();
    const float share =
        m_vertical ? InverseLerp(rect.y, rect.MaxY(), point->y) : InverseLerp(rect.x, rect.MaxX(), point->x);
    SetValue(Lerp(m_minValue, m_maxValue, share));
}

bool Slider::Nudge(Vector2 direction)
{
    const float along = m_vertical ? direction.y : direction.x;
    if (along == 0.0f || !m_knob || !IsInteractable())
        return false;
    const float step = (m_maxValue - m_minValue) / static_cast<float>(m_steps > 1 ? m_steps - 1 : NudgesFromEndToEnd);
    SetValue(m_value + along * (m_wholeNumbers ? std::max(step, 1.0f) : step));
    return true;
}

void Slider::PointerDown(const PointerEvent& event)
{
    Selectable::PointerDown(event);
    MoveTo(event);
}

void Slider::Dragged(const PointerEvent& event)
{
    MoveTo(event);
}

} // namespace engine
