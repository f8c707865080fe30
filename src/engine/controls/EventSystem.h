#pragma once

#include "engine/controls/Pointer.h"
#include "engine/objects/ComponentCallbacks.h"

#include <vector>

namespace engine
{

class Canvas;
class Graphic;

/// Brings fingers, mouse, keys and gamepads to the controls, and knows which one is selected. Without one of these in
/// the scenes controls rest.
class EventSystem final : public Component
{
    ENGINE_TYPE(EventSystem, Component)

public:
    /// The first that is switched on.
    static EventSystem* Current();

    SceneObject* Selected() const { return m_selected.get(); }
    void Select(SceneObject* object);
    /// Whether a press on this control would be the second half of a double click that was meant for another, which has
    /// made room for it. Nobody wants both.
    bool EndsDoubleClick(Vector2 position, const SceneObject* control) const;
    /// Takes keys and gamepads to the control that the player needs next. Fingers and mice need no such help.
    void LeadKeysTo(SceneObject* control);

    /// What is touchable under a point of the screen, the topmost first.
    static std::vector<Graphic*> GraphicsAt(Vector2 screenPosition);
    /// On one canvas only, also while its controls are switched off for ordinary touches.
    static std::vector<Graphic*> GraphicsAt(const Canvas& canvas, Vector2 screenPosition);

    /// Hands an event to the nearest object at or above this one that wants it, inside the error barrier; returns that
    /// object. Code sends events of its own in the same way.
    template <typename Handler, typename Call>
    static SceneObject* Send(SceneObject* object, Call&& call)
    {
        SceneObject* receiver = ReceiverOf<Handler>(object);
        if (receiver)
            for (Component* component :
                 std::vector<Component*>(receiver->Components().begin(), receiver->Components().end()))
                if (auto* handler = dynamic_cast<Handler*>(component);
                    handler && !component->IsDestroyed() && component->Enabled())
                    ComponentCallbacks::Guarded(*component, [&](Component&) { call(*handler); });
        return receiver;
    }
    template <typename Handler>
    static SceneObject* ReceiverOf(SceneObject* object)
    {
        for (; object; object = object->Parent())
            for (Component* component : object->Components())
                if (component->Enabled() && dynamic_cast<Handler*>(component))
                    return object;
        return nullptr;
    }

    /// Reads this frame's input; the engine calls it before the updates.
    void Process();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Finger
    {
        PointerEvent event;
        Ref<SceneObject> dragged;
        bool mayClick = true;
    };
    struct Click
    {
        Ref<SceneObject> control;
        Vector2 position;
        float time = -1.0f; // unscaled
    };
    void ProcessFinger(int finger, Vector2 position, bool began, bool ended, bool cancelled);
    void ProcessHover();
    void ProcessKeys();
    void TurnToKeys();
    void Press(Finger& finger);
    void Move(Finger& finger);
    void Release(Finger& finger, bool cancelled);
    void Hover(PointerEvent& event, SceneObject* target);
    /// Hands the selection on where the selected control is gone or covered; whether it had to.
    bool LeaveCoveredSelection();
    /// What was selected before it was covered, else the main control; none when neither is in reach.
    SceneObject* WhereKeysBegin();
    void KeepSelectionInReach();
    void MoveSelection(Vector2 direction);
    void SelectTowards(Vector2 direction);
    void SelectByKeys(SceneObject* control);

    int m_dragThreshold = 10; // pixels that a finger may wander before its touch is a drag
    std::vector<Finger> m_fingers;
    PointerEvent m_mouse;
    Click m_lastClick;
    Ref<SceneObject> m_selected;
    std::vector<Ref<SceneObject>> m_coveredSelections; // the newest last
    bool m_isMakeshift = false;                        // the selection only waits for a main control
    bool m_keysInUse = false;                          // since the last touch or click
    float m_nextLook = 0.0f;                           // unscaled time
    float m_nextMove = 0.0f;                           // unscaled time from which a held direction selects again
};

} // namespace engine
