/*
 * Plays a melody through FluidSynth into a single channel of samples. PlayMelody has ActionsOf
 * turn the notes into a sorted list of beginnings and ends, and renders the stretch up to each
 * before sending it, so that it takes effect at its place in the samples. Each call has a Player
 * of its own, so no sounding note carries over from another call. KeepAtHand holds one more Player
 * for each instrument used, whose samples the others share. One lock covers the making and the
 * giving back of synths, but not the playing.
 */
#include "pack/sounds/Orchestra.h"

#include "base/Errors.h"
#include "base/Sort.h"
#include "pack/sounds/Waves.h"

#include <fluidsynth.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <mutex>

namespace pack
{
namespace
{

constexpr const char* SoundFont = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"; // of Debian's package
constexpr int Channel = 0;
constexpr int PercussionBank = 128;
constexpr int AccentStrength = 22; // of 127
constexpr int StrengthVariation = 5;

// The number is the program within a bank. "drums" alone has the flag, so its 48 is looked up in
// bank 128 and is not the 48 of "strings".
constexpr std::array Instruments{
    Instrument{"piano", 0},        Instrument{"celesta", 8},       Instrument{"glockenspiel", 9},
    Instrument{"music box", 10},   Instrument{"vibraphone", 11},   Instrument{"bells", 14},
    Instrument{"dulcimer", 15},    Instrument{"church organ", 19}, Instrument{"harmonium", 20},
    Instrument{"accordion", 21},   Instrument{"guitar", 24},       Instrument{"violin", 40},
    Instrument{"viola", 41},       Instrument{"cello", 42},        Instrument{"double bass", 43},
    Instrument{"tremolo", 44},     Instrument{"pizzicato", 45},    Instrument{"harp", 46},
    Instrument{"timpani", 47},     Instrument{"strings", 48},      Instrument{"slow strings", 49},
    Instrument{"choir", 52},       Instrument{"cornet", 56},       Instrument{"trombone", 57},
    Instrument{"tuba", 58},        Instrument{"muted cornet", 59}, Instrument{"horn", 60},
    Instrument{"brass band", 61},  Instrument{"oboe", 68},         Instrument{"reed", 69},
    Instrument{"bassoon", 70},     Instrument{"clarinet", 71},     Instrument{"flute", 73},
    Instrument{"whistle", 78},     Instrument{"ocarina", 79},      Instrument{"large drum", 116},
    Instrument{"drums", 48, true},
};

struct Deleter
{
    void operator()(fluid_settings_t* settings) const { delete_fluid_settings(settings); }
    void operator()(fluid_synth_t* synth) const { delete_fluid_synth(synth); }
};

/// One player, who sits in a dry room and knows nothing of the others.
class Player
{
public:
    explicit Player(const Instrument& instrument) : m_settings(new_fluid_settings())
    {
        // Held to the end of the constructor, because with dynamic loading the samples are read
        // only when the program is selected.
        const std::scoped_lock lock(s_samples);
        // Log functions belong to the whole process and not to one synth. Without one, warnings
        // and notices are dropped, while errors are still reported.
        fluid_set_log_function(FLUID_WARN, nullptr, nullptr);
        fluid_set_log_function(FLUID_INFO, nullptr, nullptr);
        fluid_settings_t* const settings = m_settings.get();
        fluid_settings_setnum(settings, "synth.sample-rate", SampleRate);
        fluid_settings_setnum(settings, "synth.gain", 0.5);
        fluid_settings_setint(settings, "synth.reverb.active", 0);
        fluid_settings_setint(settings, "synth.chorus.active", 0);
        fluid_settings_setint(settings, "synth.dynamic-sample-loading", 1); // only what is played
        // The settings have to be complete by now, since the synth takes its sample rate from them
        // when it is made.
        m_synth.reset(new_fluid_synth(settings));
        // A synth that could not be made counts as a font that could not be read, so the null
        // pointer goes no further.
        const int font = m_synth ? fluid_synth_sfload(m_synth.get(), SoundFont, 0) : FLUID_FAILED;
        if (font == FLUID_FAILED)
            throw base::NotSupportedError(std::string("The sound font cannot be read: ") + SoundFont);
        if (fluid_synth_program_select(m_synth.get(), Channel, font, instrument.isPercussion ? PercussionBank : 0,
                                       instrument.program) == FLUID_FAILED)
            throw base::NotSupportedError("The sound font has no " + std::string(instrument.name));
    }

