/*
 * Shifts the content's anchored position so that another part of it shows in the viewport.
 * RoomToMove measures the way to both ends, and positions, overshoot and limits are derived from
 * it afresh. Drags and the wheel move the content as events arrive; Reveal and Step merely set
 * m_glideLeft, which OnLateUpdate uses up over the frames. TellIfMoved comes last there, because
 * it stores the position that the next frame's speed is measured from.
 */
#include "engine/controls/ScrollView.h"

#include "base/Math.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Slider.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

constexpr float SlowestGlide = 1.0f;  // units per second; what is slower rests
constexpr float RevealMargin = 32.0f; // units beyond a revealed control
constexpr float StepShare = 0.25f;    // of the view
constexpr float GlideRate = 18.0f;    // per second: what is left of a way shrinks so fast

/// Beyond an end the content follows ever less.
float Rubber(float beyond, float viewLength)
{
    // 100 beyond the end of a view 400 long comes out as about 48, and 1000 as about 232.
    return (1.0f - 1.0f / (std::fabs(beyond) * 0.55f / viewLength + 1.0f)) * viewLength *
           (beyond < 0.0f ? -1.0f : 1.0f);
}

} // namespace

void ScrollView::Describe(TypeBuilder<ScrollView>& type)
{
    type.Field("content", &ScrollView::m_content)
        .Field("viewport", &ScrollView::m_viewport)
        .Field("horizontalBar", &ScrollView::m_horizontalBar)
        .Field("verticalBar", &ScrollView::m_verticalBar)
        .Field("horizontal", &ScrollView::m_horizontal)
        .Field("vertical", &ScrollView::m_vertical)
        .Field("inertia", &ScrollView::m_inertia)
        .Field("elastic", &ScrollView::m_elastic)
        .Field("deceleration", &ScrollView::m_deceleration)
        .Field("elasticity", &ScrollView::m_elasticity)
        .Field("sensitivity", &ScrollView::m_sensitivity)
        .Field("onScrolled", &ScrollView::m_onScrolled);
}

RectTransform& ScrollView::Viewport() const
{
    return m_viewport ? *m_viewport : *GetComponent<RectTransform>();
}

void ScrollView::OnEnable()
{
    ListenToBars(true);
}

void ScrollView::OnDisable()
{
    ListenToBars(false);
    // Further Dragged calls do nothing until a new DragBegan.
    m_dragged = false;
    StopMovement();
}

void ScrollView::ListenToBars(bool listen)
{
    const auto set = [&](Slider* bar, void (ScrollView::*move)(float)) {
        if (!bar)
            return;
        // Removing first keeps a second call from adding the same listener twice.
        bar->OnValueChanged().RemoveListener(this, move);
        if (listen)
            bar->OnValueChanged().AddListener(this, move);
    };
    set(m_horizontalBar.get(), &ScrollView::SetHorizontalPosition);
    set(m_verticalBar.get(), &ScrollView::SetVerticalPosition);
}

void ScrollView::SetBars(Slider* horizontal, Slider* vertical)
{
    ListenToBars(false);
    m_horizontalBar = horizontal;
    m_verticalBar = vertical;
    ListenToBars(ActiveAndEnabled());
}

void ScrollView::SetAxes(bool horizontal, bool vertical)
{
    m_horizontal = horizontal;
    m_vertical = vertical;
}

// Measured in the viewport's own space. With a view from -200 to 200 and content from -800 to 200,
// back.y is 0 and ahead.y is 600: the content may rise by 600 and not sink.
ScrollView::Room ScrollView::RoomToMove() const
{
    const RectTransform* content = m_content.get();
    if (!content)
        return {};
    const Rect view = Viewport().GetRect();
    Vector3 low(1e9f, 1e9f, 0), high(-1e9f, -1e9f, 0);
    for (const Vector3& corner : content->WorldCorners())
    {
        const Vector3 local = Viewport().Transform().InverseTransformPoint(corner);
        low = Min(low, local);
        high = Max(high, local);
    }
    // Content that is smaller than the view stays at its left and top.
    Room room{{view.MaxX() - high.x, view.MaxY() - high.y}, {view.x - low.x, view.y - low.y}};
    // Both limits become the one shift that lines up the left edges, and below the top edges, so
    // the room has no length.
    if (high.x - low.x <= view.width)
        room.back.x = room.ahead.x;
    if (high.y - low.y <= view.height)
        room.ahead.y = room.back.y;
    return room;
}

