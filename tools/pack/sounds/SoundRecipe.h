#pragma once

#include "engine/data/DataNode.h"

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

/// Renders the recipes of a `.sound.json`, the same at every call. A mistake is a base::FormatError that tells its
/// place.
std::vector<RenderedClip> RenderClips(const engine::DataNode& sound);

/// What the game loads as a SoundSet: the same file, checked, with every recipe replaced by its rendered variations.
engine::DataNode PackSound(const engine::DataNode& sound);

// "clips" of a sound file: { "shot": { "length": 0.9, "variations": 3, "layers": [ … ] } }
//
// clip   length      seconds
//        variations  renders it so many times, each a little different
//        vary        by how much they differ, as a part of pitches and cut-offs (0.04)
//        loop        the end runs into the beginning
//        stereo      two channels; each has its own noise
//        drive       decibels into saturation: denser and harder
//        room        { "seconds": until its echo is gone, "level": decibels, "treble": hertz }
//        peak        decibels of the loudest sample (−1)
//
// layer  what sounds, one of
//          noise     "white", "pink", "brown"
//          grains    random ticks, so many a second: debris, grass, embers
//          tone      "sine", "triangle", "saw", "square", at "pitch"
//          ring      hertz of the partials of something struck; the high ones fade first
//          voice     vowels to glide through, of "aeiour", at "pitch"; "size" of the throat (1), "rasp" 0 to 1,
//                    "breath" 0 to 1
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
