#pragma once

#include "core/components/SingletonBehaviour.h"
#include "devtools/metrics/MetricSubsection.h"

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

namespace engine
{
class FramePart;
}

/// Notes frame rate, frame parts and memory of every frame while it records. Frames in which the game stands still do
/// not count.
class PerformanceMetricsCollector : public Brenzo::Core::SingletonBehaviour<PerformanceMetricsCollector>
{
    ENGINE_TYPE_PLAIN(PerformanceMetricsCollector, engine::Component)

public:
    void Init(std::span<const MetricSubsection> metrics);
    void StartRecording();
    void StopRecording();

    // Each sample, in the order of the frames.
    const std::vector<float>& FPSData() const { return m_fpsData; }
    const std::vector<int64_t>& AllocatedRam() const { return m_allocatedRam; } // bytes
    const std::vector<int64_t>& ReservedRam() const { return m_reservedRam; }
    const std::vector<int64_t>& MonoRam() const { return m_monoRam; } // in all but large blocks

    float GetAvgFPS() const; // not a number without a sample
    float GetMinFPS() const;
    float GetMaxFPS() const;
    float GetMaxAllocatedRam() const;
    float GetMaxReservedRam() const;
    float GetMaxMonoRam() const;
    float GetDuration() const { return m_endTime - m_startTime; } // seconds
    /// What each metric took on average, in milliseconds.
    void GetResults(std::map<std::string, float, std::less<>>& results) const;

protected:
    void OnUpdate() override;

private:
    static constexpr size_t UsualLength = 4000; // samples

    std::map<std::string, std::vector<float>, std::less<>> m_data; // milliseconds, by metric
    std::vector<std::string> m_metricNames;
    std::vector<const engine::FramePart*> m_samplers; // of those names; none where nothing is measured
    bool m_recording = false;
    std::vector<float> m_fpsData;
    std::vector<int64_t> m_allocatedRam;
    std::vector<int64_t> m_reservedRam;
    std::vector<int64_t> m_monoRam;
    float m_startTime = 0.0f; // game time
    float m_endTime = 0.0f;
};
