/*
 * Gathers one set of samples per frame while recording: frame rate, the time of each named frame
 * part, and memory use. Init has to come first, since StartRecording looks up its samplers from
 * the names that Init collected. OnUpdate then appends to the sample lists, and the getters work
 * out their figures from those lists on demand, so they can be read during a recording as well as
 * after it.
 */
#include "devtools/metrics/PerformanceMetricsCollector.h"

#include "engine/device/Memory.h"
#include "engine/log/Log.h"
#include "engine/maths/Numbers.h"
#include "engine/time/FramePart.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <numeric>

namespace
{

template <typename T>
float Largest(const std::vector<T>& samples)
{
    // The maximum of an empty range is undefined, so no samples give 0. Byte counts become floats
    // here, which are exact only up to 16,777,216 and rounded beyond that.
    return samples.empty() ? 0.0f : static_cast<float>(std::ranges::max(samples));
}

float Sum(const std::vector<float>& samples)
{
    return std::accumulate(samples.begin(), samples.end(), 0.0f);
}

} // namespace

void PerformanceMetricsCollector::Init(std::span<const MetricSubsection> metrics)
{
    engine::Log::Plain("[PerformanceMetricsCollector] Inited");
    for (const MetricSubsection& subsection : metrics)
        for (const std::string& metric : subsection.Metrics)
        {
            m_metricNames.push_back(metric);
            // Indexing creates the entry, so a metric that never gets a sample still turns up in
            // GetResults, with 0.
            m_data[metric].reserve(UsualLength);
        }
}

void PerformanceMetricsCollector::StartRecording()
{
    engine::Log::Plain("[PerformanceMetricsCollector] Recording Started");
    m_samplers.clear();
    for (const std::string& name : m_metricNames)
    {
        // One entry per name, empty ones included, so that index i means the same metric in both
        // lists.
        m_samplers.push_back(engine::FramePart::Find(name));
        m_data[name].clear();
    }
    m_fpsData.clear();
    m_startTime = engine::Time::Game();
    // Duration is 0 until the first counted frame moves the end.
    m_endTime = m_startTime;
    m_recording = true;
}

void PerformanceMetricsCollector::StopRecording()
{
    engine::Log::Plain("[PerformanceMetricsCollector] Recording Stopped");
    m_recording = false;
}

void PerformanceMetricsCollector::OnUpdate()
{
    // With the time scale at 0 the whole frame is skipped, and the end time stays where it was
    // too.
    if (!m_recording || engine::Approximately(engine::Time::Scale(), 0.0f))
        return;
    // A delta of 0 would divide by zero, so such a frame adds no rate. A frame of 0.02 s adds 50.
    if (const float seconds = engine::Time::UnscaledDelta(); seconds > 0.0f)
        m_fpsData.push_back(1.0f / seconds);
    m_endTime = engine::Time::Game();
    // A reading of 2,500,000 is stored as 2.5 ms.
    for (size_t i = 0; i < m_samplers.size(); ++i)
        if (m_samplers[i])
            m_data[m_metricNames[i]].push_back(static_cast<float>(m_samplers[i]->LastFrame()) / 1'000'000.0f);

    const engine::MemoryUse memory = engine::MemoryUse::Now();
    m_allocatedRam.push_back(memory.allocated);
    m_reservedRam.push_back(memory.reserved);
    m_monoRam.push_back(memory.small);
}

float PerformanceMetricsCollector::GetAvgFPS() const
{
    return Sum(m_fpsData) / static_cast<float>(m_fpsData.size());
}

float PerformanceMetricsCollector::GetMinFPS() const
{
    return m_fpsData.empty() ? 0.0f : std::ranges::min(m_fpsData);
}

float PerformanceMetricsCollector::GetMaxFPS() const
{
    return Largest(m_fpsData);
}

float PerformanceMetricsCollector::GetMaxAllocatedRam() const
{
    return Largest(m_allocatedRam);
}

float PerformanceMetricsCollector::GetMaxReservedRam() const
{
    return Largest(m_reservedRam);
}

float PerformanceMetricsCollector::GetMaxMonoRam() const
{
    return Largest(m_monoRam);
}

void PerformanceMetricsCollector::GetResults(std::map<std::string, float, std::less<>>& results) const
{
    results.clear();
    for (const auto& [metric, samples] : m_data)
        results[metric] = samples.empty() ? 0.0f : Sum(samples) / static_cast<float>(samples.size());
}
