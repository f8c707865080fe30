#pragma once

#include "pack/sounds/Recipe.h"

#include <cstdint>
#include <memory>

namespace pack
{

inline constexpr int SampleRate = 32000; // all that effects made of noise need, at three quarters of the memory

/// Draws that are the same in every build.
class Dice
{
public:
    explicit Dice(uint64_t seed) : m_state(seed * 2654435761u + 88172645463325252u) {}
    float Both(); // −1 to 1
    float Unit(); // 0 to 1

private:
    uint64_t m_state;
};

/// A band of frequencies let through, with two poles; its corner can move while it runs.
class Filter
{
public:
    enum class Kind
    {
        Lowpass,
        Highpass,
        Bandpass
    };

    explicit Filter(Kind kind) : m_kind(kind) {}
    void Tune(float hertz, float focus);
    float Run(float sample);

private:
    Kind m_kind;
    float m_gain = 0.0f;
    float m_damping = 1.0f;
    float m_band = 0.0f;
    float m_low = 0.0f;
};

/// What a layer is made of, sample by sample.
class Wave
{
public:
    virtual ~Wave() = default;
    /// `hertz` is the pitch of the moment; noise has none.
    virtual float Next(float hertz) = 0;

    static std::unique_ptr<Wave> Make(const LayerRecipe& layer, float pitchFactor, Dice& dice);
};

} // namespace pack
