#pragma once

#include "engine/animation/StateBehaviour.h"
#include "engine/objects/Component.h"

#include <string>

class CompanionBehaviour;

/// On a companion's model: passes on what its clips call for.
class CompanionAnimationEvents : public engine::Component
{
    ENGINE_TYPE(CompanionAnimationEvents, engine::Component)

public:
    void OnAlertStateEntered();
    void PlayScreenEffect();
    void PlayBloodEffect();
    void SetCompanionPaused(bool pause);
    /// One of the companion's own: "Paws".
    void TriggerAudio(const std::string& sound);

private:
    CompanionBehaviour* Companion() const;
};

/// For states during which the animation alone moves the companion.
class DisableCompanionDuringAnimation : public engine::StateBehaviour
{
    ENGINE_TYPE(DisableCompanionDuringAnimation, engine::StateBehaviour)

public:
    void OnStateEnter(engine::Animator& animator, const engine::AnimatorState&) override { Pause(animator, true); }
    void OnStateExit(engine::Animator& animator, const engine::AnimatorState&) override { Pause(animator, false); }

private:
    void Pause(engine::Animator& animator, bool pause);

    engine::Ref<CompanionBehaviour> m_companionBehaviour;
};
