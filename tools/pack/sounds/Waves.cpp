/*
 * Generates the raw sound of a layer one sample at a time: noise, sparse ticks, plain tones, a
 * struck ring or a throat. Wave::Make picks the class by the layer's source; each call of Next
 * then returns one sample and moves that wave's state on, so samples must be taken in order.
 * Random waves draw from a Dice held by reference, so the order in which waves sharing it are made
 * and run decides what each one gets. Voice also sends its pulses through four Filter objects with
 * state of their own.
 */
#include "pack/sounds/Waves.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace pack
{
namespace
{

constexpr float Pi = std::numbers::pi_v<float>;

class Noise final : public Wave
{
public:
    Noise(LayerRecipe::Source colour, Dice& dice) : m_colour(colour), m_dice(dice) {}

    float Next(float) override
    {
        const float white = m_dice.Both();
        if (m_colour == LayerRecipe::Source::WhiteNoise)
            return white;
        // A leaky sum: slow swings build up, while keeping only 0.998 of the last value stops it
        // from drifting without bound.
        if (m_colour == LayerRecipe::Source::BrownNoise)
            return m_slow[0] = m_slow[0] * 0.998f + white * 0.06f;
        // Three slow copies of different speed add up to 3 decibels less for each octave.
        m_slow[0] = 0.99765f * m_slow[0] + white * 0.0990460f;
        m_slow[1] = 0.96300f * m_slow[1] + white * 0.2965164f;
        m_slow[2] = 0.57000f * m_slow[2] + white * 1.0526913f;
        return (m_slow[0] + m_slow[1] + m_slow[2] + white * 0.1848f) * 0.25f;
    }

private:
    LayerRecipe::Source m_colour;
    Dice& m_dice;
    std::array<float, 3> m_slow{};
};

class Grains final : public Wave
{
public:
    // The chance for a single sample: 320 grains a second at 32000 samples a second give 0.01.
    Grains(float perSecond, Dice& dice) : m_chance(perSecond / SampleRate), m_dice(dice) {}

    float Next(float) override
    {
        if (m_dice.Unit() < m_chance)
        {
            const float strength = m_dice.Both();
            m_tick = strength * std::abs(strength); // many faint ones, few strong ones
        }
        // Hands out the tick and keeps 0.7 of it, so 1 is followed by 0.7 and 0.49. A new grain
        // overwrites what is left of the last.
        return std::exchange(m_tick, m_tick * 0.7f);
    }

private:
    float m_chance;
    Dice& m_dice;
    float m_tick = 0.0f;
};

/// Rounds the corners of saw and square, which would mirror above half the sample rate.
float RoundedStep(float phase, float step)
{
    // The result climbs from 0 to 1 in the last step before the wrap, then from −1 back to 0 in
    // the first step after it. Saw subtracts this, so its jump from 1 to −1 passes through 0. A
    // step of 0 enters neither branch, so nothing is divided by it.
    if (phase < step)
    {
        const float t = phase / step;
        return t + t - t * t - 1.0f;
    }
    if (phase > 1.0f - step)
    {
        const float t = (phase - 1.0f) / step;
        return t * t + t + t + 1.0f;
    }
    return 0.0f;
}

class Tone final : public Wave
{
public:
    explicit Tone(LayerRecipe::Source shape) : m_shape(shape) {}

    float Next(float hertz) override
    {
        const float step = hertz / SampleRate;
        const float phase = m_phase;
        m_phase = std::fmod(m_phase + step, 1.0f);
        switch (m_shape)
        {
        // Has corners but no jumps, so it needs no rounding. It starts at 0, reaches −1 at phase
        // 0.25 and 1 at 0.75.
        case LayerRecipe::Source::Triangle:
            return 4.0f * std::abs(std::fmod(phase + 0.25f, 1.0f) - 0.5f) - 1.0f;
        case LayerRecipe::Source::Saw:
            return 2.0f * phase - 1.0f - RoundedStep(phase, step);
        // Jumps up at phase 0 and down at 0.5, hence two corrections of opposite sign, the second
        // shifted by half a cycle.
        case LayerRecipe::Source::Square:
            return (phase < 0.5f ? 1.0f : -1.0f) + RoundedStep(phase, step) -
                   RoundedStep(std::fmod(phase + 0.5f, 1.0f), step);
        default:
            return std::sin(2.0f * Pi * phase);
        }
    }

private:
    LayerRecipe::Source m_shape;
    float m_phase = 0.0f;
};

/// Metal, wood or glass after a blow: partials that fade the faster the higher they are.
class Ring final : public Wave
{
public:
    Ring(const LayerRecipe& layer, float pitchFactor, Dice& dice)
    {
        // There must be at least one partial, since the smallest is read at once.
        const float lowest = *std::ranges::min_element(layer.partials);
        for (const float hertz : layer.partials)
        {
            const float detuned = std::min(hertz * pitchFactor * (1.0f + 0.01f * dice.Both()), SampleRate * 0.48f);
            // With a lowest partial of 100 Hz, one of 400 Hz gets 2 − 1 = 1 and shrinks to about a
            // thousandth (e to the −6.9) over the decay time. The lowest gets 0 and keeps its
            // strength here.
            const float fade = std::sqrt(hertz / lowest) - 1.0f; // beyond the layer's own decay
            const float decay = layer.decay > 0.0f ? layer.decay : layer.length;
            // Braces evaluate left to right, so the phase is drawn before the strength; swapping
            // them would change the sound for the same seed.
            m_partials.push_back({2.0f * Pi * detuned / SampleRate, Pi * (1.0f + dice.Both()),
                                  0.6f + 0.4f * dice.Unit(), std::exp(-6.9f * fade / (decay * SampleRate))});
        }
    }

    float Next(float) override
    {
        float sum = 0.0f;
        for (Partial& partial : m_partials)
        {
            sum += partial.strength * std::sin(partial.phase);
            partial.phase = std::fmod(partial.phase + partial.step, 2.0f * Pi);
            partial.strength *= partial.fade;
        }
        return sum;
    }

private:
    struct Partial
    {
        float step, phase, strength, fade;
    };
    std::vector<Partial> m_partials;
};

/// A throat: pulses of the vocal cords through the resonances of the mouth. Rasp makes the pulses uneven, as in a
/// growl.
class Voice final : public Wave
{
public:
    Voice(const LayerRecipe& layer, Dice& dice)
        : m_layer(layer), m_dice(dice), m_samples(static_cast<size_t>(layer.length * SampleRate))
    {}

    float Next(float hertz) override
    {
        // Once a millisecond is enough for gliding vowels and spares the tangents in between.
        // Sample 0 counts too, so the filters are tuned before they first run.
        if (m_sample % 32 == 0)
            TuneMouth(static_cast<float>(m_sample) / static_cast<float>(std::max<size_t>(m_samples, 1)));
        ++m_sample;

        m_phase += hertz * m_pace / SampleRate;
        if (m_phase >= 1.0f)
        {
            // Keeps the overshoot instead of starting at 0, so the pitch does not drift.
            m_phase -= 1.0f;
            m_even = !m_even;
            const float rasp = m_layer.rasp;
            m_pace = 1.0f + (0.012f + 0.06f * rasp) * m_dice.Both();
            // Every second pulse is weaker, which adds a tone an octave below. At rasp 1 the
            // strengths lie between 0.1 and 0.45 for even pulses and 0.65 and 1 for the others; at
            // rasp 0 all are 1.
            m_strength = 1.0f - (m_even ? 0.55f * rasp : 0.0f) - 0.35f * rasp * m_dice.Unit();
        }
        // The cords open slowly and shut at once; air hisses while they are open.
        const float open = m_phase < 0.65f ? std::sin(Pi * m_phase / 0.65f) * m_phase : 0.0f;
        // The mouth is driven by the change in opening since the last sample, so the quick closing
        // gives the strongest kick.
        const float pulse = (open - std::exchange(m_lastOpen, open)) * 12.0f;
        const float hiss = m_dice.Both() * (0.15f + open) * m_layer.breath;
        return Speak(pulse * m_strength + hiss);
    }

private:
    struct Resonance
    {
        float hertz, strength;
    };
    using Mouth = std::array<Resonance, 4>;

    static Mouth MouthOf(char vowel)
    {
        switch (vowel)
        {
        case 'a':
            return {{{730, 1.0f}, {1090, 0.6f}, {2440, 0.2f}, {3400, 0.1f}}};
        case 'e':
            return {{{530, 1.0f}, {1840, 0.4f}, {2480, 0.25f}, {3500, 0.1f}}};
        case 'i':
            return {{{270, 1.0f}, {2290, 0.25f}, {3010, 0.2f}, {3600, 0.1f}}};
        case 'o':
            return {{{480, 1.0f}, {840, 0.6f}, {2410, 0.1f}, {3300, 0.05f}}};
        case 'u':
            return {{{300, 1.0f}, {870, 0.35f}, {2240, 0.08f}, {3200, 0.04f}}};
        default: // r: the tongue drawn back
            return {{{490, 1.0f}, {1250, 0.5f}, {1700, 0.4f}, {3000, 0.08f}}};
        }
    }

    void TuneMouth(float part)
    {
        const std::string& vowels = m_layer.vowels;
        // Spreads the vowels evenly over the layer; there must be at least one, or the size less 1
        // wraps around. For "aoi" a part of 0.25 gives place 0.5, halfway from a to o, with a
        // first resonance of 605 Hz before the throat size divides it.
        const float place = std::clamp(part, 0.0f, 1.0f) * static_cast<float>(vowels.size() - 1);
        const size_t from = static_cast<size_t>(place);
        const Mouth a = MouthOf(vowels[from]);
        const Mouth b = MouthOf(vowels[std::min(from + 1, vowels.size() - 1)]);
        for (size_t i = 0; i < a.size(); ++i)
        {
            const float t = place - static_cast<float>(from);
            const float hertz = std::lerp(a[i].hertz, b[i].hertz, t) / m_layer.throatSize;
            m_mouth[i].Tune(hertz, 5.0f + 2.0f * static_cast<float>(i));
            m_strengths[i] = std::lerp(a[i].strength, b[i].strength, t);
        }
    }

    float Speak(float air)
    {
        float sum = air * 0.05f;
        for (size_t i = 0; i < m_mouth.size(); ++i)
            sum += m_mouth[i].Run(air) * m_strengths[i];
        return sum;
    }

    // Held by reference, so the recipe must outlive the wave.
    const LayerRecipe& m_layer;
    Dice& m_dice;
    size_t m_samples;
    size_t m_sample = 0;
    float m_phase = 0.0f;
    float m_pace = 1.0f;
    float m_strength = 1.0f;
    float m_lastOpen = 0.0f;
    bool m_even = false;
    std::array<Filter, 4> m_mouth{Filter(Filter::Kind::Bandpass), Filter(Filter::Kind::Bandpass),
                                  Filter(Filter::Kind::Bandpass), Filter(Filter::Kind::Bandpass)};
    std::array<float, 4> m_strengths{};
};

} // namespace

float Dice::Both()
{
    // A xorshift generator: a state of 0 would stay 0 for good. The upper 32 bits, read as signed,
    // become the draw.
    m_state ^= m_state << 13;
    m_state ^= m_state >> 7;
    m_state ^= m_state << 17;
    return static_cast<float>(static_cast<int32_t>(m_state >> 32)) / 2147483648.0f;
}

float Dice::Unit()
{
    return 0.5f + 0.5f * Both();
}

void Filter::Tune(float hertz, float focus)
{
    // The tangent shoots up towards half the sample rate, so the corner stops at 15360 Hz. The
    // running state is left alone, which lets the corner move between samples.
    m_gain = std::tan(Pi * std::min(hertz, SampleRate * 0.48f) / SampleRate);
    m_damping = 1.0f / focus;
}

float Filter::Run(float sample)
{
    // High, band and low depend on each other within the same sample; this solves for high
    // directly, so no delay creeps into the loop.
    const float high = (sample - (m_damping + m_gain) * m_band - m_low) / (1.0f + m_gain * (m_gain + m_damping));
    const float band = m_gain * high + m_band;
    const float low = m_gain * band + m_low;
    m_band = m_gain * high + band;
    m_low = m_gain * band + low;
    // Scaling by the damping keeps the band's peak at 1 whatever the focus.
    return m_kind == Kind::Lowpass ? low : m_kind == Kind::Highpass ? high : band * m_damping;
}

std::unique_ptr<Wave> Wave::Make(const LayerRecipe& layer, float pitchFactor, Dice& dice)
{
    switch (layer.source)
    {
    case LayerRecipe::Source::WhiteNoise:
    case LayerRecipe::Source::PinkNoise:
    case LayerRecipe::Source::BrownNoise:
        return std::make_unique<Noise>(layer.source, dice);
    case LayerRecipe::Source::Grains:
        return std::make_unique<Grains>(layer.grainsPerSecond, dice);
    case LayerRecipe::Source::Ring:
        // Only Ring takes the pitch factor, because it fixes its partials when made and ignores
        // the pitch passed to Next.
        return std::make_unique<Ring>(layer, pitchFactor, dice);
    case LayerRecipe::Source::Voice:
        return std::make_unique<Voice>(layer, dice);
    default:
        return std::make_unique<Tone>(layer.source);
    }
}

} // namespace pack