Vector2 ScrollView::Overshoot() const
{
    const Room room = RoomToMove();
    // The result is the shift that brings the content back: if its top has sunk 50 below that of
    // the view, back.y is 50 and so is the answer.
    const auto beyond = [](float back, float ahead) { return back > 0.0f ? back : ahead < 0.0f ? ahead : 0.0f; };
    return {m_horizontal ? beyond(room.back.x, room.ahead.x) : 0.0f,
            m_vertical ? beyond(room.back.y, room.ahead.y) : 0.0f};
}

void ScrollView::MoveContent(Vector2 by)
{
    if (by.x == 0.0f && by.y == 0.0f)
        return;
    m_content->SetAnchoredPosition(m_content->AnchoredPosition() +
                                   Vector2(m_horizontal ? by.x : 0.0f, m_vertical ? by.y : 0.0f));
}

float ScrollView::Position(Axis axis) const
{
    const Room room = RoomToMove();
    const float length = Along(room.ahead, axis) - Along(room.back, axis);
    if (length <= 0.01f)
        return axis == Axis::Horizontal ? 0.0f : 1.0f;
    // 600 ahead of a length of 600 is 1, the top; with the content 150 higher, 450 ahead gives
    // 0.75. Beyond an end the share leaves the range 0 to 1.
    return Along(room.ahead, axis) / length;
}

void ScrollView::SetPosition(Axis axis, float share)
{
    if (!m_content)
        return;
    const Room room = RoomToMove();
    const float length = Along(room.ahead, axis) - Along(room.back, axis);
    Vector2 position = m_content->AnchoredPosition();
    Along(position, axis) += Along(room.ahead, axis) - length * share;
    m_content->SetAnchoredPosition(position);
    Along(m_velocity, axis) = Along(m_glideLeft, axis) = 0.0f;
}

Vector2 ScrollView::WithinEnds(Vector2 way) const
{
    const Room room = RoomToMove();
    return {m_horizontal ? std::min(std::max(way.x, room.back.x), room.ahead.x) : 0.0f,
            m_vertical ? std::min(std::max(way.y, room.back.y), room.ahead.y) : 0.0f};
}

void ScrollView::Reveal(const RectTransform& control)
{
    const auto corners = control.WorldCorners();
    const Vector3 low = Viewport().Transform().InverseTransformPoint(corners[0]);
    const Vector3 high = Viewport().Transform().InverseTransformPoint(corners[2]);
    const auto way = [](float from, float to, float viewFrom, float viewTo) {
        // In a view from -200 to 200, a control from -260 to -220 asks for 92. The lower end is
        // tested first, so it wins when a control sticks out at both.
        return from < viewFrom ? viewFrom - from + RevealMargin : to > viewTo ? viewTo - to - RevealMargin : 0.0f;
    };
    const Rect view = Viewport().GetRect();
    m_velocity = {};
    m_glideLeft = WithinEnds({way(low.x, high.x, view.x, view.MaxX()), way(low.y, high.y, view.y, view.MaxY())});
}

bool ScrollView::Step(Vector2 direction)
{
    const Vector2 size = Viewport().Size();
    // The content goes against the direction: a step of (0, -1) in a view 400 high adds 100
    // upwards. Steps in quick succession sum up, and WithinEnds caps the total.
    m_glideLeft = WithinEnds(m_glideLeft - Vector2(direction.x * size.x, direction.y * size.y) * StepShare);
    return -Dot(m_glideLeft, direction) > 1.0f;
}

void ScrollView::GlideOn(float seconds)
{
    // A frame of 1/60 second takes 0.3 of the rest. The last unit goes at once, since a share of
    // the rest always leaves something; the clamp keeps a long frame from passing the goal.
    const Vector2 by = m_glideLeft.LengthSquared() < 1.0f ? m_glideLeft : m_glideLeft * Clamp01(seconds * GlideRate);
    m_glideLeft = m_glideLeft - by;
    MoveContent(by);
}

