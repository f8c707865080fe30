#pragma once

#include "devtools/metrics/MetricSubsection.h"
#include "engine/objects/Component.h"

#include <map>
#include <string>

class PerformanceMetricsCollector;
class SmartText;

/// Records how the game runs, shows the averages, and keeps each recording as a file.
class PerformanceMetricsPanel : public engine::Component
{
    ENGINE_TYPE(PerformanceMetricsPanel, engine::Component)

public:
    void StartRecording();
    void StopRecording();

protected:
    void OnEnable() override;
    void OnDestroy() override;

private:
    static constexpr double BYTES_TO_MEBIBYTES = 1.0 / 1048576.0;

    void RefreshPanel();
    /// "Metrics-" and the time, beside the save.
    void SaveToDisk() const;
    std::string WriteReport() const;
    float Average(const std::string& metric) const;
    void DestroyCollector();

    engine::Ref<SmartText> m_text;
    std::vector<MetricSubsection> m_metricList{
        {"Render", {"Camera.Render", "Drawing", "Culling", "Camera.ImageEffects"}},
        {"Physics", {"PreUpdate.PhysicsUpdate"}},
        {"Script", {"BehaviourUpdate", "LateBehaviourUpdate", "CoroutinesDelayedCalls"}},
    };
    bool m_saveToDisk = true;

    engine::Ref<PerformanceMetricsCollector> m_metricsCollector; // while it records
    std::map<std::string, float, std::less<>> m_resultSet;       // milliseconds, of the last results
};
