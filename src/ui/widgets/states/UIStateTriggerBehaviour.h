#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Ref.h"

#include <string>

class UIStateRules;

/// Gives an element another look when an animator comes to a state, and when it leaves it.
class UIStateTriggerBehaviour : public engine::StateBehaviour
{
    ENGINE_TYPE(UIStateTriggerBehaviour, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState& state) override;
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState& state) override;

private:
    void ApplyStateRule(const std::string& rule);

    std::string m_onEnterTrigger; // tags; empty: nothing changes
    std::string m_onExitTrigger;
    engine::Ref<UIStateRules> m_stateRules; // empty: those of the player's hub
};