    ~Player()
    {
        const std::scoped_lock lock(s_samples);
        // Left to the member's own destructor, the synth would go only after the lock had been
        // released.
        m_synth.reset();
    }
    Player(const Player&) = delete;
    Player& operator=(const Player&) = delete;

    void Begin(int key, int strength) { fluid_synth_noteon(m_synth.get(), Channel, key, strength); }
    void End(int key) { fluid_synth_noteoff(m_synth.get(), Channel, key); }
    /// Both channels, mixed to one.
    void PlayInto(std::span<float> samples)
    {
        // The left channel overwrites `samples`, whatever they held, and the right one needs a
        // place of its own until both are added.
        std::vector<float> right(samples.size());
        fluid_synth_write_float(m_synth.get(), static_cast<int>(samples.size()), samples.data(), 0, 1, right.data(), 0,
                                1);
        for (size_t i = 0; i < samples.size(); ++i)
            samples[i] += right[i];
    }

private:
    static inline std::mutex s_samples; // all players share them, and the library does not look who else does

    // Declared before the synth and so destroyed after it, as a synth uses its settings as long as
    // it lives.
    std::unique_ptr<fluid_settings_t, Deleter> m_settings;
    std::unique_ptr<fluid_synth_t, Deleter> m_synth;
};

/// Keeps the samples of an instrument at hand: reading them takes longer than playing.
void KeepAtHand(const Instrument& instrument)
{
    static std::mutex mutex;
    static std::map<std::string_view, Player> players;
    const std::scoped_lock lock(mutex);
    // A Player is made only for a name that is not there yet. Its constructor takes s_samples
    // while `mutex` is held, so nothing that holds s_samples may call KeepAtHand. The key is a
    // view, so the name has to outlive the map, as the literals in Instruments do.
    players.try_emplace(instrument.name, instrument);
}

struct Action
{
    size_t at; // samples
    int key;
    int strength; // 0: the note ends
};

/// What ends comes before what begins, or a repeated note would be cut off at once.
std::vector<Action> ActionsOf(const Melody& melody, float secondsPerBeat, float strength)
{
    Dice dice(melody.notes.size());
    std::vector<Action> actions;
    // Times are rounded from the beginning of the melody and not from note to note, so the errors
    // do not add up.
    const auto sampleAt = [secondsPerBeat](float beat) {
        return static_cast<size_t>(std::lround(beat * secondsPerBeat * SampleRate));
    };
    for (const Note& note : melody.notes)
    {
        // At a strength of 0.5 a plain note gets about 63 and an accented one about 85, each
        // shifted a little by the dice. The lower limit of 1 matters, as 0 would mark an end.
        const float wanted = strength * 127.0f + (note.accented ? AccentStrength : 0) + StrengthVariation * dice.Both();
        actions.push_back({sampleAt(note.at), note.key, std::clamp(static_cast<int>(wanted), 1, 127)});
        actions.push_back({sampleAt(note.at + note.beats), note.key, 0});
    }
    base::StableSort(actions, [](const Action& a, const Action& b) {
        // False sorts before true, which puts ends first within a sample. The stable sort keeps
        // the notes of a chord in the order of the melody.
        return std::pair(a.at, a.strength > 0) < std::pair(b.at, b.strength > 0);
    });
    return actions;
}

} // namespace

const Instrument* FindInstrument(std::string_view name)
{
    const auto found = std::ranges::find(Instruments, name, &Instrument::name);
    // Points into the constant table, so it stays valid as long as the program runs.
    return found == Instruments.end() ? nullptr : &*found;
}

std::string NamesOfInstruments()
{
    std::string names;
    for (const Instrument& instrument : Instruments)
        names += (names.empty() ? "" : ", ") + std::string(instrument.name);
    return names;
}

std::vector<float> PlayMelody(const Melody& melody, const Instrument& instrument, float secondsPerBeat, float strength,
                              size_t samples)
{
    // Has to come before the Player below, which then finds the samples already loaded.
    KeepAtHand(instrument);
    Player player(instrument);
    std::vector<float> played(samples);
    size_t done = 0;
    for (const Action& action : ActionsOf(melody, secondsPerBeat, strength))
    {
        // What lies behind the end is moved to it. For 1000 samples and actions at 0, 400 and
        // 1200, stretches of 0, 400 and 600 are rendered, and the last action is no longer heard.
        const size_t until = std::clamp(action.at, done, samples);
        player.PlayInto(std::span(played).subspan(done, until - done));
        done = until;
        if (action.strength > 0)
            player.Begin(action.key, action.strength);
        else
            player.End(action.key);
    }
    player.PlayInto(std::span(played).subspan(done));
    return played;
}

} // namespace pack
