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

/// Each round of the state puts in several cartridges; it asks for the next round until "ReloadCount" is used up.
class DivergentAnimationReloadBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(DivergentAnimationReloadBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    int m_ammoAddedInAnimation = 0;
};

/// The reload is over when this state is, whatever its timer says.
class ReloadTimerOverideBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(ReloadTimerOverideBehaviour, engine::StateBehaviour)

public:
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;
};

/// With this state the old cases are out of a revolver's drum.
class RefreshShellDisplay : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(RefreshShellDisplay, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
};

/// The weapon is not lowered during this state.
class RestrictAimingBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE_PLAIN(RestrictAimingBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;
};
