#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Ref.h"

#include <string>

class AmmoComponentInterruptableReload;

// What the states of weapons' animators do to the weapon and the hands.

/// Lesser movements, such as stumbles, are not shown during this state.
class AnimatorStateLock : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimatorStateLock, engine::StateBehaviour)

public:
    void OnStateUpdate(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    bool m_stayLockedOnExit = false;
};

/// Sets a parameter when the state is entered, or when it is left.
class AnimParameterToggle : public engine::StateBehaviour
{
    ENGINE_TYPE(AnimParameterToggle, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    std::string m_parameterName;
    bool m_parameterSetting = false;
    bool m_onEnter = true;
};

/// Each round of the state puts some cartridges in. Only for weapons that are reloaded that way.
class IndividualBulletReloadBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(IndividualBulletReloadBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    engine::Ref<AmmoComponentInterruptableReload> m_ammoComponent;
};
