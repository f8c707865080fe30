#pragma once

#include "devtools/soak/SoakManager.h"

#include <cstdint>
#include <string>
#include <string_view>

enum class SampleRating : int32_t
{
    Good,
    Ok,
    Bad,
};

/// What a soak measured at one moment of a run.
class TimeSample
{
public:
    static constexpr float FpsProportionHigh = 0.85f; // of the target: good from here on
    static constexpr float FpsProportionMedium = 0.7f;
    static constexpr int MemoryUsageBad = 100; // megabytes that remain
    static constexpr int MemoryUsageOk = 200;
    static constexpr double MemoryAllocBad = 20; // megabytes a second
    static constexpr double MemoryAllocOk = 10;

    TimeSample(double distance, int64_t mb, double mbs, float avgFps, SoakManager::SoakState state, int targetFps);
    /// From the record that ToJson wrote. A value that is missing or damaged is 0.
    explicit TimeSample(std::string_view json);

    std::string ToJson() const;
    /// Four cells of a table.
    std::string ToHtml() const;

    double Distance() const { return m_distance; }
    int64_t Mb() const { return m_mb; }
    double Mbs() const { return m_mbs; }
    float AvgFps() const { return m_avgFps; }
    SoakManager::SoakState State() const { return m_state; }
    int TargetFps() const { return m_targetFps; }

    SampleRating GetFpsRating() const { return GetFpsRating(m_avgFps, m_targetFps); }
    SampleRating GetMemoryRating() const { return GetMemoryRating(static_cast<float>(m_mb)); }
    SampleRating GetMemoryAllocationRating() const { return GetMemoryAllocationRating(m_mbs); }
    static SampleRating GetFpsRating(float fps, int targetFps);
    static SampleRating GetMemoryRating(float mb);
    static SampleRating GetMemoryAllocationRating(double mbs);

    // In the colour of their rating.
    static std::string GetStringForFps(float fps, int targetFps);
    static std::string GetStringForMemoryUsage(float mb);
    static std::string GetStringForMemoryAllocation(double mbs);

private:
    double m_distance = 0.0; // feet run
    int64_t m_mb = 0;        // megabytes in use
    double m_mbs = 0.0;      // megabytes that are asked for in a second
    float m_avgFps = 0.0f;   // since the sample before
    SoakManager::SoakState m_state = SoakManager::SoakState::PreBoot;
    int m_targetFps = 0;
};
