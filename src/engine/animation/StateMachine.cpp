/*
 * Runs one layer of an animator. Each advance fades and moves the playing states, gathers events
 * of their clips and starts at most one transition. The present state is the last in m_playing;
 * those before it fade out. Calls to behaviours are only noted in m_calls and handed over at the
 * end of Advance, so that none of them runs while the states change. Parameter values are shared
 * with the animator and only read here, and used triggers are reported, not cleared. AppendPose
 * turns the playing states into weighted clip shares.
 */
#include "engine/animation/StateMachine.h"

#include "engine/animation/ClipEvents.h"

#include <algorithm>
#include <cmath>

namespace engine
{

namespace
{

using Controller = AnimatorController;

// Brings each kind of parameter to a float, a trigger to 1 when set and 0 when not, so that
// conditions, speeds and blends need no cases by type.
float NumberOf(const Controller::Value& value)
{
    return std::visit(
        [](const auto& held) {
            if constexpr (std::is_same_v<std::decay_t<decltype(held)>, Controller::Trigger>)
                return held.set ? 1.0f : 0.0f;
            else
                return static_cast<float>(held);
        },
        value);
}

bool Holds(const Controller::Condition& condition, const AnimatorValues& values)
{
    const float value = NumberOf(values[condition.parameter]);
    switch (condition.test)
    {
    case Controller::Condition::Test::Is:
        return value == condition.value;
    case Controller::Condition::Test::IsNot:
        return value != condition.value;
    case Controller::Condition::Test::Greater:
        return value > condition.value;
    case Controller::Condition::Test::Less:
        return value < condition.value;
    case Controller::Condition::Test::AtLeast:
        return value >= condition.value;
    case Controller::Condition::Test::AtMost:
        return value <= condition.value;
    }
    return false;
}

/// Whether a state's time passed this point since `before`. A loop passes it again in every lap.
bool Passed(float point, double before, double now, bool loops)
{
    // With a point of 0.8, a loop going from 1.7 to 1.9 passes it, as floor(1.1) exceeds
    // floor(0.9); from 1.9 to 2.1 it does not. Without loops the answer stays true once the point
    // is reached, so a condition that comes true later can still open the way.
    return now >= point && (!loops || std::floor(now - point) > std::floor(before - point));
}

std::vector<std::unique_ptr<StateBehaviour>> CopyBehaviours(const Controller::State& state)
{
    std::vector<std::unique_ptr<StateBehaviour>> copies;
    for (const std::unique_ptr<StateBehaviour>& original : state.behaviours)
    {
        const Type& type = original->GetType();
        // Created through the original's own type, so that a derived behaviour keeps its class and
        // its fields.
        copies.emplace_back(static_cast<StateBehaviour*>(type.Create()));
        type.CopyFields(copies.back().get(), original.get());
    }
    return copies;
}

} // namespace

// Keeps references to the controller, its layer and the values, so all must outlive this object. A
// binding of -1 means that the clip was not bound yet.
StateMachine::StateMachine(const AnimatorController& controller, int layer, AnimatorValues& values)
    : m_controller(controller), m_layer(controller.Layers()[static_cast<size_t>(layer)]), m_values(values),
      m_index(layer), m_weight(m_layer.weight), m_bindings(controller.Clips().size(), -1)
{
    for (const State& state : m_layer.states)
        m_behaviours.push_back(CopyBehaviours(state));
}

void StateMachine::SetWeight(float weight)
{
    m_weight = std::clamp(weight, 0.0f, 1.0f);
}

// No behaviour hears of an exit, and calls still waiting are dropped. The behaviours and bindings
// stay; the next advance enters state 0.
void StateMachine::Reset()
{
    m_playing.clear();
    m_calls.clear();
    m_weight = m_layer.weight;
}

// Switches at once, without a fade, and begins again even if the state is the present one. The
// calls for exit and entry wait for the next advance.
bool StateMachine::Play(NameHash name, float normalisedTime)
{
    const auto found = std::find_if(m_layer.states.begin(), m_layer.states.end(),
                                    [&](const State& state) { return state.hash == name; });
    if (found == m_layer.states.end())
        return false;
    Enter(static_cast<size_t>(found - m_layer.states.begin()), 0.0f, normalisedTime);
    return true;
}

// Before the first advance this describes state 0 at its start without entering it, so the layer
// needs at least one state.
AnimatorState StateMachine::Current()
{
    if (!m_playing.empty())
        return Describe(m_playing.back());
    PlayingState first;
    Measure(first);
    return Describe(first);
}

AnimatorState StateMachine::Describe(const PlayingState& playing) const
{
    const State& state = StateOf(playing);
    return {.name = state.name,
            .hash = state.hash,
            .normalisedTime = static_cast<float>(playing.NormalisedTime()),
            .length = playing.length};
}

void StateMachine::Advance(float seconds, AnimatorCalls& calls)
{
    if (m_playing.empty())
        Enter(0, 0.0f);
    // Taken before the states move, as TakeTransition needs both ends of this step to tell which
    // points were passed.
    const double before = m_playing.back().NormalisedTime();
    for (PlayingState& playing : m_playing)
    {
        playing.fade.Advance(seconds);
        Move(playing, seconds, calls);
    }
    // The present state is never over: its weight is 1 or still has a rate above 0. So back()
    // stays valid below.
    std::erase_if(m_playing, [](const PlayingState& playing) { return playing.fade.IsOver(); });
    // A state entered by Play or at the top of this advance gets its entry now and its first
    // update in the next.
    if (!m_playing.back().isNew)
        Call(m_playing.back(), &StateBehaviour::OnStateUpdate);
    if (const Transition* transition = TakeTransition(before, calls.usedTriggers))
        Enter(transition->target, transition->fade);
    m_playing.back().isNew = false;

    // Calls noted by Play since the last advance come first, then those of this one, in the order
    // update, exit, entry.
    calls.behaviours.insert(calls.behaviours.end(), m_calls.begin(), m_calls.end());
    m_calls.clear();
}

void StateMachine::Enter(size_t state, float fade, float normalisedTime)
{
    if (!m_playing.empty())
        Call(m_playing.back(), &StateBehaviour::OnStateExit);
    const float ownFade = m_playing.empty() ? 0.0f : fade;
    // States already fading get a new rate too, so the sum stays one. Weights of 0.25 and 0.75
    // with a fade of 0.5 s get rates of -0.5 and -1.5, against +2 for the new state.
    for (PlayingState& playing : m_playing)
        playing.fade.To(0.0f, ownFade);
    // Without a fade this removes all older states; with one, only those whose weight was 0
    // already.
    std::erase_if(m_playing, [](const PlayingState& playing) { return playing.fade.IsOver(); });

    PlayingState& entered = m_playing.emplace_back();
    entered.state = state;
    entered.fade.To(1.0f, ownFade);
    // Must come before the lines below, which need to know whether the state loops. A start at
    // 2.25 then gives lap 2 and phase 0.25 in a loop, else phase 1.
    Measure(entered);
    const float laps = std::floor(normalisedTime);
    entered.laps = entered.loops ? laps : 0.0f;
    entered.phase = entered.loops ? normalisedTime - laps : std::clamp(normalisedTime, 0.0f, 1.0f);
    Call(entered, &StateBehaviour::OnStateEnter);
}

// The description is made now, so the behaviour later sees the time at which the call was noted.
void StateMachine::Call(const PlayingState& playing, AnimatorCalls::Callback callback)
{
    for (const std::unique_ptr<StateBehaviour>& behaviour : m_behaviours[playing.state])
        m_calls.push_back({behaviour.get(), callback, Describe(playing)});
}

// The length follows the blend: clips of 1 s at 0.25 and 2 s at 0.75 give 1.75 s. The strongest
// clip decides about looping. A state without clips lasts one second, so its time still runs and
// timed transitions can open.
void StateMachine::Measure(PlayingState& playing)
{
    constexpr float LengthWithoutClip = 1.0f;
    playing.length = 0.0f;
    playing.loops = false;
    const std::vector<ClipPart>& clips = ClipsOf(playing);
    for (const ClipPart& part : clips)
        playing.length += part.weight * Clip(part.clip)->Length();
    if (clips.empty())
        playing.length = LengthWithoutClip;
    else
        playing.loops = Clip(clips.front().clip)->Loops();
}

void StateMachine::Move(PlayingState& playing, float seconds, AnimatorCalls& calls)
{
    // Measured in every step, since parameters may change the blend. It also leaves this state's
    // clips in m_clips, which the events below read.
    Measure(playing);
    const State& state = StateOf(playing);
    const float speed = state.speed * (state.speedParameter ? NumberOf(m_values[*state.speedParameter]) : 1.0f);
    const float from = playing.phase;
    // A negative speed holds the state still, and a length of 0 jumps to the end. From phase 0.9,
    // half a second of a 2 s clip leads to 1.15: a loop goes on at 0.15 of its next lap, others
    // stop at 1.
    const float to = playing.length > 0.0f ? from + std::max(seconds * speed, 0.0f) / playing.length : 1.0f;
    const float laps = playing.loops ? std::floor(to) : 0.0f;
    playing.phase = playing.loops ? to - laps : std::min(to, 1.0f);
    playing.laps += laps;

    if (!m_clips.empty())
    {
        const AnimationClip& strongest = *Clip(m_clips.front().clip);
        const float length = strongest.Length();
        // Only the strongest clip of a blend raises events. After a lap the end time may lie
        // before the start: 1.8 s to 0.3 s in the example above.
        AppendEvents(strongest, {from * length, playing.phase * length, !playing.isBegun, laps > 0.0f}, calls.events);
    }
    playing.isBegun = true;
}

const AnimatorController::Transition* StateMachine::TakeTransition(double before, std::vector<size_t>& usedTriggers)
{
    const PlayingState& present = m_playing.back();
    const auto isTrigger = [&](const Controller::Condition& condition) {
        return std::holds_alternative<Controller::Trigger>(m_values[condition.parameter]);
    };
    const auto take = [&](const Transition& transition, bool isFromAnywhere) {
        if (transition.after > 0.0f && !Passed(transition.after, before, present.NormalisedTime(), present.loops))
            return false;
        // Rows are alternatives, and within a row all conditions must hold. An empty row holds at
        // once, but a transition without rows does not open.
        for (const std::vector<Controller::Condition>& row : transition.when)
        {
            // From anywhere to itself only on demand, else it would begin again in every frame.
            const bool isOnDemand = std::any_of(row.begin(), row.end(), isTrigger);
            if ((isFromAnywhere && transition.target == present.state && !isOnDemand) ||
                !std::all_of(row.begin(), row.end(), [&](const auto& each) { return Holds(each, m_values); }))
                continue;
            for (const Controller::Condition& condition : row)
                if (isTrigger(condition))
                    usedTriggers.push_back(condition.parameter);
            return true;
        }
        return false;
    };
    // Ways from anywhere go before the state's own, and the first that opens wins. The pointer
    // leads into the controller's layer, so it stays valid while Enter changes m_playing.
    for (const Transition& transition : m_layer.fromAnywhere)
        if (take(transition, true))
            return &transition;
    for (const Transition& transition : StateOf(present).transitions)
        if (take(transition, false))
            return &transition;
    return nullptr;
}

// The result is the shared m_clips, which the next call overwrites. Only the first place is sorted
// out; the others follow in no set order.
const std::vector<StateMachine::ClipPart>& StateMachine::ClipsOf(const PlayingState& playing)
{
    m_clips.clear();
    CollectClips(StateOf(playing).motion, 1.0f);
    const auto strongest = std::max_element(m_clips.begin(), m_clips.end(),
                                            [](const ClipPart& a, const ClipPart& b) { return a.weight < b.weight; });
    if (strongest != m_clips.end())
        std::swap(*strongest, m_clips.front());
    return m_clips;
}

void StateMachine::CollectClips(const Motion& motion, float weight)
{
    if (weight <= 0.0f)
        return;
    if (motion.clip && Clip(*motion.clip))
        m_clips.push_back({*motion.clip, weight});
    if (motion.parts.empty())
        return;
    const float place = NumberOf(m_values[motion.parameter]);
    // Expects the parts in rising order of place. Before the first or from the last on, that part
    // takes the whole weight.
    const auto next =
        std::find_if(motion.parts.begin(), motion.parts.end(), [&](const Motion& part) { return part.place > place; });
    if (next == motion.parts.begin())
        return CollectClips(*next, weight);
    const Motion& last = *(next - 1);
    if (next == motion.parts.end())
        return CollectClips(last, weight);
    // The divisor is above 0, because last.place <= place < next->place. With places 0 and 2 and a
    // value of 0.5, the share is 0.25: the lower part gets 0.75 of the weight, the upper 0.25.
    const float share = (place - last.place) / (next->place - last.place);
    CollectClips(last, weight * (1.0f - share));
    CollectClips(*next, weight * share);
}

void StateMachine::AppendPose(SceneObject& root, AnimationTargets& targets, std::vector<ClipShare>& pose)
{
    float sum = 0.0f;
    for (const PlayingState& playing : m_playing)
        sum += playing.fade.weight;
    for (PlayingState& playing : m_playing)
    {
        // Skipping these also keeps a sum of 0 from ever being a divisor.
        if (playing.fade.weight <= 0.0f)
            continue;
        for (const ClipPart& part : ClipsOf(playing))
        {
            const AnimationClip& clip = *Clip(part.clip);
            int& binding = m_bindings[part.clip];
            // A state binds its clips when it first shows and reuses them afterwards. A clip that
            // joins its blend later is bound only if it has no binding yet.
            if (binding < 0 || !playing.isBound)
                binding = targets.Bind(root, clip);
            pose.push_back({.binding = binding,
                            .time = playing.phase * clip.Length(),
                            .weight = part.weight * playing.fade.weight / sum,
                            .layer = m_index,
                            .layerWeight = m_weight});
        }
        playing.isBound = true;
    }
}

} // namespace engine