Vector2 ScrollView::ToLocal(Vector2 screenPosition) const
{
    return Canvas::PointIn(Viewport(), screenPosition).value_or(Vector2());
}

void ScrollView::PointerDown(const PointerEvent&)
{
    StopMovement(); // a finger stops the glide
}

void ScrollView::DragBegan(const PointerEvent& event)
{
    if (!m_content)
        return;
    m_dragged = true;
    m_dragPoint = ToLocal(event.position);
    m_dragStart = m_content->AnchoredPosition();
}

void ScrollView::Dragged(const PointerEvent& event)
{
    if (!m_dragged || !m_content)
        return;
    // Counted from the start of the drag, not summed up, so each event begins where the finger
    // would have the content, without the rubber of the last one.
    MoveContent(m_dragStart + (ToLocal(event.position) - m_dragPoint) - m_content->AnchoredPosition());
    const Vector2 beyond = Overshoot();
    const Vector2 size = Viewport().Size();
    const auto back = [&](float overshoot, float length) {
        // 100 beyond in a view of 400 goes back about 52, which leaves the 48 of Rubber; without
        // elasticity it goes back whole.
        return m_elastic && overshoot != 0.0f ? overshoot - Rubber(overshoot, length) : overshoot;
    };
    MoveContent({back(beyond.x, size.x), back(beyond.y, size.y)});
}

void ScrollView::DragEnded(const PointerEvent&)
{
    m_dragged = false;
}

void ScrollView::Scrolled(const PointerEvent& event)
{
    if (!m_content)
        return;
    const float way = -event.scroll * m_sensitivity;
    // A scroll of -1 at 40 units a line lifts the content by 40; with both axes on, the wheel
    // takes the vertical one. The next line takes back what went beyond an end, without rubber.
    MoveContent(m_vertical ? Vector2(0, way) : Vector2(-way, 0));
    MoveContent(Overshoot());
    StopMovement();
}

void ScrollView::OnLateUpdate()
{
    const float seconds = Time::UnscaledDelta();
    if (!m_content || seconds <= 0.0f)
        return;
    GlideOn(seconds);
    // A frame of 0.02 seconds takes over a fifth of the newest speed, which evens out jerks; what
    // is left at release drives OwnMotion.
    if (m_dragged)
        m_velocity = Lerp(m_velocity, (m_content->AnchoredPosition() - m_lastPosition) / seconds, seconds * 10.0f);
    else
        MoveContent(OwnMotion(seconds));
    TellIfMoved();
}

/// On from the last push, and back from beyond an end.
Vector2 ScrollView::OwnMotion(float seconds)
{
    const Vector2 beyond = Overshoot();
    Vector2 by;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
    {
        float& speed = Along(m_velocity, axis);
        if (const float back = Along(beyond, axis); back != 0.0f)
        {
            // SmoothDamp works on the same speed, so a push carries over into the way back.
            Along(by, axis) = m_elastic ? SmoothDamp(0.0f, back, speed, m_elasticity, 1e9f, seconds) : back;
            if (std::fabs(back) < 0.5f)
            {
                Along(by, axis) = back;
                speed = 0.0f;
            }
        }
        else if (m_inertia && speed != 0.0f)
        {
            // The power keeps the slowing independent of the frame rate: 1000 units per second
            // become 135 after a second.
            speed *= base::Pow(m_deceleration, seconds);
            if (std::fabs(speed) < SlowestGlide)
                speed = 0.0f;
            Along(by, axis) = speed * seconds;
        }
        else
            speed = 0.0f;
    }
    return by;
}

void ScrollView::TellIfMoved()
{
    const Vector2 position = m_content->AnchoredPosition();
    if (position == m_lastPosition)
        return;
    m_lastPosition = position;
    // Silently, since the bars' own event would lead to SetPosition, which stops the movement on
    // that axis.
    if (m_horizontalBar)
        m_horizontalBar->SetValueSilently(HorizontalPosition());
    if (m_verticalBar)
        m_verticalBar->SetValueSilently(VerticalPosition());
    // With both axes on, listeners get the vertical share.
    m_onScrolled.Raise(m_vertical ? VerticalPosition() : HorizontalPosition());
}

} // namespace engine
