#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationTargets.h"
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Fade.h"
#include "engine/animation/StateBehaviour.h"

#include <memory>
#include <vector>

namespace engine
{

/// What an animator has to call after it moved on.
struct AnimatorCalls
{
    using Callback = void (StateBehaviour::*)(Animator&, const AnimatorState&);
    struct ToBehaviour
    {
        StateBehaviour* behaviour;
        Callback callback;
        AnimatorState state;
    };
    std::vector<const AnimationClip::Event*> events;
    std::vector<ToBehaviour> behaviours;
    std::vector<size_t> usedTriggers; // parameters; they stay set until all layers had their turn
};

/// The present parameters of an animator, in the order of its controller.
using AnimatorValues = std::vector<AnimatorController::Value>;

/// One layer of an animator: the state it is in, and those that still fade out.
class StateMachine
{
public:
    StateMachine(const AnimatorController& controller, int layer, AnimatorValues& values);

    void Advance(float seconds, AnimatorCalls& calls);
    /// Adds what its states show now.
    void AppendPose(SceneObject& root, AnimationTargets& targets, std::vector<ClipShare>& pose);

    AnimatorState Current();
    /// False when the layer has no such state.
    bool Play(NameHash state, float normalisedTime);
    /// Back to before the first state was entered.
    void Reset();

    void SetWeight(float weight);

private:
    using State = AnimatorController::State;
    using Transition = AnimatorController::Transition;
    using Motion = AnimatorController::Motion;

    struct ClipPart
    {
        size_t clip; // of the controller
        float weight;
    };
    struct PlayingState
    {
        size_t state = 0;
        double laps = 0.0;   // full ones
        float phase = 0.0f;  // 0 to 1 within the present lap
        float length = 0.0f; // seconds
        bool loops = false;
        Fade fade;
        bool isNew = true;    // entered since the last advance: its updates begin with the next
        bool isBegun = false; // it has moved
        bool isBound = false;
        double NormalisedTime() const { return laps + phase; }
    };

    const State& StateOf(const PlayingState& playing) const { return m_layer.states[playing.state]; }
    const AnimationClip* Clip(size_t index) const { return m_controller.Clips()[index].get(); }
    AnimatorState Describe(const PlayingState& playing) const;

    void Enter(size_t state, float fade, float normalisedTime = 0.0f);
    void Move(PlayingState& playing, float seconds, AnimatorCalls& calls);
    /// The way that opened since `before`, if any. It uses up its triggers.
    const Transition* TakeTransition(double before, std::vector<size_t>& usedTriggers);
    /// Notes the call for all behaviours of the state.
    void Call(const PlayingState& playing, AnimatorCalls::Callback callback);

    /// What a state shows now, the strongest first.
    const std::vector<ClipPart>& ClipsOf(const PlayingState& playing);
    void CollectClips(const Motion& motion, float weight);
    void Measure(PlayingState& playing);

    const AnimatorController& m_controller;
    const AnimatorController::Layer& m_layer;
    AnimatorValues& m_values;
    int m_index;
    float m_weight;
    std::vector<PlayingState> m_playing;                                    // the present one last
    std::vector<std::vector<std::unique_ptr<StateBehaviour>>> m_behaviours; // by state
    std::vector<AnimatorCalls::ToBehaviour> m_calls;                        // due at the next advance
    std::vector<int> m_bindings;                                            // by clip of the controller
    std::vector<ClipPart> m_clips;                                          // kept for its memory
};

} // namespace engine
