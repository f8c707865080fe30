/*
 * Turns the samples of a soak run into HTML bars and a line of summary. RunSample counts the FPS
 * ratings once, when it is built. Its three bar methods each make a list of ratings, grouped or in
 * sample order, and WriteBar gives each entry an equally wide, coloured table cell. RunData holds
 * the runs together with how the soak ended.
 */
#include "devtools/soak/RunSample.h"

#include "base/Format.h"

#include <algorithm>

namespace
{

/// None for a number that is no rating.
std::string_view CellContent(SampleRating rating)
{
    // The cells hold no text, so the padding gives them their height: 20px above and 20px below
    // match the table's height of 40.
    switch (rating)
    {
    case SampleRating::Good:
        return R"(<div style = "background-color: #0f0 ; padding: 20px 0px; border: 0px solid green;"> </div>)";
    case SampleRating::Ok:
        return R"(<div style = "background-color: #fa0 ; padding: 20px 0px; border: 0px solid orange;"> </div>)";
    case SampleRating::Bad:
        return R"(<div style = "background-color: #f00 ; padding: 20px 0px; border: 0px solid red;"> </div>)";
    }
    return {};
}

} // namespace

RunSample::RunSample(std::vector<TimeSample> samples, std::string header)
    : m_samples(std::move(samples)), m_header(std::move(header))
{
    // Counts in the member, as the parameter has been moved from by now.
    const auto count = [this](SampleRating rating) {
        return static_cast<int>(
            std::ranges::count(m_samples, rating, [](const TimeSample& s) { return s.GetFpsRating(); }));
    };
    m_goodFps = count(SampleRating::Good);
    m_okFps = count(SampleRating::Ok);
    m_badFps = count(SampleRating::Bad);
}

// Groups the cells by rating: 6 good, 3 ok and 1 bad make ten cells in that order, whenever they
// occurred.
std::string RunSample::GetOverallFpsRatingBar() const
{
    std::vector<SampleRating> cells;
    cells.insert(cells.end(), static_cast<size_t>(m_goodFps), SampleRating::Good);
    cells.insert(cells.end(), static_cast<size_t>(m_okFps), SampleRating::Ok);
    cells.insert(cells.end(), static_cast<size_t>(m_badFps), SampleRating::Bad);
    return WriteBar("<h3>FPS Proportion good/ok/bad</h3>", cells);
}

std::string RunSample::GetFrameDropRatingBar() const
{
    // Kept in sample order, so the bar shows where in the run the rating dropped.
    std::vector<SampleRating> cells;
    for (const TimeSample& sample : m_samples)
        cells.push_back(sample.GetFpsRating());
    return WriteBar("<h3>FPS rating </h3>", cells);
}

std::string RunSample::GetMemoryRatingBar() const
{
    std::vector<SampleRating> cells;
    for (const TimeSample& sample : m_samples)
        cells.push_back(sample.GetMemoryRating());
    return WriteBar("<h3>Memory usage </h3>", cells);
}

std::string RunSample::WriteBar(std::string_view heading, const std::vector<SampleRating>& cells)
{
    std::string page(heading);
    page += "\n<div><table cellspacing=\"0\" align = \"left\" height = 40 style = \"border-spacing: 0; \"><tr>\n";
    // The share is a percentage: with 4 cells each gets 25, which is then multiplied by BarWidth.
    // Without cells the loop does not run, so nothing is divided by zero and the row stays empty.
    for (const SampleRating cell : cells)
        WriteProportionalBar(page, cell, BarWidth, 100.0f / static_cast<float>(cells.size()));
    return page + "</tr ></table></div>\n";
}

void RunSample::WriteProportionalBar(std::string& page, SampleRating rating, double width, float share)
{
    // A value that is no rating writes no cell but has counted in the share, so the others do not
    // widen to fill its place.
    if (const std::string_view content = CellContent(rating); !content.empty())
        page += base::Format("<td width = \"{0}\">\n{1}\n</td>\n", width * share, content);
}

RunData::RunData(std::vector<RunSample> runSamples, bool sawAllLevels, QualitySetting deviceQuality)
    : m_runSamples(std::move(runSamples)), m_sawAllLevels(sawAllLevels), m_deviceQuality(deviceQuality)
{}

std::string RunData::GetSummary() const
{
    // A soak that was cut short reads "did not complete all levels". The samples themselves do not
    // enter into the text.
    return base::Format("Soak {0} all levels, used {1} graphics setting",
                        m_sawAllLevels ? "completed" : "did not complete", m_deviceQuality);
}
