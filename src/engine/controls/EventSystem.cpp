#include "engine/controls/EventSystem.h"

#include "base/Sort.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/Selectable.h"
#include "engine/input/Input.h"
#include "engine/picture/Camera.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

std::vector<EventSystem*> g_systems;

constexpr float FirstRepeat = 0.5f; // seconds until a held direction selects the next control
constexpr float LaterRepeat = 0.12f;

std::vector<Canvas*> CanvasesFromTheTop()
{
    std::vector<Canvas*> canvases = Canvas::All();
    const auto height = [](const Canvas* canvas) {
        const Camera* camera = canvas->GetCamera();
        const bool onScreen = canvas->Place() == CanvasPlace::Screen;
        return std::make_tuple(onScreen, camera ? camera->Depth() : 0.0f, canvas->SortingOrder());
    };
    base::StableSort(canvases, [&](const Canvas* a, const Canvas* b) { return height(a) > height(b); });
    return canvases;
}

bool IsTouched(const Graphic& graphic, const Canvas& canvas, Vector2 pointOnCanvas)
{
    if (!graphic.TouchTarget())
        return false;
    const Vector3 world = canvas.Transform().TransformPoint(Vector3(pointOnCanvas));
    const Vector2 local = graphic.Transform().InverseTransformPoint(world).XY();
    if (!graphic.Rect().GetRect().Contains(local) || !graphic.IsTouchedAt(local))
        return false;
    const Mask::Reach reach = Mask::Above(*graphic.GetObject(), canvas.Transform().WorldToLocal());
    return !reach.clip || reach.clip->Contains(pointOnCanvas);
}

} // namespace

void EventSystem::Describe(TypeBuilder<EventSystem>& type)
{
    type.Field("dragThreshold", &EventSystem::m_dragThreshold);
}

EventSystem* EventSystem::Current()
{
    return g_systems.empty() ? nullptr : g_systems.front();
}

void EventSystem::OnEnable()
{
    g_systems.push_back(this);
}

void EventSystem::OnDisable()
{
    std::erase(g_systems, this);
    for (Finger& finger : m_fingers)
        Release(finger, true);
    m_fingers.clear();
}

std::vector<Graphic*> EventSystem::GraphicsAt(const Canvas& canvas, Vector2 screenPosition)
{
    std::vector<Graphic*> touched;
    if (const auto point = canvas.PointOnCanvas(screenPosition))
        for (Graphic* graphic : canvas.Graphics())
            if (IsTouched(*graphic, canvas, *point))
                touched.push_back(graphic);
    std::reverse(touched.begin(), touched.end());
    return touched;
}

std::vector<Graphic*> EventSystem::GraphicsAt(Vector2 screenPosition)
{
    std::vector<Graphic*> touched;
    for (const Canvas* canvas : CanvasesFromTheTop())
        if (canvas->TakesTouches())
            for (Graphic* graphic : GraphicsAt(*canvas, screenPosition))
                if (CanvasGroup::Above(*graphic->GetObject()).blocksTouches)
                    touched.push_back(graphic);
    return touched;
}

bool EventSystem::OverControl() const
{
    return std::any_of(m_fingers.begin(), m_fingers.end(),
                       [](const Finger& finger) { return bool(finger.event.target); });
}

void EventSystem::Select(SceneObject* object)
{
    SceneObject* before = m_selected.get();
    if (before == object)
        return;
    m_selected = object;
    if (before)
        Send<SelectHandler>(before, [](SelectHandler& handler) { handler.Deselected(); });
    if (object && m_selected == object)
        Send<SelectHandler>(object, [](SelectHandler& handler) { handler.Selected(); });
}

void EventSystem::Process()
{
    for (const Touch& touch : Input::Touches())
        ProcessFinger(touch.finger, touch.position, touch.phase == TouchPhase::Began,
                      touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled,
                      touch.phase == TouchPhase::Cancelled);
    ProcessHover();
    ProcessKeys();
}

void EventSystem::ProcessFinger(int number, Vector2 position, bool began, bool ended, bool cancelled)
{
    auto finger = std::find_if(m_fingers.begin(), m_fingers.end(),
                               [&](const Finger& candidate) { return candidate.event.finger == number; });
    if (finger == m_fingers.end())
    {
        if (!began)
            return;
        m_fingers.emplace_back();
        finger = m_fingers.end() - 1;
        finger->event.finger = number;
        finger->event.position = position;
    }
    finger->event.delta = position - finger->event.position;
    finger->event.position = position;
    const std::vector<Graphic*> under = GraphicsAt(position);
    Hover(finger->event, under.empty() ? nullptr : under.front()->GetObject());
    if (began)
        Press(*finger);
    else
        Move(*finger);
    if (ended)
    {
        Finger released = *finger;
        m_fingers.erase(finger);
        Release(released, cancelled);
    }
}

void EventSystem::Hover(PointerEvent& event, SceneObject* target)
{
    SceneObject* before = event.target.get();
    if (before == target)
        return;
    // Objects around both were not left, and are not entered again.
    for (SceneObject* left = before; left && !(target && target->IsBelow(left)); left = left->Parent())
        if (ReceiverOf<PointerExitHandler>(left) == left)
            Send<PointerExitHandler>(left, [&](PointerExitHandler& handler) { handler.PointerExited(event); });
    event.target = target;
    for (SceneObject* entered = target; entered && !(before && before->IsBelow(entered)); entered = entered->Parent())
        if (ReceiverOf<PointerEnterHandler>(entered) == entered)
            Send<PointerEnterHandler>(entered, [&](PointerEnterHandler& handler) { handler.PointerEntered(event); });
}

