#pragma once

#include "pack/sounds/Notes.h"

#include <string_view>
#include <vector>

namespace pack
{

/// An instrument of the sound font, by its place there.
struct Instrument
{
    std::string_view name;
    int program = 0;
    bool isPercussion = false; // each key is another one
};

/// None for a name that nobody knows.
const Instrument* FindInstrument(std::string_view name);
/// For complaints.
std::string NamesOfInstruments();

/// Plays a melody into so many samples of SampleRate, which may end before the last note has faded. `strength`, from 0
/// to 1, decides how loud and how bright it is. The same at every call.
std::vector<float> PlayMelody(const Melody& melody, const Instrument& instrument, float secondsPerBeat, float strength,
                              size_t samples);

} // namespace pack
