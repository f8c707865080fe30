#pragma once

#include <string_view>
#include <vector>

namespace pack
{

struct Note
{
    float at = 0.0f;    // beats
    float beats = 0.0f; // for which it is held
    int key = 0;        // 69 is the a of 440 hertz; 12 to the octave
    bool accented = false;
};

/// What one instrument plays.
struct Melody
{
    std::vector<Note> notes;
    float beats = 0.0f; // from beginning to end, rests included
};

/// Reads "a3:2 c4+e4 | f#4:0.5 - d4!:3.5": notes by name and octave, `+` between those that sound together, `-` for a
/// rest, `!` for an accent, and behind a colon the beats, which hold for what follows as well. Bars have to be equally
/// long. Only those from `firstBar` to `lastBar` are taken. A mistake is a base::FormatError.
Melody ReadNotes(std::string_view text, int firstBar = 1, int lastBar = 1000);

} // namespace pack
