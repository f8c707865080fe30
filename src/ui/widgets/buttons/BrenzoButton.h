#pragma once

#include "base/Enum.h"
#include "engine/animation/NameHash.h"
#include "engine/controls/Selectable.h"

#include <cstdint>

namespace engine
{
class Animator;
}

/// The push button of screens and popups. Besides the looks that every button has, it tells an animator how it is, in
/// the number "State".
class BrenzoButton : public engine::Button
{
    ENGINE_TYPE(BrenzoButton, engine::Button)

public:
    enum class State : int32_t
    {
        None,
        Normal,
        Pressed,
        Disabled,
    };

    engine::Animator* Animator() const { return m_animator.get(); }
    void SetAnimator(engine::Animator* animator);
    engine::SceneObject* HoverObject() const { return m_hoverObject.get(); }

    // For whoever presses it in the player's place. It stays pressed until the end is told.
    void OnPressedStart();
    void OnPressedEnd();
    void SetState(State state, bool onlyIfNew);

    void PointerEntered(const engine::PointerEvent& event) override;
    void PointerExited(const engine::PointerEvent& event) override;
    void PointerDown(const engine::PointerEvent& event) override;
    void PointerUp(const engine::PointerEvent& event) override;
    void PointerClicked(const engine::PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override { RefreshState(); }
    void OnDisable() override;

private:
    void RefreshState();
    void ShowHover(bool hovered) const;

    engine::Ref<engine::Animator> m_animator;
    bool m_clickTriggerMode = false; // clicks wherever the finger is lifted, if that is near enough
    float m_DPIThreshold = 2.0f;     // inches that the finger may travel then
    engine::Vector2 m_mouseDownPos;
    engine::Ref<engine::SceneObject> m_hoverObject; // shown under a mouse, but not on phones
    State m_state = State::None;
    bool m_animatorHasStateParam = false;

    static constexpr engine::NameHash StateParameter = "State";
};
