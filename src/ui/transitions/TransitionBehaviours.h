#pragma once

#include "base/Enum.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Ref.h"

#include <cstdint>

namespace engine
{
class SceneObject;
}

// What the states of screens' and popups' animators tell the interface.

/// The outro is over: the screen or popup can go.
class OutroAnimFinishedBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(OutroAnimFinishedBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
};

/// The popup closes itself. One that is not on top only vanishes.
class ClosePopupBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(ClosePopupBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
};

/// After this state the player sees what has loaded.
class HideLoadingScreenBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(HideLoadingScreenBehaviour, engine::StateBehaviour)

public:
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;
};

/// Something lies over the tab bar.
class ChangeFrameCoverState : public engine::StateBehaviour
{
    ENGINE_TYPE(ChangeFrameCoverState, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

    bool StateIn = true;
    bool StateOut = false;
};

/// Switches the player's hub, to spare its cost while something covers it.
class HubToggleBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(HubToggleBehaviour, engine::StateBehaviour)

public:
    enum class ToggleAction : int32_t
    {
        None,
        Off,
        On,
    };
    ENUM_NAMES_IN_CLASS(ToggleAction, None, Off, On)

    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    void ToggleHub(ToggleAction action);

    engine::Ref<engine::SceneObject> m_playerHub; // empty: the hub screen
    ToggleAction m_stateOnEntry = ToggleAction::None;
    ToggleAction m_stateOnExit = ToggleAction::None;
};
