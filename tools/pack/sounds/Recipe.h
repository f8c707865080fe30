#pragma once

#include "pack/sounds/Orchestra.h"

#include <string>
#include <utility>
#include <vector>

namespace engine
{
class DataNode;
}

namespace pack
{

/// A value over the seconds of a layer: between two points it glides by equal factors, as hearing does.
struct Glide
{
    std::vector<std::pair<float, float>> points; // second, value

    bool Given() const { return !points.empty(); }
    float At(float seconds) const;
};

struct Wobble
{
    float rate = 0.0f; // times a second
    float depth = 0.0f;
};

struct LayerRecipe
{
    enum class Source
    {
        WhiteNoise,
        PinkNoise,
        BrownNoise,
        Grains,
        Sine,
        Triangle,
        Saw,
        Square,
        Ring,
        Voice,
        Notes
    };

    Source source = Source::WhiteNoise;
    float grainsPerSecond = 0.0f;
    std::vector<float> partials; // hertz
    std::string vowels;
    Glide pitch; // hertz
    float throatSize = 1.0f;
    float rasp = 0.0f;
    float breath = 0.0f;
    const Instrument* instrument = nullptr;
    std::vector<Melody> phrases; // one for each variation
    float secondsPerBeat = 1.0f;
    float strength = 0.7f;

    float at = 0.0f;         // seconds
    bool afterNotes = false; // counted from the end of the notes
    float length = 0.0f;     // seconds
    float repeatEvery = 0.0f;
    float repeatVary = 0.0f;
    float attack = 0.002f;
    float decay = 0.0f;                            // seconds to −60 decibels; 0: it does not fade by itself
    std::vector<std::pair<float, float>> envelope; // second, strength; in place of attack and decay

    Glide highpass, lowpass, bandpass; // hertz
    float focus = 1.0f;
    float drive = 0.0f; // decibels
    Wobble wobble;
    Wobble bend;
    float level = 0.0f; // decibels
    float pan = 0.0f;

    bool IsNoise() const { return source <= Source::Grains; }
};

struct ClipRecipe
{
    std::string name;
    float length = 0.0f;        // seconds
    bool endsInSilence = false; // what follows the last sound is cut off
    int variations = 1;
    float vary = 0.04f;
    bool loop = false;
    bool stereo = false;
    float drive = 0.0f;       // decibels
    float roomSeconds = 0.0f; // 0: in the open
    float roomLevel = -15.0f; // decibels
    float roomTreble = 3000.0f;
    float peak = -1.0f; // decibels
    std::vector<LayerRecipe> layers;
};

/// Seconds until the last note of a variation ends; 0 without notes.
float EndOfNotes(const ClipRecipe& clip, int variation);

std::vector<ClipRecipe> ReadRecipes(const engine::DataNode& sound);

} // namespace pack
