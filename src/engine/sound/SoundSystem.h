#pragma once

#include "engine/sound/PlayingEvent.h"
#include "engine/sound/SoundMixer.h"

#include <functional>
#include <map>
#include <unordered_map>
#include <variant>

namespace engine
{

enum class SoundAction
{
    Play,
    Stop,
    Pause,
    Resume,
    SetSwitch,       // to the name given as value, for what was posted last and for later plays
    AdvanceSequence, // to its next entry
    Seek             // to the second given as value
};

using SoundValue = std::variant<std::monostate, float, std::string_view>;

/// Plays named events. What is posted in a frame begins at its end, so a switch that is set after the play still
/// decides what sounds. Sounds belong to an emitter, a thing in the world known by a number that is never used again,
/// or to none (0); they keep to real time, whatever the game's does.
class SoundSystem
{
public:
    using DeviceOpener = std::function<std::unique_ptr<SoundDevice>()>;
    /// Where an emitter is; none once it no longer exists.
    using EmitterFinder = std::function<std::optional<Vector3>(uint64_t emitter)>;

    /// Opens the device, and another one when it is lost. Without an opener, or a sound card, all runs in silence.
    explicit SoundSystem(EmitterFinder findEmitter, DeviceOpener openDevice = {});
    ~SoundSystem();

    /// Events can be posted from now on. Of two with the same name, the one added last sounds.
    void Add(const std::shared_ptr<const SoundEvent>& event);
    /// Takes an event back, as often as it was added; then it stops wherever it plays.
    void Remove(const std::shared_ptr<const SoundEvent>& event);

    /// False for a name without content, and then nothing happens.
    bool Post(std::string_view name, SoundAction action, uint64_t emitter = 0, SoundValue value = {});
    /// Halts all that plays in a group of the mixer, or lets it go on.
    void PauseGroup(int group, bool paused);
    /// Plays an event that was not added and needs no name.
    void Play(const std::shared_ptr<const SoundEvent>& event, uint64_t emitter = 0);
    /// True from the frame of playing until the last voice has ended, also while paused.
    bool IsActive(std::string_view name, uint64_t emitter = 0) const;

    /// From now on it is heard there: in a file, perhaps.
    void SetDevice(std::unique_ptr<SoundDevice> device);
    /// Whether there is content for an event of this name.
    bool Knows(std::string_view name) const { return Find(name) != nullptr; }

    SoundMixer& Mixer() { return m_mixer; }
    /// Values that the game has set keep, where the new mixer knows them too.
    void SetMixer(SoundMixer mixer);

    void SetListener(const Vector3& position, const Vector3& forward, const Vector3& up);
    /// While the game is in the background nothing is heard and nothing goes on.
    void SetSuspended(bool suspended);

    /// The end of a frame that took this long in real time.
    void Update(float seconds);

private:
    /// How fast something moves, without jumps: what is put elsewhere did not fly there.
    struct Mover
    {
        Vector3 position;
        Vector3 velocity;
        bool placed = false;
        bool gone = false; // from the world

        void MoveTo(const Vector3& newPosition, float seconds);
    };
    struct Candidate;

    std::shared_ptr<const SoundEvent> Find(std::string_view name) const;
    void SetSwitch(const std::string& name, uint64_t emitter, std::string_view switchName);
    void KeepDevice(float seconds);
    void PlaceEmitters(float seconds);
    void HearLoudest();
    SoundVoiceState StateOf(const PlayingEvent& event, const SoundVoice& voice) const;

    EmitterFinder m_findEmitter;
    DeviceOpener m_openDevice;
    std::unique_ptr<SoundDevice> m_device;
    bool m_suspended = false;
    bool m_deviceLost = false;
    float m_untilRetry = 0.0f; // seconds
    float m_retryAfter = 1.0f; // seconds; grows with every failure

    std::map<std::string, std::vector<std::shared_ptr<const SoundEvent>>, std::less<>> m_events;
    std::vector<std::unique_ptr<PlayingEvent>> m_playing;               // in the order of posting
    std::map<std::pair<uint64_t, std::string>, std::string> m_switches; // by emitter and event
    std::unordered_map<uint64_t, Mover> m_emitters;                     // of what plays
    Mover m_listenerMover;
    ListenerPlace m_listener;
    SoundMixer m_mixer;
    SoundDice m_dice;
};

} // namespace engine
