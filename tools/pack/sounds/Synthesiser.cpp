/*
 * Computes the samples of one variation of a clip. For each channel, RenderLayers has a
 * LayerRenderer fill one buffer per layer, and MixChannel adds them up and applies drive, room,
 * rumble filter and end fade; RenderClip then interleaves the channels and sets the peak. Chance
 * comes from dice seeded by clip name, layer, variation and channel, so the order in which they
 * are drawn is part of the result. Loops get their own treatment at several steps, so that the end
 * meets the beginning without a jump.
 */
#include "pack/sounds/Synthesiser.h"

#include "base/Text.h"
#include "pack/sounds/Waves.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace pack
{
namespace
{

using Samples = std::vector<float>;

constexpr size_t TuneEvery = 16;          // samples between two looks at what glides
constexpr float LongestOverlap = 1.0f;    // seconds in which a loop's end runs into its beginning
constexpr float EndFade = 0.004f;         // seconds; a sound cut off in full swing clicks
constexpr float InaudibleBelowHertz = 25; // only takes away from the peak

// Decibels of amplitude: 20 gives 10, −20 gives 0.1, 0 gives 1.
float Factor(float decibels)
{
    return std::pow(10.0f, decibels / 20.0f);
}

// Seconds must not be negative: the cast would turn them into a huge size.
size_t SamplesIn(float seconds)
{
    return static_cast<size_t>(std::lround(seconds * SampleRate));
}

float PeakOf(const Samples& samples)
{
    float peak = 0.0f;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak;
}

// Silence stays as it is, since there is no peak to divide by.
void Scale(Samples& samples, float peak)
{
    const float present = PeakOf(samples);
    if (present > 0.0f)
        for (float& sample : samples)
            sample *= peak / present;
}

// Expects a peak near 1, or the same decibels would bite differently. At 12 decibels the factor is
// about 4: a sample of 1 stays near 1, while 0.25 rises to about 0.76. At 0 it must do nothing, as
// tanh alone would already press 1 down to 0.76.
void Saturate(Samples& samples, float decibels)
{
    if (decibels <= 0.0f)
        return;
    for (float& sample : samples)
        sample = std::tanh(sample * Factor(decibels));
}

/// Renders one layer of one channel into the clip.
class LayerRenderer
{
public:
    LayerRenderer(const LayerRecipe& recipe, float vary, int variation, uint64_t seed)
        : m_recipe(recipe), m_vary(vary), m_variation(variation), m_dice(seed)
    {}

    // Renders the layer anew for each repeat, with fresh draws from the dice, and adds it to what
    // the clip already holds. A start beyond the clip's end adds nothing.
    void AddTo(Samples& clip, bool loop, float endOfNotes)
    {
        const size_t first = SamplesIn(m_recipe.at + (m_recipe.afterNotes ? endOfNotes : 0.0f));
        const size_t every = SamplesIn(m_recipe.repeatEvery);
        for (size_t at = first; at < clip.size();)
        {
            // A layer as long as the loop needs some more to run into its beginning.
            const size_t room = clip.size() - at;
            // Notes are left out: they are not blended, and what rings past the end is wrapped
            // around by the modulo below.
            const bool overlaps =
                loop && m_recipe.source != LayerRecipe::Source::Notes && SamplesIn(m_recipe.length) >= clip.size();
            Samples layer = Render(m_recipe.length + (overlaps ? Overlap(clip.size()) : 0.0f));
            if (overlaps)
                FoldEnd(layer, clip.size());
            // With a clip of 1000 samples and a layer of 300 at 900, a loop puts the last 200 at
            // its beginning; otherwise they are dropped.
            for (size_t i = 0; i < layer.size() && (loop || i < room); ++i)
                clip[(at + i) % clip.size()] += layer[i];
            if (every == 0)
                break;
            // At least one sample further, or a tiny step would never reach the end.
            at += std::max<size_t>(
                static_cast<size_t>(static_cast<float>(every) * (1.0f + m_recipe.repeatVary * m_dice.Both())), 1);
        }
    }

private:
    // At most a quarter of the clip: 10 seconds overlap by 1, 2 seconds by 0.5.
    static float Overlap(size_t clipSize)
    {
        return std::min(LongestOverlap, static_cast<float>(clipSize) / SampleRate / 4.0f);
    }

    /// Blends what follows the loop's end into its beginning. Noise adds up by power, a tone by amplitude.
    void FoldEnd(Samples& layer, size_t length) const
    {
        // Sample 0 becomes exactly the one that followed the loop's last, so the seam is
        // continuous. Halfway, a tone takes 0.5 of both sides, noise 0.71 of both, whose squares
        // add up to 1.
        const size_t overlap = layer.size() - std::min(length, layer.size());
        for (size_t i = 0; i < overlap; ++i)
        {
            const float part = static_cast<float>(i) / static_cast<float>(overlap);
            const float in = m_recipe.IsNoise() ? std::sqrt(part) : part;
            const float out = m_recipe.IsNoise() ? std::sqrt(1.0f - part) : 1.0f - part;
            layer[i] = layer[i] * in + layer[length + i] * out;
        }
        layer.resize(std::min(length, layer.size()));
    }

    // The three draws come before the source uses the same dice; moving or adding one changes the
    // sounds that follow from it.
    Samples Render(float seconds)
    {
        const float pitchFactor = 1.0f + m_vary * m_dice.Both();
        const float filterFactor = 1.0f + m_vary * m_dice.Both();
        const float level = Factor(m_recipe.level + 10.0f * m_vary * m_dice.Both());
        Samples layer(SamplesIn(seconds));
        // Phrases are taken in turn: with 3 of them, variation 4 plays index 1. The list must not
        // be empty and the instrument must be set. The varied pitch is not passed on, so notes
        // stay in tune with other layers.
        if (m_recipe.source == LayerRecipe::Source::Notes)
            layer = PlayMelody(m_recipe.phrases[static_cast<size_t>(m_variation) % m_recipe.phrases.size()],
                               *m_recipe.instrument, m_recipe.secondsPerBeat, m_recipe.strength, layer.size());
        else
            FillWith(*Wave::Make(m_recipe, pitchFactor, m_dice), layer, pitchFactor);
        Pass(layer, m_recipe.highpass, Filter::Kind::Highpass, 0.7f, filterFactor);
        Pass(layer, m_recipe.bandpass, Filter::Kind::Bandpass, m_recipe.focus, filterFactor);
        Pass(layer, m_recipe.lowpass, Filter::Kind::Lowpass, 0.7f, filterFactor);
        // Sources and filters leave differing peaks; bringing them to 1 here makes drive and level
        // mean the same for each layer. Shaping comes before saturation, so quiet parts are driven
        // less than loud ones.
        Scale(layer, 1.0f);
        Shape(layer);
        Saturate(layer, m_recipe.drive);
        for (float& sample : layer)
            sample *= level;
        return layer;
    }

    // The pitch is held between two looks and stays 0 for a layer without one. A bend of depth
    // 0.05 moves 200 hertz between 190 and 210.
    void FillWith(Wave& wave, Samples& layer, float pitchFactor) const
    {
        float pitch = 0.0f;
        for (size_t i = 0; i < layer.size(); ++i)
        {
            const float seconds = static_cast<float>(i) / SampleRate;
            if (i % TuneEvery == 0 && m_recipe.pitch.Given())
                pitch = m_recipe.pitch.At(seconds) * pitchFactor *
                        (1.0f + m_recipe.bend.depth * Swing(m_recipe.bend.rate, seconds));
            layer[i] = wave.Next(pitch);
        }
    }

    // Sample 0 is among those that tune, so the filter is set before it first runs. Without points
    // the layer passes unchanged.
    static void Pass(Samples& layer, const Glide& hertz, Filter::Kind kind, float focus, float factor)
    {
        if (!hertz.Given())
            return;
        Filter filter(kind);
        for (size_t i = 0; i < layer.size(); ++i)
        {
            if (i % TuneEvery == 0)
                filter.Tune(hertz.At(static_cast<float>(i) / SampleRate) * factor, focus);
            layer[i] = filter.Run(layer[i]);
        }
    }

    void Shape(Samples& layer) const
    {
        for (size_t i = 0; i < layer.size(); ++i)
        {
            const float seconds = static_cast<float>(i) / SampleRate;
            // Only takes strength away: a depth of 0.4 swings between 0.6 and 1.
            const float wobble = 1.0f - m_recipe.wobble.depth * (0.5f + 0.5f * Swing(m_recipe.wobble.rate, seconds));
            layer[i] *= StrengthAt(seconds) * wobble;
        }
    }

    float StrengthAt(float seconds) const
    {
        if (m_recipe.envelope.empty())
        {
            const float attack = m_recipe.attack > 0.0f ? std::min(seconds / m_recipe.attack, 1.0f) : 1.0f;
            // e to the −6.9 is about 0.001, which is −60 decibels. The decay counts from the
            // layer's start, not from the end of the attack.
            return m_recipe.decay > 0.0f ? attack * std::exp(-6.9f * seconds / m_recipe.decay) : attack;
        }
        const auto& points = m_recipe.envelope;
        // Finds the first point later than now; before the first and after the last point their
        // strength holds. The point before is never later than now, so the divisor stays above 0
        // even if two points share a time, which makes a jump. In [[0, 0], [0.1, 1], [0.5, 0]],
        // second 0.3 gives 0.5.
        const auto next = std::ranges::find_if(points, [&](const auto& point) { return point.first > seconds; });
        if (next == points.begin() || next == points.end())
            return next == points.end() ? points.back().second : next->second;
        const auto& [fromTime, from] = *std::prev(next);
        return std::lerp(from, next->second, (seconds - fromTime) / (next->first - fromTime));
    }

    static float Swing(float rate, float seconds)
    {
        return std::sin(2.0f * std::numbers::pi_v<float> * rate * seconds);
    }

    const LayerRecipe& m_recipe;
    float m_vary;
    int m_variation;
    Dice m_dice;
};

/// A delay that gives back what it was given so long ago.
struct DelayLine
{
    Samples samples;
    // Where the oldest sample is read and then overwritten by the newest, so the buffer's size is
    // the delay.
    size_t position = 0;
    float damped = 0.0f;
    float keep = 0.0f; // after one round
};

/// Echoes between walls that swallow the treble: four delays that feed each other.
void AddRoom(Samples& clip, const ClipRecipe& recipe, bool right)
{
    constexpr std::array<float, 4> Delays{0.0297f, 0.0371f, 0.0411f, 0.0437f}; // seconds, without common divisor
    std::array<DelayLine, 4> lines;
    for (size_t line = 0; line < lines.size(); ++line)
    {
        // The right side's delays are 7 percent longer, so its echoes fall at other moments than
        // the left's.
        lines[line].samples.resize(SamplesIn(Delays[line] * (right ? 1.07f : 1.0f)));
        // Loses 60 decibels over roomSeconds, whatever the delay: for 0.0297 in a room of 1.5
        // seconds, each round keeps about 0.87. The caller makes sure that roomSeconds is above 0.
        lines[line].keep = std::pow(10.0f, -3.0f * Delays[line] / recipe.roomSeconds);
    }
    const float damping = std::exp(-2.0f * std::numbers::pi_v<float> * recipe.roomTreble / SampleRate);

    Samples echo(clip.size());
    for (int round = recipe.loop ? 0 : 1; round < 2; ++round) // a loop begins in its own echo
        for (size_t i = 0; i < clip.size(); ++i)
        {
            float sum = 0.0f;
            // All four are read before one is written, since each takes in the sum. The nearer
            // `damping` is to 1, the more of the previous value stays and the duller the echo.
            for (DelayLine& line : lines)
                sum += line.damped = std::lerp(line.samples[line.position], line.damped, damping);
            for (DelayLine& line : lines)
            {
                // Taking off half the sum spreads the sound without adding energy: 1, 0, 0, 0
                // turns into 0.5, −0.5, −0.5, −0.5, whose squares still add up to 1. So the echo
                // fades just by `keep` and the damping.
                line.samples[line.position] = clip[i] + line.keep * (line.damped - 0.5f * sum);
                if (++line.position == line.samples.size())
                    line.position = 0;
            }
            echo[i] = sum;
        }
    const float level = Factor(recipe.roomLevel);
    for (size_t i = 0; i < clip.size(); ++i)
        clip[i] += echo[i] * level;
}

void TakeAwayRumble(Samples& clip, bool loop)
{
    Filter filter(Filter::Kind::Highpass);
    filter.Tune(InaudibleBelowHertz, 0.7f);
    // A first run whose output is dropped leaves the filter in the state it has at the loop's end;
    // starting from rest would make a step at the seam.
    if (loop)
        for (const float sample : clip)
            filter.Run(sample);
    for (float& sample : clip)
        sample = filter.Run(sample);
}

/// Each layer of one channel. Tones are the same on both sides, so that they stand in the middle; noise is around the
/// listener.
std::vector<Samples> RenderLayers(const ClipRecipe& recipe, int variation, int channel,
                                  const std::vector<Samples>& left)
{
    std::vector<Samples> layers;
    for (size_t i = 0; i < recipe.layers.size(); ++i)
    {
        const LayerRecipe& layer = recipe.layers[i];
        // Needs `left` to hold the layers of the channel before, in the same order. They are
        // copied before panning, which MixChannel does for each side.
        if (channel > 0 && !layer.IsNoise())
        {
            layers.push_back(left[i]);
            continue;
        }
        // The layer's index counts, so reordering the layers of a clip changes their noise.
        const uint64_t seed = base::HashText(recipe.name) + 1000003u * i + 101u * static_cast<unsigned>(variation) +
                              7919u * static_cast<unsigned>(channel);
        Samples rendered(SamplesIn(recipe.length));
        LayerRenderer(layer, recipe.vary, variation, seed).AddTo(rendered, recipe.loop, EndOfNotes(recipe, variation));
        layers.push_back(std::move(rendered));
    }
    return layers;
}

Samples MixChannel(const ClipRecipe& recipe, const std::vector<Samples>& layers, int channel)
{
    Samples clip(SamplesIn(recipe.length));
    for (size_t i = 0; i < layers.size(); ++i)
    {
        const float pan = recipe.layers[i].pan;
        const float side = recipe.stereo ? (channel == 0 ? -pan : pan) : 0.0f;
        // Keeps the power of both sides together the same: a pan of 0.5 gives 0.71 left and 1.22
        // right, whose squares add up to 2. Pan must stay within −1 to 1, or the root has no
        // value.
        const float gain = std::sqrt(1.0f + side);
        for (size_t sample = 0; sample < clip.size(); ++sample)
            clip[sample] += layers[i][sample] * gain;
    }
    // Otherwise the number of layers would decide how hard the drive bites.
    if (recipe.drive > 0.0f)
        Scale(clip, 1.0f);
    Saturate(clip, recipe.drive);
    if (recipe.roomSeconds > 0.0f)
        AddRoom(clip, recipe, channel == 1);
    TakeAwayRumble(clip, recipe.loop);
    // Comes after room and filter, which could sound on at the end. The very last sample becomes
    // 0. A loop has no end to fade.
    if (!recipe.loop)
        for (size_t i = 0; i < std::min(SamplesIn(EndFade), clip.size()); ++i)
            clip[clip.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(SamplesIn(EndFade));
    return clip;
}

/// Up to the last moment that can be heard.
void CutSilence(RenderedClip& clip)
{
    constexpr float Silence = 0.001f; // of the peak
    const float limit = Silence * PeakOf(clip.samples);
    // In a clip of pure silence nothing exceeds the limit of 0, so it ends up empty.
    const auto last = std::find_if(clip.samples.rbegin(), clip.samples.rend(),
                                   [limit](float sample) { return std::abs(sample) > limit; });
    const auto channels = static_cast<size_t>(clip.channels);
    const auto heard = static_cast<size_t>(clip.samples.rend() - last);
    // Rounds up to whole moments, so the channels stay paired: 7 heard samples in stereo keep 8.
    clip.samples.resize((heard + channels - 1) / channels * channels);
}

} // namespace

RenderedClip RenderClip(const ClipRecipe& recipe, int variation)
{
    const int channels = recipe.stereo ? 2 : 1;
    RenderedClip clip{recipe.name, channels, SampleRate, {}};
    clip.samples.resize(SamplesIn(recipe.length) * static_cast<size_t>(channels));
    std::vector<Samples> layers;
    for (int channel = 0; channel < channels; ++channel)
    {
        // Empty for the first channel; the second gets the layers of the first, so the channels
        // must be rendered in this order.
        layers = RenderLayers(recipe, variation, channel, layers);
        const Samples rendered = MixChannel(recipe, layers, channel);
        for (size_t i = 0; i < rendered.size(); ++i)
            clip.samples[i * static_cast<size_t>(channels) + static_cast<size_t>(channel)] = rendered[i];
    }
    // Both channels are scaled by one factor, which keeps the balance between them.
    Scale(clip.samples, Factor(recipe.peak));
    if (recipe.endsInSilence && !recipe.loop)
        CutSilence(clip);
    return clip;
}

} // namespace pack
