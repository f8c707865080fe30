/*
 * Runs a small state machine that moves the camera rig along x. Input and callers set the state,
 * and OnUpdate carries it on each frame: momentum first, then the chapter under the camera, then
 * the way to a target. Nearly all movement ends in SetPosition, which keeps it within the map's
 * limits. The current chapter decides which maps are shown and which canvas is searched for
 * buttons. Presses are passed on by hand, from PointerDown through PointerClicked to
 * ReleaseButtion, with currentButton remembering who was pressed.
 */
#include "screens/story/MapCameraScroller.h"

#include "engine/animation/Animator.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Graphic.h"
#include "engine/device/Screen.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"
#include "engine/types/TypeBuilder.h"
#include "game/GameContext.h"
#include "screens/story/ChapterMapUI.h"
#include "screens/story/StageNodeUI.h"
#include "ui/background/StaticBackgroundRenderManager.h"
#include "ui/background/UIBackground.h"
#include "ui/widgets/buttons/BrenzoButton.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <numeric>

namespace
{

// Only the latest movements count for the momentum, so it follows the finger's speed at the end of
// a drag.
constexpr size_t MostMomentumValues = 10;
constexpr float WheelStep = 0.08f; // a line

void TriggerOn(const engine::Button& button, engine::NameHash trigger)
{
    if (auto* animator = button.GetComponent<engine::Animator>())
        animator->SetTrigger(trigger);
}

} // namespace

void MapCameraScroller::Describe(engine::TypeBuilder<MapCameraScroller>& type)
{
    type.Field("m_cameraRig", &MapCameraScroller::m_cameraRig)
        .Field("m_offset", &MapCameraScroller::m_offset)
        .Field("m_snapSpeed", &MapCameraScroller::m_snapSpeed)
        .Field("m_transitionSpeed", &MapCameraScroller::m_transitionSpeed)
        .Field("m_momentumDrag", &MapCameraScroller::m_momentumDrag)
        .Field("m_speedOverride", &MapCameraScroller::m_speedOverride)
        .Field("m_contents", &MapCameraScroller::m_contents)
        .Field("m_background", &MapCameraScroller::m_background)
        .Field("m_canvasGroup", &MapCameraScroller::m_canvasGroup)
        .Field("m_mapButtonCanvases", &MapCameraScroller::m_mapButtonCanvases);
}

void MapCameraScroller::OnCreate()
{
    // The order matters: CurrentButtonCanvas takes the chapter's index as the place in this list.
    // Each map found needs a canvas, as the loop below uses it unchecked.
    if (m_mapButtonCanvases.empty())
        for (const auto* map : GetObject()->GetComponentsInChildren<ChapterMapUI>(engine::Inactive::Include))
            m_mapButtonCanvases.emplace_back(map->GetComponent<engine::Canvas>());
    // GetMapButton searches these canvases itself, so they must not take the touches first.
    for (const auto& canvas : m_mapButtonCanvases)
        canvas->SetTakesTouches(false);
    if (const auto game = GameContext::Instance())
        m_staticBackgroundManager = game->StaticBackgroundRenderManager;
}

// The chapters

int MapCameraScroller::ChapterCount() const
{
    return static_cast<int>(m_background->ChapterMapUI().size());
}

// A map centred at 2 and 1,200 units wide reaches from 1.4 to 2.6. Without a rectangle the area
// shrinks to its centre.
MapCameraScroller::Area MapCameraScroller::AreaOf(int chapter) const
{
    const ChapterMapUI& map = *m_background->ChapterMapUI().at(static_cast<size_t>(chapter));
    const auto* rect = map.GetComponent<engine::RectTransform>();
    const float centre = map.Transform().Position().x;
    const float width = rect ? rect->Size().x / UnitsPerMetre : 0.0f;
    return {centre - width / 2, centre + width / 2};
}

// Both edges belong to the area, and where two areas touch the earlier chapter wins. Without a
// background the answer is 0, which also keeps callers from asking for areas that are not there.
int MapCameraScroller::ChapterAt(float position) const
{
    if (!m_background)
        return 0;
    for (int chapter = 0; chapter < ChapterCount(); ++chapter)
        if (const Area area = AreaOf(chapter); area.left <= position && position <= area.right)
            return chapter;
    return -1;
}

