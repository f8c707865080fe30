/*
 * Keeps the events that play and decides once a frame which of their voices the device sounds.
 * Post and Play only change m_playing and the switches; Update then moves time on, begins what is
 * new, drops what is over, places emitters and ranks the voices by loudness. A voice that loses
 * its rank gives up its place on the device but stays in its event, and can win it back in a later
 * frame.
 */
#include "engine/sound/SoundSystem.h"

#include "base/Sort.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine
{
namespace
{

constexpr size_t MostVoices = 40;          // heard at once
constexpr float InaudibleGain = 0.001f;    // −60 decibels
constexpr float HeardBonus = 1.3f;         // keeps voices of the same loudness from taking turns
constexpr float FastestMovement = 120.0f;  // metres per second; what is faster was put elsewhere
constexpr float VelocitySmoothing = 0.15f; // seconds
constexpr float LongestRetry = 30.0f;      // seconds
constexpr float TrebleDistance = 45.0f;    // metres in which damp air takes most of the treble
constexpr float SurroundingPart = 0.5f;    // of the distance of full volume
constexpr SoundSpread PitchLimits{0.01f, 8.0f};

/// Loudness falls with distance as in the open, and reaches nothing at the end of the range.
float DistanceGain(const SoundSpread& range, float distance)
{
    if (distance <= range.from)
        return 1.0f;
    if (distance >= range.to)
        return 0.0f;
    const float part = (distance - range.from) / (range.to - range.from);
    return range.from / distance * (1.0f - part * part);
}

} // namespace

void SoundSystem::Mover::MoveTo(const Vector3& newPosition, float seconds)
{
    const Vector3 moved = placed && seconds > 0.0f ? (newPosition - position) / seconds : Vector3();
    if (moved.Length() > FastestMovement)
        velocity = Vector3();
    else
        velocity += (moved - velocity) * std::min(seconds / VelocitySmoothing, 1.0f);
    position = newPosition;
    placed = true;
}

struct SoundSystem::Candidate
{
    PlayingEvent* event;
    SoundVoice* voice;
    SoundVoiceState state;

    // A heard voice with a gain of 0.5 counts as 0.65, so a silent one must be more than 1.3 times
    // as loud to take its place.
    float Loudness() const { return state.gain * (voice->heard ? HeardBonus : 1.0f); }
};

SoundSystem::SoundSystem(EmitterFinder findEmitter, DeviceOpener openDevice)
    : m_findEmitter(std::move(findEmitter)), m_openDevice(std::move(openDevice))
{
    if (m_openDevice)
        m_device = m_openDevice();
    // A plain SoundDevice stands in, so that the other methods need not ask whether there is one.
    if (!m_device)
        m_device = std::make_unique<SoundDevice>();
}

SoundSystem::~SoundSystem() = default;

void SoundSystem::Add(const std::shared_ptr<const SoundEvent>& event)
{
    m_events[event->name].push_back(event);
}

// Takes away one entry for each call. Playing events are stopped only when the last entry of this
// very event is gone; another event of the same name plays on.
void SoundSystem::Remove(const std::shared_ptr<const SoundEvent>& event)
{
    const auto named = m_events.find(event->name);
    if (named == m_events.end())
        return;
    auto& events = named->second;
    if (const auto added = std::ranges::find(events, event); added != events.end())
        events.erase(added);
    // Has to be known before the erase below, which destroys the list that `events` refers to. An
    // empty list must not stay, for Find takes its last element.
    const bool stillThere = std::ranges::find(events, event) != events.end(); // somebody else added it too
    if (events.empty())
        m_events.erase(named);
    if (stillThere)
        return;
    for (const auto& playing : m_playing)
        if (&playing->Event() == event.get())
            playing->Stop();
}

// Only the event added last counts: if it has no clips the name is unknown, even when an earlier
// one has some.
std::shared_ptr<const SoundEvent> SoundSystem::Find(std::string_view name) const
{
    const auto found = m_events.find(name);
    return found == m_events.end() || !found->second.back()->HasClips() ? nullptr : found->second.back();
}

// Also false when SetSwitch comes without a name as its value. The other actions return true even
// if nothing of that name is playing.
bool SoundSystem::Post(std::string_view name, SoundAction action, uint64_t emitter, SoundValue value)
{
    const auto event = Find(name);
    if (!event)
        return false;
    if (action == SoundAction::Play)
    {
        Play(event, emitter);
        return true;
    }
    if (action == SoundAction::SetSwitch)
    {
        const auto* const switchName = std::get_if<std::string_view>(&value);
        if (switchName)
            SetSwitch(event->name, emitter, *switchName);
        return switchName != nullptr;
    }
    for (const auto& playing : m_playing)
    {
        // Compares names, not events, so what began before another event of the same name was
        // added is reached too.
        if (playing->Event().name != name || playing->Emitter() != emitter || playing->Stopping())
            continue;
        if (action == SoundAction::Stop)
            playing->Stop();
        else if (action == SoundAction::AdvanceSequence)
            playing->AdvanceSequence(m_dice, *m_device);
        else if (action == SoundAction::Seek && std::holds_alternative<float>(value))
            playing->Seek(std::get<float>(value), *m_device);
        else if (action == SoundAction::Pause || action == SoundAction::Resume)
            playing->SetPaused(action == SoundAction::Pause);
    }
    return true;
}

// Touches what is in m_playing now; what is posted to the group later is not held back by this
// call.
void SoundSystem::PauseGroup(int group, bool paused)
{
    for (const auto& playing : m_playing)
        if (playing->Group() == group)
            playing->SetPaused(paused);
}

void SoundSystem::Play(const std::shared_ptr<const SoundEvent>& event, uint64_t emitter)
{
    // A loop sounds once for each emitter: played again, it begins anew.
    if (event->Loops())
        for (const auto& playing : m_playing)
            if (playing->Event().name == event->name && playing->Emitter() == emitter)
                playing->Stop();
    // Zero seconds place it without giving it a speed.
    if (emitter != 0 && !m_emitters.contains(emitter))
        if (const auto position = m_findEmitter(emitter)) // it may be gone by the end of the frame
            m_emitters[emitter].MoveTo(*position, 0.0f);
    // An event keeps the switch it was posted with, or an empty one if none was set for this
    // emitter. A group that the mixer does not know becomes group 0.
    const auto lastSwitch = m_switches.find({emitter, event->name});
    m_playing.push_back(std::make_unique<PlayingEvent>(event, emitter, m_mixer.FindGroup(event->group).value_or(0),
                                                       lastSwitch == m_switches.end() ? "" : lastSwitch->second));
}

void SoundSystem::SetSwitch(const std::string& name, uint64_t emitter, std::string_view switchName)
{
    // Emitter numbers are never used again, so the switches of vanished ones would only pile up.
    // Emitter 0 is no object and keeps its own.
    std::erase_if(m_switches, [this](const auto& entry) {
        const uint64_t owner = entry.first.first;
        return owner != 0 && !m_findEmitter(owner);
    });
    m_switches[{emitter, name}] = switchName;
    // Searches from the back for the latest play that has not begun. Of two plays posted in one
    // frame only the second takes the new switch; what already sounds keeps its old one.
    const auto posted = std::find_if(m_playing.rbegin(), m_playing.rend(), [&](const auto& playing) {
        return playing->Event().name == name && playing->Emitter() == emitter && !playing->Begun();
    });
    if (posted != m_playing.rend())
        (*posted)->SetSwitch(switchName);
}

bool SoundSystem::IsActive(std::string_view name, uint64_t emitter) const
{
    return std::ranges::any_of(m_playing, [&](const auto& playing) {
        return playing->Event().name == name && playing->Emitter() == emitter && !playing->Stopping();
    });
}

void SoundSystem::SetMixer(SoundMixer mixer)
{
    // The values must be taken over while the old mixer still exists. Group numbers belong to one
    // mixer, so each playing event looks its group up again by name.
    mixer.TakeValues(m_mixer);
    m_mixer = std::move(mixer);
    for (const auto& playing : m_playing)
        playing->SetGroup(m_mixer.FindGroup(playing->Event().group).value_or(0));
}

// Takes effect in the next Update, which also works out the velocity.
void SoundSystem::SetListener(const Vector3& position, const Vector3& forward, const Vector3& up)
{
    m_listener.position = position;
    m_listener.forward = forward;
    m_listener.up = up;
}

void SoundSystem::SetSuspended(bool suspended)
{
    m_suspended = suspended;
    m_device->SetSuspended(suspended);
}

void SoundSystem::Update(float frameSeconds)
{
    // What is posted meanwhile waits in m_playing and begins with the first Update after the
    // pause.
    if (m_suspended)
        return;
    KeepDevice(frameSeconds);
    // From here on the time that the device returns counts, not the length of the frame.
    const float seconds = m_device->Advance(frameSeconds);
    m_mixer.Advance(seconds);
    m_device->SetEcho(m_mixer.Echo());
    for (const auto& playing : m_playing)
    {
        const float pitch = std::clamp(m_mixer.Pitch(playing->Group()), PitchLimits.from, PitchLimits.to);
        // Advancing comes before beginning, so a new event does not lose the frame in which it was
        // posted. One that was stopped before it began never begins.
        playing->Advance(seconds, pitch, m_dice, *m_device);
        if (!playing->Begun() && !playing->Stopping())
            playing->Begin(m_dice);
    }
    std::erase_if(m_playing, [](const auto& playing) { return playing->Over(); });
    // Must come after the erase, so that emitters of ended events are forgotten, and before
    // HearLoudest, since StateOf looks up emitters with at(), which throws for a missing one.
    PlaceEmitters(seconds);
    HearLoudest();
}

void SoundSystem::SetDevice(std::unique_ptr<SoundDevice> device)
{
    // The voices' `heard` values came from the old device, so they have to be given up while it
    // still exists.
    for (const auto& playing : m_playing)
        playing->Silence(*m_device);
    m_device = std::move(device);
}

void SoundSystem::KeepDevice(float seconds)
{
    if (m_device->Lost())
    {
        SetDevice(std::make_unique<SoundDevice>());
        m_deviceLost = true;
        // The first attempt follows in this same call; after failures the waits are 1, 2, 4, 8, 16
        // and then 30 seconds.
        m_untilRetry = 0.0f;
        m_retryAfter = 1.0f;
    }
    m_untilRetry -= seconds;
    if (!m_deviceLost || m_untilRetry > 0.0f)
        return;
    if (auto device = m_openDevice())
    {
        m_device = std::move(device);
        m_deviceLost = false;
    }
    m_untilRetry = m_retryAfter;
    m_retryAfter = std::min(m_retryAfter * 2.0f, LongestRetry);
}

void SoundSystem::PlaceEmitters(float seconds)
{
    m_listenerMover.MoveTo(m_listener.position, seconds);
    m_listener.velocity = m_listenerMover.velocity;
    m_device->SetListener(m_listener);

    // Built anew each frame, so that only emitters of playing events remain.
    std::unordered_map<uint64_t, Mover> emitters;
    for (const auto& playing : m_playing)
    {
        const uint64_t emitter = playing->Emitter();
        // One move for each emitter and frame: a second one to the same place would measure no
        // movement and slow the velocity down.
        if (emitter == 0 || emitters.contains(emitter))
            continue;
        Mover mover = m_emitters[emitter];
        if (const auto position = m_findEmitter(emitter))
            mover.MoveTo(*position, seconds);
        else
            mover.gone = true;
        emitters.emplace(emitter, mover);
    }
    m_emitters = std::move(emitters);

    // What is destroyed may still be heard out, but nothing could ever stop its loops.
    for (const auto& playing : m_playing)
        if (playing->Emitter() != 0 && m_emitters[playing->Emitter()].gone && playing->Event().Loops())
            playing->Stop();
}

void SoundSystem::HearLoudest()
{
    std::vector<Candidate> candidates;
    for (const auto& playing : m_playing)
        for (SoundVoice& voice : playing->Voices())
            candidates.push_back({playing.get(), &voice, StateOf(*playing, voice)});
    // The order is settled before any `heard` changes below, which Loudness depends on.
    base::StableSort(candidates, [](const Candidate& a, const Candidate& b) { return a.Loudness() > b.Loudness(); });

    size_t heard = 0;
    std::map<const SoundEvent*, int> heardOfEvent;
    for (Candidate& candidate : candidates)
    {
        const SoundEvent& event = candidate.event->Event();
        SoundVoice& voice = *candidate.voice;
        bool audible = candidate.state.gain > InaudibleGain && heard < MostVoices;
        // The limit is counted by event across all emitters. With a mostHeard of 2 the two loudest
        // voices pass, and the third is silenced without using up one of the MostVoices places.
        if (audible && event.mostHeard > 0)
            audible = ++heardOfEvent[&event] <= event.mostHeard;
        if (audible)
        {
            ++heard;
            // A voice that returns starts at its own position, not at the beginning of its
            // samples.
            if (voice.heard)
                m_device->Change(*voice.heard, candidate.state);
            else
                voice.heard = m_device->Start(voice.samples, voice.loop, voice.position, candidate.state);
        }
        else if (voice.heard)
            m_device->Stop(*std::exchange(voice.heard, std::nullopt));
    }
}

SoundVoiceState SoundSystem::StateOf(const PlayingEvent& event, const SoundVoice& voice) const
{
    SoundVoiceState state;
    // A paused or waiting voice gets a gain of 0, which makes HearLoudest take it off the device.
    state.gain = event.Paused() || voice.wait > 0.0f ? 0.0f : voice.gain * event.Fade() * m_mixer.Gain(event.Group());
    state.pitch = std::clamp(voice.pitch * m_mixer.Pitch(event.Group()), PitchLimits.from, PitchLimits.to);
    state.echoes = !m_mixer.IsDry(event.Group());
    // Without an emitter or a range the sound has no place, and distance changes neither gain nor
    // treble.
    if (event.Emitter() != 0 && event.Event().range)
    {
        const SoundSpread& range = *event.Event().range;
        const Mover& mover = m_emitters.at(event.Emitter());
        const float distance = Distance(mover.position, m_listener.position);
        state.gain *= DistanceGain(range, distance);
        // At 45 metres about 0.37 is left, at 90 about 0.14.
        state.treble = std::exp(-distance / TrebleDistance);
        state.place = {mover.position, mover.velocity, range.from * SurroundingPart};
    }
    return state;
}

} // namespace engine
