/*
 * Plays clips by name and blends them into one pose. Starting a clip goes through CrossFade to
 * FadeTo, which fades the other states out and this one in. Each Advance then moves fades and
 * clips, starts a queued clip if it is due, writes the pose and calls the events last. A state's
 * fade weight, not its playing flag, decides whether it is in the pose, so a clip that has ended
 * still holds the object.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/animation/ClipEvents.h"
#include "engine/types/TypeBuilder.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void ClipPlayer::Describe(TypeBuilder<ClipPlayer>& type)
{
    // PlayNamed and CrossFadeNamed give the overloaded methods one plain signature; a cross-fade
    // called by name takes DefaultFade.
    type.Field("m_clips", &ClipPlayer::m_clips)
        .Field("m_playAutomatically", &ClipPlayer::m_playAutomatically)
        .Method("Play", &ClipPlayer::PlayNamed)
        .Method("CrossFade", &ClipPlayer::CrossFadeNamed)
        .Method("Stop", &ClipPlayer::Stop);
}

// Builds the states from m_clips once, leaving out empty entries. Methods that go to m_states
// directly see nothing until this has run, which Find and AddClip bring about.
std::vector<ClipPlayer::ClipState>& ClipPlayer::States() const
{
    if (!m_hasStates)
    {
        m_hasStates = true;
        for (const Ref<AnimationClip>& clip : m_clips)
            if (clip)
                m_states.push_back({.name = clip->Name(), .clip = clip});
    }
    return m_states;
}

// States without a clip are passed over, so callers may use state->clip unchecked. The pointer
// leads into m_states and holds until a clip is added or removed.
ClipPlayer::ClipState* ClipPlayer::Find(std::string_view name) const
{
    for (ClipState& state : States())
        if (state.name == name && state.clip)
            return &state;
    return nullptr;
}

void ClipPlayer::AddClip(AnimationClip* clip, std::string_view name)
{
    if (!clip)
        return;
    // A copy, because the name given may be a view of the state that is about to be erased.
    const std::string known(name.empty() ? clip->Name() : name);
    // Also makes sure that the authored clips are states before one is added. A replaced clip
    // moves to the end of the order.
    RemoveClip(known);
    m_states.push_back({.name = known, .clip = clip});
}

void ClipPlayer::RemoveClip(std::string_view name)
{
    std::erase_if(States(), [&](const ClipState& state) { return state.name == name; });
}

std::vector<std::string> ClipPlayer::ClipNames() const
{
    std::vector<std::string> names;
    for (const ClipState& state : States())
        names.push_back(state.name);
    return names;
}

bool ClipPlayer::Play()
{
    return !States().empty() && Play(m_states.front().name);
}

bool ClipPlayer::Play(std::string_view name)
{
    return CrossFade(name, 0.0f);
}

bool ClipPlayer::CrossFade(std::string_view name, float seconds)
{
    ClipState* next = Find(name);
    if (!next)
        return false;
    // Reached only when the clip exists: a wrong name leaves the queue as it was.
    m_queue.clear();
    FadeTo(*next, seconds);
    return true;
}

bool ClipPlayer::CrossFadeInStep(std::string_view name, float seconds)
{
    // Asked before CrossFade, which would make it true in any case. A clip that is already under
    // way keeps its own time.
    const bool goesOn = IsPlaying(name);
    const auto present = std::ranges::find_if(m_states, [](const ClipState& state) {
        return state.playing && !state.fade.FadesOut() && state.clip && state.clip->Loops() && state.time > 0.0f;
    });
    // At 0.5 of a 2 second walk the share is 0.25, and a run of 0.8 seconds starts at 0.2. Asking
    // for a time above 0 also keeps a clip without length from being divided by.
    const float round = present != m_states.end() ? present->time / present->clip->Length() : 0.0f;
    if (!CrossFade(name, seconds))
        return false;
    if (!goesOn)
        SetClipTime(name, round * ClipLength(name));
    return true;
}

bool ClipPlayer::Queue(std::string_view name, float seconds)
{
    // Checked now and looked up again in StartQueued, as the clip may be removed in between.
    if (!HasClip(name))
        return false;
    m_queue.push_back({std::string(name), seconds});
    return true;
}

bool ClipPlayer::PlayOver(std::string_view name, float share, float seconds)
{
    const ClipState* state = Find(name);
    if (state)
        m_overlay = Overlay{state->name, m_targets.Bind(*GetObject(), *state->clip), share, seconds};
    return state != nullptr;
}

float ClipPlayer::Overlay::Weight() const
{
    constexpr float Peak = 0.2f; // share of the length
    const float done = time < length ? time / length : 1.0f;
    // Rises to the peak at a fifth of the length, then falls in a straight line. With share 0.5
    // and length 1 it is 0.25 at 0.1, 0.5 at 0.2, 0.25 at 0.6 and 0 at the end.
    return share * std::min(done / Peak, (1.0f - done) / (1.0f - Peak));
}

void ClipPlayer::FadeTo(ClipState& next, float seconds)
{
    // Looks at weights before the loop below changes them. A clip that has ended still has its
    // weight, so the next one fades over from its last pose; with no pose at all there is nothing
    // to fade from and the clip starts at once.
    const bool hasPose =
        std::any_of(m_states.begin(), m_states.end(), [](const ClipState& state) { return state.fade.weight > 0.0f; });
    const float fade = hasPose ? seconds : 0.0f;
    for (ClipState& state : m_states)
        if (&state != &next)
        {
            state.fade.To(0.0f, fade);
            state.playing = state.playing && !state.fade.IsOver();
        }
    // A clip that still plays, even one on its way out, keeps its time and only turns its fade
    // round.
    if (!next.playing)
    {
        next.playing = true;
        next.time = 0.0f;
        next.justStarted = true;
    }
    // Bound anew each time, since Stop drops the bindings.
    next.binding = m_targets.Bind(*GetObject(), *next.clip);
    next.fade.To(1.0f, fade);
}

void ClipPlayer::Stop()
{
    m_queue.clear();
    m_overlay.reset();
    // Weights go to 0 as well, so that the next clip starts without a fade.
    for (ClipState& state : m_states)
    {
        state.playing = false;
        state.fade.Set(0.0f);
    }
    m_targets.Unbind(); // hundreds of the dead stand ready, and each knows dozens of clips
}

bool ClipPlayer::IsPlaying() const
{
    // The overlay counts too; otherwise Advance would return early and leave it standing.
    return m_overlay || std::any_of(m_states.begin(), m_states.end(),
                                    [](const ClipState& state) { return state.playing && state.clip; });
}

bool ClipPlayer::IsPlaying(std::string_view name) const
{
    const ClipState* state = Find(name);
    return state && (state->playing || (m_overlay && m_overlay->name == name));
}

void ClipPlayer::Sample()
{
    Pose();
}

float ClipPlayer::ClipLength(std::string_view name) const
{
    const ClipState* state = Find(name);
    return state ? state->clip->Length() : 0.0f;
}

float ClipPlayer::ClipTime(std::string_view name) const
{
    const ClipState* state = Find(name);
    return state ? state->time : 0.0f;
}

void ClipPlayer::SetClipTime(std::string_view name, float seconds)
{
    if (ClipState* state = Find(name))
    {
        state->time = std::clamp(seconds, 0.0f, state->clip->Length());
        // Lets an event that lies exactly at the new time be called by the next Move.
        state->justStarted = true;
    }
}

float ClipPlayer::ClipSpeed(std::string_view name) const
{
    const ClipState* state = Find(name);
    return state ? state->speed : 0.0f;
}

void ClipPlayer::SetClipSpeed(std::string_view name, float speed)
{
    // Speeds below 0 become 0, as Move and AppendEvents only reckon with time that goes forward.
    if (ClipState* state = Find(name))
        state->speed = std::max(speed, 0.0f);
}

void ClipPlayer::Advance(float seconds)
{
    if (!IsPlaying() && m_queue.empty())
        return;
    // Gathered here and called at the very end: a called method may play, add or remove clips,
    // which must not happen while m_states is being walked.
    std::vector<const AnimationClip::Event*> events;
    for (ClipState& state : m_states)
    {
        state.fade.Advance(seconds);
        if (state.playing && state.clip)
            Move(state, seconds, events);
    }
    if (m_overlay)
        m_overlay->time += seconds;
    // After the moves, so that it sees how much is left now, and before Pose, so that a clip it
    // starts is in this frame's pose.
    StartQueued();
    Pose();
    // Dropped only after Pose has written it once more, by now with weight 0.
    if (m_overlay && m_overlay->time >= m_overlay->length)
        m_overlay.reset();
    for (ClipState& state : m_states)
        state.playing = state.playing && !state.fade.IsOver();
    CallEvents(events);
}

void ClipPlayer::Move(ClipState& state, float seconds, std::vector<const AnimationClip::Event*>& events)
{
    const AnimationClip& clip = *state.clip;
    const float length = clip.Length();
    PlayedStretch stretch{.from = state.time, .to = state.time + seconds * state.speed, .fromStart = state.justStarted};
    state.justStarted = false;
    if (stretch.to >= length && clip.Loops())
    {
        // In a loop of 2 seconds, 1.9 plus 0.2 gives 2.1 and goes on at 0.1. Without length fmod
        // would give NaN, so time stays at 0.
        stretch.wentRound = length > 0.0f;
        stretch.to = length > 0.0f ? std::fmod(stretch.to, length) : 0.0f;
    }
    else if (stretch.to >= length)
    {
        stretch.to = length;
        // Only the flag goes; the weight stays and holds the last pose.
        state.playing = false;
    }
    state.time = stretch.to;
    AppendEvents(clip, stretch, events);
}

void ClipPlayer::StartQueued()
{
    if (m_queue.empty())
        return;
    const QueuedClip next = m_queue.front();
    for (const ClipState& state : m_states)
    {
        if (!state.playing || state.fade.FadesOut() || !state.clip)
            continue;
        const float left = (state.clip->Length() - state.time) / state.speed; // infinite at speed 0
        // Turned round so that NaN, from 0 / 0 at speed 0 on the very end, makes the queue wait as
        // well. With a fade of 0.3, a clip with 0.2 seconds left lets the next one start.
        if (state.clip->Loops() || !(left <= next.fade))
            return;
    }
    // `next` is a copy because this erases its original. If the name has no clip by now, the entry
    // is dropped without playing.
    m_queue.erase(m_queue.begin());
    if (ClipState* state = Find(next.name))
        FadeTo(*state, next.fade);
}

void ClipPlayer::Pose()
{
    m_pose.clear();
    float sum = 0.0f;
    for (const ClipState& state : m_states)
        if (state.fade.weight > 0.0f && state.clip)
        {
            m_pose.push_back({.binding = state.binding, .time = state.time, .weight = state.fade.weight});
            sum += state.fade.weight;
        }
    // Weights of 0.3 and 0.9 become 0.25 and 0.75. The sum is above 0 whenever there is something
    // to divide.
    for (ClipShare& share : m_pose)
        share.weight /= sum;
    // Added after the division, so that it takes no share from the clips below it.
    if (m_overlay)
        m_pose.push_back({m_overlay->binding, m_overlay->time, 1.0f, 1, m_overlay->Weight()});
    if (!m_pose.empty())
        WritePose(m_pose);
}

void ClipPlayer::OnEnable()
{
    AnimationPlayer::OnEnable();
    // Does not start the first clip over one that already plays.
    if (m_playAutomatically && !IsPlaying())
        Play();
}

void ClipPlayer::Rest()
{
    Stop();
    m_targets.Release();
}

} // namespace engine
