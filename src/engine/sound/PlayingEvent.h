#pragma once

#include "engine/sound/SoundDevice.h"
#include "engine/sound/SoundEvent.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine
{

/// Draws for the variations of sounds, apart from the game's generator: what is heard must not change what happens.
class SoundDice
{
public:
    float Within(const SoundSpread& spread);
    size_t Below(size_t count); // 0 when count is 0

private:
    uint32_t Next();

    uint64_t m_state = 0x9E3779B97F4A7C15u;
};

/// One clip that sounds as part of an event.
struct SoundVoice
{
    std::shared_ptr<const SoundSamples> samples;
    float gain = 1.0f;
    float pitch = 1.0f;
    float wait = 0.0f;     // seconds until it begins
    double position = 0.0; // seconds into the samples
    bool loop = false;
    std::optional<SoundDevice::Voice> heard; // its voice of the device; none while it is too quiet, or paused
};

/// An event from the moment it is posted until its last voice has ended. It keeps its own time, so it does not matter
/// whether, and on which device, it can be heard.
class PlayingEvent
{
public:
    PlayingEvent(std::shared_ptr<const SoundEvent> event, uint64_t emitter, int group, std::string switchName);

    const SoundEvent& Event() const { return *m_event; }
    uint64_t Emitter() const { return m_emitter; } // 0: none
    int Group() const { return m_group; }          // of the mixer
    void SetGroup(int group) { m_group = group; }

    /// Until it begins, at the end of the frame in which it was posted, its variant can still change.
    bool Begun() const { return m_begun; }
    void SetSwitch(std::string_view name) { m_switch = name; }
    void Begin(SoundDice& dice);

    void Advance(float seconds, float groupPitch, SoundDice& dice, SoundDevice& device);
    void SetPaused(bool paused) { m_paused = paused; }
    bool Paused() const { return m_paused; }
    void Seek(float seconds, SoundDevice& device);
    void AdvanceSequence(SoundDice& dice, SoundDevice& device);
    /// Fades out. From now on the event counts as over.
    void Stop() { m_stopping = true; }
    bool Stopping() const { return m_stopping; }
    /// Nothing of it is left to be heard.
    bool Over() const { return m_begun ? m_voices.empty() && m_returning.empty() : m_stopping; }

    float Fade() const { return m_fade; }
    std::vector<SoundVoice>& Voices() { return m_voices; }
    void Silence(SoundDevice& device);

private:
    /// A part of the event that is drawn over and over.
    struct Returning
    {
        const SoundNode* node;
        SoundVoice below;
        float wait; // seconds until the next time
    };

    void BeginEntry(SoundDice& dice);
    /// Draws a node below what `voice` has so far.
    void AddVoices(const SoundNode& node, SoundVoice voice, SoundDice& dice);
    void DrawVoices(const SoundNode& node, SoundVoice voice, SoundDice& dice);
    void DrawAgain(float seconds, SoundDice& dice);
    void AdvanceFade(float seconds);
    bool AdvanceVoice(SoundVoice& voice, float seconds, float groupPitch) const; // false at its end

    std::shared_ptr<const SoundEvent> m_event;
    uint64_t m_emitter;
    int m_group;
    std::string m_switch;
    size_t m_entry = 0; // of the sequence
    float m_startAt = 0.0f;
    float m_fade = 1.0f;
    bool m_begun = false;
    bool m_paused = false;
    bool m_stopping = false;
    std::vector<SoundVoice> m_voices;
    std::vector<Returning> m_returning;
};

} // namespace engine
