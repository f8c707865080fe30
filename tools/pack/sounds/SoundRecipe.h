#pragma once

#include "engine/data/DataNode.h"

#include <functional>
#include <string>
#include <vector>

namespace pack
{

/// Samples in −1 to 1, the channels of a moment side by side.
struct RenderedClip
{
    std::string name; // several of one name are its variations
    int channels = 1;
    int rate = 0; // moments per second
    std::vector<float> samples;
};

/// Reads a sound file, with the tunes of those that it names under "uses"; `read` gives the text of a file.
engine::DataNode ReadSoundFile(const std::string& file, const std::function<std::string(const std::string&)>& read);

/// Renders the recipes of a `.sound.json`, the same at every call. A mistake is a base::FormatError that tells its
/// place.
std::vector<RenderedClip> RenderClips(const engine::DataNode& sound);

/// What the game loads as a SoundSet: the same file, checked, with every recipe replaced by its rendered variations.
engine::DataNode PackSound(const engine::DataNode& sound);

// "clips" of a sound file: { "shot": { "length": 0.9, "variations": 3, "layers": [ … ] } }
//
// clip   length      seconds
//        tempo       beats a minute (60)
//        variations  renders it so many times, each a little different
//        vary        by how much they differ, as a part of pitches and cut-offs (0.04)
//        loop        the end runs into the beginning
//        stereo      two channels; each has its own noise
//        drive       decibels into saturation: denser and harder
//        room        { "seconds": until its echo is gone, "level": decibels, "treble": hertz }
//        peak        decibels of the loudest sample (−1)
//
// A clip { "like": "other", "with": { "tune": "b" } } is that other one with this in each of its layers that plays
// notes.
//
// A whole file { "like": "Body", "pitch": 1.2, "size": 0.9 } is that other one, from a throat so many times as high and
// as large.
//
// A clip without a length is as long as its notes; in a loop, shorter parts are repeated.
//
// layer  what sounds, one of
//          noise     "white", "pink", "brown"
//          grains    random ticks, so many a second: debris, grass, embers
//          tone      "sine", "triangle", "saw", "square", at "pitch"
//          ring      hertz of the partials of something struck; the high ones fade first
//          notes     "a3:2 c4+e4 | f#4:0.5 - d4!:3.5": names of notes with their octave, "+" between those that sound
//                    together, "-" for a rest, "!" for an accent; ":" and the beats hold for what follows too, and "|"
//                    stands between bars of the same length. A list has one phrase for each variation
//          tune      the name of one of the file's "tunes", or of those of a file that it "uses"; each is a list of
//                    bars
//          voice     vowels to glide through, of "aeiour", at "pitch"; "size" of the throat (1), "rasp" 0 to 1,
//                    "breath" 0 to 1
//        plays       the instrument for notes and tunes: "bassoon", "music box", …; strength 0 to 1 (0.7): how hard;
//                    "up": semitones; "slower": so many times; "bars": [first, last]
//        after       in place of "at": seconds after the last note
//        at, length  seconds; without length, to the clip's end
//        repeat      { "every": seconds, "vary": part of them }, to the clip's end
//        attack      seconds to full strength; decay: seconds until it is gone; or
//        envelope    [[second, strength], …]
//        highpass, lowpass, bandpass   hertz; focus: how narrow the band is (1)
//        drive       decibels
//        wobble      { "rate": times a second, "depth": 0 to 1 } of the strength; "bend": of the pitch
//        level       decibels (0)
//        pan         −1 left to 1 right, in a stereo clip
//
// Hertz are a number, [from, to] to glide over the layer's length, or [[second, hertz], …].

} // namespace pack
