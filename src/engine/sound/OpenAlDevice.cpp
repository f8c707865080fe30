/*
 * Plays voices through OpenAL, each voice being an OpenAL source. Start needs a buffer with the
 * samples and a source; Stop and Release only queue the source in m_ending, and a later Advance
 * takes it back for the next Start. Buffers are kept per samples, which are held weakly, so a
 * buffer can go once nobody else holds them. Advance has to be called regularly, or ended sources
 * and unused buffers pile up.
 */
#include "engine/sound/OpenAlDevice.h"

#include "base/Errors.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <array>
#include <utility>

namespace engine
{
namespace
{

constexpr auto FadeTime = std::chrono::milliseconds(60); // longer than the device mixes ahead
constexpr double AttackTime = 0.05;                      // seconds; later than this, a sudden start would click

/// The engine's space is left-handed, OpenAL's is not.
std::array<float, 3> ToOpenAl(const Vector3& v)
{
    return {v.x, v.y, -v.z};
}

} // namespace

std::unique_ptr<SoundDevice> OpenAlDevice::Open()
{
    ALCdevice* const device = alcOpenDevice(nullptr);
    if (!device)
        return nullptr;
    // The constructor owns the device from here on and closes it before it throws this error, so
    // the handler has nothing to close.
    try
    {
        auto opened = std::make_unique<OpenAlDevice>(device);
        // Set only here: a device built directly from an ALCdevice reads even long sounds within
        // Start.
        opened->m_isLive = true;
        return opened;
    }
    catch (const base::InvalidOperationError&)
    {
        return nullptr; // a device without a working output
    }
}

OpenAlDevice::OpenAlDevice(ALCdevice* device, const int* attributes)
    : m_device(device), m_context(alcCreateContext(device, attributes)),
      m_tellsLoss(alcIsExtensionPresent(device, "ALC_EXT_disconnect"))
{
    // No destructor runs after a constructor has thrown, so the context and the device are given
    // back here.
    if (!m_context || !alcMakeContextCurrent(m_context))
    {
        if (m_context)
            alcDestroyContext(m_context);
        alcCloseDevice(m_device);
        throw base::InvalidOperationError("The sound device cannot be used");
    }
    alDistanceModel(AL_NONE); // the gain has the distance in it
    // Without the extension both names stay 0, and Apply and SetEcho leave out the filter and the
    // echo.
    if (alcIsExtensionPresent(device, "ALC_EXT_EFX"))
    {
        alGenFilters(1, &m_trebleFilter);
        alFilteri(m_trebleFilter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
        CreateEcho();
    }
}

/// Long walls of brick, near on both sides.
void OpenAlDevice::CreateEcho()
{
    // Clears any older error, so that the check at the end speaks only of the calls in between.
    alGetError();
    unsigned effect = 0;
    alGenEffects(1, &effect);
    alEffecti(effect, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
    alEffectf(effect, AL_REVERB_DECAY_TIME, 2.9f);
    alEffectf(effect, AL_REVERB_DECAY_HFRATIO, 0.55f);
    alEffectf(effect, AL_REVERB_GAINHF, 0.6f);
    alEffectf(effect, AL_REVERB_REFLECTIONS_GAIN, 0.9f);
    alEffectf(effect, AL_REVERB_REFLECTIONS_DELAY, 0.03f);
    alEffectf(effect, AL_REVERB_LATE_REVERB_GAIN, 1.3f);
    alGenAuxiliaryEffectSlots(1, &m_echo);
    alAuxiliaryEffectSloti(m_echo, AL_EFFECTSLOT_EFFECT, static_cast<ALint>(effect)); // takes a copy
    alAuxiliaryEffectSlotf(m_echo, AL_EFFECTSLOT_GAIN, m_echoGain);
    alDeleteEffects(1, &effect);
    if (alGetError() != AL_NO_ERROR)
        m_echo = 0;
}

OpenAlDevice::~OpenAlDevice()
{
    // The order matters: a context should not be current when it is destroyed, and a device closes
    // only after its contexts are gone.
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(m_context);
    alcCloseDevice(m_device);
}

// Measures real time instead of taking the frame's length, because the device plays on whatever
// the frames do.
float OpenAlDevice::Advance(float)
{
    // Ended sources come first: they let go of their buffers, which can then be deleted in the
    // same call.
    TakeBackEnded();
    DropUnusedBuffers();
    const Clock::time_point now = Clock::now();
    return std::chrono::duration<float>(now - std::exchange(m_lastAdvance, now)).count();
}

bool OpenAlDevice::Lost() const
{
    // Without the extension a loss cannot be noticed, and the device counts as connected.
    ALCint connected = ALC_TRUE;
    if (m_tellsLoss)
        alcGetIntegerv(m_device, ALC_CONNECTED, 1, &connected);
    return connected == ALC_FALSE;
}

void OpenAlDevice::SetListener(const ListenerPlace& listener)
{
    const auto forward = ToOpenAl(listener.forward);
    const auto up = ToOpenAl(listener.up);
    const float orientation[] = {forward[0], forward[1], forward[2], up[0], up[1], up[2]};
    alListenerfv(AL_POSITION, ToOpenAl(listener.position).data());
    alListenerfv(AL_VELOCITY, ToOpenAl(listener.velocity).data());
    alListenerfv(AL_ORIENTATION, orientation);
}

void OpenAlDevice::SetEcho(float gain)
{
    // An effect slot takes gains from 0 to 1; a higher one would be refused and leave the old gain
    // in place.
    gain = std::min(gain, 1.0f);
    if (m_echo && gain != std::exchange(m_echoGain, gain))
        alAuxiliaryEffectSlotf(m_echo, AL_EFFECTSLOT_GAIN, gain);
}

void OpenAlDevice::SetSuspended(bool suspended)
{
    if (suspended)
        alcDevicePauseSOFT(m_device);
    else
    {
        alcDeviceResumeSOFT(m_device);
        // Otherwise the next Advance would count the whole pause as time that was played.
        m_lastAdvance = Clock::now();
    }
}

std::optional<SoundDevice::Voice> OpenAlDevice::Start(const std::shared_ptr<const SoundSamples>& samples, bool loop,
                                                      double offset, const SoundVoiceState& state)
{
    const auto buffer = BufferFor(samples);
    // A source is taken only once the buffer is there, since returning without a voice would lose
    // it.
    const auto source = buffer ? FreeSource() : std::nullopt;
    if (!source)
        return std::nullopt;
    alSourcei(*source, AL_BUFFER, static_cast<ALint>(*buffer));
    alSourcei(*source, AL_LOOPING, loop ? AL_TRUE : AL_FALSE);
    // An offset past the end is held to the last frame: with 48000 frames at a rate of 48000, 1.5
    // seconds gives 47999 instead of 72000.
    const auto frame = std::min(static_cast<size_t>(offset * samples->Rate()), samples->Frames() - 1);
    alSourcei(*source, AL_SAMPLE_OFFSET, static_cast<ALint>(frame));
    Apply(*source, state);
    // A start in the middle stays silent until Change is called, so the caller has to follow up
    // with one. An offset of 0.02 is still within the attack and begins at the gain of the state.
    if (offset > AttackTime)
        alSourcef(*source, AL_GAIN, 0.0f); // the mixer slides up to what the next change says
    alSourcePlay(*source);
    return static_cast<Voice>(*source);
}

void OpenAlDevice::Change(Voice voice, const SoundVoiceState& state)
{
    Apply(static_cast<unsigned>(voice), state);
}

void OpenAlDevice::Stop(Voice voice)
{
    // The mixer slides to the new gain; cutting the voice off would click.
    alSourcef(static_cast<unsigned>(voice), AL_GAIN, 0.0f);
    m_ending.push_back({static_cast<unsigned>(voice), Clock::now() + FadeTime});
}

void OpenAlDevice::Release(Voice voice)
{
    // The gain is left alone, so the remainder can be heard. TakeBackEnded collects the source
    // when it stops by itself, or after this second if it does not.
    m_ending.push_back({static_cast<unsigned>(voice), Clock::now() + std::chrono::seconds(1)});
}

void OpenAlDevice::Apply(unsigned source, const SoundVoiceState& state)
{
    alSourcef(source, AL_GAIN, state.gain);
    alSourcef(source, AL_PITCH, state.pitch);
    // Sources are reused, so a voice without a place must overwrite what the last one left, here
    // with a default place relative to the listener. The parentheses matter: radius has no
    // initializer, and they set it to 0.
    const SoundVoiceState::Place place = state.place.value_or(SoundVoiceState::Place());
    alSourcei(source, AL_SOURCE_RELATIVE, state.place ? AL_FALSE : AL_TRUE);
    alSourcef(source, AL_SOURCE_RADIUS, place.radius);
    alSourcefv(source, AL_POSITION, ToOpenAl(place.position).data());
    alSourcefv(source, AL_VELOCITY, ToOpenAl(place.velocity).data());
    if (m_trebleFilter)
    {
        // One filter serves all voices. It is set for this voice just before the source copies it,
        // so a new treble reaches the source only by attaching the filter again.
        alFilterf(m_trebleFilter, AL_LOWPASS_GAINHF, state.treble);
        alSourcei(source, AL_DIRECT_FILTER, static_cast<ALint>(m_trebleFilter)); // takes a copy
    }
    if (m_echo)
        alSource3i(source, AL_AUXILIARY_SEND_FILTER, state.echoes ? static_cast<ALint>(m_echo) : AL_EFFECTSLOT_NULL, 0,
                   AL_FILTER_NULL);
}

std::optional<unsigned> OpenAlDevice::BufferFor(const std::shared_ptr<const SoundSamples>& samples)
{
    // The first request creates the entry, whose future then keeps a running read from one call to
    // the next.
    Buffer& buffer = m_buffers[samples];
    if (buffer.name)
        return buffer.name;
    const std::optional<std::vector<int16_t>> read = ReadFor(buffer, samples);
    if (!read)
        return std::nullopt;
    unsigned name = 0;
    alGetError();
    alGenBuffers(1, &name);
    alBufferData(name, samples->Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, read->data(),
                 static_cast<ALsizei>(read->size() * sizeof(int16_t)), samples->Rate());
    if (alGetError() == AL_NO_ERROR)
        return buffer.name = name;
    alDeleteBuffers(1, &name);
    return std::nullopt;
}

/// Long sounds are read by another thread: none until then. Who asks again in each frame begins a little later, at the
/// right place.
std::optional<std::vector<int16_t>> OpenAlDevice::ReadFor(Buffer& buffer,
                                                          const std::shared_ptr<const SoundSamples>& samples) const
{
    constexpr double LongestAtOnce = 1.0; // seconds
    // A live device reads a sound of 0.8 seconds at once, but one of 3 seconds in the background.
    if (!m_isLive || samples->Seconds() <= LongestAtOnce)
        return samples->Read();
    // The thread holds them only while it reads, or those that were stopped meanwhile would stay for ever.
    if (!buffer.reading.valid())
        buffer.reading =
            std::async(std::launch::async, [held = samples]() mutable { return std::exchange(held, nullptr)->Read(); });
    // Waiting for zero seconds only asks whether the read is done.
    if (buffer.reading.wait_for(std::chrono::seconds(0)) != std::future_status::ready)
        return std::nullopt;
    // This leaves the future invalid, so if no buffer can be made of the samples, the next request
    // begins a new read. An exception from the reading thread comes out here.
    return buffer.reading.get();
}

std::optional<unsigned> OpenAlDevice::FreeSource()
{
    // New sources are made only when no ended one is free. At the device's limit this fails, and
    // Start returns no voice.
    if (m_freeSources.empty())
    {
        unsigned source = 0;
        alGetError();
        alGenSources(1, &source);
        if (alGetError() != AL_NO_ERROR)
            return std::nullopt;
        return source;
    }
    const unsigned source = m_freeSources.back();
    m_freeSources.pop_back();
    return source;
}

void OpenAlDevice::TakeBackEnded()
{
    const Clock::time_point now = Clock::now();
    std::erase_if(m_ending, [&](const Ending& ending) {
        // If the query fails, this value stays, and the source is taken back.
        ALint state = AL_STOPPED;
        alGetSourcei(ending.source, AL_SOURCE_STATE, &state);
        if (state == AL_PLAYING && now < ending.stopAt)
            return false;
        // A source must be stopped before its buffer can be detached, and a buffer can be deleted
        // only when no source holds it.
        alSourceStop(ending.source);
        alSourcei(ending.source, AL_BUFFER, 0);
        m_freeSources.push_back(ending.source);
        return true;
    });
}

void OpenAlDevice::DropUnusedBuffers()
{
    // While a read runs, its thread holds the samples, so the entry has not expired and its future
    // is not destroyed in the middle of the work. An entry that never got a buffer has the name 0,
    // which OpenAL ignores, so it is erased as well.
    std::erase_if(m_buffers, [](const auto& entry) {
        if (!entry.first.expired())
            return false;
        alGetError();
        alDeleteBuffers(1, &entry.second.name); // refused while a voice still rings out
        return alGetError() == AL_NO_ERROR;
    });
}

} // namespace engine
