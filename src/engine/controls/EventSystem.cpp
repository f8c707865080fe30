/*
 * Turns the frame's touches, mouse and keys into events for the controls, and keeps the one
 * selected control. Process handles fingers first, then the mouse, then keys, and checks before
 * each that no handler has switched the system off. A finger passes through Hover, Press or Move,
 * and Release, with its state kept in m_fingers between frames. Keys move the selection by
 * geometry: the helpers at the top judge which controls are in reach, and a covered selection is
 * handed on and remembered for later. Handlers run in the middle of these steps and may select,
 * destroy or disable things, so state is updated before they are called.
 */
#include "engine/controls/EventSystem.h"

#include "engine/controls/Canvas.h"
#include "engine/controls/FocusArea.h"
#include "engine/controls/Graphic.h"
#include "engine/controls/ScreenBox.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Selectable.h"
#include "engine/controls/TouchRelay.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine
{

namespace
{

// In the order they were switched on; the front one is current, and the next takes over when it
// goes.
std::vector<EventSystem*> g_systems;

constexpr float FirstRepeat = 0.5f; // seconds until a held direction selects the next control
constexpr float LaterRepeat = 0.12f;
constexpr float LookInterval = 0.1f; // seconds between looks whether the selection is still in reach
constexpr float StickPush = 0.6f;    // of its way, from where a stick counts as a direction
constexpr float AsideCost = 4.0f;    // a control off the pressed direction seems so many times further away

bool IsTouched(const Graphic& graphic, const Canvas& surface, Vector2 pointOnSurface)
{
    if (!graphic.TouchTarget())
        return false;
    // The point goes from the surface through the world into the graphic's own space, so turned or
    // scaled graphics are hit where they show.
    const Vector3 world = surface.Transform().TransformPoint(Vector3(pointOnSurface));
    const Vector2 local = graphic.Transform().InverseTransformPoint(world).XY();
    if (!graphic.Rect().GetRect().Contains(local) || !graphic.IsTouchedAt(local))
        return false;
    // The masks are asked for in the surface's space, so their clip compares with the point on the
    // surface, not with the local one.
    const Mask::Reach reach = Mask::Above(*graphic.GetObject(), surface.Transform().WorldToLocal());
    return !reach.clip || reach.clip->Contains(pointOnSurface);
}

ScrollView* ListAround(const SceneObject& control)
{
    // The search starts at the parent, so a list is never its own list and callers can climb
    // through nested ones. Controls beside the content, though inside the list, do not count as
    // its items.
    auto* list = control.Parent() ? control.Parent()->GetComponentInParents<ScrollView>() : nullptr;
    return list && list->Content() && control.IsBelow(list->Content()->GetObject()) ? list : nullptr;
}

/// The list that has moved the control out of sight, if one has.
const ScrollView* ListHiding(const SceneObject& control)
{
    const ScrollView* list = ListAround(control);
    if (!list)
        return nullptr;
    const Vector2 middle = ScreenBox(control).Middle();
    // The middle is in sight if the viewport's nearest point to it is the middle itself.
    return ScreenBox(*list->Viewport().GetObject()).NearestTo(middle) == middle ? nullptr : list;
}

/// Keys reach only what a finger can, if need be by scrolling: nothing below a popup or a shield.
bool IsCovered(const SceneObject& control)
{
    const Canvas* canvas = Canvas::Of(control);
    if (!canvas)
        return false;
    if (!canvas->Root().TakesTouches() || !CanvasGroup::Above(control).blocksTouches)
        return true;
    // A control that is scrolled away can still be scrolled back, so its list is judged in its
    // stead. Each such step climbs to a list further out, which ends the recursion.
    if (const ScrollView* list = ListHiding(control))
        return IsCovered(*list->GetObject());
    const Vector2 middle = ScreenBox(control).Middle();
    const std::vector<Graphic*> touched = EventSystem::GraphicsAt(middle);
    // The topmost graphic, after any relay, must belong to the control or something below it.
    // Where nothing is touched at all, nothing covers the control.
    return !touched.empty() && !TouchRelay::Follow(touched.front()->GetObject(), middle)->IsBelow(&control);
}

SceneObject* MiddlemostInMenus()
{
    const Vector2 middle(static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2);
    SceneObject* best = nullptr;
    float leastDistance = std::numeric_limits<float>::infinity();
    for (const Selectable* candidate : Selectable::All())
    {
        SceneObject& control = *candidate->GetObject();
        if (!candidate->IsInteractable() || !control.GetComponentInParents<FocusArea>())
            continue;
        // The distance is compared first, because IsCovered goes through the graphics of all
        // surfaces.
        if (const float distance = Distance(ScreenBox(control).Middle(), middle);
            distance < leastDistance && !IsCovered(control))
        {
            leastDistance = distance;
            best = &control;
        }
    }
    return best;
}

/// A list without controls cannot follow the selection: keys move it from anywhere in its menu, as far as it goes.
bool ScrollReadingMatter(const SceneObject& selected, Vector2 direction)
{
    if (const auto* menu = selected.GetComponentInParents<FocusArea>())
        for (ScrollView* list : menu->GetObject()->GetComponentsInChildren<ScrollView>())
            if (list->Content() && !list->Content()->GetComponentInChildren<Selectable>() && list->Step(direction))
                return true;
    return false;
}

/// By arrows, directional pad or left stick; each part is −1, 0 or 1.
Vector2 HeldDirection()
{
    const Vector2 stick = Input::LeftStick();
    // Both sides are squared, which saves a root: (0.5, 0.3) gives 0.34, less than 0.36, and
    // leaves the word to the buttons. (0.5, 0.5) counts, and as a tie it goes to the vertical.
    if (stick.LengthSquared() > StickPush * StickPush)
        return std::fabs(stick.x) > std::fabs(stick.y) ? Vector2(std::copysign(1.0f, stick.x), 0.0f)
                                                       : Vector2(0.0f, std::copysign(1.0f, stick.y));
    // Buttons 11 to 14 are the directional pad.
    const auto held = [](Key key, int pad) {
        return Input::Held(key) || Input::Held(JoystickButton(0, pad)) ? 1.0f : 0.0f;
    };
    // Opposite keys cancel out. Unlike the stick, keys can give a diagonal.
    return {held(Key::RightArrow, 14) - held(Key::LeftArrow, 13), held(Key::UpArrow, 11) - held(Key::DownArrow, 12)};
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
    // The list is emptied before any handler runs, so none can meet a finger that is being
    // released. Released as cancelled, the fingers click nothing.
    for (Finger& finger : std::exchange(m_fingers, {}))
        Release(finger, true);
    Hover(m_mouse, nullptr);
}

std::vector<Graphic*> EventSystem::GraphicsAt(const Canvas& canvas, Vector2 screenPosition)
{
    std::vector<Graphic*> touched;
    // A canvas inside another has its graphics in the outer one's list, so that list is searched
    // and filtered by the tree.
    const Canvas& surface = canvas.Surface();
    if (const auto point = surface.PointOnCanvas(screenPosition))
        for (Graphic* graphic : surface.Graphics())
            if (graphic->GetObject()->IsBelow(canvas.GetObject()) && IsTouched(*graphic, surface, *point))
                touched.push_back(graphic);
    // Graphics come in drawing order, the topmost last; callers take the front one as the one hit.
    std::reverse(touched.begin(), touched.end());
    return touched;
}

std::vector<Graphic*> EventSystem::GraphicsAt(Vector2 screenPosition)
{
    std::vector<Graphic*> touched;
    for (const Canvas* surface : Canvas::SurfacesFromTheTop())
        for (Graphic* graphic : GraphicsAt(*surface, screenPosition))
            if (graphic->GetCanvas()->TakesTouches() && CanvasGroup::Above(*graphic->GetObject()).blocksTouches)
                touched.push_back(graphic);
    return touched;
}

void EventSystem::Select(SceneObject* object)
{
    SceneObject* before = m_selected.get();
    if (before == object)
        return;
    // Set before the handlers are told, so they already see the new selection.
    m_selected = object;
    m_isMakeshift = false;
    if (before)
        Send<SelectHandler>(before, [](SelectHandler& handler) { handler.Deselected(); });
    // If the handler that was deselected has selected something else, this object is no longer the
    // selection and must not be told that it is.
    if (object && m_selected == object)
        Send<SelectHandler>(object, [](SelectHandler& handler) { handler.Selected(); });
}

bool EventSystem::EndsDoubleClick(Vector2 position, const SceneObject* control) const
{
    constexpr float LongestGap = 0.2f; // seconds
    // A thirtieth of the screen's height: 36 pixels on a screen 1080 high.
    const float reach = static_cast<float>(Screen::Height()) / 30.0f;
    if (Time::UnscaledGame() - m_lastClick.time > LongestGap || Distance(position, m_lastClick.position) > reach)
        return false;
    const SceneObject* clicked = m_lastClick.control.get();
    // A second press on the same control is an ordinary one. It is held back just where the
    // control clicked before is gone, switched off or covered, so that the press lands on what
    // appeared in its place.
    return control != clicked && (!clicked || !clicked->ActiveInHierarchy() || IsCovered(*clicked));
}

void EventSystem::LeadKeysTo(SceneObject* control)
{
    // After a touch or click this does nothing until a key is used again.
    if (m_keysInUse)
        SelectByKeys(control);
}

void EventSystem::Process()
{
    if (!Input::Touches().empty())
        Hover(m_mouse, nullptr); // from here on the finger tells
    for (const Touch& touch : Input::Touches())
        if (ActiveAndEnabled()) // a control may switch it off
            ProcessFinger(touch.finger, touch.position, touch.phase == TouchPhase::Began,
                          touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Cancelled,
                          touch.phase == TouchPhase::Cancelled);
    if (ActiveAndEnabled())
        ProcessHover();
    if (ActiveAndEnabled())
        ProcessKeys();
}

void EventSystem::ProcessFinger(int number, Vector2 position, bool began, bool ended, bool cancelled)
{
    const auto known = std::find_if(m_fingers.begin(), m_fingers.end(),
                                    [&](const Finger& candidate) { return candidate.event.finger == number; });
    // A finger that is not known and does not begin now is ignored, such as one whose touch
    // started while the system was off.
    if (known == m_fingers.end() && !began)
        return;
    // Taken out of the list: a control may switch the events off while it answers to one.
    Finger finger;
    finger.event.finger = number;
    finger.event.position = position;
    if (known != m_fingers.end())
    {
        finger = *known;
        m_fingers.erase(known);
    }
    // A new finger has its position set above, so its delta is zero. A known one brings its last
    // position: from (100, 200) to (103, 200) gives (3, 0).
    finger.event.delta = position - finger.event.position;
    finger.event.position = position;
    const std::vector<Graphic*> under = GraphicsAt(position);
    Hover(finger.event, under.empty() ? nullptr : under.front()->GetObject());
    if (began)
        Press(finger);
    else
        Move(finger);
    // If a handler has switched the system off, OnDisable could not see this finger, which is out
    // of the list. It is released here instead, as cancelled.
    if (ended || !ActiveAndEnabled())
        Release(finger, cancelled || !ended);
    else
        m_fingers.push_back(finger);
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
    // Exits are sent with the old target still in the event, entries with the new one. Each object
    // is checked for a handler of its own, because Send climbs to the nearest receiver and would
    // tell an outer one several times.
    event.target = target;
    for (SceneObject* entered = target; entered && !(before && before->IsBelow(entered)); entered = entered->Parent())
        if (ReceiverOf<PointerEnterHandler>(entered) == entered)
            Send<PointerEnterHandler>(entered, [&](PointerEnterHandler& handler) { handler.PointerEntered(event); });
}

void EventSystem::Press(Finger& finger)
{
    PointerEvent& event = finger.event;
    event.pressPosition = event.position;
    m_keysInUse = false;
    m_coveredSelections.clear();
    SceneObject* target = event.target.get();
    // Such a press ends here with nothing pressed or dragged, so the finger neither clicks nor
    // drags later, and the selection stays.
    if (EndsDoubleClick(event.position, ReceiverOf<PointerDownHandler>(target)))
        return;
    // A press where nothing can be selected clears the selection.
    Select(ReceiverOf<SelectHandler>(target));
    SceneObject* pressed =
        Send<PointerDownHandler>(target, [&](PointerDownHandler& handler) { handler.PointerDown(event); });
    // A control that wants clicks but not presses is noted too, or Release would have nothing to
    // click.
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
        // Measured from where the press began, so slow movement adds up: at a threshold of 10, (6,
        // 7) is about 9.2 and waits, while (6, 8) is 10 and starts the drag.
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
        // A dragged control that was itself pressed stays pressed and hears PointerUp at the end,
        // but gets no click.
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
    // The pressed reference is read again because PointerUp may have destroyed the object. The
    // finger must also be over the same click receiver, so sliding off a button before lifting
    // does not click it.
    if (pressed && finger.mayClick && !cancelled && event.pressed &&
        ReceiverOf<PointerClickHandler>(event.target.get()) == pressed)
    {
        // Noted before the click is answered, for EndsDoubleClick to compare with the next press.
        m_lastClick = {pressed, event.position, Time::UnscaledGame()};
        Send<PointerClickHandler>(pressed, [&](PointerClickHandler& handler) { handler.PointerClicked(event); });
    }
    if (event.dragging && finger.dragged)
        Send<EndDragHandler>(finger.dragged.get(), [&](EndDragHandler& handler) { handler.DragEnded(event); });
    Hover(event, nullptr);
}

void EventSystem::ProcessHover()
{
    const Vector2 position = Input::MousePosition();
    const float scroll = Input::MouseScroll();
    const bool moved = position.x != m_mouse.position.x || position.y != m_mouse.position.y;
    // Updated even while fingers are down, so mouse movement during a touch is not taken for new
    // movement afterwards.
    m_mouse.position = position;
    // A resting mouse enters nothing, even if controls move beneath it.
    if (!Input::Touches().empty() || (!moved && scroll == 0.0f))
        return;
    const std::vector<Graphic*> under = GraphicsAt(position);
    Hover(m_mouse, under.empty() ? nullptr : under.front()->GetObject());
    m_mouse.scroll = scroll;
    if (scroll != 0.0f)
        Send<ScrollHandler>(m_mouse.target.get(), [&](ScrollHandler& handler) { handler.Scrolled(m_mouse); });
}

void EventSystem::ProcessKeys()
{
    // A selected control that keeps the keys for itself stops everything below, including the look
    // whether it is still in reach.
    SceneObject* selected = m_selected.get();
    if (selected)
        for (const SelectHandler* handler : selected->GetComponents<SelectHandler>())
            if (handler->KeepsKeys())
                return;
    if (Input::Down(Key::Return) || Input::Down(Key::KeypadEnter) || Input::Down(JoystickButton(0, 0)))
    {
        TurnToKeys();
        // The key is swallowed if the selection has just gone to a makeshift control. If it
        // stayed, or went to one found by WhereKeysBegin, that control is submitted.
        if (!LeaveCoveredSelection() || !m_isMakeshift) // nobody means a control that they have not seen selected
            Send<SubmitHandler>(m_selected.get(), [](SubmitHandler& handler) { handler.Submitted(); });
    }

    const Vector2 direction = HeldDirection();
    const float now = Time::UnscaledGame();
    // Zero marks a direction newly pressed. Held from second 10, it moves the selection at 10,
    // from 10.5 on again, and then about every 0.12 seconds; letting go resets this.
    if (direction.x == 0.0f && direction.y == 0.0f)
        m_nextMove = 0.0f;
    else if (now >= m_nextMove)
    {
        TurnToKeys();
        MoveSelection(direction);
        m_nextMove = now + (m_nextMove == 0.0f ? FirstRepeat : LaterRepeat);
    }
    if (m_keysInUse)
        KeepSelectionInReach();
}

// Acts on the first key after a touch or click. The qualified call runs Selectable's own step and
// passes by what derived controls override.
void EventSystem::TurnToKeys()
{
    // What a finger or the mouse has selected does not show it yet.
    if (!std::exchange(m_keysInUse, true) && m_selected)
        if (auto* control = m_selected->GetComponent<Selectable>())
            control->Selectable::Selected();
}

void EventSystem::KeepSelectionInReach()
{
    // Looks are spaced out because each may test many controls for cover.
    if (Time::UnscaledGame() < m_nextLook)
        return;
    m_nextLook = Time::UnscaledGame() + LookInterval;
    // A makeshift selection gives way as soon as a remembered or main control is in reach.
    if (!LeaveCoveredSelection() && m_isMakeshift)
        if (SceneObject* better = WhereKeysBegin())
            SelectByKeys(better);
}

bool EventSystem::LeaveCoveredSelection()
{
    // No selection at all counts as a lost one, so the first key press finds a starting point
    // here.
    if (m_selected && m_selected->ActiveInHierarchy() && !IsCovered(*m_selected))
        return false;
    // Makeshift selections are not remembered, as there is no reason to return to them.
    if (m_selected && !m_isMakeshift)
        m_coveredSelections.push_back(m_selected);
    SceneObject* control = WhereKeysBegin();
    SelectByKeys(control ? control : MiddlemostInMenus());
    // Set after selecting, because Select clears the flag.
    m_isMakeshift = !control;
    return true;
}

SceneObject* EventSystem::WhereKeysBegin()
{
    std::erase_if(m_coveredSelections, [](const auto& control) { return !control || !control->ActiveInHierarchy(); });
    // The newest comes first. The one found and all newer ones are dropped: if A, B and C are
    // remembered and C is still covered, B is returned and A remains.
    for (size_t index = m_coveredSelections.size(); index-- > 0;)
        if (SceneObject* control = m_coveredSelections[index].get(); !IsCovered(*control))
        {
            m_coveredSelections.resize(index);
            return control;
        }
    const auto main = std::ranges::find_if(Selectable::All(), [](const Selectable* control) {
        return control->IsMain() && control->IsInteractable() && !IsCovered(*control->GetObject());
    });
    return main != Selectable::All().end() ? (*main)->GetObject() : nullptr;
}

void EventSystem::SelectByKeys(SceneObject* control)
{
    Select(control);
    // Works from the innermost list outwards, so a control in nested lists is revealed in each of
    // them.
    if (const auto* rect = control ? control->GetComponent<RectTransform>() : nullptr)
        for (ScrollView* list = ListAround(*control); list; list = ListAround(*list->GetObject()))
            list->Reveal(*rect);
}

void EventSystem::MoveSelection(Vector2 direction)
{
    // If the selection had to be handed on, the press is spent on that. Past this point a selected
    // object exists.
    if (LeaveCoveredSelection())
        return;
    // By moving from a makeshift control the player accepts it, so it is no longer replaced by
    // itself.
    m_isMakeshift = false;
    auto* control = m_selected->GetComponent<Selectable>();
    // The control may use the direction first, then a list without controls may scroll; the
    // selection moves if neither did.
    if (!(control && control->Nudge(direction)) && !ScrollReadingMatter(*m_selected, direction))
        SelectTowards(direction);
}

void EventSystem::SelectTowards(Vector2 direction)
{
    const SceneObject* from = m_selected.get();
    SceneObject* best = nullptr;
    float leastCost = std::numeric_limits<float>::infinity();
    const Vector2 start = ScreenBox(*from).Middle();
    const ScrollView* ownList = ListAround(*from);
    const bool alongList =
        ownList && (direction.y != 0.0f ? ownList->ScrollsVertically() : ownList->ScrollsHorizontally());
    // Along the list's scrolling direction, controls outside it cost a screen's width more; across
    // it they compete on equal terms.
    const float leavingCost = alongList ? static_cast<float>(Screen::Width()) : 0.0f;
    for (Selectable* candidate : Selectable::All())
    {
        if (candidate->GetObject() == from || !candidate->IsInteractable())
            continue;
        if (const ScrollView* list = ListHiding(*candidate->GetObject()); list && !from->IsBelow(list->GetObject()))
            continue; // a list is entered where it shows
        // Measured to the nearest point of the box, so a wide control straight below is not
        // punished for having its middle far aside.
        const Vector2 way = ScreenBox(*candidate->GetObject()).NearestTo(start) - start;
        const float along = Dot(way, direction);
        // What lies beyond a list's edge comes after the items that are still to scroll in.
        const bool leavesList = ownList && !candidate->GetObject()->IsBelow(ownList->GetObject());
        const float aside = std::fabs(way.x * direction.y - way.y * direction.x);
        // Pressing right, a control at (100, 20) costs 100 + 4 * 20 = 180 and loses to one at
        // (150, 0) with 150.
        const float cost = along + AsideCost * aside + (leavesList ? leavingCost : 0.0f);
        // What lies behind or exactly level is left out. Cover is tested last, just for candidates
        // that would win.
        if (along > 0.0f && cost < leastCost && !IsCovered(*candidate->GetObject()))
        {
            leastCost = cost;
            best = candidate->GetObject();
        }
    }
    if (best)
        SelectByKeys(best);
}

} // namespace engine
