/*
 * Gives control tests a stage: a 1000 by 500 screen with a canvas, an event system and an Ear that
 * writes what it hears into the story. Make and MakeButton put controls on the canvas, or under a
 * given parent. The input helpers put events into InputQueue and then step the engine, so a test
 * acts first and reads the story or the controls afterwards. Touch is the exception: it queues
 * without stepping.
 */
#pragma once

#include "engine/Probe.h"
#include "engine/controls/Canvas.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Images.h"
#include "engine/controls/Selectable.h"
#include "engine/device/Screen.h"
#include "engine/input/InputEvents.h"

namespace engine::test
{

class Ear : public Component
{
    ENGINE_TYPE_PLAIN(Ear, Component)
public:
    void Click() { Story().push_back("click"); }
    void ClickHere() { Story().push_back("click " + Name()); }
    void Hear(float value) { Story().push_back("value " + std::to_string(value)); }
    void HearOn(bool on) { Story().push_back(on ? "on" : "off"); }
};

class ControlTest : public EngineTest
{
protected:
    ControlTest()
    {
        Screen::SetDevice({1000, 500, {0, 0, 1000, 500}, 96});
        m_canvas = SceneObject::Create("Canvas")->AddComponent<Canvas>();
        SceneObject::Create("Events")->AddComponent<EventSystem>();
        m_ear = SceneObject::Create("Ear")->AddComponent<Ear>();
    }

    /// A coloured control whose lower left corner stands there, in pixels.
    SceneObject* Make(const Rect& place, SceneObject* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create("control", parent ? parent : m_canvas->GetObject());
        auto* rect = object->AddComponent<RectTransform>();
        // Anchors and pivot all sit in the lower left corner, so the anchored position is the
        // control's corner measured from its parent's corner, and the size delta is its whole
        // size.
        rect->SetAnchors({0, 0}, {0, 0});
        rect->SetPivot({0, 0});
        rect->SetAnchoredPosition({place.x, place.y});
        rect->SetSizeDelta({place.width, place.height});
        object->AddComponent<SpriteImage>();
        return object;
    }
    /// One that tells its name when it is clicked.
    Button* MakeButton(const std::string& name, const Rect& place, SceneObject* parent = nullptr)
    {
        SceneObject* object = Make(place, parent);
        object->SetName(name);
        auto* button = object->AddComponent<Button>();
        button->OnClick().AddListener(object->AddComponent<Ear>(), &Ear::ClickHere);
        return button;
    }
    static void Touch(TouchPhase phase, Vector2 position) { InputQueue::Add(TouchEvent{0, phase, position}); }
    // Both phases are queued at once, but a finger changes phase once a frame: the first step sees
    // the press, the second the release.
    void Tap(Vector2 position)
    {
        Touch(TouchPhase::Began, position);
        Touch(TouchPhase::Ended, position);
        Step(2);
    }
    void Hit(Key key)
    {
        for (const bool down : {true, false})
        {
            InputQueue::Add(KeyEvent{key, down});
            Step();
        }
    }
    void Type(const char* text)
    {
        InputQueue::Add(TextEvent{text});
        Step();
    }
    void Drag(Vector2 from, Vector2 to, int frames = 5)
    {
        Touch(TouchPhase::Began, from);
        Step();
        for (int i = 1; i <= frames; ++i)
        {
            // With 5 frames each move covers a fifth of the way, and the last one lands exactly on
            // the target before the finger lifts there.
            Touch(TouchPhase::Moved, from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames)));
            Step();
        }
        Touch(TouchPhase::Ended, to);
        Step();
    }

    Canvas* m_canvas;
    Ear* m_ear;
};

} // namespace engine::test
