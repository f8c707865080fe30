/*
 * Drives one recording from start to file and shows its averages as text. StartRecording takes
 * hold of the collector, and StopRecording reads it out, writes the report and destroys it. The
 * averages are copied into m_resultSet on the way, so the panel can still show them after the
 * collector has gone. Both the panel text and the report take their metric values from that copy.
 */
#include "devtools/metrics/PerformanceMetricsPanel.h"

#include "base/Format.h"
#include "content/levels/LevelDefinition.h"
#include "devtools/metrics/PerformanceMetricsCollector.h"
#include "engine/assets/Folders.h"
#include "engine/log/Log.h"
#include "engine/objects/Objects.h"
#include "engine/time/Time.h"
#include "game/GameContext.h"
#include "game/WorldManager.h"
#include "text/SmartText.h"

namespace
{

template <typename T>
std::string JoinSamples(const std::vector<T>& samples)
{
    std::string text;
    // The comma goes before each sample but the first, so 16 and 17 give "16,17" and an empty list
    // gives an empty string.
    for (const T& sample : samples)
        text += (text.empty() ? "" : ",") + base::ToText(sample);
    return text;
}

std::string WriteLevel()
{
    const auto game = GameContext::Instance();
    // The game context, its world manager or the level may each be absent. Any of these gaps
    // leaves the pointer null, and the report then shows -1 for both chapter and stage.
    const LevelDefinition* level = game && game->WorldManager ? game->WorldManager->m_levelDefinition.get() : nullptr;
    return base::Format("Chapter: {0} Stage: {1}\n", level ? level->m_chapterNum : -1, level ? level->m_stageNum : -1);
}

} // namespace

void MetricSubsection::Describe(engine::TypeBuilder<MetricSubsection>& type)
{
    type.Field("Name", &MetricSubsection::Name).Field("Metrics", &MetricSubsection::Metrics);
}

void PerformanceMetricsPanel::Describe(engine::TypeBuilder<PerformanceMetricsPanel>& type)
{
    type.Field("m_text", &PerformanceMetricsPanel::m_text)
        .Field("m_metricList", &PerformanceMetricsPanel::m_metricList)
        .Field("m_saveToDisk", &PerformanceMetricsPanel::m_saveToDisk)
        .Method("StartRecording", &PerformanceMetricsPanel::StartRecording)
        .Method("StopRecording", &PerformanceMetricsPanel::StopRecording);
}

void PerformanceMetricsPanel::OnEnable()
{
    // The text is rebuilt each time the panel is enabled. During a recording it shows the averages
    // so far, otherwise those of the last one.
    RefreshPanel();
}

void PerformanceMetricsPanel::OnDestroy()
{
    DestroyCollector();
}

void PerformanceMetricsPanel::StartRecording()
{
    // A second start during a recording is ignored. It would otherwise add all the metric names to
    // the collector again and throw away the frame rates and timings gathered so far.
    if (m_metricsCollector)
        return;
    m_metricsCollector = &PerformanceMetricsCollector::Instance();
    m_metricsCollector->Init(m_metricList);
    m_metricsCollector->StartRecording();
}

void PerformanceMetricsPanel::StopRecording()
{
    if (!m_metricsCollector)
        return;
    // The order matters. RefreshPanel fills m_resultSet, which the report reads through Average,
    // and both need the collector alive, so it is destroyed last.
    m_metricsCollector->StopRecording();
    RefreshPanel();
    if (m_saveToDisk)
        SaveToDisk();
    DestroyCollector();
}

void PerformanceMetricsPanel::DestroyCollector()
{
    // Also reached from OnDestroy, where there may be no recording to end.
    if (m_metricsCollector)
        engine::DestroyNow(m_metricsCollector->GetObject());
}

float PerformanceMetricsPanel::Average(const std::string& metric) const
{
    const auto found = m_resultSet.find(metric);
    // A metric without a result reads as 0, as all of them do before the first recording.
    return found == m_resultSet.end() ? 0.0f : found->second;
}

void PerformanceMetricsPanel::RefreshPanel()
{
    std::string text = "<s=1.7>Performance Metrics</s>\n\n";
    // Without a collector, frame rate and duration are left out, while the metrics below still
    // come from the stored results.
    if (m_metricsCollector)
    {
        m_metricsCollector->GetResults(m_resultSet);
        text += base::Format("<s=1.3>Avg FPS: {0}\nDuration: {1}</s>\n\n", m_metricsCollector->GetAvgFPS(),
                             m_metricsCollector->GetDuration());
    }
    for (const MetricSubsection& subsection : m_metricList)
    {
        text += base::Format("<s=1.3>{0}</s>\n", subsection.Name);
        for (const std::string& metric : subsection.Metrics)
            text += base::Format("{0}:  {1}\n", metric, Average(metric));
        text += "\n\n";
    }
    if (m_text)
        m_text->SetText(std::move(text));
}

void PerformanceMetricsPanel::SaveToDisk() const
{
    // The name is exact to the second, so two recordings saved within the same second would get
    // the same name.
    const std::string name = "Metrics-" + engine::Time::Now().ToString("yyyy_MM_dd-HH_mm_ss");
    const std::string report = WriteReport();
    // A failed write only leaves a warning in the log. The panel has its results by then and keeps
    // them.
    if (!engine::WriteWholeFile(engine::DataFolder() / name, std::as_bytes(std::span(report))))
        engine::Log::Warning("The recording could not be written: " + name);
}

std::string PerformanceMetricsPanel::WriteReport() const
{
    // Dereferenced without a test: this may only run while the collector exists, as it does when
    // StopRecording calls SaveToDisk.
    const PerformanceMetricsCollector& collector = *m_metricsCollector;
    std::string report = "Performance Metrics\n" + WriteLevel();
    report += base::Format("Date: {0:d}\nDuration: {1} seconds\n\n", engine::Time::Now(), collector.GetDuration());
    report += base::Format("Avg FPS: {0}  Min FPS: {1}  Max FPS:{2}\nFPS: {3}\n\n", collector.GetAvgFPS(),
                           collector.GetMinFPS(), collector.GetMaxFPS(), JoinSamples(collector.FPSData()));

    // The peak is converted and the samples are not: a peak of 3,145,728 bytes is written as
    // 3.0MiB, while the list after it stays in bytes.
    const auto writeMemory = [&](std::string_view kind, float most, const std::vector<int64_t>& samples) {
        report += base::Format("Max {0} RAM: {1:0.0}MiB\n{0} RAM: {2}\n", kind, most * BYTES_TO_MEBIBYTES,
                               JoinSamples(samples));
    };
    writeMemory("Allocated", collector.GetMaxAllocatedRam(), collector.AllocatedRam());
    report += '\n';
    writeMemory("Reserved", collector.GetMaxReservedRam(), collector.ReservedRam());
    report += '\n';
    writeMemory("Mono", collector.GetMaxMonoRam(), collector.MonoRam());

    for (const MetricSubsection& subsection : m_metricList)
    {
        report += subsection.Name;
        for (const std::string& metric : subsection.Metrics)
            report += metric + base::ToText(Average(metric));
        report += "\n\n";
    }
    return report;
}