void EventSystem::Press(Finger& finger)
{
    PointerEvent& event = finger.event;
    event.pressPosition = event.position;
    SceneObject* target = event.target.get();
    Select(ReceiverOf<SelectHandler>(target));
    SceneObject* pressed =
        Send<PointerDownHandler>(target, [&](PointerDownHandler& handler) { handler.PointerDown(event); });
    event.pressed = pressed ? pressed : ReceiverOf<PointerClickHandler>(target);
    finger.dragged = ReceiverOf<DragHandler>(target);
}

void EventSystem::Move(Finger& finger)
{
    PointerEvent& event = finger.event;
    SceneObject* dragged = finger.dragged.get();
    if (!dragged || (event.delta.x == 0.0f && event.delta.y == 0.0f))
        return;
    if (!event.dragging)
    {
        if (Distance(event.position, event.pressPosition) < static_cast<float>(m_dragThreshold))
            return;
        event.dragging = true;
        Send<BeginDragHandler>(dragged, [&](BeginDragHandler& handler) { handler.DragBegan(event); });
        // What was pressed inside the dragged control is let go without a click.
        if (event.pressed != dragged)
            if (SceneObject* pressed = event.pressed.get())
                Send<PointerUpHandler>(pressed, [&](PointerUpHandler& handler) { handler.PointerUp(event); });
        if (event.pressed != dragged)
            event.pressed = nullptr;
        finger.mayClick = false;
    }
    Send<DragHandler>(dragged, [&](DragHandler& handler) { handler.Dragged(event); });
}

void EventSystem::Release(Finger& finger, bool cancelled)
{
    PointerEvent& event = finger.event;
    SceneObject* pressed = event.pressed.get();
    if (pressed)
        Send<PointerUpHandler>(pressed, [&](PointerUpHandler& handler) { handler.PointerUp(event); });
    if (pressed && finger.mayClick && !cancelled && event.pressed &&
        ReceiverOf<PointerClickHandler>(event.target.get()) == pressed)
        Send<PointerClickHandler>(pressed, [&](PointerClickHandler& handler) { handler.PointerClicked(event); });
    if (event.dragging && finger.dragged)
        Send<EndDragHandler>(finger.dragged.get(), [&](EndDragHandler& handler) { handler.DragEnded(event); });
    Hover(event, nullptr);
}

void EventSystem::ProcessHover()
{
    const Vector2 position = Input::MousePosition();
    const float scroll = Input::MouseScroll();
    const bool moved = position.x != m_mouse.position.x || position.y != m_mouse.position.y;
    m_mouse.position = position;
    if (!Input::Touches().empty())
    {
        m_mouse.target = nullptr; // the finger tells
        return;
    }
    if (!moved && scroll == 0.0f)
        return;
    const std::vector<Graphic*> under = GraphicsAt(position);
    Hover(m_mouse, under.empty() ? nullptr : under.front()->GetObject());
    m_mouse.scroll = scroll;
    if (scroll != 0.0f)
        Send<ScrollHandler>(m_mouse.target.get(), [&](ScrollHandler& handler) { handler.Scrolled(m_mouse); });
}

void EventSystem::ProcessKeys()
{
    const auto button = [](int number) { return Input::Down(JoystickButton(0, number)); };
    if (SceneObject* selected = m_selected.get();
        selected && selected->ActiveInHierarchy() &&
        (Input::Down(Key::Return) || Input::Down(Key::KeypadEnter) || button(0)))
        Send<SubmitHandler>(selected, [](SubmitHandler& handler) { handler.Submitted(); });

    // Buttons 11 to 14 are the directional pad.
    const auto held = [](Key key, int pad) { return Input::Held(key) || Input::Held(JoystickButton(0, pad)); };
    const Vector2 direction(static_cast<float>(held(Key::RightArrow, 14)) -
                                static_cast<float>(held(Key::LeftArrow, 13)),
                            static_cast<float>(held(Key::UpArrow, 11)) - static_cast<float>(held(Key::DownArrow, 12)));
    const float now = Time::UnscaledGame();
    if (direction.x == 0.0f && direction.y == 0.0f)
        m_nextMove = 0.0f;
    else if (now >= m_nextMove)
    {
        SelectTowards(direction);
        m_nextMove = now + (m_nextMove == 0.0f ? FirstRepeat : LaterRepeat);
    }
}

void EventSystem::SelectTowards(Vector2 direction)
{
    SceneObject* from = m_selected.get();
    if (!from)
        return;
    SceneObject* best = nullptr;
    float bestScore = 0.0f;
    const Vector3 start = from->Transform().Position();
    for (Selectable* candidate : Selectable::All())
    {
        if (candidate->GetObject() == from || !candidate->IsInteractable())
            continue;
        const Vector2 way = (candidate->Transform().Position() - start).XY();
        const float along = Dot(way, direction);
        const float score = along / std::max(way.LengthSquared(), 1e-6f); // near and straight ahead
        if (along > 0.0f && score > bestScore)
        {
            bestScore = score;
            best = candidate->GetObject();
        }
    }
    if (best)
        Select(best);
}

} // namespace engine
