#pragma once

#include "devtools/soak/TimeSample.h"
#include "graphics/quality/QualitySetting.h"

#include <string>
#include <vector>

/// One run of a soak. Its bars are fragments of an HTML page, with a cell for each sample.
class RunSample
{
public:
    RunSample(std::vector<TimeSample> samples, std::string header);

    const std::vector<TimeSample>& TimeSamples() const { return m_samples; }
    const std::string& Header() const { return m_header; }

    /// The good ones first, the bad ones last.
    std::string GetOverallFpsRatingBar() const;
    // In the order of the run.
    std::string GetFrameDropRatingBar() const;
    std::string GetMemoryRatingBar() const;

    /// Adds one cell, `share` of the width.
    static void WriteProportionalBar(std::string& page, SampleRating rating, double width, float share);

private:
    static constexpr double BarWidth = 500;
    static std::string WriteBar(std::string_view heading, const std::vector<SampleRating>& cells);

    std::vector<TimeSample> m_samples;
    std::string m_header;
    int m_goodFps = 0;
    int m_okFps = 0;
    int m_badFps = 0;
};

/// All that a soak found.
class RunData
{
public:
    RunData(std::vector<RunSample> runSamples, bool sawAllLevels, QualitySetting deviceQuality);

    std::string GetSummary() const;

private:
    std::vector<RunSample> m_runSamples;
    bool m_sawAllLevels;
    QualitySetting m_deviceQuality;
};
