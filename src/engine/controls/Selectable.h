#pragma once

#include "engine/animation/AnimatedComponent.h"
#include "engine/controls/Pointer.h"
#include "engine/events/Binding.h"
#include "engine/maths/Colour.h"
#include "engine/objects/Component.h"

#include <vector>

namespace engine
{

class Graphic;

/// A control that can be pressed, and shows it: its graphic takes on a tint, its content sinks, its edge vanishes.
class Selectable : public Component,
                   public AnimatedComponent,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public SelectHandler
{
    ENGINE_TYPE(Selectable, Component)

public:
    /// Its own switch.
    bool Interactable() const { return m_interactable; }
    void SetInteractable(bool interactable);
    /// With the groups around it.
    bool IsInteractable() const;
    /// Where keys and gamepads begin when nothing within their reach is selected.
    bool IsMain() const { return m_isMain; }
    void SetMain(bool isMain) { m_isMain = isMain; }
    /// A direction was pressed while it is selected. False leaves it to move the selection.
    virtual bool Nudge([[maybe_unused]] Vector2 direction) { return false; }

    static const std::vector<Selectable*>& All();
    /// A group around it changed.
    void GroupChanged();
    void OnFieldsAnimated() override;

    void PointerEntered(const PointerEvent& event) override;
    void PointerExited(const PointerEvent& event) override;
    void PointerDown(const PointerEvent& event) override;
    void PointerUp(const PointerEvent& event) override;
    void Selected() override;
    void Deselected() override;

protected:
    enum class Look
    {
        Normal,
        Highlighted,
        Pressed,
        Disabled,
    };

    void OnEnable() override;
    void OnDisable() override;
    /// Called when the look changes, and at once when enabled.
    virtual void Show(Look look, bool atOnce);
    bool IsPressed() const { return m_isPressed; }

private:
    Look CurrentLook() const;
    void Refresh(bool atOnce = false);

    bool m_interactable = true;
    bool m_isMain = false;
    Ref<Graphic> m_graphic;
    Colour m_normalColour;
    Colour m_highlightedColour;
    Colour m_pressedColour{0.88f, 0.88f, 0.88f};
    Colour m_disabledColour{1, 1, 1, 0.5f};
    Ref<SceneObject> m_content; // sinks while pressed
    Ref<SceneObject> m_edge;    // vanishes while pressed
    Ref<SceneObject> m_focus;   // shows while keys have selected it
    float m_sink = 3.0f;

    Look m_look = Look::Normal;
    bool m_isPressed = false;
    bool m_isHovered = false;
    bool m_isSelected = false;
    bool m_hasSunk = false;
};

class Button : public Selectable, public PointerClickHandler, public SubmitHandler
{
    ENGINE_TYPE(Button, Selectable)

public:
    BindingList& OnClick() { return m_onClick; }
    /// As if it had been clicked.
    void Press();

    void PointerClicked(const PointerEvent& event) override;
    void Submitted() override;

private:
    BindingList m_onClick;
};

class ToggleGroup;

class Toggle : public Selectable, public PointerClickHandler, public SubmitHandler
{
    ENGINE_TYPE(Toggle, Selectable)

public:
    bool IsOn() const { return m_isOn; }
    /// Tells listeners only when the value differs.
    void SetIsOn(bool isOn);
    void SetIsOnSilently(bool isOn);
    void SetGroup(ToggleGroup* group);
    BindingList& OnValueChanged() { return m_onValueChanged; }

    void PointerClicked(const PointerEvent& event) override;
    void Submitted() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ShowMark() const;

    bool m_isOn = false;
    Ref<SceneObject> m_mark; // shown while on
    Ref<ToggleGroup> m_group;
    BindingList m_onValueChanged;
};

/// Toggles of which one at most is on.
class ToggleGroup final : public Component
{
    ENGINE_TYPE(ToggleGroup, Component)

public:
    /// In the order in which they joined.
    const std::vector<Ref<Toggle>>& Toggles() const { return m_toggles; }

private:
    friend class Toggle;
    void Join(Toggle& toggle);
    void Leave(const Toggle& toggle);
    void TurnedOn(const Toggle& toggle);
    bool NeedsOn(const Toggle& toggle) const; // the last one stays on

    bool m_allowNone = false;
    std::vector<Ref<Toggle>> m_toggles;
};

} // namespace engine
