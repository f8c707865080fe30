/*
 * Works out which clips of an event sound, and how far into them, as time passes. Begin draws the
 * first entry of the sequence into voices, and nodes that repeat are also queued as returning
 * parts. Advance moves the fade and the voices, drops those at their end, draws returning parts
 * that are due, and goes on to the next entry when nothing is left. The device is told here only
 * to stop or release voices, never to start them.
 */
#include "engine/sound/PlayingEvent.h"

#include "engine/sound/SoundMixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace engine
{
namespace
{

/// The same one twice in a row would sound mechanical.
size_t DrawAnother(const SoundNode& node, size_t count, SoundDice& dice)
{
    if (count < 2)
        return 0;
    // A last draw outside the list counts as none, so the whole list is open.
    const bool first = node.lastDrawn >= count;
    size_t drawn = dice.Below(first ? count : count - 1);
    // Drawing from one fewer and stepping over the last one keeps the others equally likely: of 4
    // with 1 drawn last, 0, 1 and 2 become 0, 2 and 3.
    if (!first && drawn >= node.lastDrawn)
        ++drawn;
    // The node remembers it, not the playing event, so a second post of the same event avoids the
    // repeat too.
    return node.lastDrawn = drawn;
}

void MoveVoice(SoundVoice& voice, double position)
{
    // A loop wraps, so 5 seconds into 2 seconds of samples becomes 1. Other voices may run past
    // the end, by which AdvanceVoice knows they are over.
    voice.position = voice.loop ? std::fmod(position, voice.samples->Seconds()) : position;
}

/// As if it had begun this long ago; when negative, it has yet to wait that long.
void BeginEarlier(SoundVoice& voice, float seconds)
{
    // With a wait of 0.5, 2 seconds leave no wait and position 1.5; -2 seconds give a wait of 2.5
    // and position 0.
    const float waited = std::min(voice.wait, seconds);
    voice.wait -= waited;
    MoveVoice(voice, seconds - waited);
}

} // namespace

uint32_t SoundDice::Next()
{
    m_state = m_state * 6364136223846793005u + 1442695040888963407u;
    return static_cast<uint32_t>(m_state >> 33);
}

float SoundDice::Within(const SoundSpread& spread)
{
    // Next yields 31 bits, so the divisor is 2 to the power of 31 and the factor runs from 0 to 1.
    return std::lerp(spread.from, spread.to, static_cast<float>(Next()) / 2147483648.0f);
}

size_t SoundDice::Below(size_t count)
{
    return count == 0 ? 0 : Next() % count;
}

PlayingEvent::PlayingEvent(std::shared_ptr<const SoundEvent> event, uint64_t emitter, int group, std::string switchName)
    : m_event(std::move(event)), m_emitter(emitter), m_group(group), m_switch(std::move(switchName))
{}

void PlayingEvent::Begin(SoundDice& dice)
{
    m_begun = true;
    m_fade = m_event->fadeIn > 0.0f ? 0.0f : 1.0f;
    BeginEntry(dice);
    for (SoundVoice& voice : m_voices)
        BeginEarlier(voice, m_startAt);
    for (Returning& part : m_returning)
    {
        // Begun 10 seconds in, a part due after 3 stands at -7. With an interval of 4, fmod keeps
        // the sign and gives -3, so DrawAgain will draw it as begun 3 seconds ago.
        part.wait -= m_startAt;
        if (part.wait < 0.0f) // only the last return can still be heard
            part.wait = std::fmod(part.wait, dice.Within(*part.node->again));
    }
}

void PlayingEvent::BeginEntry(SoundDice& dice)
{
    // An entry without clips has ended as soon as it begins.
    while (m_voices.empty() && m_returning.empty() && m_entry < m_event->sequence.size())
    {
        AddVoices(m_event->sequence[m_entry], {}, dice);
        if (m_voices.empty() && m_returning.empty())
            ++m_entry;
    }
}

void PlayingEvent::AddVoices(const SoundNode& node, SoundVoice voice, SoundDice& dice)
{
    // The part keeps the voice as it was above this node, because DrawVoices draws the node's own
    // volume, pitch and delay anew each time. The pointer holds as long as m_event does.
    if (node.again)
        m_returning.push_back({&node, voice, voice.wait + dice.Within(*node.again)});
    DrawVoices(node, std::move(voice), dice);
}

/// A voice that should have begun within the last frame begins that much later in its samples, so parts keep step.
void PlayingEvent::DrawAgain(float seconds, SoundDice& dice)
{
    for (Returning& part : m_returning)
    {
        part.wait -= seconds;
        if (part.wait > 0.0f)
            continue;
        const size_t before = m_voices.size();
        SoundVoice below = part.below;
        // The delays of the nodes above were already counted in the part's first wait.
        below.wait = 0.0f;
        DrawVoices(*part.node, std::move(below), dice);
        for (size_t i = before; i < m_voices.size(); ++i)
            BeginEarlier(m_voices[i], -part.wait);
        // Adding to the overdue time keeps the rhythm: 0.02 seconds late with an interval of 2
        // leaves 1.98.
        part.wait += dice.Within(*part.node->again);
    }
}

void PlayingEvent::DrawVoices(const SoundNode& node, SoundVoice voice, SoundDice& dice)
{
    // Gains and pitches multiply on the way down and delays add up, while a loop set on any node
    // above holds for the clip.
    voice.gain *= GainFromDecibels(dice.Within(node.volume));
    voice.pitch *= dice.Within(node.pitch);
    voice.wait += dice.Within(node.delay);
    voice.loop = voice.loop || node.loop;

    if (node.kind == SoundNode::Kind::Layers)
    {
        for (const SoundNode& child : node.children)
            AddVoices(child, voice, dice);
    }
    else if (node.kind == SoundNode::Kind::Clip && !node.clips.empty())
    {
        voice.samples = node.clips[DrawAnother(node, node.clips.size(), dice)];
        m_voices.push_back(std::move(voice));
    }
    else if (!node.children.empty())
    {
        // Switch names and children match by index; the first child is taken when no name fits.
        size_t chosen = 0;
        if (node.kind == SoundNode::Kind::Random)
            chosen = DrawAnother(node, node.children.size(), dice);
        else if (const auto found = std::ranges::find(node.switches, m_switch); found != node.switches.end())
            chosen = static_cast<size_t>(found - node.switches.begin());
        AddVoices(node.children[chosen], std::move(voice), dice);
    }
}

void PlayingEvent::Advance(float seconds, float groupPitch, SoundDice& dice, SoundDevice& device)
{
    // A paused event that is told to stop must still advance, or its fade would never finish.
    if (!m_begun || (m_paused && !m_stopping))
        return;
    AdvanceFade(seconds);
    std::erase_if(m_voices, [&](SoundVoice& voice) {
        if (AdvanceVoice(voice, seconds, groupPitch))
            return false;
        if (voice.heard)
            device.Release(*voice.heard);
        return true;
    });
    // The sequence moves on only when neither voices nor returning parts are left, so an entry
    // with a returning part stays until it is stopped or skipped.
    if (m_stopping && m_fade <= 0.0f)
    {
        Silence(device);
        m_voices.clear();
        m_returning.clear();
    }
    else if (!m_returning.empty())
        DrawAgain(seconds * groupPitch, dice);
    else if (m_voices.empty() && !m_stopping)
    {
        ++m_entry;
        BeginEntry(dice);
    }
}

void PlayingEvent::AdvanceFade(float seconds)
{
    const float duration = m_stopping ? m_event->fadeOut : m_event->fadeIn;
    // The step is a share of the full fade: stopped at 0.5 with a fadeOut of 2 seconds, the event
    // is silent after 1. Without a duration one step does it all.
    const float step = duration > 0.0f ? seconds / duration : 1.0f;
    m_fade = std::clamp(m_fade + (m_stopping ? -step : step), 0.0f, 1.0f);
}

bool PlayingEvent::AdvanceVoice(SoundVoice& voice, float seconds, float groupPitch) const
{
    const float waited = std::min(voice.wait, seconds);
    voice.wait -= waited;
    // Only what the wait leaves of the frame counts: 0.03 seconds with a wait of 0.01 at pitch 2
    // move the voice by 0.04.
    MoveVoice(voice, voice.position + static_cast<double>(seconds - waited) * voice.pitch * groupPitch);
    return voice.position < voice.samples->Seconds();
}

void PlayingEvent::Seek(float seconds, SoundDevice& device)
{
    // Kept for Begin, in case the event has not begun and has no voices to move yet.
    m_startAt = seconds;
    Silence(device);
    for (SoundVoice& voice : m_voices)
        MoveVoice(voice, std::max(seconds, 0.0f));
}

void PlayingEvent::AdvanceSequence(SoundDice& dice, SoundDevice& device)
{
    // Before the beginning this only picks the entry with which Begin will start.
    ++m_entry;
    if (!m_begun)
        return;
    Silence(device);
    m_voices.clear();
    m_returning.clear();
    BeginEntry(dice);
}

void PlayingEvent::Silence(SoundDevice& device)
{
    // The handle is emptied because the device gives a stopped source to later sounds.
    for (SoundVoice& voice : m_voices)
        if (voice.heard)
            device.Stop(*std::exchange(voice.heard, std::nullopt));
}

} // namespace engine
