#pragma once

#include "engine/controls/Pointer.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

namespace engine
{

class Graphic;
class RectTransform;

/// Lets the control beside it go down and come up over time, also while the game stands still. The shortest tap and a
/// key press it all the way.
class PressMotion final : public Component, public PointerDownHandler, public PointerUpHandler, public SubmitHandler
{
    ENGINE_TYPE(PressMotion, Component)

public:
    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;
    void Submitted() override;

protected:
    void OnDisable() override;
    void OnLateUpdate() override;

private:
    bool CanBePressed() const;
    bool Begin();
    void MoveTo(float depth);
    void BlendFace();

    Ref<Graphic> m_face;          // passes between the tints that the control gives it
    Ref<Graphic> m_edge;          // fades
    Ref<RectTransform> m_content; // sinks
    float m_sink = 3.0f;
    float m_pressTime = 0.06f;   // seconds
    float m_releaseTime = 0.12f; // seconds

    bool m_isHeld = false;
    bool m_isOnItsWayDown = false;
    float m_depth = 0.0f; // 0 to 1
    Colour m_upColour, m_downColour, m_shownColour;
};

} // namespace engine
