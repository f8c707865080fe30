#pragma once

#include "engine/sound/SoundDevice.h"

#include <AL/alc.h>

#include <chrono>
#include <future>
#include <map>
#include <memory>
#include <vector>

namespace engine
{

/// The player's loudspeakers or headphones.
class OpenAlDevice final : public SoundDevice
{
public:
    /// The system's present output; none when there is no sound card.
    static std::unique_ptr<SoundDevice> Open();

    /// Takes over an opened device, also one that renders into memory; `attributes` are those of its context.
    explicit OpenAlDevice(ALCdevice* device, const int* attributes = nullptr);
    ~OpenAlDevice() override;
    OpenAlDevice(const OpenAlDevice&) = delete;
    OpenAlDevice& operator=(const OpenAlDevice&) = delete;

    float Advance(float frameSeconds) override;
    bool Lost() const override;
    void SetListener(const ListenerPlace& listener) override;
    void SetEcho(float gain) override;
    void SetSuspended(bool suspended) override;
    std::optional<Voice> Start(const std::shared_ptr<const SoundSamples>& samples, bool loop, double offset,
                               const SoundVoiceState& state) override;
    void Change(Voice voice, const SoundVoiceState& state) override;
    void Stop(Voice voice) override;
    void Release(Voice voice) override;

private:
    using Clock = std::chrono::steady_clock;
    struct Buffer
    {
        unsigned name = 0; // 0 until the samples are there
        std::future<std::vector<int16_t>> reading;
    };
    struct Ending
    {
        unsigned source = 0;
        Clock::time_point stopAt; // by then it has faded
    };

    void CreateEcho();
    void Apply(unsigned source, const SoundVoiceState& state);
    std::optional<unsigned> BufferFor(const std::shared_ptr<const SoundSamples>& samples);
    std::optional<std::vector<int16_t>> ReadFor(Buffer& buffer,
                                                const std::shared_ptr<const SoundSamples>& samples) const;
    std::optional<unsigned> FreeSource();
    void TakeBackEnded();
    void DropUnusedBuffers();

    ALCdevice* m_device;
    ALCcontext* m_context;
    bool m_tellsLoss;
    bool m_isLive = false;       // somebody listens, and the picture must not wait
    unsigned m_trebleFilter = 0; // 0: the device has none
    unsigned m_echo = 0;         // likewise; the slot of its effect
    float m_echoGain = 0.0f;
    Clock::time_point m_lastAdvance = Clock::now();
    std::map<std::weak_ptr<const SoundSamples>, Buffer, std::owner_less<>> m_buffers;
    std::vector<unsigned> m_freeSources;
    std::vector<Ending> m_ending;
};

} // namespace engine