// Clamps the position into each area and keeps the result that moved least. With areas 0 to 1 and
// 1.4 to 2.4, position 1.1 gives 1. On a tie the earlier chapter wins.
float MapCameraScroller::GetClosestValidArea() const
{
    float closest = 0.0f;
    float leastDistance = std::numeric_limits<float>::max();
    for (int chapter = 0; chapter < ChapterCount(); ++chapter)
    {
        const Area area = AreaOf(chapter);
        const float inside = std::clamp(m_currentPosition, area.left, area.right);
        if (const float distance = std::abs(inside - m_currentPosition); distance < leastDistance)
        {
            closest = inside;
            leastDistance = distance;
        }
    }
    return closest;
}

// Only a missing node gives 0; a chapter out of range throws. A node at 1.5 puts the camera at
// 1.41.
float MapCameraScroller::GetStageNodePosition(int chapter, int nodeIndex) const
{
    const StageNodeUI* node = m_background->ChapterMapUI().at(static_cast<size_t>(chapter))->GetStageNode(nodeIndex);
    return node ? node->Transform().Position().x + GetStageNodeOffset() : 0.0f;
}

void MapCameraScroller::UpdateCulling() const
{
    // Between two chapters the maps stay as they were, so both sides of the gap remain visible.
    if (m_currentIndex == -1 || !m_background)
        return;
    int chapter = 0;
    for (const auto& map : m_background->ChapterMapUI())
    {
        const int distance = std::abs(chapter++ - m_currentIndex);
        map->SetActive(distance < 2);
        if (distance == 2) // shows next
            map->ReadLandAhead();
    }
}

// Moving

float MapCameraScroller::MaxMovement() const
{
    // With an offset of −0.5 and contents 5,000 units wide, the highest position is 4.5.
    return m_offset + m_contents->Size().x / UnitsPerMetre;
}

// Changes neither the state nor the current chapter; the next OnUpdate that is not held back
// notices a new chapter and raises the event.
void MapCameraScroller::SetPosition(float position)
{
    m_currentPosition = std::clamp(position, MinMovement(), MaxMovement());
    m_cameraRig->Transform().SetPosition({m_currentPosition, 0.0f, 0.0f});
}

void MapCameraScroller::ResetPosition()
{
    m_cameraRig->Transform().SetPosition({m_currentPosition, 0.0f, 0.0f});
    UpdateCulling();
}

void MapCameraScroller::SetToStageNode(int chapter, int nodeIndex, bool instantly)
{
    if (IsTravelling())
        return;
    const float target = GetStageNodePosition(chapter, nodeIndex);
    if (instantly)
        SetPosition(target);
    else
        SetOut(ScrollingState::Transitioning, target);
}

// Unlike SetToStageNode, this may redirect a journey under way, so quick key presses lead to the
// latest button.
void MapCameraScroller::BringIntoView(const engine::Button& button)
{
    if (m_buttonsEnabled && m_currentState != ScrollingState::Dragging && MayPress(button))
        SetOut(ScrollingState::Transitioning, button.Transform().Position().x + GetStageNodeOffset());
}

void MapCameraScroller::SetOut(ScrollingState state, float target)
{
    m_currentState = state;
    m_targetPosition = std::clamp(target, MinMovement(), MaxMovement()); // or it would never arrive
}

bool MapCameraScroller::IsTravelling() const
{
    return m_currentState == ScrollingState::Snapping || m_currentState == ScrollingState::Transitioning;
}

// The unit depends on the state: a distance per frame for momentum, a plain factor for a drag, a
// distance per second for travel. An override replaces all of them, so 2 makes a drag move the map
// twice as far.
float MapCameraScroller::GetSpeed() const
{
    if (m_speedOverride != NoSpeedOverride)
        return m_speedOverride;
    switch (m_currentState)
    {
    case ScrollingState::Decelerating:
        return m_momentum;
    case ScrollingState::Dragging:
        return 1.0f;
    case ScrollingState::Snapping:
        return m_snapSpeed;
    case ScrollingState::Transitioning:
        return m_transitionSpeed;
    case ScrollingState::Idle:
        break;
    }
    return 0.0f;
}

void MapCameraScroller::MoveScrollBar(float movement)
{
    SetPosition(m_currentPosition + GetSpeed() * movement);
}

