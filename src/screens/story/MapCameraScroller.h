#pragma once

#include "engine/controls/Pointer.h"
#include "engine/controls/TouchRelay.h"
#include "engine/events/Event.h"
#include "engine/objects/Component.h"

#include <cstdint>
#include <deque>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class Button;
class Canvas;
class CanvasGroup;
class RectTransform;
} // namespace engine
class StaticBackgroundRenderManager;
class UIBackground;

/// Moves the camera sideways over a map that is wider than the screen: under a finger, on by momentum, back into the
/// nearest chapter, and to a stage. It takes all touches of the map and presses the buttons itself, so that a drag that
/// begins on one is no click.
///
/// Positions are x in the world, where a drag across the screen is 1, and so are 1,000 units of the map.
class MapCameraScroller : public engine::Component,
                          public engine::BeginDragHandler,
                          public engine::DragHandler,
                          public engine::EndDragHandler,
                          public engine::PointerDownHandler,
                          public engine::PointerClickHandler,
                          public engine::ScrollHandler,
                          public engine::TouchRelay
{
    ENGINE_TYPE(MapCameraScroller, engine::Component)

public:
    enum class ScrollingState : int32_t
    {
        Idle,
        Decelerating,
        Dragging,
        Snapping,
        Transitioning,
    };
    static constexpr float NoSpeedOverride = -1.0f;
    static constexpr float UnitsPerMetre = 1000.0f;

    /// The chapter under the camera; −1 between two.
    int CurrentIndex() const { return m_currentIndex; }
    engine::Event<int> OnIndexChanged;
    /// The same, without waiting for the next frame.
    int GetCurrentChapter() const { return ChapterAt(m_currentPosition); }
    ScrollingState CurrentState() const { return m_currentState; }

    // Input

    void SetActive(bool active);
    bool IsActive() const;
    /// Without, the map stands still, and only a button with this tag can be pressed.
    void EnableButtonsAndScrolling(bool enableButtons, std::string allowedButtonTag);
    engine::Canvas* CurrentButtonCanvas() const;
    bool MayPress(const engine::Button& button) const;

    // Moving

    float Position() const { return m_currentPosition; }
    float MinMovement() const { return m_offset; }
    float MaxMovement() const;
    void SetPosition(float position);
    /// Puts the camera back, after somebody else has moved it.
    void ResetPosition();
    /// Nothing happens while it is snapping or on its way to a node.
    void SetToStageNode(int chapter, int nodeIndex, bool instantly);
    void SetChapter(int chapter, bool instantly) { SetToStageNode(chapter, 0, instantly); }
    /// For a button that keys have selected.
    void BringIntoView(const engine::Button& button);
    /// The camera stops so far from a node.
    static constexpr float GetStageNodeOffset() { return -0.09f; }
    /// 0 for one that is not there.
    float GetStageNodePosition(int chapter, int nodeIndex) const;

    float SpeedOverride() const { return m_speedOverride; }
    void SetSpeedOverride(float speed) { m_speedOverride = speed; }

    void DragBegan(const engine::PointerEvent& event) override;
    void Dragged(const engine::PointerEvent& event) override;
    void DragEnded(const engine::PointerEvent& event) override;
    void PointerDown(const engine::PointerEvent& event) override;
    void PointerClicked(const engine::PointerEvent& event) override;
    void Scrolled(const engine::PointerEvent& event) override;
    engine::SceneObject* RelayedTo(engine::Vector2 screenPosition) const override;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    /// Where the camera may rest in a chapter.
    struct Area
    {
        float left;
        float right;
    };
    int ChapterCount() const;
    Area AreaOf(int chapter) const;
    int ChapterAt(float position) const;
    float GetClosestValidArea() const;

    float GetSpeed() const;
    void MoveScrollBar(float movement);
    void SetOut(ScrollingState state, float target);
    bool IsTravelling() const;
    void UpdateMomentum();
    void UpdateChapter();
    void MoveToTarget();
    void UpdateCulling() const;

    bool TakesDrags() const { return m_buttonsEnabled && m_currentState != ScrollingState::Transitioning; }
    engine::Button* GetMapButton(engine::Vector2 screenPosition) const;
    void ReleaseButtion(const engine::PointerEvent& event);

    engine::Ref<engine::SceneObject> m_cameraRig;
    float m_offset = -0.5f;         // the lowest position
    float m_snapSpeed = 1.0f;       // per second
    float m_transitionSpeed = 1.0f; // per second
    float m_momentumDrag = 0.0f;    // momentum lost per second
    float m_speedOverride = NoSpeedOverride;
    engine::Ref<engine::RectTransform> m_contents; // as wide as the camera's way is long
    engine::Ref<UIBackground> m_background;        // has the chapters; none given: the map is in one piece
    engine::Ref<engine::CanvasGroup> m_canvasGroup;
    std::vector<engine::Ref<engine::Canvas>> m_mapButtonCanvases; // of each chapter; none given: those on the chapters

    engine::Ref<StaticBackgroundRenderManager> m_staticBackgroundManager;
    ScrollingState m_currentState = ScrollingState::Idle;
    int m_currentIndex = 0;
    float m_currentPosition = 0.0f;
    std::optional<float> m_targetPosition;
    engine::Vector2 m_previousDragPosition;    // pixels
    float m_momentum = 0.0f;                   // per frame
    std::deque<float> m_momentumValues;        // the last movements of the drag, all in one direction
    engine::Ref<engine::Button> currentButton; // under the finger
    bool m_buttonsEnabled = true;
    std::string m_buttonTagEnabled;
};
