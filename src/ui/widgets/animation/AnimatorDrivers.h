#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/controls/Pointer.h"
#include "engine/objects/Component.h"

#include <string>
#include <vector>

/// Tells the animator beside it whether a finger is down on the control.
class ButtonAnimatorHoldState : public engine::Component,
                                public engine::PointerDownHandler,
                                public engine::PointerUpHandler
{
    ENGINE_TYPE(ButtonAnimatorHoldState, engine::Component)

public:
    void PointerDown(const engine::PointerEvent&) override;
    void PointerUp(const engine::PointerEvent&) override;

protected:
    void OnCreate() override;

private:
    std::string m_holdStateID = "HeldDown";
    engine::Ref<engine::Animator> m_animator;
};

/// Switches the animator beside it on and off with itself.
class AnimatorOptimizer : public engine::Component
{
    ENGINE_TYPE_PLAIN(AnimatorOptimizer, engine::Component)

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Animator> m_animator;
};

/// Forgets triggers that were set too early to mean this state.
class ResetTriggersOnEnterAnimatorBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(ResetTriggersOnEnterAnimatorBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    std::vector<std::string> m_triggersToReset;
};