void MapCameraScroller::OnUpdate()
{
    // While held back, a journey keeps its state and target and goes on from there afterwards.
    if (!m_buttonsEnabled || (m_staticBackgroundManager && m_staticBackgroundManager->Active()))
        return;
    // The order lets one frame do it all: momentum runs out, the camera is found between chapters,
    // and the way back begins.
    UpdateMomentum();
    UpdateChapter();
    if (IsTravelling())
        MoveToTarget();
}

// With momentum 0.03, a drag of 0.6 and frames of 0.02 s, each frame takes off 0.012: 0.018,
// 0.006, then 0 and Idle. In other states it is cleared, so none is left over.
void MapCameraScroller::UpdateMomentum()
{
    if (m_currentState != ScrollingState::Decelerating)
    {
        m_momentum = 0.0f;
        return;
    }
    m_momentum = engine::MoveTowards(m_momentum, 0.0f, m_momentumDrag * engine::Time::Delta());
    MoveScrollBar(1.0f);
    if (m_momentum == 0.0f)
        m_currentState = ScrollingState::Idle;
}

void MapCameraScroller::UpdateChapter()
{
    const int index = GetCurrentChapter();
    if (index != m_currentIndex)
    {
        // Stored before the event, so that listeners already read the new index. They are also
        // told of −1.
        m_currentIndex = index;
        OnIndexChanged.Raise(index);
        UpdateCulling();
    }
    // Only at rest, as a drag or momentum may still carry the camera across the gap.
    if (index == -1 && m_currentState == ScrollingState::Idle)
        SetOut(ScrollingState::Snapping, GetClosestValidArea());
}

void MapCameraScroller::MoveToTarget()
{
    if (m_targetPosition)
    {
        SetPosition(engine::MoveTowards(m_currentPosition, *m_targetPosition, engine::Time::Delta() * GetSpeed()));
        // The exact comparison works because SetOut clamps the target to the same limits as
        // SetPosition.
        if (m_currentPosition != *m_targetPosition)
            return;
    }
    m_targetPosition.reset();
    m_currentState = ScrollingState::Idle;
}

// Input

void MapCameraScroller::SetActive(bool active)
{
    m_canvasGroup->SetBlocksTouches(active);
    m_canvasGroup->SetInteractable(active);
    if (active)
        return;
    // Stops any movement at once. A target may stay behind, but it is read only while travelling,
    // and SetOut replaces it first.
    m_momentum = 0.0f;
    m_currentState = ScrollingState::Idle;
}

bool MapCameraScroller::IsActive() const
{
    return m_canvasGroup->BlocksTouches();
}

void MapCameraScroller::EnableButtonsAndScrolling(bool enableButtons, std::string allowedButtonTag)
{
    m_buttonsEnabled = enableButtons;
    m_buttonTagEnabled = std::move(allowedButtonTag);
    if (!enableButtons && !IsTravelling()) // it would never come to rest, and only then can the one button be pressed
        m_currentState = ScrollingState::Idle;
}

void MapCameraScroller::DragBegan(const engine::PointerEvent& event)
{
    // A drag may interrupt snapping but not a transition. Dragged and DragEnded ask again, since a
    // transition can begin in the middle of a drag.
    if (!TakesDrags())
        return;
    m_previousDragPosition = event.position;
    m_currentState = ScrollingState::Dragging;
    // Lets go of the button without a click; PointerClicked then finds none to press.
    ReleaseButtion(event);
    m_momentumValues.clear();
}

void MapCameraScroller::Dragged(const engine::PointerEvent& event)
{
    if (!TakesDrags())
        return;
    // The map follows the finger: 200 pixels to the left on a screen 1,000 wide moves the camera
    // by +0.2.
    const float movement = (m_previousDragPosition.x - event.position.x) / static_cast<float>(engine::Screen::Width());
    MoveScrollBar(movement);
    m_previousDragPosition = event.position;
    // After a turn the old movements would cancel out the new ones in the average.
    if (!m_momentumValues.empty() && (m_momentumValues.front() < 0.0f) != (movement < 0.0f))
        m_momentumValues.clear();
    m_momentumValues.push_back(movement);
    if (m_momentumValues.size() > MostMomentumValues)
        m_momentumValues.pop_front();
}

