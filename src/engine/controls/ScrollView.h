#pragma once

#include "engine/controls/Pointer.h"
#include "engine/controls/RectTransform.h"
#include "engine/events/Binding.h"

namespace engine
{

class Slider;

/// Moves its content under a finger, and lets it glide on. What is larger than the view can be scrolled; at the ends it
/// gives way like rubber.
class ScrollView : public Component,
                   public PointerDownHandler,
                   public BeginDragHandler,
                   public DragHandler,
                   public EndDragHandler,
                   public ScrollHandler
{
    ENGINE_TYPE(ScrollView, Component)

public:
    RectTransform* Content() const { return m_content.get(); }
    void SetContent(RectTransform* content) { m_content = content; }
    /// What shows of the content; without one it is this control itself.
    RectTransform& Viewport() const;
    bool ScrollsHorizontally() const { return m_horizontal; }
    bool ScrollsVertically() const { return m_vertical; }
    void SetAxes(bool horizontal, bool vertical);
    /// Sliders that show where the view stands, and move it.
    void SetBars(Slider* horizontal, Slider* vertical);

    void SetSensitivity(float unitsPerLine) { m_sensitivity = unitsPerLine; }

    /// 0 is the left or the bottom, 1 the right or the top.
    float HorizontalPosition() const { return Position(Axis::Horizontal); }
    float VerticalPosition() const { return Position(Axis::Vertical); }
    void SetHorizontalPosition(float share) { SetPosition(Axis::Horizontal, share); }
    void SetVerticalPosition(float share) { SetPosition(Axis::Vertical, share); }
    void StopMovement() { m_velocity = m_glideLeft = {}; }
    /// Glides just far enough to show that control whole, and a little of what follows.
    void Reveal(const RectTransform& control);
    /// Glides a part of the view towards that side; false at the end.
    bool Step(Vector2 direction);
    const Vector2& Velocity() const { return m_velocity; }
    bool IsDragged() const { return m_dragged; }

    void PointerDown(const PointerEvent& event) override;
    void DragBegan(const PointerEvent& event) override;
    void Dragged(const PointerEvent& event) override;
    void DragEnded(const PointerEvent& event) override;
    void Scrolled(const PointerEvent& event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnLateUpdate() override;

    /// How far the content may move until it meets the ends: from the lower left to the upper right of where it stands.
    struct Room
    {
        Vector2 back;
        Vector2 ahead;
    };
    Room RoomToMove() const;
    Vector2 Overshoot() const;
    void MoveContent(Vector2 by);

private:
    void ListenToBars(bool listen);
    float Position(Axis axis) const;
    void SetPosition(Axis axis, float share);
    Vector2 ToLocal(Vector2 screenPosition) const;
    Vector2 WithinEnds(Vector2 way) const;
    void GlideOn(float seconds);
    Vector2 OwnMotion(float seconds);
    void TellIfMoved();

    Ref<RectTransform> m_content;
    Ref<RectTransform> m_viewport;
    Ref<Slider> m_horizontalBar;
    Ref<Slider> m_verticalBar;
    bool m_horizontal = false;
    bool m_vertical = true;
    bool m_inertia = true;
    bool m_elastic = true;
    float m_deceleration = 0.135f; // of the speed that is left after a second
    float m_elasticity = 0.1f;     // seconds to come back from beyond an end
    float m_sensitivity = 40.0f;   // units for a line of the mouse wheel
    BindingList m_onScrolled;

    bool m_dragged = false;
    Vector2 m_dragPoint;
    Vector2 m_dragStart; // of the content
    Vector2 m_velocity;
    Vector2 m_glideLeft; // of the way that keys asked for
    Vector2 m_lastPosition;
};

} // namespace engine