void MapCameraScroller::DragEnded(const engine::PointerEvent&)
{
    if (!TakesDrags())
        return;
    m_currentState = ScrollingState::Decelerating;
    m_previousDragPosition = {};
    const float sum = std::accumulate(m_momentumValues.begin(), m_momentumValues.end(), 0.0f);
    // The average of 0.02, 0.03 and 0.04 gives 0.03 per frame. Without movements it is 0, and the
    // next update comes to rest.
    m_momentum = m_momentumValues.empty() ? 0.0f : sum / static_cast<float>(m_momentumValues.size());
}

void MapCameraScroller::Scrolled(const engine::PointerEvent& event)
{
    if (!m_buttonsEnabled || m_currentState != ScrollingState::Idle)
        return;
    const float wanted = std::clamp(m_currentPosition - event.scroll * WheelStep, MinMovement(), MaxMovement());
    const bool onwards = event.scroll < 0.0f;
    const int neighbour = m_currentIndex + (onwards ? 1 : -1);
    // With areas 0 to 1 and 1.4 to 2.4, one line on from 0.95 wants 1.03, which is in the gap, so
    // the camera travels to 1.4. Where there is no neighbour it takes the step, and UpdateChapter
    // brings it back.
    if (ChapterAt(wanted) != -1 || m_currentIndex == -1 || neighbour < 0 || neighbour >= ChapterCount())
        SetPosition(wanted);
    else // in small steps it would never get across the gap
        SetOut(ScrollingState::Transitioning, onwards ? AreaOf(neighbour).left : AreaOf(neighbour).right);
}

// The buttons on the map

engine::Canvas* MapCameraScroller::CurrentButtonCanvas() const
{
    if (m_mapButtonCanvases.empty())
        return nullptr;
    const int last = static_cast<int>(m_mapButtonCanvases.size()) - 1;
    // Clamping keeps −1 within the list and lets a single canvas serve all chapters.
    return m_mapButtonCanvases[static_cast<size_t>(std::clamp(m_currentIndex, 0, last))].get();
}

bool MapCameraScroller::MayPress(const engine::Button& button) const
{
    const engine::Canvas* canvas = CurrentButtonCanvas();
    // An empty tag allows nothing, or else every button without a tag could be pressed.
    const bool isAllowed =
        m_buttonsEnabled || (!m_buttonTagEnabled.empty() && button.GetObject()->Tag() == m_buttonTagEnabled);
    return isAllowed && button.IsInteractable() && canvas && button.GetObject()->IsBelow(canvas->GetObject());
}

engine::Button* MapCameraScroller::GetMapButton(engine::Vector2 screenPosition) const
{
    // Only a button on the hit graphic's own object counts, and those that may not be pressed are
    // passed over for what else was hit.
    if (const engine::Canvas* canvas = CurrentButtonCanvas())
        for (const engine::Graphic* hit : engine::EventSystem::GraphicsAt(*canvas, screenPosition))
            if (auto* button = hit->GetComponent<engine::Button>(); button && MayPress(*button))
                return button;
    return nullptr;
}

engine::SceneObject* MapCameraScroller::RelayedTo(engine::Vector2 screenPosition) const
{
    const engine::Button* button = GetMapButton(screenPosition);
    return button ? button->GetObject() : nullptr;
}

void MapCameraScroller::PointerDown(const engine::PointerEvent& event)
{
    if (m_currentState != ScrollingState::Idle)
        return;
    // Also forgets an earlier button when there is none here.
    currentButton = GetMapButton(event.position);
    if (!currentButton)
        return;
    currentButton->PointerEntered(event);
    currentButton->PointerDown(event);
    TriggerOn(*currentButton, "Down");
    if (auto* button = dynamic_cast<BrenzoButton*>(currentButton.get()))
        button->OnPressedStart();
}

void MapCameraScroller::PointerClicked(const engine::PointerEvent& event)
{
    if (m_currentState != ScrollingState::Idle || !currentButton)
        return;
    // The click goes to the button remembered from PointerDown, without another search, and comes
    // before the release that clears it.
    currentButton->PointerClicked(event);
    ReleaseButtion(event);
}

// Undoes what PointerDown did, in both the button and its animation. Clearing currentButton makes
// a second call harmless.
void MapCameraScroller::ReleaseButtion(const engine::PointerEvent& event)
{
    if (!currentButton)
        return;
    currentButton->PointerUp(event);
    TriggerOn(*currentButton, "Up");
    if (auto* button = dynamic_cast<BrenzoButton*>(currentButton.get()))
        button->OnPressedEnd();
    currentButton = nullptr;
}
